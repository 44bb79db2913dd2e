/*
 * Turns an entry of the SpecialEffectCompose table into single effects around a tile.
 * PlaySceneExplodeEffect walks the rows of the entry and hands each to an ExplodeRow, which fills
 * a grid, scatters at random or plays one effect. All three ways end in PlayOneSceneExplodeEffect,
 * which builds the effect object and creates it now or after a delay.
 */
#include "game/scene/explode_effect.h"

#include "core/game_math.h"
#include "core/require.h"
#include "game/scene/api.h"
#include "game/sharedata/game_vo_manager.h"

namespace {

int RandomIn(const Value& range) { return GameMath::Rand(int(range[1].Int()), int(range[2].Int())); }

// One entry of the table, around a tile.
struct ExplodeRow {
  // Only a reference, so an ExplodeRow must not outlive the row it was made from.
  const Value& row;
  int effect_id, x, y;

  int Times() const { return int(row["execute"]["times"].Int(1)); }
  // With a first_delay of 0.5 and a delay of 1, the rounds 0, 1 and 2 start at 0.5, 1.5 and 2.5.
  double DelayOf(int time) const {
    const Value execute = row["execute"];
    return execute["first_delay"].Num() + time * execute["delay"].Num(1);
  }

  // Both ends of a range belong to it: -1 to 1 in both directions covers 9 tiles, each played once
  // per round.
  void PlayGrid(const Value& range) const {
    for (int64_t i = range["x"][1].Int(); i <= range["x"][2].Int(); ++i)
      for (int64_t j = range["y"][1].Int(); j <= range["y"][2].Int(); ++j)
        for (int time = 0; time < Times(); ++time)
          GlobalFunc::PlayOneSceneExplodeEffect(effect_id, x + int(i), y + int(j), DelayOf(time));
  }

  void Scatter(const Value& random) const {
    const Value effects = random["effect"], extra = row["extra"];
    for (int time = 0; time < Times(); ++time) {
      for (int64_t once = row["execute"]["once"].Int(1); once > 0; --once) {
        int effect = effects ? int(effects[GameMath::Rand(1, int(effects.Count()))].Int()) : effect_id;
        // The place is drawn once and kept, so that the extra effect lands on the same tile as the
        // main one.
        int at_x = x + RandomIn(random["x"]), at_y = y + RandomIn(random["y"]);
        GlobalFunc::PlayOneSceneExplodeEffect(effect, at_x, at_y, DelayOf(time));
        if (extra) GlobalFunc::PlayOneSceneExplodeEffect(int(extra.Int()), at_x, at_y, DelayOf(time));
      }
    }
  }

  void PlayOne() const {
    GlobalFunc::PlayOneSceneExplodeEffect(effect_id, x + int(row["x"].Int()), y + int(row["y"].Int()), 0,
                                          row["remain"].Num());
  }
};

}  // namespace

namespace GlobalFunc {

void PlaySceneExplodeEffect(int effect_id, int x, int y) {
  for (const Value& row : Cfg("CLIENT_GAME_GLOBAL_CFG")["SpecialEffectCompose"][effect_id]) {
    // A row without its own effect_id plays the effect whose number was asked for.
    ExplodeRow entry{row, int(row["effect_id"].Int(effect_id)), x, y};
    // The order decides: a row with both a range and a random part is played as a grid.
    if (Value range = row["range"])
      entry.PlayGrid(range);
    else if (Value random = row["random"])
      entry.Scatter(random);
    else
      entry.PlayOne();
  }
}

void PlayOneSceneExplodeEffect(int effect_id, int x, int y, double delay, double remain) {
  auto vo = GameVoManager::Instance->CreateVo<EffectObjVo>();
  vo->deliverer_obj_id = 1;
  vo->entity_type = EntityType::Effect;
  // Any remain other than 0 makes a lasting effect, and 0 a single explosion.
  vo->effect_type = remain ? EffectType::Continue : EffectType::Explode;
  vo->effect_id = effect_id;
  vo->pos_x = vo->target_pos_x = x;
  vo->pos_y = vo->target_pos_y = y;
  vo->remain_time = remain * 1000;
  if (delay <= 0) return SceneApi::CreateEffectObj(vo);
  // The timer's function holds its own copy of vo, because the local one is gone when the delay
  // ends.
  GameVoManager::Instance->AddDelayTimer([vo] { SceneApi::CreateEffectObj(vo); }, delay);
}

// Keeps the given effect unless the attribute is above 0 and the table names a replacement.
int CheckReplaceSkillEffect(int effect_id, const BaseVo& vo) {
  if (vo.GetAttr(OBJ_ATTR::ACTOR_SKILL_EXT_ONE) <= 0) return effect_id;
  return int(Cfg("CLIENT_GAME_GLOBAL_CFG")["EffectReplace"][effect_id]["relpace"].Int(effect_id));
}

}  // namespace GlobalFunc

PROVIDE(SceneApi::PlaySceneExplodeEffect, GlobalFunc::PlaySceneExplodeEffect);
