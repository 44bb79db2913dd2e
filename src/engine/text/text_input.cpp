#include "engine/text/text_input.h"

#include <utility>

#include "engine/text/edit_box.h"
#include "engine/text/utf8.h"

bool TextInput::IsActive() const { return box_ && box_->isShown(); }

bool TextInput::IsComposing() const { return IsActive() && !box_->composed_.empty(); }
bool TextInput::TakeReset() { return std::exchange(reset_, false); }

Rect TextInput::GetCaretArea() const {
  if (!box_) return {};
  Rect caret = box_->GetCaret();
  Point low = box_->convertToWorldSpace({caret.x, caret.y});
  Point high = box_->convertToWorldSpace({caret.x + caret.width, caret.y + caret.height});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void TextInput::Commit(const std::string& text) {
  if (!IsActive()) return;
  box_->Compose({}, 0);
  box_->Insert(ToChars(text));
}

void TextInput::Compose(const std::string& text, int caret) {
  if (IsActive()) box_->Compose(ToChars(text), size_t(std::max(caret, 0)));
}

void TextInput::Key(EditKey key, bool selecting) {
  if (!IsActive() || IsComposing()) return;
  bool ends = key == EditKey::Return || key == EditKey::Escape;
  ends ? Close() : box_->Key(key, selecting);
}

std::string TextInput::Copy(bool cut) {
  if (!IsActive()) return "";
  std::string selected = box_->GetSelected();
  if (cut && !selected.empty()) box_->Insert({});
  return selected;
}

void TextInput::Touched(Point screen) {
  if (box_ && !(box_->isShown() && box_->HitTest(screen))) Close();
}

void TextInput::Open(XEditBox* box) {
  if (box_ == box) return;
  Close();
  box_ = box;
  box->SetEditing(true);
}

void TextInput::Close() {
  Ref<XEditBox> box = box_.get();
  box_ = nullptr;
  if (box) box->SetEditing(false);
}
