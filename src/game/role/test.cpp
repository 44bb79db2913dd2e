/*
 * Tests the role from the messages of the server up to its windows. The first tests feed hand-made
 * messages into a bare Game and compare the stored values, the recorded events and the formatted
 * texts. Those built on RoleWindow run against the local realm, so a press of a button goes to the
 * server and back before the result is checked. Time moves only through Advance there, which is
 * why it stands between an action and what is expected of it.
 */
#include <gtest/gtest.h>

#include "core/attribute_type.h"
#include "feature.h"
#include "game/bag/bag_data.h"
#include "game/chat/api.h"
#include "game/city/siege/siege.h"
#include "game/destiny/api.h"
#include "game/equip/api.h"
#include "game/role/api.h"
#include "game/role/attrs.h"
#include "game/role/role_ctrl.h"
#include "game/scene/api.h"
#include "game/skill/api.h"
#include "game/title/api.h"
#include "net/messages/system_26.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/equip/tip_section.h"
#include "ui/runtime/other_ctrl.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;
using namespace tagAwardType;

namespace {

// Records the events about the role.
struct Listener : Feature {
  // The events in the order of their arrival, each ended by a space.
  std::string heard;
  void Init() override {
    Feature::Init();
    Bind(RoleApi::ROLE_ATTR_CHANGE, [this](int key, int64_t value, int64_t old_value) {
      heard += Value(key).Str() + ":" + Value(old_value).Str() + ">" + Value(value).Str() + " ";
    });
    // Fires beside the general event and carries no values, so its place in the text shows which
    // of the two comes first.
    OnRoleAttr({CREATURE_LEVEL, ACTOR_COIN_L}, [this] { heard += "own "; });
    Bind(OtherEventType::MAIN_ROLE_LEVEL_CHANGE, [this] { heard += "level "; });
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { heard += "arrived "; });
    Bind(LoginEventType::ENTER_GAME_SERVER_SUCC, [this] { heard += "entered "; });
  }
  // Empties the record, so each expectation covers only what happened since the last one.
  std::string Heard() { return std::exchange(heard, ""); }
};

// Writes a change just as Listener records it: "key:old>new ".
std::string Change(int key, int64_t old_value, int64_t value) {
  return Value(key).Str() + ":" + Value(old_value).Str() + ">" + Value(value).Str() + " ";
}

TEST(Role, ArrivesWithAllItsAttributes) {
  Game g;
  Own<Listener> listener = New<Listener>();
  int64_t obj_id = 0;
  g.Stub(SceneApi::ChangeMainRoleObjId, [&](int64_t id) { obj_id = id; });

  SCCreateMainRole role;
  // Sets a bit above the lower 32, so an id cut to 32 bits on its way would show.
  role.obj_id = int64_t(1) << 32 | 5;
  // Between the backslashes stands an empty guild name. The last part is the camp.
  role.all_name = "s12.Wind\\\\2";
  role.primary_server_id = 12;
  role.attr.Set(ENTITY_ID, 77);
  role.attr.Set(ENTITY_X, 30);
  role.attr.Set(ENTITY_DIR, 6);
  // A fraction, to show that attributes are not stored as whole numbers.
  role.attr.Set(ACTOR_HP_PER, 0.25);
  // The low half of 5000000000: with 1 in the high half the amount is 4294967296 + 705032704.
  role.attr.Set(ACTOR_COIN_L, 705032704);
  role.attr.Set(ACTOR_COIN_H, 1);
  g.Recv(role);

  EXPECT_EQ(listener->Heard(), "arrived entered ");  // no events of single attributes
  EXPECT_TRUE(ViewManager::IsOpen("MainUi"));
  auto& data = RoleData::Instance;
  EXPECT_EQ(data->GetRoleName(), "s12.Wind");
  EXPECT_EQ(data->GetRoleID(), 77);
  EXPECT_EQ(data->GetCoin(), 5000000000);
  EXPECT_EQ(data->GetAttr<double>(ACTOR_HP_PER), 0.25);
  const MainRoleVo& vo = data->GetVo();
  // The scene and the value object must get the same id, as the role on the map is found by it.
  EXPECT_EQ(obj_id, vo.obj_id);
  EXPECT_EQ(vo.guild_name + "," + vo.camp_index, ",2");
  // The API hands out the same object that RoleData fills.
  EXPECT_EQ(GameVoApi::GetMainRoleVo()["name"].Str(), vo.name);
  EXPECT_EQ(std::tuple(vo.role_id, vo.pos_x, vo.dir, vo.primary_server_id), std::tuple(77, 30, 6, 12));
}

