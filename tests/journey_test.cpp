// One player's way through the game, by touches and keys alone, over real sockets.
#include "game/bag/bag_data.h"
#include "game/equip/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/map/map_loading.h"
#include "game/scene/scene.h"
#include "net/messages/system_7.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"
#include "ui/equip/equip_line.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/runtime/remind_manager.h"

namespace {

using enum OBJ_ATTR::Key;

struct JourneyTest : PlayedClient {
  void Play() {
    Enter();
    if (!HasFatalFailure()) WalkToTheValley();
    if (!HasFatalFailure()) Fight();
    if (!HasFatalFailure()) DieAndRevive();
    if (!HasFatalFailure()) LookAtTheRole();
    if (!HasFatalFailure()) UseTheLoot();
    if (!HasFatalFailure()) ComeBack();
    if (!HasFatalFailure()) FightABoss();
  }
  static inline int kills = 0;  // as the server counts them

  void Enter() {
    Type("AgentLogin", "edit_idinput_1", "一二三四五六七");  // 21 bytes
    Press("AgentLogin", "btnLogin");
    EXPECT_TRUE(Shows(L("Login.IdErro")));
    Type("AgentLogin", "edit_idinput_1", "一二三四五六ab");
    Key(SDLK_TAB);
    Key(SDLK_RETURN);

    PressRow("ServerList", "phServer", 3);
    Press("ServerList", "btnEnter");
    EXPECT_TRUE(Shows(L("Login.Defend")));
    Press("ServerList", "btnNotice");
    Press("Notice", "btnSure");
    PressRow("ServerList", "phServer", 1);
    Press("ServerList", "btnEnter");

    Type("RoleCreate", "editName", "听*客");
    Press("RoleCreate", "btnCreate");
    EXPECT_TRUE(Shows(L("Common.IllegalContent")));
    Type("RoleCreate", "editName", "听 雨 客");
    Press("RoleCreate", "btnCreate");
    ASSERT_TRUE(IsInScene("听雨客")) << logged;
    ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
    SysMsgCtrl::Instance->RollingEffect("欢迎来到落霞镇", 1);
    EXPECT_TRUE(Reads("欢迎来到落霞镇")) << "what waits for a scene waits for the next one";
    for (const char* window : {"AgentLogin", "ServerList", "RoleSelect", "RoleCreate"})
      EXPECT_FALSE(Feature::IsOpenByDef(window)) << window;
  }

  // Over the market place to the wall of the town hall, around it, and out of the town's gate.
  void WalkToTheValley() {
    constexpr Point kStick{155, 153}, kUp{155, 220};
    auto hold_up = [&](auto reached) {
      Finger(SDL_FINGERDOWN, kStick);
      Finger(SDL_FINGERMOTION, kUp);
      const bool there = Until(reached);
      Finger(SDL_FINGERUP, kUp);
      return there;
    };
    ASSERT_TRUE(Until([] { return Place() == "落霞镇 · 100,97"; })) << Place();
    step = 0.05;  // it is a long way
    ASSERT_TRUE(hold_up([] { return Place() == "落霞镇 · 100,102"; })) << Place();
    Wait(1);
    // Another role may stand where the player taps.
    ASSERT_TRUE(Until([&] {
      TouchGround({100, 108});
      Wait(5);
      return Place() == "落霞镇 · 100,108";
    })) << Place();
    ASSERT_TRUE(hold_up([] { return Place().starts_with("落霞山谷"); })) << Place();
    Wait(1);
  }

  // The first monster by hand, the others in auto-battle. Better equipment is put on from the popup, before its countdown ends.
  void Fight() {
    kills = 0;
    step = 0.1;
    Bag& bag = Server().Get<Bag>();
    ASSERT_TRUE(Until([&] {
      if (const SceneObj* monster = GuajiCtrl::Instance->SelectAtkTarget())
        TouchGround(monster->GetLogicPos());
      Wait(1);
      return kills > 0;
    })) << Place();
    const size_t had = bag.items.size();
    ASSERT_TRUE(Until([] { return Guaji::GetGuajiType() == GuajiType::None; })) << "that one is dead";
    Key(SDLK_z);
    const double power = Server().attrs[ACTOR_BATTLE_POWER];
    Press("NewEquipView", "btn_do");
    EXPECT_TRUE(Until([&] { return Server().attrs[ACTOR_BATTLE_POWER] > power; }));
    ASSERT_TRUE(Until([&] { return kills > 10 && bag.items.size() > had; })) << kills;
  }
  // An item of the bag that is better than the worn piece.
  static ItemPtr FindBetter() {
    for (const ItemPtr& item : BagData::Instance->GetItemDataList())
      if (EquipLine* line = EquipLine::Of(item); line && ItemKinds::IsBaseEquipType(item->type))
        if (const auto slot = line->Better(item); slot && line->GetWorn(*slot)) return item;
    return nullptr;
  }

  void DieAndRevive() {
    ASSERT_TRUE(Until([&] {
      if (Server().attrs[CREATURE_HP_L] > 1) Server().SetAttr(CREATURE_HP_L, 1);
      return bool(Find("Fuhuo", "btn_fuhuodian"));
    }));
    Press("Fuhuo", "btn_fuhuodian");
    ASSERT_TRUE(Until([&] { return Server().attrs[CREATURE_HP_L] > 0 && Place().starts_with("落霞镇"); }))
        << Place();
    EXPECT_TRUE(Until([] { return !Feature::IsOpenByDef("Fuhuo"); }));
  }

