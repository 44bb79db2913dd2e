/*
 * Checks the layer below the messages: how single numbers, texts, lists and shared parts become
 * bytes and come back. A type describes its fields once in Io, and MsgIo uses that description for
 * reading and for writing. Broken input has two outcomes: a body that is too short throws
 * ScriptError, while a text with invalid UTF-8 is shortened and logged.
 */
#include <gtest/gtest.h>

#include "core/error.h"
#include "engine/base/log.h"
#include "net/messages/system_5.h"

namespace {

struct Everything {
  struct Part {
    UShort id;
    Str name;
    void Io(MsgIo& io) { io(id, name); }
  };
  UChar a;
  Char b;
  UShort c;
  Short d;
  UInt e;
  Int f;
  LL g;
  Float h;
  Str i;
  bool j = false;
  std::vector<Part> parts;
  std::shared_ptr<Part> shared;
  // The order of the calls is the layout. When reading, j has its value before the test on it, so
  // a body with j = 0 has no list at all, not even a count. The shared part follows in both cases
  // and is created while reading.
  void Io(MsgIo& io) {
    io(a, b, c, d, e, f, g, h, i, j);
    if (j) io.List<UChar>(parts);
    io(shared);
  }
};

TEST(Message, ReadsWhatWasWritten) {
  Body part(UShort(7), Str("剑"));
  // After j come the count 2, two parts for the list and a third for shared.
  Body body(UChar(255), Char(-1), UShort(65535), Short(-2), UInt(4294967295), Int(-3), LL(-4), Float(0.5),
            Str("龙吟"), UChar(1), UChar(2), part, part, part);
  MsgReader in(body.Bytes());
  auto all = in.Read<Everything>();
  EXPECT_EQ(in.Left(), 0u);
  EXPECT_EQ(all.a + all.b + all.c + all.d, 255 - 1 + 65535 - 2);
  // Were the number read as a signed -1, this would give -4294967297.
  EXPECT_EQ(all.e - 4294967296, -1);
  EXPECT_EQ(all.f + all.g, -7);
  EXPECT_EQ(all.h, 0.5);
  EXPECT_EQ(all.i, "龙吟");
  EXPECT_EQ(all.parts.size(), 2u);
  EXPECT_EQ(all.shared->name, "剑");
  EXPECT_EQ(Body(all), body);

  MsgReader again(body.Bytes());
  EXPECT_EQ(again.UChar() + again.Char() + again.UShort() + again.Short(), 255 - 1 + 65535 - 2);
  EXPECT_EQ(again.UInt() - 4294967296, -1);
  EXPECT_EQ(again.Int() + again.LL(), -7);
  EXPECT_EQ(again.Float(), 0.5);
  EXPECT_EQ(again.Str(), "龙吟");
}

TEST(Message, BytesOfEachKind) {
  // Numbers have their lowest byte first. A text is its length in bytes as two bytes, here 3, and
  // then UTF-8; a bool is one byte.
  Body body(UChar(255), Short(-2), UInt(0x01020304), LL(-2), Float(1), Str("剑"), true);
  EXPECT_EQ(testing::PrintToString(body),
            "ff fe ff 04 03 02 01 fe ff ff ff ff ff ff ff 00 00 80 3f 03 00 e5 89 91 01 ");
}

TEST(Message, EndsAtTheEndOfItsBody) {
  // The body has 15 bytes. It is cut at each length from 0 to 14, so that every field is the first
  // to be missing at least once.
  Body good(UChar(1), Body(UShort(3), UShort(2), Int(1500), Int(0), Char(1), Char(1)));
  for (size_t size = 0; size < good.Bytes().size(); ++size) {
    MsgReader in(std::string_view(good.Bytes()).substr(0, size), MsgType(5, 1));
    SCSkillListInfoAck msg;
    EXPECT_THROW(msg.Decode(in), ScriptError) << size;
  }
  Body many(Int(2000000000), Int(0));  // a count alone must not take memory
  MsgReader in(many.Bytes());
  std::vector<Everything> list;
  MsgIo io(in);
  EXPECT_THROW(io.List<Int>(list), ScriptError);
}

TEST(Message, NumbersThatDontFitAreNotSent) {
  EXPECT_THROW(UChar(256), ScriptError);
  EXPECT_THROW(Char(-129), ScriptError);
  EXPECT_THROW(UInt(1e10), ScriptError);
  EXPECT_THROW(Int(std::nan("")), ScriptError);
  // The kinds with 32 bits accept a number of the other signedness and keep its bits, while
  // fractions are cut off, not rounded.
  EXPECT_EQ(UInt(-1), 4294967295);
  EXPECT_EQ(Int(0x80000000u), INT32_MIN);
  EXPECT_EQ(UShort(2.9), 2);
}

TEST(Message, KeepsTheValidPartsOfABrokenText) {
  std::vector<std::string> log;
  LogSink old = SetLogSink([&](const std::string& line, bool) { log.push_back(line); });
  // A cut character at the end, bytes that UTF-8 forbids, an encoded surrogate, and a cut
  // character before a whole one, which must not be swallowed with it.
  for (auto [sent, read] : {std::pair{"古城\xE5\x8F", "古城"},
                            {"\xFF a\xC0\xAF", " a"},
                            {"\xED\xA0\x80", ""},
                            {"\xE5\x8F城", "城"},
                            {"ok", "ok"}}) {
    Body body{Str(sent)};
    EXPECT_EQ(MsgReader(body.Bytes()).Str(), read);
  }
  SetLogSink(old);
  // One line for each broken text, even for the second, which is broken in two places.
  EXPECT_EQ(log.size(), 4u);
}

}  // namespace
