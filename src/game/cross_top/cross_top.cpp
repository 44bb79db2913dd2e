// The summit contest: all against all, on a peak of the cross server. At its end the winner is announced to all players.
#include "game/activity/api.h"
#include "game/cross_server/api.h"
#include "game/cross_top/api.h"
#include "game/cross_top/commands.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/busy.h"
#include "ui/handlers.h"
#include "ui/people/rank_place.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/window/activity_panel.h"

// Keeps what the client knows of the contest: whether it is open, when it ends, the role's rank
// and points, and the first ranks. Messages change this state and then flush or open the panel,
// which reads it back through Instance. The full list and the winner's name are not kept; they go
// straight to their windows.
class CrossTopCC : public BaseProtocol {
  SINGLETON(CrossTopCC)
  void Init() override {
    BaseProtocol::Init();
    CommonCtrl::Instance->RegistViewDefByScene(int(Cfg("TopHuaShanCfg")["nSceneId"].Int()), "CrossTopOpt");
  }

 public:
  int myRank = 0;  // 0: none
  int64_t myPoint = 0;
  Value rank5 = Value::NewTable();  // the first ranks, {rank, name, point} each

  bool GetIsOpen() const { return isOpen_; }
  // Negative once the contest is over, and also before the first kTime, as the end is 0 then.
  double GetLeft() const { return time_fb_ - Status::NowTime; }
  static bool IsOwnScene(int scene_id) { return scene_id == Cfg("TopHuaShanCfg")["nSceneId"].Int(); }
  std::string GetRankText() const { return IsRanked() ? std::to_string(myRank) : L("Rank.Tip1"); }
  Color3B GetRankColor() const { return IsRanked() ? COLOR3B::WHITE_1 : COLOR3B::RED; }

  void SendEnter() { SendProto(CrossTopCmd::kEnter); }
  void SendQueryRank() { SendProto(CrossTopCmd::kAskAll); }

 private:
  void RegisterAllProtocols() override {
    using namespace CrossTopCmd;
    RegisterProtocol(kOpen, [this](bool is_open) {
      // Set before CheckCondType, since conditions tested there may ask CrossTop::isOpen.
      isOpen_ = is_open;
      CheckCondType("CrossTopOpen");
    });
    RegisterProtocol(kOwn, ON(SetOwn));
    RegisterProtocol(kRanks, [this](int rank, int64_t points, const List<Ranked>& first) {
      // The ranks go first because SetOwn flushes the panel; in the other order it would draw the
      // old ones.
      rank5 = ActivityCmd::ListRanks(first);
      SetOwn(rank, points);
    });
    RegisterProtocol(kTime, [this](int64_t left) {
      // Stored as a moment, so the countdown needs no more messages: 300 seconds left at 1000 make
      // an end at 1300.
      time_fb_ = Status::NowTime + double(left);
      // The panel opens just on the summit, so a message that arrives after the role has left
      // doesn't bring it up.
      if (IsOwnScene(SceneApi::GetSceneId())) OpenFlushByDef("CrossTopOpt");
    });
    RegisterProtocol(kAll, [](const List<Ranked>& all) {
      OpenFlushByDef("CrossTopRank", 0, "rank", {{"list", ActivityCmd::ListRanks(all)}});
    });
    RegisterProtocol(kWinner, [this](const std::string& name) {
      // The alert may have to wait, so the name is captured by value; the reference would not
      // outlive this call. Its marks are removed because the text is parsed as rich text.
      WhenFree(*this,
               [=, this] { ShowJustSure(alert_, L("CrossTop.Tip6", {RichTextUtil::WithoutMarks(name)})); });
    });
  }

  void SetOwn(int rank, int64_t points) {
    myRank = rank;
    myPoint = points;
    FlushOpenByDef("CrossTopOpt");
  }
  // Places 1 to 10 count as ranked. A role in place 11 is shown like one without a rank, although
  // its points are still displayed.
  bool IsRanked() const {
    constexpr int kLast = 10;
    return myRank > 0 && myRank <= kLast;
  }

  bool isOpen_ = false;
  double time_fb_ = 0;  // when the contest ends
  Own<Alert> alert_;
};
PROVIDE(CrossTop::isOpen, CrossTopCC::GetIsOpen);

class CrossTopCtrl : public HandlersCtrl<CrossTopCtrl, CrossTopCC> {
  SINGLETON(CrossTopCtrl)
};
MODULE(CrossTopCtrl);

// --- before the contest ---

class CrossTopView : public ActWindow4 {};
VIEW("CrossTop", CrossTopView);

