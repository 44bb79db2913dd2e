// Sheets: many pictures in one file. Beside "res/xui/mainui.png" lies "res/xui/mainui.sheet", with one
// picture a line,
//   btn_close 128 0 64 48 cap 20 20 24 8
// for the path "res/xui/mainui/btn_close.png": its place in the file (x, y, width, height, from the upper
// left) and, if it can be stretched, the part that stretches. Animations are pictures numbered from 0:
// run_4_0, run_4_1...
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/pages.h"

struct SheetPicture {
  std::string path;
  PageImage image;
};

// Returns nothing, and the error, if the description is invalid. Any thread may call it.
std::vector<SheetPicture> ReadSheet(const std::string& path, const Image& image,
                                    const std::string& description, std::string& error);

std::string DescriptionPath(const std::string& sheet);  // "res/xui/mainui.sheet"
std::string PicturePath(const std::string& sheet,
                        const std::string& picture);  // "res/xui/mainui/btn_close.png"
