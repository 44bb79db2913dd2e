// The screen from the first frame until the game has started: a picture, a bar that never goes back, and a
// line that says what is being done.
#pragma once
#include <map>

#include "boot/loader_task.h"
#include "boot/task_views.h"
#include "engine/render/animate_sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/bars.h"
#include "engine/widgets/button.h"
#include "engine/widgets/layout.h"

class LoaderView : public Object {
 public:
  void Init() override;
  void Delete() override;

  void Update(double elapsed);
  void StartTask(LoaderTask* task);
  void StopTask(LoaderTask* task);

  // The bar is made of segments: a task takes some of its 100 parts, and says how far it is, from 0 to 1.
  void SetProgWeight(const std::string& segment, double weight);  // 0 removes it
  void SetProgPosition(const std::string& segment, double position);
  double GetProgressLeftW() const;
  double GetPercent() const { return pg_loading_->getPercent(); }

  void SetNote(const std::string& note) { lb_note_->setString(note); }
  std::string GetNote() const { return lb_note_->getString(); }
  void ShowRepairLink() { lb_repair_->setVisible(true); }
  void ShowRetry(Fn<void()> retry);  // null hides the button
  void ShowDownload(const std::string& speed, const std::string& sizes, const std::string& percent);
  void HideDownload() { download_->setVisible(false); }

 private:
  void Build();
  void BuildDownload();
  void ListenToBackKey();
  void UpdateProgress();
  void ShowPercent(float percent);
  Ref<XText> AddText(const std::string& text, float y);

  struct Segment {
    double w = 0, p = 0;
  };
  std::map<std::string, Segment> prog_list_;
  double target_ = 0;               // percent to show
  std::unique_ptr<TaskView> view_;  // of the task that runs

  Ref<XLayout> lo_scene_, download_;
  Ref<XLoadingBar> pg_loading_;
  Ref<AnimateSprite> sp_tail_;  // at the filled end of the bar
  Ref<XText> lb_note_, lb_repair_;
  Ref<XButton> btn_retry_;
  Fn<void()> retry_;
  std::vector<Ref<XText>> download_values_;
};
