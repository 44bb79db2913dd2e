/*
 * Checks boss fields in two ways: the Bosses fixture plays the client against the local server,
 * from the list to the exit, and the plain tests build a BossField from a small Config and feed it
 * messages or stubs. Server state is changed through the player; Advance or Pass then gives the
 * client time to follow before its windows are checked. The last part of the field tests compares
 * respawn times and flags with a model over 2000 random turns. Views named tests/ take the place
 * of real ones through AddRequire.
 */
#include <algorithm>
#include <random>

#include "boot/modules.h"
#include "core/common_const.h"
#include "core/format.h"
#include "game/bag/bag_data.h"
#include "game/boss/api.h"
#include "game/boss/remind_view.h"
#include "game/boss/vip/vip_cc.h"
#include "game/chat/api.h"
#include "game/cross_server/api.h"
#include "game/drop/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "net/entity.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/boss_owner.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/fights.h"
#include "tests/game.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/runtime/remind_manager.h"
#include "ui/window/big_window.h"

using enum OBJ_ATTR::Key;

namespace {

struct Bosses : testing::Test {
  Game g{AllModules().game};
  Player* player = &g.UseRealm();

  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  // Fails if no such monster is there. It returns right after Remove, because the loop can't go on
  // over a changed list.
  void Kill(int monster_id) {  // at the role's feet
    for (const Creature& who : player->Get<World>().creatures)
      if (who.kind == monster_id) {
        // The word struct is needed: inside the fixture the method Kill hides the type of the same
        // name.
        struct Kill kill {
          .obj_id = who.id, .monster_id = monster_id, .level = who.level, .is_boss = true,
          .at = player->Get<Spot>()
        };
        WorldEvents::TellKilled(*player, kill);
        return player->Get<World>().Remove(*player, kill.obj_id);
      }
    FAIL() << "monster " << monster_id << " isn't there";
  }
  // Moves the server's idea of the role to each place, so that the pickups are within reach. The
  // list of both places is built before the first move, so the role's old tile is still the first
  // one.
  void TakeAll(const Value& at) {  // loot at the role's feet, and at that place
    for (const Tile place : {player->Get<Spot>().at, Tile{int(at[1].Int()), int(at[2].Int())}}) {
      player->Get<Spot>().at = place;
      for (const FallItem* item : Scene::Instance->GetFallItemList())
        Drop::SendPickup(item->GetObjId(), true);
      g.Advance(0.5);
    }
  }
  // Adds up the stacks' sizes and not the cells, so loot that joins a stack is noticed too.
  static int64_t CountAll() {  // in the bag
    int64_t all = 0;
    for (const ItemPtr& item : BagData::Instance->GetItemDataList()) all += item->num;
    return all;
  }
};

// Covers each registered BossField.
TEST_F(Bosses, EachFieldCanBePlayedFromItsListToTheExit) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  // Fields differ in what they ask of the role, so it gets a guild, wings and equipment before the
  // first one; a missing condition would look like a failed entry.
  player->SetAttr(ACTOR_GUILD_ID, 1);
  player->Get<Bag>().cells = 9999;         // for the loot of all bosses
  player->SetAttr(ACTOR_SWING_LEVEL, 10);  // some fields need wings, others these pieces
  for (int piece : {183, 185, 187, 189, 191, 191, 193, 193, 195, 197, 14461}) {
    Give(*player, {{"id", piece}, {"count", 1}});
    // The item must have reached the client's bag before it can be worn.
    g.Advance(0.2);
    g.Wear(piece);
  }
  // The third boss of the first layer has to be resting at the start. A field that takes it for
  // alive has not received its times. Fields without a third boss pass.
  for (const BossField* field : BossField::All())
    EXPECT_TRUE(!field->GetBoss(1, 3) || !field->IsAlive(1, 3)) << "no list told " << field->GetConfig().page;
  for (BossField* field : BossField::All()) {
    const BossField::Config& config = field->GetConfig();
    SCOPED_TRACE(config.page + config.panel);
    const Spot before = player->Get<Spot>();
    constexpr int kStep = 5;  // its quest may already lead it on
    // The first scene of the first boss is where the entry has to lead.
    const int scene_id = BossLayers::GetScenes(field->GetLayer(1), field->GetBoss(1, 1)).at(0);
    const int monster_id = BossLayers::GetMonster(field->GetBoss(1, 1));
    ASSERT_TRUE(IsFree(GetEntry(scene_id)));

    // Some fields show fixed hours, and the boss comes earlier.
    auto wait = [&] { g.Pass(field->GetLeft(1, 1) + 2, [&] { return field->IsAlive(1, 1); }); };

    EXPECT_TRUE(field->IsAlive(1, 1));
    const double circles = player->attrs[ACTOR_CIRCLE];
    if (!config.npc.empty())
      player->SetAttr(ACTOR_CIRCLE, 1);  // some NPCs list only layers for the role's circles
    // A field can have a price, an item cost, both or neither; what it has is given for exactly
    // one entry.
    for (const auto& needs : {config.price, config.item_cost})
      if (needs) Give(*player, needs(1, 1));
    g.Advance(0.5);
    field->Enter(1, 1);
    if (!config.npc.empty()) {  // the role walks to him
      g.Pass(30, [&] { return Feature::IsOpenByDef(config.npc); });
      // An NPC without a page has one button; with a page the first layer's row has its own.
      config.page.empty() ? g.Press("btnDo") : g.Press(g.Row("phLayers", 1)["btnGo"]);
    }
    EXPECT_TRUE(IsAt(scene_id)) << g.Notices();
    g.Advance(1);
    // A field's panel must be open exactly if it is the panel of the field that was entered.
    // Fields that share a panel agree, so the comparison is by name.
    for (const BossField* other : BossField::All()) {
      const std::string& panel = other->GetConfig().panel;
      EXPECT_TRUE(panel.empty() || Feature::IsOpenByDef(panel) == (panel == config.panel)) << panel;
    }

    Kill(monster_id);
    // Counted after the kill but before the pickup, so the comparison below sees only the loot.
    const int64_t had = CountAll();  // after the price of the entry
    g.Advance(0.5);
    EXPECT_GT(field->GetLeft(1, 1), 0);
    TakeAll(BossLayers::GetPlace(field->GetBoss(1, 1)));
    EXPECT_GT(CountAll(), had) << "it has left nothing";
    if (!player->Get<Spot>().fuben_id) {  // in a dungeon there is one for each visit
      wait();
      // Exactly one: a respawn must neither fail nor leave a second boss of that kind.
      EXPECT_EQ(std::ranges::count(player->Get<World>().creatures, monster_id, &Creature::kind), 1);
    }
    g.Press("btnExit");
    if (g.HasDialog()) g.Dialog().Ok();
    // Leaving then takes two steps, so the role is sent out once more before its old scene is
    // expected.
    if (IsCross(scene_id)) {  // the exit may lead to the cross server's city
      g.Advance(2);
      CrossServer::SendOut();
    }
    EXPECT_TRUE(IsAt(before.scene_id));
    EXPECT_LE(Distance(player->Get<Spot>().at, before.at), kStep);
    // The field must also learn of the respawn when the role is no longer in the scene.
    wait();
    EXPECT_TRUE(field->IsAlive(1, 1));
    EXPECT_TRUE(config.panel.empty() || !Feature::IsOpenByDef(config.panel));
    // Put back for the next field, whose layers may depend on the circle.
    player->SetAttr(ACTOR_CIRCLE, circles);
  }
}

