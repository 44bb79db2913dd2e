/*
 * Plays the cross server from the player's side, with the client and a realm running together. The
 * tests press buttons and read texts in the client, and set up or check the role directly in the
 * realm. Where no realm event would bring a message, they feed it to the client themselves. Hub is
 * the common ground, which Guides and SecretArea prepare further, while HubOnNet repeats the main
 * ways over sockets. Scene changes take time, so a test has to wait for the client to arrive
 * before it looks at anything there.
 */
#include "boot/modules.h"
#include "game/ad/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/camps/commands.h"
#include "game/cross_server/generals/commands.h"
#include "game/cross_server/phoenix/commands.h"
#include "game/cross_server/saint/commands.h"
#include "game/cross_server/secret/secret.h"
#include "game/drop/api.h"
#include "game/golden_equip/api.h"
#include "game/guaji/api.h"
#include "game/guild/commands.h"
#include "game/mainui/api.h"
#include "game/samsara/api.h"
#include "game/scene/api.h"
#include "game/scene/obj/fall_item.h"
#include "game/scene/scene.h"
#include "game/xin_mo/api.h"
#include "game/zz_equip/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/fights.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "tests/ask.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "ui/boss/boss_field.h"

namespace {

// `player` is the role in the realm, not the client's picture of it. It is taken from `g`, which
// must therefore be declared first.
struct Hub : testing::Test {
  Game g{AllModules().game};
  Player* player = &g.UseRealm();
  const int city = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int());

  Hub() {
    // Each test starts with the client already in the town.
    IsAt(kTown.scene_id);
    g.Advance(1);
  }
  // Waits for the scene instead of just comparing: it is true as soon as the client gets there,
  // and false if it doesn't in the time that Until allows.
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  void MakeStrong() {  // so that no monster kills the role
    for (auto key : {OBJ_ATTR::CREATURE_MAX_HP_L, OBJ_ATTR::CREATURE_HP_L}) player->SetAttr(key, 1e9);
  }
  void Kill(const std::string& name) {
    // Strikes the first creature of that name with ten times its health. The loop ends right
    // there, so it doesn't matter whether the strike changes the list. If there is no such
    // creature, only the second passes.
    for (Creature& who : player->Get<World>().creatures)
      if (who.name == name) {
        Strike(*player, who, who.hp * 10);
        break;
      }
    g.Pass(1);
  }
  // Returns how many of the item the monster drops.
  int64_t KillFor(const std::string& name, int item_id) {
    // Counted before the kill, so the result is the net change: whatever the kill itself costs or
    // brings of this item is included.
    const int64_t had = g.Count(item_id);
    Kill(name);
    Spot& spot = player->Get<Spot>();
    // The loop below moves the role from drop to drop, so its place is kept and restored at the
    // end.
    const Tile at = spot.at;
    std::vector<std::pair<int64_t, Tile>> drops;  // some drops vanish during the loop
    for (const FallItem* item : Scene::Instance->GetFallItemList())
      drops.emplace_back(item->GetObjId(), item->GetLogicPos());
    for (const auto& [item, place] : drops) {
      // The role is put on the drop's tile in the realm, which saves the walk.
      spot.at = place;
      Drop::SendPickup(item, true);
      g.Advance(0.1);
    }
    spot.at = at;
    return g.Count(item_id) - had;
  }
  // Names the open ones among these panels, in the order of this list and not of their opening, so
  // that a test can compare the whole string. Other windows go unnoticed.
  static std::string Panels() {
    std::string open;
    for (const char* panel :
         {"CrossServerLeft", "CrossZZLeft", "CrossServerLHOpt", "CrossServerLHNpc", "CrossServer"})
      if (Feature::IsOpenByDef(panel)) open += std::string(open.empty() ? "" : " ") + panel;
    return open;
  }
};

TEST_F(Hub, LeadsToAGuideIntoALayerAndBackHome) {
  // A copy, as the role's own Spot changes with every step.
  const Spot home = player->Get<Spot>();
  g.Open("CrossServer#Boss#LunHui");
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(city));
  EXPECT_TRUE(IS_ON_CROSSSERVER);
  // The role walks to the guide by itself, and the wait ends as soon as the guide's window opens.
  g.Pass(20, [] { return Feature::IsOpenByDef("CrossServerLHNpc"); });
  EXPECT_EQ(Panels(), "CrossServerLeft CrossServerLHNpc");
  g.Press(g.Row("phLayers", 1)["btnGo"]);
  ASSERT_TRUE(IsAt(3011));
  g.Advance(1.5);
  EXPECT_EQ(Panels(), "CrossServerLHOpt");

  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(city));
  // Time enough for the role to set off for the guide again, if the plan from the first entry were
  // still alive.
  g.Pass(3);
  EXPECT_EQ(Panels(), "CrossServerLeft") << "it goes nowhere by itself";
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(home.scene_id));
  g.Advance(1.5);
  EXPECT_LE(Distance(player->Get<Spot>().at, home.at), 5) << "its quest may call it on";
  EXPECT_EQ(Panels(), "");
  EXPECT_FALSE(IS_ON_CROSSSERVER);
}

TEST_F(Hub, AutoBattleInTheCitySaysWhyItEnds) {
  // Zero asks for the city alone, without a guide to walk to.
  CrossServer::SendEnter(0);
  ASSERT_TRUE(IsAt(city));
  g.Pass(2);
  Mainui::OnClickAutoFight();
  g.Advance(0.5);
  // The notice has to name the safe zone as the reason.
  EXPECT_NE(g.Notices().find("安全区"), std::string::npos) << g.Notices();
  g.Pass(5);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::None);
}

