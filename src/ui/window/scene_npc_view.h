// The card of an NPC who guards a way in: what waits there, what it takes, and a button that goes. A feature says what
// stands on its own:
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

 protected:
  virtual void InitCfg() {}
  virtual std::string GetTitleStr() { return ""; }
  virtual std::string GetSub1Str() { return ""; }  // headings of the awards, and of what it takes
  virtual std::string GetSub2Str() { return ""; }
  virtual Value GetShowAward() { return {}; }
  virtual std::string GetDesc() { return ""; }  // rich texts
  virtual std::string GetCond() { return ""; }
  virtual std::string GetCost() { return ""; }
  virtual void OnDo();

  const NPC_DIALOG_TYPE npcID;
  Value data;

  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;

 private:
  Own<ItemListView> awards_;
};
