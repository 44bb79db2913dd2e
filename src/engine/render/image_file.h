// PNG and JPG files.
#pragma once
#include <string>
#include <string_view>

#include "engine/render/picture.h"

// Returns a 0 x 0 image and the error if the file is invalid. Without pixels only the header is read. Any
// thread may call it.
Image DecodeImage(std::string_view file, std::string& error, bool with_pixels = true);
bool WritePng(const std::string& path, const Image& image);
