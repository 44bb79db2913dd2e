// The PK value at the local server: it rises with killed players, and a high one keeps the role in
// prison.
#include "core/common_const.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "game/pk/commands.h"
#include "net/entity.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "realm/talk.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kWarden = 9311;

// `is_held` outlasts a change of scene, which is how a caught role is brought back from outside
// the town.
struct Sentence {
  bool is_held = false;
  double served = 0;  // seconds of the current minute
};

Value PkCfg() { return Cfg("PkConfig"); }
int GetPrison() { return int(PkCfg()["nSceenId"].Int()); }
// The limit itself still counts as guilty: the value must fall below it before the role is free.
bool IsGuilty(Player& player) { return player.attrs[ACTOR_PK_VALUE] >= PkCfg()["LeftJyPkValue"].Num(); }

void Lower(Player& player, double by) {
  player.SetAttr(ACTOR_PK_VALUE, std::max(0., player.attrs[ACTOR_PK_VALUE] - by));
}

// Kills in matches and activities don't count.
void OnDeed(Player& player, const std::string& deed, int, int) {
  const Value scene = ReadScene(player.Get<Spot>().scene_id);
  if (deed == "beat" && !player.Get<Spot>().match && scene["scene_type"].Int() != int(SceneType::Activity))
    player.SetAttr(ACTOR_PK_VALUE, player.attrs[ACTOR_PK_VALUE] + PkCfg()["pkValue"].Num());
}

// A role with a high PK value is caught in town, and brought back from wherever it goes until the value
// is low.
void Update(Player& player, double elapsed) {
  constexpr double kMinute = 60;
  Sentence& sentence = player.Get<Sentence>();
  // Time counts in any scene, but only while the value is above zero. A call settles at most one
  // minute and carries the rest over: 59.5 served plus 1 elapsed gives one reduction and leaves
  // 0.5.
  if (player.attrs[ACTOR_PK_VALUE] > 0 && (sentence.served += elapsed) >= kMinute) {
    sentence.served -= kMinute;
    Lower(player, PkCfg()["subPk"].Num());
  }
  const int scene_id = player.Get<Spot>().scene_id;
  // Being caught takes guilt and the town; staying caught takes guilt alone.
  sentence.is_held = IsGuilty(player) && (sentence.is_held || scene_id == kTown.scene_id);
  // A dead role isn't moved. It stays held, so an update after its revival moves it.
  if (sentence.is_held && scene_id != GetPrison() && player.attrs[CREATURE_HP_L] > 0)
    Transfer(player, GetEntry(GetPrison()));
}

// Asks for guilt, not for `is_held`, so a guilty role that was never caught in town gets the
// prison too.
std::optional<Spot> FindHome(Player& player) {
  return IsGuilty(player) ? std::optional(GetEntry(GetPrison())) : std::nullopt;
}

bool OnTalk(Player& player, const Creature& npc, const std::string& function) {
  if (npc.kind != kWarden) return false;
  // The first talk has no function and offers "leave". A talk with a function is judged by the PK
  // value of that moment.
  if (function.empty())
    Say(player, npc, NPC_DIALOG_TYPE::Prison, "leave");
  else
    IsGuilty(player) ? Notice(player, "战斗值低于" + PkCfg()["LeftJyPkValue"].Str() + "时，才能离开监狱")
                     : Transfer(player, kTown);
  return true;
}

const ItemUse potions{ItemKinds::GetIsFunction, [](Player& player, const ItemPtr& item, int count, int) {
                        const Value potion = PkCfg()["redItem"][1];
                        if (!(potion["nItemId"] == int(item->item_id))) return false;
                        if (player.attrs[ACTOR_PK_VALUE] <= 0)
                          return Notice(player, "战斗值为零，不必服用"), false;
                        // Lower() stops at zero: at a value of 50, two potions worth 30 each give
                        // 0, not -10.
                        Lower(player, potion["nValue"].Num() * count);
                        return true;
                      }};

const WorldEvents news = WorldEvents().Did(&OnDeed).Home(&FindHome).Talked(&OnTalk);

const Answers answers = Answers().Update(&Update).On(PKCmd::kSetMode, [](Player& player, int mode) {
  if (mode > GameEnum::ATTACK_MODE_CAMP || player.Get<Spot>().match) return;
  player.SetAttr(ACTOR_PK_MODE, mode);
  player.Send(PKCmd::kMode, mode);
});

}  // namespace
