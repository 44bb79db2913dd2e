/*
 * Keeps deleted value objects in pools by concrete class, where CreateVo finds them again through
 * Reuse, and provides the main role's data to callers of the GameVoApi port.
 */
#include "game/sharedata/game_vo_manager.h"

#include "game/scene/api.h"

MODULE(GameVoManager);

static constexpr size_t kMostIdle = 10;  // of each class

void GameVoManager::DeleteVo(VoPtr&& vo) {
  VoPtr last = std::move(vo);
  // The parameter itself counts as one, so a higher count means another owner may still read the
  // object.
  if (!last || last.use_count() > 1) return;
  const BaseVo& of = *last;
  // typeid of a dereferenced polymorphic object gives its derived class, which matches the
  // typeid(T) that CreateVo looks up.
  auto& pool = vo_pool_list_[typeid(of)];
  if (pool.size() < kMostIdle) pool.push_back(std::move(last));
}

GameVoManager::VoPtr GameVoManager::Reuse(std::type_index type) {
  auto found = vo_pool_list_.find(type);
  if (found == vo_pool_list_.end() || found->second.empty()) return nullptr;
  VoPtr vo = std::move(found->second.back());
  found->second.pop_back();
  return vo;
}

static Value DescribeMainRole() {
  if (!GameVoManager::Instance) return {};
  const MainRoleVo& vo = *GameVoManager::Instance->GetMainRoleVo();
  return {{"role_id", vo.role_id}, {"name", vo.name}, {"server_id", vo.server_id}};
}
PROVIDE(GameVoApi::GetMainRoleVo, DescribeMainRole);
