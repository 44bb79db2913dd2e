// The scene panel of a BossField, which it finds by its own record: VIEW("BossCircleFB", BossFieldPanel). It opens in the scenes of the
// field, also after a lost link. Several fields may share one panel.
#pragma once
#include "ui/boss/boss_field.h"
#include "ui/window/scene_opt_view.h"

class BossFieldPanel : public FBBossListView {
 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void OnShown(int index, bool has_just_loaded) override;
  void FlushPanel() override;
  Value GetBossList() override;
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  virtual std::string GetAliveText(int monster) const { return L("SceneOpt.Alive"); }  // in place of the time
  void SureExit() override;
  void SelectMonsterCallBack(Object* monster, const Value& hint) override;
  bool NeedHide(int scene_id, SceneType type, int fuben_id) override;
  std::string GetHelpOpenView() override { return field->GetConfig().page; }
  std::string GetHelpData() override;

  BossField* field = BossField::OfView(view_def->GetKeys());  // the field of the current scene

 private:
  int chosen_ = 0;  // the monster that the player selected last
};

// With a button that calls the guild for help.
class BossHelpPanel : public BossFieldPanel {
 protected:
  void InitSkin() override;
};

// The same for scenes with a single boss, for which players fight: shows its owner, with buttons to attack the owner or the boss.
class BossFightPanel : public FBFightView {
 protected:
  void OnShown(int index, bool has_just_loaded) override;
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  bool NeedHide(int scene_id, SceneType type, int fuben_id) override;
  Boss GetBossXY() override;
  Value GetBoss() const;  // a row of SceneOptBaseView::GetBossList; nil: the scene isn't in the field
};
