// Descriptions of buffs. Their types are those of attributes.
#include "core/attribute_type.h"
#include "feature.h"
#include "game/role/api.h"
#include "game/role/attrs.h"
#include "game/scene/api.h"
#include "game/skill/api.h"

// Special types either write their sentence into `text` or put an entry into `attrs`; the extra
// attributes of the buff join `attrs`, and all entries become lines below the sentence.
static std::string GetBuffDesc(const BuffVo& buff) {
  constexpr int kBurn = 87, kAbsorb = 54, kLotus = 139, kSilence = 248;
  constexpr int kWeakened = 144;   // a group, which comes without a value
  constexpr int kLosesHp = 10000;  // a name
  Value attrs = Value::NewTable();
  std::string text;
  if (buff.buff_group == kWeakened && SceneApi::GetSceneType() == SceneType::Three) return L("Role.Weakened");
  // The first matching branch wins, so special types must stand before the general one at the end.
  // Burning subtracts the resistance and stops at 0: 3000 against 500 reads 25. The shield's share
  // grows with the skill: levels 0 and 1 give 0.5, and level 11 gives 0.55.
  if (buff.buff_type == kBurn)  // ACTOR_RIDE_PETID is the resistance to fire
    text =
        L("Role.BurnBuff",
          {std::max((buff.buff_value - RoleData::Instance->GetAttr<double>(OBJ_ATTR::ACTOR_RIDE_PETID)) / 100,
                    0.)});
  else if (const Value row = GlobalFunc::GetBuffCfg(buff.buff_id); buff.buff_type == kLotus && row)
    text = L("Role.BuffXueLian", {row["param"].Int(), row["param2"].Int(), int64_t(buff.buff_time)});
  else if (buff.buff_type == kAbsorb && buff.buff_group == SkillApi::MAGIC_SHIELD_BUFFS)
    attrs.Push({{"type", kAbsorb},
                {"value", 0.5 + 0.005 * std::max(SkillApi::GetSkillLevel(SkillApi::SKILL_MOFADUN) - 1, 0)}});
  else if (buff.buff_type == kSilence)
    text = AttrText::GetName(kSilence);
  else if (buff.buff_type == GAME_ATTRIBUTE_TYPE::HP_ADD && buff.buff_value <= 0)
    text = AttrText::GetName(kLosesHp) + " " + Value(buff.buff_value).Str();
  else if (!AttrText::GetName(buff.buff_type).empty())
    attrs.Push({{"type", buff.buff_type}, {"value", buff.buff_value}});
  for (const BuffAttr& attr : buff.buff_attr_list)
    attrs.Push({{"type", int(attr.type)}, {"value", attr.value}});
  // Asks for all ranges, so a buff on another profession's attack still shows. The line break is
  // left out before the first line.
  for (const Value& row : AttrText::FormatRoleAttrStr(attrs, {.all_ranges = true}))
    text += (text.empty() ? "" : "\n") + row["type_str"].Str() + " " + row["value_str"].Str();
  return text;
}
PROVIDE(RoleApi::GetBuffDesc, GetBuffDesc);
