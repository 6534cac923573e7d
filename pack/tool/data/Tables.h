#pragma once

#include "pack/tool/Files.h"
#include "pack/tool/Report.h"
#include "platform/base/Value.h"

namespace game {

enum class Build { phone, web };

// In design units: 11 points on a phone that is 390 points wide. Smaller letters aren't read there.
constexpr double smallestPhoneText = 22;

// The game data's tables and layout as somebody wrote them, from JSON files.
//   "web": {...}    beside other keys: what the page has instead; "phone": what phones have instead
//   "like": "body"  the entry of that name in styles.json, below what else is said
//   "#40210A"       a colour
// On the page, texts are 0.8 times as large, but never below 16, unless "web" tells their size.
class Tables {
 public:
  Tables(const Path& folder, Report& report);

  // Each file of tables/ under its name, and LAYOUT.
  platform::Value forBuild(Build build) const;

 private:
  platform::Value resolve(const platform::Value& value, Build build) const;
  platform::Value plain(const platform::Value& map, Build build) const;

  platform::Value _tables = platform::Value::map();
  platform::Value _styles = platform::Value::map();
};

}  // namespace game