// The server first refuses the request, and later the role goes to another scene by other means.
TEST_F(Hub, ForgetsItsPlanIfTheRoleDoesNotArrive) {
  // A role without health is refused by the server, but the client has already noted where it
  // wanted to go.
  player->attrs[OBJ_ATTR::CREATURE_HP_L] = 0;
  CrossServer::SendEnter(CrossServer::LH);
  g.Advance(0.5);
  EXPECT_EQ(SceneApi::GetSceneId(), kTown.scene_id);
  player->attrs[OBJ_ATTR::CREATURE_HP_L] = 100;
  int walks = 0;
  // Counts the walks that the client starts instead of letting the role go.
  g.Stub(Guaji::MoveToSceneNPC, [&](int, int, int, int) { ++walks; });
  // This transfer has nothing to do with the request. After it, even an arrival in the city must
  // not bring the old plan back.
  Transfer(*player, GetEntry(2));
  ASSERT_TRUE(IsAt(2));
  g.Advance(2);
  CrossServer::SendEnter(0);
  ASSERT_TRUE(IsAt(city));
  g.Advance(2);
  EXPECT_EQ(walks, 0);
  // The counterpart: a request that does succeed starts exactly one walk, which also shows that
  // the stub would have caught an earlier one.
  CrossServer::SendEnter(CrossServer::LH);  // the role is already in the city
  g.Advance(5);
  EXPECT_EQ(walks, 1);
}

TEST_F(Hub, TellsInTheCityWhichGeneralsAreThere) {
  CrossServer::SendEnter(0);
  ASSERT_TRUE(IsAt(city));
  g.Pass(2);
  // A row reads as the name and its button: "前往" while the general is there, "已击败" once it is
  // beaten.
  EXPECT_NE(g.Text("phList").find("虎贲兽将|前往"), std::string::npos) << g.Text("phList");
  Kill("虎贲兽将");
  EXPECT_NE(g.Text("phList").find("虎贲兽将|已击败"), std::string::npos) << g.Text("phList");
  g.Pass(70);
  // Neither this message nor the time around it may turn the row back, even after the panel is
  // flushed.
  g.Recv(ProtocolIDConst::CrossServer, 9, UShort(30011), UChar(0));
  g.Pass(70);
  Feature::FlushOpenByDef("CrossServerLeft");
  g.Advance(0.5);
  EXPECT_NE(g.Text("phList").find("虎贲兽将|已击败"), std::string::npos) << "its respawn wasn't announced";
}

// Fields that a table may leave out.
TEST_F(Hub, TheCityListsAllPeopleUnlessTheirRowSaysOtherwise) {
  // Replaces the table of the city's people by four rows that are alike but for the fields set
  // below. Rows count from 1.
  Value rows = Value::NewTable();
  for (const char* name : {"甲", "乙", "丙", "丁"})
    rows.Push({{"name", name}, {"opt", 1}, {"data", 3401}, {"x", 98}, {"y", 101}});
  // Type 0 is listed like a row without a type, -1 is not. The third row hides behind its
  // condition, and the fourth has neither field, so 甲 and 丁 remain.
  rows[1].Set("type", 0);
  rows[2].Set("type", -1);
  rows[3].Set("vis_cond", "CondId499");
  Cfg("CLIENT_CROSS_SERVER_CFG").Set("main_left_info", rows);
  CrossServer::SendEnter(0);
  ASSERT_TRUE(IsAt(city));
  g.Pass(2);
  EXPECT_EQ(g.Text("phList"), "甲|前往|丁|前往");
}

// Two of the five generals are absent until the next day.
TEST_F(Hub, TheBubbleNamesAGeneralWhoIsThere) {
  player->Get<ServerCalendar>().SetOpenDays(21);
  player->BeginDay();
  // The empty first name makes the index match the config, which counts from 1.
  std::vector<std::string> names{""};
  for (const Value& general : Cfg("CrossShouJiangCfg")["allBoss"])
    names.push_back(Boss::GetMosterCfg(BossLayers::GetMonster(general))["name"].Str());
  CrossServer::SendEnter(0);
  ASSERT_TRUE(IsAt(city));
  g.Pass(2);
  std::string named;
  // Catches the name that the bubble would show. Other kinds of bubbles pass by unrecorded.
  g.Stub(Ad::Show, [&](Ad::Type type, const Value& with) {
    if (type == Ad::CrossBeast) named = with["name"].Str();
  });
  // The third general dies ten seconds before the first, and the bubble has to name the third.
  Kill(names[3]);
  g.Pass(10);
  Kill(names[1]);
  g.Pass(60, [&] { return !named.empty(); });
  EXPECT_EQ(named, names[3]);
}

// Some servers send the bosses only on request.
TEST_F(Hub, AsksForBossesOnTheirPageAndInTheirScene) {
  // The page, the scene of its bosses, and the query that both have to send.
  const std::tuple<const char*, int, int> pages[] = {
      {"CrossServer#Boss#ShengYu", 3021, SaintCmd::kAskBosses.cmd_id},
      {"CrossServer#Boss#BianGuan", city, GeneralsCmd::kAskBosses.cmd_id},
      {"CrossServer#Three#Shu", 3041, CampCmd::kAskBosses.cmd_id},
      {"CrossServer#Three#Phoenix", 3290, PhoenixCmd::kAskBosses.cmd_id}};
  for (const auto& [page, scene_id, query] : pages) {
    SCOPED_TRACE(page);
    // Compared with the count so far, since the same query may have been sent before.
    const int before = g.SentCount(ProtocolIDConst::CrossServer, query);
    g.Open(page);
    EXPECT_EQ(g.SentCount(ProtocolIDConst::CrossServer, query), before + 1);
    // Goes there without the page's button, so that the second query can only come from the
    // arrival.
    Transfer(*player, GetEntry(scene_id));
    ASSERT_TRUE(IsAt(scene_id));
    g.Pass(2);
    EXPECT_EQ(g.SentCount(ProtocolIDConst::CrossServer, query), before + 2);
  }
}

