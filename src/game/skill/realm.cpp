// Skills at the local server: learning, practice and upgrades.
#include "core/process.h"
#include "core/require.h"
#include "game/shen_wei/api.h"
#include "game/skill/api.h"
#include "game/skill/commands.h"
#include "game/skill/types.h"
#include "net/messages/system_5.h"
#include "realm/forge.h"
#include "realm/skills.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Learn tries each id from 1 up to this one, so it has to cover the combo's strikes, 48 to 50. Ids
// without a configuration are passed over.
constexpr int kLastSkill = 50;

// Updates the attributes that skills give: activated ones, and those of passive skills.
void TellGains(Player& player) {
  // The list is built anew over all learnt skills, so the callers needn't work out what an upgrade
  // or activation has changed.
  Value gains = Value::NewTable();
  const Skills& skills = player.Get<Skills>();
  for (const auto& [id, skill] : skills.all) {
    const Value props = SkillApi::GetSkillCfg(id)["allProps"], row = RowOf(skills, id);
    // The flags count from 0 and the configuration from 1: attrs[0] belongs to props[1].
    for (size_t i = 0; i < skill.attrs.size(); ++i)
      if (skill.attrs[i])
        for (const Value& attr : props[i + 1]["props"]) gains.Push(attr);
    for (const Value& type : row["adds"]) gains.Push({{"type", type}, {"value", row["power"]}});
  }
  SetLineAttrs(player, "Skill", gains);
}

void Tell(Player& player) {
  SCSkillListInfoAck list;
  for (const auto& [id, skill] : player.Get<Skills>().all) {
    auto& told = list.skill_list.emplace_back();
    told.skill_id = id;
    told.skill_level = skill.level;
    told.skill_exp = int(skill.exp);
    // Cooldowns are kept here as seconds left, but the client wants their end on the clock: 5 s
    // left at NOW_TIME 1000 is sent as 1005. Update lets them sink below zero, hence the
    // comparison instead of a plain sum.
    told.skill_cd = skill.cooldown > 0 ? NOW_TIME + skill.cooldown : 0;
    told.attrs = skill.attrs;
  }
  player.Send(list);
}

// What Learn saw at its last call for this player. The zeros at the start make its first call go
// through.
struct Taught {
  double level = 0;  // of the role
  bool combo = false;
  bool has_gods = false;  // god skills are open
};

// Teaches the skills for the role's level, and the combo if a quest has given it. False: nothing new.
bool Learn(Player& player) {
  Skills& skills = player.Get<Skills>();
  Taught& taught = player.Get<Taught>();
  const double last_level = std::exchange(taught.level, player.attrs[CREATURE_LEVEL]);
  // The exchange stands first, so that the combo is remembered even if the level has changed too.
  // When neither has changed, the search below is spared; Update relies on this, as it calls Learn
  // each time.
  if (std::exchange(taught.combo, skills.knows_combo) == skills.knows_combo && last_level == taught.level)
    return false;
  const bool had_gods = std::exchange(taught.has_gods, HasOpened(player, "Skill#God"));
  // A last level of 0 means the first call: god skills that were open already are then not
  // announced as new.
  if (last_level && !had_gods && taught.has_gods) player.Send(SkillCmd::kGodsOpened, true);
  const size_t before = skills.all.size();
  for (int id = 1; id <= kLastSkill; ++id) {
    const Value cfg = SkillApi::GetSkillCfg(id);
    // Only the last digit of the profession counts, so 12 matches vocation 2. A combo strike comes
    // with the quest at whatever level; the other skills wait for openLev.
    if (cfg && !skills.all.contains(id) && cfg["vocation"].Int() == int(player.attrs[ACTOR_PROF]) % 10 &&
        (player.attrs[CREATURE_LEVEL] >= cfg["openLev"].Num() ||
         (skills.knows_combo && SkillApi::isConnectSkillSub(id))))
      skills.all[id].attrs.resize(cfg["allProps"].Count());
  }
  return skills.all.size() > before;
}

