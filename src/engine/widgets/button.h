// A picture to press, with a title.
#pragma once
#include "engine/text/text.h"
#include "engine/widgets/image.h"

class XButton : public XImage {
 public:
  // A button without a selected or disabled picture darkens or greys its normal one.
  static Ref<XButton> create(const std::string& normal = "", const std::string& selected = "",
                             const std::string& disabled = "", bool is_sheet = true);
  static Ref<XButton> create9Sprite(const std::string& normal, const std::string& selected = "",
                                    const std::string& disabled = "", Rect cap = {}, bool is_sheet = true);
  XButton() { setTouchEnabled(true); }
  const char* getKind() const override { return "XButton"; }
  void loadTexture(const std::string& normal, bool is_sheet = true) override;

  void setTitleText(const std::string& text) { Title().setString(text); }
  void setTitleFontSize(float size) { Title().setFontSize(size); }
  void setTitleFontName(const std::string& font) { Title().setFontName(font); }
  void setTitleColor(Color3B color) { Title().setColor(color); }
  XText* getTitleLabel() const { return title_; }  // null until a title is set

  // A toggle stays pressed until the next click. It flips before its click listener runs.
  void setToggle(bool toggle) { toggle_ = toggle; }
  bool isToggle() const { return toggle_; }
  void setTogglePressed(bool pressed);
  bool isTogglePressed() const { return toggle_pressed_; }

  void setContentWH(float width, float height) override;
  void Draw(Canvas& canvas) override;

 protected:
  void Init(const std::string& normal, const std::string& selected, const std::string& disabled);
  void OnPressed(bool pressed) override;
  void OnEnabled() override;
  void Click() override;

 private:
  void Refresh();  // after each change of its state
  XText& Title();
  void PlaceTitle();
  bool IsDown() const { return IsPressed() || toggle_pressed_; }

  std::string normal_, selected_, disabled_;
  Ref<XText> title_;
  bool toggle_ = false, toggle_pressed_ = false;
};
