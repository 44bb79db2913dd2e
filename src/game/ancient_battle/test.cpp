/*
 * Drives the windows, the panel and the notices of both battlefields in a simulated game, from
 * role attributes and server messages to label texts and sent requests. The fixture stubs guild
 * membership and monster data, while bosses and categories come from the real config tables, so
 * the expected names and numbers change with those tables.
 */
#include "game/ancient_battle/battle_cc.h"
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/dungeon/api.h"
#include "game/guild/api.h"
#include "game/scene/api.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSystem = ProtocolIDConst::Misc2;

// Stubbed monsters are named after their id, so a label tells exactly which boss is chosen. The
// guild stub reads has_guild at each call, which lets a test join a guild midway.
struct Battlefields : testing::Test {
  Game g{{"ReinBattleCtrl", "AncientBattleCtrl"}};
  bool has_guild = false;
  void SetUp() override {
    g.Stub(Guild::HaveGuild, [this] { return has_guild; });
    g.Stub(Boss::GetMosterCfg, [](int id) {
      return Value{{"name", "首领" + std::to_string(id)}, {"level", 80}, {"modelid", 3}};
    });
  }
};

// Names are joined in the order of the list, so each case checks both which categories show and
// their order. The third one needs a day after the first merger, or a second merger with no day
// passed.
TEST_F(Battlefields, ShowCategoriesByRebirthsAndMergers) {
  struct Case {
    int circle, merges, days;
    const char* names;
  };
  for (const Case& of : {Case{0, 0, 0, "轮回"}, Case{3, 0, 0, "轮回往生"}, Case{3, 1, 0, "轮回往生"},
                         Case{3, 1, 1, "轮回往生彼岸"}, Case{3, 2, 0, "轮回往生彼岸"}}) {
    g.Role(ACTOR_CIRCLE, of.circle);
    g.Day(9, of.days, of.merges);
    std::string names;
    for (const Value& row : ReinBattleCC::Instance->GetCategories(BattleCC::Common))
      names += row["name"].Str();
    EXPECT_EQ(names, of.names);
  }
  g.Role(ACTOR_CIRCLE, 9);  // has outgrown the first category
  EXPECT_FALSE(AncientBattleCC::Instance->GetCategoryOf(BattleCC::Common, 1));
  EXPECT_TRUE(AncientBattleCC::Instance->GetCategoryOf(BattleCC::Common, 3));
}

// That is the last one that the role can enter, else the first.
TEST_F(Battlefields, OpenAtTheBestOfTheWantedCategories) {
  g.Open("AncientBattle#Rein");
  g.Day(9, 9, 2);  // all of them show
  // wanted is read from 1, like the types of categories. With all three wanted, 5 rebirths lead to
  // 25141. The empty last case has to return to 25121 rather than keep the boss of the case
  // before.
  struct Case {
    int circle;
    List<bool> wanted;
    const char* boss;
  };
  for (const Case& of : {Case{3, {true, false, true}, "首领25121"}, Case{3, {false, true, true}, "首领25141"},
                         Case{5, {true, true, true}, "首领25141"}, Case{3, {}, "首领25121"}}) {
    g.Role(ACTOR_CIRCLE, of.circle);
    // Holds only the wanted types, since ChooseCategory tests whether an entry is there.
    Value types = Value::NewTable();
    for (int type = 1; type <= 3; ++type)
      if (of.wanted[type]) types.Set(type, true);
    Feature::FlushOpenByDef("AncientBattle#Rein", 0, "tabTree", {{"tab", 2}, {"clientDic", types}});
    g.Advance(0.1);
    EXPECT_EQ(g.Text("labName"), of.boss) << of.circle;
  }
}

TEST_F(Battlefields, KeepBossesOfGuildsForTheirMembers) {
  g.Role(CREATURE_LEVEL, 100);
  g.Open("AncientBattle#Guild");
  EXPECT_EQ(g.Text("labName"), "首领25021");
  EXPECT_FALSE(g.RedDot(g.Row("phTabs", BattleCC::Family)));
  // The refused press must leave both the kind and the selected boss as they were.
  g.Press(g.Row("phTabs", BattleCC::Family));
  EXPECT_EQ(g.Notices(), L("AncientBattle.Tip5"));
  EXPECT_EQ(g.Text("labName"), "首领25021");
  // Set before the attribute changes, so that handlers of that change already find a guild.
  has_guild = true;
  g.Role(ACTOR_GUILD_ID, 3);
  EXPECT_EQ(g.SentCount(BattlefieldCmd::kAncient.ask_guild), 1);
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);  // login of a member
  // Counts add up over the test: one request on joining, and a second at login.
  EXPECT_EQ(g.SentCount(BattlefieldCmd::kAncient.ask_guild), 2);
  g.Press(g.Row("phTabs", BattleCC::Family));
  EXPECT_EQ(g.Text("labName"), "首领25091");
  // OnEnter stops at the price, before Field().Enter could send anything.
  g.Press("btnEnter");
  EXPECT_EQ(g.SentCount(BattlefieldCmd::kAncient.enter_guild), 0);  // without a ticket
}

