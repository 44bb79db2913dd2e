/*
 * Keeps the text as UTF-32, so that the caret, the selection and the layout all count in
 * characters. The selection lies between `selected_from_` and `caret_`, in either order, and is
 * empty when they are equal. Changes by the player come through Insert, which filters them and
 * tells the listener; setText uses Put directly and stays silent. Changes of the text, the caret
 * or the style end in Arrange, which lays the line out again and scrolls it to the caret.
 * Unfinished text of the input method is kept apart in `composed_` and only shown at the caret.
 */
#include "engine/text/edit_box.h"

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/text/fonts.h"
#include "engine/text/utf8.h"

namespace {
const Color3B kPlaceHolder{125, 106, 85};
const Color4B kGround{15, 10, 8, 240}, kSelection{138, 84, 32};
const char* const kChosen = "res/xui/common/row_chosen.png";
}  // namespace

Ref<XEditBox> XEditBox::create(Size size, const std::string& background, bool, Rect cap) {
  auto made = Make<XEditBox>();
  made->background_ = Engine::Get<Pictures>().Get(background, size);
  made->cap_ = cap;
  made->style_.color = Color3B{237, 217, 178};
  made->setContentWH(size.width, size.height);
  made->setTouchEnabled(true);
  made->setFont("", 20);
  return made;
}

std::string XEditBox::getText() const { return ToUtf8(text_); }

// The caret must go to 0 before Put: the old selection may lie beyond the end of the emptied text,
// where erase would throw.
void XEditBox::setText(const std::string& text) {
  DropComposed();
  text_.clear();
  MoveCaret(0);
  Put(ToChars(text));
}

void XEditBox::setPlaceHolder(const std::string& text) {
  place_holder_ = text;
  Arrange();
}

void XEditBox::setFont(const std::string& font, float size) {
  style_.font = &Engine::Get<Fonts>().Get(font);
  style_.size = size;
  Arrange();
}

void XEditBox::setFontColor(Color3B color) {
  style_.color = color;
  Arrange();
}

void XEditBox::setMaxLength(int characters) {
  max_length_ = size_t(std::max(characters, 0));
  // Puts the text in again, which cuts it to the new length and moves the caret to its end.
  setText(getText());
}

void XEditBox::setPassword(bool password) {
  password_ = password;
  Arrange();
}

void XEditBox::Tell(const char* event) {
  if (!listener_) return;
  auto listener = listener_;  // may be replaced while it runs
  Guard(listener, event, this);
}

void XEditBox::SetEditing(bool editing) {
  editing_ = editing;
  DropComposed();
  selected_from_ = 0;
  MoveCaret(text_.size(), editing && password_);  // a password is selected, as it can only be typed again
  if (editing) return Tell("began");
  Tell("ended");
  Tell("return");
}

// The first tap begins the editing. From then on a touch puts the caret, and selects as it moves.
void XEditBox::OnTouch(const Touch& touch, XuiTouchEventType kind) {
  // Keeps the box alive to the end of this method, even if a listener called on the way lets go of
  // it.
  Ref<XEditBox> self = this;
  XWidget::OnTouch(touch, kind);
  const size_t at = FindCharacter(convertToNodeSpace(touch.location).x);
  if (editing_ && kind == XuiTouchEventType::Began) {
    DropComposed();
    MoveCaret(at);
  } else if (editing_ && kind == XuiTouchEventType::Moved) {
    // `selected_from_` stays where the touch began, so the selection spans from there to the
    // finger.
    MoveCaret(at, true);
  } else if (!editing_ && kind == XuiTouchEventType::Ended && isEnabled() && HitTest(touch.location)) {
    const std::u32string touched = text_;
    Engine::Get<TextInput>().Open(this);
    // Else a password stays selected, or the listener has set another text.
    if (caret_ == selected_from_ && text_ == touched) MoveCaret(at);
  }
}

std::pair<size_t, size_t> XEditBox::GetSelection() const { return std::minmax(selected_from_, caret_); }

std::string XEditBox::GetSelected() const {
  auto [from, to] = GetSelection();
  return password_ ? "" : ToUtf8(std::u32string_view(text_).substr(from, to - from));
}

// With "bc" selected in "abcd", putting "xy" gives "axyd" and the caret at 3. Line breaks and tabs
// become spaces, other control characters are dropped, and what exceeds the maximal length is cut
// off. Putting the same characters again returns false.
bool XEditBox::Put(std::u32string_view chars) {
  auto [from, to] = GetSelection();
  std::u32string old = text_;
  text_.erase(from, to - from);
  size_t end = from;
  for (char32_t c : chars) {
    if (text_.size() >= max_length_) break;
    if (c == '\n' || c == '\t') c = ' ';
    if (c >= ' ' && c != 127) text_.insert(text_.begin() + long(end++), c);
  }
  MoveCaret(end);
  return text_ != old;
}

// Leaves out characters that the font can't show, as names must be readable.
void XEditBox::Insert(std::u32string_view chars) {
  std::u32string readable(chars);
  // A password shows only dots, so any character will do there. Control characters pass here, as
  // Put replaces or drops them.
  if (!password_)
    std::erase_if(readable, [this](char32_t c) { return c >= ' ' && !style_.font->GetShape(c).second; });
  if (Put(readable)) Tell("changed");
}

void XEditBox::Compose(std::u32string_view chars, size_t caret) {
  // The first composed characters replace the selection, as typed ones would.
  if (!chars.empty() && caret_ != selected_from_) Insert({});
  composed_ = chars;
  composed_caret_ = std::min(caret, chars.size());
  Arrange();
}

