/*
 * Feeds server messages to the controller and checks what comes of them: stored server data,
 * events, windows, and the dialog of an NPC. Conditions on the calendar are asked through
 * HoldsNow, after g.Day has set the day since opening, the day since the merge and the number of
 * merges. In the other direction, a rename request is compared with the body that was sent.
 * Several tests reuse one Game for a row of messages, so each message meets the state left by the
 * one before.
 */
#include "ui/runtime/other_ctrl.h"

#include "core/global_events.h"
#include "core/process.h"
#include "game/role/api.h"
#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace {

bool HoldsNow(const char* type, const Value& argument) {
  return GameCondMgr::Instance->GetGameCondHandler(type)(argument);
}

TEST(OtherCtrl, KnowsTheServersAge) {
  Game g;
  Own<Feature> listener = New<Feature>();
  std::string heard;
  // One listener hears all four events. The handler copies event, because the loop variable is
  // gone when a message arrives, and substr(15) cuts the prefix "OtherEventType." from its name.
  for (const auto& event : {OtherEventType::OPEN_DAY_CHANGE, OtherEventType::COMBINED_DAY_CHANGE,
                            OtherEventType::COMBINED_COUNT_CHANGE, OtherEventType::CROSS_DAY_CHANGE})
    listener->Bind(
        event, [&, event](int value) { heard += event.name.Str().substr(15) + std::to_string(value) + " "; });
  g.Recv(26, 28, Int(12), Int(4), UInt(0), UInt(100000));
  EXPECT_FALSE(OtherData::Instance->IsCombindServer());
  // Only the merge count differs from the message before, so the two days are not told again.
  g.Recv(26, 28, Int(12), Int(4), UInt(1), UInt(100000));
  EXPECT_TRUE(OtherData::Instance->IsCombindServer());
  // Both 9 and 2 are told through CROSS_DAY_CHANGE, the day first and then the count.
  g.Recv(ProtocolIDConst::Dream, 23, UShort(1), UShort(9), UChar(2), UInt(5));
  EXPECT_EQ(
      heard,
      "OPEN_DAY_CHANGE12 COMBINED_DAY_CHANGE4 COMBINED_COUNT_CHANGE1 CROSS_DAY_CHANGE9 CROSS_DAY_CHANGE2 ");
  IS_ON_CROSSSERVER = true;
  // On a cross server this message must not replace the count, so 2 stays instead of 3.
  g.Recv(ProtocolIDConst::Dream, 23, UShort(1), UShort(9), UChar(3), UInt(5));
  EXPECT_EQ(OtherData::Instance->GetCrossCount(), 2);
}

TEST(OtherData, AnswersConditionsOnTheCalendar) {
  Game g;
  struct Case {
    const char* type;
    std::initializer_list<Value> argument;
    std::array<bool, 4> holds;  // never merged; merged once, day 4 and day 6; merged twice, day 1
  };
  // Ranges include both ends. A third number in CombineOnceDayRange, or a second in
  // CombineDayBefore, names the merge that is meant, the first by default. Once a later merge has
  // come, CombineOnceDayRange holds on whatever day: {3, 5} passes on day 1 of the second merge.
  // CombineDayBefore then fails, and its day is exclusive: {1, 2} holds until the second merge and
  // fails on its day 1.
  const Case cases[] = {
      {"CombineDayRange", {3, 5}, {false, true, false, false}},
      {"CombineOpenDayRange", {3, 5}, {true, true, false, false}},
      {"CombineCountRange", {1, 1}, {false, true, true, false}},
      {"CombineOnceDayRange", {3, 5}, {false, true, false, true}},
      {"CombineOnceDayRange", {1, 5, 2}, {false, false, false, true}},
      {"CombineDayBefore", {5}, {true, true, false, false}},
      {"CombineDayBefore", {1, 2}, {true, true, true, false}},
      {"OpenServerRange", {1, 20}, {true, true, true, true}},
  };
  const std::pair<int, int> merged[] = {{0, 0}, {4, 1}, {6, 1}, {1, 2}};
  for (int i = 0; i < 4; ++i) {
    g.Day(20, merged[i].first, merged[i].second);
    for (const Case& c : cases)
      EXPECT_EQ(HoldsNow(c.type, Value::List(c.argument)), c.holds[size_t(i)]) << c.type << " " << i;
  }
  EXPECT_TRUE(HoldsNow("OpenServerDay", 20) && !HoldsNow("OpenServerDay", 21));

  auto& data = OtherData::Instance;  // merged twice, day 1
  // The second merge is past the first, so even day 9 of the first counts as reached; day 2 of the
  // second is still to come.
  EXPECT_TRUE(data->CheckCombineDay(9) && data->CheckCombineDay(1, 2) && !data->CheckCombineDay(2, 2));
}

