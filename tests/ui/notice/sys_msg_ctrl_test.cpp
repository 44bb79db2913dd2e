// Notices, and their places on the screen.
#include "ui/notice/sys_msg_ctrl.h"

#include "core/global_events.h"
#include "core/process.h"
#include "core/require.h"
#include "game/bag/api.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/render_unit.h"

namespace {

struct Notices : testing::Test {
  Game g;
  SysMsgCtrl& notices = *SysMsgCtrl::Instance;

  // The bounds of whatever lies directly under the UI node and can be seen. Nodes that a test or a
  // dialog adds there are counted too.
  static std::vector<Rect> GetShown() {
    std::vector<Rect> places;
    for (const auto& notice : RenderUnit::Instance->GetUiNode()->getChildren())
      if (notice->isVisible() && notice->getOpacity() > 0) places.push_back(notice->getBounds());
    return places;
  }
  // Checks every frame of the next seconds.
  void ExpectNoneOverAnother(double seconds) {
    // Runs the game in steps of a thirtieth of a second and compares each pair of places once.
    constexpr double kFrame = 1 / 30.0;
    constexpr float kTouching = 0.01f;
    for (; seconds > 0; seconds -= kFrame) {
      g.Advance(kFrame);
      const std::vector<Rect> shown = GetShown();
      for (size_t i = 0; i < shown.size(); ++i)
        for (size_t j = 0; j < i; ++j) {
          const Rect &a = shown[i], &b = shown[j];
          // Two places overlap if they do so on both axes. The tolerance lets neighbours touch: a
          // strip from 0 to 40 and one that begins at 40 pass. A failure leaves this function, not
          // the test that called it.
          ASSERT_FALSE(a.x < b.x + b.width - kTouching && b.x < a.x + a.width - kTouching &&
                       a.y < b.y + b.height - kTouching && b.y < a.y + a.height - kTouching)
              << g.Notices();
        }
    }
  }
};

TEST_F(Notices, ErrorsWaitForTheRole) {
  // A new controller takes the place of the fixture's, which must not be used from here on.
  notices.DeleteMe();
  auto fresh = New<SysMsgCtrl>();
  // Before the data of the role has come, an error is shown only if its second argument is true.
  // An empty text shows nothing even then.
  fresh->ErrorRemind("一");
  fresh->ErrorRemind("二", true);
  fresh->ErrorRemind("", true);
  EXPECT_EQ(g.Notices(), "二");
  Feature::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  fresh->ErrorRemind("三");
  EXPECT_EQ(g.Notices(), "二|三");
  IS_AUDIT_VERSION = true;
  fresh->FloatingTopRightText("四");
  EXPECT_EQ(g.Notices(), "二|三");
  g.Advance(3.2);
  EXPECT_EQ(g.Notices(), "");
}

TEST_F(Notices, TipsNeverPileUp) {
  notices.ErrorRemind("一");
  const Rect first = GetShown().at(0);
  EXPECT_EQ(first, (Rect{GlobalData::screen_w / 2 - 200, GlobalData::screen_h - 280, 400, 40}));
  g.Advance(0.6);
  // The strip has risen by its own height, which frees its first place for the next tip.
  EXPECT_EQ(GetShown().at(0).y, first.y + 40);
  notices.ErrorRemind("二");
  notices.FloatingTopRightText("三");
  notices.FloatingTopRightText("四");  // in the strip of the first
  ExpectNoneOverAnother(0.3);
  notices.ErrorRemind(std::string(200, 'w'));  // more than one line
  ExpectNoneOverAnother(0.6);
  EXPECT_EQ(GetShown().size(), 3u);
  for (int i = 0; i < 50; ++i) notices.ErrorRemind(std::to_string(i));  // at once
  // However many come at once, a tip starts at most 120 points, three strips, below the usual
  // place.
  for (const Rect& tip : GetShown()) EXPECT_GE(tip.y, first.y - 120);
  ExpectNoneOverAnother(1);
}

TEST_F(Notices, TipsRiseFromTheSamePlaceOverAWindow) {
  AlertApi::ShowCommon("和他做朋友？", {});
  g.Advance(1);
  for (const char* tip : {"一", "二", "三"}) notices.ErrorRemind(tip);
  g.Advance(1);
  std::set<float> bottoms;
  for (const auto& notice : RenderUnit::Instance->GetUiNode()->getChildren())
    if (dynamic_cast<HintStrip*>(notice.get())) bottoms.insert(notice->getBounds().y);
  // 280 below the top is where a tip starts, and 40 points higher is where it came to rest without
  // a window. The three stand there in steps of 40.
  const float lowest = GlobalData::screen_h - 240;
  EXPECT_EQ(bottoms, (std::set<float>{lowest, lowest + 40, lowest + 80}));
}

TEST_F(Notices, LongTextsLeaveRoomForTheGame) {
  const std::string text(3000, 'w');
  // Tells the notices that the scene has loaded; some kinds wait for this.
  Feature::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  notices.CenterNoticeEffect(text);
  g.Advance(0.6);
  for (int i = 0; i < 3; ++i) notices.ErrorRemind(text);
  ExpectNoneOverAnother(0.6);
  // Three thousand letters would fill the screen, so the texts are cut, as the ellipsis below
  // shows.
  for (const Rect& notice : GetShown()) EXPECT_LT(notice.height, 80);
  EXPECT_TRUE(g.Notices().ends_with("w…"));
  g.Advance(4);
  notices.RollingEffect("{color;ff0000;" + text + "}", 1);
  notices.RollingEffect("下一个", 2);
  g.Advance(36);  // a screen for each two seconds
  EXPECT_EQ(g.Notices(), "下一个");
}

TEST_F(Notices, LabelsOfAllHeightsStandAboveOneAnother) {
  std::string lines;
  // Five times fifteen characters wrap into a tall label, which comes between two low ones.
  for (int i = 0; i < 5; ++i) lines += "一二三四五六七八九十一二三四五";
  for (const std::string& text : {std::string("一"), lines, std::string("三")}) {
    notices.FloatingLabel(text);
    ExpectNoneOverAnother(0.2);
  }
  const auto shown = GetShown();  // none of these is left out
  // Makes sure the tall label is really on the screen, as a missing one could not overlap
  // anything.
  EXPECT_TRUE(std::any_of(shown.begin(), shown.end(), [](const Rect& label) { return label.height > 110; }));
  Node node = RenderUnit::Instance->AddUi(XLayout::create(100, 40));
  node.SetPosition(900, 300);
  for (const char* text : {"战力+100", "经验+50"}) SystemHint::Instance->FloatingLabelByNode(node, text);
  ExpectNoneOverAnother(3.5);
  // In the corner, labels placed above the node would leave the screen.
  node.SetPosition(GlobalData::screen_w, GlobalData::screen_h);
  for (const char* text : {"战力+100", "已领取"}) SystemHint::Instance->FloatingLabelByNode(node, text);
  g.Advance(0.6);
  const Rect screen{0, 0, GlobalData::screen_w, GlobalData::screen_h};
  // The node itself is 100 wide and hangs over the edge, so that width is exempt. The others must
  // lie inside, with up to 30 points allowed beyond the top.
  for (const Rect& place : GetShown())
    EXPECT_TRUE(place.width == 100 ||
                (screen.Contains({place.x, place.y}) && place.x + place.width <= screen.width &&
                 place.y + place.height <= screen.height + 30));
  g.Advance(3);
  EXPECT_EQ(GetShown().size(), 1u);  // the node
}

TEST_F(Notices, BannersTakeTheirTurn) {
  // Lower numbers go first and equal ones keep their order. Five can wait: the 9 finds no place
  // beside 0, 1, 3, 3 and 5, and the banner with -1 then takes the place of the 5.
  for (auto [text, priority] : {std::pair("五", 5), {"一", 1}, {"三", 3}, {"叁", 3}, {"九", 9}, {"零", 0}})
    notices.RollingEffect(text, priority);
  notices.RollingEffect("场景", -1, SYS_MSG_TYPE::SYS_MSG_SPECIAL_SCENE_CENTER_AND_ROLL);  // pushes out the 5
  // The change of scene removes the banner that belonged to the old one, so it is missing from the
  // order below.
  Feature::Fire(SceneEventType::SCENE_CHANGE_COMPLETE, SceneType{}, SceneType{});
  g.Advance(1);
  EXPECT_EQ(g.Notices(), "");  // the scene is still loading
  Feature::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  std::string order;
  // One pass takes 5.73 seconds, so each reading finds the next banner. The fifth finds none.
  for (int i = 0; i < 5; ++i) {
    order += g.Notices();
    g.Advance(5.8);  // 548 + 25 points at 100 a second
  }
  EXPECT_EQ(order, "零一三叁");
}

TEST_F(Notices, BarsMakeRoomForOneAnother) {
  // A fixed chat height decides where the bar above the chat window lies.
  g.Stub(Mainui::GetChatHeight, 110);
  Feature::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  notices.RollingEffect("横幅", 1);
  notices.AboveChatWindowRollingEffect("横幅", 1);
  notices.ExploreAllServerBroadcast("寻宝");
  g.Advance(0.1);
  notices.CenterNoticeEffect("公告");
  g.Advance(0.6);  // it begins larger
  for (int i = 0; i < 4; ++i) notices.ErrorRemind("提示");
  // Eight seconds, so that the bars are also watched as they come and go.
  ExpectNoneOverAnother(8);
}

TEST_F(Notices, LinesThatCrossTheScreenKeepTheirDistance) {
  for (int i = 0; i < 60; ++i) {
    // Lengths from 1 to 31 letters, so that short and long lines follow one another.
    notices.ShowBarrage(std::string(size_t(i % 7 * 5 + 1), 'w'));
    // Lines at the same height share a track and must lie apart from side to side. Those at other
    // heights are not compared.
    for (const auto& line : RenderUnit::Instance->GetUiNode()->getChildren())
      for (const auto& other : RenderUnit::Instance->GetUiNode()->getChildren())
        if (line != other && line->getPosition().y == other->getPosition().y) {
          const Rect a = line->getBounds(), b = other->getBounds();
          ASSERT_TRUE(a.x >= b.x + b.width || b.x >= a.x + a.width);
        }
    g.Advance(0.2);
  }
  g.Advance(200);
  // Lines that have crossed the screen must remove their nodes, or they would pile up.
  EXPECT_TRUE(RenderUnit::Instance->GetUiNode()->getChildren().empty());
}

TEST_F(Notices, NumbersOfTheServer) {
  struct Listener : Object {
    std::vector<int> items;
  };
  auto listener = New<Listener>();
  // Collects the items that the game is told are lacking.
  listener->Bind(KnapsackEventType::KNAPSACK_LECK_ITEM, [&](int item) { listener->items.push_back(item); });
  // Loads the table that Cfg reads on the next line.
  Require("scripts/config/errorcode");
  const Value codes = Cfg("FIX_ERROR_CODE");
  notices.OnNoticeNumAck(int(codes["EN_COIN_NOT_ENOUGH"].Int()));
  notices.OnNoticeNumAck(int(codes["EN_GOLD_NOT_ENOUGH"].Int()));
  // Lack of coins is reported as a missing item and not as a text. The number for gold adds
  // neither an item nor a notice.
  EXPECT_EQ(listener->items, std::vector<int>{COMMON_CONSTS::VIRTUAL_ITEM_COIN});
  EXPECT_EQ(g.Notices(), "");
  notices.OnNoticeNumAck(2);
  notices.OnNoticeNumAck(12345);
  // A number with a text in the table is shown as that text, an unknown one as the number itself.
  EXPECT_EQ(g.Notices(), "等级不足|12345");
}

TEST_F(Notices, ShowsABadLinkWhileItIsCalled) {
  std::string dots;
  for (int i = 0; i < 6; ++i) {
    SystemHintApi::ShowNetUnstableTips();
    int shown = 0;
    // The dots lie three levels below the UI node, and those that are visible are counted.
    for (const auto& dot :
         RenderUnit::Instance->GetUiNode()->getChildren().at(0)->getChildren().at(0)->getChildren())
      shown += dot->isVisible();
    dots += std::to_string(shown);
    g.Advance(1);
  }
  // A call each second adds one dot up to four, then shows none and starts again with one.
  EXPECT_EQ(dots, "123401");
  // 1.2 seconds after the last call the notice is gone, although calls a second apart kept it on
  // the screen.
  g.Advance(0.2);
  EXPECT_TRUE(GetShown().empty());
}

}  // namespace
