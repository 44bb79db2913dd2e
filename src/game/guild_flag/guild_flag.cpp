// Guild flags: guilds fight for three flags. Each flag raises the awards for their members in the scene.
#include "game/activity/api.h"
#include "game/guild_flag/commands.h"
#include "game/guild_flag/types.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

// Holds the client's copy of the fight. OnInfo brings the player's own points and rank, kFlags
// brings holders and rate, and the panel reads these fields whenever it is flushed.
class ActivityGuildFlagCC : public ActivityHandler {
  SINGLETON(ActivityGuildFlagCC)
  int64_t myPoint = 0;
  int myRank = 0;               // 0: none
  int myRate = 1;               // factor of the player's points
  List<std::string> guildList;  // holder of each flag; "": none

  // The server picks its table with the same function, so the awards shown match those given as
  // long as both sides count the same open days.
  static Value GetRankAwards() { return GetFlagRankAwards(GetOpenServerDays()); }
  void SendQueryGuildFlagRank() { SendProto(GuildFlagCmd::kAskStanding); }
  void OnInfo(const GuildFlagCmd::Info& info) {
    SetLastTime(info.left);
    myPoint = info.points;
    myRank = info.rank;
  }

 private:
  void RegisterAllProtocols() override {
    using namespace GuildFlagCmd;
    // The names arrive in the order of the flags, and the panel relies on that: guildList[1]
    // belongs to the first entry of captures.
    RegisterProtocol(kFlags, [this](const std::string& first, const std::string& second,
                                    const std::string& third, int rate) {
      guildList = {first, second, third};
      myRate = rate;
      FlushOpenByDef("ActGuildFlagOpt");
    });
    RegisterProtocol(kResult, ON(OnResult));
    // When no further award is due, the server sends 0 seconds and leaves out both amounts.
    RegisterProtocol(kNextPay, [](int seconds, int exp, int coins) {
      ActivityBaseTimeAwardView::Show("ActGuildFlagAward", seconds, L("ActGuildFlag.Tip10"),
                                      L("ActGuildFlag.Tip9", {GlobalFunc::ConverMoney(exp, 0), coins}));
    });
  }

  void OnResult(const ActivityCmd::Result& told) {
    ActivityBaseResultView::Result result;
    result.Add(told, "ActGuildFlag.Tip2", "ActGuildFlag.Tip3");
    ActivityBaseResultView::Show("ActGuildFlagResult", result);
    // Goes back to the initial values, so that the next fight does not open with the points, rate
    // and holders of this one.
    myPoint = myRank = 0;
    myRate = 1;
    guildList.Clear();
  }
};
MODULE(ActivityGuildFlagCC);

static const DailyActivity guild_flag{
    DAILY_ACTIVITY_TYPE::GUILD_FLAG,
    [](const GuildFlagCmd::Info& info) { ActivityGuildFlagCC::Instance->OnInfo(info); },
    {"ActGuildFlagOpt"}};

VIEW("ActGuildFlagNpc", ActivityNpcView<NPC_DIALOG_TYPE::GUILD_FLAG>);
VIEW("ActGuildFlagResult", ActivityBaseResultView);
VIEW("ActGuildFlagAward", ActivityBaseTimeAwardView);

class ActivityGuildFlagOptView : public ActivityPanel {
  void InitSkin() override { config_tab = {{"guild_flag_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    Click("btnAward",
          [] { Activity::ShowRankAwards(L("ActGuildFlag.Tip4"), ActivityGuildFlagCC::GetRankAwards(), ""); });
    Click("btnRank", [] { ActivityGuildFlagCC::Instance->SendQueryGuildFlagRank(); });
  }
  void FlushPanel() override {
    const auto& cc = *ActivityGuildFlagCC::Instance;
    // Rank 0 means unranked and gets a text of its own instead of a number.
    const std::string rank = cc.myRank ? L("ActGuildFlag.Tip7", {cc.myRank}) : L("Rank.Tip1");
    N("labMyPoint").SetText(L("ActGuildFlag.Tip6", {cc.myPoint, rank}));
    N("labRate").SetText(L("ActGuildFlag.Tip5", {cc.myRate}));
    // Raised before use, so it counts from 1: the second capture fills richflag2 with
    // guildList[2].
    int index = 0;
    for (const Value& flag : Cfg("GuildCaptureCfg")["captures"]) {
      const Value at = flag["freshPos"];
      const std::string way = L("ActGuildFlag.Tip1", {at[1], at[2], flag["nMonsterId"]});
      ++index;
      // The guild's name loses its marks before it is put into the text, since ParseRichText would
      // otherwise read them as formatting.
      N({"richflag", index})
          .ParseRichText(Format(flag["name"].Str(), {RichTextUtil::WithoutMarks(cc.guildList[index])}) +
                         "  " + way);
    }
  }
  double GetLastTime() override { return ActivityGuildFlagCC::Instance->GetLastTime(); }
};
VIEW("ActGuildFlagOpt", ActivityGuildFlagOptView);
