/*
 * Answers the request to raise inner power, paying level by level until points or rows run out,
 * then writes the result once.
 */
#include "core/require.h"
#include "game/shen_wei/api.h"
#include "net/messages/system_0_combat.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

Value GetRow(double level) { return Cfg("InnerCfg")["allLev"][int(level)]; }

// As many levels as the points allow.
void Raise(Player& player, CSInnerOneKeyUpReq&) {
  double level = player.attrs[ACTOR_INNER_LEVEL];
  while (GetRow(level + 1) && Pay(player, GetRow(level + 1)["consume"])) ++level;
  // Nothing could be paid, so no attributes are set and no event is told.
  if (level == player.attrs[ACTOR_INNER_LEVEL]) return;
  player.SetAttr(ACTOR_INNER_LEVEL, level);
  // A raise also refills the current inner power to the new maximum.
  for (int key : {ACTOR_MAX_INNER, ACTOR_INNER}) player.SetAttr(key, GetRow(level)["most"].Num());
  SetLineAttrs(player, "Inner", GetRow(level)["props"]);
  WorldEvents::TellDid(player, "inner", 0, int(level));
}

const Answers answers = Answers().On(&Raise);
const ShenWeiMeasure prestige{
    ShenWeiQuest::Inner, [](Player& player, int64_t) { return int64_t(player.attrs[ACTOR_INNER_LEVEL]); }};

}  // namespace
