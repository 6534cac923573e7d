#include "platform/audio/Sound.h"

#include "platform/base/Log.h"
#include "platform/base/Zip.h"

namespace platform {

Result<void> Sound::load(FileBytes file) {
  _file = std::move(file);
  auto stream = open();
  if (!stream) {
    fail();
    return Error{"not an ogg file of 44100 Hz, or damaged"};
  }
  _length = stream->length();
  settle(State::ready);
  return {};
}

void Sound::fail() { settle(State::failed); }

void Sound::settle(State state) {
  _state = state;
  send(LOADED);
}

Result<SoundPackage> readSoundPackage(const FileBytes& archive) {
  auto zip = Zip::open({archive.bytes.begin(), archive.bytes.end()});
  if (!zip) return Error{zip.error()};
  SoundPackage sounds;
  for (const std::string& file : zip->names()) {
    if (!file.ends_with(".ogg")) continue;
    auto sound = std::make_shared<Sound>();
    auto bytes = zip->read(file);
    auto loaded = bytes ? sound->load(FileBytes(std::move(*bytes))) : Result<void>(Error{bytes.error()});
    if (loaded)
      sounds[file.substr(0, file.size() - 4)] = sound;
    else
      log(Level::warning, "sound", file + ": " + loaded.error());
  }
  return sounds;
}

}  // namespace platform
