#pragma once
// Picture files: WebP, JPEG, PNG. A name is a path below the asset folder, with or without its extension, or an
// absolute path within the assets or the data folder.
#include <cairo.h>

#include <string>

#include "stage/geometry.hpp"

namespace stage {

// How a picture of another shape takes its box.
enum class Fit { stretch, cover, contain };

struct PictureForm {
  Size size;  // 0 x 0: as in the file
  Fit fit = Fit::stretch;
  bool grey = false;
  bool smooth = true;
  bool trim = false;  // leaves out the transparent margins: see boxOf()
};

std::string findPicture(const std::string& name);  // its file; empty: there is none
Size pictureSize(const std::string& name);         // from its head alone; 0 x 0: missing or broken

// Decodes and scales, on any thread; the caller owns the result. nullptr: missing or broken, which is logged.
cairo_surface_t* loadPicture(const std::string& name, const PictureForm& form = {});

// Any file of the player's, shrunk to fit within the size if it is larger. nullptr: it is no picture, broken, or huge.
cairo_surface_t* importPicture(const std::string& file, Size within);
std::string encodeJpeg(cairo_surface_t* picture);

}  // namespace stage
