#include "model/vos/SlotVO.h"

#include <algorithm>
#include <charconv>

#include "util/Split.h"

namespace game {
namespace {

bool isDigit(char c) { return c >= '0' && c <= '9'; }

int number(std::string_view text) {
  int value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

std::vector<int> numbers(std::string_view text) {
  std::vector<int> list;
  for (std::string_view part : split(text, '.')) list.push_back(number(part));
  return list;
}

}  // namespace

SlotVO::SlotVO(std::string_view codes) : content(codes) {
  _exists = content != "-";
  if (!_exists || isEmpty() || has("o")) return;
  isBossCounted = has("A:");
  _isNormal = content.find_first_of("AKkW") != content.npos;
  if (!_isNormal) content += 'o';
}

bool SlotVO::isGem() const { return _isNormal || content.find_first_of("o_|+bgG%") != content.npos; }

bool SlotVO::isStone() const { return content.find_first_of("sS$@#") != content.npos; }

int SlotVO::color() const {
  if (has("k") || has("K") || has("A:")) return 0;
  auto digit = std::ranges::find_if(content, isDigit);
  return digit == content.end() ? 0 : *digit - '0';
}

// The digits behind the first colon that has any, with at most one other character between.
int SlotVO::phase() const {
  for (size_t colon = content.find(':'); colon != content.npos; colon = content.find(':', colon + 1))
    for (size_t at = colon + 1; at <= colon + 2 && at < content.size(); ++at)
      if (isDigit(content[at])) return number(std::string_view(content).substr(at));
  return 0;
}

// "K)1.4)5.6": the colours, then how many of each.
SlotVO::Counters SlotVO::colorBasketCounters() const {
  std::string_view text = content;
  size_t first = text.find(')'), second = first == text.npos ? first : text.find(')', first + 1);
  if (second == text.npos) return {};
  Counters counters{numbers(text.substr(second + 1)), numbers(text.substr(first + 1, second - first - 1))};
  size_t pairs = std::min(counters.counts.size(), counters.colors.size());
  counters.counts.resize(pairs);
  counters.colors.resize(pairs);
  return counters;
}

// "k2:4": the colour, then how many.
SlotVO::Counters SlotVO::colorBasketSmallCounters() const {
  std::string_view text = content;
  size_t colon = text.find(':');
  if (!text.starts_with("k") || colon == text.npos) return {};
  return {{number(text.substr(colon + 1))}, {number(text.substr(1, colon - 1))}};
}

}  // namespace game