TEST_F(Hub, RefusesLayersOfTheCampsThatAreTooHigh) {
  // With one circle the first layer is within reach, while the third requires 4.
  player->SetAttr(OBJ_ATTR::ACTOR_CIRCLE, 1);
  g.Pass(1);
  g.Open("CrossServer#Three#Wu");
  g.Press(g.Row("phList", 3));
  g.Press("btnEnter");
  // In "CondTip3" the 3 is the kind of requirement, here circles, and not the row.
  EXPECT_EQ(g.Notices(), L("CrossServer.CondTip3", {4}));
  g.Press(g.Row("phList", 1));
  g.Press("btnEnter");
  // The way to a layer begins in the city.
  EXPECT_TRUE(IsAt(city));
}

TEST_F(Hub, LeadsForATicketToTheBossesOfWelfare) {
  // The tickets at the start. The second layer takes two of them.
  const int64_t tickets = g.Count(3441);
  CrossServer::SendEnter(CrossServer::FL);
  ASSERT_TRUE(IsAt(city));
  g.Pass(20, [] { return Feature::IsOpenByDef("CrossServerFLNpc"); });
  g.Press(g.Row("phLayers", 2)["btnGo"]);
  ASSERT_TRUE(IsAt(3062));
  g.Pass(2);
  EXPECT_EQ(g.Count(3441), tickets - 2);
  EXPECT_EQ(g.Text("richCount"), "剩余首领：2");
  // The drops depend on the mergers, so their number is fixed before the kill.
  player->Get<ServerCalendar>().merges = 0;
  EXPECT_EQ(KillFor("进宝金狼", 10561), 80) << "as the page shows before the first merger";
  EXPECT_EQ(g.Text("richCount"), "剩余首领：1");
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(city));

  // Pays away all the tickets that are left, so that even the first layer can't be afforded.
  EXPECT_TRUE(Pay(*player, {{"type", 0}, {"id", 3441}, {"count", g.Count(3441)}}));
  g.Pass(2);
  CrossServer::SendEnter(CrossServer::FL);
  g.Pass(20, [] { return Feature::IsOpenByDef("CrossServerFLNpc"); });
  g.Press(g.Row("phLayers", 1)["btnGo"]);
  EXPECT_TRUE(g.HasDialog()) << "there is no ticket left";
}

// For all layers of boss fields that are entered by a page.
TEST_F(Hub, ExitsLeadToWhereTheFieldIsEntered) {
  // Panels whose exit leads back to the town. For a panel that isn't listed, the city is expected.
  const std::map<std::string, int> elsewhere = {{"CrossServerPhoenixOpt", kTown.scene_id},
                                                {"SwordBurialBattleFB", kTown.scene_id},
                                                {"AncientSecretFB", kTown.scene_id},
                                                {"AncientSwordFB", kTown.scene_id},
                                                {"ZZLandOpt", kTown.scene_id},
                                                {"DominionCrossFB", kTown.scene_id},
                                                {"DominionCrossFB2", kTown.scene_id},
                                                {"EternalFieldOpt", kTown.scene_id},
                                                {"EternalFieldFlyOpt", kTown.scene_id}};
  // The role is put among the bosses of one layer after another.
  MakeStrong();
  for (const BossField* field : BossField::All())
    for (int layer = 1; layer <= field->GetCount(); ++layer) {
      const std::string& panel = field->GetConfig().panel;
      // The first scene of the layer's first boss stands for the whole layer.
      const int scene_id = BossLayers::GetScenes(field->GetLayer(layer), field->GetBoss(layer, 1)).at(0);
      // Fields with an NPC are left to the test of the guides, since their exits lead back to
      // where the NPC stands.
      if (!IsCross(scene_id) || panel.empty() || !field->GetConfig().npc.empty()) continue;
      SCOPED_TRACE(panel + std::to_string(layer));
      // The transfer skips the requirements of the layer, as only the way out matters here.
      Transfer(*player, GetEntry(scene_id));
      ASSERT_TRUE(IsAt(scene_id));
      g.Advance(3);  // as long as a button waits for its answer
      g.Press("btnExit");
      g.Dialog().Ok();
      const auto out = elsewhere.find(panel);
      EXPECT_TRUE(IsAt(out == elsewhere.end() ? city : out->second)) << SceneApi::GetSceneId();
    }
}

