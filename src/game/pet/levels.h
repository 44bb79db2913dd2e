// Tables of pets, for the client and the local server.
#pragma once
#include "core/require.h"
#include "net/common_reader.h"

// Of the battle pet: {nLevel: its stage, nStar, props: its attributes, actorProps: those of the role, needBindYb: coins that lead to it}.
inline Value GetPetLevel(int level) { return Cfg("BattlePetCfg")["allLev"][level]; }
inline int GetPetStage(int level) { return int(GetPetLevel(level)["nLevel"].Int()); }
inline Value GetPetPrice(int level) {  // nil above the top
  const Value row = GetPetLevel(level);
  return row ? Value{{"type", tagAwardType::qatBindCoin}, {"count", row["needBindYb"]}} : Value();
}

// Of a cute pet: CutPetConsume has its name and prices, this table the rest.
inline Value GetCuteCfg(int id) {
  const std::string path =
      "scripts/config/server/config/SubSystem/BattlePet/CutePet/CutePet" + std::to_string(id);
  return HasModule(path) ? Require(path)[1] : Value();
}
inline Value GetCuteLevel(int id, int level) {
  return GetCuteCfg(id)["allLev"][level];
}  // {props, actorProps}
inline Value GetCutePrice(int id, int level) {
  return GetCuteLevel(id, level) ? Cfg("CutPetConsume")["allPet"][id]["allLev"][level]["consume"][1]
                                 : Value();
}
