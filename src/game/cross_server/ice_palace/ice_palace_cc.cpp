// The ice palace: all players fight one boss, and roll a die after his death.
#include "core/open_time.h"
#include "game/activity/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/ice_palace/commands.h"
#include "game/cross_server/ice_palace/ice_palace.h"
#include "game/cross_server/shared_boss_page.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/busy.h"
#include "ui/handlers.h"
#include "ui/list/list_view.h"
#include "ui/people/rank_place.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/widget/dice.h"
#include "ui/widget/number_bar.h"
#include "ui/widget/progress_bar.h"
#include "ui/window/scene_opt_view.h"

// Holds the state of the round for all windows below. The message handlers write it and then
// refresh the windows, which only read it.
class CrossServerBossBXCC : public BaseProtocol {
  SINGLETON(CrossServerBossBXCC)
  void Init() override {
    BaseProtocol::Init();
    CommonCtrl::Instance->RegistViewDefByScene(int(GetPalaceCfg()["nSceneId"].Int()), "CrossServerBXOpt");
    // Entering any other scene forgets the round. Otherwise the next visit would begin with the
    // old death, roll and end time.
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType, int) {
      if (!IsBossScene(scene_id)) round = {};
    });
  }

 public:
  struct Round {
    int myRank = 0;  // 0: without points
    // Starts with the number that the local server reports for a boss with full HP, until kRanks
    // brings the current one.
    int rankPlaces = int(GetPalaceCfg()["nfirstRank"].Int());
    int64_t myIntegral = 0;
    Value ranks = Value::NewTable();  // {rank, name, point} each
    int myPoint = 0, rightPoint = 0;  // the player's roll, the lucky number
    std::optional<double> ends;       // by the game's clock; none: not received yet
    bool isDeath = false;             // the boss has fallen
    std::string belongGuild;          // owner of the boss
  } round;

  static bool IsBossScene(int scene_id) { return scene_id == GetPalaceCfg()["nSceneId"].Int(); }
  static bool IsBXBossTime() { return Activity::GetActivityIsOpen(DAILY_ACTIVITY_TYPE::BING_XUE); }
  // Also after the boss has fallen, which ends the activity.
  static bool IsDuringTime() {
    // Turns a text such as "20:30" into a time of day from its first two parts.
    auto day_time = [](const Value& text) {
      const auto parts = Split(text.Str(), ":");
      return OpenTime::GetDayTime(parts.at(0), parts.at(1));
    };
    // Both values count from the start of the day, so they can be compared directly. The first and
    // the last moment belong to the period.
    const double now = GetServerTime(), second = now - TimeUtil::NowDayTimeStart(now);
    const Value times = GetPalaceCfg()["times"];
    return day_time(times[1]) <= second && second <= day_time(times[2]);
  }
  // Empty if no valid group has a row for today's weekday.
  static Value GetCfg() {
    return GetPalaceAwards(OtherData::Instance->GetCombindCount(), OtherData::Instance->GetCombineDays(),
                           GetServerTime());
  }
  // Gives 0 as long as no end is known, and a negative number once the end has passed. A caller
  // that must tell "unknown" from "over" has to look at round.ends first.
  double GetLeftTime() const { return round.ends.value_or(Status::NowTime) - Status::NowTime; }

  // A row for each place with awards, and one for everybody else.
  Value GetListCfg() const {
    const Value cfg = GetCfg();
    Value rows = Value::NewTable();
    // Places without a player still get a row with their award. With the row for everybody else
    // there are seven, and the cells of the ranking rely on these positions.
    for (int place = 1; place <= kPalacePlaces; ++place) {
      const Value who = round.ranks[place];
      rows.Push({{"award", cfg["awardLists"][place]["awards"][1]},
                 {"name", who ? who["name"] : Value("暂无")},
                 {"point", who["point"].Str()}});
    }
    rows.Push({{"award", cfg["joinAwards"][1]}, {"name", ""}, {"point", ""}});
    return rows;
  }

  static void SendEnterBX() {
    Activity::GoElsewhere([] {
      SendProto(IcePalaceCmd::kEnter);
      CloseViewByDef("CrossServer");
    });
  }
  // The answer is kThrown. The local server stays silent if the player is owed no roll, so the
  // caller must not wait for it forever.
  void SendPoint() { SendProto(IcePalaceCmd::kThrow); }

 protected:
  // The window may have to wait until the player is free. The death is checked only then, because
  // the round may have been reset by a change of scene in the meantime.
  void ShowRoll() {
    WhenFree(*this, [this] {
      if (round.isDeath) OpenViewByDef("CrossServerBXRoll");
    });
  }
  void RegisterAllProtocols() override {
    using namespace IcePalaceCmd;
    // Both numbers must be stored before the windows are flushed: the roll window reads myPoint
    // during its flush to throw the die.
    RegisterProtocol(kThrown, [this](int mine, int lucky) {
      round.myPoint = mine;
      round.rightPoint = lucky;
      for (const char* window : {"CrossServerBXRoll", "CrossServerBXRank"})
        FlushOpenByDef(window, 0, "point", {{"flushTime", 0.01}});
    });
    RegisterProtocol(kFallen, [this] {
      constexpr double kFalls = 0.5;  // seconds until his corpse can be dug up
      round.isDeath = true;
      AddDelayTimer(ON(ShowRoll), kFalls);
    });
    // The message carries a duration, which is turned into a moment here. It comes on entering,
    // and again after the boss's death with the time for the die and the ranking; the later one
    // replaces the earlier.
    RegisterProtocol(kLeft, [this](int seconds) { round.ends = Status::NowTime + seconds; });
    RegisterProtocol(kRanks, [this](int rank, int64_t points, int places, const List<Ranked>& first) {
      round.myRank = rank;
      round.myIntegral = points;
      round.rankPlaces = places;
      round.ranks = ActivityCmd::ListRanks(first);
      FlushOpenByDef("CrossServerBXOpt");  // an open ranking stays as it was opened
    });
    RegisterProtocol(kOwner, [this](const std::string& guild) {
      round.belongGuild = guild;
      FlushOpenByDef("CrossServerBXOpt");
    });
  }
};
static const HandlerOf<class CrossServerCtrl, CrossServerBossBXCC> ice_palace;

