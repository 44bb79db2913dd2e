// Covers the way into a scene until the ground that the player will see is there, and the files that are
// fetched for it. When nothing is missing it doesn't show.
#pragma once
#include "net/entity.h"
#include "ui/notice/alert.h"
#include "ui/widget/progress_bar.h"
#include "ui/xui_base_view.h"

class MapLoading : public XuiBaseView {
  SINGLETON(MapLoading)
  MapLoading();
  void Init() override;

  // `then` enters the scene. One that still loads is given up: nobody is there any more.
  void StartLoad(int scene_id, SceneType old_type, Fn<void()> then);
  bool GetIsLoading() const { return loading_scene_id_ > 0; }
  // One file is there: size 1. 0 and less: it can't be had.
  void LoadResCallback(const std::string& path, int64_t size);
  void Fail(const std::string& why);  // the player can only look for an update, or leave

 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void OnResize() override;
  // These answer how much is missing. Of files the callback tells, the ground is asked each frame.
  virtual int FetchScene(int scene_id, SceneType old_type);
  virtual int LoadGround();

 private:
  void FollowGround();
  void ShowPercent(bool runs);
  void TellPercent();
  void LoadingBarComplete();
  void Finish();

  Fn<void()> load_complete_callback_;
  bool is_first_loading_ = true;
  int loading_scene_id_ = 0;
  int64_t res_loaded_size_ = 0, res_tatol_size_ = 0;  // files and pieces of the ground
  double percent_ = 0;
  int missing_ground_ = 0, ground_timer_ = 0;
  Own<ProgressBar> loading_progress_bar_;
  Node picture_, progress_txt_, tip_txt_;
  Own<Alert> fail_alert_;
};
