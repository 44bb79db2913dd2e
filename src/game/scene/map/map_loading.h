// The loading screen between scenes, until the visible ground and the files of the scene are loaded. It isn't
// shown if nothing is missing.
#pragma once
#include "net/entity.h"
#include "ui/notice/alert.h"
#include "ui/widget/progress_bar.h"
#include "ui/xui_base_view.h"

class MapLoading : public XuiBaseView {
  SINGLETON(MapLoading)
  MapLoading();
  void Init() override;

  // `then` enters the scene. A scene that is still loading is dropped, as the role has left it.
  void StartLoad(int scene_id, SceneType old_type, Fn<void()> then);
  bool GetIsLoading() const { return loading_scene_id_ > 0; }
  // `size` 1: a file is loaded; 0 and less: it can't be loaded.
  void LoadResCallback(const std::string& path, int64_t size);
  void Fail(const std::string& why);  // the player can only look for an update, or leave

 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void OnResize() override;
  // Both return how much is missing. Loaded files call LoadResCallback, the ground is asked each frame.
  virtual int FetchScene(int scene_id, SceneType old_type);
  virtual int LoadGround();

 private:
  void FollowGround();
  void ShowPercent(bool runs);
  void LoadingBarComplete();
  void Finish();

  Fn<void()> load_complete_callback_;
  bool is_first_loading_ = true;
  int loading_scene_id_ = 0;
  int64_t res_loaded_size_ = 0, res_tatol_size_ = 0;  // files and pieces of the ground
  bool has_files_ = false;                            // there are files to fetch
  int missing_ground_ = 0, ground_timer_ = 0;
  Own<ProgressBar> loading_progress_bar_;
  Node picture_, progress_txt_, tip_txt_;
  Own<Alert> fail_alert_;
};
