#include "builder/land/jpeg.hpp"

#include <cstdio>
// after <cstdio>, which it needs and does not include
#include <jpeglib.h>

namespace builder {

std::string encodeJpeg(const art::Picture& picture, int quality) {
  jpeg_compress_struct jpeg;
  jpeg_error_mgr errors;
  jpeg.err = jpeg_std_error(&errors);
  jpeg_create_compress(&jpeg);
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&jpeg, &bytes, &size);
  jpeg.image_width = picture.width();
  jpeg.image_height = picture.height();
  jpeg.input_components = 4;
  jpeg.in_color_space = JCS_EXT_BGRX;
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, quality, TRUE);
  jpeg_start_compress(&jpeg, TRUE);
  JSAMPROW row = cairo_image_surface_get_data(picture.surface);
  for (; jpeg.next_scanline < jpeg.image_height; row += cairo_image_surface_get_stride(picture.surface))
    jpeg_write_scanlines(&jpeg, &row, 1);
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  const std::unique_ptr<unsigned char, decltype(&std::free)> owned(bytes, std::free);
  return {bytes, bytes + size};
}

}  // namespace builder