TEST_F(Hub, LeadsThroughTheHallIntoATemple) {
  CrossServer::SendEnter(0);
  ASSERT_TRUE(IsAt(city));
  g.Pass(2);
  // Walks to an NPC of the given list and tells whether its window has opened. An NPC that isn't
  // in the list starts no walk, so the result is false after the wait.
  auto talk = [&](const char* list, int who, const char* card) {  // as the panel's link does
    for (const Value& row : Cfg("CLIENT_CROSS_SERVER_CFG")[list])
      if (row["data"] == who) Guaji::MoveToSceneNPC(0, int(row["x"].Int()), int(row["y"].Int()), who);
    g.Pass(30, [&] { return Feature::IsOpenByDef(card); });
    g.Advance(0.2);
    return Feature::IsOpenByDef(card);
  };
  MakeStrong();
  // The porter in the city. His counterpart in the hall, 3434, has the same window but leads the
  // other way.
  ASSERT_TRUE(talk("main_left_info", 3417, "CrossZZEnterNpc"));
  g.Press("btnDo");
  ASSERT_TRUE(IsAt(3002));
  g.Pass(2);
  EXPECT_EQ(Panels(), "CrossZZLeft");

  player->SetAttr(OBJ_ATTR::ACTOR_CIRCLE, 0);
  // 3431 is the guide of the second temple: 3429 + 2.
  ASSERT_TRUE(talk("zz_left_info", 3431, "CrossZZBHNpc"));
  g.Press(g.Row("phLayers", 1)["btnGo"]);
  // Its first layer requires one circle, which is kind 3.
  EXPECT_EQ(g.Notices(), L("CrossServer.CondTip3", {1}));
  player->SetAttr(OBJ_ATTR::ACTOR_CIRCLE, 1);
  // Opened again, so that the window is built with the new circle.
  g.Open("CrossZZBHNpc");
  g.Press(g.Row("phLayers", 1)["btnGo"]);
  ASSERT_TRUE(IsAt(3301));
  g.Pass(2);

  // A kill in the temple costs tokens, one for this guard.
  const int64_t tokens = g.Count(3451);
  Kill("守殿白虎卫");
  EXPECT_EQ(g.Count(3451), tokens - 1) << "that is what it leaves its treasure for";
  g.Press("btnExit");
  g.Dialog().Ok();
  // A temple's exit leads to the hall, and only the porter leads on to the city.
  ASSERT_TRUE(IsAt(3002));
  g.Pass(2);
  ASSERT_TRUE(talk("zz_left_info", 3434, "CrossZZEnterNpc"));
  g.Press("btnDo");
  EXPECT_TRUE(IsAt(city));
}

// Layers require circles, reincarnation, heart demons, golden or supreme equipment: `step` raises all of them.
struct Guides : Hub {
  int step = 0;
  Guides() {
    MakeStrong();
    // The client's numbers are stubbed to follow `step`, because GrowTo changes only the realm.
    // Both sides have to agree, or one would refuse a layer that the other offers.
    g.Stub(SamsaraApi::GetLv, [this] { return GetSamsara(); });
    g.Stub(GoldenEquip::GetMinStype, [this] { return GetGolden(); });
    g.Stub(XinMo::GetTotalLv, [this] { return GetDemons(); });
    g.Stub(ZZDragon::GetSuitStage, [this](int) { return step; });
    ServerCalendar& calendar = player->Get<ServerCalendar>();
    // Moves the clock to noon of the same day: at 15:00 this takes three hours off.
    calendar.ahead += calendar.Today() + 12 * 3600 - calendar.Now();  // when all is open
    g.Pass(1);
  }
  int GetSamsara() const { return 10 * step; }
  // Golden equipment starts late: up to step 5 it is 0, and at step 12 it is 7.
  int GetGolden() const { return std::max(step - 5, 0); }
  int GetDemons() const { return 20 * step; }
  // Raises or lowers everything in the realm to one step. Step 12 means 12 circles, samsara 120,
  // golden equipment 7 and demons 240.
  void GrowTo(int to) {
    step = to;
    player->SetAttr(OBJ_ATTR::ACTOR_CIRCLE, step);
    auto& levels = player->Get<AllLevels>().of_line;
    levels["Samsara"][{}] = GetSamsara();
    levels["GoldenEquip"][{}] = GetGolden();
    levels["XinMo"][{}] = GetDemons();
    for (int line : {2, 3})
      for (int slot = 1; slot <= 8; ++slot) levels["ZZEquip"][{line, slot}] = step;
  }
  // Makes sure that the guide's window is open, and can be called again at any time: it does
  // nothing if the window is there already.
  bool TalkTo(const Value& guide, int here) {
    const std::string card = guide["card"].Str();
    const Tile at{int(guide["x"].Int()), int(guide["y"].Int())};
    if (Feature::IsOpenByDef(card)) return true;
    // Starts from a free tile next to the guide, so that the walk is short. A role that already
    // stands on it isn't transferred again.
    if (Spot near{here, FindFree({here, {at.x, at.y - 1}})}; player->Get<Spot>().at != near.at) {
      Transfer(*player, near);
      if (!IsAt(here)) return false;
      g.Pass(1);
    }
    Guaji::MoveToSceneNPC(0, at.x, at.y, int(guide["data"].Int()));
    g.Pass(10, [&] { return Feature::IsOpenByDef(card); });
    return Feature::IsOpenByDef(card);
  }
};

