// The skills and items that the player has put within reach: the main one, the four around it, and four more
// that show once there is something in them. Beside them the medicines at hand, the way into the function
// menu, and the switch that lets the role fight by itself.
#pragma once
#include "game/mainui/mainui_icon.h"
#include "game/mainui/mainui_part.h"

class MainuiSkillBar : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;

  static void UsePlace(int place);    // as a press on that button does
  static void OnUseSkill(int skill);  // 0: a plain attack
  XNode* GetSkillIconById(int skill) const;
  static void OnClickAutoFight();
  // What burns the ground waits for a place there once its button was held; 0: nothing does.
  int GetAreaSkillId() const { return area_skill_; }

 private:
  struct Slot;
  static Value GetEntry(int place);  // {type, id}; the large button strikes when nothing else lies there
  void MakeSlots();
  void StartCool();
  void Cool();
  void CheckMana();
  void Arm(int skill);  // 0: none
  void FlushAuto();
  std::vector<Slot*> slots_, medicines_;
  std::vector<ViewDef*> menu_;  // the windows in the function menu
  WindowReminds menu_reminds_;
  int cool_timer_ = 0, area_skill_ = 0;
  bool has_foe_ = false;  // the role has found one in this scene
};