class CrossTopPage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { awards = CreateItemListView("phAward"); }
    void OnFlush() override {
      N("labRank").SetText(data["dese"]);
      awards->SetData(data["awards"]);
    }
    Node CreateSelectEffect() override { return {}; }
    Own<ItemListView> awards;
  };

  void InitSkin() override { config_tab = {{"cross_top_skin", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetDataList(CombineRow(cfg_["rankAwards"])["awardLists"]);
    std::string rules;
    // The line break goes before a line, and not before the first, so the text has no empty line
    // at either end.
    for (const Value& line : cfg_["rule"]) rules += (rules.empty() ? "" : "\n") + line.Str();
    N("richRule").ParseRichText(rules, 18);
    Click("btnMatch", ON(OnClickMatch));
    Bind(Activity::EventOpenOrClose, ON(FlushPanel));
  }
  // Looks at the list of activities, not at the flag from kOpen. Several records may share the
  // type, and one open record is enough.
  void FlushPanel() override {
    bool is_open = false;
    for (const Value& record : Activity::AllActivitiesOpenTimeCfg())
      is_open |= record["type"].Int() == int(DAILY_ACTIVITY_TYPE::CROSS_TOP) && record["is_open"].Int() == 1;
    N("richOpen")
        .ParseRichText(is_open ? L("CrossTop.Tip4") : cfg_["openDesc"].Str(), 18,
                       is_open ? COLOR3B::GREEN : COLOR3B::RED);
  }
  // Tells the player which condition fails. The server tests both again in its Enter, but returns
  // there without a notice, so these texts are the explanation the player gets.
  void OnClickMatch() {
    constexpr double kUnit = 10000;
    const int64_t power = cfg_["needBattle"].Int(), circle = cfg_["needCricle"].Int();
    // The text shows the power in units of ten thousand: 2500000 becomes 250.
    if (RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_BATTLE_POWER) < double(power))
      return FloatingTopRightText(L("CrossTop.Tip2", {double(power) / kUnit}));
    if (RoleData::Instance->GetRoleCircle() < circle)
      return FloatingTopRightText(L("CrossTop.Tip3", {circle}));
    CrossTopCC::Instance->SendEnter();
  }

  const Value cfg_ = Cfg("TopHuaShanCfg");
  Own<ListView> list_;
};
VIEW("CrossTop#Top", CrossTopPage);

// --- during the contest ---

class CrossTopOptView : public ActivityPanel {
  void InitSkin() override { config_tab = {{"cross_top_skin", 3}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phRank", "phRankCell", ClassOf<RankCell>());
    N("richLink").ParseRichText(L("Common.UnderLine", {L("CrossTop.Tip1")}), 18, COLOR3B::GREEN);
    // Just asks for the full list; the window opens when kAll arrives.
    Click("richLink", [this] { cc_->SendQueryRank(); });
  }
  void FlushPanel() override {
    list_->SetDataList(cc_->rank5);
    N("labMyRank").SetText(cc_->GetRankText()).SetColor(cc_->GetRankColor());
    N("labPoint").SetText(cc_->myPoint);
  }
  double GetLastTime() override { return cc_->GetLeft(); }
  void SureExit() override { CrossServer::SendOut(); }
  bool NeedHide(int scene_id, SceneType, int) override { return !CrossTopCC::IsOwnScene(scene_id); }

  CrossTopCC* const cc_ = CrossTopCC::Instance;
  Own<ListView> list_;
};
VIEW("CrossTopOpt", CrossTopOptView);

class CrossTopRankView : public DetailView {
  struct Cell : BaseRender {
    void OnFlush() override {
      // The rows hold rank, name and points but no id, so the role's own row is found by its name.
      ShowRankPlace(*this, int(data["rank"].Int()), data["name"].Str() == RoleApi::GetRoleName());
      N("labName").SetText(data["name"]);
      N("labPoint").SetText(data["point"]);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"cross_top_skin", 4}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    N("labMyName").SetText(RoleApi::GetRoleName());
  }
  void OnFlush(const Value& t, int) override {
    const CrossTopCC& cc = *CrossTopCC::Instance;
    // A flush without "rank" keeps the list as it is and renews the role's own rank and points.
    if (const Value rank = t["rank"]) list_->SetDataList(rank["list"]);
    N("labMyRank").SetText(cc.GetRankText()).SetColor(cc.GetRankColor());
    N("labMyPoint").SetText(cc.myPoint);
  }

  Own<ListView> list_;
};
VIEW("CrossTopRank", CrossTopRankView);
