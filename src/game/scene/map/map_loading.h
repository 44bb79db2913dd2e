// Covers the way into a scene while files of it are fetched. With nothing to fetch, and on the way into the
// first scene, it never shows.
#pragma once
#include "net/entity.h"
#include "ui/notice/alert.h"
#include "ui/widget/progress_bar.h"
#include "ui/xui_base_view.h"

class MapLoading : public XuiBaseView {
  SINGLETON(MapLoading)
  MapLoading();

  // `then` enters the scene. One that still loads is given up: nobody is there any more.
  void StartLoad(int scene_id, SceneType old_type, Fn<void()> then);
  bool GetIsLoading() const { return loading_scene_id > 0; }
  void LoadResCallback(const std::string& path,
                       int64_t size);  // of one file: 1, or 0 and less when it failed

 protected:
  void LoadCallBack(int index, int loaded_times) override;
  virtual int FetchScene(int scene_id, SceneType old_type);  // how many files will be told of

 private:
  void LoadingBarComplete();
  void Fail();

  Fn<void()> load_complete_callback;
  bool is_first_loading = true;
  int loading_scene_id = 0;
  int64_t res_loaded_size = 0, res_tatol_size = 0;
  Own<ProgressBar> loading_progress_bar;
  Node progress_txt, tip_txt;
  Own<Alert> fail_alert;
};
