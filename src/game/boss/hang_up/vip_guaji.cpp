// Covers the screen while the role hangs up online, and counts the gains. Two taps end it.
#include "game/bag/api.h"
#include "game/boss/hang_up/gains.h"
#include "game/boss/hang_up/guaji_cc.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/common/common_ctrl.h"
#include "ui/window/scene_opt_view.h"

// Measures gains as the difference between what the role owns now and a copy taken at the opening,
// so it needs no message for a single award. UpdateTime works out the difference, and the second
// tap hands the result to BossVIPGuaJiResult.
class BossVIPGuaJiCom : public SceneOptBaseView {
  static constexpr int kMaterial = 8453;

  void InitSkin() override {
    config_tab = {{"boss_hang_skin", 5}};
    at_left = false;
    is_modal = true;
    background_opacity = 100;
  }
  void CreateRootNode() override {
    SceneOptBaseView::CreateRootNode();
    Node(real_root_node).AddClickEventListener(Tie([this] { OnClickRoot(); }));
  }

  void OpenCallBack() override {
    gains_ = {};
    nowBossCount_ = clickCount_ = 0;
    addBackExp_ = 0;
    startTime_ = Status::NowTime;
    // An empty bag may mean that its list hasn't come yet. The first whole list then renews
    // start_, or the items already owned would count as gains.
    has_bag_ = !BagApi::GetItemDataList()->empty();
    start_ = GetOwned();
    startExp_ = GetExp();
    startLevel_ = RoleData::Instance->GetRoleLevel();
  }
  void LoadCallBack(int, int) override {
    Bind(ObjectEventType::OBJ_DEAD, ON(OnDead));
    // After a reconnect the bag arrives later than the role. Further lists of the whole bag are ignored.
    OnBagChange([this](const std::shared_ptr<BagApi::BagChangeNotice>& news) {
      if (news->is_all && !std::exchange(has_bag_, true)) start_ = GetOwned();
    });
  }
  void CloseCallBack() override {
    CancelQuest(clickTimer_);
    // The countdown must end with this window, or it would still take the player out of the game.
    CloseViewByDef("BossGuaJiCountDown");
    CommonCtrl::Instance->inSpec = false;
    Fire(MainUIEventType::UPDATE_LEFT_STATE);
  }
  bool NeedHide(int, SceneType type, int) override { return type != SceneType::WildBoss; }

  // --- gains ---
  static int64_t GetExp() { return RoleData::Instance->GetExp() + RoleData::Instance->GetOverflowExp(); }
  // Follows the order of Column. Experience is 0 here, as it can't be compared across levels and
  // UpdateTime adds it up in steps.
  static decltype(HangUpGains::kills) GetOwned() {
    const RoleData& role = *RoleData::Instance;
    const int office = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["guan_zhi_ling"].Int());
    return {role.GetAllCoin(), role.GetBindGold(), 0, BagApi::GetItemNumInBagById(office),
            BagApi::GetItemNumInBagById(kMaterial)};
  }

  void UpdateTime() override {
    const int level = RoleData::Instance->GetRoleLevel();
    const int64_t exp = GetExp();
    // Adds what came since the last call, less recycled experience: from 1000 to 1500 with 200
    // recycled gives 300. At a new level the old start value no longer fits, so the experience now
    // held counts. This must come before the loop, which overwrites the column with 0.
    const int64_t learnt =
        gains_.kills[HangUpGains::Exp] + exp - addBackExp_ - (level == startLevel_ ? startExp_ : 0);
    startLevel_ = level;
    startExp_ = exp;
    // Cleared so that recycled experience is taken off once; its total stays in back_exp.
    addBackExp_ = 0;
    const auto owned = GetOwned();
    // Computed from the opening each time and not added up. Spending lowers a gain, but not below
    // 0.
    for (size_t i = 0; i < owned.size(); ++i) gains_.kills[i] = std::max<int64_t>(owned[i] - start_[i], 0);
    // The loop has just rebuilt the full difference, so all the recycled gold is taken off again:
    // 700 more gold with 500 recycled shows 200.
    gains_.kills[HangUpGains::Gold] =
        std::max<int64_t>(gains_.kills[HangUpGains::Gold] - gains_.back_gold, 0);
    gains_.kills[HangUpGains::Exp] = std::max<int64_t>(learnt, 0);
    gains_.Show(*this);
    N("labName").SetText(SceneApi::GetSceneName());
    N("labKills").SetText(L("Boss.Tip52", {nowBossCount_}));
  }

  // A flush without `recycle` changes nothing. The amounts are added, as several may come between
  // two updates.
  void OnFlush(const Value& t, int) override {
    const Value back = t["recycle"];
    if (!back) return;
    addBackExp_ += back["exp"].Int();
    gains_.back_exp += back["exp"].Int();
    gains_.back_gold += back["yb"].Int();
  }

  void OnDead(Character* who) {
    const auto* monster = dynamic_cast<Monster*>(who);
    const int64_t me = RoleData::Instance->GetRoleID();
    // An id of 0 counts nothing, as it could equal that of a monster that belongs to nobody.
    if (monster && me && monster->GetVo().ascriptionID == me) ++nowBossCount_;
  }

  // --- the end ---
  void OnClickRoot() {
    constexpr double kPause = 0.1, kPair = 2;
    // Drops a tap within 0.1 seconds of the last one that counted, so a touch reported twice can't
    // end hanging up.
    if (Status::NowTime < next_click_) return;
    next_click_ = Status::NowTime + kPause;
    if (++clickCount_ == 1) {
      // Without a second tap in 2 seconds the count returns to 0, and the next tap is a first one
      // again. After a second tap CloseCallBack cancels this timer.
      clickTimer_ = AddDelayTimer([this] { clickCount_ = clickTimer_ = 0; }, kPair);
      return;
    }
    UpdateTime();  // adds the gains of the last second
    BossGuaJiCC::Instance->SendStart(0);
    // The gains are still read after closing, so they must be reset in OpenCallBack and not in
    // CloseCallBack.
    CloseHelper();
    OpenFlushByDef("BossVIPGuaJiResult", 0, "result",
                   {{"kills", Value::ListOf(gains_.kills)},
                    {"recycled", Value::List({gains_.back_gold, gains_.back_exp})},
                    {"count", nowBossCount_},
                    {"time", Status::NowTime - startTime_}});
  }

  HangUpGains gains_;
  decltype(HangUpGains::kills) start_{};
  int64_t startExp_ = 0, addBackExp_ = 0;
  int startLevel_ = 0, nowBossCount_ = 0, clickCount_ = 0, clickTimer_ = 0;
  double startTime_ = 0, next_click_ = 0;
  bool has_bag_ = false;
};
VIEW("BossVIPGuaJi", BossVIPGuaJiCom);

// Shows what the second tap has handed over, so the numbers are the client's own count and not a
// report of the server.
class BossVIPGuaJiResult : public DetailView {
  void InitSkin() override { config_tab = {{"boss_hang_skin", 6}}; }
  void LoadCallBack(int, int) override { Click("btnDo", ON(CloseHelper)); }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    const Value result = t["result"];
    if (!result) return;
    HangUpGains::Of(result["kills"], result["recycled"]).Show(*this);
    N("labName").SetText(SceneApi::GetSceneName());
    N("richTime").ParseRichText(L("Boss.Lasted", {TimeUtil::FormatSecond2Str(result["time"].Num())}), 18);
    N("richKills").ParseRichText(L("Boss.Tip59", {result["count"]}), 18);
  }
};
VIEW("BossVIPGuaJiResult", BossVIPGuaJiResult);
