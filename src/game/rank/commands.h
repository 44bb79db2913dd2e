// Messages of rankings; CSMyselfRankingListDataReq asks for the role's own place.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace RankCmd {
constexpr int kSys = ProtocolIDConst::Fuben;
enum Ranking {  // by level, for all and for each profession, then by other values
  Level = 0,
  ZS = 1,
  FS = 2,
  DS = 3,
  Wing = 4,
  ShenWei = 5,
  Office = 6,
  Pet = 7,
  QiangHua = 8,
  Sworn = 9
};
struct Entry {
  RoleId role_id;
  Str name;
  UChar prof, sex;
  UInt value;
  Short level, circle;
  Str guild;
  UChar spirit;    // a stage; 0: none
  UInt platforms;  // signs of the desktop client
  void Io(MsgIo& io) { io(role_id, name, prof, sex, value, level, circle, guild, spirit, platforms); }
};
inline constexpr FromServer<UChar, Int> kMine{kSys, 81};         // Ranking, place; 0 or less: none
inline constexpr FromClient<UChar, UChar> kAsk{kSys, 72};        // ranking, always 1
inline constexpr FromServer<UChar, Lot<Entry>> kList{kSys, 82};  // ranking
}  // namespace RankCmd
