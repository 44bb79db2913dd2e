// A role as it stands in windows: its body, its weapon and whatever else it shows. Pages that put cells around it make two of
// them, the weapon alone above the cells:
//
//   role = New<RoleDisplay>(this, "phRole");
//   role->Show(RoleLook::Mine());  // or RoleLook::Of(vo)
#pragma once
#include <array>

#include "engine/render/animate_sprite.h"
#include "net/obj_attr.h"
#include "ui/panel.h"

// The numbers of what it shows; 0: nothing.
struct RoleLook {
  int circle = 0, wings = 0, body = 0, weapon = 0, hoop = 0, title = 0;
  bool operator==(const RoleLook&) const = default;

  static RoleLook Mine();
  static RoleLook OfClass(int prof, int sex);  // as it begins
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

  // It stands on the middle of the place.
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
  float scale_ = 0;  // none yet
  int tries_ = 0;    // to find its stage
  std::array<Layer, kParts> layers_;
};
