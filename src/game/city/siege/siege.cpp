// The siege of the royal city: who has which points while guilds fight for it, and who holds it in the end.
#include "game/activity/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"

class ActivitySBKCC : public ActivityHandler {
  SINGLETON(ActivitySBKCC)
  std::string occupyGuild;              // "": nobody holds it
  Value guildList = Value::NewTable();  // {name, point} each

  void SendQuerySBKRank() { SendBaseProto(31); }
  void ReadInfo(MsgReader& in) {
    occupyGuild = in.Str();
    ReadTime(in);
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(43, ON(ReadUpdateInfo));
    RegisterProtocol(44, ON(ReadResultInfo));
    RegisterProtocol(49, ON(ReadTimeAward));
  }

  void ReadUpdateInfo(MsgReader& in) {
    guildList = Value::NewTable();
    for (int count = in.UChar(); count > 0; --count) {
      const std::string name = in.Str();
      guildList.Push({{"name", name}, {"point", in.Int()}});
    }
    FlushOpenByDef("ActSBKOpt");
  }

  // Who holds it, and the three guilds with most points.
  void ReadResultInfo(MsgReader& in) {
    ActivityBaseResultView::Result result;
    const std::string holder = in.Str();
    result.lines = {holder.empty() ? "" : L("ActSBK.Tip3", {holder})};
    result.ReadPlaces(in, "ActSBK.Tip4");
    result.mine = L("ActSBK.Tip5", {in.UShort()});
    result.awards = ReadAwards(in);
    ActivityBaseResultView::Show("ActSBKResult", result);
    occupyGuild.clear();
    guildList = Value::NewTable();
  }

  void ReadTimeAward(MsgReader& in) {
    const int awardTime = in.UChar();
    if (!awardTime) return ActivityBaseTimeAwardView::Show("ActSBKAward", 0);
    const std::string awardExp = GlobalFunc::ConverMoney(in.Int(), 0);
    ActivityBaseTimeAwardView::Show("ActSBKAward", awardTime, L("ActSBK.Tip8"),
                                    L("ActSBK.Tip7", {awardExp, in.Int()}));
  }
};

static const DailyActivity siege{
    DAILY_ACTIVITY_TYPE::SBK, [](MsgReader& in) { ActivitySBKCC::Instance->ReadInfo(in); }, {"ActSBKOpt"}};

VIEW("ActSBKResult", ActivityBaseResultView);
VIEW("ActSBKAward", ActivityBaseTimeAwardView);

class ActivitySBKOptView : public ActivityPanel {
  static Value GetCfg() { return Cfg("GuildSiegeConfig"); }

  void InitSkin() override { config_tab = {{"siege_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(FlushPanel));
    Click("btnAward", [] {
      const Value ranks = IS_ON_CROSSSERVER ? CombineRow(Cfg("GuildCrossWarCfg")["lists"])["rankAwards"]
                                            : GetCfg()["rankAwards"];
      Activity::ShowRankAwards(L("ActSBK.Tip2"), ranks, "");
    });
    Click("btnRank", [] { ActivitySBKCC::Instance->SendQuerySBKRank(); });
    Click("btnGo", [] {
      const Value at = GetCfg()["enterFightPoint"];
      Guaji::MoveToPos(SceneApi::GetSceneId(), int(at["x"].Int()), int(at["y"].Int()), 1);
    });
  }
  void FlushPanel() override {
    const auto& cc = *ActivitySBKCC::Instance;
    std::string names, points;
    for (const Value& guild : cc.guildList) {
      names += guild["name"].Str() + "\n";
      points += guild["point"].Str() + "\n";
    }
    N("richGuild").ParseRichText(names, 18, COLOR3B::BLUE2);
    N("richPoint").ParseRichText(points, 18, COLOR3B::WHITE_1);
    const bool is_held = !cc.occupyGuild.empty();
    N("richOccupy")
        .ParseRichText(L("ActSBK.Tip6", {is_held ? COLORSTR::YELLOW3 : COLORSTR::RED,
                                         is_held ? cc.occupyGuild : L("Common.No")}));
    N("btnGo").SetVisible(SceneApi::GetSceneId() != GetCfg()["FightSceenId"].Int());
  }
  double GetLastTime() override { return ActivitySBKCC::Instance->GetLastTime(); }
};
VIEW("ActSBKOpt", ActivitySBKOptView);
