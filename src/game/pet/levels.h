// Attributes and costs of pet levels, for the client and the local server: {props: of the battle pet, actorProps: of the role, consume}.
// The tables hold those of one level, see core/growth.h.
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

// Of a cute pet. The first level costs its egg.
inline Value GetCuteLevel(int id, int level) {
  const Value cfg = Cfg("CutPetConsume")["allPet"][id];
  Value grown = GrownLevel(cfg, level);
  if (grown && level == 1)
    grown.Set("consume", Value::List({{{"type", 0}, {"id", cfg["egg"]}, {"count", 1}}}));
  return grown;
}
