// The world boss, which all players fight together. Players and guilds are ranked by damage, and a player can buy bonuses of damage.
#include "game/activity/api.h"
#include "game/guild/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/world_boss/commands.h"
#include "game/world_boss/types.h"
#include "ui/cost/cost.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

// Keeps what the server told last. The windows further down read it from here and hold no copies
// of their own.
class ActivityWorldBossCC : public ActivityHandler {
  SINGLETON(ActivityWorldBossCC)
  static Value GetCfg() { return Cfg("WorldBossCfg"); }

  struct Ranking {
    int rank = 0;  // 0: none
    int64_t point = 0;
    Value list = Value::NewTable();  // {rank, name, point} each
  };
  Ranking mine, guild;
  int buyGuWu = 0;  // how often the player has paid

  // With 5 for sale and 2 bought, 3 are left. At 0 the button for buying is disabled.
  int GetGuWuCount() const { return int(GetCfg()["maxTimes"].Int()) - buyGuWu; }  // that are left
  // Without an argument it describes a single bonus. With a rate of 10, three bonuses read as 30.
  static std::string FormatBuff(int times = 1) {
    return L("ActWorldBoss.Tip11", {GetCfg()["gwAddRate"].Int() * times});
  }
  // The result doesn't clear the ranking, as its window waits until the player has dug.
  void OnInfo(const WorldBossCmd::Info& info) {
    // Info also comes after each purchase, while the panel is open, and must not wipe the ranking
    // then. A closed panel is taken as the sign of a new arrival.
    if (!IsOpenByDef("ActWorldBossOpt")) mine = guild = {};  // the role has just arrived
    // The server's count replaces the client's, which is why buying doesn't count up here.
    buyGuWu = info.inspired;
  }
  void SendBuyWorldBossGuWu() { SendProto(WorldBossCmd::kInspire); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WorldBossCmd::kRanks, ON(OnRanks));
    RegisterProtocol(WorldBossCmd::kResult, ON(OnResult));
  }

  // The same message serves players and guilds, told apart by kind. The ranking is replaced as a
  // whole, so nothing of the former one remains. The boss's id isn't needed.
  void OnRanks(int64_t, int kind, int rank, int64_t points, const List<WorldBossCmd::Ranked>& first) {
    Ranking& ranking = kind == WorldBossCmd::Players ? mine : guild;
    ranking = {.rank = rank, .point = points, .list = ActivityCmd::ListRanks(first)};
    FlushOpenByDef("ActWorldBossOpt");
  }

  void OnResult(const WorldBossCmd::Result& told) {
    auto text = [](int rank) { return rank > 0 ? std::to_string(rank) : L("Common.No"); };
    // The name of the last striker is empty if the boss hasn't fallen, and its line is then empty,
    // too. Marks are removed from the name because the line is rich text and would take them for
    // formatting.
    ActivityBaseResultView::Result result{
        .lines = {told.last.empty() ? "" : L("ActWorldBoss.Tip8", {RichTextUtil::WithoutMarks(told.last)})},
        .mine = L("ActWorldBoss.Tip10", {text(told.rank), text(told.guild_rank)}),
        .awards = Value::ListOf(told.awards),
        .stays = true};
    result.AddPlaces(told.first, "ActWorldBoss.Tip9");
    ActivityBaseResultView::Show("ActWorldBossResult", result);
    // The fight is over, so bonuses are of no more use. The main panel isn't closed, as the player
    // may still be in the scene to dig.
    for (const char* bonus : {"ActWorldBossOpt2", "ActWorldBossGuWu"}) CloseViewByDef(bonus);
    buyGuWu = 0;
  }
};
MODULE(ActivityWorldBossCC);

static const DailyActivity world_boss{DAILY_ACTIVITY_TYPE::WORLD_BOSS,
                                      [](const WorldBossCmd::Info& info) {  // its panel shows no time
                                        // OnInfo recognises an arrival by the closed panel, so it
                                        // has to run before the panel is opened.
                                        ActivityWorldBossCC::Instance->OnInfo(info);
                                      },
                                      {"ActWorldBossOpt", "ActWorldBossOpt2"}};

VIEW("ActWorldBossNpc", ActivityNpcView<NPC_DIALOG_TYPE::WORLD_BOSS>);
VIEW("ActWorldBossResult", ActivityBaseResultView);

class ActivityWorldBossOptView : public ActivityPanel {
  // These are the numbers of the tabs, counted from 1, and also the keys of the titles in Tip4.
  enum Tab { Players = 1, Guilds };

