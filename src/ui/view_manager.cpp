/*
 * Opens and closes windows in two steps: first the `open` flags of the records are set, then
 * UpdateViewVis goes through them and calls Open or Close on the views. Positions and related
 * windows are brought in line with the same flags. requireViewList_ owns the windows, while
 * records and the release queue hold weak references, so a view that is gone reads as null. Update
 * works off the release queue.
 */
#include "ui/view_manager.h"

#include "core/agent_adapter.h"
#include "core/debug.h"
#include "core/language.h"
#include "core/process.h"
#include "core/require.h"
#include "core/runner.h"
#include "game/guild/api.h"
#include "game/limit_award/api.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/other_data.h"
#include "ui/window/legible.h"

MODULE(ViewManager);

namespace {

// Windows that stand side by side while both are open.
struct OffsetPos {
  std::string_view def, partner;
  Point offset;
};
// Each pair stands here twice, since rows are found by `def`: the first window moves 208 to the
// right, the other 208 to the left.
constexpr OffsetPos OffsetPosCfg[] = {{"EquipTip", "CompareEquipTip", {208, 0}},
                                      {"CompareEquipTip", "EquipTip", {-208, 0}}};

// When `def` opens or closes, as `open` says, `other` is opened or closed.
struct RelationOpenState {
  std::string_view def;
  bool open;
  const char* other;
  bool open_other;
};
constexpr RelationOpenState RelationOpenStateCfg[] = {{"EquipTip", false, "CompareEquipTip", false}};

bool IsDev() { return AgentAdapter::Instance && AgentAdapter::Instance->IsWin(); }

// Why the player can't open it.
std::string GetTip(const std::string& cond) {
  auto& conds = *GameCondMgr::Instance;
  if (IS_ON_CROSSSERVER) return L("Common.OnCrossServerTip");
  if (cond == "CondId68" && !Guild::HaveGuild()) return L("Guild.Tip33");
  if (cond == "CondId159" && LimitAward::HasJoined()) return conds.GetDoneTip(cond);
  if (cond == "CondId102") {  // cross servers: the day on which they open comes before other conditions
    const int64_t day = GlobalTable("GameCond")[cond]["OpenServerDay"].Int();
    return OtherData::Instance->GetOpenServerDays() < day ? conds.GetDoneTip(cond) : conds.GetTip(cond);
  }
  if (cond == "CondId400" && !conds.GetValue("CondId102")) return conds.GetDoneTip(cond);
  return conds.GetTip(cond);
}

// With IgnoreCond developers can still open the replaced window.
bool IsReplaced(const ViewDef& def) {
  return !def.replaced_by.empty() && !GameCondMgr::Instance->IgnoreCond &&
         ViewManager::CanOpen(def.replaced_by);
}

void LookAtTexts(ViewDef* root) {
  // Called a second after opening, when the window may be closed again or without nodes.
  if (!root->open || !root->view_obj || !root->view_obj->GetRootNode()) return;
  for (const std::string& fault : FindIllegible(*root->view_obj->GetRootNode()))
    ErrorLog(root->def_str + ": " + fault);
}

}  // namespace

void ViewManager::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 15, "ViewManager");
}

void ViewManager::Delete() {
  while (!requireViewList_.empty()) requireViewList_.pop_back();
  Object::Delete();
}

void ViewManager::AddRequire(const std::string& path, ViewKey def) {
  if (def) def->mod_path = path;
}

// --- opening ---

