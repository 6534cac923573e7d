#pragma once

#include "platform/assets/Picture.h"
#include "platform/assets/TextureFill.h"

namespace platform {

// For pictures that are decoded as a whole: only their way to the GPU is cut into parts.
class RowsFill : public TextureFill {
 public:
  RowsFill(FileBytes file, std::string_view name, std::shared_ptr<Texture> into)
      : TextureFill(name, std::move(into)), _file(std::move(file)) {}
  Result<size_t> step(size_t most) override;

 private:
  Result<size_t> read();

  FileBytes _file;
  Picture _picture;
  int _row = 0;
};

}  // namespace platform