// Except for the statue.
TEST_F(Guides, LeadIntoAllTheirLayersAndBack) {
  std::set<int> reached;  // ids of scenes and dungeons
  // Presses the button, notes where it led and comes back. It returns false if the role stays
  // where it is, which is how a refused layer looks.
  auto go = [&](const Value& guide, int here, const Node& button) {
    g.Press(button);
    // The realm knows at once whether the role leaves, while the client needs time to follow. So
    // the realm is asked first, and then the client is waited for.
    if (player->Get<Spot>().scene_id == here) return false;
    EXPECT_TRUE(g.Until([=] { return SceneApi::GetSceneId() != here; }));
    // Some layers are dungeons and are known by that id rather than by their scene. The checks at
    // the end look for either.
    reached.insert(SceneApi::GetFubenId() ? SceneApi::GetFubenId() : SceneApi::GetSceneId());
    if (guide["card"] == "CrossZZEnterNpc") return true;  // between the city and the hall
    g.Advance(3);                                         // as long as a button waits for its answer
    g.Press("btnExit");
    // Not every exit asks for confirmation.
    if (g.HasDialog()) g.Dialog().Ok();
    EXPECT_TRUE(IsAt(here)) << SceneApi::GetSceneId();
    return true;
  };
  constexpr int kHighest = 12, kTicket = 3441;
  // Tickets for the layers of welfare, which cost some on every entry.
  Give(*player, {{"id", kTicket}, {"count", 6}});
  for (const char* list : {"main_left_info", "zz_left_info"}) {
    // The first letter tells the lists apart: "main_left_info" belongs to the city, "zz_left_info"
    // to the hall.
    const int here = list[0] == 'm' ? city : int(Cfg("SupremeTempleConfig")["TempleSceneId"].Int());
    for (const Value& guide : Cfg("CLIENT_CROSS_SERVER_CFG")[list]) {
      const std::string card = guide["card"].Str();
      // Without a card there is no window to open.
      if (card.empty() || card == "ActWorshipNpc") continue;
      SCOPED_TRACE(guide["name"].Str());
      GrowTo(kHighest);
      ASSERT_TRUE(TalkTo(guide, here));
      // A window without a list of layers has a single button, so one visit at the highest step is
      // enough.
      if (!GetDefByStr(card)->view_obj->Has("phLayers")) {
        EXPECT_TRUE(go(guide, here, g.N("btnDo"))) << g.Notices();
        continue;
      }
      // The layers that have been entered, by name. One that was refused stays out and is tried
      // again at the next step.
      std::set<std::string> known;
      // Going straight to the highest step wouldn't do: a window shows a layer only for some range
      // of levels, so low layers are gone later.
      for (int to = 0; to <= kHighest; ++to) {
        // Closed before the growth, so that the window is built anew for the new step.
        Feature::CloseViewByDef(card);
        GrowTo(to);
        // TalkTo runs before every row, as a trip into a layer leaves the window closed. Items
        // count from 0 but rows from 1, and the first missing item ends the loop.
        for (int row = 1; TalkTo(guide, here) && g.N("phLayers").As<XListView>()->getItem(row - 1); ++row) {
          const Node layer = g.Row("phLayers", row);
          const std::string name = g.Text(layer["labName"]);
          if (!known.contains(name) && go(guide, here, layer["btnGo"])) known.insert(name);
        }
      }
    }
  }
  // Now every layer with an NPC must have been reached by the walks above. This would reveal a
  // layer that no step shows or lets in.
  for (const BossField* field : BossField::All())
    for (int layer = 1; !field->GetConfig().npc.empty() && layer <= field->GetCount(); ++layer)
      EXPECT_TRUE(
          reached.contains(BossLayers::GetScenes(field->GetLayer(layer), field->GetBoss(layer, 1)).at(0)))
          << field->GetConfig().npc << layer;
  for (const Value& layer : Cfg("ReinTowerConfig")["allLayer"])
    EXPECT_TRUE(reached.contains(int(layer["nSceneId"].Int()))) << layer["name"].Str();
  // The layers of welfare are given by their dungeon ids.
  for (const Value& row : Cfg("CrossWelfareCfg"))
    EXPECT_TRUE(reached.contains(int(row["nFbId"].Int()))) << row["rateDesc"].Str();
}

TEST_F(Hub, OpensTheTemplesOneAfterTheOther) {
  g.Day(20, 2, 1);
  g.Advance(1);
  CrossServer::CheckOpenZQNpc();
  // The third temple is still shut, and the notice names the merger and the day from its config, 1
  // and 3.
  EXPECT_EQ(g.Notices(), L("CrossServer.ZZOpens", {1, 3}));
  EXPECT_FALSE(Feature::IsOpenByDef("CrossZZZQNpc"));
  // On the same day the second temple is open already.
  CrossServer::CheckOpenBHNpc();
  EXPECT_TRUE(Feature::IsOpenByDef("CrossZZBHNpc"));
}

// The dot needs material for a kill. Messages about other temples don't change it.
TEST_F(Hub, TheDotOfATempleNeedsMaterialForAKill) {
  BossField& field = *BossField::OfView("CrossServer#ZZ#QL");
  // The flag of the first boss is needed for the dot, so it is set in case the login left it
  // unset.
  if (!field.GetFlag(1, 1)) field.SetFlag(1, 1, true);
  g.Pass(3);
  EXPECT_EQ(g.Remind("CrossZZQL"), 1);
  // Pays away all the tokens, so that no kill can be afforded.
  EXPECT_TRUE(Pay(*player, {{"type", 0}, {"id", 3451}, {"count", g.Count(3451)}}));
  g.Pass(3);
  EXPECT_EQ(g.Remind("CrossZZQL"), 0);
  // One token is enough for the first boss.
  Give(*player, {{"id", 3451}, {"count", 1}});
  // The first byte is the temple. Layer, boss and time are the same as in the last message, so
  // only the temple can make the difference.
  g.Recv(ProtocolIDConst::CrossServer, 90, UChar(2), UChar(1), UChar(1), Int(50));
  g.Recv(ProtocolIDConst::CrossServer, 90, UChar(4), UChar(1), UChar(1), Int(50));  // unknown temple: ignored
  g.Pass(3);
  EXPECT_EQ(g.Remind("CrossZZQL"), 1);
  // Now it is the first temple, whose boss will be away for a while: the dot goes out although the
  // token is still there.
  g.Recv(ProtocolIDConst::CrossServer, 90, UChar(1), UChar(1), UChar(1), Int(50));
  g.Pass(3);
  EXPECT_EQ(g.Remind("CrossZZQL"), 0);
}

