/*
 * Translates the state of the running start-up task into notes, buttons and bar positions on the
 * loader screen. MakeTaskView picks the view by the task's real type; the constructor claims a
 * share of the bar, Update polls the task's public fields, and Stop fills the share. Views hold
 * plain references to task and screen, so both must outlive them. Several views remember what they
 * last showed and touch the note or button only on a change.
 */
#include "boot/task_views.h"

#include "boot/asset_update.h"
#include "boot/init_query.h"
#include "boot/load_script.h"
#include "boot/loader_view.h"
#include "boot/play_task.h"
#include "core/debug.h"
#include "core/format.h"
#include "core/platform_adapter.h"
#include "core/process.h"

namespace {

template <class Task>
class ViewOf : public TaskView {
 public:
  ViewOf(Task& task, LoaderView& screen) : task_(task), screen_(screen) {}
  void Stop() override {
    screen_.ShowRetry(nullptr);
    // Update is virtual, so this reads the task's last values through the derived view before the
    // segment is filled, however far the task said it was.
    Update();
    screen_.SetProgPosition(task_.Name(), 1);
  }

 protected:
  Task& task_;
  LoaderView& screen_;
};

class InitQueryView : public ViewOf<InitQuery> {
 public:
  InitQueryView(InitQuery& task, LoaderView& screen) : ViewOf(task, screen) {
    // With as many parts as there are tries, each try moves the bar by one part.
    screen_.SetProgWeight(task_.Name(), InitQuery::MAX_RETRY);
    screen_.SetProgPosition(task_.Name(), 1.0 / InitQuery::MAX_RETRY);
    ShowAttempt();
  }

  void Update() override {
    screen_.SetProgPosition(task_.Name(), std::min(1.0, double(task_.retry_count) / InitQuery::MAX_RETRY));
    // std::exchange stores the new value and returns the old, so the button is set only when the
    // wait begins or ends, not in each frame.
    if (std::exchange(at_leisure_, task_.IsAtLeisure()) != task_.IsAtLeisure())
      screen_.ShowRetry(at_leisure_ ? task_.On([](InitQuery& task) { task.Retry(); }) : nullptr);
    // Returns before the comparisons below, so a change of retry count or network during the wait
    // is still noticed once it is over.
    if (at_leisure_) return screen_.SetNote("连接失败，请检查网络和系统时间是否正常 ");
    if (std::exchange(retry_count_, task_.retry_count) != task_.retry_count) ShowAttempt();
    if (std::exchange(net_state_, task_.net_state) == task_.net_state) return;
    if (task_.net_state < 1)
      screen_.SetNote("网络未连接，请开启网络 ");
    else
      ShowAttempt();
  }

 private:
  void ShowAttempt() {
    screen_.SetNote(task_.retry_count > 1
                        ? Format("获取配置[%d/%d] ... ", {task_.retry_count, InitQuery::MAX_RETRY})
                        : "获取配置 ... ");
  }
  int retry_count_ = 0, net_state_ = -1;
  bool at_leisure_ = false;
};

// Shows the download, and asks the player before it uses mobile data.
class AssetUpdateView : public ViewOf<AssetUpdate> {
 public:
  AssetUpdateView(AssetUpdate& task, LoaderView& screen) : ViewOf(task, screen) {
    screen_.SetProgWeight(task_.Name(), 50);
    screen_.SetProgWeight(kMove, 10);
    screen_.SetNote("获取配置 ... ");
  }

  void Update() override {
    auto now = std::tuple(task_.state, task_.net_state, task_.wifi_flag);
    if (std::exchange(shown_, now) != now) {
      ShowState();
      // Comes second, so that a network note replaces the note of the state.
      ShowNetwork();
    }
    ShowSpeed();
    double size = double(task_.size_done + task_.size_pend), total = double(task_.size_total);
    // The total is 0 until sizes are known, hence the check. With 30 MB done, 5 MB pending and 70
    // MB in total the ratio is 0.5, shown as "35.0MB / 70.0MB" and "50.0%".
    double ratio = total ? size / total : 0;
    if (task_.state == AssetUpdate::STATE_FETCH_FILE) {
      screen_.SetProgPosition(task_.Name(), ratio);
      screen_.ShowDownload(speed_text_, Format("%.1fMB / %.1fMB", {size / 1e6, total / 1e6}),
                           Format("%.1f%%", {ratio * 100}));
    }
    if (task_.state == AssetUpdate::STATE_MOVE && task_.file_total)
      screen_.SetProgPosition(kMove, double(task_.file_moved) / task_.file_total);
  }

  void Stop() override {
    // The base fills only the segment named after the task, so the one for moving files is filled
    // here. It also calls Update, which can show the download panel again, so the panel is hidden
    // last.
    ViewOf::Stop();
    screen_.SetProgPosition(kMove, 1);
    screen_.HideDownload();
  }

 private:
  static constexpr const char* kMove = "asset_update_move";

