// Creates the handler of friends, and the red dots of their page.
#include "game/friend/friend_cc.h"

class MailCtrl : public BaseController {
  SINGLETON(MailCtrl)
  void Init() override {
    BaseController::Init();
    friends_ = New<FriendCC>();
    RegistRemind(
        "FriendChat", "Mail#Friend", [this] { return friends_->GetFriendRemind(); }, "CondId93");
    RegistRemind("ApplyAddFriends", "Mail#Friend", [this] { return !friends_->GetApplies().List().empty(); });
  }

 private:
  Own<FriendCC> friends_;
};
MODULE(MailCtrl);
