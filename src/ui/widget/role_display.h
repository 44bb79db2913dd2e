// A role in a window: its body, its weapon and other parts. Pages with cells around it create two of them, one with the weapon alone above
// the cells:
//
//   role = New<RoleDisplay>(this, "phRole");
//   role->Show(RoleLook::Mine());  // or RoleLook::Of(vo)
#pragma once
#include <array>

#include "engine/render/animate_sprite.h"
#include "net/obj_attr.h"
#include "ui/panel.h"

// Ids of the visible parts; 0: none.
struct RoleLook {
  int circle = 0, wings = 0, body = 0, weapon = 0, hoop = 0, title = 0;
  bool operator==(const RoleLook&) const = default;

  static RoleLook Mine();
  static RoleLook OfClass(int prof, int sex);  // a new role
  template <class Vo>
  static RoleLook Of(const Vo& vo) {
    return From([&vo](int key) { return vo.template GetAttr<int>(key); });
  }

 private:
  template <class F>
  static RoleLook From(F get) {
    using enum OBJ_ATTR::Key;
    return {get(ACTOR_ZHENFA_APPEARANCE), get(ACTOR_WING_APPEARANCE), get(ENTITY_MODEL_ID),
            get(ACTOR_WEAPON_APPEARANCE), get(ACTOR_HOOP_APPEARANCE), get(ACTOR_CURRENT_HEAD_TITLE)};
  }
};

class RoleDisplay : public Object {
 public:
  enum Part { Circle, Wings, Body, Weapon, Hoop, Title, kParts };  // from the back to the front
  using Parts = std::initializer_list<Part>;

  // Its feet are in the middle of the place.
  RoleDisplay(Panel* panel, const NodeName& place, Parts parts = {Circle, Wings, Body, Weapon}, int z = 50);
  void Delete() override;
  void Show(const RoleLook& look);
  const Node& GetView() const { return root_; }

 private:
  void Stand();
  void Draw(Part part, int id);
  struct Layer {
    bool is_shown = false;
    int id = 0;
    Ref<AnimateSprite> sprite;
  };
  Node root_;
  float scale_ = 0;  // 0: not set yet
  int tries_ = 0;    // attempts to find its stage
  std::array<Layer, kParts> layers_;
};