TEST_F(Hub, CallsBossesOfTheSlopeBackSomeTimesADay) {
  g.Open("CrossServer#Three#Phoenix");
  EXPECT_EQ(g.Text("labTime"), L("CrossServer.BossThere"));
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(3290));
  g.Pass(2);
  BossField& field = *BossField::OfView("CrossServerPhoenixOpt");
  const double diamonds = player->attrs[OBJ_ATTR::ACTOR_DIAMOND];
  // Four kills but only three recalls: the last request comes when none is left, and the boss
  // stays dead.
  for (int left = 3; left >= 0; --left) {
    EXPECT_EQ(field.GetConfig().revive.times(), left);
    Kill("赤羽凤使");
    EXPECT_FALSE(field.IsAlive(1, 1));
    field.GetConfig().revive.send(32901);
    g.Pass(1);
    EXPECT_EQ(field.IsAlive(1, 1), left > 0);
  }
  // Three recalls at 50 each. The refused one costs nothing.
  EXPECT_EQ(player->attrs[OBJ_ATTR::ACTOR_DIAMOND], diamonds - 150);
  EXPECT_EQ(g.Text("richAbout"), "剩余boss复活次数：0\n剩余参与奖次数：1");
  // A day later the recalls are back, once the client has noticed the new date.
  player->server->Get<ServerCalendar>().ahead += 86400;
  g.Pass(15);
  EXPECT_EQ(field.GetConfig().revive.times(), 3);
}

TEST_F(Hub, LeadsUpTheTowerOfSamsaraAndThroughADoorIntoItsHall) {
  // Sets the level in the realm and tells the client too, as the assignment alone sends nothing.
  auto reach = [&](int level) {
    player->Get<AllLevels>().of_line["Samsara"][{}] = level;
    g.Recv(ProtocolIDConst::Samsara, 1, UShort(level), UInt(0));
  };
  // Closes the window after reading, so that each call sees it built from the current level.
  auto read_layers = [&] {
    g.Open("CrossServer#Tower");
    g.Advance(0.5);
    std::string text = g.Text("phList") + " " + g.Text("richCond");
    Feature::CloseViewByDef("CrossServer");
    return text;
  };
  EXPECT_EQ(read_layers(), "忘忧层|问心层|破妄层 进入需求：轮回等级达到1道");
  reach(25);
  EXPECT_EQ(read_layers(), "问心层|破妄层|渡厄层 进入需求：轮回等级达到3道");
  // Puts golden equipment into all ten slots: item 6505 into the first and 6515 into the others.
  for (int slot = 1; slot <= 10; ++slot)
    g.Recv(ProtocolIDConst::Samsara, 8, UChar(slot), UInt(6505 + 10 * (slot > 1)));
  EXPECT_EQ(read_layers(), "玄金层|乌金层|曜金层 进入需求：穿戴全套5阶金装");
  // An empty slot breaks the set, and the list goes by the level again: 问心层, 破妄层, 渡厄层.
  g.Recv(ProtocolIDConst::Samsara, 8, UChar(3), UInt(0));

  CrossServer::SendEnter(CrossServer::Tower);
  ASSERT_TRUE(IsAt(city));
  g.Pass(20, [] { return Feature::IsOpenByDef("CrossServerTowerNpc"); });
  // The third row is 渡厄层, which level 25 doesn't reach. The second, 破妄层, is the one that it
  // allows.
  g.Press(g.Row("phLayers", 3)["btnGo"]);
  g.Pass(1);
  EXPECT_EQ(SceneApi::GetSceneId(), city) << "that is too high";
  CrossServer::SendEnter(CrossServer::Tower);
  g.Pass(20, [] { return Feature::IsOpenByDef("CrossServerTowerNpc"); });
  g.Press(g.Row("phLayers", 2)["btnGo"]);
  ASSERT_TRUE(IsAt(3203));
  g.Pass(2);
  const double points = player->attrs[OBJ_ATTR::ACTOR_TAO_FA_POINT];
  // The remainder leaves out such extras: 12 and 32 both give 12.
  EXPECT_EQ(KillFor("破妄塔灵", 1063) % 20, 12) << "any boss may leave 20 more";
  // The kill takes five points.
  EXPECT_EQ(player->attrs[OBJ_ATTR::ACTOR_TAO_FA_POINT], points - 5);

  g.Press(g.Row("phList", 1));  // the role walks there
  g.Pass(60, [] { return SceneApi::GetSceneId() == 3220; });
  ASSERT_TRUE(IsAt(3220));
  g.Pass(2);
  // The hall has a panel of its own, which replaces that of the tower.
  EXPECT_TRUE(Feature::IsOpenByDef("CrossServerTowerOpt2"));
  EXPECT_FALSE(Feature::IsOpenByDef("CrossServerTowerOpt"));
  EXPECT_EQ(KillFor("过去轮回王", 1063), 60);
  EXPECT_NE(g.Text(g.Row("phList", 1)["labTime"]), "已刷新");
  // Longer than this king stays away.
  g.Pass(65);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labTime"]), "已刷新");
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(city));
}

