// Tips of items that activate cute pets: attributes and skill.
#include "game/pet/cute_cc.h"
#include "game/pet/levels.h"
#include "ui/equip/tip_section.h"

// The item's suitId is the id of the cute pet, and the attributes come from that pet's first
// level.
static const TipBase base{ItemKinds::GetIsCuteType,
                          [](const TipItem& tip) { return GetCuteLevel(tip.cfg->suitId, 1)["actorProps"]; }};
static const TipSection cute{
    60, ItemKinds::GetIsCuteType, [](TipText& tip) {
      const int id = tip.cfg->suitId;
      const Value first = GetCuteLevel(id, 1);
      if (!first) return;
      tip.Title(L("Cute.ForPet")).PetAttrs(first["props"]);
      const CuteCC::Skill skill = CuteCC::Instance->GetSkill(id);
      // A working skill shows its next row. One that doesn't work yet, or has no next row at the
      // top level, shows its own.
      const Value row = skill.works && skill.next ? skill.next : skill.row;
      if (!row) return;
      tip.Title(L("Cute.TipSkill"))
          .Skill({skill.name, row["sDes"].Str(), ResPath::GetCommon2("cute_skill_" + std::to_string(id))});
    }};
