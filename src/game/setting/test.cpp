/*
 * Runs the settings, the protection of the role and the potions against a simulated client. Most
 * tests play the server by hand: Store delivers settings, the API or the window changes them, and
 * Saved decodes the request that went out. Others start the local server with UseRealm, where the
 * answer comes from real handlers. The protection tests replace the bag and the shop by stubs and
 * move the clock.
 */
#include "game/bag/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/setting/setting_ctrl.h"
#include "game/shop/api.h"
#include "game/skill/api.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;
using enum SETTING_TYPE;
using enum GUAJI_SETTING_TYPE;

namespace {

constexpr int ITEM = SKILL_BAR_TYPE::ITEM, SKILL = SKILL_BAR_TYPE::SKILL;

struct SettingTest : testing::Test {
  Game g{{"SettingCtrl", "SettingProtectCtrl"}};

  // Slots that aren't named stay absent from the message, which is what makes the client add its
  // defaults.
  void Store(std::map<int, int> slots) {  // settings on the server
    SCGameSetData msg;
    for (auto [slot, value] : slots) msg.save_list[slot].value = value;
    g.Recv(msg);
  }
  std::map<int, int> Saved() {  // the last ones sent
    std::map<int, int> slots;
    // The request holds a count, then for each slot one byte with its number and an int with its
    // value.
    const std::string bytes = g.Sent(26, 30).Bytes();
    MsgReader in(bytes);
    for (int count = in.Int(); count > 0; --count) {
      const int slot = in.UChar();
      slots[slot] = in.Int();
    }
    return slots;
  }
  // The large button comes first, then places 1 to 8. Types aren't shown, and an empty place reads
  // as 0.
  static std::string Bar() {  // ids of its entries
    std::string bar;
    for (int place = 0; place <= 8; ++place)
      bar += std::to_string(SettingApi::GetOneShowSkill(place)["id"].Int()) + " ";
    return bar;
  }
  void Profession(int prof, int level) {
    g.Role(ACTOR_PROF, prof);
    g.Role(CREATURE_LEVEL, level);
  }
};

TEST_F(SettingTest, AddsDefaultsAndKeepsStoredSettings) {
  std::map<SETTING_TYPE, bool> heard;
  struct Listener : Object {};
  auto listener = New<Listener>();
  listener->Bind(SettingEventType::SYSTEM_SETTING_CHANGE,
                 [&](SETTING_TYPE type, bool on) { heard[type] = on; });
  SettingApi::ChangeSetting(SHIELD_PET, true);
  EXPECT_EQ(g.SentCount(26, 30), 0);  // the server's settings haven't arrived

  // Slot 12 is stored as 0, which must survive: a check for zero instead of absence would turn the
  // sound on.
  Store({{9, 1 << 5}, {12, 0}});
  // One event for each option, whether on or off. The early change to SHIELD_PET was dropped, so
  // it is heard as off.
  EXPECT_EQ(heard.size(), 31u);
  EXPECT_TRUE(heard[SHIELD_OTHERS] && !heard[SHIELD_PET]);
  // Slots 9 and 12 come back unchanged beside the four defaults. The nine ones in slot 10 are the
  // options that CheckDefaultSetting turns on.
  EXPECT_EQ(Saved(), (std::map<int, int>{{9, 1 << 5},
                                         {10, 0b1101111101001},
                                         {11, 80 << 16 | 60 << 8 | 80},
                                         {12, 0},
                                         {13, 1 << 24 | 1},
                                         {14, 0}}));
  EXPECT_TRUE(SettingApi::GetOneGuajiSetting(HP_AUTO) && !SettingApi::GetOneGuajiSetting(MP_AUTO));

  SettingApi::ChangeSetting(WEAR_DRAGON_DRESS, true);
  // Option n is bit n - 1: the 31st gives 1 << 30, the sixth 1 << 5.
  EXPECT_EQ(Saved()[9], 1 << 30 | 1 << 5);
  // A second message is ignored, as the client's own numbers are newer.
  Store({{9, 0}});
  EXPECT_TRUE(SettingApi::GetOneSysSetting(SHIELD_OTHERS));
}

TEST_F(SettingTest, AnEntryHasOnePlaceOnTheSkillBar) {
  // Above level 1, so the client doesn't fill the bar by itself.
  Profession(GameEnum::ROLE_PROF_2, 100);
  Store({});
  EXPECT_EQ(Bar(), "0 0 0 0 0 0 0 0 0 ");
  SettingApi::SetOneShowSkill(3, SKILL, 8);
  // Item 8 isn't skill 8, so both can be on the bar. The large button then takes the skill from
  // place 3.
  SettingApi::SetOneShowSkill(4, ITEM, 8);
  SettingApi::SetOneShowSkill(0, SKILL, 8);
  EXPECT_EQ(Bar(), "8 0 0 0 8 0 0 0 0 ");
  EXPECT_EQ(Saved()[17], 2000008);
  SettingApi::SetOneShowSkill(3, SKILL, 8);
  EXPECT_EQ(Bar(), "8 0 0 8 8 0 0 0 0 ") << "the large button keeps its own";
  SettingApi::SetOneShowSkill(3, 0, 0);
  SettingApi::SetOneShowSkill(0, 0, 0);
  EXPECT_EQ(Bar(), "0 0 0 0 8 0 0 0 0 ");
}

TEST_F(SettingTest, NewSkillsTakeTheirDefaultPlaces) {
  // The tens don't count for the profession: 21 is still the first one.
  Profession(20 + GameEnum::ROLE_PROF_1, 100);
  // Slot 1 is place 2, so the skill that belongs there replaces this potion. The last skill below
  // has no default place and changes nothing.
  Store({{1, 1000681}});
  for (int skill :
       {SkillApi::SKILL_CHONGZHUANG, SkillApi::SKILL_BANYUE, SkillApi::SKILL_LIEHUO, SkillApi::SKILL_MOFADUN})
    SettingApi::SetDefaultKey(SKILL, skill);
  EXPECT_EQ(Bar(), "0 5 4 3 0 0 0 0 0 ");
}

// The settings may arrive before the role, which has no level then.
TEST_F(SettingTest, FillsTheSkillBarOfNewRoles) {
  // Level 0 makes OnRole return without using up its run, so the event below can still fill the
  // bar.
  Profession(0, 0);
  Store({});
  EXPECT_EQ(Bar(), "0 0 0 0 0 0 0 0 0 ");
  Profession(GameEnum::ROLE_PROF_3, 1);
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  // One skill at place 2, and the two items behind the four places for skills.
  EXPECT_EQ(Bar(), "0 0 11 0 0 681 1173 0 0 ");
}

TEST_F(SettingTest, TheFirstBarHoldsTheSkillsOfTheRole) {
  g.UseRealm(30, GameEnum::ROLE_PROF_3);
  g.Advance(1);
  // Filled by the local server. Place 5 keeps its potion and 7 stays empty, because put_skill
  // passed over the skills meant for them.
  EXPECT_EQ(Bar(), "0 13 11 14 16 681 1173 0 15 ");
}

TEST_F(SettingTest, KeepsTheOrderOfACombo) {
  g.Stub(SkillApi::GetConnectSkillSub, std::vector{48, 51});
  Profession(GameEnum::ROLE_PROF_1, 100);
  // 49 isn't among the two allowed skills, so the whole order is replaced.
  Store({{15, 49 << 24}});  // of another profession
  EXPECT_EQ(SettingApi::GetSkillConnectOrder(), (std::vector{48, 51}));
  SettingApi::SetSkillConnectOrder({51, 48});
  EXPECT_EQ(Saved()[15], 51 << 24 | 48 << 16);
}

TEST_F(SettingTest, PicksUpLootBySettings) {
  // The lowest byte chooses the second grade, 5. Slot 10 is absent, so the default options for
  // loot are on.
  Store({{13, 2}});  // equipment from level 5
  const struct {
    int item, type, level, cells;
    bool taken;
  } cases[] = {{65534, 0, 0, 0, true},  // money takes no room
               {681, ItemData::itPotion, 0, 1, true},
               {681, ItemData::itPotion, 0, 0, false},
               {101, ItemData::itWeapon, 4, 1, false},
               {101, ItemData::itWeapon, 5, 1, true},
               {3201, 0, 0, 1, true},  // a token of an event has no level
               {65521, 0, 0, 1, false}};
  for (auto [item, type, level, cells, taken] : cases)
    EXPECT_EQ(SettingApi::CheckPickFallItemSetting(item, type, level, cells), taken) << item << " " << level;
  SettingApi::ChangeGuaJiSetting(AUTO_PICKUP_COIN, false);
  EXPECT_FALSE(SettingApi::CheckPickFallItemSetting(65534, 0, 0, 1));
}

// Records the items that the protection uses. The stubs neither take from the bag nor heal, so the
// same state holds from check to check.
struct ProtectionTest : SettingTest {
  std::string used;
  std::map<int, int> bag{{681, 99}, {1172, 99}, {1173, 99}};
  bool is_safe = false;

