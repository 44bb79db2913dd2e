// The panels of an ArenaFight. Each finds its fight by its own record, so a line is enough:
//
//   VIEW("CrossMatch1V1Opt2", ArenaStrip);
//   VIEW("CrossMatch1V1Opt1", ArenaSidePanel);
//   VIEW("CrossMatch1V1Result", ArenaResultView);
#pragma once
#include "game/cross_match/fight/arena_fight.h"
#include "ui/item/item_list_view.h"
#include "ui/list/list_view.h"
#include "ui/widget/number_bar.h"
#include "ui/window/scene_opt_view.h"

// In the middle of the upper edge: the phase, its count-down, and both scores.
class ArenaStrip : public BaseView {
 public:
  void Init() override;

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void OpenCallBack() override;
  void FlushPanel() override;
  void CloseCallBack() override;

  ArenaFight* const fight = ArenaFight::OfView(view_def->GetKeys());

 private:
  void OnSecond();
  int timer_ = 0;
  Own<NumberBar> time_, mine_, other_;
};

// At the left: what brings points, how long the fight lasts, details, and the way out.
class ArenaSidePanel : public SceneOptBaseView {
 public:
  ArenaSidePanel() { view_pos = {170, 390}; }

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  std::string GetTimeStr() override;
  std::string GetExitDesc() override;
  bool GetExitNeedAlert() override { return fight->GetState() != Match1V1State::End; }
  void SureExit() override;
  bool NeedHide(int scene_id, SceneType, int) override { return scene_id != fight->GetConfig().scene_id(); }

  ArenaFight* const fight = ArenaFight::OfView(view_def->GetKeys());

 private:
  void GoToFlag();
  void OnDetail();
  double ask_after_ = 0;
};

// Who has done what; with "result" also who has won.
class ArenaResultView : public BaseView {
 public:
  void Init() override;

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;

  ArenaFight* const fight = ArenaFight::OfView(view_def->GetKeys());

 private:
  Own<ListView> list_;
  Own<NumberBar> mine_, other_;
};

// A fighter there, of the fields that messages have: {isOur, name, job, isKill, killCount, isCollect, collectCount, point, honor,
// integral, addIntegral, isDeserter}. What the layout leaves out isn't shown.
struct CrossMatchRankResultRender : BaseRender {
  void OnFlush() override;
  Node CreateSelectEffect() override { return {}; }
};

// What a band of ranks brings: {rankDesc or rankName, awards}, and its ranks.
struct CrossMatchRankAwardRender : BaseRender {
  void CreateChildCallBack() override;
  void OnFlush() override;
  Node CreateSelectEffect() override { return {}; }

 private:
  Own<ItemListView> awards_;
};

// Such bands in a window.
class ArenaAwardView : public BaseView {
 public:
  void Init() override;

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  virtual Value GetRows() = 0;
  virtual std::string GetDesc() = 0;

 private:
  Own<ListView> list_;
};
