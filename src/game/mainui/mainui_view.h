// The main interface: what the player sees while no window is open. Its parts are docked to the sides of the
// screen.
#pragma once
#include "game/mainui/keys.h"
#include "game/mainui/mainui_head_bar.h"
#include "game/mainui/mainui_iconbar.h"
#include "game/mainui/mainui_parts.h"
#include "game/mainui/mainui_skill_bar.h"
#include "game/mainui/mainui_target.h"
#include "ui/input/any_joystick.h"

class MainuiView : public BaseView {
  SINGLETON(MainuiView)
  void InitSkin() override;
  void CreateRootNode() override;
  void LoadCallBack(int, int) override;
  void ShowIndexCallBack(int) override;
  void OnResize() override;

  void StartLoad(Fn<void()> loaded);  // builds it before it is opened
  void Step();                        // called when all of it is built
  void AdapterStatusBar(int side);
  void OnUiMode();
  void FlushTips();

  // --- icons, by the keys of their windows; null while hidden ---
  XNode* GetPartIcon(const std::string& window) const;     // outside the top bar
  XNode* GetVisibleIcon(const std::string& window) const;  // in the top bar
  XNode* GetMoreIcon(const std::string& window) const;
  XNode* GetIcon(const std::string& window, int row) const;
  bool HasRoomOnTop(const std::string& window) const { return icon_bar_ && icon_bar_->HasRoomFor(window); }
  XNode* GetSkillIconById(int skill) const;
  int GetAreaSkillId() const { return skill_bar_ ? skill_bar_->GetAreaSkillId() : 0; }
  Node OnGetUiNode(const std::string& name) override;
  void SetIconLab(const std::string& window, const std::string& text);
  void SetIconPath(const std::string& window, const std::string& path);
  void UseTop(const std::string& panel, bool on) {
    if (icon_bar_) icon_bar_->UseTop(panel, on);
    if (target_) target_->MoveBelow(panel, on);
  }
  void UpdateForNotice();
  void UpdateForActRemind();

  XNode* GetBottomCenter() const { return bottom_center_; }
  MainuiIcon* Find(const std::string& window) const;  // also while hidden
  bool IsSceneTap(float x, float y) const;
  void SimulateJoystickMove(int dir);

 private:
  // The parts at one side of the screen. Coordinates are those of a screen of kDesign size.
  struct Corner {
    Point side;
    Ref<XLayout> node;
  };
  Node At(Point side);
  MainuiIcon* FindPart(const std::string& window) const;  // null while hidden
  template <class Part>
  Part* Add(Point side, int layout);
  void PlaceCorners();
  void OnJoystick(JoystickEvent event, Point way);
  void ShowCountDown(int seconds);
  void ShowItem(const Value& item);

  std::vector<Corner> corners_;
  Own<AnyJoystick> joystick_;
  Own<MainuiKeys> keys_;
  std::vector<MainuiPart*> parts_;
  Own<MainUiIconbar> icon_bar_;
  std::vector<Own<MainuiIcons>> small_icons_;
  MainuiSkillBar* skill_bar_ = nullptr;
  MainuiTarget* target_ = nullptr;
  MainuiTaskPanel* task_panel_ = nullptr;
  MainuiTimeBar* time_bar_ = nullptr;
  Ref<XLayout> bottom_center_;
  Node tips_;
  bool is_built_ = false;
  std::vector<Fn<void()>> waiting_;
};
