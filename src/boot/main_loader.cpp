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
  if (view) view->Update(elapsed);
}

void MainLoader::UpdateSerial(double elapsed) {
  if (!serial_head) {
    if (serial_list.empty()) return;
    serial_head = std::move(serial_list.front());
    serial_list.pop_front();
    serial_head->Start();
    if (view) view->StartTask(serial_head);
  } else if (serial_head->Update(elapsed) != TASK_STATUS_FINE) {
    Own<LoaderTask> ended = std::move(serial_head);
    if (view) view->StopTask(ended);
    ended->Stop();
  }
}

void MainLoader::UpdateParallel(double elapsed) {
  for (size_t i = parall_list.size(); i-- > 0;) {
    if (parall_list[i]->Update(elapsed) == TASK_STATUS_FINE) continue;
    Own<LoaderTask> ended = std::move(parall_list[i]);
    parall_list.erase(parall_list.begin() + i);
    ended->Stop();
  }
}

void MainLoader::Stop() {
  Log("MainLoader:Stop");
  if (Own<LoaderTask> running = std::move(serial_head)) running->Stop();
  serial_list.clear();
  while (!parall_list.empty()) {
    Own<LoaderTask> last = std::move(parall_list.back());
    parall_list.pop_back();
    last->Stop();
  }
  CloseView();
  CloseReconnectView();
}

void MainLoader::PushTask(Own<LoaderTask> task) {
  if (task) serial_list.push_back(std::move(task));
}

void MainLoader::AddTask(Own<LoaderTask> task) {
  if (!task) return;
  task->Start();
  parall_list.push_back(std::move(task));
}

void MainLoader::EnterBackground() {
  if (serial_head) serial_head->EnterBackground();
}
void MainLoader::EnterForeground() {
  if (serial_head) serial_head->EnterForeground();
}
void MainLoader::NetStateChanged(int state) {
  if (serial_head) serial_head->NetStateChanged(state);
}

void MainLoader::OpenView() {
  if (!view) view = New<LoaderView>();
}
void MainLoader::CloseView() { view = nullptr; }

void MainLoader::OpenReconnectView() {
  if (GetCache("QUICK_RECONNECT") != "true") return;
  if (!reconnect_view) reconnect_view = New<ReconnectView>();
  reconnect_view->Open();
}
void MainLoader::CloseReconnectView() {
  if (reconnect_view) reconnect_view->Close();
}

void MainLoader::LookForUpdate() {
  AssetUpdate::ForgetVersion();
  ReStart();
}

void MainLoader::LoadAgentAdapter() {
  Module::Maker make = Module::Find(AGENT_PATH + "agent_adapter2");
  agent_adapter = make ? make() : ::New<AgentAdapter>();
}

PROVIDE(MainLoaderApi::OpenReconnectView, MainLoader::OpenReconnectView);
PROVIDE(MainLoaderApi::CloseReconnectView, MainLoader::CloseReconnectView);
PROVIDE(MainLoaderApi::LookForUpdate, MainLoader::LookForUpdate);
