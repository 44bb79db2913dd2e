#include "engine/text/text_input.h"

#include "engine/text/edit_box.h"

bool TextInput::IsActive() const { return bool(box_); }
Rect TextInput::GetCaretArea() const { return {}; }
void TextInput::Commit(const std::string&) {}
void TextInput::Compose(const std::string&, int) {}
void TextInput::Key(EditKey, bool) {}
std::string TextInput::Copy(bool) { return ""; }
void TextInput::Touched(Point) {}
void TextInput::Open(XEditBox* box) { box_ = box; }
void TextInput::Close() { box_ = nullptr; }
