/*
 * Writes a 2 by 2 picture as PNG, decodes it again and expects the same pixels, then cuts and
 * lengthens the written bytes and expects a width of 0 and an error each time.
 */
#include "engine/render/image_file.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/io/files.h"

TEST(ImageFile, KeepsPixelsAndRefusesBrokenFiles) {
  Engine engine{{.gpu = false, .sound = false}};
  // Alpha is 255, 128, 1 and 0, so colours multiplied by alpha on the way would not come back.
  const Image image{2, 2, {255, 0, 0, 255, 0, 200, 0, 128, 9, 8, 7, 1, 255, 255, 255, 0}};
  const std::string path = UtilEx::getDataPath() + "new/picture.png";
  ASSERT_TRUE(WritePng(path, image));
  const std::string file = UtilEx::readText(path);
  std::string error;
  EXPECT_EQ(DecodeImage(file, error).pixels, image.pixels);
  EXPECT_EQ(error, "");

  // The first 33 bytes are the PNG signature (8) and the whole header chunk (25).
  std::string endless = file.substr(0, 33) +
                        "\x7f\xff\xff\xff"
                        "tEXt";  // a part of 2 GB, and then nothing
  for (const std::string& broken :
       {endless, file.substr(0, file.size() / 2), file.substr(0, 33), std::string("GIF")}) {
    error.clear();
    EXPECT_EQ(DecodeImage(broken, error).width, 0);
    EXPECT_NE(error, "");
  }
}
