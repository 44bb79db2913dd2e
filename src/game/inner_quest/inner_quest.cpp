// The trial of inner power: its loot pays for quests, its books are exchanged, and an NPC sells a shield.
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/guaji/api.h"
#include "game/inner_quest/commands.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/vip/api.h"
#include "ui/cost/cost.h"
#include "ui/widget/title.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

// Holds what the server tells about quests and the trial, and sends the requests for books and
// shield. The windows below read these fields and redraw on the two events, so a field must be set
// before its event is dispatched.
class ActivityInnerCC : public BaseProtocol {
  SINGLETON(ActivityInnerCC)
  static inline const Event<> EventUpdate{"ActivityInnerCC.EventUpdate"};        // number of finished quests
  static inline const Event<> EventUpdateOpt{"ActivityInnerCC.EventUpdateOpt"};  // state of the trial
  static Value GetCfg() { return Cfg("InnerQuestCfg"); }
  static int64_t CountItems() { return BagApi::GetItemNumInBagById(int(GetCfg()["nItemId"].Int())); }

  int finishTime = 0;   // quests that were done today
  double bossTime = 0;  // server time at which the boss comes
  int killMonsterCount = 0;
  // Kept here and not in the window, so that it outlasts the window it closes.
  bool isAutoClose = false;  // the quests' window has closed itself once

  void Init() override {
    BaseProtocol::Init();
    ViewClass::PutOnRecords(__FILE__);
  }
  int GetLastTime() const { return int(GetCfg()["nTimes"].Int()) - finishTime; }  // quests left today
  // Level, VIP level and a quest left today are all needed for the offer to show.
  bool CanShowQuest() const {
    const RoleData& role = *RoleData::Instance;
    return role.GetRoleLevel() >= GetCfg()["openLev"].Int() &&
           role.GetVipLevel() >= GetCfg()["showQuestVip"].Int() && GetLastTime() > 0;
  }
  void SendExchange() { SendProto(InnerQuestCmd::kExchange); }
  void SendInnerShield(bool on) { SendProto(InnerQuestCmd::kShield, on); }

 protected:
  void RegisterAllProtocols() override {
    // Two events: the first redraws the NPC's window, the second tells the quest module that the
    // offer may have changed.
    RegisterProtocol(InnerQuestCmd::kDone, [this](int times) {
      finishTime = times;
      DispatchEvent(EventUpdate);
      Fire(Quest::EventUpdate);
    });
    RegisterProtocol(InnerQuestCmd::kTrial, [this](int seconds, int kills) {
      constexpr double kRounded = 1.5;  // seconds; messages have whole ones, and the countdown must not jump
      // If the boss is due at 100 and a message at 90.4 says 9 seconds, that makes 99.4 and the
      // old time stays. A shift of 3 seconds is taken over. The first message replaces the initial
      // 0.
      if (const double comes = GetServerTime() + seconds; std::abs(comes - bossTime) > kRounded)
        bossTime = comes;
      killMonsterCount = kills;
      DispatchEvent(EventUpdateOpt);
    });
  }
};
MODULE(ActivityInnerCC);

static const DailyActivity inner{DAILY_ACTIVITY_TYPE::INNER, nullptr, {"ActInnerOpt"}};

// can_show also answers while there is no Instance. The target text reads Instance directly, so it
// relies on the offer being shown.
static const QuestOffer inner_quest{
    {.type = QuestType::Inner,
     .can_show = [] { return ActivityInnerCC::Instance && ActivityInnerCC::Instance->CanShowQuest(); },
     .title = [] { return L("Task.Offer", {"内功任务"}); },
     .target = [] { return L("Inner.Tip1", {ActivityInnerCC::Instance->GetLastTime()}); },
     .go = [] { GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["innerQuestIndex"].Int())); }}};

// --- quests ---

