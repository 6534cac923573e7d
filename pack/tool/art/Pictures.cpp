#include "pack/tool/art/Pictures.h"

#include <cstdio>

using platform::Error;
using platform::Result;

namespace game {
namespace {

// "84x67"; "-" is none.
bool readSize(const std::string& text, Extent& size) {
  return text == "-" || (std::sscanf(text.c_str(), "%lfx%lf", &size.width, &size.height) == 2 &&
                         size.width > 0 && size.height > 0);
}

}  // namespace

Result<std::vector<Picture>> readPictures(const Path& table) {
  auto rows = readTable(table);
  if (!rows) return Error{rows.error()};
  std::vector<Picture> pictures;
  for (const Row& row : *rows) {
    Picture picture{.where = row.where};
    if (row[1].empty() || !readSize(row[2], picture.phone) || !readSize(row[3], picture.web)) {
      return Error{row.where + ": expected a name, an atlas and two sizes such as 84x67"};
    }
    // Sequences count from 00 or 01.
    picture.frame = row[0].find("{0") != std::string::npos && row[0].find("{0..") == std::string::npos;
    // Several atlases share the names out evenly, in order.
    auto names = writtenOut(row[0]), atlases = writtenOut(row[1]);
    if (names.size() % atlases.size() != 0) {
      return Error{row.where + ": the names don't fill the atlases evenly"};
    }
    for (size_t i = 0; i < names.size(); ++i) {
      picture.name = names[i];
      picture.atlas = atlases[i * atlases.size() / names.size()];
      pictures.push_back(picture);
    }
  }
  return pictures;
}

}  // namespace game
