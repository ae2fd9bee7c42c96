#include "sound/studio/vorbis.hpp"

#include <vorbis/vorbisenc.h>

#include <stdexcept>

namespace sound {
namespace {

class Encoder {
 public:
  Encoder() {
    constexpr float kQuality = .5;  // about 130 kbit/s
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, static_cast<long>(kRate), kQuality) != 0) {
      vorbis_info_clear(&info);
      throw std::runtime_error("the Vorbis encoder refuses its settings");
    }
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_init(&stream, 1);
    writeHeaders();
  }
  Encoder(const Encoder&) = delete;
  ~Encoder() {
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_info_clear(&info);
  }

  // No samples end the file.
  void add(const Stereo& sound, size_t first, int samples) {
    float** channels = vorbis_analysis_buffer(&state, samples);
    std::copy_n(sound.left.data() + first, samples, channels[0]);
    std::copy_n(sound.right.data() + first, samples, channels[1]);
    vorbis_analysis_wrote(&state, samples);
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet) == 1;) ogg_stream_packetin(&stream, &packet);
    }
    writePages(samples == 0 ? ogg_stream_flush : ogg_stream_pageout);
  }

  std::string bytes;

 private:
  void writeHeaders() {
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    vorbis_comment_clear(&comment);
    writePages(ogg_stream_flush);
  }

  void writePages(int (*nextPage)(ogg_stream_state*, ogg_page*)) {
    for (ogg_page page; nextPage(&stream, &page) != 0;) {
      bytes.append(page.header, page.header + page.header_len);
      bytes.append(page.body, page.body + page.body_len);
    }
  }

  vorbis_info info;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
};

}  // namespace

std::string encodeVorbis(const Stereo& sound) {
  constexpr size_t kPortion = 4096;
  Encoder encoder;
  for (size_t first = 0; first < sound.size(); first += kPortion)
    encoder.add(sound, first, static_cast<int>(std::min(kPortion, sound.size() - first)));
  encoder.add(sound, 0, 0);
  return std::move(encoder.bytes);
}

}  // namespace sound
