// One tab: a picture, and another one while it is pressed, with a title and a red dot. Skins derive from it:
//
//   struct TabCell : TabbarBtn {
//     TabCell() { text_color_select = COLOR3B::GOLD; }
//     Size GetViewSize() override { return {150, 56}; }
//   };
//   tabbar->SetRender(ClassOf<TabCell>());
#pragma once
#include "core/color_def.h"
#include "core/fn.h"
#include "engine/text/text.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout.h"

class TabbarBtn : public XLayout {
 public:
  // `end_select`: it is pressed at the end of a touch instead of its start, so that the tabs can be dragged.
  void Create(const std::string& normal, const std::string& selected, bool end_select = false);

  // --- what a skin may change ---
  // Creates `img_normal` and `img_select`.
  virtual void CreateBtnImg(const std::string& normal, const std::string& selected);
  virtual Size GetViewSize() { return img_normal->getContentSize(); }
  virtual Point GetNormalOffset() { return {}; }  // of the pictures, from the middle
  virtual Point GetSelectOffset() { return {}; }
  virtual bool GetBgSort() { return true; }                // false: img_select is below img_normal
  virtual Point GetImgTitleOffsetXY() { return {}; }       // of the title picture, from the middle
  virtual Point GetRemindOffsetXY() { return {-10, -9}; }  // of the red dot, from the upper right corner
  virtual int getChildIndexOffset() { return 0; }          // -1: each tab lies over the next one
  virtual void setIsFirst(bool first) {}
  virtual void setIsEnd(bool end) {}
  virtual void setIndex(int index) {}
  virtual void SetTitleTextOffset(float x, float y) { title_txt_offset = {x, y}; }
  virtual void setTitleText(const std::string& text) { GetText()->setString(text); }
  virtual void setTogglePressed(bool pressed);

  // --- for its strip ---
  bool isTogglePressed() const { return is_pressed; }
  void SetSelectAppear(int mode) { appear_ = mode; }  // 1: its normal picture stays while it is pressed
  XText* GetText();                                   // the title, created at the first call
  XImage* GetImgTitle();                              // the title picture, created at the first call
  void setTitleImg(const std::string& path);
  void setTitleColor(Color3B normal, std::optional<Color3B> select = {});
  virtual void SetRemind(bool show, std::optional<Point> at = {});  // `at` only counts at the first call

  void OnTouch(const Touch& touch, XuiTouchEventType kind) override;

 protected:
  void Click() override;
  void OnEnabled() override;
  void updateTitleColor();

  Ref<XImage> img_normal, img_select, img_title;
  Ref<XText> txt_title;
  Point title_txt_offset;
  Color3B text_color = COLOR3B::TU1, text_color_select = COLOR3B::TAB_BAT_TXT_S;
  bool is_pressed = false;

 private:
  int appear_ = 0;
  bool end_select_ = false;
};

using TabClass = Ref<TabbarBtn> (*)();
template <IsA<TabbarBtn> T>
TabClass ClassOf() {
  return []() -> Ref<TabbarBtn> { return Make<T>(); };
}
