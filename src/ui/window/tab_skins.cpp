/*
 * Gives tabs their looks: constructors set title colours and offsets, and setIsFirst and setIsEnd
 * hang pictures on a tab according to its place in the row. Hang adds a new child each time and
 * removes none, so repeated calls on one tab pile up pictures.
 */
#include "ui/window/tab_skins.h"

#include "ui/xui.h"

namespace {
// anchor_y says which part of the picture lies at the point: 0 its lower edge, 0.5 its middle, 1
// its upper edge.
void Hang(TabbarBtn* tab, const char* image, Point at, int z, float anchor_y = 0.5f) {
  auto picture = XUI::CreateImageView(at.x, at.y, ResPath::GetCommon2(image));
  picture->setAnchorPoint(0.5f, anchor_y);
  tab->addChild(picture, z);
}
}  // namespace

BigWinTabRender2::BigWinTabRender2() : OwnTitlePlace({0, 4}) {
  setTitleColor(COLOR3B::TAB_BAT2_TXT_N, COLOR3B::TAB_BAT2_TXT_S);
}
void BigWinTabRender2::setIsFirst(bool first) {
  Hang(this, first ? "c_sheng_1" : "c_sheng_2", {42, 105}, 10);
}
void BigWinTabRender2::setIsEnd(bool end) {
  if (end) Hang(this, "c_sheng_3", {47, -72}, 10);
}

void BigWinTabRender3::CreateBtnImg(const std::string& normal, const std::string& selected) {
  img_normal = XUI::CreateImageViewScale9(0, 0, 210, 59, normal, {20, 20, 20, 20});
  img_select = XUI::CreateImageViewScale9(0, 0, 210, 59, selected, {20, 20, 20, 20});
}

BigWinTabRender4::BigWinTabRender4() { setTitleColor(COLOR3B::TAB_BAT4_TXT_N, COLOR3B::TAB_BAT4_TXT_S); }
void BigWinTabRender4::setIsFirst(bool first) {
  const Size size = getContentSize();
  // On a tab 60 high the picture's lower edge is at 54: it overlaps the tab by 6 and rises above
  // it.
  if (first) Hang(this, "s_tab_line1", {size.width / 2, size.height - 6}, 0, 0);
}
void BigWinTabRender4::setIsEnd(bool end) {
  // Hung by its upper edge and, with z -1, drawn behind the tab, which covers the top of it.
  Hang(this, end ? "s_tab_line3" : "s_tab_line2", {getContentSize().width / 2, end ? 10.f : 13.f}, -1, 1);
}

BigWinTabRender5::BigWinTabRender5() { setTitleColor(COLOR3B::TU1, Color3B{255, 250, 220}); }
ActWinTabRender::ActWinTabRender() { setTitleColor(COLOR3B::TU1, COLOR3B::TAB_BAT3_TXT_S); }
ActWin4TabRender::ActWin4TabRender() : OwnTitlePlace({-10, 0}) {
  setTitleColor(COLOR3B::TU1, COLOR3B::TAB_BAT5_TXT_S);
}
ActWin5TabRender::ActWin5TabRender() { setTitleColor(COLOR3B::TU1, COLOR3B::TAB_BAT5_TXT_S); }
