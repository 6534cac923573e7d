#pragma once

#include "pack/tool/Files.h"
#include "pack/tool/art/Bitmap.h"

namespace game {

// One picture that the pack must hold: a line of pictures.tsv, its names written out.
struct Picture {
  std::string name, atlas;
  Size phone, web;     // in design units; none where that build hasn't got it
  bool frame = false;  // of a sequence: its cell may be trimmed
  std::string where;   // file and line, for complaints
};

// "a{1..3}b{x,y}" stands for a1bx, a1by, a2bx ... ; "{00..07}" keeps its zeros.
std::vector<std::string> writtenOut(const std::string& names);

platform::Result<std::vector<Picture>> readPictures(const Path& table);

}  // namespace game
