// Worship of the city lord's statue: the role regularly gains experience and points while it is in the city.
#include "game/cross_server/api.h"
#include "game/scene/api.h"
#include "game/worship/commands.h"
#include "game/worship/types.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"
#include "ui/window/habits.h"
#include "ui/window/scene_npc_view.h"

class ActivityWorshipCC : public ActivityHandler {
  SINGLETON(ActivityWorshipCC)

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WorshipCmd::kNextPay, [](int seconds, int points, int exp) {
      ActivityBaseTimeAwardView::Show("ActWorshipOpt", seconds, L("ActWorship.Tip2"),
                                      GetAwardStr(points, exp));
    });
    RegisterProtocol(WorshipCmd::kElsewhere, [] { CrossServer::SendEnter(CrossServer::Worsh); });
  }

  // The points have a maximum. From WorshipCfg's nDay on they are of another kind.
  static std::string GetAwardStr(int point, int64_t exp) {
    const bool cross = IsWorshipElsewhere(GetOpenServerDays());
    const int64_t have = RoleData::Instance->GetAttr(cross ? OBJ_ATTR::ACTOR_TAO_FA_POINT
                                                           : OBJ_ATTR::ACTOR_DOMINION_POWER),
                  most = GetMostWorshipPoints(cross);
    const std::string text = GlobalFunc::ConverMoney(exp, 0);
    if (have >= most) return L(cross ? "ActWorship.Tip5" : "ActWorship.Tip3", {text});
    return L(cross ? "ActWorship.Tip4" : "ActWorship.Tip1", {point, text});
  }
};
MODULE(ActivityWorshipCC);

class ActivityWorshipNpcView : public ActivityNpcView<NPC_DIALOG_TYPE::WORSHIP> {
  void OnDo() override { IsOpenByDef("ActWorshipOpt") ? CloseHelper() : ActivityNpcView::OnDo(); }
};
VIEW("ActWorshipNpc", ActivityWorshipNpcView);

VIEW("ActWorshipOpt", ClosesWithScene<ActivityBaseTimeAwardView>);