TEST(BossFields, HaveBossesAfterAnyNumberOfMerges) {
  // Must be set before the Game is made, and is removed once the role is in the town, so that
  // later tests don't start with 1000 merges.
  setenv("REALM_MERGES", "1000", 1);
  Game g{AllModules().game};
  g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() == kTown.scene_id; });
  g.Advance(1);
  unsetenv("REALM_MERGES");
  for (const BossField* field : BossField::All())
    EXPECT_TRUE(field->GetBoss(1, 1)) << field->GetConfig().page + field->GetConfig().panel;
}

// Every second boss of a battlefield belongs to a rival, and leaves no loot for the role until the rival is dead.
TEST_F(Bosses, BelongToRivalsUntilTheseAreDead) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  // Enough life to outlast the rivals, so the role doesn't die during the four rounds.
  for (auto key : {CREATURE_MAX_HP_L, CREATURE_HP_L}) player->SetAttr(key, 1e9);
  BossField& field = *BossField::AtScene(2502);
  const int monster = BossLayers::GetMonster(field.GetBoss(1, 1));
  Give(*player, field.GetConfig().price(1, 1));
  g.Advance(0.5);
  g.Open(field.GetConfig().page);
  field.Enter(1, 1);
  ASSERT_TRUE(IsAt(2502)) << g.Notices();
  EXPECT_TRUE(g.Until([] { return !Feature::IsOpenByDef("AncientBattle"); })) << "it hides the fight";
  // The wanted creature has to be in the world, as the result of the search is used without a
  // check.
  auto find = [&](auto is_wanted) -> Creature& {
    auto& there = player->Get<World>().creatures;
    return *std::ranges::find_if(there, is_wanted);
  };
  auto is_rival = [](const Creature& who) { return who.type == EntityType::Role; };
  auto is_boss = [=](const Creature& who) { return who.kind == monster && who.is_boss; };
  // The role can hit rivals only in this mode.
  player->SetAttr(ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
  for (int round = 1; round <= 4; ++round) {
    SCOPED_TRACE(round);
    g.Pass(2);
    // Rounds 2 and 4 belong to the rival. In round 2 the boss dies while he lives and leaves
    // nothing; in round 4 he is killed first.
    const bool is_taken = round % 2 == 0;
    EXPECT_EQ(SceneApi::GetBossOwner().name, is_taken ? "青衫客" : "");
    EXPECT_EQ(g.Visible("grpOwner"), is_taken);
    if (round == 4) {
      Strike(*player, find(is_rival), 1e9);
      // One point of damage is enough to make the role the owner, and leaves the boss alive for
      // the check of that ownership.
      Strike(*player, find(is_boss), 1);
      g.Advance(1.5);
      EXPECT_TRUE(SceneApi::GetBossOwner().is_me);
    }
    const size_t lay = Scene::Instance->GetFallItemList().size();
    Strike(*player, find(is_boss), 1e9);
    g.Advance(0.5);
    // The number of items stays the same only in round 2; after rounds 1, 3 and 4 loot must have
    // been added.
    EXPECT_EQ(Scene::Instance->GetFallItemList().size() == lay, round == 2);
    // The next round needs the boss again, so up to 70 seconds go by until it is alive.
    g.Pass(70, [&] { return field.IsAlive(1, 1); });
  }
}

