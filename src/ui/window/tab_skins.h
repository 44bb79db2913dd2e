// Styles of tabs for GetTabbarRender. Features derive others from TabbarBtn.
#pragma once
#include "ui/list/tabbar_btn.h"

// For pictures whose body isn't centred: the title keeps its own offset, whatever the tab bar sets.
struct OwnTitlePlace : TabbarBtn {
  explicit OwnTitlePlace(Point offset) { title_txt_offset = offset; }
  void SetTitleTextOffset(float, float) override {}
};

struct BigWinTabRender : OwnTitlePlace {
  BigWinTabRender() : OwnTitlePlace({-7, -2}) {}
};

// Plates on a string.
struct BigWinTabRender2 : OwnTitlePlace {
  BigWinTabRender2();
  void setIsFirst(bool first) override;
  void setIsEnd(bool end) override;
};

struct BigWinTabRender3 : TabbarBtn {  // wide
  void CreateBtnImg(const std::string& normal, const std::string& selected) override;
};

struct BigWinTabRender4 : TabbarBtn {  // dark letters on plates that hang from each other
  BigWinTabRender4();
  void setIsFirst(bool first) override;
  void setIsEnd(bool end) override;
};

struct BigWinTabRender5 : TabbarBtn {
  BigWinTabRender5();
  Size GetViewSize() override { return {150, 56}; }
};

struct ActWinTabRender : TabbarBtn {
  ActWinTabRender();
};

// Pennants: each reaches over the next one, and the red dot hangs at the tip.
struct ActWin4TabRender : OwnTitlePlace {
  ActWin4TabRender();
  int getChildIndexOffset() override { return -1; }
  Point GetRemindOffsetXY() override { return {-15, -40}; }
};

struct ActWin5TabRender : TabbarBtn {
  ActWin5TabRender();
};
