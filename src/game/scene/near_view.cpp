// The players nearby, in fights for a boss. A tap on one attacks him.
#include "engine/engine.h"
#include "game/clientcmd/api.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/window/scene_opt_view.h"

// Held by the engine rather than by the view, so the console command can switch it whether or not
// the view is open.
struct NearOrder {
  bool NeedSort = false;  // the nearest first
};

// Lists roles by object id and refreshes itself in UpdateTime. Cells look their role up again at
// each use, because it may leave the scene while its row is still shown.
class MainuiNear : public SceneOptBaseView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      Node(view).AddClickEventListener(Tie([this] {
        if (Role* role = GetRole()) Fire(ObjectEventType::BE_SELECT, role, "scene");
      }));
    }
    void OnFlush() override {
      const Role* role = GetRole();
      // A role that has gone leaves the row as it was until the list is rebuilt.
      if (!role) return;
      N("labName").SetText(role->GetName());
      const int64_t most = role->GetMaxHp();
      // 50 of 200 gives 25; an unknown maximum of 0 gives an empty bar instead of a division by
      // zero.
      N("barHp").SetPercent(most > 0 ? 100 * float(role->GetHp()) / float(most) : 0);
    }
    Node CreateSelectEffect() override { return {}; }
    Role* GetRole() const { return data ? Scene::Instance->GetObj<Role>(data.Int()) : nullptr; }
  };

  void InitSkin() override {
    config_tab = {{"near_ui_cfg", 1}};
    view_pos = {420, 285};  // beside the scene panel, and above the middle, where the role fights
  }
  RenderClass GetListRender() override { return ClassOf<Cell>(); }
  Value GetBossList() override {
    // Remembered so that UpdateTime can tell whether the rows are out of date.
    shown_ = GetNear();
    return Value::ListOf(shown_);
  }
  void OnLoaded(int index) override {
    Click("btnHide", ON(CloseHelper));
    SceneOptBaseView::OnLoaded(index);
  }

  void OnShown(int index, bool has_just_loaded) override {
    // NeedHide compares with this id.
    scene_id_ = Scene::Instance->GetSceneId();
    SceneOptBaseView::OnShown(index, has_just_loaded);
  }
  // Stays open when the role is revived in the same scene.
  bool NeedHide(int scene_id, SceneType, int) override { return scene_id != scene_id_; }

  static std::vector<int64_t> GetNear() {
    std::vector<int64_t> ids;
    auto roles = Scene::Instance->GetRoleList();
    // Without an own role there is no distance to sort by. The stable sort keeps equally distant
    // roles in their former order.
    if (const MainRole* own = Scene::Instance->GetMainRole(); own && Engine::Get<NearOrder>().NeedSort)
      std::ranges::stable_sort(
          roles, {}, [own](const Role* role) { return (role->GetRealPos() - own->GetRealPos()).Length(); });
    for (const Role* role : roles) ids.push_back(role->GetObjId());
    return ids;
  }
  void UpdateTime() override {
    // The comparison includes the order, so with sorting on a mere change of places rebuilds the
    // list too. Otherwise only the contents of the rows, such as HP, are refreshed.
    if (GetNear() != shown_)
      FlushList();
    else
      list->RefreshCurItems();
    N("labNone").SetVisible(shown_.empty());
  }

  std::vector<int64_t> shown_;
  int scene_id_ = 0;
};
VIEW("MainuiNear", MainuiNear);

static const DevWords words{DevWords::Console, {{"near", "near target", [] {
                                                   // Each use of the command flips the order; an open
                                                   // view follows at its next UpdateTime.
                                                   bool& on = Engine::Get<NearOrder>().NeedSort;
                                                   on = !on;
                                                 }}}};

static void ShowNear() { Feature::OpenViewByDef("MainuiNear"); }
PROVIDE(Mainui::ShowNear, ShowNear);
