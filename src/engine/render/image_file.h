// PNG and JPG files.
#pragma once
#include <string>
#include <string_view>

#include "engine/render/picture.h"

// 0 x 0 and the reason when it is no image. Without pixels only the header is read. Any thread may call it.
Image DecodeImage(std::string_view file, std::string& error, bool with_pixels = true);
bool WritePng(const std::string& path, const Image& image);
