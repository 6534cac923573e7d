#include "platform/audio/OggStream.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstdio>

namespace platform {
namespace {

constexpr int64_t longest = int64_t(OggStream::rate) * 3600;

}

std::unique_ptr<OggStream> OggStream::open(FileBytes file) {
  std::unique_ptr<OggStream> stream(new OggStream(std::move(file)));
  ov_callbacks callbacks{&readBytes, &seek, nullptr, &tell};
  if (ov_open_callbacks(stream.get(), stream->_vorbis.get(), nullptr, 0, callbacks) != 0) return nullptr;
  stream->_length = ov_pcm_total(stream->_vorbis.get(), -1);
  if (stream->_length <= 0 || stream->_length > longest || ov_info(stream->_vorbis.get(), -1)->rate != rate)
    return nullptr;
  return stream;
}

OggStream::OggStream(FileBytes file) : _file(std::move(file)), _vorbis(new OggVorbis_File{}) {}
OggStream::~OggStream() { ov_clear(_vorbis.get()); }

void OggStream::moveTo(int64_t sample) {
  if (!_damaged) _damaged = ov_pcm_seek(_vorbis.get(), std::clamp<int64_t>(sample, 0, _length)) != 0;
}

size_t OggStream::read(std::span<float> stereo) {
  if (_damaged) return 0;
  float** sides = nullptr;
  int part = 0;
  long count = OV_HOLE;
  while (count == OV_HOLE) count = ov_read_float(_vorbis.get(), &sides, int(stereo.size() / 2), &part);
  _damaged = count < 0;
  if (count <= 0) return 0;
  const float *left = sides[0], *right = sides[ov_info(_vorbis.get(), -1)->channels > 1 ? 1 : 0];
  for (size_t i = 0; i < size_t(count); ++i) stereo[2 * i] = left[i], stereo[2 * i + 1] = right[i];
  return 2 * size_t(count);
}

size_t OggStream::readBytes(void* to, size_t size, size_t count, void* self) {
  auto& stream = *static_cast<OggStream*>(self);
  size_t bytes = std::min(size * count, stream._file.bytes.size() - stream._at);
  std::copy_n(stream._file.bytes.data() + stream._at, bytes, static_cast<uint8_t*>(to));
  stream._at += bytes;
  return size ? bytes / size : 0;
}

int OggStream::seek(void* self, int64_t offset, int from) {
  auto& stream = *static_cast<OggStream*>(self);
  int64_t size = int64_t(stream._file.bytes.size());
  int64_t at = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? int64_t(stream._at) : size);
  if (at < 0 || at > size) return -1;
  stream._at = size_t(at);
  return 0;
}

long OggStream::tell(void* self) { return long(static_cast<OggStream*>(self)->_at); }

}  // namespace platform
