// What somebody in the scene says, one thing at a time: the next one waits until there is more to say.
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

  DrawObj& model_;  // that it hangs on
  const float height_;
  std::vector<Talk> talk_list_;
  Talk talk_data_;  // what it shows
  bool talk_flag_ = false;
  double show_talk_time_ = 0;  // until then
  Node bubble_, text_, button_;
};
