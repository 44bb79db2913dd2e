/*
 * Checks learnt skills, the skill bar and the reaction to blows, on the client and against the
 * local server. SkillTest feeds hand-made server messages to SkillData and reads the answers,
 * while tests that call UseRealm let the local server do the casting and upgrading. BarTest
 * replaces the settings with a map and drags through the touch router, and StruckTest puts
 * monsters and roles into a scene and sends their blows. Game time moves only as a test advances
 * it, so the order of messages and Advance calls is part of what is checked.
 */
#include "engine/scene/touch.h"
#include "game/ancient_holy/api.h"
#include "game/fight/api.h"
#include "game/mainui/api.h"
#include "game/popup/api.h"
#include "game/samsara/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/skill/skill_cc.h"
#include "game/skill/skill_data.h"
#include "game/wing/api.h"
#include "game/yuanshen/api.h"
#include "net/messages/system_26.h"
#include "realm/bag.h"
#include "realm/skills.h"
#include "realm/world.h"
#include "tests/scene_game.h"

using enum OBJ_ATTR::Key;

namespace {

struct SkillTest : testing::Test {
  // Must stay before data: members are initialised in order, and data dereferences
  // SkillData::Instance, which has to be there by then.
  Game g{{"BagCtrl", "SkillCtrl"}};
  SkillData& data = *SkillData::Instance;