void XEditBox::DropComposed() {
  if (composed_.empty()) return;
  Compose({}, 0);
  Engine::Get<TextInput>().Reset();
}

void XEditBox::Key(EditKey key, bool selecting) {
  auto [from, to] = GetSelection();
  bool selected = from != to;
  switch (key) {
    // Without `selecting`, an arrow key only collapses a selection to its edge. The subtraction
    // stops at 0, where the unsigned caret would wrap around; on the right, MoveCaret cuts the
    // value to the length.
    case EditKey::Left: return MoveCaret(selected && !selecting ? from : caret_ - (caret_ > 0), selecting);
    case EditKey::Right: return MoveCaret(selected && !selecting ? to : caret_ + 1, selecting);
    case EditKey::Home: return MoveCaret(0, selecting);
    case EditKey::End: return MoveCaret(text_.size(), selecting);
    case EditKey::SelectAll: selected_from_ = 0; return MoveCaret(text_.size(), true);
    case EditKey::Backspace:
      // Selects the character before the caret, which Insert then replaces with nothing. At the
      // start nothing gets selected, so the text stays and no "changed" is sent.
      if (!selected) MoveCaret(caret_ - (caret_ > 0), true);
      return Insert({});
    case EditKey::Delete:
      if (!selected) MoveCaret(caret_ + 1, true);
      return Insert({});
    default: return;
  }
}

void XEditBox::MoveCaret(size_t to, bool selecting) {
  caret_ = std::min(to, text_.size());
  if (!selecting) selected_from_ = caret_;
  moved_ = std::chrono::steady_clock::now();
  Arrange();
}

float XEditBox::GetPadding() const { return std::min(14.0f, getContentSize().height / 3); }
float XEditBox::GetX(size_t character) const { return GetPadding() - scroll_ + layout_.GetX(character); }

// The border is the middle of each character: if one spans 10 to 20, then 14 puts the caret before
// it and 16 after it.
size_t XEditBox::FindCharacter(float x) const {
  size_t found = 0;
  while (found < text_.size() && x > (GetX(found) + GetX(found + 1)) / 2) ++found;
  return found;
}

Rect XEditBox::GetCaret() const {
  float height = Font::GetLineHeight(style_.size);
  return {std::round(GetX(caret_ + composed_caret_)), (getContentSize().height - height) / 2, 2, height};
}

void XEditBox::Arrange() {
  // One dot for each character, so that positions in the text are also valid in the layout.
  std::u32string text = password_ ? std::u32string(text_.size(), U'•') : text_;
  TextStyle place_holder = style_, composed = style_;
  place_holder.color = kPlaceHolder;
  composed.underline = true;
  layout_.Clear();
  if (text.empty() && composed_.empty()) {
    layout_.AddText(place_holder_, place_holder);
  } else {
    // Split at the caret, to show the composed text between the halves. Therefore `caret_ +
    // composed_caret_` is the caret's place in the layout.
    layout_.AddText(ToUtf8(text.substr(0, caret_)), style_);
    layout_.AddText(ToUtf8(composed_), composed);
    layout_.AddText(ToUtf8(text.substr(caret_)), style_);
  }
  layout_.Arrange();
  float room = getContentSize().width - 2 * GetPadding(), caret = layout_.GetX(caret_ + composed_caret_);
  // Scrolls just as far as needed to show the caret. With a room of 100 and the caret at 150, 0
  // becomes 50; when the caret goes back to 120, it stays 50. The next line prevents empty space
  // after the text.
  scroll_ = editing_ ? std::clamp(scroll_, caret - room, caret) : 0;
  scroll_ = std::clamp(scroll_, 0.0f, std::max(0.0f, layout_.GetSize().width - room));
}

// Some windows put a transparent box over a label that then shows its text. The box is visible while it is
// edited.
void XEditBox::Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) {
  int opacity = getOpacity();
  if (editing_ && opacity == 0) setOpacity(255);
  XWidget::Visit(canvas, parent, color, mode);
  setOpacity(opacity);
}

void XEditBox::Draw(Canvas& canvas) {
  Size size = getContentSize();
  float padding = GetPadding(), room = size.width - 2 * padding;
  canvas.DrawNine(*background_, {0, 0, size.width, size.height}, cap_);
  if (editing_) {
    canvas.Fill({3, 3, size.width - 6, size.height - 6}, kGround);
    canvas.DrawNine(*Engine::Get<Pictures>().Get(kChosen, size), {0, 0, size.width, size.height}, {});
  }
  Rect caret = GetCaret();
  bool cut = layout_.GetSize().width > room;
  // Wider by the caret, which would else be cut off at the end of the text.
  if (cut) canvas.PushClip({padding, 0, room + caret.width, size.height});
  auto [from, to] = GetSelection();
  if (editing_ && from != to)
    canvas.Fill({GetX(from), caret.y, GetX(to) - GetX(from), caret.height}, kSelection);
  Point corner = layout_.GetCorner(size, HA_LEFT, VA_CENTER);
  layout_.Draw(canvas, {padding - scroll_, corner.y}, canvas.color);
  auto since = std::chrono::steady_clock::now() - moved_;
  // Shown in the first half of each second since the last move, so the caret is visible right
  // after a key.
  if (editing_ && since % std::chrono::seconds(1) < std::chrono::milliseconds(500))
    canvas.Fill(caret, style_.color);
  if (cut) canvas.PopClip();
}