class ActivityInnerNpcView : public ActivityNpcView<NPC_DIALOG_TYPE::INNER> {
  // One grade of quest. Its index picks the button's text and is also the number of the NPC's
  // function, so the order of QuestList must match that of the dialog.
  struct Cell : BaseRender {
    void CreateChildCallBack() override { Click("btnTake", ON(OnTake)); }
    void OnFlush() override {
      constexpr int kBest = 3;
      // The button needs both enough items and a quest left today.
      const bool can = HasItems() && ActivityInnerCC::Instance->GetLastTime() > 0;
      N("btnTake").SetText(Language("Inner")["Tip9"][index]).SetEnabled(can);
      // Only the third grade sparkles, and only while it can be taken.
      N("btnTake").AddRemindEffect(can && index == kBest, {.id = 79, .frame_interval = 0.09f});
      N("richCost").ParseRichText(L("Inner.Tip4", {data["needCount"]}), 18);
      std::string awards;
      // A wide space goes between awards, and none before the first.
      for (const Value& award : data["awards"])
        awards +=
            (awards.empty() ? "" : "　") + L("Inner.Tip5", {BagApi::GetConsumeName(award), award["count"]});
      N("richAward").ParseRichText(awards, 18);
    }
    // An empty node, so a chosen cell gets no mark.
    Node CreateSelectEffect() override { return {}; }
    bool HasItems() const { return ActivityInnerCC::CountItems() >= data["needCount"].Int(); }
    void OnTake() {
      // Items are counted again at the press; the limit of the day is kept by the disabled button.
      if (!HasItems()) return ErrorRemind(L("Inner.Tip10"));
      Choose(index);
    }
  };
  // The NPC offers a function for each quest, and then the way in.
  static void Choose(int function) {
    // Functions 1 to 3 are the quests and 4 is the way in. Without a dialog nothing is sent.
    const Value dialog = NpcTalk::GetDataByType(NPC_DIALOG_TYPE::INNER);
    if (dialog) Quest::SendNpcTalkReq(dialog[1].Int(), dialog[2][function].Str());
  }

