// The panel at the left while the role is in a BossField, which it finds by its own record: VIEW("BossCircleFB", BossFieldPanel).
// It opens with the scenes of the field, also after a lost link, and says what the field's description says. Fields may share one.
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
  std::string GetExitDesc() override { return L(field->GetConfig().leaving); }
  void SureExit() override;
  void SelectMonsterCallBack(Object* monster, const Value& hint) override;
  bool NeedHide(int scene_id, SceneType type, int fuben_id) override;
  std::string GetHelpOpenView() override { return field->GetConfig().page; }
  std::string GetHelpData() override;

  BossField* field = BossField::OfView(view_def->GetKeys());  // where the role is

 private:
  int chosen_ = 0;  // the monster whom the player has chosen last
};

// The same where a scene has one boss, for whom all there fight: who owns it, and the way to it.
class BossFightPanel : public FBFightView {
 protected:
  void OnShown(int index, bool has_just_loaded) override;
  bool NeedHide(int scene_id, SceneType type, int fuben_id) override;
  Boss GetBossXY() override;
  Value GetBoss() const;  // a row of SceneOptBaseView::GetBossList; nothing: the role is elsewhere
};