// --- outside ---

struct CrossServerBossBXPage : SharedBossPage {
  CrossServerBossBXPage()
      : SharedBossPage({.boss = GetPalaceCfg()["nBossid"].Int(),
                        .awards = [] { return CrossServerBossBXCC::GetCfg()["showAwards"]; },
                        .desc = L("CrossServer.Bxtg5") + L("CrossServer.Bxtg6"),
                        .time =
                            [] {
                              return L(CrossServerBossBXCC::IsBXBossTime() ? "CrossServer.Bxtg3"
                                                                           : "CrossServer.Bxtg4");
                            },
                        .enter = &OnEnter}) {}
  // Tells the player the first reason that keeps him out. The request is only sent if his circle
  // is high enough and the activity is open.
  static void OnEnter() {
    if (RoleData::Instance->GetRoleCircle() < GetPalaceCfg()["needCircle"].Int())
      return ErrorRemind(L("CrossServer.Bxtg2"));
    // A closed activity within its hours means that the boss has already fallen, which has a
    // message of its own.
    if (!CrossServerBossBXCC::IsBXBossTime())
      return ErrorRemind(L(CrossServerBossBXCC::IsDuringTime() ? "CrossServer.Bxtg21" : "CrossServer.Bxtg1"));
    CrossServerBossBXCC::SendEnterBX();
  }
};
VIEW("CrossServer#Boss#BingXue", CrossServerBossBXPage);

// --- in its scene ---

