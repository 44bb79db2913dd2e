/*
 * Turns what the player types, inserts or records into messages for a channel or a single player.
 * SetTo chooses the recipient, and to_ then decides about the voice button and the cooldown. Text
 * passes through SendTextMsg, ExamineEditText, FormattingMsg and Send, while a recording reaches
 * Send from the callback of RecordComp once its upload has succeeded. The tokens in data_ describe
 * insertions in the edit box, so CleanInput clears both together. ShowBtnCd sets the buttons anew
 * from the ban and the cooldown.
 */
#include "ui/chat/chat_input.h"

#include <cmath>

#include "core/language.h"
#include "core/process.h"
#include "core/status.h"
#include "engine/text/edit_box.h"
#include "engine/text/utf8.h"
#include "game/clientcmd/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/team/api.h"
#include "ui/base_view.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_events.h"

static Weak<ChatInput>& LastInput() {
  static Weak<ChatInput> last;
  return last;
}

ChatInput* ChatInput::GetLast() {
  ChatInput* last = LastInput().get();
  return last && last->edit_.As() && last->edit_.As()->isShown() ? last : nullptr;
}

void ChatInput::Use() { LastInput() = this; }

void ChatInput::Init() {
  Feature::Init();
  edit_ = panel_.N("inputText");
  if (auto* edit = edit_.As<XEditBox>()) {
    // Every event makes this the input used last, but only "return" trims: a font count of 120 is
    // cut to 100, and cut_at_ then holds SendTextMsg back for a second.
    edit->addEventListener(Tie([this](const std::string& event, XEditBox*) {
      Use();
      if (event != "return" || utf8FontCount(GetText()) <= CHAT_EDIT_MAX) return;
      SetText(utf8CutByFontCount(GetText(), CHAT_EDIT_MAX));
      ErrorRemind(L("Chat.ContentToLong"));
      cut_at_ = Status::NowTime;
    }));
  }
  panel_.N("btnSend").AddClickEventListener(Tie([this] { SendTextMsg(); }));
  if (panel_.Has("btnMore"))
    panel_.N("btnMore").AddClickEventListener(Tie([this] {
      Use();
      OpenViewByDef("ChatPanel");
    }));
  if (panel_.Has("btnVoice")) AddVoice(panel_.N("btnVoice"));
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(ShowHint));
  Bind(ViewEventType::SHOW, [this](BaseView* view) {
    if (view == &panel_) ShowBtnCd();  // another window may have sent to the channel
  });
  ShowBtnCd();
}

void ChatInput::AddVoice(Node button) {
  voice_ = button;
  voice_text_ = button.GetText();
  cooling_.push_back(button);
  record_comp_ = New<RecordComp>();
  auto* widget = button.As<XWidget>();
  if (!widget) return;
  widget->addTouchEventListener(Tie([this](XWidget* sender, XuiTouchEventType kind, const Touch& touch) {
    const bool inside = sender->HitTest(touch.location);
    if (kind == XuiTouchEventType::Began) {
      // Sent to the recipient at the start of the recording, even if the player chooses another one before
      // the upload ends.
      record_comp_->SetSendCallBack([this, to = to_](const std::string& file) {
        Send(to, file, CHAT_CONTENT_TYPE::AUDIO);
        if (to.channel != CHANNEL_TYPE::PRIVATE) Chat::SetChannelCdEndTime(to.channel);
        ShowBtnCd();
      });
      if (HasRecipient() && ChatData::ExamineChannelRule(to_.channel) && !IsCooling()) record_comp_->Start();
    } else if (kind != XuiTouchEventType::Moved || !inside) {
      // A release inside the button sends, while sliding off it discards at once. Later events of
      // the same touch may come here too, but Finish ignores them as nothing is being recorded.
      record_comp_->Finish(inside);
    }
  }));
}

void ChatInput::SetChannel(int channel) { SetTo({.channel = channel}); }
void ChatInput::SetTarget(int64_t role_id, const std::string& name) {
  // SetTo would discard a recording in progress, so for the same player only the name is replaced.
  // Id 0 goes to SetTo and leaves no recipient.
  if (role_id && role_id == to_.role_id)
    to_.name = name;  // a recording goes on
  else
    SetTo({.role_id = role_id, .name = name});
}

