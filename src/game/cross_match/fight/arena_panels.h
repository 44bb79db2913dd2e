// Panels of an ArenaFight. Each finds its fight by the name of its view, so registering it is enough:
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

// At the top: the phase, its countdown and both scores.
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

// On the left: the rules for points, the time left, details and the exit.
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
  void OnDetail();
  double ask_after_ = 0;
};

// The fighters and their scores; with "result" also the winner.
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

// A fighter: {isOur, name, job, isKill, killCount, isCollect, collectCount, point, honor, integral, addIntegral, isDeserter}. Fields
// without a node in the layout aren't shown.
struct CrossMatchRankResultRender : BaseRender {
  void OnFlush() override;
  Node CreateSelectEffect() override { return {}; }
};

// Awards for a RankRange (core/growth.h): {rankDesc or rankName, awards}.
struct CrossMatchRankAwardRender : BaseRender {
  void CreateChildCallBack() override;
  void OnFlush() override;
  Node CreateSelectEffect() override { return {}; }

 private:
  Own<ItemListView> awards_;
};

// A window with such awards.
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
