// The magic formation: the player opens it layer by layer, and each evening the boss that these hold breaks free.
#include "feature.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/open_server/games/commands.h"
#include "game/open_server/games/types.h"
#include "game/scene/scene.h"
#include "ui/handlers.h"

// Holds the number of opened layers as the server reports it. That number picks the boss, tells
// whether the formation is complete and feeds the reminder. The server also announces the boss's
// release, which becomes a window and a line in the chat.
class OSFormationCC : public BaseProtocol {
  SINGLETON(OSFormationCC)

  void Init() override {
    BaseProtocol::Init();
    RegistRemind("OpenServerFormation", "OpenServer#Formation",
                 [this] { return !IsComplete() && GetStones() > 0; });
    // The reminder depends on the stones in the bag, so it is tied to their item id.
    CommonCtrl::Instance->AddRelatedId({GetCostId()}, "OpenServerFormation");
  }

  static Value GetCfg() { return Cfg("MagicArrayCfg"); }
  static int GetCostId() { return int(GetCfg()["consumes"][1]["id"].Int()); }
  static int GetStones() { return BagApi::GetItemNumInBagById(GetCostId()); }

  int GetLayer() const { return curLayer_; }
  bool IsComplete() const { return curLayer_ >= GetCfg()["maxCount"].Int(); }
  Value GetCurBossCfg() const { return GetCfg()["bossLists"][MagicArray::GetBossRow(curLayer_)]; }
  // Seconds until the boss breaks free.
  static double GetRefreshTime() {
    constexpr double kDay = 86400;
    // This is kFree less the seconds since midnight. If kFree were 72000, that is 20:00, then
    // 18:00 gives 21600 - 14400 = 7200. At 21:00 it gives -3600, and adding a day makes 82800, the
    // time until tomorrow's release.
    const double left = TimeUtil::TodayServerLeftTime() - (kDay - MagicArray::kFree);
    return left >= 0 ? left : left + kDay;
  }
  void SendOpen() {
    // While an earlier request is still open another call is dropped, so quick taps don't send
    // several.
    if (!due_.IsOpen()) due_.Watch([this] { SendProto(GamesCmd::kOpenLayer); });
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(GamesCmd::kBossFree, ON(TellBoss));
    RegisterProtocol(GamesCmd::kLayers, [this](int layers) {
      // The page and the reminder both read the layer, so it is stored before they are refreshed.
      curLayer_ = layers;
      FlushOpenByDef("OpenServer#Formation");
      DoRemindDelayTime("OpenServerFormation");
    });
  }

  static bool LiesDead(int monster_id) {
    // A boss that isn't in the scene's list doesn't count as dead, nor does one while there is no
    // scene. A player elsewhere therefore keeps the notice.
    return Scene::Instance && std::ranges::any_of(Scene::Instance->GetMonsterList(), [=](const Monster* who) {
             return who->GetMonsterId() == monster_id && who->IsRealDead();
           });
  }

  void TellBoss(int row) {
    constexpr int kPoint = MagicArray::kPoint, kFight = 2;
    const Value boss = GetCfg()["bossLists"][row], at = boss["freshPos"];
    // No notice is given for a row that the table lacks, or to a role below the level that the
    // formation needs.
    if (!boss || RoleData::Instance->GetRoleLevel() < GetCfg()["needLev"].Int()) return;
    const int monster = int(boss["nBossId"].Int()), x = int(at[1].Int()), y = int(at[2].Int());
    // Both functions copy the boss and its place, so the notice keeps to this boss whatever layers
    // are opened later.
    Boss::ShowRemindView({.monster = monster,
                          .desc = L("OpenServer.Tip64"),
                          .go = Tie([=] { GlobalFunc::TransferTo(kPoint, x, y, kFight); }),
                          .is_over = Tie([=] { return LiesDead(monster); })});
    // The link in the chat carries the same place and last argument as the button of the window,
    // so both lead to the same spot.
    Chat::AddSystemMsg(
        L("OpenServer.Tip65", {Boss::GetMosterCfg(monster)["name"],
                               Format("{moveto;%d;%s;%d;%d;%d}", {kPoint, L("Boss.Tip16"), x, y, kFight})}));
  }

  int curLayer_ = 0;
  GameNet::Request due_;
};
static const HandlerOf<class OpenServerCtrl, OSFormationCC> formation_handler;

class OSFormationPage : public SubActView {
  void InitSkin() override { config_tab = {{"open_server_games_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    model_ = CreateModel("phModel", ResPath::GetMonsterAnimPath);
    awards_ = CreateGridScroll("phAwards", {}, ClassOf<ItemCell>(), 3, 90);
    awards_->SetDataList(ItemData::GetJobAwards(OSFormationCC::GetCfg()["showAwards"]));
    SetDesc(OSFormationCC::GetCfg()["desc"].Str());
    // The text is worked out anew at each call, so the countdown turns to the next day by itself
    // once the release has passed.
    TimerTxt("richRefresh", [] {
      return Format("距离BOSS冲破封印还剩：{color;ee1212;%s}",
                    {TimeUtil::FormatSecond2Str(OSFormationCC::GetRefreshTime())});
    });
    Click("btnDo", ON(OnClickDo));
    // Stones may come or go while the page is open, and the cost, the count and the button depend
    // on them.
    OnBagChange(ON(FlushPanel));
  }
  void FlushPanel() override {
    const int stones = OSFormationCC::GetStones();
    const std::string_view color = GlobalFunc::GetColorStr(stones > 0);
    // The boss follows from the opened layers, so its model and name may change after an opening.
    const Value boss = cc_->GetCurBossCfg(), monster = Boss::GetMosterCfg(int(boss["nBossId"].Int()));
    model_->Show(int(monster["modelid"].Int()));
    N("labName").SetText(monster["name"]);
    N("richLayer").ParseRichText(Format("{color;ffca3b;当前魔法结阵等级为：%d层}", {cc_->GetLayer()}));
    N("richCost")
        .ParseRichText(Format("开启消耗一块{costlink;%d;;2;%s}", {OSFormationCC::GetCostId(), color}));
    N("richCount").ParseRichText(Format("拥有的魔法神石数量：{color;%s;%d个}", {color, stones}));
    // One stone is enough for a layer, so the button and its effect ask merely whether there is
    // one.
    SetBtn("btnDo", "结 阵", true, stones > 0);
    N("btnDo").AddRemindEffect(stones > 0);
  }
  void OnClickDo() {
    const Value level = OSFormationCC::GetCfg()["needLev"];
    // The first condition that fails names itself and ends the call: level, then stones, then the
    // highest layer. The request is sent only if none of them stands in the way.
    if (RoleData::Instance->GetRoleLevel() < level.Int())
      return FloatingTopRightText(Format("等级不足%d，无法结阵", {level}));
    if (!OSFormationCC::GetStones()) return FloatingTopRightText("魔法神石不足");
    if (cc_->IsComplete()) return FloatingTopRightText("结阵已达最高层数");
    cc_->SendOpen();
  }

  OSFormationCC* cc_ = OSFormationCC::Instance;
  Own<ModelAnimate> model_;
  Own<GridScroll> awards_;
};
VIEW("OpenServer#Formation", OSFormationPage);
