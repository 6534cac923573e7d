#include "pack/tool/sound/Ogg.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cassert>

namespace game {
namespace {

constexpr float quality = 0.4f;

void append(platform::Bytes& out, const ogg_page& page) {
  out.insert(out.end(), page.header, page.header + page.header_len);
  out.insert(out.end(), page.body, page.body + page.body_len);
}

}  // namespace

platform::Bytes writeOgg(const Mix& mix) {
  platform::Bytes out;
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  ogg_page page;
  ogg_packet packet, remarks, codebooks;

  vorbis_info_init(&info);
  [[maybe_unused]] int wrong = vorbis_encode_init_vbr(&info, 2, sampleRate, quality);
  assert(!wrong);
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1);

  vorbis_analysis_headerout(&state, &comment, &packet, &remarks, &codebooks);
  for (ogg_packet* header : {&packet, &remarks, &codebooks}) ogg_stream_packetin(&stream, header);
  while (ogg_stream_flush(&stream, &page)) append(out, page);

  constexpr size_t portion = 4096;
  size_t length = mix.left.samples.size();
  for (size_t from = 0; from <= length; from += portion) {
    size_t count = std::min(portion, length - from);
    float** sides = vorbis_analysis_buffer(&state, portion);
    std::copy_n(mix.left.samples.begin() + std::ptrdiff_t(from), count, sides[0]);
    std::copy_n(mix.right.samples.begin() + std::ptrdiff_t(from), count, sides[1]);
    vorbis_analysis_wrote(&state, int(count));
    if (count && count < portion) vorbis_analysis_wrote(&state, 0);  // nothing more: the end
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      while (vorbis_bitrate_flushpacket(&state, &packet)) ogg_stream_packetin(&stream, &packet);
      while (ogg_stream_pageout(&stream, &page)) append(out, page);
    }
  }
  while (ogg_stream_flush(&stream, &page)) append(out, page);

  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return out;
}

}  // namespace game
