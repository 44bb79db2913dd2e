// What a log holds, as a list. By default it is a conversation in bubbles: the player's own to the right, those of others
// to the left, each with a head. The newest stays in view, unless the player has scrolled up.
//
//   chatPanel = New<ChatMsgPanel>(*this, "phChatList");  // a place of the layout
//   chatPanel->SetData(log);                             // after each change of the log, or when another one is chosen
#pragma once
#include "ui/chat/chat_log.h"
#include "ui/list/list_view.h"

// One line of a list, which is drawn once: lines don't change. It says how high it is by SetContentSize.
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
  // `render`: of a ChatMsgRender, with the height of its lowest line.
  ChatMsgPanel(Panel& panel, const NodeName& place, RenderClass render = nullptr, float height = 90);
  void SetData(const ChatLog& log);
  void Clear() { list_->SetDataList({}); }
  ListView& GetList() { return *list_; }

 private:
  Own<ListView> list_;
};
