// Bosses in layers, as tables and messages have them: the client reads what the local server writes.
#pragma once
#include <set>
#include <vector>

#include "core/value.h"
#include "net/command.h"

// Tables spell their fields in several ways; these take any.
namespace BossLayers {
Value GetBosses(const Value& layer);                    // of one that has none: the layer is the boss
Value GetDrops(const Value& layer, const Value& boss);  // the boss's own, or those of all there
int GetMonster(const Value& boss);                      // its kind
std::vector<int> GetScenes(const Value& layer, const Value& boss);  // the first is where the role comes in
Value GetPlace(const Value& boss);                                  // {x, y}
int64_t GetPoints(const Value& boss);                               // of the role's that its death costs
}  // namespace BossLayers

struct BossTime {
  int layer = 1, boss = 1;  // by their places
  int monster = 0;          // when only that is known, `boss` is 0
  double left = 0;          // seconds until it is back; 0 or less: it is there
  bool flag = false;        // the player wants to hear of it
  bool can_call = false;    // it can be called back from its tomb
  bool rests = false;       // for as long as usual: nobody has said how long
};

// When they are back, as a field of a command: FromServer<Bosses<"#*pt">> kBosses{ProtocolIDConst::Misc, 246}. Its form says what stands
// there:
//   z  which of several fields that share the message
//   #  so many layers follow, each with what stands behind    L  a layer's number, else they are in order
//   *  so many bosses follow, each with what stands behind    p P  a boss's place, in one byte or two;  m  its monster
//   i  a number of the boss that nobody reads: they are in order
//   t  the seconds that are left    s  only whether it is there    f  the player's flag    c  whether it can be called back
//   _  a byte that says nothing     ?  the rest may be missing: then nothing is told of the boss
struct BossTimes {
  std::vector<BossTime> bosses;
  int zone = 0;
  std::set<int> layers = {};  // that were told of, also without bosses
  bool has_flags = false;
};
BossTimes ReadBossTimes(MsgReader& in, const char* form);
void WriteBossTimes(Body& out, const BossTimes& times, const char* form);

template <size_t N>
struct BossForm {
  char text[N];
  consteval BossForm(const char (&form)[N]) { std::copy_n(form, N, text); }
};
template <BossForm form>
struct Bosses : BossTimes {
  static constexpr const char* kForm = form.text;
  Bosses() = default;
  explicit Bosses(BossTimes times) : BossTimes(std::move(times)) {}
  void Io(MsgIo& io) {
    if (io.IsReading())
      static_cast<BossTimes&>(*this) = ReadBossTimes(io.In(), form.text);
    else
      WriteBossTimes(io.Out(), *this, form.text);
  }
};

// --- what all fields share ---

namespace BossCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
// Of which bosses the player wants to hear; kinds are those of Boss::Kind.
inline constexpr FromClient<UChar, UChar, UChar, bool> kSetFlag{kSys, 62};  // kind, boss, layer
inline constexpr FromServer<UChar, UChar, Lot<bool>> kFlags{kSys, 67};      // kind, layer
// Some kinds tell the flags of all layers in a row.
using Tries = FromServer<UChar, UChar>;  // wins and helps of today, where they are counted
}  // namespace BossCmd
