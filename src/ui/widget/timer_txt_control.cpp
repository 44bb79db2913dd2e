/*
 * Calls a function at intervals and writes its result to a text node. Panel::RunTimerTxt finds the
 * node, replaces the control that it had, and starts the new one.
 */
#include "ui/widget/timer_txt_control.h"

#include "engine/text/rich_text.h"
#include "ui/panel.h"

void TimerTxtControl::SetTextCom(const Node& text, Format format) {
  txt_ = text;
  formatFunc_ = std::move(format);
}

void TimerTxtControl::StartTime(bool on, double interval) {
  // Starting a running timer changes neither its count nor its interval.
  if (on == (timer_ != 0)) return;
  tick_ = 0;
  if (!on) return CancelQuest(timer_);
  timer_ = AddRunQuest(ON(Update), interval);
  // Fills the text at once, with tick 0, instead of after the first interval. The node and the
  // function must therefore be set before the start.
  Update();
}

void TimerTxtControl::Update() {
  const int count = tick_++;
  SetString(formatFunc_ ? formatFunc_(count) : "");
}

void TimerTxtControl::SetString(const std::string& text) {
  if (txt_.As<XRichText>())
    txt_.ParseRichText(text, fontSize_);
  else
    txt_.SetText(text);
}

TimerTxtControl* Panel::RunTimerTxt(const NodeName& text, std::function<std::string(int)> format,
                                    double interval) {
  Node node = N(text);
  if (!node) return nullptr;
  // The node itself knows its control, so that a second call for the same text ends the first one
  // and two timers don't write to it in turn.
  auto& control = node.As()->Field<Weak<TimerTxtControl>>("timer_txt");
  if (control) control->DeleteMe();
  auto made = New<TimerTxtControl>();
  made->SetTextCom(node, std::move(format));
  made->StartTime(true, interval);
  control = made.get();
  return made.Release();  // ends with the window's content
}