TEST(Role, TellsOfChangesInTheOrderOfTheMessage) {
  Game g;
  Own<Listener> listener = New<Listener>();
  SCMainRoleAttrChange change;
  // The diamonds go from 0 to 0, so they must not appear among the events.
  change.attr_list = {{UChar(CREATURE_LEVEL), 101}, {UChar(ACTOR_COIN_L), 5}, {UChar(ACTOR_DIAMOND), 0}};
  g.Recv(change);
  // For each attribute the general event comes first, then its own, and for the level the special
  // one last. Only then follows the next attribute.
  EXPECT_EQ(listener->Heard(),
            Change(CREATURE_LEVEL, 100, 101) + "own level " + Change(ACTOR_COIN_L, 0, 5) + "own ");
  // The same message again changes nothing and must stay silent.
  g.Recv(change);
  EXPECT_EQ(listener->Heard(), "");
  EXPECT_EQ(RoleApi::GetRoleLevel(), 101);

  // Six attributes come in fixed places here. Only the second differs from 0, and its sign must
  // survive.
  g.Recv(0, 70, Int(0), Int(-3), Int(0), Int(0), Int(0), Int(0));
  EXPECT_EQ(listener->Heard(), Change(ACTOR_WARRIOR_RESIST, 0, -3));
  // One entry with index 255, which lies beyond OBJ_ATTR::MAX. It is reported as a fault and fires
  // no event.
  g.Recv(0, 7, UChar(1), UChar(255), UInt(1));
  EXPECT_EQ(listener->Heard(), "");
  EXPECT_NE(g.Faults().find("unknown attribute 255"), std::string::npos);
}

// A listener never sees an amount made of an old and a new half.
TEST(Role, TellsOfAmountsInTwoHalves) {
  Game g;
  // Makes the protected method public, so that the test can listen without a class for each case.
  struct Watcher : Feature {
    using Feature::OnRoleAttr;
  };
  Own<Watcher> listener = New<Watcher>();
  std::vector<int64_t> seen;
  listener->OnRoleAttr({ACTOR_COIN_L}, [&] { seen.push_back(RoleData::Instance->GetCoin()); });
  SCMainRoleAttrChange change;
  change.attr_list = {{UChar(ACTOR_COIN_L), 705032704}, {UChar(ACTOR_COIN_H), 1}};
  g.Recv(change);
  // Listening to the low half covers the high one, too, so two events come. Both already see the
  // full amount, because the whole message is stored before the first of them.
  EXPECT_EQ(seen, (std::vector<int64_t>{5000000000, 5000000000}));
  // Only the high half changes, and the listener for the low half must still hear of it.
  g.Role(ACTOR_COIN_H, 0);
  EXPECT_EQ(seen.back(), 705032704);
}

TEST(Role, CountsTheMoneyThatCanPayAPrice) {
  Game g;
  // The amounts differ from each other, so a sum with a wrong part cannot match by chance: 1 + 10
  // for diamonds, 2 + 20 for gold, 3 + 30 for coins.
  std::map<int, int> has = {{ACTOR_DIAMOND, 1},    {ACTOR_BIND_DIAMOND, 10}, {ACTOR_GOLD, 2},
                            {ACTOR_BIND_GOLD, 20}, {ACTOR_COIN_L, 3},        {ACTOR_BIND_COIN_L, 30},
                            {ACTOR_HONER, 4},      {ACTOR_RING_CRYSTAL, 5}};
  for (auto [key, value] : has) g.Role(key, value);
  struct Case {
    int type;  // plain numbers are those in the prices of shops
    // `bound` is the expected result with bound_only. It differs from `all` only for bound
    // diamonds and bound gold.
    int64_t all, bound;
  };
  for (Case c : {Case{15, 1, 1},
                 {6, 11, 10},
                 {qatGold, 2, 2},
                 {18, 22, 20},
                 {qatCoin, 33, 33},
                 {19, 33, 33},
                 {41, 4, 4},
                 {qatRingCrystal, 5, 5},
                 {qatExp, 0, 0}}) {
    // Asks once through the class with its default and once through the API with bound_only, so
    // that the provided function is covered as well.
    EXPECT_EQ(RoleData::Instance->GetManMoneyByAwardType(c.type), c.all) << c.type;
    EXPECT_EQ(RoleApi::GetManMoneyByAwardType(c.type, true), c.bound) << c.type;
  }
}

