// The sign over the interface while the player's role walks or fights by itself. On the way to a quest it has
// a button that flies the role there; on a way through several scenes it flies by itself after some seconds.
#pragma once
#include "core/object.h"
#include "ui/node.h"

enum class AutoType { None, FindPath, Guaji };

class AutoState : public Object {
 public:
  void Delete() override;
  void SetAutoType(AutoType type);
  AutoType GetAutoType() const { return auto_type_; }

 private:
  void PlayAutoEffect(int effect);
  void PlayAutoFindPathEffect();
  void CreateFlyShoe();
  void ShowFlyShoeGuide(const std::string& text);
  void HideFlyShoeGuide();
  void UpdateFlyShoeGuide();
  void SendTaskTransmitReq();

  AutoType auto_type_ = AutoType::None;
  int quest_ = 0;  // that the role is on its way for
  Node auto_state_part_, effect_, fly_shoe_, fly_shoe_guide_, guide_text_;
  int guide_timer_ = 0;
};
