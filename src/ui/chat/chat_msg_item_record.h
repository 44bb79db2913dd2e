// A recording in a list of messages, with its length, and a dot until it was heard. A touch downloads and plays it, another one stops it.
// Only one plays at a time.
#pragma once
#include "ui/chat/chat_log.h"
#include "ui/list/base_render.h"

class ChatMsgItemRecord : public BaseRender {
 public:
  static constexpr float kWidth = 89, kHeight = 24;

  void Init() override;
  void Delete() override;
  void SetMsg(const ChatMsgPtr& msg);  // null: hides it

 private:
  struct Sounds;
  void OnTouch();
  void Load();
  void Play();
  void StopRecord();
  void Forget();

  std::string file_;
  int download_ = 0;
  bool is_play_ = false;
  Node dot_, icon_, length_;
};