  void InitSkin() override { config_tab = {{"world_boss_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    // Made before the tabs, because their callback fills this list and scrolls it.
    ranking_ = CreateListView("phRank", "phRankCell", ClassOf<RankCell>());
    const Value names = Language("ActWorldBoss")["Tip3"];
    tabbar_ = New<Tabbar>();
    tabbar_->SetTabbtnInterH(0);
    tabbar_->CreateAt(Ph("phTabs"),
                      [this](int) {
                        // The list gets the other ranking first and is then scrolled up, so that
                        // the player doesn't start in the middle of it.
                        FlushPanel();
                        ranking_->JumpToTop();
                      },
                      {names[1].Str(), names[2].Str()});
    Click("btnAward", ON(OnAward));
  }
  void FlushPanel() override {
    const auto& cc = *ActivityWorldBossCC::Instance;
    const bool of_guilds = tabbar_->GetCurSelectIndex() == Guilds;
    const auto& shown = of_guilds ? cc.guild : cc.mine;
    const std::string points = GlobalFunc::ConverMoney(shown.point, 1);
    ranking_->SetDataList(shown.list);
    // A player with rank 0 reads Tip2 instead of a number. In the tab of guilds, one who has no
    // guild gets a text of its own without rank or points.
    N("richInfo")
        .ParseRichText(!of_guilds           ? L("ActWorldBoss.Tip1",
                                                {shown.rank ? Value(shown.rank) : L("ActWorldBoss.Tip2"), points})
                       : Guild::HaveGuild() ? L("ActWorldBoss.Tip5", {shown.rank, points})
                                            : L("ActWorldBoss.Tip6"));
  }
  // The guilds' awards depend on how long the server has been open. The choice is made by the
  // function that the local server also uses for paying, so both follow one rule.
  void OnAward() {
    const int tab = tabbar_->GetCurSelectIndex();
    Activity::ShowRankAwards(
        Language("ActWorldBoss")["Tip4"][tab].Str(),
        tab == Players ? ActivityWorldBossCC::GetCfg()["awardlist"] : GetBossGuildAwards(GetOpenServerDays()),
        "");
  }

  // Leaving asks for confirmation only while the scene has a boss. The scene may not exist, hence
  // the first test.
  bool GetExitNeedAlert() override { return Scene::Instance && Scene::Instance->GetFirstBoss(); }
  std::string GetExitDesc() override { return "BOSS尚未死亡，是否退出场景？"; }

  Own<Tabbar> tabbar_;
  Own<ListView> ranking_;
};
VIEW("ActWorldBossOpt", ActivityWorldBossOptView);

// Shows the bonus of damage that the player has bought, with a button for more.
class ActivityWorldBossOpt2View : public BaseView {
  void InitSkin() override {
    config_tab = {{"world_boss_ui_cfg", 2}};
    SetRootNodeOffPos({0, 220}, false, {0.5f, 0});  // above the notices
  }
  void LoadCallBack(int, int) override {
    // The count of bonuses comes with the activity's info, so its event is the moment to redraw.
    Bind(Activity::EventUpdateInfo, ON(FlushPanel));
    Click(
        "btn", [] { OpenViewByDef("ActWorldBossGuWu"); }, true);
  }
  void FlushPanel() override {
    N("rich").ParseRichText(ActivityWorldBossCC::FormatBuff(ActivityWorldBossCC::Instance->buyGuWu), 20);
  }
};
VIEW("ActWorldBossOpt2", ActivityWorldBossOpt2View);

class ActivityWorldBossGuWuView : public PopupView {
  void InitSkin() override { config_tab = {{"world_boss_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    Bind(Activity::EventUpdateInfo, ON(FlushPanel));
    // The colour of the price depends on both kinds of diamonds, so a change of either redraws the
    // window.
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushPanel));
    N("richAttr").ParseRichText(ActivityWorldBossCC::FormatBuff(), 20);
    Click("btnSure", ON(OnBuy));
  }
  void FlushPanel() override {
    const int left = ActivityWorldBossCC::Instance->GetGuWuCount();
    N("richDesc")
        .ParseRichText(L("ActWorldBoss.Tip7", {GlobalFunc::GetColorStr(left > 0), left,
                                               GlobalFunc::GetColorStr(CanPay()), GetPrice()}),
                       20);
    // Only the number left disables the button. A lack of money just changes the colour of the
    // price, since pressing then leads to the dialog about money.
    N("btnSure").SetEnabled(left > 0);
  }
  static int64_t GetPrice() { return ActivityWorldBossCC::GetCfg()["needZs"].Int(); }
  static bool CanPay() { return RoleData::Instance->GetAllDiamond() >= GetPrice(); }
  void OnBuy() {
    // The function passed runs only if the player can pay; otherwise nothing is sent and the
    // window stays open.
    Cost::OfDiamonds(GetPrice()).Send([this] {
      // Worked out before sending, because the answer changes the count. With 1 left, this
      // purchase is the last and the window has nothing more to offer.
      const bool is_last = ActivityWorldBossCC::Instance->GetGuWuCount() <= 1;
      ActivityWorldBossCC::Instance->SendBuyWorldBossGuWu();
      if (is_last) CloseHelper();
    });
  }
};
VIEW("ActWorldBossGuWu", ActivityWorldBossGuWuView);
