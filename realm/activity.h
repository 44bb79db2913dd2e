// Activities at the local server: at the hours of StdActivityCfg one round follows the other. Whoever speaks to the NPC of one is let
// in, together with all others; the townsfolk gain points there, too. When the round is over its awards are given, and a little later
// everybody is back where they came from.
//
//   static const TimedActivity league{{.name = "WULIN_ZHENG_BA",
//                                      .scene_id = 402,
//                                      .npc = 702,
//                                      .dialog = NPC_DIALOG_TYPE::WU_LIN,
//                                      .tell = [](Player& player, const Ranking& ranking) { player.Send(WulinCmd::kRanks, ...); },
//                                      .ended = [](Player& player, const Ranking& ranking) { Give(player, awards); }}};
//   league.AddPoints(player, 10);
//
// Who leaves, goes elsewhere or loses the link is taken out. A round begins when somebody comes. Where no NPC lets in, whoever stands
// on the ground of an activity takes part.
//
// One that `follows` the role, such as an escort, has no rounds: each has its own time, which also passes while the link is lost. Its
// feature lets in by `Enter`.
#pragma once
#include "game/npc/types.h"
#include "net/activity_commands.h"
#include "realm/world.h"

struct Person;

struct Ranking {
  struct Place {
    std::string name, guild;
    double points = 0;
    double grows = 0;  // in a second, of townsfolk
  };
  std::vector<Place> places;  // who has most points comes first
  int round = 0;              // each has a number of its own

  void Add(const Place& place);  // its points, to those that it has
  void Sort();
  void Rename(const NewName& name);
  int Find(const std::string& name) const;  // its place, from 1; 0: it has none without points
  int64_t GetPoints(const std::string& name) const;
  double GetSum() const;
  Ranking OfGuilds() const;
  // The first ones, as records {name, points}.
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
  // For somebody who has reached that place, in this ranking or in another one.
  ActivityCmd::Result GetResult(int rank, const Value& awards) const {
    return {{GetName(1), GetName(2), GetName(3)}, UShort(rank), Lot<ActivityAward>(awards)};
  }
  std::string GetName(size_t place) const { return place <= places.size() ? places[place - 1].name : ""; }
};

// What a place brings, of rows {rank or rankList, awards}; nothing: none.
Value GetRankAwards(const Value& rows, int place);

class TimedActivity {
 public:
  struct Config {
    const char* name;  // of its row in StdActivityCfg
    int scene_id = 0;  // one arrives at its entry, and stands up there; 0: it is held around its NPC
    int npc = 0;       // who lets in, a row of StdNpc
    NPC_DIALOG_TYPE dialog{};
    double seconds = 300;                  // of a round; 0: there are none, and nobody is told a time
    double rival = 1;                      // points that the best of the townsfolk gains in a second
    std::vector<int> also = {};            // further scenes that belong to its ground
    bool is_duel = false;                  // they strike each other
    bool follows = false;                  // it goes on wherever the role is, at any hour
    double lingers = 15;                   // seconds after a round, to take what lies there
    std::vector<std::string> guilds = {};  // that fight there: who has none fights for one of them
    bool needs_guild = false;              // only townsfolk do; players join one first
    bool has_own_news = false;             // and says by no ActivityCmd::kInfo how long it goes on
    const char* offers = "enter";  // what its NPC can do; the feature itself does whatever else that is
    std::function<bool(Player&)> is_open = {};  // when its hours don't tell

    std::function<void(Player& anyone, double elapsed)> goes_on = {};  // once for all who take part

    // Each for one who takes part.
    // The record that ActivityCmd::kInfo tells, with the seconds that are left; none: it is nothing but these.
    std::function<Body(Player&, double left)> info = {};
    std::function<void(Player&)> entered = {};  // it stands there, or stands up there
    std::function<void(Player&, double elapsed)> live = {};
    double pause = 0;  // seconds after which it is paid for staying, again and again; 0: it isn't
    std::function<void(Player&)> pay = {};
    std::function<void(Player&, int seconds)> tell_pay = {};  // when it is paid next; 0: no more
    std::function<void(Player&, const Ranking&)> tell = {};   // now and then
    std::function<void(Player&, const Ranking&)> ended = {};  // the round
    std::function<void(Player&)> left = {};
  };
  explicit TimedActivity(Config config);

  bool Has(Player& player) const;  // it takes part, and the round goes on
  const Ranking& GetRanking(Player& player) const;
  std::string GetGuild(Player& player) const;  // for which it fights
  std::vector<Player*> GetPlayers(Player& player) const;
  void AddPoints(Player& player, double points) const;
  double GetLeft(Player& player) const;  // seconds
  void End(Player& player) const;        // the round, before its time
  void TellInfo(Player& player) const;
  bool CanEnter(Player& player) const;  // false: the role has read why
  bool Enter(Player& player) const;     // the same, and it is there
  void Leave(Player& player, bool goes_home = true) const;
  // Where the role comes back to that goes elsewhere from there: not into an activity that it leaves with that.
  static Spot GetWayBack(Player& player, const Spot& from);

 private:
  struct Round {
    bool is_open = false, is_over = false;
    double left = 0, told = 0;  // seconds; when it is over, until the next one
    Ranking ranking;
  };
  struct All;
  int GetType() const;
  std::string GetLack(Player& player) const;  // why it isn't for this role; "": it is
  Round& Get(Player& player) const;
  std::string GetSide(const Person& who) const;
  bool Covers(int scene_id) const;
  bool IsOpen(Player& player) const;
  bool IsNews(Player& player) const;  // once it has begun
  void Begin(Player& player) const;
  void Advance(Player& player, double elapsed) const;
  void TellOpen(Player& player) const;
  void Join(Player& player, const Spot& before) const;
  void Pay(Player& player, double elapsed) const;

  const Config config_;
};

// A foe that all who take part strike together: each has its own, and all of these have the same life.
//
//   struct Demon : CommonFoe {};
//   Demon& demon = player.Get<Demon>();
//   demon.Put(player, MakeBoss(21010, at), most, life);  // again whenever the role comes
//   life -= demon.TakeDealt(player);
//   demon.Show(player, life);
class CommonFoe {
 public:
  void Put(Player& player, Creature foe, double most, double life);
  bool IsThere(Player& player) const;
  double TakeDealt(Player& player);        // what the role has done to it since
  void Show(Player& player, double life);  // what all together have left of it; without any it goes
  void Fall(Player& player);               // whoever struck last: it leaves something to everybody
  int64_t GetId() const { return id_; }

 private:
  int64_t id_ = 0;
  double hp_ = 0;
};
