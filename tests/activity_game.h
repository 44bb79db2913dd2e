// An activity in a test, from its NPC to its result.
//
//   struct LeagueTest : ActivityGame {
//     LeagueTest() : ActivityGame({"ActivityWuLinCC"}) {}
//   };
//   Join(702);                                   // the NPC that lets players in
//   g.Pass(300, [] { return Activity::curAct() == 0; });
//   LeaveEachWay(702, {"ActWuLinOpt"});
#pragma once
#include "game/activity/api.h"
#include "game/guild/commands.h"
#include "game/quest/api.h"
#include "net/entity.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/ask.h"
#include "tests/game.h"
#include "ui/view_manager.h"

struct ActivityGame : testing::Test {
  Game g;
  Player& player;

  const double hour;  // of the day, at which it is open
  explicit ActivityGame(std::vector<std::string> modules, double opens = 12)
      : g([&] {
          modules.insert(modules.end(), {"BagCtrl", "ActivityCtrl", "NPCCC"});
          return modules;
        }()),
        player(g.UseRealm()),
        hour(opens) {
    TurnTo(hour);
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
  void JoinGuild() {  // the townsfolk's guild accepts everyone
    Ask(player, GuildCmd::kApply, 1);
    g.Advance(0.5);
    ASSERT_FALSE(People::Me(player).guild.empty());
  }
  void Join(int npc) {
    Talk(npc);
    g.Press("btnDo");
    g.Pass(1);
    EXPECT_NE(Activity::curAct(), 0);
  }
  // Modules for an activity in which the role walks, fights and picks up loot.
  static std::vector<std::string> InScene(std::vector<std::string> modules) {
    modules.insert(modules.end(),
                   {"GameMapHelper", "MapLoading", "SettingCtrl", "SettingProtectCtrl", "FightCtrl",
                    "GuajiCtrl", "Scene", "SkillCtrl", "DropCC", "MiscCC", "Misc2CC"});
    return modules;
  }
  Creature* FindFoe(EntityType type = EntityType::Monster) {
    for (Creature& who : player.Get<World>().creatures)
      if (who.type == type && CanStrike(player, who)) return &who;
    return nullptr;
  }
  void StrikeDown(EntityType type = EntityType::Monster) {
    if (Creature* foe = FindFoe(type)) Strike(player, *foe, 1e7);
  }
  static bool IsOpen(const char* view) { return Feature::IsOpenByDef(view); }
  // The activity has ended, and its windows are closed.
  void ExpectGone(std::initializer_list<const char*> windows) {
    g.Pass(1);
    EXPECT_EQ(Activity::curAct(), 0);
    for (const char* window : windows) EXPECT_FALSE(IsOpen(window)) << window;
  }
  // Joins, and leaves in each way that there is.
  void LeaveEachWay(int npc, std::initializer_list<const char*> panels) {
    struct Way {
      const char* how;
      std::function<void()> leave;
    };
    const Way ways[] = {{"by the button",
                         [&] {
                           g.Press("btnExit");
                           if (g.HasDialog()) g.Dialog().Ok();
                         }},
                        {"elsewhere",
                         [&] {
                           Transfer(player, {2, {100, 10}});
                         }},
                        {"when the hours are over",
                         [&] {
                           TurnTo(0.5);
                           g.Pass(65, [] { return !Activity::curAct(); });
                           TurnTo(hour);
                         }},
                        {"by a lost link", [&] {  // the last way, as the role doesn't log in again
                           player.Leave();
                         }}};
    for (const auto& [how, leave] : ways) {
      Transfer(player, kTown);
      Join(npc);
      const int scene_id = player.Get<Spot>().scene_id;
      leave();
      SCOPED_TRACE(how);
      ViewManager::Instance->CloseAllView();  // panels stay open
      ExpectGone(panels);
      EXPECT_NE(player.Get<Spot>().scene_id, scene_id);
    }
  }
};