TEST(Role, NamesLevelsAndRoles) {
  Game g;
  // One number holds both parts: 3050 / 1000 is the circle and 3050 % 1000 the level.
  EXPECT_EQ(RoleData::GetLevelString(3050), "50级3转");
  EXPECT_EQ(RoleData::GetLevelString(50, 0), "50级0转");
  EXPECT_EQ(RoleData::GetSexNameByType(-1), "男女");
  // Covers a separator of one byte, a letter and a character of three bytes behind the digits, and
  // three names that must stay whole.
  for (auto [name, without] : std::map<std::string, std::string>{{"s12.Wind", "Wind"},
                                                                 {"s5xyz", "yz"},
                                                                 {"s1风云", "云"},
                                                                 {"Wind", "Wind"},
                                                                 {"sun", "sun"},
                                                                 {"s12", "s12"}})
    EXPECT_EQ(RoleData::SubRoleName(name), without);
}

// Joins the formatted rows into one line, each as its name and value followed by a space.
std::string Read(const Value& attrs) {
  std::string text;
  for (const Value& row : AttrText::FormatRoleAttrStr(attrs, {}))
    text += row["type_str"].Str() + row["value_str"].Str() + " ";
  return text;
}

TEST(Attrs, AddUpForTheRolesProfession) {
  Game g;
  g.Role(ACTOR_PROF, 12);  // rank 1 of profession 2
  const Value title = TitleApi::GetCfgById(1)["staitcAttrs"];
  // The title is added to itself, which doubles its values: 10% here against 5% for the single
  // title below.
  EXPECT_EQ(Read(CommonDataManager::AddAttr(title, title)), "生命+800 魔法攻击100-200 对怪增伤+10% ");
  // Values of 0 are still written. Only the attack of the role's own profession appears, while
  // both defences do.
  EXPECT_EQ(Read(Cfg("HeadTitleZero")), "对怪增伤+0% 生命+0 魔法攻击0-0 物理防御0-0 魔法防御0-0 ");
  g.Role(ACTOR_PROF, 1);
  EXPECT_EQ(Read(title), "生命+800 物理攻击50-100 对怪增伤+5% ");
}

TEST(Attrs, AreWrittenByTheirKind) {
  Game g;
  // The kinds use different units: 1550 stands for 15.50%, but 15 in the next row for 15%. The
  // last type has no text, so its row must vanish.
  for (auto [type, value, text] : {std::tuple(6, 1550, "生命加成+15.50%"),
                                   {65, 15, "经验加成+15%"},
                                   {62, 3, "眩晕3秒"},
                                   {64, 80, "切割首领80级以下BOSS"},
                                   {11, 7, "物理攻击上限7"},
                                   {60, 5, ""}})
    EXPECT_EQ(Read(Value::ListOf(std::vector{Value{{"type", type}, {"value", value}}})),
              *text ? std::string(text) + " " : "");
  // The value counts in hundredths of a percent, so 500 gives 5%. The lower and the upper bound of
  // the attack merge into one range.
  const BuffVo buff{.buff_type = 39, .buff_value = 500, .buff_attr_list = {{UChar(9), 10}, {UChar(11), 20}}};
  EXPECT_EQ(RoleApi::GetBuffDesc(buff), "伤害加成 +5%\n物理攻击 10-20");
  // Physical attack stays in the text for a role of profession 2, since the attributes of a buff
  // are not filtered by the reader's profession.
  g.Role(ACTOR_PROF, 2);
  EXPECT_EQ(RoleApi::GetBuffDesc(buff), "伤害加成 +5%\n物理攻击 10-20") << "a buff of another player";
  // The next buff has no value of its own. Its text depends on the level of a skill, which is
  // therefore given here.
  g.Stub(SkillApi::GetSkillLevel, 11);
  EXPECT_EQ(RoleApi::GetBuffDesc({.buff_type = 54, .buff_group = 112}), "吸收伤害 +55%");
  // A negative value brings its own sign, and no plus may stand before it.
  EXPECT_EQ(RoleApi::GetBuffDesc({.buff_type = 39, .buff_value = -500}), "伤害加成 -5%");
}