class CrossBXOptView : public FBFightView {
  void InitSkin() override {
    config_tab = {{"cross_halls_ui_cfg", 3}};
    confirmsExits = true;
    view_pos = {160, 380};
  }
  void LoadCallBack(int, int) override {
    Click("btnRank", [] { OpenViewByDef("CrossServerBXRank"); });
  }
  // Runs again whenever the ranks or the owner change.
  void FlushPanel() override {
    const auto& round = cc_->round;
    // The name is stripped of marks first, so that a name consisting only of marks also counts as
    // no owner.
    const std::string guild = RichTextUtil::WithoutMarks(round.belongGuild);
    N("richGuild")
        .ParseRichText(L("CrossServer.Bxtg17", {guild.empty() ? L("CrossServer.Bxtg16") : guild}), 20,
                       guild.empty() ? COLOR3B::RED : COLOR3B::GREEN);
    // The number of paid places grows as the boss loses HP. At maxRank it can't grow further, and
    // the text says so with an addition.
    const bool is_most = round.rankPlaces >= GetPalaceCfg()["maxRank"].Int();
    N("richRank")
        .ParseRichText(L("CrossServer.Bxtg10", {round.rankPlaces}) + (is_most ? L("CrossServer.Bxtg11") : ""),
                       20, COLOR3B::TU2);
    N("richMyPoint")
        .ParseRichText(L("CrossServer.Bxtg8", {COLORSTR::WHITE_1, round.myIntegral}), 20, COLOR3B::TU2);
    N("richMyRank")
        .ParseRichText(L("CrossServer.Bxtg7", {COLORSTR::WHITE_1, round.myRank}), 20, COLOR3B::TU2);
  }
  // Without this a reopened window would keep the finished countdown and never ask the role to
  // leave again.
  void OpenCallBack() override { left_in_.reset(); }
  void CloseCallBack() override {
    if (alert_) alert_->CloseHelper();
  }
  std::string GetTimeStr() override {
    // The time left falls below 0 while the alert counts down, so the display stops at 0.
    return L("CrossServer.Bxtg9") + TimeUtil::FormatSecond2HMS(std::max(cc_->GetLeftTime(), 0.));
  }
  std::string GetExitDesc() override { return L(cc_->round.isDeath ? "Boss.Tip24" : "Friendship.Tip31"); }
  Boss GetBossXY() override {
    const Value cfg = GetPalaceCfg(), at = cfg["freshPos"];
    return {int(at[1].Int()), int(at[2].Int()), int(cfg["nBossid"].Int())};
  }
  bool NeedHide(int scene_id, SceneType, int) override { return !CrossServerBossBXCC::IsBossScene(scene_id); }

  // The role leaves when the time is over. If the boss is still alive, an alert counts down first.
  void UpdateTime() override {
    constexpr int kSeconds = 3;
    FBFightView::UpdateTime();
    // GetLeftTime is also 0 when no end is known, hence the separate check. Without it the role
    // would be sent out on arrival.
    if (!cc_->round.ends || cc_->GetLeftTime() > 0) return;
    if (!left_in_) {
      // With the boss dead the count is 0, so no alert opens and the last line of this method
      // leaves in the same call. With the boss alive the calls show 3, 2, 1 and 0, and the one
      // that shows 0 leaves.
      left_in_ = cc_->round.isDeath ? 0 : kSeconds;
      if (*left_in_) ShowJustSure(alert_, L("CrossServer.Bxtg18"), ON(Leave));
    }
    // The role has asked to leave already; this keeps further ticks from asking again while the
    // scene still stands.
    if (*left_in_ < 0) return;
    if (alert_) alert_->SetOkString(L("Common.AutoConfirm", {*left_in_}));
    if ((*left_in_)-- == 0) Leave();
  }
  // Reached from the countdown and from the alert's button. The negative count has to be set in
  // both cases, or the countdown would go on after a press.
  void Leave() {
    left_in_ = -1;
    if (alert_) alert_->CloseHelper();
    SureExit();
  }

  CrossServerBossBXCC* cc_ = CrossServerBossBXCC::Instance;
  std::optional<int> left_in_;  // seconds; below 0: has asked to leave
  Own<Alert> alert_;
};
VIEW("CrossServerBXOpt", CrossBXOptView);

// --- after the boss's death ---

class CrossBXRollView : public BaseView {
  static constexpr int kSeconds = 7;

