/*
 * Keeps the learnt skills as the server reports them, and judges from them and the configuration
 * what can be used, raised or activated. InitAllSkillList first sorts the profession's skills into
 * a normal and a combo list, which the reminders go through; SetSkillList and the small setters
 * then keep the levels current. New skills also go to the bar and the auto-battle settings.
 * Cooldowns are ends on the game clock, one for each skill and one shared. A combo has two kinds
 * of ids: the pressed one is turned into a strike wherever level or cooldown matters.
 */
#include "game/skill/skill_data.h"

#include "engine/art/art.h"
#include "engine/engine.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/popup/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/shen_wei/api.h"
#include "game/skill/skill_cc.h"
#include "game/skill/types.h"

using namespace SkillApi;
using enum OBJ_ATTR::Key;

namespace {

// One row for each profession. The position in a row is the index under which the settings keep
// auto-battle, so a skill put in the middle would shift the settings of those after it. Skill 8 is
// third in its row and has index 3.
const std::vector<int> ALL_SKILL_LIST[] = {{1, 2, 3, 4, 5, 17, 18, 19, 20},
                                           {6, 7, 8, 9, 10, 24, 25, 26, 27},
                                           {11, 12, 13, 14, 15, 16, 28, 29, 30, 31}};
// Skills above this id, such as the strikes of combos, can't become god skills.
constexpr int kLastGodSkill = 16;
// In the same order of professions as CONNECT_SKILL_LIST, as ProfIndex is used for both.
constexpr int CONNECT_SKILL_LIST_SUB[] = {48, 49, 50};

// Professions 1 to 3 become 0 to 2. The clamp keeps the index within the arrays even if the
// profession isn't known yet and reads 0.
size_t ProfIndex() { return size_t(std::clamp(RoleData::Instance->GetRoleBaseProf(), 1, 3) - 1); }
bool IsSuper(const Value& cfg) { return cfg["skillClass"].Int() == SkillData::SUPER_SKILL; }

// Unless the skill is on the bar: in the last free place, as the first ones are defaults of other skills. A full bar gives up an item:
// the bar of medicines has potions, too.
void FindPlace(int skill) {
  // 0 means none for both, so place 0 is searched for the skill but never filled here. If every
  // other place holds a skill, nothing changes.
  int free = 0, item = 0;
  for (int place = 0; place <= SKILL_BAR_COUNT; ++place) {
    const Value entry = SettingApi::GetOneShowSkill(place);
    const bool is_skill = entry["type"].Int() == SKILL_BAR_TYPE::SKILL;
    if (is_skill && entry["id"].Int() == skill) return;
    // Free places overwrite each other, so the last one stays, while of the items the first is
    // kept. With 5 to 8 empty the skill goes to 8; on a full bar with items at 4 and 6 it goes to
    // 4.
    if (!entry) free = place;
    if (entry && !is_skill && !item) item = place;
  }
  if (const int place = free ? free : item) SettingApi::SetOneShowSkill(place, SKILL_BAR_TYPE::SKILL, skill);
}

// In the default place of the profession, if it has one. The skill that was there gets another place.
void PutOnBar(int skill) {
  // The bar is noted before SetDefaultKey may overwrite a place. FindPlace then passes over the
  // skills still there, and finds another place for the one pushed out. The new skill is first in
  // the list, so it chooses first if it had no default place.
  std::vector<int> skills{skill};
  for (int place = 1; place <= SKILL_BAR_COUNT; ++place)
    if (const Value entry = SettingApi::GetOneShowSkill(place); entry["type"].Int() == SKILL_BAR_TYPE::SKILL)
      skills.push_back(int(entry["id"].Int()));
  SettingApi::SetDefaultKey(SKILL_BAR_TYPE::SKILL, skill);
  for (int wanted : skills) FindPlace(wanted);
}

void DescribeIcon(int skill, const Value& cfg) {
  Engine::Get<Art>().Describe(ResPath::GetSkillIcon(skill), cfg["char"].Str());
  Engine::Get<Art>().Describe(ResPath::GetSkillName(Format("skill_name_%d", {skill})), cfg["name"].Str());
}

}  // namespace

void SkillData::Init() {
  BaseData::Init();
  // Both return the position of the first skill that can be raised, and 0 for no reminder.
  RegistRemind("Skill", "Skill#Skill", [this] { return HasCanLevelUpSkill(normal_skill_list_); });
  RegistRemind("SkillConnect", "Skill#Connect", [this] { return HasCanLevelUpSkill(connect_skill_list_); });
}

