// The result of a boss fight: the owner and the awards. After a countdown it takes the role out of the scene. Both windows get {update =
// {name, job, sex, awards, notAutoOut, type}}.
#include "core/process.h"
#include "game/cross_server/api.h"
#include "game/dig/api.h"
#include "game/dungeon/api.h"
#include "game/scene/api.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_cell_holders.h"
#include "ui/media/avatar_manager.h"

class CrossMJResultView : public BaseView {
  enum Kind { City = 1, BossScene };  // the scene to leave; `index` of the window's record

  void InitSkin() override {
    config_tab = {{"boss_skin", 2}};
    is_modal = needs_data = true;
  }

  void LoadCallBack(int, int) override {
    awards_ = CreateGridScroll("phList", "phCell", ClassOf<ItemNameRender>(), kColumns, kLine);
    N("labTitle").SetFontName("title").EnableOutline();
    Click("btnDo", ON(OnClick));
    AddRunQuest(ON(OnSecond), 1);
  }

  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    if (!t["update"]) return;
    param_ = t["update"];
    scene_id_ = SceneApi::GetSceneId();
    timCount_ = (view_def->index == City ? 30 : 10) + 1;
    const bool is_mine = param_["name"].Str() == RoleData::Instance->GetRoleName();
    N("labTitle").SetText(L(is_mine ? "Boss.Mine" : "Boss.Others"));
    N("labName").SetText(param_["name"]);
    const int job = int(param_["job"].Int());
    N("imgHead").SetVisible(job > 0);
    if (job) N("imgHead").SetImage(AvatarManager::GetDefAvatar(job, false, int(param_["sex"].Int())));
    if (param_["awards"]) ShowAwards(GetAwards());
    OnSecond();
  }

  void ShowAwards(const Value& awards) {
    awards_->GetView()->setLines(std::clamp(int(awards.Count()), 1, kColumns), kLine);  // a few are centred
    awards_->SetDataList(awards);
    awards_->JumpToTop();
  }

  Value GetAwards() const {
    if (param_["type"].Int() != CrossServer::MergedResult) return param_["awards"];
    Value merged = Value::NewTable();
    for (const Value& award : param_["awards"]) {
      Value same;
      for (const Value& other : merged)
        if (other["type"] == award["type"] && other["id"] == award["id"]) same = other;
      if (same)
        same.Set("count", same["count"].Int() + award["count"].Int());
      else
        merged.Push(award.Copy());
    }
    return merged;
  }

  // The countdown stops at 1 while there is loot for the role. The window is hidden while a corpse can be dug
  // up.
  void OnSecond() {
    if (!IsOpen() || !timCount_) return;
    const bool waits = Dig::GetOffered();
    GetRealRootNode()->setVisible(!waits);
    if (waits) return;
    if (timCount_ > 1 || !Leaves() || !SceneApi::CanPickFallItem()) --timCount_;
    N("btnDo").SetText(L("Boss.Sure", {timCount_}));
    if (!timCount_) OnClick();
  }

  bool Leaves() const {
    const bool stays = param_["notAutoOut"] ||
                       (view_def->index == BossScene && param_["type"].Int() == CrossServer::MergedResult);
    return !stays && SceneApi::GetSceneId() == scene_id_;
  }

  void OnClick() {
    const bool leaves = Leaves();
    timCount_ = 0;
    CloseHelper();
    if (!leaves) return;
    if (view_def->index == City) return CrossServer::SendEnter(0);
    IS_ON_CROSSSERVER ? CrossServer::SendOut() : FubenMulti::SendExitReq(0);
  }

  static constexpr int kColumns = 4;
  static constexpr float kLine = 120;
  Value param_;
  int scene_id_ = 0, timCount_ = 0;  // seconds
  Own<GridScroll> awards_;
};
VIEW("CrossServerMJResult1", CrossMJResultView);
VIEW("CrossServerMJResult2", CrossMJResultView);
