#pragma once

#include <memory>
#include <span>

#include "platform/assets/FileBytes.h"

struct OggVorbis_File;

namespace platform {

// Decodes an ogg file while it plays. That costs some thousandths of a core, so no decoded sound is ever
// kept.
class OggStream {
 public:
  static constexpr int rate = 44100;

  // Null when the file is damaged, or isn't of the one sample rate that the game uses.
  static std::unique_ptr<OggStream> open(FileBytes file);
  ~OggStream();

  int64_t length() const { return _length; }  // samples a side
  void moveTo(int64_t sample);
  // Fills in left and right by turns; the number of floats written. 0 = the end.
  size_t read(std::span<float> stereo);

 private:
  explicit OggStream(FileBytes file);
  static size_t readBytes(void* to, size_t size, size_t count, void* self);
  static int seek(void* self, int64_t offset, int from);
  static long tell(void* self);

  FileBytes _file;
  size_t _at = 0;
  int64_t _length = 0;
  bool _damaged = false;  // the decoder mustn't be asked again after an error
  std::unique_ptr<OggVorbis_File> _vorbis;
};

}  // namespace platform
