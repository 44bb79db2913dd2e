// The scene graph. A node has a place in its parent, children drawn in order of z and arrival, and a picture of its
// own where a subclass draws one.
#pragma once
#include <any>
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"
#include "engine/render/canvas.h"

class XAction;

// Enter, Exit: the node joins or leaves the visible scene. Cleanup: its actions and updates have ended.
enum class NodeEvent : uint8_t { Enter, Exit, Cleanup };

class XNode : public Counted {
 public:
  XNode();
  ~XNode() override;
  virtual const char* getKind() const { return "XNode"; }

  // Place. The anchor (0 to 1 of the size) is the point of the node that is at its position.
  void setPosition(Point p);
  void setPosition(float x, float y) { setPosition({x, y}); }
  void setPositionX(float x) { setPosition({x, position_.y}); }
  void setPositionY(float y) { setPosition({position_.x, y}); }
  Point getPosition() const { return position_; }
  void setAnchorPoint(Point anchor);
  void setAnchorPoint(float x, float y) { setAnchorPoint({x, y}); }
  Point getAnchorPoint() const { return anchor_; }
  virtual void setContentWH(float width, float height);
  Size getContentSize() const { return size_; }
  void setScale(float scale) { setScale(scale, scale); }
  void setScale(float x, float y);
  float getScaleX() const { return scale_.x; }
  float getScaleY() const { return scale_.y; }
  void setRotation(float degrees);  // clockwise
  float getRotation() const { return rotation_; }

  // Look. Opacity and colour are multiplied with those of the parent. Nodes without a mode of their own take
  // that of the parent.
  void setVisible(bool visible) { visible_ = visible; }
  bool isVisible() const { return visible_; }
  void setOpacity(int opacity) { opacity_ = uint8_t(opacity < 0 ? 0 : opacity > 255 ? 255 : opacity); }
  int getOpacity() const { return opacity_; }
  virtual void setColor(Color3B color) { color_ = color; }
  Color3B getColor() const { return color_; }
  void setDrawMode(DrawMode mode) { mode_ = mode; }
  DrawMode getDrawMode() const { return mode_; }

  // Family. Children draw by z, then by arrival; those below 0 draw under their parent's own picture.
  virtual void addChild(Ref<XNode> child, int z = 0, int tag = -1);
  virtual void removeChild(XNode* child, bool cleanup = true);
  virtual void removeAllChildren(bool cleanup = true);
  // With cleanup the node and all below it lose their actions and updates and are told Cleanup.
  void removeFromParent(bool cleanup = true);
  XNode* getParent() const { return parent_; }
  const std::vector<Ref<XNode>>& getChildren() const;    // in drawing order
  XNode* getChildByTag(int tag) const;                   // the first of that tag
  XNode* getChildByName(const std::string& name) const;  // anywhere below, the children first
  void setLocalZOrder(int z);
  int getLocalZOrder() const { return z_; }
  void resetLocalZOrder(int z);  // also makes it the last of that z
  void setTag(int tag) { tag_ = tag; }
  int getTag() const { return tag_; }
  void setName(std::string name) { name_ = std::move(name); }
  const std::string& getName() const { return name_; }

  // Local coordinates count from the node's own lower left corner.
  const Affine& getLocalTransform() const;
  Affine getWorldTransform() const;
  Point convertToWorldSpace(Point local) const { return getWorldTransform().Apply(local); }
  Point convertToNodeSpace(Point world) const { return getWorldTransform().Inverse().Apply(world); }
  bool isShown() const;  // itself and every parent visible, up to a running scene
  // The area of the node and all below it, in its parent's coordinates. Cached until a change.
  const Rect& getBounds() const;

  // For touches, which find children outside their parent's box too, unless it clips them.
  virtual bool HitTest(Point world) const;  // inside its box
  virtual bool ClipsTouches() const { return false; }

  // Actions and updates. They end when the node is removed with cleanup, and continue while it is hidden.
  void runAction(Ref<XAction> action);
  void stopAction(XAction* action);
  void stopAllActions();
  // A node has one of each; a new one replaces it.
  void scheduleUpdate(std::function<void(float elapsed)> step);  // every frame
  void schedule(std::function<void()> step, float interval);     // each `interval` seconds
  void unschedule();

  // One handler a node.
  void registerScriptHandler(std::function<void(NodeEvent event)> handler);
  void unregisterScriptHandler();

  // Fields that callers hang on a node: node->Field<int>("click_count") = 3.
  template <class T>
  T& Field(const char* name) {
    std::any& value = Extra().fields[name];
    if (!std::any_cast<T>(&value)) value.emplace<T>();
    return *std::any_cast<T>(&value);
  }

  // Draws the node and all below it. Subclasses that clip or draw a mask override it.
  virtual void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode);
  // The node's own picture, in its own coordinates.
  virtual void Draw(Canvas& canvas) {}

 protected:
  void VisitChildren(Canvas& canvas, const Affine& world, Color4B color, DrawMode mode, bool below);
  virtual void OnEvent(NodeEvent event) {}
  // For nodes in this one's coordinates that aren't its children, such as a mask.
  void Adopt(XNode* part);
  void Disown(XNode* part);
  static void Tell(XNode* part, NodeEvent event) { part->Tell(event); }

  bool running_ = false;  // part of the scene that is shown

 private:
  friend class GameScene;
  friend class Scheduler;
  struct More {
    std::unordered_map<std::string, std::any> fields;
    std::function<void(NodeEvent)> handler;
  };
  More& Extra() const;
  void Tell(NodeEvent event);
  void SortChildren() const;
  void Reshape();       // its place or size changes
  void ForgetBounds();  // its own and those of all above it

  XNode* parent_ = nullptr;
  mutable std::vector<Ref<XNode>> children_;
  mutable Affine local_;
  mutable Rect bounds_;
  Point position_, anchor_{0.5f, 0.5f}, scale_{1, 1};
  Size size_;
  float rotation_ = 0;
  int z_ = 0, tag_ = -1;
  uint32_t arrival_ = 0;
  Color3B color_;
  uint8_t opacity_ = 255;
  DrawMode mode_ = DrawMode::Normal;
  bool visible_ = true;
  mutable bool local_dirty_ = false, order_dirty_ = false;
  mutable bool bounds_dirty_ = true;  // then those of all parents are dirty, too
  std::string name_;
  mutable std::unique_ptr<More> more_;
};