TEST_F(Hub, TellsWhenBossesOfTheHallComeNext) {
  // Reports the first boss of the hall as dead, so that its row counts down.
  g.Recv(ProtocolIDConst::CrossServer, 53, UChar(1), UShort(32201), UChar(0));
  const double midnight = TimeUtil::NowDayTimeStart(GetServerTime());
  Transfer(*player, GetEntry(3220));
  ASSERT_TRUE(IsAt(3220));
  g.Pass(2);
  // The bosses come at 10:30 and 21:30. At 9:30 an hour is left, at 21:20 ten minutes, and at
  // 22:00 it is twelve and a half hours until the next morning. The point in `3.` keeps 1/3 from
  // becoming 0.
  for (auto [hour, left] : {std::pair{9.5, "01:00:00"}, {21 + 1 / 3., "00:10:00"}, {22., "12:30:00"}}) {
    g.Time(midnight + hour * 3600);
    // Sent again after each jump of the clock, so that the countdown starts from the new time.
    g.Recv(ProtocolIDConst::CrossServer, 53, UChar(1), UShort(32201), UChar(0));
    g.Advance(0.1);
    EXPECT_EQ(g.Text(g.Row("phList", 1)["labTime"]), left);
  }
}

struct SecretArea : Hub {
  SecretArea() {
    // Ten circles and 18 days are just enough for the area to be open, as the test of SecretDays
    // shows.
    player->SetAttr(OBJ_ATTR::ACTOR_CIRCLE, 10);
    player->Get<ServerCalendar>().SetOpenDays(18);
    ShutThirdDoor();
    player->BeginDay();
    g.Day(18, 1, 1);
    g.Recv(ProtocolIDConst::Dream, 23, UShort(1), UShort(5), UChar(1), UInt(0));
    g.Pass(1);
    if (g.HasDialog()) g.Dialog().Ok();  // a dialog that the new circle brings
  }
  // Each minute another door is shut.
  void ShutThirdDoor() {
    // Sets the clock to 120 seconds into a round of five minutes, forwards or backwards: at 200
    // seconds it goes back by 80.
    ServerCalendar& days = player->Get<ServerCalendar>();
    days.ahead += 120 - std::fmod(days.Now(), 300);
  }
};

TEST_F(SecretArea, OpensDoorsToBossesForWhomRivalsFight) {
  g.Open("CrossServer#Boss#MiJing");
  EXPECT_EQ(g.Text(g.Row("phList", 1)["richTime"]), "大门已开启");
  EXPECT_NE(g.Text(g.Row("phList", 2)["richTime"]).find("后开启"), std::string::npos);
  // A shut door doesn't let the role leave the town.
  g.Press(g.Row("phList", 3));
  EXPECT_EQ(SceneApi::GetSceneId(), kTown.scene_id);
  g.Press(g.Row("phList", 1));
  ASSERT_TRUE(IsAt(3231));
  g.Pass(2);
  // Nine bytes are the three characters of this name in UTF-8.
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labName"]).substr(0, 9), "独行侠") << "who has owned it longest";
  // Tells the client that the boss has a new owner, and returns what the panel then shows. The id
  // of the boss is looked up in the realm, since the message needs it.
  auto find_owner = [&](int64_t owner) {
    SCBossAscriptionChange msg;
    for (const Creature& who : player->Get<World>().creatures)
      if (who.is_boss) msg.obj_id = who.id;
    msg.ascriptionID = owner;
    g.Recv(msg);
    g.Advance(1.5);
    return std::string(g.N("phOwner").IsVisible() ? g.Text("phOwner") : "nobody");
  };
  EXPECT_EQ(find_owner(0).substr(0, 9), "独行侠");
  EXPECT_EQ(find_owner(902).substr(0, 6), "白衣");
  // Found at position 0, so the text begins with the player's own name.
  EXPECT_EQ(find_owner(player->role_id).find(player->name), 0u);
  EXPECT_EQ(KillFor("青木古神", 2851), 5);
  EXPECT_TRUE(Feature::IsOpenByDef("CrossServerMJResult1"));
  Feature::CloseViewByDef("CrossServerMJResult1");
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(city));
  g.Pass(2);
  EXPECT_FALSE(Feature::IsOpenByDef("CrossServerMJOpt"));

  g.Open("CrossServer#Boss#MiJing");
  g.Press(g.Row("phList", 4));
  // Whoever has just left must wait before entering again.
  EXPECT_NE(g.Notices().find("秒后才能再次进入秘境"), std::string::npos) << g.Notices();
  g.Pass(62);
  // The wait has moved the round on, so the doors are set once more.
  ShutThirdDoor();
  g.Press(g.Row("phList", 4));
  ASSERT_TRUE(IsAt(3234));
}

TEST(SecretDays, OpenTheAreaForHighCirclesOnly) {
  // The cases lie on both sides of the limits: 17 and 18 for the first number, 9 and 10 circles,
  // and 4 and 5 for the second number when the third is 1. Too few circles or days aren't made up
  // for by high other numbers.
  EXPECT_FALSE(IsSecretOpen(10, {17, 0, 0}, false));
  EXPECT_TRUE(IsSecretOpen(10, {18, 0, 0}, false));
  EXPECT_FALSE(IsSecretOpen(9, {99, 99, 3}, false));
  EXPECT_FALSE(IsSecretOpen(10, {15, 9, 3}, false));
  EXPECT_FALSE(IsSecretOpen(10, {30, 4, 1}, false));
  EXPECT_TRUE(IsSecretOpen(10, {30, 5, 1}, false));
  // With the last argument set, it is the third number that matters here: 0 keeps the area shut,
  // while 2 opens it even with a 1 before it.
  EXPECT_FALSE(IsSecretOpen(10, {30, 4, 0}, true));
  EXPECT_TRUE(IsSecretOpen(10, {30, 1, 2}, true));
}

