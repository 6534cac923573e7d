#include "model/Serializer.h"

#include "core/utils/StringUtil.h"

namespace game {
namespace {

// Calls back with each piece between two separators, the empty ones too.
template <class F>
void split(std::string_view text, char separator, F take) {
  while (true) {
    size_t end = text.find(separator);
    take(text.substr(0, end));
    if (end == text.npos) return;
    text.remove_prefix(end + 1);
  }
}

}  // namespace

Serializer::Layout Serializer::deserializeLayout(std::string_view text) {
  Layout result;
  if (text.empty() || text == "null") return result;
  split(text, ',', [&](std::string_view line) {
    std::vector<SlotVO> row;
    split(line, ' ', [&](std::string_view part) {
      std::string codes = core::StringUtil::trim(part);
      if (codes.empty()) return;
      result.bosses += row.emplace_back(codes).isBossCounted;
    });
    result.layout.addRow(std::move(row));
  });
  return result;
}

std::vector<BottomSlotVO> Serializer::deserializeBottomLayout(const platform::Value& list) {
  std::vector<BottomSlotVO> objects;
  for (const platform::Value& item : list.items()) objects.emplace_back(item);
  return objects;
}

}  // namespace game
