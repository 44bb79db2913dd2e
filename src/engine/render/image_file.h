// PNG and JPG files.
#pragma once
#include <string>
#include <string_view>

#include "engine/render/picture.h"

// Empty, with the reason in the log, when it is none. Any thread may call it.
Image DecodeImage(std::string_view file, const std::string& path_for_log);
Size ReadImageSize(std::string_view file);  // from the header alone; 0 x 0: no image
bool WritePng(const std::string& path, const Image& image);
