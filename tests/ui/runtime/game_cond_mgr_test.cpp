/*
 * Tests the manager that evaluates named conditions, and the terms their rows are made of.
 * GetValue reads a condition directly, while a change reaches listeners as an event when time
 * passes, so the tests alternate between reads, Advance and what Hearer has noted. Holds asks a
 * single term, with g.Stub supplying the answers of the features behind it. Steps within a test
 * build on each other, since added rows and stubs stay in effect.
 */
#include "ui/runtime/game_cond_mgr.h"

#include "core/common_const.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/require.h"
#include "game/activity/api.h"
#include "game/cross_match/api.h"
#include "game/direct_purchase/api.h"
#include "game/exp_bottle/api.h"
#include "game/guild_war/api.h"
#include "game/pet/api.h"
#include "game/scene/api.h"
#include "tests/game.h"
#include "ui/runtime/cond_types.h"
#include "ui/runtime/other_data.h"

namespace {

constexpr const char* kPlain = "CondAward2";  // without terms of its own

// Notes changes of these conditions.
struct Hearer : Feature {
  explicit Hearer(std::vector<Name> ids) : ids(std::move(ids)) {}
  std::vector<Name> ids;
  std::string heard;
  void Init() override {
    Feature::Init();
    // Changes of other conditions are left out, since they may come in the same frames. The order
    // of the notes is the order of the events.
    Bind(OtherEventType::GAME_COND_CHANGE, [this](Name id, bool value) {
      if (std::ranges::find(ids, id) != ids.end()) heard += id.Str() + (value ? "+ " : "- ");
    });
  }
  std::string Heard() { return std::exchange(heard, ""); }
};

// Result of a term that only one condition has.
bool Holds(const char* type, const Value& argument) {
  // Terms in the table are called directly; the others are looked up by name in the manager, so a
  // Game must be running.
  const auto& types = CondTypes();
  auto found =
      std::find_if(types.begin(), types.end(), [&](const CondType& t) { return t.key == Name(type); });
  return found != types.end() ? found->holds(argument)
                              : GameCondMgr::Instance->GetGameCondHandler(type)(argument);
}

TEST(GameCondMgr, TellsOfAChangeOnce) {
  Game g;
  auto& conds = GameCondMgr::Instance;
  Own<Hearer> listener = New<Hearer>(std::vector<Name>{kPlain});
  EXPECT_TRUE(conds->GetValue(kPlain));
  // The value can be read at once, but its event waits for the next update.
  EXPECT_EQ(listener->Heard(), "");
  g.Advance(0.1);
  EXPECT_EQ(listener->Heard(), "CondAward2+ ");

  conds->AddCondType(kPlain, "RoleLevel", 101);
  g.Advance(0.8);
  EXPECT_EQ(listener->Heard(), "CondAward2- ");
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 101);
  // The new level counts for RoleLevel before any time passes; the listener still hears of it just
  // once.
  EXPECT_TRUE(conds->GetValue(kPlain));
  g.Advance(1);
  EXPECT_EQ(listener->Heard(), "CondAward2+ ");

  conds->AddCondType("CondId317", "RoleLevelRange", Value::List({100, 101}));
  EXPECT_TRUE(conds->GetValue("CondId317"));
  // Level 102 lies outside 100 to 101, yet the old result is kept until the delayed check has run.
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 102);
  EXPECT_TRUE(conds->GetValue("CondId317"));  // ranges are checked later
  g.Advance(0.8);
  EXPECT_FALSE(conds->GetValue("CondId317"));
}

TEST(GameCondMgr, ChecksConditionsThatIncludeAChangedOne) {
  Game g;
  auto& conds = GameCondMgr::Instance;
  g.Advance(1);  // all have been checked
  Own<Hearer> listener = New<Hearer>(std::vector<Name>{"CondId102", "CondId400"});
  EXPECT_FALSE(conds->GetValue("CondId400"));
  EXPECT_EQ(conds->GetDoneTip("CondId400"), "开服第7天开启跨服");
  // Only the day and the circle are changed here. Both conditions must follow from that, each with
  // one event, CondId102 first.
  g.Day(7);
  g.Role(OBJ_ATTR::ACTOR_CIRCLE, 1);
  g.Advance(2);
  EXPECT_EQ(listener->Heard(), "CondId102+ CondId400+ ");
}

TEST(GameCondMgr, CanBeOverruled) {
  Game g;
  auto& conds = GameCondMgr::Instance;
  g.Cond(kPlain, false);
  EXPECT_FALSE(conds->GetValue(kPlain));
  EXPECT_FALSE(conds->GetValue("CondId0"));
  EXPECT_EQ(g.Faults(), "[Error] there is no condition\tCondId0\n");
  conds->IgnoreCond = true;
  // IgnoreCond wins over a forced false and even over an id that does not exist.
  EXPECT_TRUE(conds->GetValue(kPlain) && conds->GetValue("CondId0"));
  conds->IgnoreCond = false;
  // An empty value lifts the forced one, so the row decides again.
  conds->SetForceValue(kPlain, {});
  EXPECT_TRUE(conds->GetValue(kPlain));
  IS_BAN_UI_SYSTEM = true;
  conds->CheckAllCond();
  EXPECT_FALSE(conds->GetValue(kPlain));
}

