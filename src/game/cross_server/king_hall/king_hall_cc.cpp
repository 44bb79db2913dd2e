// The king hall: a boss, and after his death a flag that guilds fight for. All roles in the hall are paid at intervals.
#include "game/activity/api.h"
#include "game/ad/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/king_hall/commands.h"
#include "game/cross_server/shared_boss_page.h"
#include "game/scene/api.h"
#include "ui/handlers.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

// Keeps the state of the hall as the server last told it, for the pages and windows below. Times
// arrive as seconds left and are stored as moments, so they run down without further messages.
class CrossServerWZCC : public BaseProtocol {
  SINGLETON(CrossServerWZCC)
  void Init() override {
    BaseProtocol::Init();
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQueryWZ));
    Bind(CrossServer::EventUpdateState, ON(WaitWithAd));
    CommonCtrl::Instance->RegistViewDefByScene(int(GetCfg()["nSceneId"].Int()), "CrossServerWZOpt");
  }

 public:
  int bossState = KingHallCmd::Waits;
  int paoRate = 1;  // factor of the awards
  std::string guildName;

  static Value GetCfg() { return Cfg("CrossKingHallCfg"); }
  static bool GetIsWzScene(int scene_id) { return scene_id == GetCfg()["nSceneId"].Int(); }
  double GetLeft() const { return ends_ - Status::NowTime; }  // seconds left in this state
  // Gives 0 while the boss is up. Callers therefore take 0 or less as "he is there" and anything
  // above as time to wait.
  double GetWzBossTime() const { return bossState == KingHallCmd::Up ? 0 : GetLeft(); }
  // Compares with the two other states, so that values greater than Capture count as well.
  bool IsCapture() const { return bossState != KingHallCmd::Waits && bossState != KingHallCmd::Up; }
  // Rounded up, so that 0.2 seconds still count as 1 and the wait isn't declared over too early.
  // Zero or less means that the role may enter.
  int GetWzEnterNextTime() const { return int(std::ceil(enters_after_ - Status::NowTime)); }
  void SetWZEnterCD(int seconds) { enters_after_ = Status::NowTime + seconds; }

  void SendQueryWZ() {
    // Must precede the question: it keeps the answer from raising an ad within the next five
    // seconds.
    WaitWithAd();
    SendProto(KingHallCmd::kAsk);
  }

  static std::string GetTimeStr() {
    if (!Instance->ends_) return "";  // the server hasn't told yet
    const double left = Instance->GetWzBossTime();
    return left > 0 ? L("CrossServer.Wz13", {TimeUtil::FormatSecond2Str(left)}) : L("CrossServer.Wz14");
  }
  // Opens the bar with the full interval of nPerTime.
  void ShowBar() const {
    ActivityBaseTimeAwardView::Show("CrossServerWZOpt2", int(GetCfg()["nPerTime"].Int()),
                                    L("CrossServer.Wz16"), GetAwardStr());
  }

 private:
  void RegisterAllProtocols() override {
    using namespace KingHallCmd;
    // State and end must both be stored before the flush and before GetWzBossTime, which use them.
    // Unlike kLeft, this message raises an ad without regard to the wait.
    RegisterProtocol(kState, [this](int state, int left, int rate, const std::string& guild) {
      bossState = state;
      ends_ = Status::NowTime + left;
      paoRate = rate;
      guildName = guild;
      FlushOpenByDef("CrossServerWZOpt");
      if (GetWzBossTime() <= 0) ShowAd();
    });
    RegisterProtocol(kPaid, ON(OnPaid));
    // Brings only a new end; state, factor and guild stay as they were.
    RegisterProtocol(kLeft, [this](int left) {
      ends_ = Status::NowTime + left;
      FlushOpenByDef("CrossServerWZOpt");
      if (Status::NowTime > ad_after_ && GetWzBossTime() <= 0) ShowAd();
    });
  }

  void WaitWithAd() { ad_after_ = Status::NowTime + 5; }
  static void ShowAd() {
    // A player who is already in the hall needs no invitation.
    if (GetIsWzScene(SceneApi::GetSceneId())) return;
    const Value boss = Boss::GetMosterCfg(int(GetCfg()["nBossId"].Int()));
    Ad::Show(Ad::CrossKing, {{"name", boss["name"]}, {"move", CrossServer::WZ}});
  }

  // The totals are stored even if the bar is closed, so it shows them when it opens. A new
  // interval restarts the bar; otherwise only its text changes.
  void OnPaid(int rate, int64_t all_exp, int64_t all_items, bool begins) {
    paoRate = rate;
    exp_ = all_exp;
    items_ = all_items;
    if (!IsOpenByDef("CrossServerWZOpt2")) return;
    begins ? ShowBar() : ActivityBaseTimeAwardView::SetAward("CrossServerWZOpt2", GetAwardStr());
  }
  std::string GetAwardStr() const {
    // Experience is shown in units of 10000, and the rest is dropped. Multiplying first matters:
    // 15000 at factor 2 gives 3, while dividing first would give 2.
    constexpr int kUnit = 10000;
    const Value awards = GetCfg()["awards"];
    return L("CrossServer.Wz15", {awards[1]["count"].Int() * paoRate / kUnit, exp_ / kUnit,
                                  awards[2]["count"].Int() * paoRate, items_});
  }

  int64_t exp_ = 0, items_ = 0;                        // received in this round
  double ends_ = 0, ad_after_ = 0, enters_after_ = 0;  // by the game's clock
};
static const HandlerOf<class CrossServerCtrl, CrossServerWZCC> king_hall;
PROVIDE(CrossServer::SetWZEnterCD, CrossServerWZCC::SetWZEnterCD);