  // Sends the list of learnt skills.
  void Learnt(std::initializer_list<std::pair<int, int>> levels, int exp = 0) {
    // One message carries the whole list, and each skill in it gets the same exp.
    SCSkillListInfoAck list;
    for (const auto& [id, level] : levels) {
      auto& skill = list.skill_list.emplace_back();
      skill.skill_id = id;
      skill.skill_level = level;
      skill.skill_exp = exp;
    }
    g.Recv(list);
  }
};

TEST_F(SkillTest, CoolsDown) {
  g.Role(CREATURE_MP, 1000);
  Learnt({{2, 1}, {4, 1}, {48, 1}});
  data.OnUseSkill(4);
  EXPECT_FALSE(data.CanUseSkill(2, false).can);  // global cooldown
  // With true as second argument the shared cooldown is ignored, but a skill's own cooldown still
  // counts, so skill 4 is refused below.
  EXPECT_TRUE(data.CanUseSkill(2, true).can);
  EXPECT_FALSE(data.CanUseSkill(4, true).can);
  g.Advance(0.6);
  EXPECT_TRUE(data.CanUseSkill(2, false).can);
  // Skill 4 cools down for 8 s, of which 0.6 s have passed.
  EXPECT_NEAR(data.GetSkillCD(4) - NOW_TIME, 7.4, 0.05);

  // The combo has the cooldown of the skill that is cast for it.
  EXPECT_TRUE(data.CanUseSkill(9000, false).can);
  // The value counts in ten-thousandths and divides the cooldown by 1 + 0.3333. 12 s become
  // 9.000225 s, which is rounded up to the next millisecond.
  g.Role(ACTOR_CONNECT_CD_VALUE, 3333);
  data.OnUseSkill(48);
  EXPECT_NEAR(data.GetSkillCD(9000) - NOW_TIME, 9.001, 1e-6);  // 12 s / 1.3333, in whole milliseconds
  EXPECT_NE(data.CanUseConnectSkill().why, "");
  // This message from the server ends the cooldown of the combo at once, without any time passing.
  g.Recv(ProtocolIDConst::Skill, 28);
  EXPECT_TRUE(data.CanUseConnectSkill().can);
}

TEST_F(SkillTest, AsksForManaAndReach) {
  g.Role(ACTOR_PROF, 21);  // a warrior of a higher rank
  Learnt({{2, 1}, {4, 1}});
  EXPECT_EQ(data.GetSkillDisConds(4).rect_range, 1);
  EXPECT_EQ(data.GetSkillDisConds(2).eight_dir_line_range, 2);
  // A skill that isn't learnt is refused without a reason to show, whereas missing mana gives one.
  EXPECT_FALSE(data.CanUseSkill(3, true).can);  // not learnt
  EXPECT_EQ(data.CanUseSkill(3, true).why, "");
  // One short of the 30 mana that skill 4 costs, yet enough for skill 2.
  g.Role(CREATURE_MP, 29);
  EXPECT_TRUE(data.CanUseSkill(2, true).can);
  EXPECT_NE(data.CanUseSkill(4, true).why, "");
}

TEST_F(SkillTest, AnnouncesNewSkillsAndPutsThemOnTheBar) {
  std::string shown, bar;
  g.Stub(PopupApi::ShowNewSkill, [&](int skill) { shown += std::to_string(skill) + " "; });
  // Only records the call. The stub below goes on reporting the places from 3 on as empty, so
  // place 8 is chosen for both skills.
  g.Stub(SettingApi::SetOneShowSkill,
         [&](int place, int, int id) { bar += std::to_string(place) + ":" + std::to_string(id) + " "; });
  g.Stub(SettingApi::GetOneShowSkill, [](int place) {
    return place < 3 ? Value{{"type", 1}, {"id", 9}} : Value();
  });
  Learnt({{2, 1}});
  EXPECT_EQ(shown, "");  // learnt before the login
  // Skill 2 is known from the first list and isn't announced again. Skill 48 is announced under
  // the combo's id, 9000.
  Learnt({{2, 1}, {1, 1}, {4, 1}, {17, 1}, {48, 1}});
  EXPECT_EQ(shown, "1 4 9000 ");
  EXPECT_EQ(bar, "8:4 8:9000 ");  // the first is passive, and a strike has no button
}

// Uses the real settings, so that a skill placed later could push out an earlier one. The last id
// of each list is the skill behind the combo.
TEST(SkillBar, KeepsAllSkillsInWhateverOrderTheyAreLearnt) {
  Game g{{"BagCtrl", "SettingCtrl", "SkillCtrl"}};
  g.Recv(SCGameSetData());
  SkillData& data = *SkillData::Instance;
  data.SetSkillList({});  // the first list isn't announced
  const std::vector<int> lists[] = {{2, 3, 4, 5, 48}, {6, 7, 8, 9, 10, 49}, {11, 12, 13, 14, 15, 16, 50}};
  for (int prof = 1; prof <= 3; ++prof) {
    g.Role(ACTOR_PROF, prof);
    std::vector<int> order = lists[prof - 1];
    // Tries each rotation of the list, then each rotation of its reverse. Five skills give 10
    // orders, the seven of the third list 14.
    for (size_t turn = 0; turn < 2 * order.size(); ++turn) {
      // Empties the bar and the default key for items, so that no order profits from the places
      // filled by the one before.
      for (int place = 1; place <= SkillApi::SKILL_BAR_COUNT; ++place)
        SettingApi::SetOneShowSkill(place, 0, 0);
      SettingApi::SetDefaultKey(SKILL_BAR_TYPE::ITEM, 0);
      for (int skill : order) {
        // Has to be forgotten first, or from the second turn on the skill would be known already
        // and not be treated as new.
        data.RemoveSkill(skill);
        SkillData::Skill learnt;
        learnt.skill_id = skill;
        learnt.skill_level = 1;
        data.SetSkillList({learnt});
      }
      // Only presence counts here, not the place. The skills from 48 on are looked up under the id
      // of the combo.
      std::set<int64_t> bar;
      for (int place = 1; place <= SkillApi::SKILL_BAR_COUNT; ++place)
        bar.insert(SettingApi::GetOneShowSkill(place)["id"].Int());
      for (int skill : order)
        EXPECT_TRUE(bar.contains(skill < 48 ? skill : SkillData::GetMainRoleExtSkillId()))
            << skill << " in " << testing::PrintToString(order);
      std::ranges::rotate(order, order.begin() + 1);
      // After as many rotations as there are skills the order is back at its start, so this
      // reverses the original list.
      if (turn + 1 == order.size()) std::ranges::reverse(order);
    }
  }
}

TEST_F(SkillTest, RisesToAGodSkill) {
  // Level 31 is the last one before the breakthrough, whose price for skill 4 includes an item.
  Learnt({{4, 31}, {17, 31}}, 1000);
  EXPECT_EQ(data.GetSkillNeedExp(4).item_id, 11162);
  EXPECT_FALSE(data.GetSkillNeedExp(17));  // a strike never does
  g.Open("Skill#Skill");
  g.Click(g.Row("phList", 4));
  EXPECT_EQ(g.Text("btnDo"), "突 破");
  SCUpSkillResult up;
  up.skill_id = 4;
  up.skill_level = 32;
  // The title and the button follow the server's result; the test never presses the button itself.
  g.Recv(up);
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labTitle"), "神·烈火刀法 Lv.32");
  EXPECT_EQ(g.Text("btnDo"), "升 级");
  // Closing the condition takes away the next upgrade, even for a skill that is a god skill
  // already.
  g.Cond("CondId407", false);  // god skills aren't open yet
  EXPECT_FALSE(data.GetSkillNeedExp(4));
}

TEST_F(SkillTest, RisesWithPracticeAtTheRealm) {
  Player& player = g.UseRealm();
  g.Advance(1);
  EXPECT_TRUE(data.GetIsLearnConnectSkill());
  const double hp = player.attrs[CREATURE_MAX_HP_L], mp = player.attrs[CREATURE_MP];
  ASSERT_TRUE(Cast(player, 4));
  EXPECT_EQ(player.attrs[CREATURE_MP], mp - 30);
  EXPECT_FALSE(Cast(player, 4));  // it cools down
  // Passive skills and single strikes can't be cast on request.
  EXPECT_FALSE(Cast(player, 1) || Cast(player, 17));
  // Set after the first cast, so only the second one adds to it: 200 + 1 = 201. The 8 s let the
  // cooldown at the local server run out.
  player.Get<Skills>().all[4].exp = 200;
  player.Update(8);
  ASSERT_TRUE(Cast(player, 4));
  g.Open("Skill#Skill");
  EXPECT_EQ(g.Text("richNeed"), "熟练度 201/10");
  // Four upgrades, from level 1 to 5, use up 10 + 20 + 30 + 40 = 100 practice and leave 101.
  for (int level = 2; level <= 5; ++level) g.Press("btnDo");
  EXPECT_EQ(g.Text("labTitle"), "烈火刀法 Lv.5");
  EXPECT_EQ(data.GetSkill(4)->skill_exp, 201 - 10 - 20 - 30 - 40);
  const int64_t pages = Count(player, {{"id", 11161}});
  // The step beyond level 5 takes one item 11161.
  g.Press("btnDo");
  EXPECT_EQ(Count(player, {{"id", 11161}}), pages - 1);

  g.Press(g.Row("phAttrList", 1)["btnActive"]);
  EXPECT_TRUE(data.IsAttrActive(4, 1));
  // hp was read before the upgrades, so this would also notice if they changed the maximum health.
  EXPECT_EQ(player.attrs[CREATURE_MAX_HP_L], hp + 900);
  EXPECT_TRUE(g.Row("phAttrList", 1)["imgActive"].IsVisible());
}

TEST_F(SkillTest, GodSkillsComeOneAfterAnother) {
  std::string news;
  g.Stub(PopupApi::DelayShowSpecial, [&](const std::string& key) { news += key; });
  Player& player = g.UseRealm(59);
  g.Advance(1);
  // Two level-ups, but one announcement: the news is collected in a string, where a second one
  // would show.
  for (int level : {60, 61}) {
    player.SetAttr(CREATURE_LEVEL, level);
    g.Advance(1);
  }
  EXPECT_EQ(news, "GodSkill");
  int spirit = 0;
  g.Stub(AncientHoly::GetSuitLv, 9);
  // Reads the local variable at each call, so the test can meet this last condition later on.
  g.Stub(YuanShen::GetShowStage, [&] { return spirit; });
  g.Stub(YuanShen::GetStageName, [](int stage) { return std::to_string(stage) + "阶"; });
  g.Stub(SamsaraApi::GetReachCount, 6);
  g.Stub(WingApi::GetCurrBreakTimes, 9);
  g.Open("Skill#God");
  EXPECT_FALSE(g.Enabled("btnDo"));
  // No event tells of this change, so the page finds it only when it polls.
  spirit = 9;
  g.Advance(2.5);  // until the page polls
  EXPECT_TRUE(g.RedDot("btnDo"));
  const int64_t before = Count(player, {{"id", 11162}});
  g.Press("btnDo");
  // Claiming the first god skill brings five of the item needed for breakthroughs.
  EXPECT_EQ(Count(player, {{"id", 11162}}), before + 5);
  g.Click(g.Row("phTabs", 3));
  EXPECT_FALSE(g.Enabled("btnDo"));
  EXPECT_TRUE(g.Visible("labLocked"));
  g.Advance(1);
  EXPECT_EQ(g.Remind("SkillGod"), 1);  // the second can be claimed
  g.Click(g.Row("phTabs", 1));
  EXPECT_TRUE(g.Visible("imgGot"));
}

// From the button to the cooldown. The local server casts the strikes of the combo, which gain practice.
TEST(Combo, IsCastByItsButton) {
  Game g{{"GameMapHelper", "MapLoading", "FightCtrl", "GuajiCtrl", "Scene", "SkillCtrl"}};
  Player& player = g.UseRealm();
  Transfer(player, {2, {98, 24}});
  g.Advance(1);
  Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 9000, 0, 0);
  const SkillData& data = *SkillData::Instance;
  // Waits at most 10 s for the cast, in steps of 0.1 s. The loop can therefore notice the cooldown
  // slightly late, which the tolerance below allows for.
  for (int i = 0; i < 100 && !data.GetSkillCD(9000); ++i) g.Advance(0.1);
  EXPECT_NEAR(data.GetSkillCD(9000) - NOW_TIME, 12, 0.2);
  EXPECT_EQ(data.GetSkill(17)->skill_exp, 1);
}

