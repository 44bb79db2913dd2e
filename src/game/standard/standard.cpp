// Growth standard: on a new server each line of growth has a ladder of awards. The upper ones are limited: first come, first served.
#include "feature.h"
#include "game/equipment/api.h"
#include "game/standard/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"

// Holds the claimed flags and quotas as the server last sent them, with one Offer for each line on
// top. Server messages change list_ and then call OnChange; the offers get their states back
// through GetState, which compares list_ with the table and the role's own progress.
class StandardCC : public BaseProtocol {
  SINGLETON(StandardCC)
  enum Slot { Level = 1, Pet, Wing, Dragon, Tiger, Bird, Turtle, Strengthen };

  void Init() override {
    BaseProtocol::Init();
    for (int line = Level; line <= Strengthen; ++line) {
      ladders_.push_back(New<Offer>(Describe(line)));
      SetOpenDay(line);
    }
    // Progress towards any rung changes one of these attributes.
    using enum OBJ_ATTR::Key;
    OnRoleAttr({CREATURE_LEVEL, ACTOR_SWING_LEVEL, ACTOR_BATTLE_POWER}, ON(OnChange));
    Bind(ShenWei::EventQuest, ON(OnChange));
  }

  static Value GetIndexCfg(int line) { return Cfg("StandardActivity")["allActivity"][line]; }
  static Value GetTarget(int line) { return Cfg("StandardActivity")["Target"][line]; }
  static int64_t GetMyLv(int line) { return ShenWeiQuest::Get(StandardCmd::GetKind(line)); }
  // Turns a raw value into what the player reads: a plain level for the first line, the
  // strengthening format for the last, and stage and stars for those between.
  static std::string GetTypeStr(int line, int64_t value) {
    if (line == Level) return std::to_string(value) + L("Common.Ji");
    return line == Strengthen ? Qianghua::FormatLevStr(int(value))
                              : GlobalFunc::GetStageStarStrByLv(int(value));
  }
  static std::string GetView(int line) { return "Standard#" + GetKey(line); }
  // Reverse of GetView: \"Standard#Wing\" gives 3. Lines start at 1, so 0 stands for a view that
  // belongs to none.
  static int FindLine(const std::string& view) {
    for (int line = Level; line <= Strengthen; ++line)
      if (view == GetView(line)) return line;
    return 0;
  }
  int GetQuota(int line, int rung) const { return list_[line][rung].quota; }
  void SendGetInfo(int line) { SendProto(StandardCmd::kAsk, line); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(StandardCmd::kClaimed, [this](int refusal, int line, int rung, int quota) {
      // A refused claim changes nothing here, so the rung keeps its state.
      if (refusal) return;
      list_.At(line).Set(rung, {UChar(1), Short(quota)});
      OnChange();
    });
    // Changes only the quotas and leaves the claimed flags alone. It needs list_ to have its lines
    // and rungs already, which the realm's kAll message on entering provides.
    RegisterProtocol(StandardCmd::kQuotas, [this](int line, const List<int>& quotas) {
      for (int rung = 1; rung <= int(quotas.Count()); ++rung) list_.At(line).At(rung).quota = quotas[rung];
      OnChange();
    });
    RegisterProtocol(StandardCmd::kAll, [this](const List<Lot<StandardCmd::Rung>>& lines) {
      list_ = lines;
      OnChange();
    });
  }

  static std::string GetKey(int line) {
    constexpr const char* kKeys[] = {"Level", "Pet",  "Wing",   "Dragon",
                                     "Tiger", "Bird", "Turtle", "Strengthen"};
    return kKeys[line - 1];
  }

  // The tab's condition follows the table.
  static void SetOpenDay(int line) {
    const Name cond = "CondStandard" + GetKey(line);
    const Value row = GetIndexCfg(line);
    GameCondMgr::Instance->AddCondType(cond, "OpenServerDay", row["openDay"]);
    // Written into the loaded GameCond table, so the condition's tip names the line and the day
    // from the activity table.
    Cfg("GameCond")[cond].Set("Tip", L("Standard.Tip6", {row["name"], row["openDay"]}));
  }

  // Ties a line to the generic offer. The table's rungs serve directly as rows, so a row number is
  // the rung number sent with a claim. The callbacks take the line by value because they run long
  // after this call has ended.
  Offer::Config Describe(int line) {
    return {.rows = [line] { return GetIndexCfg(line)["allLevel"]; },
            .state = [this, line](int rung) { return GetState(line, rung); },
            .claim = [line](int rung) { SendProto(StandardCmd::kClaim, line, rung); },
            .title =
                [line](int rung) {
                  return GetTypeStr(line, GetIndexCfg(line)["allLevel"][rung]["needValue"].Int());
                },
            .button = [](int) { return L("Common.LingQu"); },
            .refusal = [](int) { return L("Standard.Tip3"); },
            .ends = [] { return EventTime::OpenDay(int(Cfg("StandardActivity")["nDay"].Int())); },
            .views = {GetView(line)},
            .remind = "Standard" + GetKey(line)};
  }
  // The order of the checks matters. A claimed rung stays GOT even when its quota is 0, and one
  // out of reach is NOT however many are left. Only a rung that is reached and unclaimed depends
  // on the quota: with 0 left it is LATER. Unlimited rungs arrive with a quota of 0, hence the
  // look at maxNum first.
  REWARD_STATE GetState(int line, int rung) const {
    const Value row = GetIndexCfg(line)["allLevel"][rung];
    if (list_[line][rung].flag == 1) return REWARD_STATE::GOT;
    if (row["needValue"].Int() > GetMyLv(line)) return REWARD_STATE::NOT;
    const bool is_left = !row["maxNum"].Int() || GetQuota(line, rung) > 0;
    return is_left ? REWARD_STATE::ABLE : REWARD_STATE::LATER;
  }
  // Refreshes each ladder, as the attribute and quest events don't say which line they concern.
  void OnChange() {
    for (auto& ladder : ladders_) ladder->OnChange();
  }

