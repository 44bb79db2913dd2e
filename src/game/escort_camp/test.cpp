/*
 * Plays the camps' escort in the client against the local server, from entering over the two NPCs
 * to the dialog at the end. The fixture moves the calendar to the evening and makes the role fit
 * to enter; Enter and TakeOne then have to be called in this order. The tests cover two deliveries
 * in a row, the way back to a cart, a round without a delivery and the digits before the start.
 */
#include "boot/modules.h"
#include "game/escort_camp/api.h"
#include "game/mainui/api.h"
#include "game/scene/scene.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

struct CampEscort : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  const Value cfg = Cfg("CrossDartActCfg");

  CampEscort() {
    IsAt(kTown.scene_id);
    g.Advance(1);
    auto& calendar = player.Get<ServerCalendar>();
    // Shifts the clock to 21:00 of the same day, whatever the time is: at 10:00 it goes 11 hours
    // ahead, at 22:00 one hour back.
    calendar.ahead += calendar.Today() + 21 * 3600 - calendar.Now();
    // The local server lets a role in only if this attribute reaches needCircle.
    player.SetAttr(ACTOR_CIRCLE, 3);
    g.Pass(1);
  }
  // Doesn't just compare but waits for the scene, and returns false if it doesn't come.
  bool IsAt(int scene_id) {
    return g.Until([&] { return Scene::Instance->GetSceneId() == scene_id; });
  }
  static bool IsOpen(const char* view) { return Feature::IsOpenByDef(view); }
  // Null while there is no cart, and also while the cart is in a scene other than the role's.
  Monster* FindCart() { return Scene::Instance->GetObj<Monster>(EscortCamp::carHandler()); }
  void Enter() {
    g.Open("CrossServer#Func");
    g.Press(g.Row("phFunc", 6));
    ASSERT_TRUE(IsAt(int(cfg["nSceneId"].Int()))) << g.Notices();
    g.Pass(1.5);
  }
  void TakeOne() {
    g.Press("btnDo");
    g.Pass(30, [] { return IsOpen("EscortCampAccept"); });
    ASSERT_TRUE(IsOpen("EscortCampAccept"));
    // The local server refuses a cart during the first 10 seconds of a round, so the button is
    // pressed only after them.
    g.Pass(10);  // until the escort starts
    g.Press(ViewManager::GetView("EscortCampAccept")->N("btnDo"));
    g.Pass(1);
  }
};

TEST_F(CampEscort, BringsItsCartToTheOtherEndTwice) {
  // The second time shows that leaving has put everything back: state, cart and panel must look as
  // if the role had never been there.
  for (int round = 1; round <= 2; ++round) {
    SCOPED_TRACE(round);
    Enter();
    ASSERT_TRUE(IsOpen("EscortCampOpt1"));
    EXPECT_TRUE(IsOpen("EscortCampOpt2")) << "digits before it begins";
    EXPECT_FALSE(EscortCamp::IsAccept());
    EXPECT_EQ(EscortCamp::carHandler(), 0);
    EXPECT_FALSE(g.HasDialog());
    EXPECT_EQ(ViewManager::GetView("EscortCampOpt1")->N("btnDo").GetText(), L("EscortCamp.Tip2"));
    TakeOne();
    ASSERT_TRUE(EscortCamp::IsAccept() && FindCart()) << g.Notices();
    EXPECT_FALSE(IsOpen("EscortCampOpt2"));
    EXPECT_EQ(FindCart()->GetAttr<int>(ENTITY_MODEL_ID), 449) << "it looks like a cart";

    const int64_t had = g.Count(2851);
    double farthest = 0;
    g.Press("btnAuto");
    g.Pass(300, [&] {
      // Skips the moments in which role and cart are in different scenes, where there is no
      // distance to measure.
      if (const Monster* cart = FindCart()) {
        const Tile at = cart->GetLogicPos(), own = Scene::Instance->GetMainRole()->GetLogicPos();
        farthest = std::max(farthest, std::hypot(at.x - own.x, at.y - own.y));
      }
      return g.HasDialog();
    });
    ASSERT_TRUE(g.HasDialog()) << Scene::Instance->GetSceneName();
    EXPECT_LT(farthest, 9) << "the role waits for it";
    EXPECT_GT(g.Count(2851), had);
    EXPECT_FALSE(EscortCamp::IsAccept());
    g.Dialog().Ok();
    ASSERT_TRUE(IsAt(kTown.scene_id));
    g.Pass(2);
    EXPECT_FALSE(IsOpen("EscortCampOpt1"));
    EXPECT_EQ(player.attrs[ACTOR_ESCORT_CAMP_ROLE], 0);
    const auto goes_on = [] { return Guaji::GetMoveTask() || IsOpen("NpcDialog"); };
    g.Pass(10, goes_on);
    EXPECT_TRUE(goes_on()) << "its quest calls";
  }
}

