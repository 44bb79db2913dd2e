/*
 * Adds up weighted loads and reports the percentage after each one that finishes.
 */
#include "game/perload/perload_ctrl.h"

#include "engine/engine.h"
#include "engine/render/resource_mgr.h"
#include "game/mainui/api.h"
#include "game/perload/api.h"

MODULE(PerloadCtrl);

void PerloadCtrl::Start(Callback callback) {
  SetCallbackFunc(std::move(callback));
  // The weight is added before the load starts, so a load that finishes at once cannot exceed 100
  // percent.
  total_weight_ += 20;
  Mainui::StartLoad(Tie([this] { Finish(20); }));
}

void PerloadCtrl::AddLoad(const std::string& sheet, int weight) {
  total_weight_ += weight;
  Engine::Get<ResourceMgr>().asyncLoadPlist(
      sheet, Tie([this, weight](const std::string&, bool) { Finish(weight); }));
}

void PerloadCtrl::Finish(int weight) {
  finish_weight_ += weight;
  callback_func_(GetPercent());
}

PROVIDE(Perload::Start, PerloadCtrl::Start);