  List<Lot<StandardCmd::Rung>> list_;  // by line
  std::vector<Own<Offer>> ladders_;
};

class StandardCtrl : public HandlersCtrl<StandardCtrl, StandardCC> {
  SINGLETON(StandardCtrl)
};
MODULE(StandardCtrl);

class StandardView : public ActWindow {
  void InitTabbarData() override {
    condType = 2;  // tabs of later lines tell when they open
    std::vector<ViewKey> pages;
    // Stops at the first line missing from the table, so tab numbers and line numbers stay the
    // same; the tab names and links count on that.
    for (int line = 1; line <= StandardCC::Strengthen && StandardCC::GetIndexCfg(line); ++line)
      pages.push_back(StandardCC::GetView(line));
    InitPagesDef(pages);
  }
  void OnFlush(const Value& t, int) override {  // a link to a tab
    const int64_t tab = t["param"][1].Int();
    // Tabs count from 1 in a link, so 3 opens the third line. A number outside the tabs is
    // ignored.
    if (tab >= 1 && tab <= int64_t(tabbar_group.size())) OpenViewByDef(tabbar_group[size_t(tab) - 1]);
  }
  int GetDefaultSelect() override { return 1; }
  std::string GetTabbarRes(int line) const override { return StandardCC::GetIndexCfg(line)["name"].Str(); }
};
VIEW("Standard", StandardView);

// One class serves the pages of all eight lines; the key of the view it is opened for decides
// which ladder it shows.
class StandardPage : public RewardPage {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      const int line = StandardCC::FindLine(GetOffer()->GetConfig().views[0]);
      const bool is_far = GetOffer()->State(GetRow()) == REWARD_STATE::NOT;
      // Comes after the base flush, so that hiding the button has the last word for a rung not yet
      // reached.
      if (is_far) N("btnDo").SetVisible(false);
      // After a claim the same cell shows the next rung, so texts that don't apply are emptied
      // rather than left standing.
      N("labConst").SetText(is_far ? Language("Standard")["Tip4"][line].Str() : "");
      N("labMyLv").SetText(is_far ? StandardCC::GetTypeStr(line, StandardCC::GetMyLv(line)) : "");
      N("labLeft").SetText(GetCfg()["maxNum"].Int()
                               ? L("Standard.Quota", {StandardCC::Instance->GetQuota(line, GetRow())})
                               : "");
    }
  };

  void InitSkin() override { config_tab = {{"standard_ui_cfg", 1}}; }
  RenderClass GetRender() const override { return ClassOf<Cell>(); }
  void LoadCallBack(int index, int loaded_times) override {
    // Must be known before the page is shown: the quota request, the last award and the link all
    // depend on it.
    line_ = StandardCC::FindLine(view_def->GetKeys());
    RewardPage::LoadCallBack(index, loaded_times);
    last_ = CreateItemCell("phLast");
    Click("btnGo", [this] { GlobalFunc::HandleLink(StandardCC::GetTarget(line_), N("btnGo")); });
    Click("btnDo", [] { OpenViewByDef("OpenServer#Gift"); });
  }
  void ShowIndexCallBack(int index) override {
    // Asks for the line's quotas at each showing. The answer arrives later as kQuotas and
    // refreshes the offers, so the page first shows the numbers it has.
    StandardCC::Instance->SendGetInfo(line_);
    RewardPage::ShowIndexCallBack(index);
    ShowLast();
  }
  // The award of the last rung.
  void ShowLast() {
    // Rungs count from 1, so the count is also the index of the last one. Its first award is
    // displayed, and its needed value, formatted for the line, is filled into the target's
    // description.
    const Value rungs = offer->Rows(), target = StandardCC::GetTarget(line_);
    const int count = offer->GetCount();
    const Value award = offer->GetAwards(count)[1];
    last_->SetData(award);
    ItemData::SetItemColorName(int(award["id"].Int()), N("labItemName"));
    N("labRequire")
        .SetText(
            Format(target["desc"].Str(), {StandardCC::GetTypeStr(line_, rungs[count]["needValue"].Int())}));
    SetBtn("btnGo", target["str"]);
  }
  std::string FormatTime(const std::string& time) const override {
    return L("Standard.Tip1") + "{wordcolor;48eb00;" + time + "}";
  }

  int line_ = 0;
  Own<ItemCell> last_;
};
VIEW(
    "Standard#Level Standard#Pet Standard#Wing Standard#Dragon Standard#Tiger Standard#Bird Standard#Turtle "
    "Standard#Strengthen",
    StandardPage);
