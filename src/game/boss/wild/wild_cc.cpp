/*
 * Keeps the client's counts of living bosses in the wilds and finds the scene that suits the
 * role's level. Login and a change of level or circle make it ask about the land of that scene;
 * the answer fills alive_, refreshes the page and updates the remind, which needs a living boss in
 * a scene the role may enter. Lookups by number count scenes through all lands, from 1.
 */
#include "game/boss/wild/wild_cc.h"

#include "core/global_events.h"
#include "game/boss/api.h"
#include "game/boss/wild/api.h"
#include "ui/handlers.h"

void BossWildCC::RegisterAllProtocols() {
  RegisterProtocol(WildBossCmd::kLand, ON(DoRemainBoss));
  RegisterProtocol(WildBossCmd::kHanging, [](const List<WildBossCmd::Hanging>&) {});  // not shown
}

void BossWildCC::Init() {
  BaseProtocol::Init();
  RegistRemind("BossWild", "Boss#WildBoss#Wild", [this] { return HasRedPoint(GetDefaultSelect()); });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendQuery(GetDefaultSelect().land); });
  // The new level may belong to another land.
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, [this] {
    SendQuery(GetDefaultSelect().land);
    DoRemindDelayTime("BossWild");
  });
}

// --- the lands ---

Value BossWildCC::GetListCfg() {
  constexpr int kEndless = 9999, kBosses = 10;
  Value lands = Value::NewTable();
  for (const Value& land : Cfg("WildBossCfg")["AllLand"]) {
    const int index = int(lands.Count()) + 1;
    Value scenes = Value::NewTable();
    for (const Value& row : land["allScence"]) {
      // Works on a copy, since the changes below mustn't reach the shared config.
      Value scene = row.Copy();
      const int64_t low = row["showLv"][1].Int(), high = row["showLv"][2].Int(kEndless);
      scene.Set("topIndex", index);
      scene.Set("childIndex", scenes.Count() + 1);
      // An open upper end leaves one number: {100} stays {100}, while {100, 120} keeps both.
      scene.Set("showLv", high == kEndless ? Value::List({low}) : Value::List({low, high}));
      scene.Set("bossCount", row["bossCount"].Int(kBosses));
      scenes.Push(scene);
    }
    lands.Push({{"index", index},
                {"name", L("Boss.Tip2", {GlobalFunc::GetChinese(index)})},
                {"needLev", scenes[1]["showLv"][1].Int()},
                {"child", scenes}});
  }
  return lands;
}

WildPlace BossWildCC::GetDefaultTop(const Value& lands) {
  const int level = RoleData::Instance->GetRoleLevel();
  WildPlace top;
  // Later matches replace earlier ones, which needs ascending levels. If lands start at 50, 200
  // and 400, level 250 gives land 2; below 50 it stays at land 1, scene 1.
  for (const Value& land : lands)
    if (land["needLev"].Int() <= level) top = {int(land["index"].Int()), 1};
  for (const Value& scene : lands[top.land]["child"])
    if (scene["showLv"][1].Int() <= level) top.scene = int(scene["childIndex"].Int());
  return top;
}

bool BossWildCC::CanEnter(const Value& scene) {
  return GlobalFunc::CheckRoleLevelCond(int(scene["showLv"][1].Int()), int(scene["needCircle"].Int()));
}

WildPlace BossWildCC::GetTreeIndex(int number) {
  int land = 0;
  for (const Value& row : Cfg("WildBossCfg")["AllLand"]) {
    const int scenes = int(row["allScence"].Count());
    ++land;
    // With three scenes in each land, 5 becomes 2 in the second land.
    if (number <= scenes) return {land, number};
    number -= scenes;
  }
  return {};
}

Value BossWildCC::GetPlace(int number) {
  for (const Value& land : GetListCfg()) {
    const int scenes = int(land["child"].Count());
    if (number <= scenes) return land["child"][number];
    number -= scenes;
  }
  return {};
}

// --- living bosses ---

void BossWildCC::DoRemainBoss(int land, const List<int>& alive) {
  int scene = 0;
  // Overwrites the scenes of this land and leaves other lands at their last known counts.
  for (int count : alive) alive_[{land, ++scene}] = count;
  FlushOpenByDef("Boss#WildBoss#Wild");
  DoRemindDelayTime("BossWild");
}

int BossWildCC::GetSceneAliveCount(WildPlace place) const {
  const auto found = alive_.find(place);
  // A scene without an answer so far counts as 0, so it gets no dot yet.
  return found == alive_.end() ? 0 : found->second;
}

bool BossWildCC::HasRedPoint(WildPlace place) const {
  return GetSceneAliveCount(place) > 0 && place == GetDefaultSelect() &&
         CanEnter(GetListCfg()[place.land]["child"][place.scene]);
}
bool BossWildCC::HasRedPointByLand(int land) const {
  return GetDefaultSelect().land == land && HasRedPoint(GetDefaultSelect());
}

static const HandlerOf<class BossCtrl, BossWildCC> wild;
PROVIDE(BossWild::GetPlace, BossWildCC::GetPlace);
PROVIDE(Boss::WildBossSelect, BossWildCC::WildBossSelect);
