#include "platform/animation/ClipLibrary.h"

#include "platform/Machine.h"
#include "platform/animation/TimelineClip.h"
#include "platform/base/Json.h"

namespace platform {
namespace {

std::string_view textOf(const Bytes& bytes) {
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

Result<ClipsByName> readClips(const Zip& zip) {
  auto json = zip.read("clips.json");
  if (!json) return Error{json.error()};
  auto description = parseJson(textOf(*json));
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
  if (auto begun = library->restore(); !begun) return wrong(begun.error());
  library->_name = std::move(name);
  return library;
}

Result<void> ClipLibrary::restore() {
  auto unpacking = _zip.unpack("atlas.tex");
  if (!unpacking) return Error{unpacking.error()};
  _unpacking = std::move(*unpacking);
  return {};
}

Result<bool> ClipLibrary::load(size_t bytes) {
  if (_unpacking) {
    constexpr size_t unhurried = 4;  // they play late in a level, and its start is to run smoothly
    auto done = unpack(bytes / decodingCost / unhurried);
    return done ? done : Error{_name + ": " + done.error()};
  }
  if (_fill) _fill->step(bytes);
  if (_fill && !_fill->done()) return false;
  _fill.reset();
  return true;
}

Result<bool> ClipLibrary::unpack(size_t bytes) {
  auto done = _unpacking->step(bytes);
  if (!done || !*done) return done;
  FileBytes file(std::move(_unpacking->data));
  _unpacking.reset();
  auto picture = readPicture(file, "atlas.tex");
  if (!picture) return Error{picture.error()};
  auto fill = TextureFill::begin(std::move(*picture), "atlas.tex", _texture);
  if (!fill) return Error{fill.error()};
  _fill = std::move(*fill);
  if (_texture) return false;
  _texture = _fill->texture();
  auto description = _zip.read("atlas.xml");
  if (!description) return Error{description.error()};
  auto atlas = readAtlas(textOf(*description), _texture, "atlas.xml");
  if (!atlas) return Error{atlas.error()};
  _atlas = std::move(*atlas);
  return false;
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
