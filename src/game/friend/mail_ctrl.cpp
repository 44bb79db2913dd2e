// Brings friends and their letters into the game, and the window in which they stand.
#include "game/friend/friend_cc.h"

class MailCtrl : public BaseController {
  SINGLETON(MailCtrl)
  void Init() override {
    BaseController::Init();
    friends = New<FriendCC>();
    RegistRemind("FriendChat", {"MailView", "MailFriendTabbar"}, "CondId93",
                 [this] { return friends->GetFriendRemind(); });
    RegistRemind("ApplyAddFriends", {"MailView", "MailFriendTabbar"}, {},
                 [this] { return !friends->GetApplies().List().empty(); });
  }

 private:
  Own<FriendCC> friends;
};
