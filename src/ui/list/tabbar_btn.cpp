/*
 * Draws a tab as two stacked pictures, with a title and a red dot added on demand. Create must
 * come first, since the pressed state and the title picture work on the pictures it makes. A touch
 * becomes a click either at its start, through OnTouch, or at its end, through Click. Neither
 * presses the tab here: that is left to setTogglePressed.
 */
#include "ui/list/tabbar_btn.h"

#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "ui/node.h"

namespace {
constexpr int kTitleZ = 1, kImgTitleZ = 10;
}

void TabbarBtn::Create(const std::string& normal, const std::string& selected, bool select_at_end) {
  end_select_ = select_at_end;
  CreateBtnImg(normal, selected);
  // Read after CreateBtnImg, because the default GetViewSize measures img_normal.
  const Size size = GetViewSize();
  const Point middle{size.width / 2, size.height / 2};
  setContentWH(size.width, size.height);
  setAnchorPoint(0, 0);
  setTouchEnabled(true);
  Field<bool>("harmless") = true;
  img_normal->setPosition(middle + GetNormalOffset());
  img_select->setPosition(middle + GetSelectOffset());
  img_select->setVisible(false);
  // Neither picture is given a z, so the order of adding decides which covers the other.
  addChild(GetBgSort() ? img_normal : img_select);
  addChild(GetBgSort() ? img_select : img_normal);
}

void TabbarBtn::CreateBtnImg(const std::string& normal, const std::string& selected) {
  img_normal = XImage::create(normal);
  img_select = XImage::create(selected);
}

void TabbarBtn::setTogglePressed(bool pressed) {
  if (pressed == is_pressed) return;
  is_pressed = pressed;
  img_normal->setVisible(!pressed || appear_ == 1);
  img_select->setVisible(pressed);
  updateTitleColor();
}

// --- touches ---

void TabbarBtn::OnTouch(const Touch& touch, XuiTouchEventType kind) {
  const bool begins = kind == XuiTouchEventType::Began;
  XLayout::OnTouch(touch, kind);
  // The qualified call passes by the override below, which drops clicks unless end_select_ is set,
  // so one touch doesn't click twice.
  if (begins && !end_select_ && Engine::Get<Presses>().IsMeant(touch.id)) XLayout::Click();
}

void TabbarBtn::Click() {
  if (end_select_) XLayout::Click();
}

void TabbarBtn::OnEnabled() {
  setDrawMode(isEnabled() ? DrawMode::Normal : DrawMode::Grey);
  updateTitleColor();
}

// --- title ---

XText* TabbarBtn::GetText() {
  if (txt_title) return txt_title;
  const Size size = getContentSize();
  txt_title = XText::create("", COMMON_CONSTS::FONT);
  txt_title->setPosition(Point{size.width / 2, size.height / 2} + title_txt_offset);
  addChild(txt_title, kTitleZ, kTitleZ);
  updateTitleColor();
  return txt_title;
}

void TabbarBtn::setTitleColor(Color3B normal, std::optional<Color3B> select) {
  text_color = normal;
  text_color_select = select.value_or(text_color_select);
  updateTitleColor();
}

void TabbarBtn::updateTitleColor() {
  // Colours set before the title exists aren't lost: GetText calls this again once it has made it.
  if (!txt_title) return;
  txt_title->setColor(!isEnabled() ? COLOR3B::GRAY : is_pressed ? text_color_select : text_color);
  txt_title->setFontName(is_pressed ? "bold" : COMMON_CONSTS::FONT);
}

XImage* TabbarBtn::GetImgTitle() {
  if (!img_title) addChild(img_title = XImage::create(), kImgTitleZ);
  return img_title;
}

void TabbarBtn::setTitleImg(const std::string& path) {
  const Size size = img_select->getContentSize();
  GetImgTitle()->loadTexture(path);
  img_title->setPosition(Point{size.width / 2, size.height / 2} + GetImgTitleOffsetXY());
}

// --- red dot ---

void TabbarBtn::SetRemind(bool show, std::optional<Point> at) {
  // Asked before SetRemindFlag, so that only a new flag is placed. With a size of 150 by 56 and
  // the default offset it stands at (140, 47).
  const bool is_new = !Field<Node>("remind_flag");
  Node(this).SetRemindFlag(show);
  const Size size = getContentSize();
  const Point corner{size.width, size.height};
  if (is_new)
    Field<Node>("remind_flag")
        .SetAnchorPoint(0.5f, 0.5f)
        .SetPosition(at.value_or(corner + GetRemindOffsetXY()));
}
