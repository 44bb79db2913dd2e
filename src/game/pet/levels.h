// What the levels of pets give, for the client and the local server. The tables say what one level gives, see core/growth.h:
// {props: of the battle pet, actorProps: of the role, consume}.
#pragma once
#include "core/growth.h"
#include "core/require.h"
#include "net/common_reader.h"

// Of the battle pet; the first level is free.
inline Value GetPetLevel(int level) {
  const Value cfg = Cfg("BattlePetCfg");
  Value grown = GrownLevel(cfg, level);
  if (grown)
    grown.Set("consume",
              {{"type", tagAwardType::qatBindCoin}, {"count", cfg["needBindYb"].Int() * (level - 1)}});
  return grown;
}

// Of a cute pet: it hatches from an egg, and then it eats.
inline Value GetCuteLevel(int id, int level) {
  const Value cfg = Cfg("CutPetConsume")["allPet"][id];
  Value grown = GrownLevel(cfg, level);
  if (grown && level == 1)
    grown.Set("consume", Value::List({{{"type", 0}, {"id", cfg["egg"]}, {"count", 1}}}));
  return grown;
}
