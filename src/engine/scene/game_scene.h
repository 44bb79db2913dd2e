// The scene that is shown: numbered groups of nodes, the world's below those of the interface.
#pragma once
#include <map>

#include "engine/scene/node.h"

// Groups are drawn in the order of their numbers; others than these are free to use.
enum RenderGroup {
  GRQ_SMALL_MAP = 0,
  GRQ_MAP = 10,
  GRQ_SHADOW = 20,
  GRQ_SCENE_OBJ = 30,
  GRQ_BLOCK = 90,
  GRQ_UI = 1000,  // from here on in screen points; all below follow the camera
  GRQ_UI_UP = 1001,
};

// Reached with Engine::Get<GameScene>().
class GameScene : public XNode {
 public:
  GameScene();
  const char* getKind() const override { return "GameScene"; }

  void addChildToRenderGroup(Ref<XNode> node, int group) { getRenderGroup(group)->addChild(std::move(node)); }
  XNode* getRenderGroup(int group);

  // The part of the world in view, in world pixels. Setting it also sets the window's size.
  void SetViewRect(const Rect& view);
  Rect GetViewRect() const;
  void SetWindowSize(Size size);  // keeps the centre
  void SetCamera(Point centre, float scale);
  Point screenToWorld(Point screen) const;
  Point worldToScreen(Point world) const;

  void SetWorldSize(Size size) { world_size_ = size; }  // of the map
  Size getWorldSize() const { return world_size_; }

 private:
  void Place(int group, XNode& node) const;

  std::map<int, Weak<XNode>> groups_;
  Size window_, world_size_;
  Point corner_;  // the world point at the window's lower left
  float scale_ = 1;
};