  ProtectionTest() {
    g.Stub(BagApi::GetItemNumInBagById, [this](int item) { return bag[item]; });
    g.Stub(BagApi::UseItem, [this](int item) { used += std::to_string(item) + " "; });
    g.Stub(SceneApi::IsSafe, [this] { return is_safe; });
    Store({});
    // With 100 as the maximum, the HP given to UsedAt is also the percentage.
    g.Role(CREATURE_MAX_HP_L, 100);
    Object::Fire(LoginEventType::LOADING_COMPLETED);
  }
  std::string UsedAt(double hp, double seconds = 0.1) {
    g.Role(CREATURE_HP_L, hp);
    // Lets a check that was already due go by before recording starts. The time after it is just
    // longer than the interval of 1.6 seconds, so it holds at least one check.
    g.Advance(2);
    used.clear();
    g.Advance(1.6 + seconds);
    return used;
  }
};

TEST_F(ProtectionTest, HealsAndFleesBelowTheThresholds) {
  EXPECT_EQ(UsedAt(60), "");
  EXPECT_EQ(UsedAt(59), "681 ");
  SettingApi::ChangeGuaJiSetting(MP_AUTO, true);
  SettingApi::ChangeGuaJiSetting(HP_AUTO_RUN, true);
  // Below 80 but not below 60: the scrolls are used and the potion isn't.
  EXPECT_EQ(UsedAt(79), "1173 1172 ");
  EXPECT_EQ(UsedAt(59), "1173 1172 681 ");
  // A safe place rules out the scrolls, not the potion.
  is_safe = true;
  EXPECT_EQ(UsedAt(59), "681 ");
  EXPECT_EQ(UsedAt(0), "");
}

TEST_F(ProtectionTest, BuysMissingPotions) {
  int bought = 0;
  g.Stub(ShopApi::GetGoodsByItem, [](int item, int money) {
    const Value price = Value::List({{{"type", money}, {"count", 50}}});
    // Sold for one kind of money at 50, so the search has to go past the kinds without an offer.
    return money == tagAwardType::qatBindGold ? Value{{"id", 7}, {"item", item}, {"price", price}} : Value();
  });
  g.Stub(ShopApi::BuyItemFromStore, [&](int64_t goods, int) { bought += goods == 7; });
  bag[681] = 0;
  UsedAt(30, 10);
  EXPECT_EQ(bought, 0);
  EXPECT_EQ(g.Notices(), "回春丹已用完");
  // Exactly the price. The stub takes no money and adds no potion, so the checks go on buying one
  // at a time.
  g.Role(ACTOR_BIND_GOLD, 50);
  UsedAt(30, 10);
  EXPECT_GT(bought, 3);
}

TEST(Potion, TheServerExplainsARefusal) {
  Game g{{"BagCtrl", "ChatCtrl", "SettingCtrl"}};
  Player& player = g.UseRealm(13);
  for (int item : {265, 681, 682}) Give(player, {{"id", item}, {"count", 2}});
  g.Advance(1);
  auto use = [&](int item) {
    const int64_t had = g.Count(item);
    BagApi::UseItem(item);
    g.Advance(0.5);
    // How many were used up, followed by the notices shown.
    return std::to_string(had - g.Count(item)) + g.Notices();
  };
  EXPECT_EQ(use(681), "0生命已满，不必服用");
  // Low enough that full health is no longer the reason for a refusal; the role's level of 13
  // still bars item 682.
  player.SetAttr(CREATURE_HP_L, 1);
  g.Advance(5);
  EXPECT_EQ(use(682), "0需要达到60级才能使用");
  g.Advance(5);
  EXPECT_EQ(use(265), "0回城卷轴现在无法使用") << "the server has no effect for it";
  g.Advance(5);
  EXPECT_EQ(use(681), "1");
}

TEST(Potion, TheServerRefusesASecondOneWithinTheCooldown) {
  Game g{{"BagCtrl", "SettingCtrl"}};
  Player& player = g.UseRealm(60);
  for (int item : {681, 682}) Give(player, {{"id", item}, {"count", 5}});
  player.SetAttr(CREATURE_HP_L, 1);
  g.Advance(1);
  const int64_t had = g.Count(681) + g.Count(682);
  // Counts both kinds together, as the cooldown is shared between them.
  auto used = [&] { return had - g.Count(681) - g.Count(682); };
  // Built by hand, to ask for three potions in one request.
  CSUseItemReq three;
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->item_id == 681) three.series = item->series;
  three.num = 3;
  three.EncodeAndSend();
  g.Advance(0.3);
  EXPECT_EQ(used(), 0) << "several at once";
  // Three tries within a second: the first one works, and the other kind doesn't get round the
  // wait.
  for (int item : {681, 681, 682}) BagApi::UseItem(item), g.Advance(0.3);
  EXPECT_EQ(used(), 1);
  EXPECT_EQ(g.Notices(), "");
  g.Advance(0.5);
  BagApi::UseItem(682);
  g.Advance(0.3);
  EXPECT_EQ(used(), 2);
}

