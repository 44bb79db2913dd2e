// A page of an event: time left in "richTime" and description in "richDesc", if the layout has them.
#pragma once
#include "ui/sub_view.h"

class SubActView : public SubView {
 protected:
  virtual double GetLastTime() const { return 0; }  // seconds
  virtual std::string GetTimeStr() const;
  virtual std::string FormatTime(const std::string& time) const {
    return "活动时间：{color;48eb00;" + time + "}";
  }
  void SetDesc(const std::string& text, float font_size = 18, Color3B color = COLOR3B::TU1);

  void OnShown(int index, bool has_just_loaded) override;
  void SetVisible(bool visible) override;

 private:
  Weak<TimerTxtControl> timer_;
};