// Rivals keep their ids when they respawn.
TEST_F(Bosses, BelongToARivalAlsoAfterHisRespawn) {
  Transfer(*player, {2, {98, 24}});
  g.Pass(2);
  // Looks for a living role with no serves.power, and gives nothing if there is none. It is also
  // used as a condition for Pass, where a pointer counts as found.
  const auto find = [&]() -> Creature* {
    for (Creature& who : player->Get<World>().creatures)
      if (who.type == EntityType::Role && !who.serves.power && who.hp > 0) return &who;
    return nullptr;
  };
  ASSERT_TRUE(find());
  const int64_t before = find()->id;
  player->SetAttr(ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
  Strike(*player, *find(), 1e9);
  // Holds only if he was the single such rival in the scene; another one would be found in his
  // place.
  ASSERT_FALSE(find());
  g.Pass(60, find);
  ASSERT_TRUE(find());
  // The boss is given to the respawned creature, and its owner must have the id from before the
  // death.
  GiveBoss(*player, 5, *find());
  EXPECT_EQ(GetOwner(*player, 5).id, before);
}

TEST_F(Bosses, WarnOfTheirRageOnlyWhileTheyLive) {
  Transfer(*player, {2, {98, 24}});
  g.Pass(2);
  World& world = player->Get<World>();
  const Tile at = player->Get<Spot>().at;
  Creature boss = MakeBoss(3, {at.x + 1, at.y + 1});
  // Starts at exactly half of its life, so a single point of damage takes it below and brings the
  // warning.
  boss.hp = boss.max_hp / 2;
  // The world keeps its own copy, so the boss is looked up by id for both strikes.
  const int64_t id = world.Add(*player, boss).id;
  Strike(*player, *world.Find(id), 1);
  g.Pass(1);
  EXPECT_NE(g.Notices().find("狂怒"), std::string::npos);
  Strike(*player, *world.Find(id), 1e9);
  // Much shorter than the notice would last, so it must have been taken away and not just have run
  // out.
  g.Pass(0.2);
  EXPECT_EQ(g.Notices().find("狂怒"), std::string::npos) << "it lies over the corpse";
}

TEST(BossWindow, BeginsWithTheWildsWhileAQuestHuntsThere) {
  Game g({"BossCtrl"});
  g.Role(CREATURE_LEVEL, 100);
  // Gives the personal page a reminder that is always on, so the window has a reason to begin
  // there instead of with the wilds.
  struct Call : Feature {
    void Init() override {
      Feature::Init();
      RegistRemind("TestCall", {GetDefByStr("Boss#WildBoss#Personal")->remind_group_name});
      RegisterCheckRemind([] { return true; }, "TestCall");
    }
  };
  const auto call = New<Call>();
  RemindManager::Instance->DoRemind("TestCall");
  TaskInfo quest;
  quest.targets.resize(1);
  quest.targets[0].target_type = 25;
  // The same quest is tried in both states: completed it must leave the choice to the reminder,
  // unfinished it must bring up the wilds. Closing the window in between makes the next opening
  // choose again.
  for (auto state : {QuestState::Complete, QuestState::NotComplete}) {
    quest.task_state = state;
    g.Stub(Quest::GetFirstMainQuest, Value(std::make_shared<TaskInfo>(quest)));
    g.Open("Boss#WildBoss");
    EXPECT_EQ(Feature::IsOpenByDef("Boss#WildBoss#Wild"), state == QuestState::NotComplete);
    Feature::CloseViewByDef("Boss");
  }
}

TEST_F(Bosses, CircleBossesAreAnnouncedFoughtAndLeft) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  player->SetAttr(ACTOR_CIRCLE, 0);
  for (const BossLine* line : BossLine::All()) line->Tell(*player);  // updates the client's clock
  BossField* field = BossField::OfView("Boss#CircleBoss");
  std::vector<std::string> said;
  // Collects the chat's messages, so that the announcement can be counted later.
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said.push_back(text); });
  g.Open("Boss#CircleBoss");
  g.Press(g.Row(g.Row("phMenu", 1), 2));  // respawns in 30 s
  EXPECT_EQ(g.Text("richPoints"), L("SceneOpt.TaoFa", {player->attrs[ACTOR_TAO_FA_POINT]}));
  EXPECT_NE(g.Text("labTime"), "");
  // The boss still rests, so the press gives a notice and the role keeps its ticket.
  g.Press("btnEnter");
  EXPECT_EQ(g.Notices(), L("Boss.Tip9"));
  EXPECT_TRUE(field->GetFlag(1, 2)) << "beginners hear of their first ones";
  // Switches off its neighbours, so the reminder depends on the second boss alone: 0 while it
  // rests, 1 after the respawn.
  for (int boss : {1, 3}) field->SetFlag(1, boss, false);
  g.Advance(2.5);
  EXPECT_EQ(g.Remind("BossCircle"), 0);
  g.Pass(32);
  const std::string news = L("Boss.Tip33", {field->GetSceneName(1, 2), field->GetLink(1)});
  // Must be said once, although the server's news and the client's own clock could both announce
  // it.
  EXPECT_EQ(std::ranges::count(said, news), 1);
  EXPECT_EQ(g.Remind("BossCircle"), 1);

  const int64_t tickets = g.Count(2851);
  field->Enter(1, 2);
  field->Enter(1, 2);  // a second press costs nothing
  ASSERT_TRUE(IsAt(2101));
  EXPECT_EQ(g.Count(2851), tickets - 1);
  g.Advance(1);
  EXPECT_FALSE(Feature::IsOpenByDef("Boss"));
  // Taken before the kill, which has to cost the 4 points that the panel names without a
  // selection.
  const double points = player->attrs[ACTOR_TAO_FA_POINT];
  EXPECT_NE(g.Text("richAbout").find("消耗4点"), std::string::npos) << g.Text("richAbout");
  Value hints = Value::NewTable();
  // Gives monster 21011 a hint of its own, so that selecting it opens the tip. The panel's price
  // changes to that monster's 3 points as well.
  hints.Set(21011, {{"type", 1}, {"lv", 1}, {"txt", "前往"}});
  Cfg("CLIENT_GAME_GLOBAL_CFG").Set("MonsterBeSelect", hints);
  for (Monster* monster : Scene::Instance->GetMonsterList())
    if (monster->GetMonsterId() == 21011) Object::Fire(ObjectEventType::BE_SELECT, monster, "scene");
  EXPECT_NE(g.Text("richAbout").find("消耗3点"), std::string::npos) << g.Text("richAbout");
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("SkyDungeonTip"));
  // Selecting nothing has to close the tip again.
  Object::Fire(ObjectEventType::BE_SELECT, static_cast<Monster*>(nullptr), "scene");
  g.Advance(0.5);
  EXPECT_FALSE(Feature::IsOpenByDef("SkyDungeonTip"));
  Kill(21012);
  EXPECT_EQ(player->attrs[ACTOR_TAO_FA_POINT], points - 4);
}

// The player has chosen the first one, and may have struck it on the way there.
TEST_F(Bosses, AreFoughtOneAfterTheOther) {
  IsAt(kTown.scene_id);
  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  struct Case {
    const char* page;
    bool strikes;
  };
  for (const auto& [page, strikes] :
       {Case{"Boss#CircleBoss", false},
        {"Boss#CircleBoss", true},
        {"AncientBattle#SwordBurial", false}}) {  // takes a ticket at the entrance
    SCOPED_TRACE(page);
    BossField& field = *BossField::OfView(page);
    const BossField::Config& config = field.GetConfig();
    // These fields have either a price or an item cost; the one that is set pays for the entry.
    Give(*player, (config.price ? config.price : config.item_cost)(1, 1));
    // The case before may have killed this boss, so its respawn is awaited first.
    g.Pass(62, [&] { return field.IsAlive(1, 1); });
    field.Enter(1, 1);
    ASSERT_TRUE(IsAt(BossLayers::GetScenes(field.GetLayer(1), field.GetBoss(1, 1)).at(0))) << g.Notices();
    g.Advance(1);
    g.Press(g.Row("phList", 1));
    int64_t last = 0;
    // True once the role is in auto mode and aims at a boss other than the last one. As last is 0
    // at first, the first boss passes too.
    const auto fights = [&] {
      const auto* foe = dynamic_cast<const Monster*>(guaji.GetTargetObj());
      return guaji.IsInAuto() && foe && foe->IsBoss() && foe->GetObjId() != last;
    };
    if (strikes) {
      // Strikes as soon as the prey can be targeted while the role is still walking, as a player
      // would who presses attack too early. The walk and the fight must go on afterwards.
      g.Pass(20, [&] { return guaji.IsOnWay() && guaji.SelectAtkTarget(guaji.GetPrey()); });
      Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
    }
    // After the first boss falls, the test gives no new order: within 40 seconds the role has to
    // pick the second one.
    for (int boss = 1; boss <= 2; ++boss) {
      g.Pass(40, fights);
      ASSERT_TRUE(fights()) << boss;
      last = guaji.GetTargetObj()->GetObjId();
      Strike(*player, *player->Get<World>().Find(last), 1e9);
    }
    // The next case starts from the town again, since its field has another entrance.
    Transfer(*player, kTown);
    ASSERT_TRUE(IsAt(kTown.scene_id));
  }
}

