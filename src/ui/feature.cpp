/*
 * Takes the calls of controllers, handlers and windows and passes them to the singletons that do
 * the work: windows to ViewManager, effects to RenderUnit, texts to SysMsgCtrl, red dots to
 * RemindManager. Listeners for the role and the bag go through Bind, and callbacks that run later
 * go through Tie. The few decisions made here concern attributes split over two keys, the
 * condition of a red dot, and what happens when an item lands.
 */
#include "ui/feature.h"

#include "core/growth.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/list/base_render.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/render_unit.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/other_data.h"
#include "ui/runtime/remind_manager.h"
#include "ui/view_manager.h"

void Feature::AddRequire(const std::string& path, ViewKey def) {
  ViewManager::Instance->AddRequire(path, def);
}
bool Feature::OpenViewByDef(ViewKey def) { return ViewManager::Instance->OpenViewByDef(def); }
void Feature::CloseViewByDef(ViewKey def) { ViewManager::Instance->CloseViewByDef(def); }
bool Feature::IsOpenByDef(ViewKey def) { return ViewManager::IsOpen(def); }

void Feature::FlushOpenByDef(ViewKey def, const Value& index, Name key, const Value& values) {
  ViewManager::Instance->FlushOpenByDef(def, index, key, values);
}
void Feature::OpenFlushByDef(ViewKey def, const Value& index, Name key, const Value& values) {
  ViewManager::Instance->OpenFlushByDef(def, index, key, values);
}
void Feature::FlushViewByDef(ViewKey def, const Value& index, Name key, const Value& values) {
  ViewManager::Instance->FlushViewByDef(def, index, key, values);
}

void Feature::PlayEffectOnceNew(int effect, std::optional<Point> at, const XNode* parent,
                                std::function<void()> done) {
  // An empty `done` goes on as a plain null, so that no callable is made around nothing.
  RenderUnit::PlayEffectOnceNew(effect, at, parent, done ? Tie(std::move(done)) : nullptr);
}

void Feature::FlyItem(const Value& item, const BaseRender* cell, Fn<void()> done) {
  constexpr int kLands = 42;
  // The callback runs after the flight, when the window may have closed, so it keeps this node and
  // tests it again instead of touching `cell`. Without a cell the node stays empty.
  const Node slot = cell ? Node(cell->GetView()) : Node();
  // A static method has no object of its own to tie the callback to, so RenderUnit's instance
  // stands in.
  RenderUnit::flyAndExplore(cell, item, RenderUnit::Instance->Tie([slot, done] {
    if (slot && slot.As()->isShown()) RenderUnit::PlayEffectOnceNew(kLands, {}, slot);
    // Outside the test above: `done` runs even if the slot is gone or hidden, and only the landing
    // effect is left out.
    done();
  }));
}

void Feature::ErrorRemind(const std::string& text) { SysMsgCtrl::Instance->ErrorRemind(text); }
void Feature::FloatingTopRightText(const std::string& text) {
  SysMsgCtrl::Instance->FloatingTopRightText(text);
}

// Attributes of 64 bits, whose high half is the next key.
static bool IsLowHalf(OBJ_ATTR::Key key) {
  using enum OBJ_ATTR::Key;
  constexpr OBJ_ATTR::Key kLow[] = {CREATURE_HP_L,     CREATURE_MAX_HP_L,   ACTOR_EXP_L,
                                    ACTOR_MAX_EXP_L,   ACTOR_COIN_L,        ACTOR_BIND_COIN_L,
                                    ACTOR_VIP_POINT_L, ACTOR_OVERFLOW_EXP_L};
  return std::find(std::begin(kLow), std::end(kLow), key) != std::end(kLow);
}

// A key from the list of low halves is bound twice, so `call` must cope with running for either
// half, and with a `key` that is one above the key asked for.
void Feature::OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AttrCall& call) {
  for (OBJ_ATTR::Key key : keys) {
    Bind(RoleApi::AttrEvent(key), call);
    // A 64-bit value can change in its high half alone: from 1 to 4294967297 the low half stays 1,
    // and a listener on the low key would miss it.
    if (IsLowHalf(key)) Bind(RoleApi::AttrEvent(key + 1), call);
  }
}

void Feature::OnBagChange(const BagCall& call) { Bind(BagApi::BAG_ITEM_CHANGE, call); }

void Feature::RegistRemind(Name remind, const std::vector<Name>& groups, Name cond) {
  RemindManager::Instance->RegistRemind(remind, groups, cond);
}
void Feature::RegistRemindOf(Name remind, ViewKey view, Name cond) {
  // Without a view there are no groups to light. The template that calls this still adds its check
  // afterwards.
  if (!view) return;
  // A condition given by the caller replaces that of the view; the two are not combined.
  RemindManager::Instance->RegistRemind(remind, view->GetRemindGroups(), cond ? cond : Name(view->GetCond()));
}
// RegisterCheckRemind has already given the check its single form: one without a parameter is
// wrapped to ignore the name, and a bool becomes 0 or 1.
void Feature::AddCheckRemind(std::function<int(Name)> check, Name remind, bool is_auto, int period) {
  RemindManager::Instance->RegisterCheckRemind(Tie(std::move(check)), remind, is_auto, period);
}
void Feature::DoRemind(Name remind) { RemindManager::Instance->DoRemind(remind); }
void Feature::DoRemindDelayTime(Name remind, std::optional<double> delay, bool extra) {
  RemindManager::Instance->DoRemindDelayTime(remind, delay, extra);
}
void Feature::SetHasReminded(Name remind, bool mark, double delay) {
  RemindManager::Instance->SetHasReminded(remind, mark, delay);
}

void Feature::CheckCondType(Name type, bool now) { GameCondMgr::Instance->CheckCondType(type, now); }

int Feature::GetOpenServerDays() { return OtherData::Instance->GetOpenServerDays(); }
int Feature::GetCombineDays() { return OtherData::Instance->GetCombineDays(); }
int Feature::GetCombindCount() { return OtherData::Instance->GetCombindCount(); }
// Calls the overload with two parameters, so this is no recursion.
Value CombineRow(const Value& rows) { return CombineRow(rows, OtherData::Instance->GetCombindCount()); }
