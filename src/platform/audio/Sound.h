#pragma once

#include <map>
#include <memory>
#include <string>

#include "platform/audio/OggStream.h"
#include "platform/base/Dispatcher.h"
#include "platform/base/Result.h"

namespace platform {

// An ogg file that can be played, also several times at once. It may be played before its bytes are there:
// what was started then is heard as soon as they come.
class Sound : public Dispatcher {
 public:
  static constexpr EventType<> LOADED{"loaded"};  // or failed: see `state`
  enum class State { waiting, ready, failed };

  Sound() = default;

  Result<void> load(FileBytes file);
  void fail();  // the bytes won't come

  State state() const { return _state; }
  int length() const { return int(_length * 1000 / OggStream::rate); }  // ms, 0 before it is ready
  std::unique_ptr<OggStream> open() const { return OggStream::open(_file); }

 private:
  void settle(State state);

  State _state = State::waiting;
  FileBytes _file;
  int64_t _length = 0;
};

// Sounds by name.
using SoundPackage = std::map<std::string, std::shared_ptr<Sound>, std::less<>>;

// A zip archive with one `<name>.ogg` for each sound. One that is damaged is left out, and logged.
Result<SoundPackage> readSoundPackage(const FileBytes& archive);

}  // namespace platform