TEST_F(Bosses, AreFoughtAgainOnlyByOrderAfterARevivalOnTheSpot) {
  IsAt(kTown.scene_id);
  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  BossField& field = *BossField::OfView("Boss#CircleBoss");
  const int monster = BossLayers::GetMonster(field.GetBoss(1, 1));
  Give(*player, field.GetConfig().price(1, 1));
  g.Advance(0.5);
  field.Enter(1, 1);
  ASSERT_TRUE(IsAt(2101)) << g.Notices();
  g.Advance(1);
  g.Press(g.Row("phList", 1));
  const auto fights = [&] {
    const auto* foe = dynamic_cast<const Monster*>(guaji.GetTargetObj());
    return guaji.IsInAuto() && foe && foe->GetMonsterId() == monster;
  };
  g.Pass(40, fights);
  ASSERT_TRUE(fights());
  // Life is set to 0 and the death reported separately, because setting the attribute alone tells
  // nobody.
  player->SetAttr(CREATURE_HP_L, 0);
  WorldEvents::TellDied(*player, "");
  g.Pass(4);
  Revive(*player, player->Get<Spot>());
  // Ends early if the role fights, so a pass means that it has held still for the whole 20
  // seconds.
  g.Pass(20, fights);
  EXPECT_FALSE(fights());
  // The order to fight. The same boss and the same wait now have to end in a fight, which shows
  // that only the order was lacking.
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Pass(20, fights);
  EXPECT_TRUE(fights());
}

// After these wins some kills count as help, with fewer awards. Further ones give nothing until the next day.
TEST_F(Bosses, VipBossesHaveADailyLimit) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  BossField& field = *BossField::OfView("Boss#VIPBoss");
  const BossTries& tries = BossVipCC::Instance->tries;
  // Read from the client before the first kill, so the test follows the limits instead of fixed
  // numbers.
  const int wins = tries.GetOwn(), all = wins + tries.GetHelp();
  field.SetFlag(1, 1, true);
  Give(*player, {{"type", 0}, {"id", 2854}, {"count", 9}});
  g.Advance(0.5);
  field.Enter(1, 1);
  ASSERT_TRUE(IsAt(2111)) << g.Notices();
  const double diamonds = player->attrs[ACTOR_DIAMOND] + player->attrs[ACTOR_BIND_DIAMOND];
  // Goes one kill beyond the limit, to see that the count stops at 0 and the dot is gone.
  for (int kills = 1; kills <= all + 1; ++kills) {
    g.Pass(62, [&] { return field.IsAlive(1, 1); });
    EXPECT_EQ(field.HasDotIn(1), kills <= all) << kills;
    Kill(21111);
    g.Advance(0.5);
    TakeAll(BossLayers::GetPlace(field.GetBoss(1, 1)));
    // Own wins and help together fall by one with each kill. With 3 and 2, for example, the first
    // kill would leave 4, the fifth 0 and the sixth still 0.
    EXPECT_EQ(tries.GetOwn() + tries.GetHelp(), std::max(all - kills, 0));
  }
  // Only own wins bring 5 diamonds; help and the kill beyond the limit add none.
  EXPECT_EQ(player->attrs[ACTOR_DIAMOND] + player->attrs[ACTOR_BIND_DIAMOND], diamonds + wins * 5);
  // Puts the server's clock a day ahead and begins the day by hand, instead of letting 86400
  // seconds go by.
  player->Get<ServerCalendar>().ahead += 86400;
  player->BeginDay();
  g.Advance(0.5);
  EXPECT_EQ(tries.GetOwn(), wins);
}

// Personal bosses change with the rebirths, also while the page is open: the player pays for the boss that it
// shows.
TEST_F(Bosses, BeautyBossesOpenByCircle) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  player->SetAttr(ACTOR_CIRCLE, 4);
  g.Open("Boss#BeautyBoss");
  Feature::FlushOpenByDef("Boss#BeautyBoss", 0, "select", Value::List({100, 1}));
  for (const auto& [circle, monster] : {std::pair{4, 21291}, {5, 21294}}) {
    // The page stays open during the change, so the name has to follow without a new selection.
    player->SetAttr(ACTOR_CIRCLE, circle);
    g.Advance(1);
    EXPECT_EQ(g.Text("labName"), Boss::GetMosterCfg(monster)["name"].Str());
  }
}

// Layers open with the day of the server, and are hidden from roles above their level.
TEST_F(Bosses, VipBossPagesShowTheLayersOfALevel) {
  IsAt(kTown.scene_id);
  g.Day(2);
  g.Role(ACTOR_VIP_GRADE, 5);
  g.Open("Boss#VIPBoss");
  EXPECT_TRUE(g.Visible("btnHelp")) << "with the rules";
  EXPECT_EQ(g.Text(g.Row("phTabs", 1)), L("Boss.Tip10", {"一"}));
  // The third layer opens on day 3, so on day 2 the press gives a notice that names this day.
  g.Press(g.Row("phTabs", 3));
  EXPECT_EQ(g.Notices(), L("Boss.Tip13", {"三", 3}));
  // The higher grade hides the lower layers: the third layer now has the first tab. It is still
  // closed, as the day hasn't changed.
  g.Role(ACTOR_VIP_GRADE, 8);
  g.Advance(3);
  EXPECT_EQ(g.Text(g.Row("phTabs", 1)), L("Boss.Tip10", {"三"}));
  BossField& field = *BossField::OfView("Boss#VIPBoss");
  EXPECT_EQ(g.Text("labName"), field.GetMonsterName(3, 1));
  g.Press("btnEnter");
  EXPECT_EQ(g.Notices(), L("Boss.Tip13", {"三", 3}));
  // The flag alone doesn't bring the reminder: it stays 0 on day 2 and becomes 1 once day 3 opens
  // the layer.
  field.SetFlag(3, 1, true);
  g.Advance(3);
  EXPECT_EQ(g.Remind("BossVIP"), 0);
  g.Day(3);
  g.Advance(3);
  EXPECT_EQ(g.Remind("BossVIP"), 1);
  field.Update({.layer = 3, .boss = 1, .left = 60});
  // Without a time the second boss counts as alive, while the first has 60 seconds to go. A call
  // to the first one therefore has to end at the second.
  field.Update({.layer = 3, .boss = 2});
  Feature::FlushOpenByDef("Boss#VIPBoss", 0, "select", Value::List({3, 1}));  // a call for help
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labName"), field.GetMonsterName(3, 2)) << "the first one is dead";
}

