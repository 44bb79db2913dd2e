// Bosses in layers, in tables and messages, for the client and the local server.
#pragma once
#include <set>
#include <vector>

#include "core/value.h"
#include "net/command.h"

// Tables spell their fields in several ways; these take any.
namespace BossLayers {
Value GetBosses(const Value& layer);                    // a layer without a list is the boss itself
Value GetDrops(const Value& layer, const Value& boss);  // the boss's own, or those of all there
int GetMonster(const Value& boss);                      // its kind
std::vector<int> GetScenes(const Value& layer, const Value& boss);  // the first is where the role comes in
Value GetPlace(const Value& boss);                                  // {x, y}
int64_t GetPoints(const Value& boss);  // points that the role pays for killing it
std::string GetPointsName(int attr);   // of the attribute that pays them
}  // namespace BossLayers

struct BossTime {
  int layer = 1, boss = 1;  // positions in the table, from 1
  int monster = 0;          // `boss` is 0 if the message names only the monster
  double left = 0;          // seconds until the respawn; 0 or less: it is alive
  bool flag = false;        // the player wants to be told of its respawn
  bool can_revive = false;  // the player can respawn it at its tomb
  bool is_dead = false;     // dead for its usual time: the message has no seconds
};

// The respawn times as a field of a command: FromServer<Bosses<"#*pt">> kBosses{ProtocolIDConst::Misc, 246}. The letters of its form stand
// for the parts of the message:
//   z  zone: which of several fields that share the message
//   #  number of layers, then for each all that follows    L  number of the layer, if they aren't in order
//   *  number of bosses, then for each all that follows    p P  number of the boss, in one byte or two;  m  its monster
//   i  number of the boss, which isn't read: they are in order
//   t  seconds until the respawn    s  1: alive    f  the player's flag    c  whether the player can respawn it
//   _  an unused byte               ?  the rest may be missing: then the boss isn't listed
struct BossTimes {
  std::vector<BossTime> bosses;
  int zone = 0;
  std::set<int> layers = {};  // in the message, also those without bosses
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

// --- commands of all boss fields ---

namespace BossCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
// Bosses whose respawn the player wants to be told of; kinds are those of Boss::Kind.
inline constexpr FromClient<UChar, UChar, UChar, bool> kSetFlag{kSys, 62};  // kind, boss, layer
inline constexpr FromServer<UChar, UChar, Lot<bool>> kFlags{kSys, 67};      // kind, layer
// kFlags: some kinds send the flags of all layers in one list.
using Tries = FromServer<UChar, UChar>;  // today's wins and helps, for kinds that count them
}  // namespace BossCmd
