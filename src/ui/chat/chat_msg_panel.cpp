/*
 * Draws the messages of a log as cells of a list. SetData hands the messages to the list, whose
 * cells call Draw from OnFlush, and MsgCell then chooses between speech, a notice and a system
 * text. Ids carry the bookkeeping: OnFlush skips a message that the cell already shows, and
 * SetData learns from them which cells are outdated and whether something new has come. Cells are
 * reused, so Draw has to reset whatever the previous message left behind.
 */
#include "ui/chat/chat_msg_panel.h"

#include "core/format.h"
#include "core/language.h"
#include "core/time_util.h"
#include "ui/chat/chat_msg_item_record.h"
#include "ui/media/avatar_manager.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/xui.h"

namespace {

std::string GetTimeStr(double time) {
  const auto at = TimeUtil::GetCalendar(time);
  return Format("%d-%02d-%02d  ", {at.year, at.month, at.day}) + TimeUtil::FormatTable2HMS(at);
}

class MsgCell : public ChatMsgRender {
  static constexpr float DefH = 90, kHead = 74, kMostWidth = 400;

  // Builds the nodes for all kinds of message once, mostly with provisional sizes and positions;
  // Place and Arrange set the final ones. The bubble and its text share info_, so they are moved
  // and hidden together.
  void CreateChildCallBack() override {
    const float width = GetWidth();
    name_ = Node(view).Add(XUI::CreateRichText(width / 2, 0, width - 170, 20));
    desc_ = Node(view).Add(XUI::CreateRichText(width / 2, 0, width - 30, 20));
    ground_ = Node(view).Add(
        XUI::CreateImageViewScale9(width / 2, 0, 1, 1, ResPath::GetCommonPanel2("ty_di_tips2")), -1);
    head_ = Node(view).Add(XUI::CreateLayout(0, 0, kHead, kHead));
    face_ = head_.Add(XUI::CreateImageView(kHead / 2, kHead / 2));
    face_.SetScale(0.88f);
    info_ = Node(view).Add(XUI::CreateLayout(0, 0, 0, 0));
    bubble_ = info_.Add(
        XUI::CreateImageViewScale9(0, 0, 1, 1, ResPath::GetCommonPanel2("hy_talk_other"), {19, 26, 12, 3}));
    msg_ = info_.Add(XUI::CreateRichText(0, 0, kMostWidth, 20));
    msg_.SetAnchorPoint(0, 0);
  }

  void Draw(const ChatMsgPtr& msg) override {
    const bool speaks = msg->role_id != 0;
    for (const Node& node : {name_, head_, info_}) node.SetVisible(speaks);
    desc_.SetVisible(!speaks);
    ground_.SetVisible(msg->is_notice);
    // Releases the recording of the previous message, which may let its file be deleted.
    // ShowRecord sets the new one if there is one.
    if (record_) record_->SetMsg(nullptr);
    if (speaks) return DrawSpeech(msg);
    if (!msg->is_notice) return DrawSystem(*msg);
    constexpr float kHeight = 45, kStrip = 36, kAround = 60;
    desc_.ParseRichText(msg->content, 20);
    auto& text = *desc_.As<XRichText>();
    XUI::RichTextSetCenter(text);
    // The size is known only after the layout. A text 200 wide gets a strip of 260, centred in a
    // cell 45 high.
    text.layoutNow();
    Place(desc_, kHeight);
    ground_.SetContentWH(text.getLayoutSize().width + kAround, kStrip)
        .SetPosition(GetWidth() / 2, kHeight / 2);
  }

  void DrawSystem(const ChatMsg& msg) {
    desc_.ParseRichText(L("Chat.SystemStr", {GetTimeStr(msg.time), msg.content}), 20);
    auto& text = *desc_.As<XRichText>();
    text.setHorizontalAlignment(HA_LEFT);
    text.layoutNow();
    Place(desc_, text.getLayoutSize().height + 30);
  }

  // Centres the text in a cell of that height.
  void Place(const Node& text, float height) {
    SetContentSize(GetWidth(), height);
    text.SetPosition(GetWidth() / 2, height / 2);
  }

  void DrawSpeech(const ChatMsgPtr& msg) {
    const bool mine = msg->isMine, is_audio = msg->content_type == CHAT_CONTENT_TYPE::AUDIO;
    // An avatar still loading for the previous speaker would otherwise appear on this head.
    AvatarManager::Instance->CancelUpdateAvatar(face_);
    if (msg->job)
      AvatarManager::Instance->UpdateAvatarImg(face_, msg->role_id, msg->job, false, false, msg->sex);

    Size size{ChatMsgItemRecord::kWidth, ChatMsgItemRecord::kHeight};
    msg_.SetContentWH(kMostWidth, 20);  // not the last text's width
    msg_.ParseRichText(is_audio ? "" : msg->content, 19, {244, 229, 214});
    if (is_audio) {
      ShowRecord(msg);
    } else {
      auto& text = *msg_.As<XRichText>();
      text.layoutNow();
      size = text.getLayoutSize();
      // The bubble shrinks to a short text, while a long one has wrapped at kMostWidth.
      size.width = std::min(size.width, kMostWidth);
    }
    bubble_.SetVisible(!is_audio).SetImage(ResPath::GetCommonPanel2(mine ? "hy_talk_own" : "hy_talk_other"));
    DrawName(*msg);
    Arrange(mine, size);
  }

