// The demon realm at the local server. The boss of a layer drops the tokens for the next one. A role that leaves the realm loses them.
#include "game/cross_server/demon_realm/commands.h"
#include "game/cross_server/demon_realm/demon_realm.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/cross.h"
#include "realm/drops.h"
#include "realm/people.h"
#include "realm/talk.h"

namespace {

constexpr int kEntry = 3091;
constexpr char kGuide[] = "魔域接引";

struct Slain {
  std::set<std::pair<int, int>> bosses;  // layer and place
  double rest = 0;                       // seconds until they respawn, also while the role is elsewhere
};

extern const TimedActivity demons;

Value GetBosses(int layer) { return GetRealmCfg()["allGrade"][layer]["bossLists"]; }
Value Tokens(int64_t count) { return {{"type", 0}, {"id", GetRealmCfg()["nItemId"]}, {"count", count}}; }

// The boss of the role's scene. Those of the top layer have a scene each.
struct Here {
  int layer, boss;
  Value at;
};
std::optional<Here> FindBoss(Player& player) {
  const int scene_id = player.Get<Spot>().scene_id, top = GetTopLayer();
  if (IsSceneOf("sceneTopBoss", scene_id)) {
    const int boss = GetTopBoss(scene_id);
    return Here{top, boss, GetBosses(top)[boss]["RealFresh"]};
  }
  if (!IsSceneOf("sceneNormal", scene_id)) return {};
  const int layer = GetRealmLayer(scene_id);
  return Here{layer, 1, GetBosses(layer)[1]["freshPos"]};
}

void TellBosses(Player& player) {
  const int scene_id = player.Get<Spot>().scene_id;
  const int layer = IsSceneOf("sceneNormal", scene_id) ? GetRealmLayer(scene_id) : GetTopLayer();
  Lot<bool> there;
  for (int boss = 1; boss <= int(GetBosses(layer).Count()); ++boss)
    there.Push(!player.Get<Slain>().bosses.contains({layer, boss}));
  player.Send(DemonRealmCmd::kBosses, layer, there);
}

// For a role that returns to a layer whose boss it has already killed: it lost its tokens when it left, and
// can't earn new ones.
void GiveTokensBack(Player& player, int layer) {
  const int64_t need = GetRealmCfg()["allGrade"][layer]["needCount"].Int(), had = Count(player, Tokens(1));
  if (had < need) Give(player, Tokens(need - had));
}

void Meet(Player& player) {
  TellBosses(player);
  const auto here = FindBoss(player);
  if (!here) return;
  if (player.Get<Slain>().bosses.contains({here->layer, here->boss}))
    return GiveTokensBack(player, here->layer);
  Creature boss = MakeBoss(int(GetBosses(here->layer)[here->boss]["nBossId"].Int()),
                           {int(here->at[1].Int()), int(here->at[2].Int())});
  boss.respawn_time = 0;
  player.Get<World>().Add(player, std::move(boss));
}

void TakeTokens(Player& player) { Pay(player, Tokens(Count(player, Tokens(1)))); }

void Rest(Player& player, double elapsed) {
  Slain& slain = player.Get<Slain>();
  if (slain.rest <= 0 || (slain.rest -= elapsed) > 0) return;
  const auto here = FindBoss(player);
  const bool is_missed = here && slain.bosses.contains({here->layer, here->boss});
  slain = {};
  if (is_missed) Meet(player);
}

const TimedActivity demons{
    {.type = DAILY_ACTIVITY_TYPE::MYSD,
     .scene_id = kEntry,
     .seconds = 600,
     .other_scenes = {3092, 3093, 3094, 3095, 3096, 3097, 3098},
     .entered = &Meet,
     .ended = [](Player& player, const Ranking&) { Notice(player, "魔域即将关闭，请拾取掉落"); },
     .left = &TakeTokens}};

void OnKilled(Player& player, Kill& kill) {
  const auto here = FindBoss(player);
  if (!here || !demons.Has(player) || GetBosses(here->layer)[here->boss]["nBossId"] != kill.monster_id)
    return;
  constexpr double kOutlasts = 20;  // seconds after the round, as the role may still collect loot
  Slain& slain = player.Get<Slain>();
  slain.bosses.insert({here->layer, here->boss});
  slain.rest = demons.GetLeft(player) + kOutlasts;
  const Value row = GetRealmCfg()["allGrade"][here->layer];
  for (const Value& award : row["awards"]) PutDown(player, kill.at, award);
  if (const int64_t need = row["needCount"].Int()) PutDown(player, kill.at, Tokens(need));
  TellBosses(player);
}

void GoDown(Player& player) {
  const int layer = GetRealmLayer(player.Get<Spot>().scene_id);
  const Value rows = GetRealmCfg()["allGrade"];
  if (!demons.Has(player)) return Notice(player, "魔域已关闭");
  if (!Pay(player, Tokens(rows[layer]["needCount"].Int())))
    return Notice(player, "魔域令不足，击败本层首领即可获得");
  Transfer(player, GetEntry(int(rows[layer + 1]["nSceneId"].Int())));
}

const CrossGuide guide{{.npc = 3416, .dialog = NPC_DIALOG_TYPE::MYSD_1, .enter = [](Player& player, int) {
                          demons.Enter(player);
                        }}};

const Answers rest = Answers().Update(&Rest);
const WorldEvents news = WorldEvents().Killed(&OnKilled).Talked(
    [](Player& player, const Creature& npc, const std::string& function) {
      if (!IsSceneOf("sceneNormal", player.Get<Spot>().scene_id) || npc.name != kGuide) return false;
      function.empty() ? Say(player, npc, NPC_DIALOG_TYPE::MYSD_2, "next") : GoDown(player);
      return true;
    });

}  // namespace
