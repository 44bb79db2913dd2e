// Owns the main role's value object for the whole session. Creates those of all other scene objects, and
// reuses deleted ones.
#pragma once
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "core/object.h"
#include "game/sharedata/vo.h"

class GameVoManager : public Object {
  SINGLETON(GameVoManager)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  using VoPtr = std::shared_ptr<BaseVo>;

  const std::shared_ptr<MainRoleVo>& GetMainRoleVo() const { return main_role_vo_; }

  template <class T>
  std::shared_ptr<T> CreateVo() {
    auto vo = std::static_pointer_cast<T>(Reuse(typeid(T)));
    if (!vo) return std::make_shared<T>();
    *vo = T();
    return vo;
  }
  void DeleteVo(VoPtr&& vo);  // reuses it later, unless another pointer holds it
  const auto& GetVoPoolList() const { return vo_pool_list_; }

 private:
  VoPtr Reuse(std::type_index type);
  std::shared_ptr<MainRoleVo> main_role_vo_ = std::make_shared<MainRoleVo>();
  std::unordered_map<std::type_index, std::vector<VoPtr>> vo_pool_list_;
};