// --- layers on a map ---

std::string asked_layers;
struct MapPage : BossMapPage {
  void OnLayer(int layer) override { asked_layers += std::to_string(layer); }
};
VIEW("tests/boss_map", MapPage);
struct MapWindow : BigWindow {};
VIEW("tests/boss_map_window", MapWindow);

TEST(BossMap, ShowsTheBossesOfTheChosenLayer) {
  Game g;
  g.Role(CREATURE_LEVEL, 100);
  Feature::AddRequire("tests/boss_map_window", "GodEquipComing");
  Feature::AddRequire("tests/boss_map", "GodEquipComing#Dominion");
  // Names carry the id, so the labels on the map show which boss has been put at which place.
  g.Stub(Boss::GetMosterCfg, [](int id) { return Value{{"name", "狼王" + std::to_string(id)}}; });
  asked_layers.clear();
  std::string entered;
  const Value bosses = Value::List({{{"nBossId", 1}}, {{"nBossId", 2}}});
  int first = 1;
  const Value layers = Value::List({{{"needLev", 1}, {"layerName", "一"}, {"bossList", bosses}},
                                    {{"needLev", 3}, {"layerName", "二"}, {"bossList", bosses}},
                                    {{"needLev", 9}, {"layerName", "三"}, {"bossList", bosses}}});
  // At level 4 the second layer fits, as it begins at 3 and the next at 9. The page therefore
  // starts there and asks for layer 2 alone.
  auto field = New<BossField>(
      BossField::Config{.layers = [&] { return layers; },
                        .shown =
                            [&](const BossField&) {
                              return first == 1 ? BossField::Layers{1, 2, 3} : BossField::Layers{2, 3};
                            },
                        .left = [](int layer, int boss) { return layer == 2 && boss == 2 ? 90 : 0; },
                        .level = [] { return 4; },
                        .range = [](const Value& layer) { return layer["needLev"]; },
                        .lack = [](int layer, int) { return "三层太高"; },
                        .enter = [&](int layer, int) { entered += std::to_string(layer); },
                        .page = "GodEquipComing#Dominion"});
  g.Open("GodEquipComing#Dominion");
  EXPECT_EQ(asked_layers, "2");
  EXPECT_EQ(g.Text("phPos1"), "狼王1|已刷新");
  // The 90 seconds of boss 2 in layer 2 are written as a minute and a half; boss 1 with 0 counts
  // as back.
  EXPECT_EQ(g.Text("phPos2"), "狼王2|00:01:30");
  // The layer has two bosses, so the third place on the map stays hidden.
  EXPECT_FALSE(g.Visible("phPos3"));
  g.Press("btnEnter");
  // The third layer can be looked at but not entered: the press gives the text of lack, and
  // entered keeps only the earlier 2.
  g.Press(g.Row("phList", 3));
  g.Press("btnEnter");
  EXPECT_EQ(entered, "2");
  EXPECT_EQ(g.Notices(), "三层太高");
  EXPECT_EQ(asked_layers, "23");
  first = 2;  // the first layer is hidden now; the third one stays chosen
  field->OnChange();
  g.Advance(0.5);
  // Layer 3 is the second row now. A selection kept by row instead of by layer would be lost or
  // point elsewhere.
  EXPECT_TRUE(BaseRender::Of(g.Row("phList", 2).As())->IsSelect());
}

// After a reconnect the role may be in the scene before the field knows its bosses.
VIEW("tests/boss_panel", BossFieldPanel);
TEST(BossField, OpensItsPanelOnceTheServerSaysWhereItsBossesAre) {
  Game g({"BossCtrl"});
  Feature::AddRequire("tests/boss_panel", "DominionFB");
  Value layers = Value::NewTable();
  auto field = New<BossField>(BossField::Config{.layers = [&] { return layers; }, .panel = "DominionFB"});
  g.Stub(SceneApi::GetSceneId, 2631);
  // The role has arrived, but the layers are still empty, so the field can't know that this is its
  // scene.
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  EXPECT_FALSE(Feature::IsOpenByDef("DominionFB"));
  layers = Value::List({{{"nSceneId", 2631}, {"bossList", Value::List({{{"nBossId", 1}}})}}});
  // The list is complete now, and the change makes up for the arrival that was missed.
  field->OnChange();
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("DominionFB"));
  Feature::CloseViewByDef("DominionFB");
  // The player has closed the panel; another change of the data must not bring it back.
  field->OnChange();
  g.Advance(0.5);
  EXPECT_FALSE(Feature::IsOpenByDef("DominionFB")) << "the player hasn't arrived again";
}

TEST(BossField, OpensItsPanelAlsoWhereNoBossStands) {
  Game g({"BossCtrl"});
  Feature::AddRequire("tests/boss_panel", "DominionFB");
  auto field = New<BossField>(
      BossField::Config{.layers =
                            [] {
                              return Value::List({{{"nSceneId", 2631}, {"bossList", Value::NewTable()}}});
                            },
                        .panel = "DominionFB",
                        .scenes = [] { return Value::List({2632}); }});
  // 2631 is a layer without bosses, and 2632 is named only by scenes. Arriving in either opens the
  // panel, and the start of the next loading closes it.
  for (int scene : {2631, 2632}) {
    g.Stub(SceneApi::GetSceneId, scene);
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    EXPECT_TRUE(Feature::IsOpenByDef("DominionFB")) << scene;
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 1, SceneType{}, 0);
    EXPECT_FALSE(Feature::IsOpenByDef("DominionFB")) << scene;
  }
}

TEST(Monsters, AreFoundByTheirIdInAPlainList) {
  Game g({"BossCtrl"});
  Value all = Cfg("StdMonster");
  // Keys and ids differ on purpose: key 1 holds the monster 60001, and the monster 1 lies under
  // key 2. A search by key would return the wrong name for id 1.
  all.Set(1, {{"entityid", 60001}, {"name", "甲"}});
  all.Set(2, {{"entityid", 1}, {"name", "乙"}});
  EXPECT_EQ(Boss::GetMosterCfg(60001)["name"].Str(), "甲");
  EXPECT_EQ(Boss::GetMosterCfg(1)["name"].Str(), "乙");
}