// The stubbed settings have each thing at most once on the bar.
struct BarTest : SkillTest {
  // Skill id by place. 0 means empty, and operator[] adds that for places not yet used.
  std::map<int, int> bar;
  BarTest() {
    g.Stub(SettingApi::GetOneShowSkill, [this](int place) {
      return bar[place] ? Value{{"type", SKILL_BAR_TYPE::SKILL}, {"id", bar[place]}} : Value();
    });
    g.Stub(SettingApi::SetOneShowSkill, [this](int place, int, int id) {
      // The old place is cleared before the new one is written; the other way round, the loop
      // would wipe out the new entry too.
      for (auto& [other, there] : bar)
        if (there == id) there = 0;
      bar[place] = id;
      // Tells listeners of the change, as they can't see that the map was altered.
      Object::Fire(SettingEventType::SKILL_BAR_CHANGE);
    });
  }
  // Plays a whole touch from the middle of the node to a point on the screen, then gives the
  // window half a second to react.
  void Drag(Node from, Point to) {
    auto& router = Engine::Get<TouchRouter>();
    router.Handle(XuiTouchEventType::Began, 0, Middle(from));
    router.Handle(XuiTouchEventType::Moved, 0, to);
    router.Handle(XuiTouchEventType::Ended, 0, to);
    g.Advance(0.5);
  }
  static Point Middle(Node node) {
    const Size size = node.GetContentSize();
    return node.As()->convertToWorldSpace({size.width / 2, size.height / 2});
  }
  // Lists the first four places only, which is all the drag test uses.
  std::string Bar() {
    std::string all;
    for (int place = 1; place <= 4; ++place) all += std::to_string(bar[place]) + " ";
    return all;
  }
};

