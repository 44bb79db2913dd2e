/*
 * Shows the blessings on offer with their awards, prices and numbers left, and sends the player's
 * choice to the server. It changes no number itself: the server's answer updates PrayCC, whose
 * event redraws the panel or closes it when nothing is left. Changes of money, experience or level
 * redraw it too, as they affect prices and the level shown.
 */
#include "game/pray/pray_cc.h"
#include "ui/cost/cost.h"
#include "ui/window/act_window.h"

class PrayView : public ActWindow5 {
  void InitSkin() override {
    ActWindow5::InitSkin();
    InsertSkinTo({"pray_ui_cfg", 1});
  }
  void LoadCallBack(int, int) override {
    using enum OBJ_ATTR::Key;
    Bind(PrayCC::EventInfo, ON(OnUpdate));
    OnRoleAttr(
        {ACTOR_BIND_DIAMOND, ACTOR_DIAMOND, ACTOR_EXP_L, ACTOR_EXP_H, CREATURE_LEVEL, ACTOR_REAL_LEVEL},
        ON(FlushPanel));
    day_ = CreateNumText("phDay", ResPath::GetCommonNum("fl_word_num_"), -12);
    day_->SetGravity(NumberBarGravity::Center);
    for (int kind : {PrayCC::Exp, PrayCC::Gold}) Click({"btnDo", kind}, [this, kind] { OnClickDo(kind); });
    TimerTxt("labTime", [] {
      const double now = GetServerTime();
      return "活动倒计时：" + TimeUtil::FormatSecond2HMS(TimeUtil::NowDayTimeEnd(now) - now);
    });
  }

  void FlushPanel() override {
    const bool is_early = PrayCC::IsEarly();
    N("grpEarly").SetVisible(is_early);
    N("imgLate").SetVisible(!is_early);
    day_->SetNumber(GetOpenServerDays());
    N("grpExpInfo").SetVisible(is_early);
    N("imgDone").SetVisible(!is_early);
    // Cleared each time, because FlushLv writes only when a level would be gained.
    N("richLv").ParseRichText("");
    if (is_early) FlushKind(PrayCC::Exp);
    FlushKind(PrayCC::Gold);
  }

  void FlushKind(int kind) {
    const Value next = cc_->GetNext(kind), award = next["awards"][1], price = next["consume"][1];
    if (!next) return;
    const int left = cc_->GetTimes(kind);
    const int64_t count = price["count"].Int();
    N({"richGain", kind}).ParseRichText(L("Pray.Tip4", {award["count"], ""}), 20, COLOR3B::YELLOW);
    if (award["type"].Int() == tagAwardType::qatExp) FlushLv(award["count"].Int());
    N({"richInfo", kind})
        .ParseRichText(
            L("Pray.Tip2", {GlobalFunc::GetColorStr(left > 0), left, GlobalFunc::GetColorStr(CanPay(kind)),
                            count ? std::to_string(count) : L("Common.Free")}));
    // A price of zero means a free blessing, and only that lights the red dot.
    N({"btnDo", kind}).SetMeaning(count).SetEnabled(left > 0).SetRemindFlag(left > 0 && !count);
  }

  // Shows the level that the role would reach with that much experience.
  void FlushLv(int64_t experience) {
    const auto& role = *RoleData::Instance;
    const Value table = Cfg("LevelUpExp");
    const int64_t level = role.GetAttr(OBJ_ATTR::ACTOR_REAL_LEVEL);
    int64_t pool = experience + role.GetExp(), gained = 0;
    // Each round pays for one level. With needs of 100 and 150 and a pool of 300, 200 and then 50
    // remain, so two levels are gained if the next needs more. A missing entry reads as zero and
    // ends the loop at the top level.
    for (int64_t need; (need = table[level + gained + 1].Int()) && pool >= need; ++gained) pool -= need;
    if (gained)
      N("richLv").ParseRichText(L("Pray.Tip3", {role.GetRoleLevel(), role.GetRoleLevel() + gained}), 24,
                                COLOR3B::YELLOW);
  }

  bool CanPay(int kind) const {
    const Value next = cc_->GetNext(kind);
    return next && Cost(next["consume"][1]).IsEnough();
  }
  void OnClickDo(int kind) {
    Cost(cc_->GetNext(kind)["consume"][1]).Send([this, kind] { cc_->SendPray(kind); }, kind);
  }

  void OnUpdate() {
    constexpr int kBlessed = 23;
    PlayEffectOnceNew(kBlessed);
    // The counts are already new here, as PrayCC stores them before it fires the event.
    cc_->PrayDone() ? CloseHelper() : FlushPanel();
  }

  PrayCC* cc_ = PrayCC::Instance;
  Own<NumberBar> day_;
};
VIEW("Pray", PrayView);
