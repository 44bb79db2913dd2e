// Sheets: many pictures in one file. Beside "res/xui/mainui.png" lies "res/xui/mainui.sheet", with one
// picture a line,
//   btn_close 128 0 64 48 cap 20 20 24 8
// which has the path "res/xui/mainui/btn_close.png", where it is in the file (from the upper left: x, y,
// width, height) and, if it may be stretched, the part of it that then grows. Animations are pictures
// numbered from 0: run_4_0, run_4_1...
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/pages.h"

struct SheetPicture {
  std::string path;
  PageImage image;
};

// Nothing and the reason when the description is broken. Any thread may call it.
std::vector<SheetPicture> ReadSheet(const std::string& path, const Image& image,
                                    const std::string& description, std::string& error);

std::string DescriptionPath(const std::string& sheet);  // "res/xui/mainui.sheet"
std::string PicturePath(const std::string& sheet,
                        const std::string& picture);  // "res/xui/mainui/btn_close.png"