// The first drop shown for each boss must have an entry in RealmPackets; later drops aren't
// checked.
TEST_F(Battlefields, PromiseEquipmentThatTheRoleCanUse) {
  for (const char* table : {"RemoteCommonBossCfg", "RemoteGuildBossCfg"})
    for (const Value& boss : Cfg(table)["allBoss"]) {
      const Value first = boss["showDrops"][1];
      EXPECT_TRUE(Cfg("RealmPackets")[first["id"]]) << table << " " << boss["nBossId"].Str();
    }
}

TEST_F(Battlefields, SendTheRoleOutAfterTheBossUnlessTheNextOneComes) {
  int exits = 0;
  g.Stub(SceneApi::GetSceneId, 2502);
  g.Stub(FubenMulti::SendExitReq, [&](int) { ++exits; });
  g.Open("AncientBattleLeft");
  const std::string about = g.Text("labDesc");
  // 214 is the second answer of kAncient, 213 + 1: boss 1 returns in 5000 seconds.
  g.Recv(kSystem, 214, Char(1), Int(5000));
  g.Advance(400);
  // 600 - 400 leaves 200 seconds, or 00:03:20, and 5000 - 400 leaves 4600, or 01:16:40. Only hours
  // and minutes are compared, so a small delay doesn't matter.
  EXPECT_TRUE(g.Text("labDesc").starts_with("00:03:")) << g.Text("labDesc");
  EXPECT_TRUE(g.Text("labNobody").starts_with("首领01:16:")) << g.Text("labNobody");
  // The boss is back, so the countdown gives way to the usual text. Its next death starts a full
  // 600 seconds.
  g.Recv(kSystem, 214, Char(1), Int(0));
  g.Advance(2);
  EXPECT_EQ(g.Text("labDesc"), about);
  g.Recv(kSystem, 214, Char(1), Int(5000));
  // Ten seconds remain here; the 15 that follow pass the limit. The exit may be requested more
  // than once, hence the check for more than zero.
  g.Advance(590);
  EXPECT_EQ(exits, 0);
  g.Advance(15);
  EXPECT_GT(exits, 0);

  exits = 0;
  // Opening resets seen_at_ while the boss is still dead, so even 700 seconds cause no exit.
  g.Open("AncientBattleLeft");  // arrives after his death, and waits for the next one
  g.Advance(700);
  EXPECT_EQ(exits, 0);
}

TEST_F(Battlefields, OpenThePanelInADungeonWithoutAKnownScene) {
  Value boss = Cfg("RemoteGuildBossCfg")["allBoss"][1];
  // Without a scene in the config, the field can recognise the place only by the dungeon's id.
  boss.Set("nSceneId", {});
  g.Stub(SceneApi::GetSceneId, 7);
  g.Stub(SceneApi::GetFubenId, int(boss["nFbId"].Int()));
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("AncientBattleLeft"));
  EXPECT_TRUE(BossField::IsForBosses(7));
  EXPECT_FALSE(BossField::IsForBosses(8)) << "the role isn't there";
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 7, SceneType{}, 0);
  EXPECT_FALSE(Feature::IsOpenByDef("AncientBattleLeft"));
}

TEST_F(Battlefields, AnnounceTheReturnOfAGuildBossOnce) {
  std::vector<std::string> said;
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said.push_back(text); });
  // 216 is the fourth answer of kAncient, 213 + 3, and names the boss by its monster instead of
  // its number.
  g.Recv(kSystem, 216, UShort(25091), Int(0));  // a guild's boss, while the role has no guild
  has_guild = true;
  // Gives the boss a time to wait, so the later 0 is a real return. This message itself announces
  // nothing.
  g.Recv(kSystem, 216, UShort(25091), Int(60));
  g.Recv(kSystem, 216, UShort(12345), Int(0));  // belongs to no field
  EXPECT_TRUE(said.empty());
  g.Recv(kSystem, 216, UShort(25091), Int(0));
  EXPECT_EQ(said, std::vector{L("AncientBattle.Tip7", {"首领25091", 1})});
  g.Cond("CondId332", false);
  // With the condition off, a further message leaves the count at one.
  g.Recv(kSystem, 216, UShort(25091), Int(0));
  EXPECT_EQ(said.size(), 1u);
}

TEST_F(Battlefields, KeepTheSelectedBossWhenACategoryGoes) {
  g.Open("AncientBattle#Guild");
  // Kind 2, boss 4. The number counts bosses of hidden categories too, so it keeps meaning 25051
  // when 9 rebirths remove the first category.
  Feature::FlushOpenByDef("AncientBattle#Guild", 0, "select", Value::List({2, 4}));
  for (int circle : {8, 9}) {
    g.Role(ACTOR_CIRCLE, circle);
    g.Advance(1);
    EXPECT_EQ(g.Text("labName"), "首领25051");
  }
}

// The link of a notice would lead to another boss.
TEST_F(Battlefields, AnnounceNoBossOfAHiddenCategory) {
  std::string said;
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said += text; });
  g.Cond("CondId268", true);
  BossField& field = *ReinBattleCC::Instance->GetField(BattleCC::Common);
  // Both bosses return, but the category of boss 3 is hidden from this role: it gets neither a
  // notice nor a dot.
  for (int boss : {2, 3}) field.Update({.boss = boss});
  EXPECT_EQ(said, field.GetConfig().notice(1, 2));
  EXPECT_TRUE(field.HasDotFor(1, 2) && !field.HasDotFor(1, 3));
}

}  // namespace