// --- the window ---

struct RoleWindow : testing::Test {
  // Loads only the controllers that these tests need. It must stand before `player`, which is
  // initialised from it.
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC"}};
  Player& player = g.UseRealm();
  // Lets the first exchange with the realm finish before a test begins.
  RoleWindow() { g.Advance(1); }
  double Power() { return player.attrs[ACTOR_BATTLE_POWER]; }
};

TEST_F(RoleWindow, APieceFromTheBagIsPutIntoAnEmptySlot) {
  const double power = Power();
  g.Open("Role");
  EXPECT_EQ(g.Text("labName"), RoleData::Instance->GetRoleName());
  EXPECT_TRUE(g.RedDot("phPos7"));  // a necklace waits in the bag
  EXPECT_EQ(g.Item("phPos7"), 0);
  g.Press("phPos7");
  // Picks the first piece offered, which also has to close the window of choices.
  g.Press(g.Row("phGrid", 1));
  EXPECT_FALSE(Feature::IsOpenByDef("RoleEquipChange"));
  EXPECT_EQ(g.Item("phPos7"), 114);
  // With the piece worn nothing better waits for this slot, so the mark must go.
  EXPECT_FALSE(g.RedDot("phPos7"));
  EXPECT_GT(Power(), power);
}

// A condition of a page may change while the window is open.
TEST(Role, TheTabsAndTheButtonOfAGroupFollowConditions) {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "AncientUpCtrl", "RealAncientCtrl"}};
  g.UseRealm();
  // Goes through the whole tree of nodes, children before their parent, and collects the texts of
  // the tabs that are shown.
  const auto get_tabs = [] {  // "*": marked
    std::string tabs;
    const std::function<void(XNode&)> visit = [&](XNode& node) {
      for (const auto& child : node.getChildren()) visit(*child);
      if (auto* tab = dynamic_cast<TabbarBtn*>(&node); tab && tab->isShown())
        tabs += (tab->isTogglePressed() ? "*" : "") + tab->GetText()->getString() + " ";
    };
    visit(*ViewManager::GetView("Role")->GetRootNode());
    return tabs;
  };
  // The window learns of a condition only as time goes on, hence the step after each change.
  const auto change = [&](Name cond, bool holds) {
    g.Cond(cond, holds);
    g.Advance(1);
  };
  change("CondId12", false);
  change("CondId4", false);
  g.Open("Role");
  EXPECT_EQ(g.Text("btnGroup"), "神装");
  g.Press("btnGroup");
  // While its condition fails, the button shows the condition's tip instead of opening the group.
  EXPECT_EQ(g.Notices(), GameCondMgr::Instance->GetTip("CondId4"));
  change("CondId4", true);
  g.Press("btnGroup");
  // The second condition changes after the group is open, and its tab has to appear without
  // reopening the window.
  change("CondId12", true);
  EXPECT_EQ(get_tabs(), "传世 *真传世 *角色 ");
}

TEST_F(RoleWindow, ShowsTheRolesAttributes) {
  g.Open("Role");
  const std::string before = g.Text("labValue4");
  player.SetAttr(CREATURE_PHYSICAL_ATTACK_MAX, 4321);
  // A maximum of 0 must not become a divisor: the bar is expected to be full.
  player.SetAttr(CREATURE_MAX_MP, 0);
  player.SetAttr(ACTOR_PK_VALUE, 7);
  // The page gathers changes into a later flush, so the labels are not up to date at once.
  g.Advance(0.5);
  EXPECT_TRUE(g.Text("labValue4").ends_with("-4321")) << g.Text("labValue4");
  EXPECT_EQ(g.N("bar2").GetPercent(), 100);
  EXPECT_EQ(g.Text("labPK"), "7");
  g.Press("btnMore");
  // Built as the realm builds its answer: the base of 80 plus what the equipment adds.
  const int critical = 80 + int(GetAttrSum(player, GAME_ATTRIBUTE_TYPE::CRITICAL_STRIKES));
  EXPECT_EQ(g.Text(g.Row("phList", 3)), "暴击|" + std::to_string(critical));
}