TEST(BossField, TakesBackTheQuestionOfARevivalOnceTheBossLives) {
  Game g({"BossCtrl"});
  double left = 60;
  const Value layers = Value::List({{{"nSceneId", 2631}, {"bossList", Value::List({{{"nBossId", 1}}})}}});
  auto field = New<BossField>(BossField::Config{.layers = [&] { return layers; },
                                                .left = [&](int, int) { return left; },
                                                .revive = {.price =
                                                               [] {
                                                                 return Value{{"count", 5}};
                                                               },
                                                           .send = [](int) {}}});
  g.Stub(SceneApi::GetSceneId, 2631);
  field->AskRevive(1);
  g.Advance(0.5);
  EXPECT_TRUE(g.HasDialog());
  // The boss is back. Nobody answers the question, so the field has to take it back by itself
  // within half a second.
  left = 0;
  g.Advance(0.5);
  EXPECT_FALSE(g.HasDialog());
}

int selections = 0;
struct SelectionPanel : SceneOptBaseView {
  void InitSkin() override { listenSelect = true; }
  void SelectMonsterCallBack(Object*, const Value&) override { ++selections; }
};
VIEW("tests/selection_panel", SelectionPanel);
TEST(ScenePanel, IgnoresSelectionsAfterItHasClosed) {
  Game g({"BossCtrl"});
  Feature::AddRequire("tests/selection_panel", "DominionFB");
  g.Open("DominionFB");
  // Counts the calls that a single event causes, starting from 0, so the two results can be
  // compared. The event's own listeners run before it returns.
  auto select = [] {
    selections = 0;
    Object::Fire(ObjectEventType::BE_SELECT, static_cast<Monster*>(nullptr), "scene");
    return selections;
  };
  EXPECT_GT(select(), 0);
  Feature::CloseViewByDef("DominionFB");
  EXPECT_EQ(select(), 0);
}

// Each level that is reached counts, however quickly the next one follows.
TEST(BossField, SetsFlagsWhileTheLevelIsInTheirRange) {
  Game g({"BossCtrl"});
  int64_t level = 1;
  std::string flags;
  const Value bosses = Value::List({{{"nBossId", 1}}});
  auto field = New<BossField>(BossField::Config{
      .layers =
          [&] {
            // Layer 1 is flagged from level 3 to below 5, layer 2 from 5 to below 9.
            return Value::List({{{"bossList", bosses}, {"remindLevS", 3}, {"remindLevE", 5}},
                                {{"bossList", bosses}, {"remindLevS", 5}, {"remindLevE", 9}}});
          },
      .level = [&] { return level; },
      .flag = [&](int layer, int, bool on) { flags += std::to_string(layer) + (on ? "+" : "-"); }});
  // Lets the field settle at level 1, which lies in no range, before the role begins to rise.
  for (int i = 0; i < 2; ++i) {
    field->TakeFlags({}, 0);
    g.Advance(5);
  }
  // Raises the level step by step, with less than half a second for each, while an empty list of
  // flags arrives in between. No level may be passed over.
  for (; level < 7; ++level) {
    g.Advance(0.4);
    field->TakeFlags({}, 0);
  }
  // Level 3 switches layer 1 on; level 5 switches it off and layer 2 on. Anything more would be a
  // flag that was sent twice.
  EXPECT_EQ(flags, "1+1-2+");
  // From 7 to 10 the level never equals 9, the end of layer 2, so its flag stays on.
  level = 10;  // skips the end of the range
  g.Advance(3);
  EXPECT_TRUE(field->GetFlag(2, 1));
}

TEST(BossField, SetsFlagsOnceAtTheLoginIfItShould) {
  Game g({"BossCtrl"});
  const Value layer{{"bossList", Value::List({{{"nBossId", 1}}})}, {"remindLevS", 3}};
  // The role is already at the layer's first level and gains none, so only flags_at_login can set
  // the flag here.
  auto field = New<BossField>(BossField::Config{.layers = [&] { return Value::List({layer}); },
                                                .level = [] { return 3; },
                                                .flag = [](int, int, bool) {},
                                                .flags_at_login = true});
  field->TakeFlags({}, 0);
  g.Advance(5);
  EXPECT_TRUE(field->GetFlag(1, 1));
  // The player's own choice has to last: the login's rule applies once and doesn't switch the flag
  // on again.
  field->SetFlag(1, 1, false);
  g.Advance(5);
  EXPECT_FALSE(field->GetFlag(1, 1));
}

TEST(BossField, AnnouncesABossWithoutAListBefore) {
  Game g({"BossCtrl"});
  std::string said;
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said += text; });
  auto field = New<BossField>(
      BossField::Config{.layers =
                            [] {
                              return Value::List({{{"bossList", Value::List({{{"nBossId", 1}}})}}});
                            },
                        .notice = [](int, int boss) { return std::to_string(boss) + "回来了"; }});
  // Both updates say that a boss is alive, but only the first is in the list; the other has to be
  // passed over in silence.
  for (int boss : {1, 9}) field->Update({.boss = boss});
  EXPECT_EQ(said, "1回来了") << "there is no ninth one";
}

TEST(BossField, ClosesTheNoticeOfABossThatHasFallen) {
  Game g({"BossCtrl"});
  const Value bosses = Value::List({{{"nBossId", 1}}});
  auto field = New<BossField>(BossField::Config{.layers =
                                                    [&] {
                                                      return Value::List({{{"bossList", bosses}}});
                                                    },
                                                .notice = [](int, int) { return "回来了"; },
                                                .pop_up = [](int, int) { return "回来了"; }});
  // With 0 the boss is back and its notice opens; with 20 it rests again. The wait is longer than
  // the notice's tick of one second, in which it sees that its boss is gone.
  for (double left : {0, 20}) {
    field->Update({.left = left});
    g.Advance(1.5);
    EXPECT_EQ(UiInstanceMgr::Instance->Get<BossRemindView>().IsOpen(), !left);
  }
}

TEST(BossField, ClosesItsNoticeAfter15SecondsAlsoIfAnotherBossHasTakenItsPlace) {
  Game g({"BossCtrl"});
  // The notice must show itself in scenes of this type as well; a hidden one would also stop
  // counting down.
  g.Stub(SceneApi::GetSceneType, [] { return SceneType::Activity; });
  const Value layers = Value::List({{{"bossList", Value::List({{{"nBossId", 1}}, {{"nBossId", 2}}})}}});
  auto field = New<BossField>(BossField::Config{.layers = [&] { return layers; },
                                                .notice = [](int, int) { return "回来了"; },
                                                .pop_up = [](int, int) { return "回来了"; }});
  const auto& notice = UiInstanceMgr::Instance->Get<BossRemindView>();
  field->Update({.boss = 1});
  g.Advance(10);
  EXPECT_TRUE(notice.GetRealRootNode()->isVisible()) << "during a duel, too";
  // Takes over the open notice but not a new 15 seconds. The check after 14 seconds still finds it
  // open, and the one after 16 finds it closed.
  field->Update({.boss = 2});
  g.Advance(4);
  EXPECT_TRUE(notice.IsOpen());
  g.Advance(2);
  EXPECT_FALSE(notice.IsOpen());
}

