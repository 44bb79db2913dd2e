// The pair that a piece makes with another one.
#include "game/browse/api.h"
#include "game/equip/equip_data.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"

static const TipSection pair{
    25, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      if (!tip.cfg->suitId) return;
      // The partner depends on who wears the piece, so a tip opened from another role or a monster
      // must not use the sex and class of one's own role.
      auto who = EquipData::Wearer::Me();
      if (tip.from == EquipTip::FROM_BROWSE_ROLE)
        who = {int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_SEX)),
               RoleData::GetRoleBaseProf(int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_PROF)))};
      const bool is_monster = tip.from == EquipTip::FROM_BROWSE_MONSTER;
      if (is_monster) who = {BrowseApi::GetMonsterSex(), BrowseApi::kMonsterProf};
      const auto of = EquipData::GetEquipSuitOther(tip.cfg->suitId, tip.cfg->id, who);
      if (!of.partner) return;
      bool is_whole = false;  // only for worn pieces
      // A tip without a slot skips the loop, and the pair is shown as incomplete. Monsters go
      // through it in any case.
      for (int slot = 0; slot < EquipData::EquipCount && (is_monster || tip.GetSlot()); ++slot) {
        const ItemPtr worn = tip.GetLine()->GetWorn(slot);
        is_whole = is_whole || (worn && worn->item_id == of.partner);
      }
      SuitRow row{.title = L("Role.EquipSuit2", {of.level["nLev"]}), .attrs = of.level["props"]};
      // The piece of the tip itself is marked as present; its partner only if the pair is whole.
      for (int place : {1, 2})
        row.members.push_back(
            {ItemData::GetItemName(int(of.level["needItem"][place].Int())), is_whole || place == of.place});
      tip.Draw(row);
    }};