bool ViewManager::OpenViewByDef(ViewKey key, bool no_tip) {
  ViewDef* def = key;
  if (!def) return false;
  const bool is_replaced = IsReplaced(*def);
  if (!CanOpen(def)) {
    // `no_tip` is tested first, so a silent call neither explains nor goes on to the replacement.
    if (no_tip) return false;
    if (is_replaced && !IS_ON_CROSSSERVER) return OpenViewByDef(def->replaced_by);
    SysMsgApi::FloatingTopRightText(GetTip(def->v_open_cond));
    return false;
  }
  if (is_replaced) return OpenViewByDef(def->replaced_by);

  ViewDef* root = def->GetRoot();
  // Clears the window's old pages: with "Role#A" open, opening "Role#B" leaves Role, B and the
  // default pages below B set, and UpdateViewVis then closes A.
  SetRecursiveOpenState(root, false);
  // The window must exist before the loop, which skips pages without a view, and pages are made by
  // their window.
  if (!root->view_obj) GetViewOnRequireList(root);
  root->open = true;
  ViewDef* deepest = root;
  for (size_t i = 1; i < def->view_key_t.size(); ++i) {
    ViewDef* child = deepest->GetChild(def->view_key_t[i]);
    if (!child || !child->view_obj) continue;
    child->open = true;
    deepest = child;
  }
  // Continues from the deepest page reached, so a call for the window alone gets its default page.
  SetDefaultOpen(deepest);
  if (IsDev()) {
    Log("viewLink: " + def->GetKeys());
    AddDelayTimer([root] { LookAtTexts(root); }, 1);  // once it has loaded
  }
  UpdateViewRootPos(root, true);
  UpdateViewVis(root);
  UpdateRelationViewVis(root);
  return true;
}

void ViewManager::CloseViewByDef(ViewKey def) {
  if (!IsOpen(def)) return;
  // Clears flags from `def` down only: closing a page leaves its window open, and then no relation
  // for a closed window applies.
  SetRecursiveOpenState(def, false);
  ViewDef* root = def->GetRoot();
  UpdateViewRootPos(root, true);
  UpdateRelationViewVis(root);
  UpdateViewVis(def);
}

void ViewManager::CloseAllView() {
  // A copy, as closing looks up partner windows, which may read a file and lengthen the list.
  const auto roots = GetUsedRoots();
  for (ViewDef* def : roots)
    if (!def->cannotbeclose) CloseViewByDef(def);
  // The list is emptied before the first one opens, so entries added meanwhile wait for the next
  // CloseAllView.
  for (ViewDef* def : std::exchange(waitOpenList_, {})) OpenViewByDef(def);
}

void ViewManager::OpenPanels(const std::vector<ViewKey>& panels) {
  if (std::ranges::none_of(panels, &IsOpen)) CloseAllView();
  for (const ViewKey& panel : panels) OpenViewByDef(panel);  // updates one that is open already
}

void ViewManager::AddOpenWhenCloseAllView(ViewKey def) {
  if (def) waitOpenList_.push_back(def);
}

bool ViewManager::CanOpen(ViewKey def) {
  return def && (def->v_open_cond.empty() || GameCondMgr::Instance->GetValue(def->v_open_cond));
}

void ViewManager::SetRecursiveOpenState(ViewDef* def, bool open) {
  def->open = open;
  for (auto& child : def->child_group) SetRecursiveOpenState(child.get(), open);
}

// Follows default_child down, page by page, and stops where there is no such child or its
// condition fails; flags set above that stay.
void ViewManager::SetDefaultOpen(ViewDef* def) {
  while ((def = def->GetChild(def->default_child)) && CanOpen(def)) def->open = true;
}

// Opens or closes the view of each record from `def` down, also unchanged ones.
void ViewManager::UpdateViewVis(ViewDef* def) {
  BaseView* view = def->view_obj.get();
  if (!view && !def->parent_def) view = GetViewOnRequireList(def);  // pages are made by their windows
  if (!view) {
    if (IsDev()) Log("[ViewManager]:not register view " + def->GetKeys());
  } else if (def->open) {
    view->Open();
  } else {
    view->Close();
  }
  // Pages come after their window, because SubView takes its root node from it.
  for (auto& child : def->child_group) UpdateViewVis(child.get());
}

