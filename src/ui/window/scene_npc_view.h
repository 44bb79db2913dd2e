// The window of an NPC who lets the player in: awards, conditions and a button. A feature overrides the texts:
//
//   class BossWildNpcView : public SceneNpcBaseView {
//     BossWildNpcView() : SceneNpcBaseView(NPC_DIALOG_TYPE::WILD_BOSS) {}
//     void InitCfg() override { row = Cfg("WildBossCfg")[data[3]]; }  // data: what the NPC has said
//     std::string GetTitleStr() override { return row["name"].Str(); }
//     Value GetShowAward() override { return row["drops"]; }
//   };
#pragma once
#include "game/npc/api.h"
#include "ui/base_view.h"
#include "ui/item/item_list_view.h"

class SceneNpcBaseView : public PopupView {
 public:
  explicit SceneNpcBaseView(NPC_DIALOG_TYPE kind) : npcID(kind) {}
  void Init() override;
  void Redraw() override;

 protected:
  virtual void InitCfg() {}
  virtual std::string GetTitleStr() { return ""; }
  virtual std::string GetSub1Str() { return ""; }  // heading of the awards
  virtual std::string GetSub2Str() { return ""; }  // heading of the conditions
  virtual Value GetShowAward() { return {}; }
  virtual std::string GetDesc() { return ""; }  // rich texts
  virtual std::string GetCond() { return ""; }
  virtual std::string GetCost() { return ""; }
  virtual void OnDo();  // the button: asks the server to let the role in
  void ShowAwards();    // also called when the window opens

  const NPC_DIALOG_TYPE npcID;
  Value data;  // from the NPC's dialog

  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;

 private:
  void WriteTexts();

  Own<ItemListView> awards_;
};

// The window of an activity's NPC. `table` of its record names the table with the awards and texts, so most need no class:
// VIEW("ActWuLinNpc", ActivityNpcView<NPC_DIALOG_TYPE::WU_LIN>).
//
//   showAwards awards   what can be won
//   desc condStr        rich texts
//   nOpenDay, nDay      from these days of the server on, fields with the prefix sec_ or cross_ replace those above, if there are any
class ActivityBaseNpcView : public SceneNpcBaseView {
 public:
  using SceneNpcBaseView::SceneNpcBaseView;

 protected:
  std::string GetTitleStr() override;
  std::string GetSub1Str() override;
  std::string GetSub2Str() override;
  Value GetShowAward() override;
  std::string GetDesc() override { return GetField("desc").Str(); }
  std::string GetCond() override { return GetField("condStr").Str(); }

  Value GetField(const std::string& name) const;
};

template <NPC_DIALOG_TYPE kind>
struct ActivityNpcView : ActivityBaseNpcView {
  ActivityNpcView() : ActivityBaseNpcView(kind) {}
};
