// The skill bar: the main skill, four around it, and four more that are hidden while empty. Beside them the
// medicines, the button of the function menu, and the auto-battle switch.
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
  // The area skill that waits for a tap on the ground after its button was held; 0: none.
  int GetAreaSkillId() const { return area_skill_; }

 private:
  struct Slot;
  static Value GetEntry(int place);  // {type, id}; an empty place 0 is the plain attack
  void MakeSlots();
  void StartCool();
  void Cool();
  void CheckMana();
  void Arm(int skill);  // 0: none
  std::vector<Slot*> slots_, medicines_;
  std::vector<ViewDef*> menu_;  // the windows in the function menu
  WindowReminds menu_reminds_;
  int cool_timer_ = 0, area_skill_ = 0;
};
