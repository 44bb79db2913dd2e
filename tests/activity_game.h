// An activity in a test, from its NPC to its result.
//
//   struct LeagueTest : ActivityGame {
//     LeagueTest() : ActivityGame({"ActivityWuLinCC"}) {}
//   };
//   Join(42);                                   // the NPC who lets in
//   g.Pass(300, [] { return Activity::curAct() == 0; });
#pragma once
#include "game/activity/api.h"
#include "game/quest/api.h"
#include "net/entity.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/game.h"

struct ActivityGame : testing::Test {
  Game g;
  Player& player;

  explicit ActivityGame(std::vector<std::string> modules)
      : g([&] {
          modules.insert(modules.end(), {"ActivityCtrl", "NPCCC"});
          return modules;
        }()),
        player(g.UseRealm()) {
    TurnTo(12);
  }
  void TurnTo(double hour) {  // of the server's day
    auto& calendar = player.Get<ServerCalendar>();
    calendar.ahead += calendar.Today() + hour * 3600 - calendar.Now();
    g.Pass(1);
  }
  void Talk(int npc) {
    Quest::SendNpcTalkReq(int64_t(EntityType::Npc) << 32 | npc, "");
    g.Advance(1);
  }
  void Join(int npc) {
    Talk(npc);
    g.Press("btnDo");
    g.Pass(1);
    EXPECT_NE(Activity::curAct(), 0);
  }
  static bool IsOpen(const char* view) { return Feature::IsOpenByDef(view); }
  // Nothing of it may stay behind.
  void ExpectGone(std::initializer_list<const char*> windows) {
    g.Pass(1);
    EXPECT_EQ(Activity::curAct(), 0);
    for (const char* window : windows) EXPECT_FALSE(IsOpen(window)) << window;
  }
};