TEST_F(SettingTest, TheWindowChangesSettings) {
  g.Role(CREATURE_LEVEL, 20);
  Store({{9, 1 << 5}});
  // Counted after the defaults have been saved, so that the presses alone add to it.
  const int saves = g.SentCount(26, 30);
  g.Open("Setting#Assist");
  EXPECT_EQ(g.Text("labMusic") + g.Text("labVoice"), "20%80%");
  EXPECT_EQ(g.Text("phOptions").find("回收"), std::string::npos)
      << "that is a privilege, which the bag asks for";
  g.Press(g.Row("phOptions", 6));
  EXPECT_TRUE(SettingApi::GetOneSysSetting(SHIELD_MONSTER) && SettingApi::GetOneSysSetting(SHIELD_OTHERS));
  g.Press(g.Row("phOptions", 6));
  EXPECT_FALSE(SettingApi::GetOneSysSetting(SHIELD_MONSTER));

  g.Open("Setting#Protect");
  // The two presses are the two saves. Leaving the first page adds none, as its sliders weren't
  // moved.
  EXPECT_EQ(g.SentCount(26, 30), saves + 2);
  g.N("sliderHp").SetPercent(45);
  g.Advance(0.1);
  EXPECT_EQ(g.Text("labHp"), "45%");
  Feature::CloseViewByDef("Setting");
  // Closing saves the slider. Only the HP byte differs from the default 80, 60, 80.
  EXPECT_EQ(Saved()[11], 80 << 16 | 45 << 8 | 80);
}

TEST_F(SettingTest, OneChannelHasNoLoginButton) {
  // Set before the window opens, as the page compares the channel while it loads.
  Cfg("CLIENT_GAME_GLOBAL_CFG")["ID_TO_SPID"].Set(29, "alone");
  SPID = "alone";
  g.Open("Setting#Assist");
  EXPECT_FALSE(g.Visible("btnLogin"));
  EXPECT_TRUE(g.Visible("btnRole"));
}

}  // namespace