  void DrawName(const ChatMsg& msg) {
    std::string badge;
    // Level 3 gives the mark "{chat;103;71} ", which ParseRichText below turns into the badge. The
    // name goes through the same parser, so marks are taken out of it first.
    if (msg.nobility_level) badge = Format("{chat;%d;71} ", {100 + msg.nobility_level});
    const std::string name = msg.isMine ? L("Common.Me") : RichTextUtil::WithoutMarks(msg.name);
    name_.ParseRichText(badge + name + "  " + GetTimeStr(msg.time), 19);
    name_.As<XRichText>()->setHorizontalAlignment(msg.isMine ? HA_RIGHT : HA_LEFT);
  }

  void ShowRecord(const ChatMsgPtr& msg) {
    if (!record_) {
      record_ = New<ChatMsgItemRecord>();
      info_.Add(record_->GetView());
      record_->SetAnchorPoint(0, 0);
    }
    record_->SetMsg(msg);
  }

  // The head at the edge, the bubble beside it, and the name above the bubble.
  void Arrange(bool mine, Size text) {
    const float width = GetWidth(), box_w = text.width + 30, box_h = text.height + 16;
    constexpr float kEdge = 4;  // the list cuts off what lies beyond
    // Heights count from the bottom. A text 20 high gives base 50, a bubble from 26 to 62 and the
    // name at 76; one 100 high gives base 104 and a bubble from 0 to 116. The bubble's top is at
    // base + 12 in both cases, so the name at base + 26 stays above it.
    const float base = std::max(text.height + 4, 50.f);
    SetContentSize(width, std::max(base + 60, DefH));
    head_.SetPosition(mine ? width - kHead / 2 - kEdge : kHead / 2 + kEdge, base);
    // The anchor is on the side of the head, so a wider bubble grows away from it.
    info_.SetContentWH(box_w, box_h)
        .SetAnchorPoint(mine ? 1 : 0, 0)
        .SetPosition(mine ? width - kHead - 2 * kEdge : kHead + 2 * kEdge, base - text.height - 4);
    bubble_.SetContentWH(box_w, box_h).SetPosition(box_w / 2, box_h / 2);
    msg_.SetContentWH(text.width, text.height).SetPosition(15, 8);
    name_.SetPosition(width / 2, base + 26);
  }

  Node name_, desc_, ground_, head_, face_, info_, bubble_, msg_;
  Own<ChatMsgItemRecord> record_;
};

}  // namespace

void ChatMsgRender::OnFlush() {
  const auto msg = data.As<ChatMsg>();
  // Logs number messages from 1, so the initial 0 lets the first one through.
  if (!msg || msg->msg_id == msg_id_) return;
  msg_id_ = msg->msg_id;
  Draw(msg);
}

ChatMsgPanel::ChatMsgPanel(Panel& panel, const NodeName& place, RenderClass render, float height)
    : list_(New<ListView>()) {
  const Placeholder& at = panel.Ph(place);
  panel.PutAt(place, list_->CreateView({.width = at.w,
                                        .height = at.h,
                                        .itemRender = render ? render : ClassOf<MsgCell>(),
                                        .bounce = true,
                                        .ui_config = {{"w", at.w}, {"h", height}}}));
  list_->SetJumpDirection(ListView::Bottom);
}

// Cells of messages that the log has dropped move to the end, so that the others needn't be drawn again.
void ChatMsgPanel::SetData(const ChatLog& log, bool keeps_place) {
  const auto& msgs = log.GetMsgs();
  auto is_gone = [&] {
    auto* first = static_cast<ChatMsgRender*>(list_->GetItemAt(1));
    // Ids ascend within a log, so a cell with a lower id than the oldest message is outdated. If
    // the log goes from 1, 2, 3 to 2, 3, 4, the cell of 1 moves to the end and is the only one
    // drawn again.
    const auto msg = first ? first->GetData().As<ChatMsg>() : nullptr;
    return msg && !msgs.empty() && msg->msg_id < msgs.front()->msg_id;
  };
  // The count limits the moves; if all cells are outdated, is_gone alone would never end the loop.
  for (int i = list_->GetCount(); i > 1 && is_gone(); --i) list_->MoveFrontToLast();
  constexpr float kNearEnd = 5;
  XListView& view = *list_->GetView();
  const int64_t newest = msgs.empty() ? 0 : msgs.back()->msg_id;
  // Choosing another log usually changes the newest id too, and then counts as new.
  const bool has_new = std::exchange(last_, newest) != newest;
  // Worked out before SetDataList changes the contents. A player who has scrolled up by 40 stays
  // there if nothing is new or keeps_place is set; within 5 of the end the list follows.
  const bool reads =
      view.isLeftToPlayer() && view.getInnerPosition().y < -kNearEnd && (keeps_place || !has_new);
  list_->SetDataList(msgs);
  view.setLeftToPlayer(reads);
}
