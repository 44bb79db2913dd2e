// The dungeons of materials: visits of today, and the progress of a run.
#pragma once
#include "game/activity/api.h"
#include "game/dungeon/api.h"
#include "game/dungeon/material/commands.h"
#include "game/dungeon/material/visit_terms.h"
#include "game/feature.h"

class DungeonCC : public BaseProtocol {
  SINGLETON(DungeonCC)
  static inline const Event<> MaterialInfo{"DungeonCC.MaterialInfo"};
  static inline const Event<> EventMonsterCount{"DungeonCC.DungeonMonsterCount"};

  void Init() override;

  // --- dungeons count from 1, in the order in which they open ---
  static Value GetMaterialCfg() { return Cfg("MaterialCfg"); }
  static Value GetOneMaterialCfg(int index) { return GetMaterialCfg()["fubens"][index]; }
  static Value GetMaterialCfgByFbId(int fuben_id);  // nil: another dungeon
  Value GetMaterialListCfg() const;                 // rows of open dungeons
  bool HasFirstDone(int index) const { return materialList_[index].won > 0; }
  Dungeon::Times GetTimes(int index) const;
  Dungeon::Times GetTotalTimes() const;
  VisitTerms GetTerms(int index) const;  // of the next visit
  bool CanEnter(int index) const;        // a visit is left, and the role can pay for it
  int FindToEnter() const;               // the first for which CanEnter is true; 0: none
  bool CanShowQuest() const;

  int GetDoneCount(int fuben_id) const;  // monsters that were killed there
  void ClearDoneCount(int fuben_id) { monsterCount_.erase(fuben_id); }

  void SendEnter(int index) {
    Activity::GoElsewhere([=] { SendProto(MaterialCmd::kHandle, MaterialCmd::Enter, index); });
  }
  void SendGetInfo() { SendProto(MaterialCmd::kHandle, MaterialCmd::GetInfo); }
  void SendGetAward(int index, bool doubled) {
    SendProto(MaterialCmd::kHandle, MaterialCmd::GetAward, index, doubled ? 2 : 1);
  }

 private:
  void RegisterAllProtocols() override;
  List<MaterialCmd::Times> materialList_;
  std::map<int, int> monsterCount_;  // by dungeon
};

class DungeonCtrl : public BaseController {
  SINGLETON(DungeonCtrl)
  void Init() override;
  void SetIndex(int index) { DungeonIndex_ = index; }
  void SetIndexById(int item_id);
  int TakeIndex() { return std::exchange(DungeonIndex_, 0); }

 private:
  int DungeonIndex_ = 0;  // the tab that the window opens next; 0: its default
  Own<DungeonCC> cc_;
};