// Asks for the time left whenever it is shown, since the stored one may be old.
struct CrossServerBossWZPage : SharedBossPage {
  CrossServerBossWZPage()
      : SharedBossPage({.boss = CrossServerWZCC::GetCfg()["nBossId"].Int(),
                        .awards = [] { return CrossServerWZCC::GetCfg()["showDrops"]; },
                        .desc = L("CrossServer.Wz11") + L("CrossServer.Wz12"),
                        .time = &CrossServerWZCC::GetTimeStr,
                        .enter = [] { CrossServer::SendEnter(CrossServer::WZ); },
                        .shown = [] { CrossServerWZCC::Instance->SendQueryWZ(); }}) {}
};
VIEW("CrossServer#Boss#WangZhe", CrossServerBossWZPage);

class CrossWZNpcView : public ActivityNpcView<NPC_DIALOG_TYPE::WANG_ZHE> {
  Value GetShowAward() override { return CrossServerWZCC::GetCfg()["showDrops"]; }
  std::string GetDesc() override { return L("CrossServer.Wz1") + L("CrossServer.Wz2"); }
  void ShowIndexCallBack(int) override {
    CrossServerWZCC::Instance->SendQueryWZ();
    TimerTxt("richCond", ON(GetTimeStr));
  }
  // A role that has just left the hall must wait.
  std::string GetTimeStr() {
    const int wait = CrossServerWZCC::Instance->GetWzEnterNextTime();
    // The timer's text callback also keeps the button up to date: it shows the seconds, such as
    // "5S", and can't be pressed until the wait is over.
    SetBtn("btnDo", wait > 0 ? std::to_string(wait) + "S" : L("CrossServer.Wz17"), wait <= 0);
    return CrossServerWZCC::GetTimeStr();
  }
};
VIEW("CrossServerWZNpc", CrossWZNpcView);

class CrossWZOptView : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"cross_halls_ui_cfg", 2}};
    view_pos = {160, 390};
  }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  // Fills in what comes from the config and stays the same. FlushPanel does the parts that depend
  // on the state.
  void LoadCallBack(int, int) override {
    const Value cfg = CrossServerWZCC::GetCfg(), boss = cfg["freshPos"], flag = cfg["capturePos"];
    N("labBoss").SetText(L("CrossServer.Wz4"));
    N("richBoss")
        .ParseRichText(L("CrossServer.Wz5", {Boss::GetMosterCfg(int(cfg["nBossId"].Int()))["name"], boss[1],
                                             boss[2], cfg["nBossId"]}),
                       19);
    N("richFlag3").ParseRichText(L("CrossServer.Wz9", {flag[1], flag[2], cfg["nCaptureId"]}), 19);
  }
  void FlushPanel() override {
    const bool is_capture = cc_->IsCapture();
    N("layoutBoss").SetVisible(cc_->bossState == KingHallCmd::Up);
    N("layoutFlag").SetVisible(is_capture);
    N("labEnd").SetText(cc_->bossState == KingHallCmd::Waits ? L("CrossServer.Wz3") : "");
    N("labFlag").SetText(L("CrossServer.Wz6", {cc_->paoRate}));
    // The text gets 1 if the factor is raised and 0 if not.
    N("richFlag1").ParseRichText(L("CrossServer.Wz7", {int(cc_->paoRate > 1)}), 19);
    N("richFlag2")
        .ParseRichText(
            L("CrossServer.Wz8",
              {cc_->guildName.empty() ? L("Common.No") : RichTextUtil::WithoutMarks(cc_->guildName)}),
            19);
    // The bar belongs to the fight for the flag. One that is already open is left alone, because
    // ShowBar would start its interval from the beginning.
    if (!is_capture)
      CloseViewByDef("CrossServerWZOpt2");
    else if (!IsOpenByDef("CrossServerWZOpt2"))
      cc_->ShowBar();
    // Drops the old countdown, which GetTimeStr would otherwise repeat after the state has
    // changed.
    time_ = "";
    N("labTime").SetText(GetTimeStr());
  }
  // When the time runs out, the last text stays until the next flush.
  std::string GetTimeStr() override {
    if (const double left = cc_->GetLeft(); cc_->IsCapture() && left > 0)
      time_ = L("CrossServer.Wz10", {TimeUtil::FormatSecond2HMS(left)});
    return time_;
  }
  // Leaving goes through the server like entering, with 0 as the destination.
  void SureExit() override { CrossServer::SendEnter(0); }
  bool NeedHide(int scene_id, SceneType, int) override { return !CrossServerWZCC::GetIsWzScene(scene_id); }
  // The bar is a window of its own and would otherwise stay open.
  void CloseCallBack() override { CloseViewByDef("CrossServerWZOpt2"); }

  CrossServerWZCC* cc_ = CrossServerWZCC::Instance;
  std::string time_;
};
VIEW("CrossServerWZOpt", CrossWZOptView);

// Takes its behaviour from the base and adds only the layout; ShowBar and SetAward reach it by its
// window name.
struct CrossWZOpt2View : ActivityBaseTimeAwardView {
  void InitSkin() override { config_tab = {{"cross_halls_ui_cfg", 9}}; }
};
VIEW("CrossServerWZOpt2", CrossWZOpt2View);
