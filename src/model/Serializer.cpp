#include "model/Serializer.h"

#include "core/utils/StringUtil.h"
#include "util/Split.h"

namespace game {

Serializer::Layout Serializer::deserializeLayout(std::string_view text) {
  Layout result;
  if (text.empty() || text == "null") return result;
  for (std::string_view line : split(text, ',')) {
    std::vector<SlotVO> row;
    for (std::string_view part : split(line, ' ')) {
      std::string codes = core::StringUtil::trim(part);
      if (codes.empty() || row.size() == MAX_SIZE) continue;
      result.bosses += row.emplace_back(codes).isBossCounted;
    }
    result.layout.addRow(std::move(row));
    if (result.layout.rows() == MAX_SIZE) break;
  }
  return result;
}

std::vector<BottomSlotVO> Serializer::deserializeBottomLayout(const platform::Value& list) {
  std::vector<BottomSlotVO> objects;
  for (const platform::Value& item : list.items()) objects.emplace_back(item);
  return objects;
}

}  // namespace game
