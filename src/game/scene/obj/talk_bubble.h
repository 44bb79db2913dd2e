// The speech bubble of a character. It shows one text at a time; the next one waits for another call of
// Say().
#pragma once
#include "core/object.h"
#include "ui/node.h"

class DrawObj;

struct Talk {
  std::string content;  // marks in braces
  double time = 3;      // seconds
  bool showBtn1 = false;
  int click_type = 0;  // which window a click opens
};

class TalkBubble : public Object {
 public:
  TalkBubble(DrawObj& model, float height) : model_(model), height_(height) {}
  void Say(Talk talk);
  void Update(double now);

 private:
  void Build();
  void Show();
  void OnClickTalk();

  DrawObj& model_;  // of the speaker
  const float height_;
  std::vector<Talk> talk_list_;
  Talk talk_data_;  // the shown text
  bool talk_flag_ = false;
  double show_talk_time_ = 0;  // end of the shown text
  Node bubble_, text_, button_;
};
