// A weak handle of an interface node: N("labBar").SetText("1/3").SetColor(COLOR3B::GREEN). Calls do nothing
// if the node is missing or deleted, so no check is needed. A call that this kind of node doesn't support is
// logged once.
//
// Also has the decorations that the whole client shares, such as the red dot on a button. The functions of
// xui.h create nodes that no layout has: N("layTop").Add(XUI::CreateImageView(10, 20, path)).
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/color_def.h"
#include "core/fn.h"
#include "engine/scene/actions.h"
#include "engine/scene/node.h"
#include "ui/res_path.h"

class Node {
 public:
  Node() = default;
  Node(const XNode* node) : node_(node) {}
  template <class T>
  Node(const Ref<T>& node) : node_(node.get()) {}
  explicit operator bool() const { return bool(node_); }
  bool operator==(const Node& other) const { return node_ == other.node_.get(); }

  // The widget itself, for its other methods; null if it is of another type.
  template <class T = XNode>
  T* As() const {
    return dynamic_cast<T*>(node_.get());
  }

  // --- what it shows; numbers are texts too ---
  const Node& SetText(const Value& text) const;  // of a text, a button, an edit box
  std::string GetText() const;
  // Marks in braces stand for colours, pictures and links, see ui/rich_text/rich_text_util.h. Nil changes
  // nothing, "" empties the node: pass row["desc"].Str() if the row may have none.
  const Node& ParseRichText(const Value& text, float font_size = 18, Color3B color = COLOR3B::TU1) const;
  const Node& SetColor(Color3B color) const;  // of a text or a button's title; else it tints
  const Node& SetFontSize(float size) const;
  const Node& SetFontName(const std::string& font) const;  // of a text; a name for Fonts::Get
  const Node& EnableOutline(Color4B color = COLOR4B::BLACK, float width = 1) const;  // of a plain text
  const Node& SetImage(const std::string& path) const;  // of an image, a button, a bar
  const Node& SetPercent(float percent) const;          // of a bar
  float GetPercent() const;
  const Node& SetGrey(bool grey = true) const;
  const Node& SetImgsGrey(bool grey,
                          bool touch = false) const;  // the images in it; `touch`: it can't be pressed then
  const Node& SetOpacity(int opacity) const;
  const Node& SetVisible(bool visible) const;
  bool IsVisible() const;

  // --- what the player does with it ---
  const Node& SetEnabled(bool enabled) const;
  bool IsEnabled() const;
  const Node& SetTouchEnabled(bool enabled) const;
  // Ignores clicks less than `interval` seconds after the last one, and clicks before the server has answered the last one's request, so
  // that nothing is paid twice on a slow link. Interval 0: every click counts. `press_scale`: the widget grows while it is held.
  const Node& AddClickEventListener(Fn<void()> call, std::optional<bool> press_scale = {},
                                    double interval = 0.2) const;
  void Click() const;  // calls that listener, which may ignore it as above
  // For buttons that upgrade or buy something again and again: held down, they click repeatedly, and presses during a request are queued.
  // `what` returns a number for that thing, 0 if it can't be paid any more; the queue is dropped when the number changes.
  const Node& ClickWhileHeld(Fn<int()> what) const;

  // For a button that keeps its title while it comes to mean something else, such as another price: presses are ignored for half a second
  // after `what` has changed, as nobody can have read that.
  const Node& SetMeaning(int64_t what) const;

  // --- where it stands, in its parent ---
  const Node& SetPosition(float x, float y) const;
  const Node& SetPosition(Point at) const { return SetPosition(at.x, at.y); }
  Point GetPosition() const;
  const Node& SetContentWH(float width, float height) const;
  Size GetContentSize() const;
  const Node& SetAnchorPoint(float x, float y) const;
  const Node& SetScale(float scale) const;
  const Node& SetRotation(float degrees) const;
  const Node& SetLocalZOrder(int z) const;

  // --- its family ---
  Node operator[](const std::string& name) const;  // a descendant by name
  Node GetParent() const;
  Node Add(Ref<XNode> child, int z = 0, int tag = -1) const;
  void Remove() const;  // from its parent
  const Node& RemoveAllChildren() const;

  const Node& RunAction(Ref<XAction> action) const;
  const Node& StopAllActions() const;

  // --- decorations: created when first shown, at the place given then ---
  // The red dot; x and y are its distance from the upper right corner.
  const Node& SetRemindFlag(bool show, float x = 0, float y = 0,
                            const std::string& image = "remind_flag") const;
  bool HasRemindFlag() const;
  const Node& SetRemindNum(int number) const;  // the red dot with a number, 99 at most; 0 hides both
  const Node& SetTokenFlag(bool show, float x = 0, float y = 0,
                           const std::string& image = "hzgj_tb_hz") const;
  // An effect that invites to press the node; x and y from the middle.
  struct Effect {
    float scale_x = 1, scale_y = 1, x = 0, y = 0;
    int id = 40, z = 99;
    float frame_interval = FrameTime::Effect;
  };
  const Node& AddRemindEffect(bool show, const Effect& effect) const;
  const Node& AddRemindEffect(bool show) const { return AddRemindEffect(show, Effect()); }
  enum class From { Below, Right, Left };  // side of the hand; without room it comes from above, or the left
  const Node& AddClickGuide(bool show, From from = From::Below) const;  // a hand that points at it

 private:
  template <class T>
  T* Need(const char* what) const;
  template <class F>
  const Node& Decorate(const char* field, bool show, F make) const;
  const Node& Drop(const char* field) const;

  Weak<XNode> node_;
};
