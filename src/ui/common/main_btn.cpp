/*
 * Finds the picture and the screen position of the main interface button that belongs to a window,
 * and animates a closing window towards it. GetMainBtnPos returns nothing if there is no such
 * place, and WinFlyToBtn then returns false before it has changed the window, leaving the closing
 * to its caller.
 */
#include "ui/common/main_btn.h"

#include "core/require.h"
#include "engine/art/art.h"
#include "engine/engine.h"
#include "engine/widgets/layout.h"
#include "game/mainui/api.h"
#include "ui/api.h"
#include "ui/render_unit.h"
#include "ui/view_manager.h"

namespace GlobalFunc {

// The offset is in the icon's own coordinates; 40 and 40 is the centre of an icon 80 wide and
// high.
static std::optional<Point> MiddleOf(const XNode* icon) {
  return icon ? std::optional(icon->convertToWorldSpace({40, 40})) : std::nullopt;
}

// Buttons that are hidden while the lower right corner is folded.
static bool IsInFoldedCorner(const std::string& view) {
  return Cfg("MainuiIcons")[view]["area"].View() == "bottom_right";
}

std::string GetMainBtnPath(ViewDef* def) {
  const Value row = Cfg("MainuiIcons")[def->GetKeys()], icon = row["icon"];
  const std::string path =
      icon ? ResPath::GetMainBtn(icon) : "res/xui/mainui/a_mainbtn_" + def->GetKeys() + ".png";
  Engine::Get<Art>().Describe(path, row["char"].Str(row["name"].Str(def->name)));
  return path;
}

std::optional<Point> GetMainBtnPos(ViewDef* def) {
  if (!def || !Mainui::HasView()) return {};
  std::string view = def->GetKeys();
  // A window can name another button as its target; if that name isn't in the table, its own key
  // is kept.
  if (Value close_to = def->row["close_fly_to"]) view = Cfg("MainuiSubIconCloseTo")[close_to].Str(view);
  const float width = GlobalData::screen_w, height = GlobalData::screen_h;
  if (view == "Vip") return Point{50, height - 110};
  if (view == "Activity") return Point{width - 150, height - 136};
  if (view == "Setting") return Point{width - 10, height - 136};
  // The groups are searched in this order and the first icon found wins. The guess for the folded
  // corner comes after them, as it is only needed when no group has the icon.
  for (auto* find :
       {&Mainui::GetPartIcon, &Mainui::GetVisibleIcon, &Mainui::GetBottomIcon, &Mainui::GetMoreIcon})
    if (XNode* icon = (*find)(view)) return MiddleOf(icon);
  if (!ViewManager::IsOpen("MainUiBottom") && IsInFoldedCorner(view)) return Point{width - 50, 355};
  return {};
}

bool WinFlyToBtn(BaseView* view, Fn<void()> done) {
  std::optional<Point> at = view ? GetMainBtnPos(view->GetViewDef()) : std::nullopt;
  if (!at || !view->GetRootNode()) return false;
  // The background turns transparent at once, so that only the window itself is seen shrinking.
  if (auto* ground = dynamic_cast<XLayout*>(view->GetRealRootNode())) ground->setBackGroundColorOpacity(0);
  Node(view->GetRealRootNode()).SetEnabled(false);  // no presses while it flies
  constexpr float kSeconds = 0.3f;
  // Moving and shrinking run together for 0.3 seconds, and `done` is called after both. It is not
  // called when this function returns false.
  view->GetRootNode()->runAction(
      Sequence({Parallel({MoveTo(kSeconds, *at), ScaleTo(kSeconds, 0)}), Call([done] { done(); })}));
  return true;
}

void AdapterStatusBar(int side) {
  if (!Mainui::HasView()) return;
  Mainui::AdapterStatusBar(side);
  Object::Fire(RenderUnit::EventResize);  // also windows at the side of the screen move
  ViewManager::Instance->UpdateStatusBarWin();
}
PROVIDE(GlobalFuncApi::AdapterStatusBar, AdapterStatusBar);

void FloatingLabelByNode(Node node, const std::string& text, float x, float y) {
  SystemHintApi::FloatingLabelByNode(node, text, x, y);
}

}  // namespace GlobalFunc