// --- configuration ---

static Value ReadSkill(const std::string& name) {
  // Each skill has a module, and each of its levels another: Skill_8 and Skill_8_3. A missing one
  // gives an empty value, by which callers recognize an unknown skill or the end of its levels.
  const std::string path = "scripts/config/server/config/skill/skillData/Skill_" + name;
  return HasModule(path) ? Require(path)[1] : Value();
}

Value SkillData::GetSkillCfg(int skill) { return ReadSkill(std::to_string(skill)); }

Value SkillData::GetSkillLvCfg(int skill, int level) {
  return ReadSkill(std::to_string(skill) + "_" + std::to_string(level));
}

std::string SkillData::FormatSkillDesc(int skill, int level) {
  return GetSkillLvCfg(skill, level)["desc"].Str();
}

double SkillData::GetSkillActionTime(int skill) {
  if (skill == SKILL_CHONGZHUANG) return 0.25;
  if (skill == SKILL_YITIAN) return 0.75;
  // Covers 17 to 20, 24 to 27 and 28 to 31. The last strike is the longer one: 17, 18 and 19 take
  // 0.8 s each and 20 takes 0.9 s, together 3.3 s.
  for (int last : {20, 27, 31})  // the four strikes of each profession's combo
    if (skill > last - 4 && skill <= last) return skill == last ? 0.9 : 0.8;
  return 0;
}

int SkillData::GetSkillClientIndex(int skill) {
  for (const std::vector<int>& list : ALL_SKILL_LIST)
    if (const auto at = std::ranges::find(list, skill); at != list.end()) return int(at - list.begin()) + 1;
  // The pressed combos and strikes 48 to 50 end here, so they have no setting of their own.
  return 0;
}

void SkillData::InitAllSkillList() {
  // Both lists start empty, so that another login doesn't double them or keep skills of another
  // profession.
  normal_skill_list_ = Value::NewTable();
  connect_skill_list_ = Value::NewTable();
  for (const std::vector<int>& list : ALL_SKILL_LIST)
    for (int skill : list) {
      const Value cfg = GetSkillCfg(skill);
      const int64_t prof = cfg["vocation"].Int();
      // A vocation of 0 suits every profession.
      if (!cfg || cfg["isDelete"] || (prof && prof != RoleData::Instance->GetRoleBaseProf())) continue;
      (IsSuper(cfg) ? connect_skill_list_ : normal_skill_list_).Push(cfg);
      DescribeIcon(skill, cfg);
    }
  for (int skill : GetConnectSkillSub()) {
    DescribeIcon(skill, GetSkillCfg(skill));
    // The pressed combo takes its texts from the strike's configuration.
    DescribeIcon(GetMainRoleExtSkillId(), GetSkillCfg(skill));
  }
}

// --- learnt skills ---

const SkillData::Skill* SkillData::GetSkill(int skill) const {
  // Null means not learnt. A learnt skill may still be at level 0, so this and GetSkillLevel don't
  // answer the same question.
  const auto found = skill_list_.find(skill);
  return found == skill_list_.end() ? nullptr : &found->second;
}
// The cast is allowed because this method isn't const, so the object it is called on can be
// changed.
SkillData::Skill* SkillData::Find(int skill) { return const_cast<Skill*>(GetSkill(skill)); }

int SkillData::GetSkillLevel(int skill) const {
  const Skill* learnt = GetSkill(skill);
  return learnt ? int(learnt->skill_level) : 0;
}

int SkillData::GetAllBaseSkillLevel() const {
  int sum = 0;
  // Skills not learnt add 0, and super skills aren't in this list. The prestige quest uses the
  // sum.
  for (const Value& cfg : normal_skill_list_) sum += GetSkillLevel(int(cfg["id"].Int()));
  return sum;
}

Value SkillData::GetActSkillList() const {
  Value list = Value::NewTable();
  // The combo has no level of its own and is listed with 1.
  if (GetIsLearnConnectSkill()) list.Push({{"skill_id", GetMainRoleExtSkillId()}, {"skill_level", 1}});
  // Backwards, because the later skills of the list are the stronger ones: 6, 7, 8 come out as 8,
  // 7, 6. Positions count from 1, so the loop ends at 0. Passive and disabled skills are left out.
  for (size_t i = normal_skill_list_.Count(); i > 0; --i) {
    const Value cfg = normal_skill_list_[i];
    const int64_t type = cfg["skillType"].Int();
    const Skill* skill = GetSkill(int(cfg["id"].Int()));
    if (skill && !skill->is_disable &&
        (type == PHYSICS_ATTACK || type == MAGIC_ATTACK || type == POISON_ATTACK))
      list.Push({{"skill_id", skill->skill_id}, {"skill_level", skill->skill_level}});
  }
  return list;
}

