// A conversation in bubbles: the player's own to the right, those of others to the left, each with a head. The newest is
// in view, unless the player has scrolled up.
//
//   chatPanel = New<ChatMsgPanel>(*this, "phChatList");  // a place of the layout
//   chatPanel->SetData(log);                             // after each change of the log
#pragma once
#include "ui/chat/chat_log.h"
#include "ui/list/list_view.h"

class ChatMsgPanel : public Object {
 public:
  ChatMsgPanel(Panel& panel, const NodeName& place);
  void SetData(const ChatLog& log);
  void Clear();  // nobody is chosen

 private:
  Own<ListView> list_;
};