TEST(BossResult, LeavesItsSceneOnceTheLootIsTaken) {
  Game g{{"BossCtrl"}};
  int exits = 0, scene_id = 5;
  // Stands for loot that the role could still pick up; the stub reads it at each tick.
  bool lies = false;
  g.Stub(FubenMulti::SendExitReq, [&](int) { ++exits; });
  g.Stub(SceneApi::GetSceneId, [&] { return scene_id; });
  g.Stub(SceneApi::CanPickFallItem, [&] { return lies; });
  auto show = [] {
    Feature::OpenFlushByDef("CrossServerMJResult2", 0, "update",
                            {{"name", "风清扬"}, {"awards", Value::NewTable()}});
  };
  show();
  // The countdown starts at 11 and ticks once on opening, so it reaches 0 after about 10 seconds
  // and sends the exit.
  g.Advance(12);
  EXPECT_EQ(exits, 1);
  show();
  g.Advance(5);
  // The window remembers the scene in which it opened. In another one it still counts down and
  // closes, but sends no exit.
  scene_id = 6;  // the player has left by other means
  g.Advance(7);
  EXPECT_FALSE(Feature::IsOpenByDef("CrossServerMJResult2"));
  EXPECT_EQ(exits, 1);
  lies = true;
  show();
  // Loot holds the countdown at 1, however long it lies there. Once it is gone, the next tick
  // leaves the scene.
  g.Advance(20);
  EXPECT_EQ(exits, 1);
  lies = false;
  g.Advance(2);
  EXPECT_EQ(exits, 2);
}

// Client and local server share the form, so only the bytes show a mistake in it.
TEST(BossNews, MessagesHaveTheBytesThatTheirFormDescribes) {
  // Left is a fraction here, to show that it is sent rounded up: 4.2 becomes 5.
  const BossTime first{.layer = 1, .boss = 1, .monster = 101, .left = 4.2},
      second{.layer = 1, .boss = 2, .monster = 102, .can_revive = true},
      lower{.layer = 2, .monster = 201, .left = 7};
  struct Case {
    const char* form;
    BossTimes told;
    Body bytes;
    std::string read;  // layer, boss or monster, seconds
  };
  const UChar none(0), one(1), two(2);
  // The first form, traced: 2 layers; layer 1 with 2 bosses, 5 and 0 seconds; layer 2 with 1 boss,
  // 7 seconds. A form without times reads back as 0, even for the boss that rests.
  for (const Case& of : {
           Case{"#L*t",
                {{first, second, lower}},
                Body(two, one, two, Int(5), Int(0), two, one, Int(7)),
                "1:1:5 1:2:0 2:1:7 "},
           Case{"z#*it",
                {{first, second}, 3},
                Body(UChar(3), one, two, one, Int(5), two, Int(0)),
                "1:1:5 1:2:0 "},
           Case{"L*mtc",
                {{first, second}},
                Body(one, two, UShort(101), Int(5), none, UShort(102), Int(0), one),
                "1:101:5 1:102:0 "},
           Case{"sLmz", {{lower}, 2}, Body(none, two, UShort(201), two), "2:201:0 "},
           Case{"LP_t", {{second}}, Body(one, UShort(2), none, Int(0)), "1:2:0 "},
           Case{"#ms", {{second, lower}}, Body(two, UShort(102), one, UShort(201), none), "1:102:0 2:201:0 "},
       }) {
    Body bytes;
    WriteBossTimes(bytes, of.told, of.form);
    // The bytes are written by hand in the case, so a mistake that writer and reader share is
    // still found.
    EXPECT_EQ(bytes, of.bytes) << of.form;
    MsgReader in(bytes.Bytes());
    const BossTimes read = ReadBossTimes(in, of.form);
    std::string text;
    // Forms that carry no boss number tell the monster instead, and the text takes whichever was
    // read.
    for (const BossTime& time : read.bosses)
      text += Format("%d:%d:%d ", {time.layer, time.boss ? time.boss : time.monster, time.left});
    EXPECT_EQ(text, of.read) << of.form;
    EXPECT_EQ(read.zone, of.told.zone) << of.form;
    // Nothing may be left over: a reader that takes too few bytes would shift whatever follows in
    // a real message.
    EXPECT_EQ(in.Left(), 0u) << of.form;
  }
  const std::string hidden = Body(one, two).Bytes();
  MsgReader in(hidden);
  // The message ends after the layer and the boss, without a time, and must not add a boss to the
  // list.
  EXPECT_TRUE(ReadBossTimes(in, "Lp?t").bosses.empty());
}

