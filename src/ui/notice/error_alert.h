// Says that the client has failed and starts it again, at the latest when a count-down ends.
#pragma once
#include "ui/notice/alert.h"

class ErrorAlert : public Alert {
 public:
  void Start(const std::string& text, int seconds);  // nothing while it is open

 protected:
  void InitSkin() override;
  void ShowIndexCallBack(int index) override;

 private:
  void ShowRest(int seconds);
};