// While the button is hidden, an edit box beside it takes its room.
void ChatInput::ShowVoice(bool shows) {
  const bool has_changed = voice_.IsVisible() != shows;
  voice_.SetVisible(shows);
  const Point text = edit_.GetPosition(), button = voice_.GetPosition();
  const Size size = edit_.GetContentSize();
  // Without a change of visibility the width stays, or each call would widen the box again. A box
  // more than half its height above or below the button counts as another row and keeps its size
  // too.
  if (!has_changed || !voice_ || !edit_ || std::abs(text.y - button.y) > size.height / 2) return;
  constexpr float kGap = 8;
  // A button 60 wide gives or takes 68; moving the centre by 34 keeps the left edge in place.
  const float more = (voice_.GetContentSize().width + kGap) * (shows ? -1.f : 1.f);
  edit_.SetContentWH(size.width + more, size.height).SetPosition(text.x + more / 2, text.y);
}

void ChatInput::SetTo(To to) {
  // Drops a recording meant for the former recipient. An upload that has begun goes on, since
  // Finish acts only while recording.
  if (record_comp_) record_comp_->Finish(false);
  to_ = std::move(to);
  ShowHint();
  ShowVoice(to_.channel != CHANNEL_TYPE::NEAR);
  ShowBtnCd();
}

void ChatInput::ShowHint() {
  if (auto* edit = edit_.As<XEditBox>())
    edit->setPlaceHolder(RoleApi::GetRoleLevel() < Chat::CHAT_LEVEL_LIMIT
                             ? L("Chat.LevelDeficient", {Chat::CHAT_LEVEL_LIMIT})
                             : L("Chat.ChatPlaceHolder"));
}

// --- sending ---

bool ChatInput::Send(const To& to, const std::string& text, CHAT_CONTENT_TYPE kind) {
  if (to.channel != CHANNEL_TYPE::PRIVATE)
    return Chat::SendChatMsg(
        to.channel, text,
        {.content_type = kind, .cond = to.channel == CHANNEL_TYPE::TEAM ? "CondId113" : "CondId1"});
  return Chat::SendPrivateChat(to.role_id, to.name, text, kind);
}

// Texts with "/cmd " are client commands. Neither these nor "/gm" are sent to the chat.
bool ChatInput::IsDevelopersCommand(const std::string& text) {
  if (!text.starts_with("/gm") && !text.starts_with("/cmd")) return false;
  const size_t blank = text.find(' ');
  if (text.starts_with("/cmd") && blank != text.npos) ClientCmdApi::Cmd(text.substr(blank + 1));
  return true;
}

// Refusals differ in what happens to the text: a command or the system channel clears it, the
// others leave it for another try. Commands are tested before the ban and the cooldown, so neither
// stops them.
void ChatInput::SendTextMsg() {
  constexpr double kReads = 1;
  if (Status::NowTime < cut_at_ + kReads) return;  // the player hasn't seen yet that the text was cut
  const std::string text = GetText();
  if (IsDevelopersCommand(text)) return CleanInput();
  if (IsBanned() || IsCooling() || !HasRecipient()) return ShowBtnCd();
  if (to_.channel == CHANNEL_TYPE::SYSTEM) {
    ErrorRemind(L("Chat.NoChatChannel"));
    return CleanInput();
  }
  if (to_.channel == CHANNEL_TYPE::TEAM) {
    if (!Team::HasTeam()) return ErrorRemind(L("Chat.NoTeam"));
    if (!GameCondMgr::Instance->GetValue("CondId113"))
      return ErrorRemind(GameCondMgr::Instance->GetTip("CondId113"));
  }
  // Checked again because only "return" trims, while AddFace, AddItem and the like set the text
  // directly.
  if (utf8FontCount(text) > CHAT_EDIT_MAX) return ErrorRemind(L("Chat.ContentToLong"));
  // Has to come before FormattingMsg, as it drops tokens whose text the player has deleted. It
  // reports a refusal to the player itself.
  if (!data_.ExamineEditText(text)) return;
  const std::string sent = data_.FormattingMsg(text, CHAT_CONTENT_TYPE::TEXT);
  if (sent.empty()) return ErrorRemind(L("Chat.NilContent"));
  Send(to_, sent, CHAT_CONTENT_TYPE::TEXT);
  CleanInput();  // also after a refusal
  SetCdTime();
}

