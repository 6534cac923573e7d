#include "platform/animation/ClipLibrary.h"

#include "platform/Machine.h"
#include "platform/animation/TimelineClip.h"
#include "platform/base/Json.h"

namespace platform {
namespace {

Result<ClipsByName> readClips(const Zip& zip) {
  auto json = zip.read("clips.json");
  if (!json) return Error{json.error()};
  auto description = parseJson(asText(*json));
  return description ? readClips(*description) : Error{"clips.json: " + description.error()};
}

}  // namespace

Result<std::shared_ptr<ClipLibrary>> ClipLibrary::open(const FileBytes& file, std::string name) {
  auto wrong = [&](const std::string& error) { return Error{name + ": " + error}; };
  auto zip = Zip::open({file.bytes.begin(), file.bytes.end()});
  if (!zip) return wrong(zip.error());
  auto clips = readClips(*zip);
  if (!clips) return wrong(clips.error());
  auto library = std::make_shared<ClipLibrary>();
  library->_zip = std::move(*zip);
  library->_clips = std::move(*clips);
  library->_name = name;
  if (auto begun = library->restore(); !begun) return wrong(begun.error());
  return library;
}

Result<void> ClipLibrary::restore() {
  auto picture = _zip.read("atlas.webp");
  if (!picture) return Error{picture.error()};
  _fill = TextureFill::begin(FileBytes(std::move(*picture)), _name + ": atlas.webp", _texture);
  return {};
}

Result<bool> ClipLibrary::load(size_t bytes) {
  if (!_fill) return true;
  constexpr size_t unhurried = 4;  // clips are shown late in a level, and its start has to run smoothly
  auto work = _fill->step(bytes / unhurried);
  if (!work) return Error{work.error()};
  if (!_fill->done()) return false;
  if (!std::exchange(_texture, _fill->texture()))
    if (auto read = readPictures(); !read) return Error{_name + ": " + read.error()};
  _fill.reset();
  return true;
}

Result<void> ClipLibrary::readPictures() {
  auto description = _zip.read("atlas.xml");
  if (!description) return Error{description.error()};
  auto atlas = readAtlas(asText(*description), _texture, "atlas.xml");
  if (!atlas) return Error{atlas.error()};
  _atlas = std::move(*atlas);
  return {};
}

std::shared_ptr<TimelineClip> ClipLibrary::make(std::string_view wanted) const {
  auto found = _clips.find(wanted);
  if (found == _clips.end()) return nullptr;
  auto clip = platform::make<TimelineClip>(shared_from_this(), found->second);
  machine().tweens.each({*clip, [clip = clip.get()](double seconds) { clip->advance(seconds); }});
  return clip;
}

Region ClipLibrary::picture(std::string_view name) const {
  auto found = _atlas.find(name);
  return found == _atlas.end() ? Region() : found->second;
}

}  // namespace platform
