/*
 * Drives the start-up as a queue whose front task runs alone, and a list of tasks that run side by
 * side. Each Update serves the queue, then the list, then the loader screen, which hears of the
 * start and end of queued tasks but not of parallel ones. A task leaves by returning anything but
 * TASK_STATUS_FINE, and is stopped right then; Stop ends from outside what still runs.
 */
#include "boot/main_loader.h"

#include "boot/api.h"
#include "boot/asset_update.h"
#include "boot/init_query.h"
#include "core/agent_adapter.h"
#include "core/debug.h"
#include "core/process.h"

void MainLoader::Delete() {
  Stop();
  Object::Delete();
}

void MainLoader::Start() {
  Log("MainLoader:Start");
  OpenView();
  OpenReconnectView();
  PushTask(::New<InitQuery>());
}

void MainLoader::Update(double elapsed) {
  UpdateSerial(elapsed);
  UpdateParallel(elapsed);
  if (view_) view_->Update(elapsed);
}

void MainLoader::UpdateSerial(double elapsed) {
  // One call either starts a task or updates it. With two tasks queued, the call that sees the
  // first one end only stops it, and the second starts in the next call.
  if (!serial_head_) {
    if (serial_list_.empty()) return;
    serial_head_ = std::move(serial_list_.front());
    serial_list_.pop_front();
    serial_head_->Start();
    if (view_) view_->StartTask(serial_head_);
  } else if (serial_head_->Update(elapsed) != TASK_STATUS_FINE) {
    // Moved out first, so serial_head_ is already empty while the screen and the task are being
    // stopped.
    Own<LoaderTask> ended = std::move(serial_head_);
    if (view_) view_->StopTask(ended);
    ended->Stop();
  }
}

void MainLoader::UpdateParallel(double elapsed) {
  // Backwards, so that erasing entry i shifts only entries already visited. A task added meanwhile
  // lands at the end and gets its first Update in the next call.
  for (size_t i = parall_list_.size(); i-- > 0;) {
    if (parall_list_[i]->Update(elapsed) == TASK_STATUS_FINE) continue;
    Own<LoaderTask> ended = std::move(parall_list_[i]);
    parall_list_.erase(parall_list_.begin() + i);
    ended->Stop();
  }
}

void MainLoader::Stop() {
  Log("MainLoader:Stop");
  if (Own<LoaderTask> running = std::move(serial_head_)) running->Stop();
  // These tasks were never started, so they are dropped without a Stop.
  serial_list_.clear();
  while (!parall_list_.empty()) {
    Own<LoaderTask> last = std::move(parall_list_.back());
    parall_list_.pop_back();
    last->Stop();
  }
  CloseView();
  CloseReconnectView();
}

void MainLoader::PushTask(Own<LoaderTask> task) {
  if (task) serial_list_.push_back(std::move(task));
}

void MainLoader::AddTask(Own<LoaderTask> task) {
  if (!task) return;
  task->Start();
  parall_list_.push_back(std::move(task));
}

void MainLoader::EnterBackground() {
  if (serial_head_) serial_head_->EnterBackground();
}
void MainLoader::EnterForeground() {
  if (serial_head_) serial_head_->EnterForeground();
}
void MainLoader::NetStateChanged(int state) {
  if (serial_head_) serial_head_->NetStateChanged(state);
}

void MainLoader::OpenView() {
  if (!view_) view_ = New<LoaderView>();
}
void MainLoader::CloseView() { view_ = nullptr; }

void MainLoader::OpenReconnectView() {
  if (GetCache("QUICK_RECONNECT") != "true") return;
  if (!reconnect_view_) reconnect_view_ = New<ReconnectView>();
  reconnect_view_->Open();
}
void MainLoader::CloseReconnectView() {
  if (reconnect_view_) reconnect_view_->Close();
}

void MainLoader::LookForUpdate() {
  AssetUpdate::ForgetVersion();
  ReStart();
}

void MainLoader::LoadAgentAdapter() {
  Module::Maker make = Module::Find(AGENT_PATH + "agent_adapter2");
  agent_adapter_ = make ? make() : ::New<AgentAdapter>();
}

PROVIDE(MainLoaderApi::OpenReconnectView, MainLoader::OpenReconnectView);
PROVIDE(MainLoaderApi::CloseReconnectView, MainLoader::CloseReconnectView);
PROVIDE(MainLoaderApi::LookForUpdate, MainLoader::LookForUpdate);
