// Tells the player that the client has failed, and restarts it when the player confirms or a countdown ends.
#pragma once
#include "ui/notice/alert.h"

class ErrorAlert : public Alert {
 public:
  void Start(const std::string& text, int seconds);  // ignored while it is open

 protected:
  void InitSkin() override;
  void ShowIndexCallBack(int index) override;

 private:
  void ShowRest(int seconds);
};
