// An object to gather, such as ore.
#pragma once
#include "core/game_math.h"
#include "game/scene/obj/monster.h"

class Gather : public Monster {
 public:
  explicit Gather(std::shared_ptr<MonsterVo> vo) : Monster(std::move(vo)) { obj_type = SceneObjType::Gather; }
  std::pair<int, bool> GetResDirNumAndFlipFlag() const override { return {GameMath::DirDown, false}; }
};