// From the list of activities.
TEST_F(CampEscort, IsWhereItsPageLeads) {
  Feature::OpenFlushByDef("CrossServer#Func", 0, "viewLink", {{"isEscort", true}});
  g.Until([] { return IsOpen("CrossServer#Func"); });
  g.Advance(1);
  EXPECT_EQ(g.Text("btnEnter"), "参加押镖");
  g.Press("btnEnter");
  EXPECT_TRUE(IsAt(int(cfg["nSceneId"].Int()))) << g.Notices();
}

TEST_F(CampEscort, FindsTheCartThatWasLeftBehind) {
  Enter();
  TakeOne();
  // The role is put into the other scene while its cart stays behind. The first button asks for
  // the cart's place at once, the second only because the cart isn't in the scene, which is
  // checked before.
  for (const char* button : {"btnDo1", "btnAuto"}) {
    Transfer(player, GetEntry(int(cfg["destSceneId"].Int())));
    ASSERT_TRUE(IsAt(int(cfg["destSceneId"].Int())));
    g.Pass(2);
    ASSERT_FALSE(FindCart());
    g.Press(button);
    g.Pass(120, [&] { return FindCart() != nullptr; });
    ASSERT_TRUE(FindCart()) << button << Scene::Instance->GetSceneName();
  }
  // Setting out for the cart turns automatic leading on, so it has to be on after the role has
  // found it.
  g.Pass(30, [] { return EscortCamp::isAutoEscorting(); });
  EXPECT_TRUE(EscortCamp::isAutoEscorting()) << "it leads on from there";
}

// Without a delivered cart there is no award, and a dialog tells the result.
TEST_F(CampEscort, EndsWithItsTime) {
  Enter();
  const int64_t had = g.Count(2851);
  // A little more than the 600 seconds of a round. The role never takes a cart and still gets the
  // dialog.
  g.Pass(620, [&] { return g.HasDialog(); });
  EXPECT_NE(g.Dialog().Text().find("本轮领先的阵营"), std::string::npos);
  // The dialog is left unanswered, and the role has to be back in town all the same.
  g.Pass(16);
  EXPECT_TRUE(IsAt(kTown.scene_id));
  EXPECT_EQ(g.Count(2851), had);
}

TEST_F(CampEscort, CountsDownBeforeItBegins) {
  Enter();
  int shown = 0;
  struct Listener : Object {};
  auto listener = ::New<Listener>();
  listener->Bind(OtherEventType::MAINUI_SHOW_COUNTDOWN, [&](int seconds) { shown = seconds; });
  // The message is handed straight to the client, with 5 seconds until the start and 500 until the
  // end. The digits are 5, 4 and 3 after 2.4 seconds, and 3 seconds later they have passed 0 and
  // the window is closed.
  g.Recv(ProtocolIDConst::CrossServer, 83, UShort(5), UInt(500));
  g.Advance(2.4);
  EXPECT_EQ(shown, 3);
  EXPECT_TRUE(IsOpen("EscortCampOpt2"));
  g.Advance(3);
  EXPECT_FALSE(IsOpen("EscortCampOpt2"));
  // With no seconds to wait the window must stay closed.
  g.Recv(ProtocolIDConst::CrossServer, 83, UShort(0), UInt(500));
  g.Advance(1);
  EXPECT_FALSE(IsOpen("EscortCampOpt2"));
}

}  // namespace
