// Brings friends and their letters into the game, and the window in which they stand.
#include "game/friend/friend_cc.h"

class MailCtrl : public BaseController {
  SINGLETON(MailCtrl)
  void Init() override {
    BaseController::Init();
    friends = New<FriendCC>();
    AddRequire("scripts/game/mail/mail_view", "Mail");
    AddRequire("scripts/game/friend/friend_apply_view", "FriendApply");
    AddRequire("scripts/game/friend/friend_add_view", "FriendAdd");
    AddRequire("scripts/game/friend/friend_del_view", "FriendDel");
    RegistRemind("FriendChat", {"MailView", "MailFriendTabbar"}, "CondId93",
                 [this] { return friends->GetFriendRemind(); });
    RegistRemind("ApplyAddFriends", {"MailView", "MailFriendTabbar"}, {},
                 [this] { return !friends->GetApplies().List().empty(); });
  }

 private:
  Own<FriendCC> friends;
};