std::string SkillData::GetSkillName(int skill) const {
  // The pressed id is replaced by the strike, whose level and name are used.
  if (isConnectSkill(skill)) skill = GetConnectSkillSub().front();
  return (GetSkillLevel(skill) > SKILL_NORMAL_MAX_LEVEL ? "神·" : "") + GetSkillCfg(skill)["name"].Str();
}

int SkillData::GetSkillIconId(int skill) const {
  if (isConnectSkill(skill)) return skill;
  // A skill not learnt yet shows the icon of level 1.
  const Value row = GetSkillLvCfg(skill, std::max(GetSkillLevel(skill), 1));
  return int(row["iconID"].Int(1));
}

bool SkillData::GetSkillAuto(int skill) const {
  const int index = GetSkillClientIndex(skill);
  // SKILL_CISHA is used whatever the settings say. Other skills without an index are never used by
  // themselves.
  return skill == SKILL_CISHA || (index && SettingApi::GetAutoSkillSetting(index));
}

// Skills in the first list aren't announced: the player had them before.
void SkillData::SetSkillList(const std::vector<Skill>& list) {
  bool has_super = false;
  for (const Skill& skill : list) {
    // Read before the entry is replaced, as the comparisons below need the old level.
    const int before = GetSkillLevel(skill.skill_id);
    // The list is merged in: a skill that is absent from it stays until RemoveSkill.
    skill_list_[skill.skill_id] = skill;
    has_super |= IsSuper(GetSkillCfg(skill.skill_id));
    if (skill_list_first_flag_) continue;
    if (!before && skill.skill_level == 1) Announce(skill);
    // Only the step beyond the normal maximum plays the effect. SetSkillLevel does the same for a
    // single upgrade; whichever message comes first stores the level, so the other doesn't repeat
    // it.
    if (before == SKILL_NORMAL_MAX_LEVEL && skill.skill_level > before) PlayEffectOnceNew(20);
  }
  skill_list_first_flag_ = false;
  if (has_super) Activity::CheckOtherNotice();
}

void SkillData::Announce(const Skill& skill) {
  const Value cfg = GetSkillCfg(skill.skill_id);
  if (!cfg) return;
  if (IsSuper(cfg)) {
    if (!isConnectSkillSub(skill.skill_id)) return;  // one more strike of the same combo
    // The player gets the pressed combo on the bar, not the strike that the server has taught.
    PopupApi::ShowNewSkill(GetMainRoleExtSkillId());
    return PutOnBar(GetMainRoleExtSkillId());
  }
  PopupApi::ShowNewSkill(skill.skill_id);
  const int index = GetSkillClientIndex(skill.skill_id);
  // Other new skills are used in auto-battle from the start. SKILL_CISHA needs no setting, see
  // GetSkillAuto, and SKILL_BING is left to the player.
  if (index && skill.skill_id != SKILL_BING && skill.skill_id != SKILL_CISHA)
    SettingApi::ChangeAutoSkillSetting(index, true);
  if (cfg["skillType"].Int() != PASSIVE) PutOnBar(skill.skill_id);
}

void SkillData::SetSkillLevel(int skill, int level) {
  Skill* learnt = Find(skill);
  if (!learnt) return;
  if (learnt->skill_level == SKILL_NORMAL_MAX_LEVEL && level > SKILL_NORMAL_MAX_LEVEL) PlayEffectOnceNew(20);
  learnt->skill_level = level;
}
void SkillData::SetSkillExp(int skill, int exp) {
  if (Skill* learnt = Find(skill)) learnt->skill_exp = exp;
}
void SkillData::SetSkillCD(int skill, double end) {
  if (Skill* learnt = Find(skill)) learnt->skill_cd = end;
}
void SkillData::SetSkillIsDisable(int skill, bool disabled) {
  if (Skill* learnt = Find(skill)) learnt->is_disable = disabled;
}
void SkillData::SetSkillAttr(int skill, int index, bool active) {
  Skill* learnt = Find(skill);
  if (!learnt || index < 1) return;
  // The list may be shorter than the index: setting the third of a list of one first adds two
  // inactive entries.
  if (learnt->attrs.size() < size_t(index)) learnt->attrs.resize(size_t(index));
  learnt->attrs[size_t(index) - 1] = active;
}

