#pragma once

#include <memory>
#include <string>

#include "platform/animation/ClipData.h"
#include "platform/assets/Atlas.h"
#include "platform/assets/TextureFill.h"
#include "platform/base/Zip.h"

namespace platform {

class TimelineClip;

// The clips of one file, with their pictures. They are plain data.
class ClipLibrary : public std::enable_shared_from_this<ClipLibrary> {
 public:
  // `name` is for the error texts. The pictures aren't there yet: see `load`.
  static Result<std::shared_ptr<ClipLibrary>> open(const FileBytes& file, std::string name);

  // Loads about so many bytes more of the pictures: all at once would hold up a frame. True when everything
  // is there.
  Result<bool> load(size_t bytes);
  Result<void> restore();  // after a lost graphics context: `load` has to bring the pictures again

  // A new clip at each call; null when there is none of that name.
  std::shared_ptr<TimelineClip> make(std::string_view clip) const;
  Region picture(std::string_view name) const;
  const ClipData& data(const std::string& name) const { return _clips.at(name); }

 private:
  Result<void> readPictures();

  std::string _name;
  Zip _zip;
  ClipsByName _clips;
  Atlas _atlas;
  std::shared_ptr<Texture> _texture;
  TextureFill::Ptr _fill;
};

}  // namespace platform
