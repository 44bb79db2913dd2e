/*
 * Creates GuildCC and ties it to the condition "GuildLeader" and to the reminder of waiting
 * applications.
 */
#include "game/guild/guild_cc.h"

class GuildCtrl : public BaseController {
  SINGLETON(GuildCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<GuildCC>();
    GameCondMgr::Instance->ResgisterCheckFunc(
        "GuildLeader", Tie([](const Value& leads) { return GuildCC::IsLeader() == bool(leads); }));
    // The condition depends on the mask, so each change of it needs a new check.
    OnRoleAttr({OBJ_ATTR::ACTOR_SOCIAL_MASK}, [this] { CheckCondType("GuildLeader"); });
    RegistRemind("GuildApply", "Guild#Total#Apply", [this] { return !cc_->GetApplies().List().empty(); });
  }

 private:
  Own<GuildCC> cc_;
};
MODULE(GuildCtrl);
