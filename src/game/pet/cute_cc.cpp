/*
 * Keeps the client's copy of the cute pets' levels and of the one in use, and works out
 * attributes, upgrade offers and skills from them. Sending a request changes nothing here: a level
 * changes when kCutes or kCuteRaised arrives, and ups_ is then told to look again. The rest is
 * computed from levels_ and the tables at each call, so no cached value has to follow a change.
 */
#include "game/pet/cute_cc.h"

#include "game/beauty/api.h"
#include "game/pet/levels.h"
#include "game/role/api.h"

void CuteCC::RegisterAllProtocols() {
  // Cute pets and beauties share this message, so each kind but PetCmd::Cute is passed on to
  // Beauty.
  RegisterProtocol(PetCmd::kUsed,
                   [this](int kind, int id) { kind == PetCmd::Cute ? SetUse(id) : Beauty::SetUse(id); });
  RegisterProtocol(PetCmd::kCuteRaised, ON(OnLevel));
  RegisterProtocol(PetCmd::kCutes, [this](const List<int>& all) {
    levels_ = all;
    ups_->OnChange();
  });
}

void CuteCC::Init() {
  BaseProtocol::Init();
  ups_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = GetCount(),
                                           .next = [this](int id) { return std::vector{GetUpgrade(id)}; },
                                           .send = [this](const Upgrade& up, bool) { SendLevelup(up.slot); },
                                           .views = {"Pet#Cute"},
                                           .remind = "CuteUpgrade",
                                           .raises = true,
                                           .opens_on = {&Upgrade::HasDot}});
}

// The level is stored first, because the line of upgrades and both windows read it back through
// GetLevelById.
void CuteCC::OnLevel(int id, int level) {
  levels_.Set(id, level);
  PlayEffectOnceNew(33);
  ups_->OnChange();
  FlushOpenByDef("Pet#Pet", 0, "attrs");
  FlushOpenByDef("CuteTuPo", 0, "result", {{"flushTime", 0.01}});
}

void CuteCC::SetUse(int id) {
  useId_ = id;
  FlushOpenByDef("Pet#Cute", 0, "use");
}

Value CuteCC::GetAllProp() const {
  Value sum = Value::NewTable();
  for (int id = 1; id <= GetCount(); ++id)
    if (const int level = GetLevelById(id))
      sum = CommonDataManagerApi::AddAttr(sum, GetCuteLevel(id, level)["props"], 0);
  return sum;
}

// The attributes are those of the role. The page shows those of the battle pet beside them.
Upgrade CuteCC::GetUpgrade(int id) const {
  const int level = GetLevelById(id);
  const Value now = GetCuteLevel(id, level), next = GetCuteLevel(id, level + 1);
  Upgrade up{.slot = id, .level = level + 1, .name = GetCfgById(id)["name"].Str()};
  // The item that pays for level 1 stands for the pet in the offer. `from` is set only for a pet
  // that is already activated.
  if (const int64_t egg = GetCutePrice(id, 1)["id"].Int()) up.to = ItemData::ToItem(egg);
  if (level) up.from = up.to;
  // Level 0 has no attributes of its own, so those of level 1 are multiplied by 0, which shows
  // zeros beside the values to come.
  up.attrs = level ? now["actorProps"] : CommonDataManagerApi::MulAtt(next["actorProps"], 0);
  up.next_attrs = next["actorProps"];
  up.price = GetCutePrice(id, level + 1);
  return up;
}

CuteCC::Skill CuteCC::GetSkill(int id, int more_levels) const {
  const Value cfg = GetCuteCfg(id), rows = cfg["skillList"];
  const int level = GetLevelById(id) + more_levels;
  // Searches from the top row down, so the first row within reach is the highest. With rows that
  // need levels 1, 10 and 20, a pet at level 12 gets the second, and the third as `next`.
  for (int i = int(rows.Count()); i > 0; --i)
    if (rows[i]["needPetLev"].Int() <= level) return {cfg["sName"].Str(), rows[i], rows[i + 1], true};
  return {cfg["sName"].Str(), rows[1], {}, false};
}

// True also when the next level makes the first row work, not just when it moves to a higher one.
bool CuteCC::IsBreak(int id) const {
  const Skill now = GetSkill(id), next = GetSkill(id, 1);
  return next.works && (!now.works || next.row["nLevel"].Int() > now.row["nLevel"].Int());
}
