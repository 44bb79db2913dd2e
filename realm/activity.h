// Timed activities of the local server. During the hours of StdActivityCfg rounds follow each other. An NPC lets players in; all of them
// share one ranking, in which townsfolk also gain points. After a round it pays the awards, and a little later brings everybody back.
//
//   static const TimedActivity league{{.type = DAILY_ACTIVITY_TYPE::WULIN_ZHENG_BA,
//                                      .scene_id = 402,
//                                      .npc = 702,
//                                      .dialog = NPC_DIALOG_TYPE::WU_LIN,
//                                      .tell = [](Player& player, const Ranking& ranking) { player.Send(WulinCmd::kRanks, ...); },
//                                      .ended = [](Player& player, const Ranking& ranking) { Give(player, awards); }}};
//   league.AddPoints(player, 10);
//
// A role is taken out when it leaves, changes the scene or loses its link, and can return to the same round. A round starts with the first
// player. Without an `npc`, every role in the scene takes part.
//
// An activity that `follows`, such as an escort, has no rounds: its time is counted for each role, also while the link is lost.
// Its feature calls `Enter`.
#pragma once
#include "game/activity/api.h"
#include "game/npc/types.h"
#include "net/activity_commands.h"
#include "realm/world.h"

struct Person;

struct Ranking {
  struct Place {
    std::string name, guild;
    double points = 0;
    double points_per_second = 0;  // of townsfolk
  };
  std::vector<Place> places;  // sorted by points
  int round = 0;              // number of the round

  void Add(const Place& place);  // adds its points if the name is known already
  void Sort();
  void Rename(const NewName& name);
  int Find(const std::string& name) const;  // its place, from 1; 0 without points
  int64_t GetPoints(const std::string& name) const;
  double GetSum() const;
  Ranking OfGuilds() const;
  // The first places, as records {name, points}.
  template <class Entry = ActivityCmd::Ranked>
  Lot<Entry> ListAs(size_t most = 10) const {
    Lot<Entry> list;
    for (const Place& place : places)
      if (list.Count() < most) list.Push({place.name, decltype(Entry::points)(int64_t(place.points))});
    return list;
  }
  ActivityCmd::Standing GetStanding(const std::string& name) const {
    return {Short(Find(name)), Int(GetPoints(name)), ListAs(50)};
  }
  // For a role at that place, of this ranking or of another one.
  ActivityCmd::Result GetResult(int rank, const Value& awards) const {
    return {{GetName(1), GetName(2), GetName(3)}, UShort(rank), Lot<ActivityAward>(awards)};
  }
  std::string GetName(size_t place) const { return place <= places.size() ? places[place - 1].name : ""; }
};

// The awards for a place, from rows {awards} with a RankRange (core/growth.h); nil if there are none.
Value GetRankAwards(const Value& rows, int place);

class TimedActivity {
 public:
  struct Config {
    DAILY_ACTIVITY_TYPE type;  // its row in StdActivityCfg
    int scene_id = 0;          // roles arrive and revive at its entry; 0: the activity is around its NPC
    int npc = 0;               // row of StdNpc
    NPC_DIALOG_TYPE dialog{};
    double seconds = 300;  // of a round; 0: no time limit
    double rival = 1;      // points per second of the best of the townsfolk
    std::vector<int> other_scenes = {};
    bool is_duel = false;                  // players can attack each other
    bool follows = false;                  // continues wherever the role goes, at any hour
    double seconds_after_end = 15;         // seconds from the end of a round until all are brought back
    std::vector<std::string> guilds = {};  // players without a guild fight for one of these
    bool needs_guild = false;              // players without a guild can't enter
    bool has_own_info = false;             // sends no ActivityCmd::kInfo
    const char* offers = "enter";          // functions of its NPC; those other than "enter" are the feature's
    // Replaces the hours of StdActivityCfg: seconds until it closes, 0: closed.
    std::function<double(Server&)> is_open = {};

    std::function<void(Server& server, double elapsed)> update_all = {};  // once for all players

    // Called for each player of the round.
    // The record in ActivityCmd::kInfo, which contains the seconds left; default: only these.
    std::function<Body(Player&, double left)> info = {};
    std::function<void(Player&)> entered = {};  // it has arrived, or revived there
    std::function<void(Player&, double elapsed)> update = {};
    double pay_interval = 0;  // seconds between two calls of `pay`; 0: none
    std::function<void(Player&)> pay = {};
    std::function<void(Player&, int seconds)> tell_pay = {};  // seconds until the next `pay`; 0: no more
    std::function<void(Player&, const Ranking&)> tell = {};   // every few seconds
    std::function<void(Player&, const Ranking&)> ended = {};  // at the end of the round
    std::function<void(Player&)> left = {};
  };
  explicit TimedActivity(Config config);

  bool Has(Player& player) const;  // it takes part, and the round isn't over
  const Ranking& GetRanking(Server& server) const;
  std::string GetGuild(Player& player) const;  // its own, or one of `guilds`
  std::vector<Player*> GetPlayers(Server& server) const;
  void AddPoints(Player& player, double points) const;
  double GetLeft(Player& player) const;  // seconds
  void End(Server& server) const;        // ends the round early
  void TellInfo(Player& player) const;
  bool CanEnter(Player& player) const;  // false: the role was told why
  bool Enter(Player& player) const;     // takes the role there, if it can enter
  void Leave(Player& player, bool goes_home = true) const;
  // `from`, or if that belongs to an activity of the role, the place where it was before.
  static Spot GetWayBack(Player& player, const Spot& from);
  // What a role has done that took part in an activity, for WorldEvents.
  static std::string GetDeed(int type) { return "activity " + std::to_string(type); }

 private:
  struct Round {
    bool is_open = false, is_over = false;
    double left = 0, told = 0;  // seconds until the end, or until the next round; seconds since `tell`
    double until = 0;           // the server's time at its end, once a player has joined it
    Ranking ranking;
  };
  struct All;
  int GetType() const;
  Value GetRow() const;                       // in StdActivityCfg
  std::string GetLack(Player& player) const;  // why the role can't take part; "" if it can
  Round& Get(Server& server) const;
  std::string GetSide(const Person& who) const;
  bool Covers(int scene_id) const;
  bool IsOpen(Server& server) const;
  bool IsAnnounced(Server& server) const;  // at its start
  void Begin(Server& server) const;
  void EndFights(Player& player) const;
  void Advance(Server& server, double elapsed) const;
  void TellOpen(Player& player) const;
  void Join(Player& player, const Spot& before) const;
  void Pay(Player& player, double elapsed) const;

  const Config config_;
};

// An enemy of all players of an activity: each has a copy in his own world, and they share their HP.
//
//   struct Demon : SharedFoe {};
//   Demon& demon = player.Get<Demon>();
//   demon.Put(player, MakeBoss(21010, at), most, life);  // each time the role enters
//   life -= demon.TakeDamageDealt(player);
//   demon.Show(player, life);
class SharedFoe {
 public:
  void Put(Player& player, Creature foe, double most, double life);
  bool IsThere(Player& player) const;
  double TakeDamageDealt(Player& player);  // damage by the role since the last call
  void Show(Player& player, double life);  // sets the common HP; removes it at 0
  void KillFor(Player& player);  // kills it, so that this player gets loot even if others struck last
  int64_t GetId() const { return id_; }

 private:
  int64_t id_ = 0;
  double hp_ = 0;
};
