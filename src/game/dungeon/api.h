#pragma once
#include "core/port.h"

namespace FubenID {
enum : int {  // dungeons with code of their own
  QUEST_1 = 7,
  QUEST_2 = 8,
  PERSONAL_BOSS = 10,
  CROSS_MATCH_1V1 = 12,
  QUEST_3 = 14,
  MINING = 15,
  TrainingRoom1 = 16,
  QUEST_4 = 17,
  SkyDungeon = 18,
  CALL_BOSS = 21,
  CROSS_FL_1 = 26,
  CROSS_FL_2 = 27,
  CROSS_FL_3 = 28,
  BEAUTY_PERSONAL = 31,
  SECRET_PLACE = 32,
  GOD_GRAIN_PALACE = 35,
  SWORN_SHARE_BOSS = 36,
  SWORN_PERSONAL_BOSS = 37,
  CALL_MONEY_TREE = 42,
  GUILD_WAR = 67
};
}  // namespace FubenID

// The window that opens when the role enters a dungeon. Features define one for their own dungeons, or "" for none. All others have the
// plain panel, with the time left and the exit:
//
//   static const FubenPanel panel{[](int id) { return id == FubenID::SWORN_SHARE_BOSS; }, "FriendshipShareFB"};
struct FubenPanel {
  FubenPanel(std::function<bool(int id)> is_it, const char* view) {
    All().push_back({std::move(is_it), view});
  }
  static std::vector<std::pair<std::function<bool(int id)>, std::string>>& All() {
    static std::vector<std::pair<std::function<bool(int id)>, std::string>> all;
    return all;
  }
};

namespace Fuben {
inline Port<int()> GetFbId{"FubenCC.GetFbId"};             // the dungeon that the role has entered last
inline Port<double()> GetLeftTime{"FubenCC.GetLeftTime"};  // seconds until the role has to leave
}  // namespace Fuben

namespace FubenMulti {
inline Port<void(int fuben_id)> SendExitReq{"FubenMultiCC.SendExitReq"};  // the role leaves the dungeon
}

namespace Dungeon {
// The tab with which the dungeons of materials open.
inline Port<void(int item_id)> SetIndexById{"DungeonCtrl.SetIndexById"};  // the one that gives the item
inline Port<void(int index)> SetIndex{"DungeonCtrl.SetIndex"};
struct Times {
  int used = 0, free = 0, total = 0;
};
inline Port<Value()> GetMaterialListCfg{"DungeonCC.GetMaterialListCfg"};  // {fbname} each
}  // namespace Dungeon
