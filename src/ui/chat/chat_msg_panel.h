// Shows the messages of a log in a list. By default they are speech bubbles with heads, the player's own at the right. A new one
// comes into view.
//
//   chatPanel = New<ChatMsgPanel>(*this, "phChatList");  // a place of the layout
//   chatPanel->SetData(log);                             // after each change of the log, or when another one is chosen
#pragma once
#include "ui/chat/chat_log.h"
#include "ui/list/list_view.h"

// One message in the list. Messages don't change, so Draw is called once for each. It sets the height by
// SetContentSize.
class ChatMsgRender : public BaseRender {
 public:
  void OnFlush() final;
  Node CreateSelectEffect() override { return {}; }
  int64_t GetMsgId() const { return msg_id_; }

 protected:
  virtual void Draw(const ChatMsgPtr& msg) = 0;
  float GetWidth() const { return view->getContentSize().width; }

 private:
  int64_t msg_id_ = 0;
};

class ChatMsgPanel : public Object {
 public:
  // `render` is a ChatMsgRender; `height` is that of its lowest cell.
  ChatMsgPanel(Panel& panel, const NodeName& place, RenderClass render = nullptr, float height = 90);
  // `keeps_place`: new messages leave the list where the player has scrolled to.
  void SetData(const ChatLog& log, bool keeps_place = false);
  void Clear() { list_->SetDataList({}); }
  ListView& GetList() { return *list_; }

 private:
  Own<ListView> list_;
  int64_t last_ = 0;  // the newest message
};
