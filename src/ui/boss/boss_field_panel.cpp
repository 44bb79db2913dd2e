/*
 * Shows the bosses of the current scene and what a kill costs. BossFieldPanel works through its
 * field pointer, which OnShown moves to the field of the current scene if that field uses the same
 * panel. A selected monster is kept in chosen_, from which FlushPanel finds the boss to describe.
 * BossFightPanel keeps no field and looks it up by scene and panel name whenever it needs the
 * boss.
 */
#include "ui/boss/boss_field_panel.h"

#include "core/global_events.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/scene/api.h"

void BossFieldPanel::InitSkin() {
  const BossField::Config& config = field->GetConfig();
  config_tab = {{"boss_field_skin", 1}};
  listenTaoFa = config.points == OBJ_ATTR::ACTOR_TAO_FA_POINT;
  listenPower = config.points == OBJ_ATTR::ACTOR_DOMINION_POWER;
  listenSelect = true;
}

void BossFieldPanel::LoadCallBack(int, int) {
  if (!Has("grpPoints")) return;
  const BossField::Config& config = field->GetConfig();
  N("grpPoints").SetVisible(config.points || config.item_cost);
  N("btnBuy").SetVisible(bool(config.points));
  if (config.points) OnRoleAttr({config.points}, ON(FlushPanel));
  OnBagChange(ON(FlushPanel));
}

// When a monster is deselected, its hint closes, but the cost of its kill stays.
void BossFieldPanel::SelectMonsterCallBack(Object* monster, const Value& hint) {
  if (!hint) CloseViewByDef("SkyDungeonTip");
  // A kind of 0 leaves chosen_ as it was. Selecting another monster of the same kind stores the
  // same number and needs no flush.
  if (const int kind = SceneApi::GetMonsterId(monster); kind && std::exchange(chosen_, kind) != kind)
    FlushPanel();
}

void BossFieldPanel::OnShown(int index, bool has_just_loaded) {
  BossField* here = BossField::AtScene(SceneApi::GetSceneId());
  // Done before the base call, so that what the base does on showing already reads the right
  // field.
  if (here && here->GetConfig().panel == field->GetConfig().panel) field = here;
  FBBossListView::OnShown(index, has_just_loaded);
}

Value BossFieldPanel::GetBossList() {
  Value bosses = field->GetSceneBosses(SceneApi::GetSceneId());
  // boss is a handle to the row, not a copy of it, so the text lands in the list that is returned.
  for (Value boss : bosses) boss.Set("alive", GetAliveText(int(boss["nBossId"].Int())));
  return bosses;
}

// Shows the cost of the selected boss, else of the one for which the role has entered, else (after a lost link) of the first.
void BossFieldPanel::FlushPanel() {
  FlushList();
  const Value bosses = list->GetDataList();
  // Later matches override earlier ones. With monsters 11, 12 and 13, entry made for the second
  // and 13 selected, about goes from 11 to 12 to 13. If chosen_ isn't in the list, 12 stays. An
  // empty list has no first row, and nothing is written.
  Value about = bosses[1];
  for (const Value& boss : bosses)
    if (std::pair(int(boss["layer"].Int()), int(boss["index"].Int())) == field->GetEntered()) about = boss;
  for (const Value& boss : bosses)
    if (boss["nBossId"] == chosen_) about = boss;
  if (!about) return;
  const int layer = int(about["layer"].Int()), boss = int(about["index"].Int());
  const BossField::Config& config = field->GetConfig();
  N("richAbout")
      .ParseRichText(config.about ? config.about(layer, boss) : field->GetPointsText(layer, boss), 18);
  if (config.item_cost && !config.points) BossField::ShowHeld(N("labPower"), config.item_cost(layer, boss));
}

void BossFieldPanel::SureExit() {
  const auto& leave = field->GetConfig().leave;
  leave ? leave() : FBBossListView::SureExit();
}

bool BossFieldPanel::NeedHide(int scene_id, SceneType, int fuben_id) {
  const BossField* there = BossField::AtScene(scene_id, fuben_id);
  // Compares panels, not fields, so moving between two fields that share this panel doesn't hide
  // it.
  return !there || there->GetConfig().panel != field->GetConfig().panel;
}

// A first boss in layer 4 gives "4;1". The argument of Int is the layer used if there is no boss.
std::string BossFieldPanel::GetHelpData() { return std::to_string(GetBossList()[1]["layer"].Int(1)) + ";1"; }

void BossHelpPanel::InitSkin() {
  // The base sets the listen flags but also config_tab, so it must run before the layout is
  // replaced below.
  BossFieldPanel::InitSkin();
  config_tab = {{"boss_field_skin", 7}};
}

// --- with one boss ---

// Several fields may share the panel.
static BossField* FindField(int scene_id, int fuben_id, const std::string& panel) {
  BossField* field = BossField::AtScene(scene_id, fuben_id);
  return field && field->GetConfig().panel == panel ? field : nullptr;
}

Value BossFightPanel::GetBoss() const {
  const int scene_id = SceneApi::GetSceneId();
  const BossField* field = FindField(scene_id, SceneApi::GetFubenId(), view_def->GetKeys());
  return field ? field->GetSceneBosses(scene_id)[1] : Value();
}

void BossFightPanel::OnShown(int index, bool has_just_loaded) {
  FBFightView::OnShown(index, has_just_loaded);
  if (const Value boss = GetBoss())
    SetDesc("labName", ::Boss::GetMosterCfg(int(boss["nBossId"].Int()))["name"].Str());
}

bool BossFightPanel::NeedHide(int scene_id, SceneType, int fuben_id) {
  return !FindField(scene_id, fuben_id, view_def->GetKeys());
}

FBFightView::Boss BossFightPanel::GetBossXY() {
  // Outside the field boss is nil, and so is its position. A boss that rests is given an end time
  // of 0 in place of its endTime.
  const Value boss = GetBoss(), at = boss["freshPos"];
  return {int(at[1].Int()), int(at[2].Int()), int(boss["nBossId"].Int()),
          boss["rests"] ? 0 : boss["endTime"].Num()};
}
