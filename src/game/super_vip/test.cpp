/*
 * Opens both contact windows with a channel set by hand and reads their labels. The second window
 * is opened before and after appkey info is set, to compare the config fallback with the account
 * it names.
 */
#include "game/chongzhi/api.h"

namespace {

struct SuperVip : testing::Test {
  Game g{{"SuperVipCtrl", "ChongzhiCtrl"}};
};

TEST_F(SuperVip, ShowsTheServiceOfTheCurrentChannel) {
  OR_SPID = "elsewhere";
  SPID = "velmo";
  g.Open("SuperVip");
  EXPECT_EQ(g.Text("labQQ"), "专属客服：小霞");
}

TEST_F(SuperVip, ShowsTheAccountThatTheChannelNames) {
  g.Open("SuperVip2");
  EXPECT_EQ(g.Text("labName"), "关注【山河龙吟】");
  Feature::CloseViewByDef("SuperVip2");
  Chongzhi::SetAppkeyInfo(Value::List({"../../secret", "龙吟客服"}));
  g.Open("SuperVip2");
  EXPECT_EQ(g.Text("labCopy"), "微信搜索：【龙吟客服】");
  // The slashes and dots in the code must keep it out of every requested path.
  for (const auto& request : g.http.asked) EXPECT_EQ(request.url.find("secret"), request.url.npos);
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "复制成功");
  EXPECT_NE(g.Faults(), "");  // no clipboard in tests
}

}  // namespace
