// Passes typed text from the window to the edit box. Once a frame WindowEvents also checks whether to start,
// stop or reset the input method, and where the caret is: the list of candidates opens beside it.
#pragma once
#include <functional>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

class XEditBox;

enum class EditKey : uint8_t { Left, Right, Home, End, Backspace, Delete, SelectAll, Tab, Return, Escape };

class TextInput {
 public:
  bool IsActive() const;      // an edit box gets the keys, not the game
  bool IsComposing() const;   // the input method gets them
  Rect GetCaretArea() const;  // in screen points
  bool TakeReset();           // true once after the composed text was dropped

  void Commit(const std::string& text);              // typed, pasted, or chosen from the candidates
  void Compose(const std::string& text, int caret);  // not chosen yet; "": nothing is composed any more
  void Key(EditKey key, bool selecting = false);     // selecting: with the shift key
  std::string Copy(bool cut = false);                // the selected text, for the clipboard; "": none
  void Touched(Point screen);                        // at the start of each touch, before its widget gets it

  // Called after Return has ended the editing of a box.
  void SetEnterHandler(std::function<void(XEditBox* box)> handler) { entered_ = std::move(handler); }

  // For edit boxes. Only one is edited at a time.
  void Open(XEditBox* box);
  void Close();
  void Reset() { reset_ = true; }

 private:
  void EditNext(bool back);
  Weak<XEditBox> box_;
  std::function<void(XEditBox*)> entered_;
  bool reset_ = false;
};
