// Typed text on its way from the window to the box that is being edited. The window turns its events into the
// calls below; once a frame it asks the first four, to start, stop or reset the input method and to put the
// list of candidates beside the caret.
#pragma once
#include <functional>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

class XEditBox;

enum class EditKey : uint8_t { Left, Right, Home, End, Backspace, Delete, SelectAll, Tab, Return, Escape };

class TextInput {
 public:
  bool IsActive() const;      // keys belong to the box then, not to the game
  bool IsComposing() const;   // and now to the input method
  Rect GetCaretArea() const;  // in screen points
  bool TakeReset();           // true once after something else has ended what was being composed

  void Commit(const std::string& text);              // typed, pasted, or chosen from the candidates
  void Compose(const std::string& text, int caret);  // not chosen yet; "" when the input method is done
  void Key(EditKey key, bool selecting = false);     // selecting: with the shift key
  std::string Copy(bool cut = false);                // the selected text, for the clipboard; "": none
  void Touched(Point screen);                        // each touch that begins, before the widgets hear of it

  // Whoever presses Return has filled the box and wants to go on: told once its editing has ended.
  void SetEnterHandler(std::function<void(XEditBox* box)> handler) { entered_ = std::move(handler); }

  // For edit boxes. Only one is edited at a time.
  void Open(XEditBox* box);
  void Close();
  void Reset() { reset_ = true; }

 private:
  void GoOn(bool back);
  Weak<XEditBox> box_;
  std::function<void(XEditBox*)> entered_;
  bool reset_ = false;
};
