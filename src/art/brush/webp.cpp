#include "art/brush/webp.hpp"

#include <webp/decode.h>
#include <webp/encode.h>

#include <algorithm>
#include <stdexcept>

namespace art {
namespace {

// Cairo keeps colours multiplied by their alpha, the file does not.
uint32_t straightened(uint32_t dot) {
  const uint32_t alpha = dot >> 24;
  if (alpha == 255 || alpha == 0) return dot;
  uint32_t straight = alpha << 24;
  for (int shift : {0, 8, 16}) straight |= std::min(255u, ((dot >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
  return straight;
}

void copyDots(const Picture& from, WebPPicture& to) {
  cairo_surface_flush(from.surface);
  const bool opaque = cairo_image_surface_get_format(from.surface) == CAIRO_FORMAT_RGB24;
  const auto* dots = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(from.surface));
  const size_t stride = cairo_image_surface_get_stride(from.surface) / 4;
  for (int y = 0; y < to.height; y++)
    for (int x = 0; x < to.width; x++) {
      const uint32_t dot = dots[y * stride + x];
      to.argb[y * to.argb_stride + x] = opaque ? dot | 0xFF000000 : straightened(dot);
    }
}

}  // namespace

std::string encodeWebp(const Picture& picture, int quality) {
  WebPConfig config;
  WebPPicture dots;
  if (!WebPConfigPreset(&config, WEBP_PRESET_DEFAULT, static_cast<float>(quality)) || !WebPPictureInit(&dots))
    throw std::runtime_error("the WebP library is of another version");
  config.method = 2;            // the slower ones save a twentieth and take longer than the painting
  config.filter_strength = 20;  // more would iron the silk's grain flat
  dots.use_argb = 1;
  dots.width = picture.width();
  dots.height = picture.height();
  WebPMemoryWriter file;
  WebPMemoryWriterInit(&file);
  dots.writer = WebPMemoryWrite;
  dots.custom_ptr = &file;
  bool encoded = WebPPictureAlloc(&dots);
  if (encoded) {
    copyDots(picture, dots);
    encoded = WebPEncode(&config, &dots);
  }
  std::string bytes(file.mem, file.mem + file.size);
  WebPPictureFree(&dots);
  WebPMemoryWriterClear(&file);
  if (!encoded)
    throw std::runtime_error("a picture of " + std::to_string(picture.width()) + " x " +
                             std::to_string(picture.height()) + " cannot be encoded");
  return bytes;
}

Picture decodeWebp(std::string_view bytes) {
  const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
  WebPDecoderConfig config;
  if (!WebPInitDecoderConfig(&config) || WebPGetFeatures(data, bytes.size(), &config.input) != VP8_STATUS_OK)
    throw std::runtime_error("not a WebP picture");
  Picture picture(config.input.width, config.input.height);
  const int stride = cairo_image_surface_get_stride(picture.surface);
  config.output.colorspace = MODE_bgrA;
  config.output.is_external_memory = 1;
  config.output.u.RGBA = {cairo_image_surface_get_data(picture.surface), stride,
                          static_cast<size_t>(stride) * picture.height()};
  if (WebPDecode(data, bytes.size(), &config) != VP8_STATUS_OK) throw std::runtime_error("a damaged WebP picture");
  cairo_surface_mark_dirty(picture.surface);
  return picture;
}

}  // namespace art