TEST(OtherCtrl, OpensWindowsForTheServer) {
  struct Page : BaseView {
    std::string heard;
    // A comma follows each parameter, so that empty ones show up in the text too.
    void OnFlush(const Value& t, int) override {
      for (const Value& param : t["OnOpenView"]) heard += param.Str() + ",";
    }
  };
  Game g;
  g.Stub(RichTextUtilApi::GetOpenLinkCfg, [](int id) { return std::string(id == 5 ? "Shop#YB" : ""); });
  Own<Page> page = New<Page>();
  ViewManager::Instance->RegisterView(page, GetDefByStr("Shop#YB"));
  struct Case {
    int view, close;
    const char* params;
    bool is_open;
    const char* heard;
  };
  // The order matters: the third case closes the page that the second opened. View 6 has no link
  // and opens nothing. From "a,,b," come three parameters, the empty one in the middle included,
  // but none for the end.
  for (const Case& c : {Case{6, 0, "a", false, ""},
                        {5, 0, "a,,b,", true, "a,,b,"},
                        {5, 1, "a", false, ""},
                        {5, 0, "", true, ""}}) {
    g.Recv(0, 12, UShort(c.view), UShort(c.close), Str(c.params));
    g.Advance(0.5);
    EXPECT_EQ(page->IsOpen(), c.is_open);
    EXPECT_EQ(std::exchange(page->heard, ""), c.heard);
  }
}

TEST(OtherCtrl, LetsNpcsSpeak) {
  Game g;
  ViewDef* dialog = GetDefByStr("NpcDialog");
  g.Recv(0, 11, UChar(0), LL(0), UChar(0));
  EXPECT_FALSE(dialog->open);
  g.Recv(0, 11, UChar(1), LL(77), UChar(3), Str("少侠留步"));
  EXPECT_EQ(OtherCtrl::Instance->npc_obj_id, 77);
  EXPECT_TRUE(dialog->open && dialog->view_data["talk_str"].Str() == "少侠留步");
  g.Recv(0, 11, UChar(0), LL(0), UChar(0));
  EXPECT_FALSE(dialog->open);
}

TEST(OtherCtrl, AsksForANewNameWithTheItem) {
  Game g;
  ItemDataWrapper item;
  item.series = {7, 9};
  std::string shown;
  // Both stubs write to the same string, so it shows which of the two was called last.
  g.Stub(SysMsgApi::ErrorRemind, [&](const std::string& text) { shown = text; });
  g.Stub(RoleRenameApi::Open, [&](const std::string& series) { shown = series; });
  OtherCtrl::Instance->OpenChangeRoleName(item);
  EXPECT_EQ(shown, item.series.Key());
  IS_ON_CROSSSERVER = true;
  OtherCtrl::Instance->OpenChangeRoleName(item);
  EXPECT_EQ(shown, "跨服中无法进行此操作");
  OtherCtrl::RenameReq(item.series, "剑客");
  // The two halves of the series go first, in their order, then the name.
  EXPECT_EQ(g.Sent(26, 40), Body(UInt(7), UInt(9), Str("剑客")));
}

}  // namespace
