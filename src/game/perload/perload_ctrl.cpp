#include "game/perload/perload_ctrl.h"

#include "engine/engine.h"
#include "engine/render/resource_mgr.h"
#include "game/mainui/api.h"
#include "game/perload/api.h"

void PerloadCtrl::Start(Callback callback) {
  SetCallbackFunc(std::move(callback));
  total_weight += 20;
  Mainui::StartLoad(Tie([this] { Finish(20); }));
}

void PerloadCtrl::AddLoad(const std::string& sheet, int weight) {
  total_weight += weight;
  Engine::Get<ResourceMgr>().asyncLoadPlist(
      sheet, Tie([this, weight](const std::string&, bool) { Finish(weight); }));
}

void PerloadCtrl::Finish(int weight) {
  finish_weight += weight;
  callback_func(GetPercent());
}

PROVIDE(Perload::Start, PerloadCtrl::Start);
