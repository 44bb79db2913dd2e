#include "ui/widget/timer_txt_control.h"

#include "engine/text/rich_text.h"
#include "ui/panel.h"

void TimerTxtControl::SetTextCom(const Node& text, Format format) {
  txt = text;
  formatFunc = std::move(format);
}

void TimerTxtControl::StartTime(bool on, double interval) {
  if (on == (timer != 0)) return;
  tick = 0;
  if (!on) return CancelQuest(timer);
  timer = AddRunQuest(ON(Update), interval);
  Update();
}

void TimerTxtControl::Update() {
  const int count = tick++;
  SetString(formatFunc ? formatFunc(count) : "");
}

void TimerTxtControl::SetString(const std::string& text) {
  if (txt.As<XRichText>())
    txt.ParseRichText(text, fontSize);
  else
    txt.SetText(text);
}

TimerTxtControl* Panel::RunTimerTxt(const NodeName& text, std::function<std::string(int)> format,
                                    double interval) {
  Node node = N(text);
  if (!node) return nullptr;
  auto& control = node.As()->Field<Weak<TimerTxtControl>>("timer_txt");
  if (control) control->DeleteMe();
  auto made = New<TimerTxtControl>();
  made->SetTextCom(node, std::move(format));
  made->StartTime(true, interval);
  control = made.get();
  return made.Release();  // ends with what the panel shows
}
