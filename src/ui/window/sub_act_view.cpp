/*
 * Keeps the time on an event's page up to date: OnShown attaches a timer control that takes its
 * text from GetTimeStr, and SetVisible stops it when the page is hidden.
 */
#include "ui/window/sub_act_view.h"

#include "core/time_util.h"
#include "ui/widget/timer_txt_control.h"

void SubActView::OnShown(int index, bool has_just_loaded) {
  if (IsOpen() && Has("richTime")) timer_ = TimerTxt("richTime", ON(GetTimeStr));
  SubView::OnShown(index, has_just_loaded);
}

void SubActView::SetVisible(bool visible) {
  SubView::SetVisible(visible);
  if (!visible && timer_) timer_->StartTime(false);
}

std::string SubActView::GetTimeStr() const { return FormatTime(TimeUtil::FormatSecond2Str(GetLastTime())); }

void SubActView::SetDesc(const std::string& text, float font_size, Color3B color) {
  if (Has("richDesc")) N("richDesc").ParseRichText(text, font_size, color);
}