  void InitSkin() override { config_tab = {{"inner_quest_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    // A finished quest redraws the whole window, while a change in the bag touches just the item
    // count and the cells.
    Bind(ActivityInnerCC::EventUpdate, ON(FlushPanel));
    OnBagChange(ON(FlushItems));
    grades_ = CreateListView("phGrades", "phCell", ClassOf<Cell>());
  }
  void FlushPanel() override {
    const int left = cc_->GetLastTime();
    // On the first day of the server the window closes once by itself when no quests are left. The
    // flag is set before closing, so when it is opened again it is drawn as usual.
    if (!cc_->isAutoClose && GetOpenServerDays() <= 1 && left <= 0) {
      cc_->isAutoClose = true;
      return CloseHelper();
    }
    N("richDesc")
        .ParseRichText(L("Inner.Tip6", {cc_->finishTime, GlobalFunc::GetColorStr(left > 0), left}), 18);
    FlushItems();
  }
  void FlushItems() {
    N("richMy").ParseRichText(L("Inner.Tip7", {ActivityInnerCC::CountItems()}), 18);
    // Setting the list again lets each button follow the new item count.
    grades_->SetDataList(ActivityInnerCC::GetCfg()["QuestList"]);
  }
  std::string GetDesc() override { return ""; }
  std::string GetCond() override { return L("Inner.Tip8", {ActivityInnerCC::GetCfg()["openLev"]}); }
  // The level is checked here first, so that a role too low gets the reason and the window stays
  // open.
  void OnDo() override {
    const Value level = ActivityInnerCC::GetCfg()["openLev"];
    if (RoleData::Instance->GetRoleLevel() < level.Int()) return ErrorRemind(L("Inner.Tip3", {level}));
    Choose(4);
    CloseHelper();
  }

  ActivityInnerCC* cc_ = ActivityInnerCC::Instance;
  Own<ListView> grades_;
};
VIEW("ActInnerNpc", ActivityInnerNpcView);

// --- books ---

class ActivityInnerNpc2View : public ActivityNpcView<NPC_DIALOG_TYPE::INNER_EXCHANGE> {
  static Value GetCfg() { return ActivityInnerCC::GetCfg(); }
  static int64_t CountBooks() { return BagApi::GetItemNumInBagById(int(GetCfg()["nBookId"].Int())); }

  void InitSkin() override { config_tab = {{"inner_quest_ui_cfg", 2}}; }
  // Book, name and rate are set once, as they come from the config. Only the count is drawn again
  // when the bag changes.
  void LoadCallBack(int, int) override {
    OnBagChange(ON(FlushPanel));
    book_ = CreateItemCell("phCell");
    book_->SetData({{"type", 0}, {"id", GetCfg()["nBookId"]}, {"count", 1}});
    N("labName").SetText(ItemData::GetItemConfig(int(GetCfg()["nBookId"].Int()))->name);
    // Books on the left: a changeNum of 10 reads "10 : 1".
    N("labRate").SetText(GetCfg()["changeNum"].Str() + " : 1");
  }
  void FlushPanel() override { N("labCount").SetText(CountBooks()); }
  std::string GetDesc() override { return L("Inner.Tip17"); }
  std::string GetCond() override { return ""; }
  void OnDo() override {
    if (CountBooks() < GetCfg()["changeNum"].Int()) return ErrorRemind(L("Inner.Tip18"));
    // The request carries no amount. The window stays open, and the count follows once the bag
    // changes.
    ActivityInnerCC::Instance->SendExchange();
  }

  Own<ItemCell> book_;
};
VIEW("ActInnerNpc2", ActivityInnerNpc2View);

// --- the shield ---

class ActivityInnerShieldView : public ActivityNpcView<NPC_DIALOG_TYPE::INNER_SHIELD> {
  void InitSkin() override { config_tab = {{"inner_quest_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    N("richAttr").ParseRichText(L("Inner.Shield2"));
    N("richTitle").ParseRichText(L("Inner.Shield7"));
    title_ = New<Title>();
    PutAt("phTitle", title_->GetView());
    title_->SetTitleId(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["title_inner_shield"].Int()));
    Click("btnOpen", ON(OnOpen));
    // Closing the shield asks for no confirmation; with the shield off there is just a message.
    Click("btnClose", [this] { IsOn() ? Switch(false) : ErrorRemind(L("Inner.Shield4")); });
  }
  std::string GetDesc() override { return L("Inner.Shield1"); }
  std::string GetCond() override { return L("Inner.Shield6", {GetPrice()}); }

  static Value GetPrice() { return Cfg("InnerShieldCfg")["needZx"]; }
  // Read from the role's attribute each time, so the window has no state of its own that could
  // differ.
  static bool IsOn() { return RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_INNER_SHIELD) > 0; }
  // An open shield is reported before the price is looked at. If the role cannot pay, the missing
  // currency is offered, and the request goes out only after the player confirms the price.
  void OnOpen() {
    if (IsOn()) return ErrorRemind(L("Inner.Shield3"));
    const Cost price({{"type", tagAwardType::qatZS}, {"count", GetPrice()}});
    if (!price.IsEnough()) return price.OfferMissing();
    ShowCommon(alert_, L("Inner.Shield5", {GetPrice()}), [this] { Switch(true); });
  }
  // The window closes at once without waiting for the attribute to change.
  void Switch(bool on) {
    ActivityInnerCC::Instance->SendInnerShield(on);
    CloseHelper();
  }

  Own<Title> title_;
  Own<Alert> alert_;
};
VIEW("ActInnerShield", ActivityInnerShieldView);

// --- the trial ---

class ActivityInnerOptView : public ActivityPanel {
  void InitSkin() override { config_tab = {{"inner_quest_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    const Value quests = ActivityInnerCC::GetCfg()["QuestList"];
    // The three numbers are the items that each grade of quest needs, so QuestList must have at
    // least three rows.
    N("richLink")
        .ParseRichText(
            L("Inner.Tip19", {quests[1]["needCount"], quests[2]["needCount"], quests[3]["needCount"]}));
    // News of the trial redraws kills, boss and items. Loot alone redraws only the items.
    Bind(ActivityInnerCC::EventUpdateOpt, ON(FlushPanel));
    OnBagChange(ON(FlushItems));
  }
  void FlushPanel() override {
    N("richMonster")
        .ParseRichText(L("Inner.Tip13", {cc_->killMonsterCount, ActivityInnerCC::GetCfg()["maxKillCount"]}));
    FlushList();
    FlushItems();
  }
  void FlushItems() {
    constexpr int kEnough = 60;  // for a VIP quest, which is done elsewhere
    const int64_t count = ActivityInnerCC::CountItems();
    N("richItem").ParseRichText(L("Inner.Tip7", {count}));
    // With 59 items nothing happens; from 60 on, if the VIP quest is still open, the player is
    // asked whether to leave. This is checked on each change in the bag and each redraw.
    if (count < kEnough || !VipApi::HasOpenQuest(VipQuest::InnerQuest)) return;
    Alert* question = ShowJustSure(alert_, L("Task.Tip15"), [] { Activity::SendQuit(); });
    // Automatic fighting rests while the question is open. The window owns the alert and may be
    // gone first, so the condition holds it weakly and then gives false, which ends the pause.
    Guaji::Pause([asked = Weak<Alert>(question)] { return asked && asked->IsOpen(); });
  }
  // A list of one boss. Its endTime is the smoothed bossTime, which keeps the countdown steady
  // between messages.
  Value GetBossList() override {
    const Value cfg = ActivityInnerCC::GetCfg();
    return Value::List({{{"nBossId", cfg["nBossId"]},
                         {"scene", cfg["nSceneId"]},
                         {"freshPos", cfg["freshPos"]},
                         {"endTime", cc_->bossTime}}});
  }
  std::string GetExitDesc() override { return L("Inner.Tip14"); }

  ActivityInnerCC* cc_ = ActivityInnerCC::Instance;
  Own<Alert> alert_;
};
VIEW("ActInnerOpt", ActivityInnerOptView);
