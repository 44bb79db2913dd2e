// The siege of the royal city: the points of guilds during the fight, and the result.
#include "game/activity/api.h"
#include "game/city/siege/commands.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"

// Keeps what the server last told about the siege. Messages write the holder, the guilds and the
// time left; the panel below holds no copy and reads them from here at each redraw.
class ActivitySBKCC : public ActivityHandler {
  SINGLETON(ActivitySBKCC)
  std::string occupyGuild;              // "": none
  Value guildList = Value::NewTable();  // {rank, name, point} each

  void SendQuerySBKRank() { SendProto(SiegeCmd::kAskStanding); }
  void OnInfo(const SiegeCmd::Info& info) {
    occupyGuild = info.holder;
    // The panel gets this time back through its own GetLastTime.
    SetLastTime(info.left);
  }

 private:
  void RegisterAllProtocols() override {
    // The list replaces the former one as a whole, so guilds that dropped out vanish. Storing it
    // comes before the redraw, which reads guildList.
    RegisterProtocol(SiegeCmd::kGuilds, [this](const List<ActivityCmd::Ranked>& first) {
      guildList = ActivityCmd::ListRanks(first);
      FlushOpenByDef("ActSBKOpt");
    });
    RegisterProtocol(SiegeCmd::kResult, ON(OnResult));
    // A message with 0 seconds carries neither experience nor prestige.
    RegisterProtocol(SiegeCmd::kNextPay, [](int seconds, int exp, int prestige) {
      ActivityBaseTimeAwardView::Show("ActSBKAward", seconds, L("ActSBK.Tip8"),
                                      L("ActSBK.Tip7", {GlobalFunc::ConverMoney(exp, 0), prestige}));
    });
  }

  // Shows the guild that holds the city, and the three guilds with the most points.
  void OnResult(const std::string& holder, const ActivityCmd::Result& told) {
    // The first line stays empty if no guild holds the city.
    ActivityBaseResultView::Result result{
        .lines = {holder.empty() ? "" : L("ActSBK.Tip3", {RichTextUtil::WithoutMarks(holder)})}};
    result.Add(told, "ActSBK.Tip4", "ActSBK.Tip5");
    ActivityBaseResultView::Show("ActSBKResult", result);
    // Without this, the panel of the next siege would begin with the holder and points of this
    // one.
    occupyGuild.clear();
    guildList = Value::NewTable();
  }
};
MODULE(ActivitySBKCC);

// Instance is looked up when a message arrives, not here, so the singleton need not exist yet when
// this static object is built.
static const DailyActivity siege{DAILY_ACTIVITY_TYPE::SBK,
                                 [](const SiegeCmd::Info& info) { ActivitySBKCC::Instance->OnInfo(info); },
                                 {"ActSBKOpt"}};

VIEW("ActSBKResult", ActivityBaseResultView);
VIEW("ActSBKAward", ActivityBaseTimeAwardView);

class ActivitySBKOptView : public ActivityPanel {
  struct GuildCell : BaseRender {
    void OnFlush() override {
      // ParseRichText would take marks inside a guild's name for formatting, so they are removed
      // first.
      N("richGuild").ParseRichText(RichTextUtil::WithoutMarks(data["name"].Str()), 18, COLOR3B::BLUE2);
      N("richPoint").ParseRichText(data["point"].Str(), 18, COLOR3B::WHITE_1);
    }
    // An empty node, so a selected row gets no highlight.
    Node CreateSelectEffect() override { return {}; }
  };
  static Value GetCfg() { return Cfg("GuildSiegeConfig"); }

  void InitSkin() override { config_tab = {{"siege_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    guilds_ = CreateListView("phGuilds", "phGuild", ClassOf<GuildCell>());
    // The text and the button depend on the scene as well as on messages, so a change of scene
    // needs a redraw of its own.
    Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(FlushPanel));
    Click("btnAward", [] {
      // On a cross server the awards come from the table of that war; otherwise from the one that
      // the local server pays by rank.
      const Value ranks = IS_ON_CROSSSERVER ? CombineRow(Cfg("GuildCrossWarCfg")["lists"])["rankAwards"]
                                            : GetCfg()["rankAwards"];
      Activity::ShowRankAwards(L("ActSBK.Tip2"), ranks, "");
    });
    Click("btnRank", [] { ActivitySBKCC::Instance->SendQuerySBKRank(); });
    Click("btnGo", [] {
      // The walk stays within the present scene. At the siege it ends before the gate while that
      // stands, and leads into the palace once the door is open.
      const Value at = GetCfg()["enterFightPoint"];
      Guaji::MoveToPos(SceneApi::GetSceneId(), int(at["x"].Int()), int(at["y"].Int()));
    });
  }
  void FlushPanel() override {
    const auto& cc = *ActivitySBKCC::Instance;
    guilds_->SetDataList(cc.guildList);
    // An empty holder gives the word for none in red, a name is shown in yellow.
    const bool is_held = !cc.occupyGuild.empty();
    N("richOccupy")
        .ParseRichText(
            L("ActSBK.Tip6", {is_held ? COLORSTR::YELLOW3 : COLORSTR::RED,
                              is_held ? RichTextUtil::WithoutMarks(cc.occupyGuild) : L("Common.No")}));
    // Inside the fight scene there is nowhere left to go, so the button is hidden.
    N("btnGo").SetVisible(SceneApi::GetSceneId() != GetCfg()["FightSceenId"].Int());
  }
  double GetLastTime() override { return ActivitySBKCC::Instance->GetLastTime(); }

  Own<ListView> guilds_;
};
VIEW("ActSBKOpt", ActivitySBKOptView);