  void LookAtTheRole() {
    // The card of the first new piece opens a window if that is special equipment, such as a saddle.
    if (const Node close = BaseView::FindClose(); close && Touched(close)) Touch(Middle(close));
    PressIcon("Role");
    const auto& attrs = Server().attrs;
    EXPECT_TRUE(Until([&] {  // gains of the fight may arrive late
      return Shows(Format(
          "%s-%s", {attrs.at(CREATURE_PHYSICAL_DEFENCE_MIN), attrs.at(CREATURE_PHYSICAL_DEFENCE_MAX)}));
    }));
    Feature::CloseViewByDef("Role");
    EXPECT_TRUE(Until([] { return !Feature::IsOpenByDef("Role"); }));
  }

  // Drinks a potion, compares better armour with the worn piece and puts it on, and melts the rest.
  void UseTheLoot() {
    auto count = [this](int item_id) { return Count(Server(), {{"id", item_id}}); };
    PressIcon("Bag");
    constexpr int kPotion = 268;
    Give(Server(), {{"id", kPotion}, {"count", 5}});  // all may have been drunk in the fight
    const int64_t potions = count(kPotion);
    PressItem("Bag#Bag", kPotion);
    Press("ItemTip", "btnDo");
    EXPECT_TRUE(Until([=] { return count(kPotion) == potions - 1; }));

    constexpr int kBronzeHelmet = 111;  // the bag has had better ones since the beginning
    Server().Get<Worn>().items[2 * ItemKinds::itHelmet] = MakeItem(Server(), kBronzeHelmet);
    CSGetOwnEquipInfo().EncodeAndSend();
    ASSERT_TRUE(Until([] {
      const ItemPtr worn = EquipApi::GetEquipDataBySolt(EquipApi::GetEquipSlotByType(ItemKinds::itHelmet, 0));
      return worn && worn->item_id == kBronzeHelmet && FindBetter();
    }));
    const ItemPtr better = FindBetter();
    const int worse = EquipLine::Of(better)->GetWorn(*EquipLine::Of(better)->Better(better))->item_id;
    PressItem("Bag#Bag", better->item_id);
    EXPECT_TRUE(Until([=] {
      return Find("CompareEquipTip", "labName").GetText() == ItemData::GetItemConfig(worse)->name;
    }));
    Press("EquipTip", "btnDo");
    EXPECT_TRUE(Until([=] { return count(worse) > 0; }));

    PressTab("Bag#Recycle");
    Press("Bag#Recycle", "btnDo");
    EXPECT_TRUE(Until([=] { return count(worse) == 0; }));
    Feature::CloseViewByDef("Bag");
  }

  // Loses the link there, too: the panel with the exit button must be back. While the boss is dead, the player asks to be told of its
  // respawn.
  void FightABoss() {
    const std::string place = SceneApi::GetSceneName();
    step = 0.02;
    Calendar().SetMergedDays(20);  // in the first days bosses respawn sooner
    OpenCircles();
    Press("Boss#CircleBoss", "btnEnter");
    Arrive();
    Guaji::TurnOff();  // else it attacks the boss by itself
    Wait(1);
    ComeBack();
    Arrive();
    FightThere();
    EXPECT_TRUE(Until([] {
      const Node time = Entry("BossCircleFB", "phList", 1, "labTime");
      return time && time.GetText().starts_with("00:00:");
    }));
    LeaveTheBoss(place);

    OpenCircles();
    EXPECT_TRUE(Until([] { return !Find("Boss#CircleBoss", "labTime").GetText().empty(); }));
    Press("Boss#CircleBoss", "btnEnter");
    EXPECT_TRUE(Reads(L("Boss.Tip9")));
    if (!Find("Boss#CircleBoss", "checkRemind").As<XCheckBox>()->isSelected())
      Press("Boss#CircleBoss", "checkRemind");
    Feature::CloseViewByDef("Boss");
    EXPECT_TRUE(Until([] { return RemindManager::Instance->GetRemind("BossCircle") > 0; }));

    const int64_t tickets = Has(kTicket), had = CountAll();
    OpenCircles();
    Press("Boss#CircleBoss", "btnEnter");
    Arrive();
    FightThere();
    EXPECT_EQ(Has(kTicket), tickets - 2);  // the third layer takes so many
    EXPECT_TRUE(Until([=, this] { return CountAll() > had; })) << "nobody takes what it leaves";
    LeaveTheBoss(place);
  }
  static constexpr int kTicket = 2851;
  void OpenCircles() {
    PressIcon("Boss");
    PressTab("Boss#CircleBoss");
  }
  void Arrive() {
    ASSERT_TRUE(Until([] { return Place().starts_with("转生秘境"); })) << Place();
    ASSERT_TRUE(Until([] { return !MapLoading::Instance->IsOpen(); }));
    Wait(1);
  }
  void FightThere() {
    for (auto key : {CREATURE_MAX_HP_L, CREATURE_HP_L}) Server().SetAttr(key, 1e8);  // so that the role wins
    kills = 0;
    PressRow("BossCircleFB", "phList", 1);
    ASSERT_TRUE(Until([] { return kills > 0; })) << Place();
  }
  void LeaveTheBoss(const std::string& place) {
    Press("BossCircleFB", "btnExit");
    PressShown("btn_OK");
    EXPECT_TRUE(Until([=] { return Place().starts_with(place); })) << Place();
    Guaji::TurnOff();  // else auto-quest sets out
  }
};

const WorldEvents news = WorldEvents().Killed([](Player&, Kill&) { ++JourneyTest::kills; });

TEST_F(JourneyTest, LeadsFromTheAccountThroughFightsAndBackThroughACutConnection) { Play(); }

}  // namespace
