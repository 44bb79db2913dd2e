// The panel at the left while the role fights a boss alone in a dungeon: the boss, the time left, and the exit, which needs a confirmation
// while the boss lives. It looks at the monsters in the scene, so it also works after a reconnect.
//
//   struct BossPersonalFBCom : BossAlonePanel {
//     BossPersonalFBCom() : BossAlonePanel(FubenID::PERSONAL_BOSS, "Boss.Tip21", "Boss.Tip22") {}
//   };
#pragma once
#include "game/dungeon/api.h"
#include "ui/window/scene_opt_view.h"

class BossAlonePanel : public SceneOptBaseView {
 protected:
  BossAlonePanel(int fuben, const char* desc, const char* exit) : fuben_(fuben), desc_(desc), exit_(exit) {}
  void InitSkin() override { config_tab = {{"boss_alone_skin", 2}}; }
  void OpenCallBack() override { fbId = fuben_; }
  void ShowIndexCallBack(int index) override;
  virtual std::string GetDesc() { return L(desc_); }
  virtual int GetMonster() const;  // monster id; 0: none
  bool GetExitNeedAlert() override { return GlobalFunc::HasMonsterNow(); }
  std::string GetExitDesc() override { return L(exit_); }
  void FlushPanel() override { N("richDesc").ParseRichText(GetDesc(), 18); }
  void UpdateTime() override;
  std::string GetTimeStr() override;

 private:
  const int fuben_;
  const char *const desc_, *const exit_;
};