TEST_F(BarTest, ThingsAreDraggedFromPlaceToPlace) {
  Learnt({{2, 1}, {3, 1}, {4, 1}});
  bar = {{1, 2}, {2, 4}};
  g.Open("Skill#SkillSet");
  g.Advance(0.5);
  const Node first = g.N("phPos1"), second = g.N("phPos2"), third = g.N("phPos3");
  // Onto a filled place: the two skills change places. Onto an empty one, as next, the skill just
  // moves.
  Drag(first, Middle(second));
  EXPECT_EQ(Bar(), "4 2 0 0 ");
  Drag(first, Middle(third));
  EXPECT_EQ(Bar(), "0 2 4 0 ");
  // The second entry of the list is skill 3. It replaces skill 2, which leaves the bar because the
  // dragged icon has no place to give in exchange.
  Drag(g.Row("phSkills", 2)["imgIcon"], Middle(second));
  EXPECT_EQ(Bar(), "0 3 4 0 ");
  Drag(third, Middle(third) + Point{10, 0});  // a slip of the finger
  EXPECT_EQ(Bar(), "0 3 4 0 ");
  // Dropped far from the places, the skill is taken off the bar.
  Drag(third, {5, 5});
  EXPECT_EQ(Bar(), "0 3 0 0 ");
  g.Press("btnReset");
  EXPECT_EQ(Bar(), "0 0 0 0 ");
}

// --- attacks in the scene ---

struct StruckTest : SceneGame {
  // Owns the controller, so skill messages are handled for as long as the test lives.
  const ::Own<Object> skills = Module::Find("SkillCtrl")();
  void Struck(int64_t by, int damage) {
    SCBeAttacked hit;
    // In this message target_id carries the attacker, not the one who is hit.
    hit.target_id = by;
    hit.value = damage;
    hit.needFly = true;
    g.Recv(hit);
  }
};