// Compares the client with a simple model, for random messages in random order.
TEST(BossField, KeepsRespawnTimesAndFlagsInAnyOrderOfMessages) {
  constexpr int kLayers = 6, kBosses = 3, kMisc2 = ProtocolIDConst::Misc2;
  std::optional<Game> g;
  BossField* field = nullptr;
  // A fixed seed, so a failing turn can be repeated.
  std::mt19937 random{7};
  // Gives 0 up to most - 1; draw(2) is a coin.
  auto draw = [&](int most) { return int(random() % unsigned(most)); };
  int circle = 0;  // of the role
  std::map<std::pair<int, int>, double> back;
  // chosen marks flags that were set on the client since its start. For these the server's later
  // lists must not count.
  std::map<std::pair<int, int>, bool> flags, chosen;
  // Sends the flags of the first layers only, with the count that belongs to them: 2 layers give
  // 6. The byte before the count is random, as the result must not depend on it.
  auto tell_flags = [&](int layers, auto get) {
    Body body;
    for (int layer = 1; layer <= layers; ++layer)
      for (int boss = 1; boss <= kBosses; ++boss) body.Add(UChar(get(std::pair(layer, boss))));
    g->Recv(kMisc2, 67, UChar(Boss::Circle), UChar(draw(3)), UChar(layers * kBosses), body);
  };
  auto enter = [&] {  // restarts the client, which gets the data of the server
    std::map<std::pair<int, int>, double> left;
    // Turned into remaining seconds before the old Game goes, because the new one may have another
    // clock.
    for (const auto& [place, time] : back) left[place] = std::max(time - Status::NowTime, 0.);
    g.reset();
    g.emplace(std::vector<std::string>{"BossCtrl"});
    field = BossField::OfView("Boss#CircleBoss");
    g->Stub(Boss::SendSetRemind, [](int, int, int, bool) {});
    g->Role(ACTOR_CIRCLE, circle);
    for (int layer = 1; layer <= kLayers; ++layer)
      for (int boss = 1; boss <= kBosses; ++boss) {
        // The message carries whole seconds, so the model takes the rounded time as well.
        // Otherwise the two would disagree for part of a second.
        const int seconds = int(std::ceil(left[{layer, boss}]));
        back[{layer, boss}] = Status::NowTime + seconds;
        g->Recv(kMisc2, 66, UChar(layer), UShort(21000 + 10 * layer + boss), UChar(0), Int(seconds));
      }
    tell_flags(kLayers, [&](const auto& place) { return flags[place]; });
    // A new client has no choices of its own; the flags just sent are its start.
    chosen.clear();
  };
  enter();
  for (int turn = 0; turn < 2000; ++turn) {
    // At least half of the turns get 0, which means a boss that is alive at once.
    const int layer = 1 + draw(kLayers), boss = 1 + draw(kBosses), seconds = draw(2) * draw(100);
    auto rests = [&](int one) { back[{layer, one}] = Status::NowTime + seconds; };
    auto choose = [&](std::pair<int, int> place, bool on) {
      flags[place] = on;
      chosen[place] = true;
    };
    switch (draw(6)) {
      case 0:
        g->Recv(kMisc2, 65, UChar(1), UChar(layer), UChar(2), Int(seconds), Int(seconds));
        // The message holds two times, so the third boss must keep its old one.
        rests(1), rests(2);
        break;
      case 1:
        // Names the boss by its monster: layer 2 and boss 3 give 21023.
        g->Recv(kMisc2, 66, UChar(layer), UShort(21000 + 10 * layer + boss), UChar(0), Int(seconds));
        rests(boss);
        break;
      case 2:
        choose({layer, boss}, !flags[{layer, boss}]);
        field->SetFlag(layer, boss, flags[{layer, boss}]);
        break;
      case 3:  // flags of the first layers, sent before the server has got the player's choice
        tell_flags(layer, [&](const auto& place) {
          const bool on = draw(2);
          // The client gets the random value for the whole list, but the model takes it only where
          // the player hasn't chosen.
          if (!chosen[place]) flags[place] = on;
          return on;
        });
        break;
      case 4: {
        // Restarts and changes of the circle are rare: one in ten of these turns goes on from
        // here, and a coin decides which it is.
        if (draw(10)) break;
        if (draw(2)) {
          enter();
          break;
        }
        g->Advance(6);  // a change right after the login doesn't count as a gain
        // Adds 1 to 12 and wraps at 13, so the circle stays within 0 to 12 and is never the same
        // as before.
        circle = (circle + 1 + draw(12)) % 13;
        g->Role(ACTOR_CIRCLE, circle);
        g->Advance(2.1);
        for (int one = 1; one <= kLayers; ++one)
          for (int of = 1; of <= kBosses; ++of) {
            // Layer 2 begins at circle 2 and ends at 4, where layer 3 begins. The last layer has
            // no end.
            const bool begins = circle == 2 * (one - 1), ends = one < kLayers && circle == 2 * one;
            // Only a real change counts as a choice; a flag that already has the right value stays
            // open to the server's lists.
            if (begins ? !flags[{one, of}] : ends && flags[{one, of}]) choose({one, of}, begins);
          }
        break;
      }
      default: g->Advance(0.1 * draw(20));
    }
    // Compares all 18 bosses after each turn, so a message that disturbs another layer is caught
    // at once.
    for (auto& [place, time] : back) {
      ASSERT_EQ(field->IsAlive(place.first, place.second), time <= Status::NowTime) << "turn " << turn;
      ASSERT_EQ(field->GetFlag(place.first, place.second), flags[place]) << "turn " << turn;
    }
  }
}

TEST_F(Bosses, AnOutgrownOneGivesWayToOneThatTheRoleCanFight) {
  player->SetAttr(CREATURE_LEVEL, 140);
  g.Advance(1);
  g.Open("Boss#WildBoss#Personal");
  // The sixth row is chosen by hand at level 140. At 150 the page has to leave it by itself, for
  // the button must work without another press.
  g.Press(g.Row("phList", 6));
  player->SetAttr(CREATURE_LEVEL, 150);
  g.Advance(1);
  EXPECT_TRUE(g.Enabled("btnEnter"));
}

// Updates arrive just before the press.
TEST_F(Bosses, TheSelectedBossStaysSelectedDuringUpdates) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  player->SetAttr(ACTOR_CIRCLE, 2);
  for (const BossLine* line : BossLine::All()) line->Tell(*player);
  g.Open("Boss#CircleBoss");
  const BossField& field = *BossField::OfView("Boss#CircleBoss");
  Feature::FlushOpenByDef("Boss#CircleBoss", 0, "select", Value::List({2, 1}));
  g.Advance(0.5);
  const std::string shown = g.Text("labName");
  EXPECT_EQ(shown, field.GetMonsterName(2, 1));
  for (int boss : {2, 3}) {
    // News of the first layer and then of the whole second layer, with the selected boss alive in
    // both rounds. Neither may move the selection.
    g.Recv(ProtocolIDConst::Misc2, 66, UChar(1), UShort(21010 + boss), UChar(0), Int(0));
    g.Recv(ProtocolIDConst::Misc2, 65, UChar(1), UChar(2), UChar(3), Int(0), Int(9), Int(0));
    g.Advance(0.5);
    EXPECT_EQ(g.Text("labName"), shown);
  }
  const int64_t tickets = g.Count(2851);
  // Pressed right after the updates, so the entry has to go to the boss that was shown, with a
  // single ticket.
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(2102)) << g.Notices();
  EXPECT_EQ(g.Count(2851), tickets - 1);
  EXPECT_EQ(field.GetEntered(), std::pair(2, 1));
  const Tile at = player->Get<Spot>().at;
  // A minute without any order: the role must neither leave the scene nor move from its tile.
  g.Pass(60);
  EXPECT_EQ(SceneApi::GetSceneId(), 2102) << "no quest leads it away";
  EXPECT_EQ(player->Get<Spot>().at, at) << "it waits for the player";
  // The row in the dungeon's list is the order that it was waiting for; now a boss must lose life
  // within 20 seconds.
  g.Press(g.Row("phList", 1));
  const auto is_struck = [&] {
    return std::ranges::any_of(player->Get<World>().creatures,
                               [](const Creature& who) { return who.is_boss && who.hp < who.max_hp; });
  };
  g.Pass(20, is_struck);
  EXPECT_TRUE(is_struck());
}

}  // namespace
