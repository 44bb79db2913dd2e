/*
 * Checks that FrameReader gives back the messages that AppendFrame wrote, and that it stops at
 * data that is no frame.
 */
#include "engine/io/wire.h"

#include <gtest/gtest.h>

namespace {

// However the stream is cut, the same messages come out.
TEST(Wire, CutsAStreamIntoMessages) {
  std::string stream, sent;
  for (int i = 0; i < 50; ++i) {
    // Lengths run from 0 to 22, so empty bodies are among them: i = 4 gives 28 % 23 = 5 times 'e'.
    std::string body(i * 7 % 23, char('a' + i % 26));
    AppendFrame(stream, i * 1000, body);
    sent += std::to_string(i * 1000) + body;
  }
  for (size_t piece : {1, 5, 6, 7, 100, 5000}) {
    FrameReader reader;
    std::string read;
    for (size_t i = 0; i < stream.size(); i += piece) {
      size_t size = std::min(piece, stream.size() - i);
      std::memcpy(reader.Room(size), &stream[i], size);
      reader.Received(size);
      int type;
      std::string_view body;
      while (reader.Next(type, body)) read += std::to_string(type) + std::string(body);
    }
    EXPECT_EQ(read, sent) << piece;
  }
}

TEST(Wire, GivesUpOnInvalidData) {
  FrameReader reader;
  std::memcpy(reader.Room(8), "GET / HT", 8);
  reader.Received(8);
  int type;
  std::string_view body;
  // False alone could also mean that more bytes are needed; IsBroken tells the two apart.
  EXPECT_FALSE(reader.Next(type, body));
  EXPECT_TRUE(reader.IsBroken());
}

}  // namespace
