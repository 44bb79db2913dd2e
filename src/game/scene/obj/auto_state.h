// The sign on the screen while the role fights or walks by itself. On the way to a quest it has a button to teleport
// there; on a way through several scenes the role teleports by itself after some seconds.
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
  int quest_ = 0;  // the quest that the role walks for
  Node auto_state_part_, effect_, fly_shoe_, fly_shoe_guide_, guide_text_;
  int guide_timer_ = 0;
};