  void InitSkin() override { config_tab = {{"cross_halls_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    dice_ = New<Dice>(N("btnDice"));
    bar_ = CreateProgressBar("prog9_bar", kSeconds);
    Click("btnDice", ON(Roll));
    // The die belongs to the palace, so the window doesn't outlive the stay there.
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType, int) {
      if (!CrossServerBossBXCC::IsBossScene(scene_id)) CloseHelper();
    });
  }
  // Puts everything back for a new roll. The old timers are cancelled before new ones start, since
  // a leftover could roll or open the ranking too early. The direct call of OnSecond shows the
  // first number without a second's delay.
  void ShowIndexCallBack(int) override {
    is_rolling_ = false;
    count_ = kSeconds;
    dice_->Lie(1);
    bar_->SetPercent(100, false);
    ShowCount(true);
    CancelQuest(timer_);
    CancelQuest(next_);
    timer_ = AddRunQuest(ON(OnSecond), 1);
    OnSecond();
  }
  void ShowCount(bool on) {
    for (const char* node : {"imgBar", "labTime"}) N(node).SetVisible(on);
  }
  // Shows the count before lowering it: the first call writes "(7)" and moves the bar towards 6/7.
  // After "(1)" the count is 0, and the next call rolls for the player.
  void OnSecond() {
    if (count_ <= 0) return Roll();
    N("labTime").SetText("(" + std::to_string(count_) + ")");
    --count_;
    bar_->SetPercent(float(count_) * 100 / kSeconds, true, true);
  }
  void Roll() {
    constexpr double kTimeout = 5;  // seconds, then the ranking opens without an answer
    // The button and the countdown both lead here, and only the first of them gets through. The
    // flag is cleared when the window is shown again.
    if (std::exchange(is_rolling_, true)) return;
    CancelQuest(timer_);
    ShowCount(false);
    // Stands in for a missing answer. OnFlush replaces this timer as soon as the roll arrives.
    next_ = AddDelayTimer(ON(ShowRank), kTimeout);
    CrossServerBossBXCC::Instance->SendPoint();
  }
  void OnFlush(const Value& t, int) override {
    // Only the flush sent by kThrown carries "point"; others must not throw the die.
    if (!t["point"]) return;
    CancelQuest(next_);
    dice_->Throw(CrossServerBossBXCC::Instance->round.myPoint);
    // The ranking opens a moment later, which leaves the throw visible.
    next_ = AddDelayTimer(ON(ShowRank), 1.5);
  }
  void ShowRank() {
    CloseHelper();
    OpenViewByDef("CrossServerBXRank");
  }
  // A timer left running would open the ranking after the window had been closed.
  void CloseCallBack() override {
    CancelQuest(timer_);
    CancelQuest(next_);
  }

  Own<Dice> dice_;
  Own<ProgressBar> bar_;
  bool is_rolling_ = false;
  int count_ = 0, timer_ = 0, next_ = 0;
};
VIEW("CrossServerBXRoll", CrossBXRollView);

class CrossBXRankView : public PopupView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      item = CreateItemCell("phItem");
      item->SetScale(0.8f);
    }
    void OnFlush() override {
      // The positions follow GetListCfg: row 6 stands for its place and all further paid ones, row
      // 7 for those who only took part. Both replace the text that ShowRankPlace has set.
      constexpr int kOthers = 6, kAll = 7;
      const int place = GetIndex();
      ShowRankPlace(*this, place);
      if (place == kOthers) N("labRank").SetText("6-15");
      if (place == kAll) N("labRank").SetText("参与奖");
      item->SetData(data["award"]);
      N("labName").SetText(data["name"]);
      N("labPoint").SetText(data["point"]);
    }
    Node CreateSelectEffect() override { return {}; }
    Own<ItemCell> item;
  };

  void InitSkin() override { config_tab = {{"cross_halls_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    luck_ = CreateItemCell("phAward");
    mine_ = CreateNumText("phNumMy", ResPath::GetCommonNum2("ty_zl_num_"));
    target_ = CreateNumText("phNumTarget", ResPath::GetCommonNum2("ty_zl_num_"));
    for (NumberBar* number : {mine_.get(), target_.get()}) number->SetGravity(NumberBarGravity::Center);
    Click("btnHelp", [] { RuleDescTipApi::Show(L("CrossServer.Bxtg12")); });
    // Also closes the ranking when the role leaves the palace.
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType, int) {
      if (!CrossServerBossBXCC::IsBossScene(scene_id)) CloseHelper();
    });
  }
  void FlushPanel() override {
    const auto& cc = *CrossServerBossBXCC::Instance;
    const auto& round = cc.round;
    list_->SetDataList(cc.GetListCfg());
    luck_->SetData(cc.GetCfg()["luckAwarks"][1]);
    mine_->SetNumber(round.myPoint);
    target_->SetNumber(round.rightPoint);
    // A die never shows 0, so 0 means that the lucky number has not been received, and it stays
    // hidden.
    target_->SetVisible(round.rightPoint > 0);
    N("richRank").ParseRichText(L("CrossServer.Bxtg13", {round.rankPlaces}));
    N("richMyPoint").ParseRichText(L("CrossServer.Bxtg8", {COLORSTR::BROWN4, round.myIntegral}));
    N("richMyRank")
        .ParseRichText(round.myRank <= round.rankPlaces
                           ? L("CrossServer.Bxtg7", {COLORSTR::BROWN4, round.myRank})
                           : L("CrossServer.Bxtg14"));
  }

  Own<ListView> list_;
  Own<ItemCell> luck_;
  Own<NumberBar> mine_, target_;
};
VIEW("CrossServerBXRank", CrossBXRankView);
