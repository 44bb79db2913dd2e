/*
 * Turns a decoded sheet and its text description into separate pictures, one for each line that
 * isn't blank. A line is checked against the size of the image before Cut copies its pixels. A
 * single bad line makes ReadSheet return nothing but the error.
 */
#include "engine/render/sheet.h"

#include <sstream>

namespace {

std::string WithoutExtension(const std::string& path) {
  const size_t dot = path.rfind('.');
  // In "res/v1.2/main" a slash follows the last dot, which thus belongs to a folder, and the path
  // stays whole.
  return dot == path.npos || path.find('/', dot) != path.npos ? path : path.substr(0, dot);
}

struct Area {
  int x = 0, y = 0, width = 0, height = 0;
  bool IsWithin(int all_width, int all_height) const {
    // Subtracts, as the sum of x and width could overflow. In an image 256 wide, x 200 with width
    // 64 fails, since 200 > 192.
    return x >= 0 && y >= 0 && width > 0 && height > 0 && x <= all_width - width && y <= all_height - height;
  }
};
std::istream& operator>>(std::istream& in, Area& area) {
  return in >> area.x >> area.y >> area.width >> area.height;
}

Image Cut(const Image& image, const Area& area) {
  Image part{area.width, area.height, {}};
  if (image.Empty()) return part;
  part.pixels.reserve(size_t(area.width) * area.height * 4);
  for (int y = area.y; y < area.y + area.height; ++y) {
    const uint8_t* row = &image.pixels[(size_t(y) * image.width + area.x) * 4];
    part.pixels.insert(part.pixels.end(), row, row + area.width * 4);
  }
  return part;
}

}  // namespace

std::string DescriptionPath(const std::string& sheet) { return WithoutExtension(sheet) + ".sheet"; }

std::string PicturePath(const std::string& sheet, const std::string& picture) {
  return WithoutExtension(sheet) + "/" + picture + ".png";
}

std::vector<SheetPicture> ReadSheet(const std::string& path, const Image& image,
                                    const std::string& description, std::string& error) {
  std::vector<SheetPicture> pictures;
  std::istringstream lines(description);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    std::istringstream words(line);
    std::string name, cap_word;
    Area area, cap;
    if (!(words >> name)) continue;
    bool fine = words >> area && area.IsWithin(image.width, image.height);
    if (fine && words >> cap_word)
      fine = cap_word == "cap" && words >> cap && cap.IsWithin(area.width, area.height);
    if (!fine) {
      error = "line " + std::to_string(number) + " of its description";
      return {};
    }
    Image part = Cut(image, area);
    // The description measures from the top, the cap from the bottom: in an area 48 high, y 10
    // with height 8 becomes 48 - 10 - 8 = 30.
    part.cap = {float(cap.x), float(area.height - cap.y - cap.height), float(cap.width), float(cap.height)};
    pictures.push_back({PicturePath(path, name), ForPage(part)});
  }
  if (pictures.empty()) error = "no pictures in its description";
  return pictures;
}
