// The windows that open from the main interface itself.
#include "game/mainui/api.h"
#include "game/mainui/mainui_ctrl.h"
#include "game/pk/api.h"
#include "game/scene/api.h"

namespace {

// Icons in a frame, in columns from the right. While it is open each keeps its place: an icon that disappears leaves a gap, and new ones
// are the last.
class IconPanel : public BaseView {
 public:
  void InitSkin() override {
    is_any_click_close = is_menu = true;
    config_tab = {{"mainui_ui_cfg", 9}};
  }

 protected:
  void Create(const char* area) {
    places_.clear();
    icons_ = New<MainuiIcons>();
    icons_->Create(N("layerIcons"), area, ON(Arrange));
    Bind(SceneEventType::SCENE_CHANGE_COMPLETE, ON(CloseHelper));
  }
  void ShowIndexCallBack(int) override {
    places_.clear();
    icons_->Refresh();
  }
  virtual bool IsMine(const MainuiIcon& icon) const { return true; }
  virtual bool IsLast(const MainuiIcon& icon) const { return false; }  // stands behind the others
  virtual void PlaceIn(Size panel) = 0;

  void Arrange(const std::vector<MainuiIcon*>& shown) {
    constexpr int kLines = 5;
    constexpr float kStep = 92, kLine = 92, kEdge = 20, kLabel = 16;
    std::vector<MainuiIcon*> added;
    for (MainuiIcon* icon : shown) {
      if (const MainuiIcon* on_top = MainuiView::Instance->Find(icon->GetWindow())) icon->LookAs(*on_top);
      icon->SetVisible(IsMine(*icon));
      if (icon->GetView()->isVisible() && std::ranges::find(places_, icon) == places_.end())
        added.push_back(icon);
    }
    std::ranges::stable_partition(added, [this](const MainuiIcon* icon) { return !IsLast(*icon); });
    places_.insert(places_.end(), added.begin(), added.end());
    const int count = int(places_.size()), columns = std::max(1, (count + kLines - 1) / kLines);
    const Size size{float(columns) * kStep + 2 * kEdge, float(kLines) * kLine + 2 * kEdge};
    for (int i = 0; i < count; ++i) {
      places_[size_t(i)]->SetPosition(size.width - kEdge - kStep * (float(i / kLines) + 0.5f),
                                      size.height - kEdge - kLine * (float(i % kLines) + 0.5f) + kLabel / 2);
      places_[size_t(i)]->SetClickCallBack([this] { CloseHelper(); });
    }
    N("imgBg").SetContentWH(size.width, size.height).SetPosition(size.width / 2, size.height / 2);
    root_node->setContentWH(size.width, size.height);
    PlaceIn(size);
    OpenForNodeOffPos();
  }

  Own<MainuiIcons> icons_;
  std::vector<MainuiIcon*> places_;
};

// The function menu, over the skills.
class MainUiBottom : public IconPanel {
  SINGLETON(MainUiBottom)
  void LoadCallBack(int, int) override { Create("bottom_right"); }
  void PlaceIn(Size panel) override {
    constexpr float kBesideButton = 92;  // btnMenu, which also closes the menu
    SetRootNodeOffPos({-panel.width / 2 - kBesideButton, panel.height / 2 + 14}, true, {1, 0});
  }
  XNode* GetVisibleIcon(const std::string& window) const {
    MainuiIcon* icon = icons_ && IsOpen() ? icons_->GetIcon(window) : nullptr;
    return icon ? icon->GetView() : nullptr;
  }
  Node OnGetUiNode(const std::string& name) override { return GetVisibleIcon(name); }
};
PROVIDE(Mainui::GetBottomIcon, MainUiBottom::GetVisibleIcon);
VIEW("MainUiBottom", MainUiBottom);

// The submenu: icons without room in the top bar, below it.
class MainUiSubIconView : public IconPanel {
  void LoadCallBack(int, int) override { Create("top_right"); }
  void PlaceIn(Size panel) override {
    constexpr float kBesideMap = 210, kBelowButtons = 200;
    SetRootNodeOffPos({-panel.width / 2 - kBesideMap, -panel.height / 2 - kBelowButtons}, true, {1, 1});
  }
  bool IsMine(const MainuiIcon& icon) const override { return !Mainui::GetVisibleIcon(icon.GetWindow()); }
  // Icons that are here only while the top bar is folded, so that the others have the same places in a fight.
  bool IsLast(const MainuiIcon& icon) const override {
    return MainuiView::Instance->HasRoomOnTop(icon.GetWindow());
  }
};
VIEW("MainUiSubIconView", MainUiSubIconView);

// The choice of the PK mode, and a switch that hides quests and the top bar.
class MainUiPk : public BaseView {
  void InitSkin() override {
    is_any_click_close = is_menu = true;
    config_tab = {{"mainui_ui_cfg", 10}};
  }

  void LoadCallBack(int, int) override {
    constexpr Point kBelowHead{190, -364};
    SetRootNodeOffPos(kBelowHead, true, {0, 1});
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), [this](int, const Value& mode) {
      Pk::SendMode(int(mode["mode"].Int()));
      CloseHelper();
    });
    for (const char* node : {"btnView", "labView"})
      Click(node, [this] {
        MainuiCtrl& ctrl = *MainuiCtrl::Instance;
        ctrl.SetUiMode(ctrl.GetUiMode() == Mainui::UIMode::PK ? Mainui::UIMode::NORMAL : Mainui::UIMode::PK);
        FlushView();
      });
  }

  void ShowIndexCallBack(int) override {
    const int now = RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_PK_MODE);
    Value rows = Value::NewTable();
    for (int mode = GameEnum::ATTACK_MODE_PEACE; mode <= GameEnum::ATTACK_MODE_CAMP; ++mode)
      rows.Push({{"mode", mode}, {"text", Language("Mainui")["PkMode"][mode]}});
    list_->SetDataList(rows);
    list_->ChangeToIndex(now + 1);
    FlushView();
  }

  void FlushView() { N("imgHook").SetVisible(Mainui::GetUiMode() == Mainui::UIMode::PK); }

  struct Cell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["text"]["name"]);
      N("labDesc").SetText(data["text"]["desc"]);
    }
  };
  Own<ListView> list_;
};
VIEW("MainUiPk", MainUiPk);

}  // namespace