TEST_F(StruckTest, RemembersAnAttackerForTwoSeconds) {
  int64_t hurt = 0;
  // Adds up only the damage to the player's own role.
  g.Stub(FightApi::OnChangeHp, [&](float, float, int64_t value, int, bool own) { hurt += own ? value : 0; });
  g.Stub(SettingApi::GetOneGuajiSetting,
         [](GUAJI_SETTING_TYPE type) { return type == GUAJI_SETTING_TYPE::AUTO_ATTACT_BACK; });
  AddMonster(7, {101, 80});
  g.Advance(0.1);
  Struck(7, 30);
  EXPECT_EQ(hurt, 30);
  EXPECT_EQ(GuajiCtrl::Instance->GetTargetObj(), scene.GetObjectByObjId(7));
  int selected = 0;
  auto handle = scene.Bind(ObjectEventType::BE_SELECT, [&](SceneObj*) { ++selected; });
  // The same attacker again: the selection is announced once more although the target doesn't
  // change.
  Struck(7, 30);
  EXPECT_EQ(selected, 1) << "it is the target already, but the role doesn't strike back yet";
  scene.UnBind(handle);
  // Counted from the second blow: 1.9 s later the attacker is still remembered, 2.1 s later it is
  // forgotten.
  g.Advance(1.9);
  EXPECT_TRUE(SkillApi::GetIsAttackMeNow(7));
  g.Advance(0.2);
  EXPECT_FALSE(SkillApi::GetIsAttackMeNow(7));
}

TEST_F(StruckTest, StrikesBackAsTheSettingSays) {
  bool strikes_back = false;
  g.Stub(SettingApi::GetOneGuajiSetting, [&](GUAJI_SETTING_TYPE type) {
    return type == GUAJI_SETTING_TYPE::AUTO_ATTACT_BACK && strikes_back;
  });
  AddMonster(7, {101, 80});
  g.Advance(10);
  Struck(7, 30);
  // With the setting off, a blow leaves the role passive; the same blow with it on starts the
  // half-automatic fight.
  EXPECT_TRUE(GuajiCtrl::Instance->IsNotInAuto());
  strikes_back = true;
  Struck(7, 30);
  EXPECT_TRUE(GuajiCtrl::Instance->IsInHalfAuto());
}

TEST_F(StruckTest, DoesNotStrikeBackWhileDigging) {
  // Answers true for each setting, so only the digging can keep the role from striking back.
  g.Stub(SettingApi::GetOneGuajiSetting, true);
  AddMonster(7, {101, 80});
  // The state is a set of bits, one for each EntityState.
  g.Role(CREATURE_STATE, 1 << int(EntityState::StateDig));
  g.Advance(0.1);
  Struck(7, 30);
  EXPECT_FALSE(GuajiCtrl::Instance->GetTargetObj());
}

// The edges of the screen glow red, for as long as other players strike and a little longer.
TEST_F(StruckTest, TheScreenGlowsWhileAnotherPlayerStrikes) {
  // Looks for a visible, reddish child of the UI node that covers at least the whole screen.
  auto glows = [] {
    for (const Ref<XNode>& node : RenderUnit::Instance->GetUiNode()->getChildren()) {
      const Color3B color = node->getColor();
      if (node->isVisible() && color.r > 200 && color.g < 100 && color.b < 100 &&
          node->getContentSize().width >= GlobalData::screen_w &&
          node->getContentSize().height >= GlobalData::screen_h)
        return true;
    }
    return false;
  };
  AddMonster(7, {101, 80});
  AddRole(8, {99, 80});
  g.Advance(0.1);
  Struck(7, 30);
  EXPECT_FALSE(glows()) << "monsters do that all the time";
  Struck(8, 30);
  g.Advance(2);
  EXPECT_TRUE(glows());
  // Prolongs the glow: 4 s after the first blow it is still there, but 4 s after this one it is
  // gone.
  Struck(8, 30);
  g.Advance(2);
  EXPECT_TRUE(glows());
  g.Advance(2);
  EXPECT_FALSE(glows());
}

TEST_F(StruckTest, GatheringEndsWithItsTarget) {
  std::string shown;
  auto handle = scene.Bind(OtherEventType::MAINUI_SHOW_CD,
                           [&](double seconds) { shown += Value(seconds).Str() + " "; });
  Object::Fire(ObjectEventType::BE_SELECT, &AddMonster(7, {101, 80}), "select");
  // Direction 2 and a duration of 2500 ms, which is shown as 2.5 seconds.
  g.Recv(ProtocolIDConst::Skill, 14, UChar(2), Int(2500));
  EXPECT_EQ(Own().GetDirNumber(), 2);
  // Object 8 isn't the target, so nothing ends. The first call for 7 shows 0, and the second finds
  // nothing left to end.
  SkillApi::CheckCollectObj(8);
  SkillApi::CheckCollectObj(7);
  SkillApi::CheckCollectObj(7);
  EXPECT_EQ(shown, "2.5 0 ");
  scene.UnBind(handle);
}

}  // namespace