TEST_F(RoleWindow, PairsOfEquipmentGiveABonus) {
  // Puts the first piece offered into the slot and returns the power gained by it.
  auto wear = [this](int slot) {
    const double power = Power();
    g.Open("Role");
    g.Press(NodeName("phPos", slot));
    g.Press(g.Row("phGrid", 1));
    return Power() - power;
  };
  // The first piece of the pair. Its gain is not checked, but the window must now count one of
  // two.
  wear(6);
  g.Press("btnSuit");
  EXPECT_EQ(g.Text(g.Row("phList", 2)["richTotal"]), "6阶套装（1/2）");
  Feature::CloseViewByDef("RoleSuit");
  // The second piece brings its own power and that of the completed pair: 13200 + 2160 = 15360.
  const double necklace = 110 * 120, pair = 360 * 6;
  EXPECT_NEAR(wear(7), necklace + pair, 1);
  g.Press("btnSuit");
  EXPECT_EQ(g.Text(g.Row("phList", 2)["richTotal"]), "6阶套装（2/2）");
}

TEST_F(RoleWindow, PotionsTakePkValueAway) {
  player.SetAttr(ACTOR_PK_VALUE, 1250);
  g.Open("RoleRedPotion");
  EXPECT_EQ(g.Text("richPK"), "当前战斗值 1250，使用后剩余 0");
  // The window starts with 13 potions, enough for 1250 points at 100 each. Three presses lead to
  // 10.
  for (int potions = 12; potions >= 10; --potions) g.Press("btnSub");
  EXPECT_EQ(g.Text("richCount"), "使用 10 瓶，可消除 1000 点战斗值");
  // 1249 points still need up to 13 potions, so clamping leaves the 10 alone.
  player.SetAttr(ACTOR_PK_VALUE, 1249);  // it falls each minute, but the chosen number stays
  g.Advance(0.3);
  EXPECT_EQ(g.Text("richCount"), "使用 10 瓶，可消除 1000 点战斗值");
  const double diamonds = player.attrs[ACTOR_DIAMOND];
  g.Press("btnBuy");
  // Ten potions take 1000 of the 1249 points and cost 500 diamonds.
  EXPECT_EQ(player.attrs[ACTOR_PK_VALUE], 249);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], diamonds - 500);
}

TEST_F(RoleWindow, ACardPaysForAnotherName) {
  Give(player, {{"id", 241}, {"count", 1}});
  g.Advance(0.5);
  const ItemPtr card = BagData::Instance->GetItem(241);
  ASSERT_TRUE(TipUse::Run(card));
  g.Advance(0.5);
  const Node root = RenderUnit::Instance->GetUiNode();
  // The name contains a character that is not allowed, so the window must stop before its
  // question.
  root["editName"].SetText("听*雨");
  g.Press(root["btnSure"]);
  EXPECT_FALSE(g.HasDialog());

  IS_QQ_CLIENT = true;  // its platform checks names, too
  // Stands in for the platform: only one name passes, and for the others it returns a masked text.
  g.Stub(Chat::CheckName, [](const std::string& name, auto done) { done(name == "听雨", "**"); });
  root["editName"].SetText("黑名");
  g.Press(root["btnSure"]);
  EXPECT_FALSE(g.HasDialog());
  // A refused name is replaced by the masked text in the box.
  EXPECT_EQ(root["editName"].GetText(), "**");
  root["editName"].SetText(" 听 雨 ");
  g.Press(root["btnSure"]);
  // This flag is global and would outlast the test. It is reset once the check has answered, as
  // confirming no longer needs it.
  IS_QQ_CLIENT = false;
  g.Dialog().Ok();
  CSRenameReq request;
  request.item_series = card->series;
  request.rename_name = "听雨";
  // Compares the encoded bytes, so both the series of the card and the cleaned name have to be
  // right.
  EXPECT_EQ(g.Sent(26, 40), request.Encode());
  g.Advance(0.5);
  EXPECT_FALSE(BagData::Instance->GetItem(241));
}

