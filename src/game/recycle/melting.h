// Melting of items, for the client and the local server.
#pragma once
#include <cmath>
#include <map>

#include "core/require.h"
#include "net/item_type.h"
#include "net/msg_io.h"

// The player's setting for a class of items.
struct MeltSet {
  UChar type;
  UChar flag;    // 0: defaults; else bit 0 is set, and bits 1 to 3 are the chosen professions
  Short num[3];  // highest stage by profession; 0: default
  void Io(MsgIo& io) { io(type, flag, num[0], num[1], num[2]); }
};

// The awards for melting, as the page shows and the server gives them.
class MeltGains {
 public:
  static Value GetAwards(int recy_id) {
    return Cfg("BaseEquipMeltingConfig")["awardsList"][recy_id]["awards"];
  }

  // Nobles get more for common equipment.
  void AddItem(int recy_id, int item_type, int64_t num, int nobility) {
    const double more = ItemKinds::IsBaseEquipType(item_type)
                            ? Cfg("NobilityCfg")[nobility]["reclyeAddPoint"].Num() / 100
                            : 0;
    Add(GetAwards(recy_id), double(num) * (1 + more));
  }
  void Add(const Value& awards, double times) {
    for (const Value& award : awards)
      sums_[{int(award["type"].Int()), int(award["id"].Int())}] += award["count"].Num() * times;
  }

  Value Get() const {  // {type, id, count}
    constexpr double kRounding = 1e-6;
    Value list = Value::NewTable();
    for (const auto& [what, sum] : sums_)
      if (const auto count = int64_t(std::floor(sum + kRounding)))
        list.Push({{"type", what.first}, {"id", what.second}, {"count", count}});
    return list;
  }

 private:
  std::map<std::pair<int, int>, double> sums_;
};
