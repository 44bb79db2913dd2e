// A text that is updated regularly, such as a remaining time. Windows write a line:
//
//   TimerTxt("richTime", ON(GetTimeStr));        // std::string GetTimeStr()
//
// The function can take the number of earlier calls: 0 at the start, then 1, 2...
#pragma once
#include "core/object.h"
#include "ui/node.h"

class TimerTxtControl : public Object {
 public:
  using Format = std::function<std::string(int tick)>;
  void SetTextCom(const Node& text, Format format);  // without a node the function is called all the same
  void StartTime(bool on, double interval = 1);
  void SetString(const std::string& text);
  void SetFontSize(float size) { fontSize_ = size; }  // of rich texts

 private:
  void Update();

  Node txt_;
  Format formatFunc_;
  float fontSize_ = 18;
  int tick_ = 0, timer_ = 0;
};
