// Typed text on its way from the window to the box that is being edited. The window turns its events into the
// calls below; once a frame it looks at IsActive, to start or stop the input method, and at GetCaretArea,
// beside which the list of candidates belongs.
#pragma once
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

class XEditBox;

enum class EditKey : uint8_t { Left, Right, Home, End, Backspace, Delete, SelectAll, Return, Escape };

class TextInput {
 public:
  bool IsActive() const;      // keys belong to the box then, not to the game
  Rect GetCaretArea() const;  // in screen points

  void Commit(const std::string& text);              // typed, pasted, or chosen from the candidates
  void Compose(const std::string& text, int caret);  // not chosen yet; "" when the input method is done
  void Key(EditKey key, bool selecting = false);     // selecting: with the shift key
  std::string Copy(bool cut = false);                // the selected text, for the clipboard; "": none
  void Touched(Point screen);                        // each touch that begins, before the widgets hear of it

  // For edit boxes. Only one is edited at a time.
  void Open(XEditBox* box);
  void Close();

 private:
  Weak<XEditBox> box_;
};