TEST(GameCondMgr, SurvivesARowThatIncludesItself) {
  Game g;
  auto& conds = GameCondMgr::Instance;
  // Evaluating this row leads back to the row itself. The manager has to stop there, give false
  // and record a fault.
  conds->AddCondType(kPlain, "Include", Value::List({kPlain}));
  EXPECT_FALSE(conds->GetValue(kPlain));
  EXPECT_NE(g.Faults().find("CondAward2 includes itself"), std::string::npos);
}

// A feature as the argument of a term, and a check that fails.
TEST(GameCondMgr, AsksFeatures) {
  struct Award : Feature, CondObject {
    int left = 1;
    bool CheckAwardToGet() override { return left > 0; }
  };
  Game g;
  auto& conds = GameCondMgr::Instance;
  Own<Award> award = New<Award>(), other = New<Award>();
  conds->AddCondType("CondAward1", "HasAwardToGet", Box(award));
  EXPECT_TRUE(conds->GetValue("CondAward1"));
  g.Advance(1);
  award->left = 0;
  // A check with an argument reaches only conditions that hold the same feature. Asked about
  // other, CondAward1 keeps its earlier true although award has nothing left.
  conds->CheckCondTypeValue("HasAwardToGet", Box(other), true);
  EXPECT_TRUE(conds->GetValue("CondAward1"));
  conds->CheckCondTypeValue("HasAwardToGet", Box(award), true);
  EXPECT_FALSE(conds->GetValue("CondAward1"));
  // The row outlives the feature it asks about, and checking it then must give false.
  award = nullptr;
  conds->CheckCondType("HasAwardToGet", true);
  EXPECT_FALSE(conds->GetValue("CondAward1"));

  // A check that throws counts as false, and its message lands among the faults.
  conds->ResgisterCheckFunc("Broken",
                            other->Tie([](const Value&) -> bool { throw ScriptError("broken check"); }));
  conds->AddCondType(kPlain, "Broken", true);
  EXPECT_FALSE(conds->GetValue(kPlain));
  EXPECT_NE(g.Faults().find("broken check"), std::string::npos);
}

TEST(CondTypes, AskTheRoleTheSceneAndTheFeatures) {
  Game g;
  const Value yes = true, no = false, list = Value::List({401, 7});
  EXPECT_FALSE(Holds("DirectPurchaseDone", yes) || Holds("DirectPurchaseDone", no));  // no provider
  g.Stub(DirectPurchase::IsDone, true);
  EXPECT_TRUE(Holds("DirectPurchaseDone", yes) && !Holds("DirectPurchaseDone", no));
  g.Stub(Pet::pet_level, 3);
  EXPECT_TRUE(Holds("PetReachLv", 3) && !Holds("PetReachLv", 4));
  g.Stub(Activity::GetSysActivityIsOpen, [](int id) { return id == 7; });
  EXPECT_TRUE(Holds("SysActivityOpen", 7) && !Holds("SysActivityOpen", 8));
  // One open activity is enough: 7 is open, 401 is not.
  EXPECT_TRUE(Holds("SysActivityOpenMult", list) && !Holds("SysActivityOpenMult", Value::List({8})));
  EXPECT_TRUE(Holds("HaveGuild", no) && !Holds("HaveGuild", yes));

  g.Stub(SceneApi::GetSceneId, 401);
  EXPECT_FALSE(Holds("SceneBanList", list) || Holds("SceneBanCrossList", yes));
  EXPECT_TRUE(Holds("SceneBanList", Value::NewTable()));
  g.Stub(SceneApi::GetSceneId, 470);
  EXPECT_FALSE(Holds("SceneBanCrossList", yes));
  g.Stub(SceneApi::GetSceneId, 1);
  EXPECT_TRUE(Holds("SceneBanCrossList", yes));

  g.Stub(ExpBottle::remindTime, 5);
  // While isOpen is not set, neither answer holds, so "no" is more than the opposite of "yes".
  EXPECT_FALSE(Holds("ExpBottleFinish", yes) || Holds("ExpBottleFinish", no));
  g.Stub(ExpBottle::isOpen, true);
  EXPECT_TRUE(Holds("ExpBottleFinish", no));

  SPID = "dev";
  OtherData::Instance->SetTotalChargedDiamond(100000);
  EXPECT_TRUE(Holds("ShowSuperVip", yes) && Holds("SPIDList", Value::List({"x", "dev"})));
  // Changing OR_SPID alone turns the term off; SPID and the charged diamonds stay as they were.
  OR_SPID = "nobody";
  EXPECT_FALSE(Holds("ShowSuperVip", yes));

  g.Stub(GuildWar::isOpen, true);
  auto icon = [](int count, int which) { return Holds("CrossMatchIconOpen", Value::List({count, which})); };
  // The first number is how many matches are open, the second which one. With the guild war alone,
  // {1, 3} holds while {1, 2} and {2, 0} fail; {0, 0} holds although one is open.
  EXPECT_TRUE(icon(1, 3) && !icon(1, 2) && !icon(2, 0) && icon(0, 0));
  g.Stub(CrossMatch::GetIsOpen1V1, true);
  // Two are open now, so asking for exactly one fails even for the guild war.
  EXPECT_TRUE(!icon(1, 3) && !icon(1, 1) && icon(2, 0));
}

}  // namespace
