/*
 * Turns PNG and JPG files into tightly packed RGBA pixels, and writes such pixels as PNG.
 * DecodeImage reads the size from the header by itself, so that unsuitable files are refused
 * before SDL_image allocates memory for them. Writing goes directly to libpng.
 */
#include "engine/render/image_file.h"

#include <SDL_image.h>
#include <png.h>

#include <filesystem>

#include "engine/base/log.h"

namespace {

constexpr int kLargest = 4094;  // pixels per side that a texture page can hold

// The highest byte comes first: 0x01 0x2C gives 300. The caller checks the range. Four bytes can
// give a negative number, which DecodeImage refuses as a size.
int Number(std::string_view file, size_t at, int bytes) {
  int number = 0;
  for (int i = 0; i < bytes; ++i) number = number << 8 | uint8_t(file[at + i]);
  return number;
}

struct Close {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, Close>;

Size ReadImageSize(std::string_view file) {
  if (file.starts_with("\x89PNG") && file.size() > 24)
    return {float(Number(file, 16, 4)), float(Number(file, 20, 4))};
  if (!file.starts_with("\xFF\xD8")) return {};
  // Goes from segment to segment of a JPG. The stored length includes its own two bytes but not
  // the two of the marker.
  for (size_t at = 2; at + 9 < file.size() && file[at] == '\xFF'; at += 2 + Number(file, at + 2, 2)) {
    int marker = uint8_t(file[at + 1]);
    // The markers C0 to CF start a frame, except for these three, which hold tables or are
    // reserved. The height is stored before the width.
    bool frame = marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
    if (frame) return {float(Number(file, at + 7, 2)), float(Number(file, at + 5, 2))};
  }
  return {};
}

// SDL_image would search for minutes for the rest of a truncated file.
bool IsWholePng(std::string_view file) {
  // Skips the signature. Each chunk has 12 bytes for its length, name and checksum besides its
  // data, so a truncated file takes `at` beyond the end.
  size_t at = 8;
  while (at + 12 <= file.size() && file.substr(at + 4, 4) != "IEND")
    at += 12 + size_t(uint32_t(Number(file, at, 4)));
  return at + 12 <= file.size();
}

}  // namespace

Image DecodeImage(std::string_view file, std::string& error, bool with_pixels) {
  auto fail = [&](const char* why) {
    error = why;
    return Image();
  };
  Size size = ReadImageSize(file);
  if (size.width <= 0 || size.height <= 0) return fail("neither PNG nor JPG");
  if (size.width > kLargest || size.height > kLargest) return fail("more than 4094 pixels wide or high");
  if (!with_pixels) return {int(size.width), int(size.height)};
  if (file[0] != '\xFF' && !IsWholePng(file)) return fail("it ends too early");
  // The 1 makes SDL_image close the stream, also on failure.
  Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1));
  if (!read) return fail(IMG_GetError());
  Surface rgba(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!rgba) return fail(SDL_GetError());
  Image image{rgba->w, rgba->h, std::vector<uint8_t>(size_t(rgba->w) * rgba->h * 4)};
  // Copies row by row because SDL may pad its rows.
  for (int y = 0; y < image.height; ++y)
    std::memcpy(&image.pixels[size_t(y) * image.width * 4],
                static_cast<char*>(rgba->pixels) + y * rgba->pitch, size_t(image.width) * 4);
  return image;
}

bool WritePng(const std::string& path, const Image& image) {
  std::error_code ignored;
  // An error here is ignored, as the writing below then fails and is logged.
  if (auto folder = std::filesystem::path(path).parent_path(); !folder.empty())
    std::filesystem::create_directories(folder, ignored);
  // SDL_image takes five times as long, and its files are hardly smaller.
  png_image png{.version = PNG_IMAGE_VERSION,
                .width = png_uint_32(image.width),
                .height = png_uint_32(image.height),
                .format = PNG_FORMAT_RGBA,
                .flags = PNG_IMAGE_FLAG_FAST};
  // The zeros mean that the samples are written as 8 bits and that the rows have no gaps.
  if (png_image_write_to_file(&png, path.c_str(), 0, image.pixels.data(), 0, nullptr)) return true;
  LogWarning("can't write " + path + ": " + png.message);
  return false;
}