// The first pair with a known partner decides the offset, which stays zero unless both are open;
// so when one closes, the other moves back. Windows in no pair aren't touched.
void ViewManager::UpdateViewRootPos(ViewDef* def, bool with_partners) {
  Point offset;
  bool has_partner = false;
  for (const OffsetPos& pair : OffsetPosCfg) {
    if (pair.def != def->def_str) continue;
    ViewDef* partner = GetDefByStr(pair.partner);
    if (!partner) continue;
    if (!has_partner && def->open && partner->open) offset = pair.offset;
    has_partner = true;
    // False for the partner, or the two would call each other without end.
    if (with_partners) UpdateViewRootPos(partner, false);
  }
  if (has_partner && def->view_obj) def->view_obj->SetRootNodeOffPos(offset, true);
}

void ViewManager::UpdateRelationViewVis(ViewDef* def) {
  for (const RelationOpenState& relation : RelationOpenStateCfg) {
    // The flag must be set before this runs: after EquipTip closes, its `open` is false and
    // CompareEquipTip is closed too. Closing CompareEquipTip alone matches no row.
    if (relation.def != def->def_str || relation.open != def->open) continue;
    if (relation.open_other)
      OpenViewByDef(relation.other);
    else
      CloseViewByDef(relation.other);
  }
}

// --- refreshing ---

void ViewManager::FlushViewByDef(ViewKey def, const Value& index, Name key, const Value& values) {
  // Also reaches a closed window whose view exists; FlushOpenByDef is the one that tests for open.
  if (BaseView* view = GetView(def)) view->Flush(index, key, values);
}

void ViewManager::OpenFlushByDef(ViewKey def, const Value& index, Name key, const Value& values) {
  if (!IsOpen(def)) OpenViewByDef(def);
  FlushViewByDef(def, index, key, values);
}

void ViewManager::FlushOpenByDef(ViewKey def, const Value& index, Name key, const Value& values) {
  if (IsOpen(def)) FlushViewByDef(def, index, key, values);
}

// --- what is open ---

namespace {
template <class F>
std::vector<ViewDef*> OpenRoots(F matches) {
  std::vector<ViewDef*> open;
  for (ViewDef* def : GetUsedRoots())
    if (def->open && matches(*def)) open.push_back(def);
  return open;
}
}  // namespace

int ViewManager::BigWinOpenCount() {
  return int(std::ranges::count_if(GetUsedRoots(), [](auto* def) { return def->open && def->isBigWin; }));
}
std::vector<ViewDef*> ViewManager::GetCannotbecloseView() {
  return OpenRoots([](auto& def) { return def.cannotbeclose; });
}

void ViewManager::UpdateStatusBarWin() {
  Log("ViewManager:UpdateStatusBarWin");
  for (ViewDef* def : OpenRoots([](auto& def) { return def.checkStatusBar || def.notShowPkMode; })) {
    if (!def->view_obj) continue;
    Log("ViewManager:UpdateStatusBarWin Update: " + def->name);
    def->view_obj->OpenForNodeOffPos();
  }
}

Node ViewManager::GetUiNode(ViewKey def, const std::string& node) {
  BaseView* view = GetView(def);
  return view && view->IsLoaded() ? view->OnGetUiNode(node) : Node();  // a closed window loses its nodes
}

// --- windows come and go ---

BaseView* ViewManager::GetViewOnRequireList(ViewDef* def) {
  if (!ViewClass::Has(def->mod_path)) return nullptr;  // no class yet
  if (auto view = ViewClass::Make(def->mod_path, def)) requireViewList_.push_back(std::move(view));
  // Read from the record, which the view fills in through RegisterView, so it is null if that
  // didn't happen.
  return def->view_obj.get();
}

void ViewManager::CheckAllRequireList() {
  for (ViewDef* def : GetAllRoots()) {
    if (def->open) continue;
    // The old view goes before its successor registers with the same record.
    if (def->view_obj) def->view_obj->DeleteMe();
    GetViewOnRequireList(def);
  }
}

void ViewManager::Update(double, double) {
  if (release_obj_list_.empty()) return;
  Weak<BaseView> view = release_obj_list_.front();
  // Taken off before Release and also when the view is then skipped, so a frame handles one entry
  // at most.
  release_obj_list_.pop_front();
  if (view && view->CanRelease()) view->Release();
}