TEST_F(Hub, ShowsTheAwardsForATerritory) {
  constexpr int kTerritory = 6;
  // Item 276, five pieces, is the award that has to get from this message into the list of the
  // window.
  g.Recv(ProtocolIDConst::CrossServer, 13, UChar(kTerritory), Str("听雨阁"), UChar(1), UChar(0), Char(1),
         Char(0), Int(276), Int(5));
  g.Advance(1);
  ASSERT_TRUE(Feature::IsOpenByDef("GuildWarTerrVictory"));
  EXPECT_EQ(g.Item("phList"), 276);
}

// Also for NPCs whose window doesn't exist yet.
TEST_F(Hub, AllNpcsStandOnFreeTilesOfTheirOwn) {
  for (const char* list : {"main_left_info", "zz_left_info"}) {
    const int scene_id = list[0] == 'm' ? city : int(Cfg("SupremeTempleConfig")["TempleSceneId"].Int());
    // The tiles in use. A second NPC on the same tile makes emplace report false.
    std::set<std::pair<int, int>> taken;
    // The role arrives here, so the entry must be free as well.
    ASSERT_TRUE(IsFree(GetEntry(scene_id)));
    for (const Value& row : Cfg("CLIENT_CROSS_SERVER_CFG")[list]) {
      const Tile at{int(row["x"].Int()), int(row["y"].Int())};
      EXPECT_TRUE(IsFree({scene_id, at})) << row["name"].Str();
      EXPECT_TRUE(taken.emplace(at.x, at.y).second) << row["name"].Str();
      // A row without a type needs a card that names an existing view.
      EXPECT_TRUE(row["type"] || GetDefByStr(row["card"].Str())) << row["name"].Str();
    }
  }
}

// Over real sockets the role changes the server, and is there again after a lost link.
struct HubOnNet : PlayedClient {
  // Stricter than the scene alone: the loading window must be gone and the change of server
  // finished, or the next step would meet a client that is still busy.
  bool IsThere(int scene_id) {
    return Until([=] {
      return SceneApi::GetSceneId() == scene_id && !Feature::IsOpenByDef("CrossLoading") &&
             !IS_CHANGING_SERVER;
    });
  }
};

TEST_F(HubOnNet, TheRoleStaysThereThroughALostLink) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
  const int city = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int());
  CrossServer::SendEnter(0);
  ASSERT_TRUE(IsThere(city)) << logged;
  EXPECT_TRUE(IS_ON_CROSSSERVER);
  EXPECT_TRUE(IsOpen("CrossServerLeft"));
  // The last line of the board above the role holds the name.
  auto get_name = [] {
    return SceneLogicApi::GetRoleNameBoardText(Scene::Instance->GetMainRole()->GetVo()).back().text;
  };
  EXPECT_TRUE(get_name().starts_with("[")) << "it begins with the side that the role is on";

  realm.game.DropAll();
  // Without this wait the next line could succeed at once, with the state from before the loss.
  ASSERT_TRUE(Until([&] { return starts > 0; }));
  ASSERT_TRUE(IsThere(city)) << logged;
  EXPECT_TRUE(IS_ON_CROSSSERVER);
  EXPECT_TRUE(CrossServer::isCrossState());
  EXPECT_TRUE(FallItemTextMgr::Instance->GetText()) << "loot has names there too";
  // After the new start the way home must still work, and must clear both marks of the cross
  // server.
  Press("CrossServerLeft", "btnExit");
  PressShown("btn_OK");
  ASSERT_TRUE(IsThere(kTown.scene_id)) << logged;
  EXPECT_FALSE(IS_ON_CROSSSERVER || CrossServer::isCrossState());
  EXPECT_FALSE(Feature::IsOpenByDef("CrossServerLeft"));
  EXPECT_FALSE(get_name().starts_with("["));
}

// The way to the cross server ends the activity like its own exit, and the way back leads to where the role
// was before it.
TEST_F(HubOnNet, LeadsOutOfAnActivityOnceThePlayerAgrees) {
  constexpr int kSiege = 1451;
  StartOnNet();
  ASSERT_TRUE(IsThere(kTown.scene_id)) << logged;
  // Moves the clock to 20:06, when the siege is on.
  Calendar().ahead += Calendar().Today() + 20.1 * 3600 - Calendar().Now();
  // The role joins a guild before it goes to the siege.
  Ask(Server(), GuildCmd::kApply, 1);
  Transfer(Server(), GetEntry(kSiege));
  ASSERT_TRUE(IsThere(kSiege) && IsOpen("ActSBKOpt") && IsOpen("ActSBKAward"));
  CrossServer::SendEnter(0);
  // The request isn't carried out yet: the client asks first, and the role stays in the siege
  // until the player agrees.
  ASSERT_TRUE(Reads(L("Common.ActivityQuit")));
  EXPECT_EQ(Server().Get<Spot>().scene_id, kSiege);
  PressShown("btn_OK");
  const int city = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int());
  ASSERT_TRUE(IsThere(city)) << logged;
  // The panels of the activity must go too, and may take a moment longer than the change of scene.
  EXPECT_TRUE(
      Until([] { return !Feature::IsOpenByDef("ActSBKOpt") && !Feature::IsOpenByDef("ActSBKAward"); }));
  EXPECT_EQ(Server().Get<Spot>().scene_id, city);
  CrossServer::SendOut();
  // The town, and not the siege that the role came from.
  EXPECT_TRUE(IsThere(kTown.scene_id)) << logged;
}

}  // namespace
