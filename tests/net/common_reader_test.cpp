/*
 * Checks how shared field types are read from a message and written back: times, series, items,
 * tasks and attributes. Most tests build bytes by hand, read them, and compare the values or the
 * bytes of a new body. The clock and the stub are global, so the tests that set them put them
 * back.
 */
#include "net/common_reader.h"

#include <gtest/gtest.h>

#include "core/error.h"
#include "core/status.h"
#include "game/role/api.h"

namespace {

using namespace CommonReader;

// The bytes stay in a static string and so outlive the call. Another call with the same field
// types replaces them.
template <class... F>
MsgReader Bytes(const F&... fields) {
  static std::string bytes;
  bytes = Body(fields...).Bytes();
  return MsgReader(bytes);
}

TEST(CommonReader, TimesCountFromTheGameClock) {
  Status::NowTime = 100;
  MsgReader in = Bytes(Int(5), Int(1500), Int(-2), UInt(0x80000007), UInt(0));
  // At 100 on the clock, 5 becomes 105 and 1500 milliseconds become 101.5, but a negative time
  // stays as it is. A server time counts from 1451577600 without its top bit, so 0x80000007 adds
  // 7.
  EXPECT_EQ(ReadCD(in), 105);
  EXPECT_EQ(ReadMsCD(in), 101.5);
  EXPECT_EQ(ReadCD(in), -2);
  EXPECT_EQ(ReadServerUnixTime(in), 1451577607);
  EXPECT_EQ(ReadServerUnixTime(in), 1451577600);
  EXPECT_EQ(Body(MsCD(101.5), CD(0), ServerTime(1451577607)), Body(Int(1500), Int(0), UInt(7)));
  Status::NowTime = 0;
}

TEST(CommonReader, SeriesGoBackAsTheyCame) {
  MsgReader in = Bytes(UInt(12), UInt(345), UInt(7001), UInt(23), UInt(700), UInt(123));
  EXPECT_EQ(ReadSeries(in).Key(), "12345");
  // The key was read above as 12 and 345, so it is split there again. A key that was never read
  // goes out as one long number.
  EXPECT_EQ(Body(Series("12345")), Body(UInt(12), UInt(345)));
  EXPECT_EQ(Body(Series("999888")), Body(LL(999888)));
  EXPECT_EQ(Body(Series()), Body(LL(0)));
  EXPECT_EQ(Body(Series("700123")), Body(LL(700123)));
  // 7001 with 23 and 700 with 123 both give "700123". Each object still knows its own parts, but
  // the key alone has become ambiguous and throws.
  Series one = ReadSeries(in), other = ReadSeries(in);  // two items with the same key
  EXPECT_EQ(one.Key(), other.Key());
  EXPECT_EQ(Body(one), Body(UInt(7001), UInt(23)));
  EXPECT_THROW(Series("700123"), ScriptError);
}

TEST(CommonReader, AnItemsLastBytesGoByItsType) {
  ItemDataWrapper item;
  Body head = Body(item);
  // Puts the type into the first byte of an encoded empty item and adds the last bytes.
  auto read = [&](int type, const Body& extra) {
    std::string bytes = head.Bytes();
    bytes[0] = char(type);
    bytes.pop_back();  // the count of the last bytes
    bytes += extra.Bytes();
    MsgReader in(bytes);
    auto item = ReadItemData(in);
    EXPECT_EQ(in.Left(), 0u);
    std::string text;
    for (auto& star : item->attr)
      text += std::to_string(star.layer * 100 + star.index * 10 + star.star) + " ";
    for (int star : item->holyTigerAttr) text += "*" + std::to_string(star);
    return text;
  };
  Body extra(UChar(5), UChar(3), UChar(2), UChar(0), UChar(5), UChar(9));  // one byte over
  // The bytes are 3 2, 0 5 and 9. As pairs only 3 2 gives a star, with 100 more for type 208 than
  // for 127; type 1 takes single bytes and leaves out the 0.
  EXPECT_EQ(read(208, extra), "132 ");
  EXPECT_EQ(read(127, extra), "32 ");
  EXPECT_EQ(read(1, extra), "*3*2*5*9");
  EXPECT_EQ(read(208, Body(UChar(0))), "");
}

TEST(CommonReader, ATaskHasOnlyTheFieldsThatWereSent) {
  Body bare(UShort(9), UChar(1), Str("title"), UChar(0), Int(0), UChar(0), UChar(0), UChar(0), Int(30));
  MsgReader in(bare.Bytes());
  auto task = ReadTaskInfo(in);
  EXPECT_EQ(in.Left(), 0u);
  EXPECT_FALSE(task->npc || task->time_limit);
  EXPECT_EQ(task->can_accept_level, 30);

  task->npc = TaskInfo::Npc{Int(4), "npc"};
  // Both targets are made alike, so the index 1 of the second comes from its place.
  task->targets.resize(2);
  task->time_limit = Int(60);
  Body full(*task);
  MsgReader again(full.Bytes());
  auto copy = ReadTaskInfo(again);
  EXPECT_EQ(copy->npc->name, "npc");
  EXPECT_EQ(copy->targets[1].target_index, 1);
  EXPECT_EQ(*copy->time_limit, 60);
  EXPECT_EQ(Body(*copy), full);
}

TEST(CommonReader, AttributesTravelByTheirKey) {
  RoleApi::IsFloatAttr.Stub([](int type) { return type == 3; });
  MsgReader in = Bytes(UChar(OBJ_ATTR::ACTOR_DIERRFRESHCD), UInt(1), UChar(OBJ_ATTR::ACTOR_HP_PER),
                       Float(0.5), UChar(OBJ_ATTR::ACTOR_GOLD), UInt(-1));
  EXPECT_EQ(ReadObjAttrTable(in).value, 1451577601);
  EXPECT_EQ(ReadObjAttrTable(in).value, 0.5);
  // The -1 comes back as a large number, since the value is read without a sign.
  EXPECT_EQ(ReadObjAttrTable(in).value, 4294967295);
  RoleApi::IsFloatAttr.Stub(nullptr);
}

}  // namespace