void ChatInput::CleanInput() {
  SetText("");
  data_.ClearInput();
}

// --- cooldown of the channel ---

bool ChatInput::HasRecipient() const { return to_.channel != CHANNEL_TYPE::PRIVATE || to_.role_id; }

// Private messages are always allowed.
bool ChatInput::IsBanned() const { return BAN_CHAT && to_.channel != CHANNEL_TYPE::PRIVATE; }

bool ChatInput::IsCooling() const {
  return to_.channel != CHANNEL_TYPE::PRIVATE && Chat::GetChannelCdEndTime(to_.channel) > NOW_TIME;
}

int ChatInput::GetCdTime() const {
  if (to_.channel == CHANNEL_TYPE::PRIVATE) return 0;
  // 3.7 seconds left give 3. After the cooldown the result is negative, so ShowBtnCd tests for
  // more than 0.
  return int(std::floor(Chat::GetChannelCdEndTime(to_.channel) - NOW_TIME));
}

void ChatInput::SetCdTime() {
  if (to_.channel != CHANNEL_TYPE::PRIVATE) Chat::SetChannelCdEndTime(to_.channel);
  ShowBtnCd();
}

void ChatInput::AddCoolingButton(Node button) {
  cooling_.push_back(button);
  ShowBtnCd();
}

void ChatInput::ShowBtnCd() {
  // Cancelled first, so that calls from several places don't leave several timers running. The
  // last line starts a new one while full seconds remain.
  CancelQuest(cd_timer_);
  const int left = GetCdTime();
  const bool may = left <= 0 && !IsBanned();
  panel_.N("btnSend").SetText(left > 0 ? L("Chat.Wait") + "(" + std::to_string(left) + ")" : L("Chat.Send"));
  // Stays enabled during the cooldown, when SendTextMsg refuses; only the buttons in cooling_ are
  // disabled then.
  panel_.N("btnSend").SetEnabled(!IsBanned());
  voice_.SetText(left > 0 ? "(" + std::to_string(left) + ")" : voice_text_);
  for (const Node& button : cooling_) button.SetEnabled(may);
  edit_.SetVisible(!IsBanned());
  if (panel_.Has("btnMore")) panel_.N("btnMore").SetEnabled(!IsBanned());
  if (left > 0) cd_timer_ = AddDelayTimer([this] { ShowBtnCd(); }, 1);
}

// --- the text ---

std::string ChatInput::GetText() const { return edit_.GetText(); }
void ChatInput::SetText(const std::string& text) { edit_.SetText(text); }

void ChatInput::AddStr(const std::string& phrase) { SetText(phrase); }

void ChatInput::AddFace(int face) {
  if (data_.ExamineEditText(GetText(), ChatData::Face)) SetText(GetText() + data_.InsertFaceTab(face));
}

void ChatInput::AddItem(const Value& item) {
  const std::string text = GetText();
  if (!data_.ExamineEditText(text, ChatData::Item)) return;
  // Separates neighbouring items: "[A]" becomes "[A] [B]". This is asked before InsertItemTab,
  // which makes the new item the last one.
  const char* gap = data_.ExamineLastIsItem(text) ? " " : "";
  SetText(text + gap + data_.InsertItemTab(item));
}

void ChatInput::AddLocation() {
  const SceneApi::Place at = SceneApi::GetMainRolePlace();
  const std::string scene = SceneApi::GetSceneName();
  if (scene.empty() || !data_.ExamineEditText(GetText(), ChatData::Point)) return;
  SetText(GetText() + data_.InsertPointTab(scene, at.x, at.y, SceneApi::GetSceneId()));
}
