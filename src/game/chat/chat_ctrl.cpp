/*
 * Creates the filter and the channels at start, and passes a player's name on to the letters
 * window. The name is stored before the view opens, so that whoever takes it during the opening
 * finds it. Taking it also empties it, so a second call gets an empty name.
 */
#include "game/chat/chat_cc.h"
#include "game/chat/chat_filter.h"
#include "game/misc/api.h"

class ChatCtrl : public BaseController {
  SINGLETON(ChatCtrl)
  void Init() override {
    BaseController::Init();
    chatFilter_ = New<ChatFilter>();
    cc_ = New<ChatCC>();
  }

  void AddPrivateRequset(const std::string& name) {
    if (name.empty()) return;
    constexpr int kLeast = Chat::CHAT_LEVEL_LIMIT;
    // The player's own level counts here, not that of the named one.
    if (RoleData::Instance->GetRoleLevel() < kLeast) return ErrorRemind(L("Chat.LevelDeficient", {kLeast}));
    OpenLetters(name);
  }
  void OpenLetters(const std::string& name) {
    private_select_name_ = name;
    OpenViewByDef("Mail#Friend");
  }
  std::string TakePrivateSelectName() { return std::exchange(private_select_name_, ""); }

  void ClickHelpTran(const Value& call) {
    ShowCommon(alert_, L("Chat.HelpTranTips"), [call] { Misc::SendHelpTransfer(call); });
  }

 private:
  Own<ChatFilter> chatFilter_;
  Own<ChatCC> cc_;
  Own<Alert> alert_;
  std::string private_select_name_;
};
MODULE(ChatCtrl);

PROVIDE(Chat::AddPrivateRequset, ChatCtrl::AddPrivateRequset);
PROVIDE(Chat::OpenLetters, ChatCtrl::OpenLetters);
PROVIDE(Chat::TakePrivateSelectName, ChatCtrl::TakePrivateSelectName);
PROVIDE(Chat::ClickHelpTran, ChatCtrl::ClickHelpTran);
