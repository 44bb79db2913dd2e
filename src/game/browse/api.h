// What other features ask of the inspection of other players.
#pragma once
#include "core/event.h"
#include "core/port.h"

struct CharacterVo;
struct ItemDataWrapper;

namespace BrowseApi {
// Opens the window about somebody, by role id or, when that is 0, by name, once the server has described them.
inline Port<void(const std::string& name, int64_t role_id, int server_id)> Show{"BrowseCC.Show"};
// The same question without the window. The call gets {role_id, name, prof, sex, circle, level, guild_name, power}, and what it
// looks like: {model, weapon, wing, circle_look, hoop}. It never comes when there is nobody of that name.
inline Port<void(const std::string& name, int64_t role_id, int server_id, Fn<void(const Value& player)> done)>
    BrowsePlayer{"BrowseCC.BrowsePlayer"};

// Monsters that wear something: the second opens the window about it.
inline Port<bool(int monster_id)> CheckIsBrowseMonster{"BrowseCtrl.CheckIsBrowseMonster"};
inline Port<void(const CharacterVo& monster)> ShowMonster{"BrowseCtrl.ShowMonster"};
inline Port<int()> GetMonsterSex{"BrowseCtrl.GetMonsterSex"};  // of the one that the window shows

// --- of the player whom the window shows; it stays the same as long as that is open ---
inline const Event<void(int64_t role_id, int server_id)> EventBrowse{"BrowseCC.EventBrowse"};  // another one
inline Port<std::string()> GetName{"BrowseCC.GetName"}, GetGuildName{"BrowseCC.GetGuildName"};
inline Port<int64_t(int key)> GetAttr{"BrowseCC.GetAttr"};  // by OBJ_ATTR; ENTITY_ID is the role id
inline Port<int()> GetServerId{"BrowseCC.GetServerId"};     // 0: the player's own
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetEquip{"BrowseCC.GetEquip"},
    GetSlotData{"BrowseCC.GetSlotData"};  // of the usual equipment, and of that of gods
// The item of a normal ring, and the level of a special one; 0: none.
inline Port<int(int slot)> GetRing{"BrowseCC.GetRing"}, GetSpecialRing{"BrowseCC.GetSpecialRing"};
// The gem in a place, from 1, of a usual slot; 0: none.
inline Port<int(int slot, int place)> GetStone{"BrowseCC.GetStone"};
// The same of the equipment of gods.
inline Port<int(int slot, int place)> GetRock{"BrowseCC.GetRock"};
// What dragon casting has made of a place, by the part that it belongs to.
inline Port<int(int part, int place)> GetZhuLongLv{"BrowseCC.GetZhuLongLv"};
}  // namespace BrowseApi