void SkillData::RemoveSkill(int skill) {
  skill_list_.erase(skill);
  // Goes through all places, with place 0, so no button is left for a skill that can't be used.
  for (int place = 0; place <= SKILL_BAR_COUNT; ++place) {
    const Value entry = SettingApi::GetOneShowSkill(place);
    if (entry["type"].Int() == SKILL_BAR_TYPE::SKILL && entry["id"].Int() == skill)
      SettingApi::SetOneShowSkill(place, 0, 0);
  }
}

void SkillData::SetIsLearnExtOne(bool learnt) {
  isLearnExtOne_ = learnt;
  Fire(SettingEventType::SKILL_BAR_CHANGE);  // icons change with it
}

// --- using them ---

std::string SkillData::GetWhenLearnt(int skill) {
  return Format("角色达到%s级后领悟", {GetSkillCfg(skill)["openLev"]});
}

Use SkillData::CanUseSkill(int skill, bool ignore_global_cd) const {
  // A pressed combo is judged by the strike that comes first in the player's order.
  if (isConnectSkill(skill)) skill = GetConnectSkillSubSort().front();
  const Skill* learnt = GetSkill(skill);
  // An empty result means no, without a reason to show.
  if (!learnt || learnt->skill_cd > NOW_TIME) return {};
  for (const Value& scene : GetSkillCfg(skill)["banScene"])
    if (scene.Int() == SceneApi::GetSceneId()) return {};
  const Value row = GetSkillLvCfg(skill, learnt->skill_level);
  if (!row || (!ignore_global_cd && global_cd_ > NOW_TIME)) return {};
  // Without a distance condition in the row the skill reaches one tile; a condition of 7 makes it
  // 7.
  Use use{true, 1};
  for (const Value& cond : row["spellConds"]) {
    const int64_t value = cond["value"].Int();
    switch (cond["cond"].Int()) {
      case SkillCond::Hp:
        if (RoleData::Instance->GetHp() < value) return {};
        break;
      case SkillCond::Mp:
        // Only the lack of mana is explained to the player; can stays false.
        if (RoleData::Instance->GetMp() < value) return {.why = "{wordcolor;ff0000;魔法值不足}"};
        break;
      case SkillCond::Distance: use.distance = int(value); break;
    }
  }
  return use;
}

Reach SkillData::GetSkillDisConds(int skill) const {
  // The plain attack has no configuration to read: the target has to be on one of the eight
  // neighbouring tiles.
  if (skill == 0) return {.isNone = false, .eight_dir_line_range = 1};
  Reach reach;
  for (const Value& cond : GetSkillLvCfg(skill, GetSkillLevel(skill))["spellConds"]) {
    const int value = int(cond["value"].Int());
    switch (cond["cond"].Int()) {
      case SkillCond::Distance: reach.rect_range = value; break;
      case SkillCond::LineDistance: reach.eight_dir_line_range = value; break;
      case SkillCond::MonsterDistance: reach.mon_rect_range = value; break;
      default: continue;
    }
    // The default case continues the loop and doesn't come here. A skill that only costs mana
    // therefore keeps isNone and can be used from anywhere.
    reach.isNone = false;
  }
  return reach;
}

void SkillData::OnUseSkill(int skill) {
  Skill* learnt = Find(skill);
  const Value cfg = GetSkillCfg(skill);
  if (!learnt || !cfg) return;
  // The later end wins, so a skill with a short shared cooldown can't cut one that is still
  // running.
  global_cd_ = std::max(global_cd_, NOW_TIME + cfg["commonCd"].Num() / 1000);
  const Value row = GetSkillLvCfg(skill, learnt->skill_level);
  if (!row) return;
  constexpr double kLeast = 100;  // ms
  double time = std::max(row["cooldownTime"].Num(), kLeast);
  // The attribute is in ten-thousandths and shortens the strikes alone. A value of 2500 divides
  // 10000 ms by 1.25, which leaves 8000 ms.
  if (isConnectSkillSub(skill) && time > kLeast)
    time = std::ceil(time / (1 + RoleData::Instance->GetAttr<double>(ACTOR_CONNECT_CD_VALUE) / 10000));
  learnt->skill_cd = NOW_TIME + time / 1000;
}

