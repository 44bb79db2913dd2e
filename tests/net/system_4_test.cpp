/*
 * Checks in both directions how SCAddBuff treats its time.
 */
#include "net/messages/system_4.h"

#include "core/status.h"
#include "tests/net/received.h"

namespace {

TEST(System4, OneTypeOfBuffShowsANumberForItsTime) {
  Status::NowTime = 100;
  // At time 100, 30 s end at 130; type 139 keeps its 30, and 0 stays 0.
  for (auto [type, sent, read] : {std::tuple{139, 30, 30.0}, {7, 30, 130.0}, {7, 0, 0.0}}) {
    Body body(LL(1), UShort(2), UChar(type), UChar(0), Int(sent), Str("毒"), Int(5), UShort(0), UChar(0),
              Int(1), UChar(3), Int(4));
    auto msg = BothWays<SCAddBuff>(body);
    EXPECT_EQ(msg.buff_time, read);
    EXPECT_EQ(msg.buff_attr_list.at(0).value, 4);
  }
  Status::NowTime = 0;
}

}  // namespace
