// Data and windows about other players, and about monsters with equipment.
#pragma once
#include "core/event.h"
#include "core/port.h"

struct CharacterVo;
struct ItemDataWrapper;

namespace BrowseApi {
// Requests a player, by role id or, if that is 0, by name, and opens the window once the server has answered.
inline Port<void(const std::string& name, int64_t role_id, int server_id)> Show{"BrowseCC.Show"};
// The same without the window. `done` gets {role_id, name, prof, sex, circle, level, guild_name, power}, and the looks {model, weapon,
// wing, circle_look, hoop}. It isn't called if there is no such player.
inline Port<void(const std::string& name, int64_t role_id, int server_id, Fn<void(const Value& player)> done)>
    BrowsePlayer{"BrowseCC.BrowsePlayer"};

// Monsters with equipment; ShowMonster opens the window about one.
constexpr int kMonsterProf = 1;  // their profession, for looks and pairs
inline Port<bool(int monster_id)> CheckIsBrowseMonster{"BrowseCtrl.CheckIsBrowseMonster"};
inline Port<void(const CharacterVo& monster)> ShowMonster{"BrowseCtrl.ShowMonster"};
inline Port<int()> GetMonsterSex{"BrowseCtrl.GetMonsterSex"};  // of the one that the window shows

// --- the player shown in the window; other requests don't change it ---
inline const Event<void(int64_t role_id, int server_id)> EventBrowse{"BrowseCC.EventBrowse"};  // a new one
inline Port<std::string()> GetName{"BrowseCC.GetName"}, GetGuildName{"BrowseCC.GetGuildName"};
inline Port<int64_t(int key)> GetAttr{"BrowseCC.GetAttr"};  // by OBJ_ATTR; ENTITY_ID is the role id
inline Port<int()> GetServerId{"BrowseCC.GetServerId"};     // 0: the player's own
// The usual equipment, and that of gods.
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetEquip{"BrowseCC.GetEquip"},
    GetSlotData{"BrowseCC.GetSlotData"};
// The item of a normal ring, and the level of a special one; 0: none.
inline Port<int(int slot)> GetRing{"BrowseCC.GetRing"}, GetSpecialRing{"BrowseCC.GetSpecialRing"};
// The gem in a place, from 1, of a usual slot; 0: none.
inline Port<int(int slot, int place)> GetStone{"BrowseCC.GetStone"};
// The same for the equipment of gods.
inline Port<int(int slot, int place)> GetRock{"BrowseCC.GetRock"};
// The level of dragon casting at a place of that part.
inline Port<int(int part, int place)> GetZhuLongLv{"BrowseCC.GetZhuLongLv"};
}  // namespace BrowseApi
