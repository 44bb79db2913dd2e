/*
 * Passes typed text and keys to the one edit box that is being edited. The box is held weakly, so
 * it may be deleted at any time, and while it is gone or hidden, text and keys are ignored. Open
 * ends the editing of the previous box before it starts the next. While text is being composed,
 * Key does nothing, as the input method uses the keys itself.
 */
#include "engine/text/text_input.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/touch.h"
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
  // Drops the composed text first, so that the chosen text takes its place instead of joining it.
  box_->Compose({}, 0);
  // A copied line often ends with its break, which would become a blank that the player can't see.
  const std::string line = text.substr(0, text.find_last_not_of("\r\n") + 1);
  // Text of nothing but breaks gives npos + 1 = 0 and so an empty line. Inserting that would
  // delete the selection, as Copy does on purpose.
  if (!line.empty()) box_->Insert(ToChars(line));
}

void TextInput::Compose(const std::string& text, int caret) {
  // A negative caret would turn into a huge number as size_t.
  if (IsActive()) box_->Compose(ToChars(text), size_t(std::max(caret, 0)));
}

void TextInput::Key(EditKey key, bool selecting) {
  if (!IsActive() || IsComposing()) return;
  if (key == EditKey::Tab) return EditNext(selecting);
  if (key != EditKey::Return && key != EditKey::Escape) return box_->Key(key, selecting);
  // Keeps the box alive for the handler. Editing ends before the handler runs, so a box that it
  // opens stays open.
  const Ref<XEditBox> box = box_.get();
  Close();
  if (key == EditKey::Return && entered_) Guard(entered_, box.get());
}

// Adds the boxes that can be touched, in drawing order.
static void AddBoxes(const XNode& node, std::vector<XEditBox*>& boxes) {
  for (const auto& child : node.getChildren()) {
    auto* box = dynamic_cast<XEditBox*>(child.get());
    // A touch at the middle of a covered box finds something else, so that box is left out.
    if (box && Engine::Get<TouchRouter>().Find(MiddleOnScreen(*box)) == box) boxes.push_back(box);
    AddBoxes(*child, boxes);
  }
}

// Edits the next or previous box within the nearest ancestor that has several.
void TextInput::EditNext(bool back) {
  std::vector<XEditBox*> boxes;
  for (XNode* up = box_->getParent(); up && boxes.size() < 2; up = up->getParent()) {
    boxes.clear();
    AddBoxes(*up, boxes);
  }
  const auto here = std::find(boxes.begin(), boxes.end(), box_.get());
  if (boxes.size() < 2 || here == boxes.end()) return;
  // Going back adds the count less 1, as the unsigned index can't go below 0: of 3 boxes, 0 leads
  // back to 2, and 2 leads forward to 3 % 3 = 0.
  const size_t next = size_t(here - boxes.begin()) + (back ? boxes.size() - 1 : 1);
  Open(boxes[next % boxes.size()]);
  Key(EditKey::SelectAll);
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
  // Cleared before the box is told, so that a Close called from within SetEditing finds nothing to
  // do.
  box_ = nullptr;
  if (box) box->SetEditing(false);
}
