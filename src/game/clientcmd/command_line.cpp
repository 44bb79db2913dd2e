/*
 * Edits a line that begins with "@", from keys and pasted text handed in by the caller. The line
 * is kept as whole characters, so the cursor can't land inside a UTF-8 sequence; it becomes UTF-8
 * for display and for running. Redraw splits it at the cursor into two texts with a blinking mark
 * between them. Submit puts the line into the history and runs it: what the client doesn't know as
 * a command goes to the chat. Switch has to come first, since it builds the widgets.
 */
#include "game/clientcmd/command_line.h"

#include "engine/text/utf8.h"
#include "game/chat/api.h"
#include "game/clientcmd/reload_script_manager.h"
#include "ui/widget/common_action.h"

void CommandLine::Delete() {
  root_.Remove();
  Feature::Delete();
}

void CommandLine::Build() {
  constexpr float kWidth = 560, kBox = 44, kLine = 44;
  auto root = XUI::CreateLayout(kWidth / 2 + 8, (kBox + kLine) / 2 + 30, kWidth, kBox + kLine);
  root_ = RenderUnit::Instance->AddUi(root, COMMON_CONSTS::ZORDER_ERROR);
  auto ground = XUI::CreateLayout(kWidth / 2, kLine / 2, kWidth, kLine);
  ground->setBackGroundColor({0, 0, 0});
  ground->setBackGroundColorOpacity(120);
  root_.Add(ground);
  box_ = root_.Add(XUI::CreateEditBox(kWidth / 2, kLine + kBox / 2, kWidth, kBox,
                                      ResPath::GetCommonPanel2("ty_num_di_list"), {6, 8, 29, 22}));
  for (Node* part : {&before_, &mark_, &after_}) {
    auto text = XText::create(part == &mark_ ? "|" : "", "", 30);
    text->setAnchorPoint(0, 0.5f);
    *part = root_.Add(text).SetColor(COLOR3B::GREEN);
  }
  CommonAction::ShowRemindBlinkAction(mark_);
}

void CommandLine::Switch() {
  if (!root_) Build();
  GMShow_ = !GMShow_;
  root_.SetVisible(GMShow_);
  cache_gm_str_index_ = 0;
  SetLine(U"@");
}

void CommandLine::SetLine(const std::u32string& line) {
  line_ = line;
  pointer_pos_ = line.size();
  Redraw();
}

void CommandLine::Redraw() {
  float x = 10;
  before_.SetText(ToUtf8(line_.substr(0, pointer_pos_)));
  after_.SetText(ToUtf8(line_.substr(pointer_pos_)));
  // Each part starts where the one before it ends, so the texts must be set before their widths
  // are read.
  for (const Node* part : {&before_, &mark_, &after_}) {
    part->SetPosition(x, 22);
    x += part->GetContentSize().width;
  }
}

void CommandLine::Paste(const std::string& text) {
  std::u32string added = ToChars(text);
  // Line breaks, tabs and other control characters become blanks, because this is a single line.
  std::ranges::replace_if(
      added, [](char32_t c) { return c < ' '; }, U' ');
  line_.insert(pointer_pos_, added);
  pointer_pos_ += added.size();
  Redraw();
}

void CommandLine::DoGmKey(int key) {
  // Codes of letters and digits are used as characters; letters become small ones.
  if ((key >= 'A' && key <= 'Z') || (key >= '0' && key <= '9') || key == ' ')
    return Paste(std::string(1, char(std::tolower(key))));
  switch (key) {
    case DevKey::Minus:
    case DevKey::PadMinus: return Paste("-");
    case DevKey::Backspace:
      // Above 1, so that the "@" can't be erased. With "@ab" and the cursor at 3, it moves to 2
      // and the "b" goes.
      if (pointer_pos_ > 1) line_.erase(--pointer_pos_, 1);
      break;
    case DevKey::Left: pointer_pos_ -= pointer_pos_ > 1; break;
    case DevKey::Right: pointer_pos_ += pointer_pos_ < line_.size(); break;
    case DevKey::Up: return TurnHistory(1);
    case DevKey::Down: return TurnHistory(-1);
    case DevKey::Enter:
    case DevKey::PadEnter: return Submit();
    default: return;
  }
  Redraw();
}

void CommandLine::TurnHistory(int by) {
  // size_t(-1) wraps around, so adding it subtracts 1. Down at 0 stays at 0; with two stored
  // lines, Up at 2 gives 3, which is refused below.
  const size_t index = by < 0 && cache_gm_str_index_ == 0 ? 0 : cache_gm_str_index_ + size_t(by);
  if (index > cache_gm_text_str_t_.size()) return;
  cache_gm_str_index_ = index;
  SetLine(index ? cache_gm_text_str_t_[index - 1] : U"@");
}

// Text in the box has priority, and stays there to be run again.
void CommandLine::Submit() {
  if (const std::string boxed = box_.GetText(); !boxed.empty()) return RunLine(boxed);
  // A copy, because SetLine overwrites line_ before the command runs. Resetting first also leaves
  // the line ready if the command throws.
  const std::u32string line = line_;
  cache_gm_str_index_ = 0;
  if (line != U"@") cache_gm_text_str_t_.insert(cache_gm_text_str_t_.begin(), line);
  SetLine(U"@");
  RunLine(ToUtf8(line));
}

void CommandLine::RunLine(const std::string& line) {
  if (!ReloadScriptManager::Instance->CheckIsClientGM(line))
    Chat::SendChatMsg(CHANNEL_TYPE::PRIVATE, line, {});
}