  void ShowState() {
    screen_.ShowRetry(nullptr);
    if (task_.state != AssetUpdate::STATE_FETCH_FILE) screen_.HideDownload();
    switch (task_.state) {
      case AssetUpdate::STATE_FETCH_INFO: return screen_.SetNote("获取配置 ... ");
      case AssetUpdate::STATE_FETCH_FILE: return screen_.SetNote("正在下载资源 ... ");
      case AssetUpdate::STATE_MOVE: return screen_.SetNote("正在拷贝资源 ... ");
      case AssetUpdate::STATE_ERROR: return End("更新失败，请检查网络是否正常 ");
      case AssetUpdate::STATE_DISK: return End("更新失败，请检查存储空间是否充足 ");
      case AssetUpdate::STATE_FATAL: return End("文件错误，请重新安装游戏 ");
      default: return;
    }
  }

  void End(const char* note) {
    screen_.SetNote(note);
    screen_.ShowRetry(screen_.Tie([] { ReStart(); }));
  }

  void ShowNetwork() {
    if (task_.net_state < 1) return screen_.SetNote("网络未连接，请检查网络是否正常 ");
    // Only downloads on a connection with net_state 1 need consent, and a wifi_flag of 1 means
    // that the player gave it.
    if (!task_.HasDownloads() || task_.net_state != 1 || task_.wifi_flag == 1) return;
    if (task_.wifi_flag == 0) {
      // The player refused. The retry button sets the flag to -1, which changes the tuple in
      // Update and leads back here; with asked_ cleared, the dialog then opens again.
      asked_ = false;
      screen_.ShowRetry(task_.On([](AssetUpdate& task) { task.SetWifiFlag(-1); }));
      return screen_.SetNote("WIFI未开启，请开启WIFI ");
    }
    screen_.SetNote("准备下载更新 ... ");
    // The network or the state can change while the dialog is open; asked_ keeps a second one from
    // opening on top.
    if (!std::exchange(asked_, true)) Ask();
  }

  void Ask() {
    Value fields = {{"cancelable", false},
                    {"title", "更新提示"},
                    {"message", "WIFI未开启，确定更新?"},
                    {"positive", "确定"},
                    {"negative", "取消"}};
    PlatformAdapter::OpenAlertDialog(fields, task_.On([](AssetUpdate& task, const std::string& answer) {
      task.SetWifiFlag(answer == "positive");
    }));
  }

  // Smooths the speed, as the downloader's values jump.
  void ShowSpeed() {
    double speed = double(task_.speed);
    // Keeps the old text unless the speed rises by more than 150000 or the text is older than 3,
    // so a drop shows with a delay. A new value counts for 70%: 1000000 shown and 2000000 measured
    // give 1700000, or "1.7MB/s".
    if (shown_speed_ && speed <= shown_speed_ + 150000 && NOW_TIME <= speed_time_ + 3) return;
    shown_speed_ = 0.7 * speed + 0.3 * shown_speed_;
    speed_time_ = NOW_TIME;
    speed_text_ = shown_speed_ > 1e6 ? Format("%.1fMB/s", {shown_speed_ / 1e6})
                                     : Format("%.1fKB/s", {shown_speed_ / 1e3});
  }

  std::tuple<int, int, int> shown_{0, -1, -1};
  double shown_speed_ = 0, speed_time_ = 0;
  std::string speed_text_;
  bool asked_ = false;
};

class LoadScriptView : public ViewOf<LoadScript> {
 public:
  LoadScriptView(LoadScript& task, LoaderView& screen) : ViewOf(task, screen) {
    // Holds back 10 parts for PlayView, which takes whatever is left. With 35 parts free, the
    // scripts get 25.
    screen_.SetProgWeight(task_.Name(), screen_.GetProgressLeftW() - 10);
    screen_.SetNote("正在加载资源(不耗流量) ... ");
  }
  void Update() override {
    if (task_.task_status == TASK_STATUS_EXIT) screen_.SetNote("加载资源失败，请重新启动游戏 ");
    if (task_.load_total) screen_.SetProgPosition(task_.Name(), double(task_.load_done) / task_.load_total);
  }
};

class PlayView : public ViewOf<PlayTask> {
 public:
  PlayView(PlayTask& task, LoaderView& screen) : ViewOf(task, screen) {
    screen_.SetProgWeight(task_.Name(), screen_.GetProgressLeftW());
    screen_.SetNote("游戏启动中 ... ");
  }
  void Update() override {
    if (task_.state == PlayTask::STATE_INIT_FAILD) {
      screen_.SetNote("游戏启动失败，请重新启动游戏 ");
      screen_.ShowRepairLink();
    } else if (task_.state == PlayTask::STATE_INIT) {
      // StartGame sets load_total in the same step that enters STATE_INIT, so the divisor is ready
      // here.
      screen_.SetProgPosition(task_.Name(), double(task_.load_done) / task_.load_total);
    }
  }
};

template <class View, class Task>
std::unique_ptr<TaskView> TryView(LoaderTask* task, LoaderView& screen) {
  // The cast gives null for a task of another type, which lets MakeTaskView try one pair after the
  // other.
  auto* own = dynamic_cast<Task*>(task);
  return own ? std::make_unique<View>(*own, screen) : nullptr;
}

}  // namespace

std::unique_ptr<TaskView> MakeTaskView(LoaderTask* task, LoaderView& screen) {
  if (auto view = TryView<InitQueryView, InitQuery>(task, screen)) return view;
  if (auto view = TryView<AssetUpdateView, AssetUpdate>(task, screen)) return view;
  if (auto view = TryView<LoadScriptView, LoadScript>(task, screen)) return view;
  return TryView<PlayView, PlayTask>(task, screen);
}
