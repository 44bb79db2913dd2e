/*
 * Owns the team protocol object, registers two reminders for the prayer page from its state, and
 * asks for the members and the prayers once the main role's data has arrived.
 */
#include "game/team/team_cc.h"
#include "game/welfare/api.h"

class TeamCtrl : public BaseController {
  SINGLETON(TeamCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<TeamCC>();
    RegistRemind("TeamPray", "Team#Sworn", [this] { return cc_->GetPrayLeft(TeamCC::Online) > 0; });
    RegistRemind("TeamUpgrade", "Team#Sworn", [this] { return cc_->CanUpgrade(); });
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
      cc_->SendGetMember();
      cc_->SendGetSworn();
    });
    Bind(OnlineAward::ONLINE_AWARD_DATA, [this] { cc_->CheckTimer(true); });
  }

 private:
  Own<TeamCC> cc_;
};
MODULE(TeamCtrl);
