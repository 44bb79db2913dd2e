// A line of text that the player can edit, over a stretchable background.
#pragma once
#include <chrono>
#include <string>

#include "engine/text/text_input.h"
#include "engine/text/text_layout.h"
#include "engine/widgets/widget.h"

class XEditBox : public XWidget {
 public:
  static Ref<XEditBox> create(Size size, const std::string& background, bool is_sheet = true, Rect cap = {});
  const char* getKind() const override { return "XEditBox"; }

  std::string getText() const;
  void setText(const std::string& text);
  void setPlaceHolder(const std::string& text);  // shown while there is no text
  void setFont(const std::string& font, float size);
  void setFontColor(Color3B color);
  void setMaxLength(int characters);
  void setPassword(bool password);  // shows dots

  // Called with "began", with "changed" for each change by the player, and at the end with "ended" and
  // "return". Only one listener.
  using Listener = std::function<void(const std::string& event, XEditBox* box)>;
  void addEventListener(Listener listener) { listener_ = std::move(listener); }

  void OnTouch(const Touch& touch, XuiTouchEventType kind) override;
  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override;
  void Draw(Canvas& canvas) override;

 private:
  friend class TextInput;
  void SetEditing(bool editing);
  void Tell(const char* event);
  std::pair<size_t, size_t> GetSelection() const;
  std::string GetSelected() const;
  bool Put(std::u32string_view chars);     // replaces the selection; true: the text has changed
  void Insert(std::u32string_view chars);  // the same, by the player
  void Compose(std::u32string_view chars, size_t caret);
  void DropComposed();
  void Key(EditKey key, bool selecting);
  void MoveCaret(size_t to, bool selecting = false);
  float GetPadding() const;
  float GetX(size_t character) const;  // in the node
  size_t FindCharacter(float x) const;
  Rect GetCaret() const;
  void Arrange();

  std::u32string text_, composed_;  // `composed_`: unfinished text of the input method, at the caret
  size_t caret_ = 0, selected_from_ = 0, composed_caret_ = 0;
  std::string place_holder_;
  TextStyle style_;
  size_t max_length_ = 1000;
  bool password_ = false, editing_ = false;
  Ref<Picture> background_;
  Rect cap_;
  TextLayout layout_;
  float scroll_ = 0;
  std::chrono::steady_clock::time_point moved_;  // last move of the caret, which blinks from then on
  Listener listener_;
};