double SkillData::GetSkillCD(int skill) const {
  // The combo answers with its first strike alone and leaves out the shared cooldown. For other
  // skills the later of the two ends counts. These are points on the clock, not seconds left.
  if (isConnectSkill(skill)) {
    const Skill* first = GetSkill(GetConnectSkillSubSort().front());
    return first ? std::max(double(first->skill_cd), 0.0) : 0;
  }
  const Skill* learnt = GetSkill(skill);
  return learnt ? std::max(double(learnt->skill_cd), global_cd_) : global_cd_;
}

// --- raising them ---

SkillData::Need SkillData::GetSkillNeedExp(int skill) const {
  const int level = GetSkillLevel(skill);
  // At the maximum the need is empty, which CanLevelUpSkill takes as no upgrade.
  if (level >= GetMaxLevel(skill)) return {};
  Need need;
  // The conditions for reaching a level stand in the row of that level, hence the next one is
  // read.
  for (const Value& cond : GetSkillLvCfg(skill, level + 1)["trainConds"]) {
    const int value = int(cond["value"].Int());
    if (cond["cond"].Int() == SkillCond::Exp) need.exp = value;
    if (cond["cond"].Int() == SkillCond::Item && value > 0)
      need.item_id = int(cond["id"].Int()), need.item_count = value;
  }
  return need;
}

bool SkillData::CanLevelUpSkill(int skill, bool with_attributes) const {
  const size_t attributes = with_attributes ? GetSkillCfg(skill)["allProps"].Count() : 0;
  // One attribute ready to be activated is enough, even if practice or items are short.
  for (size_t i = 1; i <= attributes; ++i)
    if (CanActiveAttr(skill, int(i))) return true;
  const Skill* learnt = GetSkill(skill);
  const Need need = GetSkillNeedExp(skill);
  return learnt && need && learnt->skill_exp >= need.exp &&
         (!need.item_id || BagApi::GetItemNumInBagById(need.item_id) >= need.item_count);
}

bool SkillData::IsAttrActive(int skill, int index) const {
  const Skill* learnt = GetSkill(skill);
  // Indexes count from 1. One beyond the list, which may be shorter than the configuration's,
  // isn't active.
  return learnt && size_t(index) <= learnt->attrs.size() && learnt->attrs[size_t(index) - 1];
}

bool SkillData::CanActiveAttr(int skill, int index) const {
  const int level = GetSkillLevel(skill);
  const Value attr = GetSkillCfg(skill)["allProps"][index];
  // The same conditions as in the realm's Activate, so the button is offered only when the request
  // will be accepted.
  return level && attr && level >= attr["needLev"].Int() && !IsAttrActive(skill, index);
}

int SkillData::HasCanLevelUpSkill(const Value& list) const {
  int place = 0;
  for (const Value& cfg : list)
    if (++place; CanLevelUpSkill(int(cfg["id"].Int()), true)) return place;
  return 0;
}

SkillData::GodState SkillData::GetSkillGodState(int skill) const {
  // The level isn't asked here: CanBeGod tells that the way is open, and GetMaxLevel adds that the
  // normal maximum has to be reached first.
  if (skill > kLastGodSkill || !GetSkill(skill) || !GameCondMgr::Instance->GetValue("CondId407"))
    return NotGod;
  return GetSkillLevel(skill) > SKILL_NORMAL_MAX_LEVEL ? IsGod : CanBeGod;
}

int SkillData::GetMaxLevel(int skill) const {
  // The higher limit appears only at the normal maximum. From then on GetSkillNeedExp reads the
  // next row instead of returning nothing.
  const bool beyond = GetSkillLevel(skill) >= SKILL_NORMAL_MAX_LEVEL && GetSkillGodState(skill) != NotGod;
  return beyond ? SKILL_MAX_LEVEL : SKILL_NORMAL_MAX_LEVEL;
}

// --- the combo ---