// The price stands in the row of the next level; without such a row the skill is at its end and
// nothing happens. Practice is compared before Pay, so nothing is paid when it falls short. With
// 120 practised and 100 needed, 20 remain.
void LevelUp(Player& player, CSUpSkillReq& request) {
  Skills& skills = player.Get<Skills>();
  if (!skills.all.contains(request.skill_id)) return;
  Skills::Skill& skill = skills.all[request.skill_id];
  const Value next = SkillApi::GetSkillLvCfg(request.skill_id, skill.level + 1);
  if (!next) return;
  int64_t exp = 0;
  Value price = Value::NewTable();
  for (const Value& cond : next["trainConds"]) {
    if (cond["cond"].Int() == SkillCond::Exp) exp = cond["value"].Int();
    if (cond["cond"].Int() == SkillCond::Item)
      price.Push({{"type", 0}, {"id", cond["id"]}, {"count", cond["value"]}});
  }
  if (skill.exp < exp || !Pay(player, price)) return;
  skill.exp -= exp;
  ++skill.level;
  // The practice left is sent before the new level, so the client doesn't weigh the next upgrade
  // with practice already spent.
  SCSkillExpChange left;
  left.skill_id = request.skill_id;
  left.skill_exp = uint32_t(skill.exp);
  player.Send(left);
  SCUpSkillResult result;
  result.skill_id = request.skill_id;
  result.skill_level = skill.level;
  player.Send(result);
  TellGains(player);
  WorldEvents::TellDid(player, "skill");
}

// Attributes count from 1 and cost nothing here: the skill's level has to reach needLev. One that
// is active already is passed over without an answer.
void Activate(Player& player, CSActiveAttrReq& request) {
  Skills& skills = player.Get<Skills>();
  const Value attr = SkillApi::GetSkillCfg(request.skill_id)["allProps"][int(request.index)];
  if (!attr || !skills.all.contains(request.skill_id)) return;
  Skills::Skill& skill = skills.all[request.skill_id];
  if (skill.level < attr["needLev"].Int() || skill.attrs[size_t(request.index) - 1]) return;
  skill.attrs[size_t(request.index) - 1] = true;
  SCActiveAttr active;
  active.skill_id = int(request.skill_id);
  active.index = int(request.index);
  player.Send(active);
  TellGains(player);
}

// A count is enough, since GiveGod accepts god skills only in their order.
struct Gods {
  int count = 0;  // claimed god skills
};

void TellGods(Player& player) {
  player.Send(SkillCmd::kGods, List<bool>(size_t(player.Get<Gods>().count), true));
}

// Doesn't check the achievements: only the client can compare them.
void GiveGod(Player& player, int index) {
  // Only the next index is accepted: after two claims that is 3, so a repeated request for 2 gives
  // nothing more.
  Gods& gods = player.Get<Gods>();
  for (const Value& row : Cfg("GodSkillCfg")["allskill"]) {
    const Value skill = row["skillLists"][index];
    if (row["nJob"].Int() != int(player.attrs[ACTOR_PROF]) % 10 || !skill || index != gods.count + 1)
      continue;
    // Checked before anything is given or counted, so the claim can be repeated once there is
    // room.
    if (!HasRoom(player, skill["awards"])) return;
    Give(player, skill["awards"]);
    ++gods.count;
    return TellGods(player);
  }
}

void Update(Player& player, double elapsed) {
  Skills& skills = player.Get<Skills>();
  skills.cooldown -= elapsed;
  for (auto& [id, skill] : skills.all) skill.cooldown -= elapsed;
  // The first skills are taught on the client's request for the list; until then this does
  // nothing.
  if (!skills.all.empty() && Learn(player)) Tell(player);
}

const Answers answers = Answers()
                            .On([](Player& player, CSSkillInfoReq&) {
                              // The list is sent even if nothing was learnt, as the client asks
                              // for it at login.
                              if (Learn(player)) TellGains(player);
                              Tell(player);
                            })
                            .Enter(&TellGods)
                            .On(SkillCmd::kClaimGod, &GiveGod)
                            .On(&LevelUp)
                            .On(&Activate)
                            .Update(&Update);

}  // namespace

// Sums the levels without the super skills, as GetAllBaseSkillLevel does at the client; the two
// should change together. Levels 3 and 2 beside a super skill of level 1 give 5.
static const ShenWeiMeasure prestige{ShenWeiQuest::Skills, [](Player& player, int64_t) {
                                       constexpr int kSuper = 8;
                                       int64_t sum = 0;
                                       for (const auto& [id, skill] : player.Get<Skills>().all)
                                         if (SkillApi::GetSkillCfg(id)["skillClass"].Int() != kSuper)
                                           sum += skill.level;
                                       return sum;
                                     }};