TEST_F(RoleWindow, OnlyItsLeaderRenamesAGuild) {
  People::Me(player).guild = "听雨阁";  // which holds the royal city
  Give(player, {{"id", 239}, {"count", 1}});
  g.Advance(0.5);
  const ItemPtr card = BagData::Instance->GetItem(239);
  // The role does not lead the guild yet, so using the card ends in a notice.
  TipUse::Run(card);
  EXPECT_EQ(g.Notices(), "只有会长可以为行会改名");
  // Sets the leader's bit, counted from 0. IsSocialMask adds 1 because HasBit counts from 1.
  player.SetAttr(ACTOR_SOCIAL_MASK, 1 << int(SOCIAL_MASK_DEF::GUILD_LEADER));
  TipUse::Run(card);
  g.Advance(0.5);
  const Node root = RenderUnit::Instance->GetUiNode();
  root["editName"].SetText("观潮楼");
  g.Press(root["btnSure"]);
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(People::Me(player).guild, "观潮楼");
  // The city knows its owner by the guild's name and would lose it if the new name were not passed
  // on.
  EXPECT_EQ(player.server->Get<CityOwner>().guild, "观潮楼");
  EXPECT_FALSE(BagData::Instance->GetItem(239));
}

TEST_F(RoleWindow, ATakenNameIsRefusedWithANotice) {
  SecondClient other(player.server, "故人");
  Give(other.player, {{"id", 241}, {"count", 1}});
  CSRenameReq request;
  // The card given last stands at the end of the bag.
  request.item_series = other.player.Get<Bag>().items.back()->series;
  request.rename_name = player.name;
  // Drops what came before, so that the count below covers only the answer to the request.
  other.got.clear();
  other.Send(request);
  // The refusal is one notice, and the card must still be there.
  EXPECT_EQ(other.Count(ProtocolIDConst::Chat, 2), 1);
  EXPECT_EQ(Count(other.player, {{"id", 241}}), 1);
}

TEST_F(RoleWindow, CountsEquipmentOfItsOwnDestiny) {
  g.Open("RoleDestiny");
  // Without a destiny the label says so, while the rows fall back on the first name and count 0
  // pieces.
  EXPECT_EQ(g.Text("labType"), "当前命格：无");
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labName"]), "穿戴3件命格装备（0/3）：青龙");
  Feature::CloseViewByDef("RoleDestiny");
  g.Stub(Destiny::destiny_type, 2);
  int pieces = 3;
  // Every slot holds a piece, but only the first three match the role's destiny, so counting
  // merely filled slots would give 10.
  g.Stub(EquipApi::GetEquipDataBySolt, [&](int slot) {
    auto item = std::make_shared<ItemDataWrapper>();
    item->destiny = slot < pieces ? 2 : 1;
    return item;
  });
  g.Open("RoleDestiny");
  EXPECT_EQ(g.Text("labTitle"), "白虎命格套装");
  EXPECT_EQ(g.Text(g.Row("phList", 2)["labName"]), "穿戴6件命格装备（3/6）：白虎");
  // The first bonus needs 3 pieces and is active; the second needs 6 and stays grey.
  EXPECT_EQ(g.Row("phList", 1)["labDesc"].As()->getColor(), COLOR3B::TU2);
  EXPECT_EQ(g.Row("phList", 2)["labDesc"].As()->getColor(), COLOR3B::GRAY);
}

// A link opens the window without a card: then it renames the guild, even if it was last opened for the role.
TEST_F(RoleWindow, WithoutACardTheGuildIsRenamed) {
  // The first opening is for the role, so that the window has an item to forget.
  Give(player, {{"id", 241}, {"count", 1}});
  g.Advance(0.5);
  TipUse::Run(BagData::Instance->GetItem(241));
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labAsk"), "请输入新的名字");
  // Closing must drop the card, because the next opening brings no data that would replace it.
  Feature::CloseViewByDef("ChangeName");
  g.Open("ChangeName");
  EXPECT_EQ(g.Text("labAsk"), "请输入行会的新名字");
  g.N("editName").SetText("观潮楼");
  g.Press("btnSure");
  // The request gets as far as the check of the leader, which shows that the path of the guild was
  // taken.
  EXPECT_EQ(g.Notices(), "只有会长可以为行会改名");
  EXPECT_FALSE(g.HasDialog());
}

}  // namespace