bool SkillData::isConnectSkill(int skill) {
  return std::ranges::find(CONNECT_SKILL_LIST, skill) != std::end(CONNECT_SKILL_LIST);
}
bool SkillData::isConnectSkillSub(int skill) {
  return std::ranges::find(CONNECT_SKILL_LIST_SUB, skill) != std::end(CONNECT_SKILL_LIST_SUB);
}
int SkillData::GetMainRoleExtSkillId() { return CONNECT_SKILL_LIST[ProfIndex()]; }
// Has exactly one element, so callers may take front without a check.
std::vector<int> SkillData::GetConnectSkillSub() { return {CONNECT_SKILL_LIST_SUB[ProfIndex()]}; }

std::vector<int> SkillData::GetConnectSkillSubSort() {
  const std::vector<int> order = SettingApi::GetSkillConnectOrder();
  // A saved order that is empty or begins with another id is dropped for the profession's own
  // strike. The result is therefore never empty, and callers rely on that.
  return !order.empty() && isConnectSkillSub(order.front()) ? order : GetConnectSkillSub();
}

void SkillData::SetConnectSkillSubOrder(int one, int other) {
  std::vector<int> order = GetConnectSkillSubSort();
  // Swaps the two in one pass: {48, 49} becomes {49, 48}. Ids other than these two stay as they
  // are.
  for (int& skill : order) skill = skill == one ? other : skill == other ? one : skill;
  // An order that begins with something else isn't saved, as GetConnectSkillSubSort would drop it
  // anyway.
  if (isConnectSkillSub(order.front())) SettingApi::SetSkillConnectOrder(order);
  Fire(SettingEventType::SKILL_CONNECT_ORDER);
  if (Quest::IsConnectSkillQuest()) SkillCC::Instance->SendChangeConnectOrder();
}

// Asks for the profession's own strike, whatever order the player has chosen.
bool SkillData::GetIsLearnConnectSkill() const { return GetSkill(GetConnectSkillSub().front()); }

Use SkillData::CanUseConnectSkill() const {
  // Looks at the cooldown alone: a combo that isn't learnt passes, so GetIsLearnConnectSkill has
  // to be asked separately.
  const Skill* first = GetSkill(GetConnectSkillSubSort().front());
  if (first && first->skill_cd > NOW_TIME) return {.why = "连招冷却中"};
  return {.can = true};
}

PROVIDE(SkillApi::GetSkillLevel, SkillData::GetSkillLevel);
PROVIDE(SkillApi::GetActSkillList, SkillData::GetActSkillList);
PROVIDE(SkillApi::IsLearnExtOne, SkillData::IsLearnExtOne);
PROVIDE(SkillApi::GetSkillClientIndex, SkillData::GetSkillClientIndex);
PROVIDE(SkillApi::GetSkillAuto, SkillData::GetSkillAuto);
PROVIDE(SkillApi::GetSkillCfg, SkillData::GetSkillCfg);
PROVIDE(SkillApi::GetSkillName, SkillData::GetSkillName);
PROVIDE(SkillApi::GetSkillLvCfg, SkillData::GetSkillLvCfg);
PROVIDE(SkillApi::GetSkillIconId, SkillData::GetSkillIconId);
PROVIDE(SkillApi::FormatSkillDesc, SkillData::FormatSkillDesc);
PROVIDE(SkillApi::GetSkillActionTime, SkillData::GetSkillActionTime);
PROVIDE(SkillApi::CanUseSkill, SkillData::CanUseSkill);
PROVIDE(SkillApi::OnUseSkill, SkillData::OnUseSkill);
PROVIDE(SkillApi::GetSkillCD, SkillData::GetSkillCD);
PROVIDE(SkillApi::GetGlobalCD, SkillData::GetGlobalCD);
PROVIDE(SkillApi::GetSkillDisConds, SkillData::GetSkillDisConds);
PROVIDE(SkillApi::isConnectSkill, SkillData::isConnectSkill);
PROVIDE(SkillApi::isConnectSkillSub, SkillData::isConnectSkillSub);
PROVIDE(SkillApi::GetConnectSkillSub, SkillData::GetConnectSkillSub);
PROVIDE(SkillApi::GetConnectSkillSubSort, SkillData::GetConnectSkillSubSort);
PROVIDE(SkillApi::GetIsLearnConnectSkill, SkillData::GetIsLearnConnectSkill);
PROVIDE(SkillApi::CanUseConnectSkill, SkillData::CanUseConnectSkill);
// The instance is looked up when the quest asks, since it doesn't exist yet when this object is
// made.
static const ShenWeiQuest prestige{ShenWeiQuest::Skills,
                                   [](int64_t) { return SkillData::Instance->GetAllBaseSkillLevel(); }};
