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
  AutoType GetAutoType() const { return auto_type; }

 private:
  void PlayAutoEffect(int effect);
  void PlayAutoFindPathEffect();
  void CreateFlyShoe();
  void ShowFlyShoeGuide(const std::string& text);
  void HideFlyShoeGuide();
  void UpdateFlyShoeGuide();
  void SendTaskTransmitReq();

  AutoType auto_type = AutoType::None;
  Node auto_state_part, effect, fly_shoe, fly_shoe_guide, guide_text;
  int guide_timer = 0;
};
