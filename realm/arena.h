// Matches of the local server: several camps fight in one dungeon. Made-up fighters take the places that are free after a short wait. The
// arena moves the players there and back, sets their PK mode and camp, and revives them at their camp. A feature configures it and sends
// the messages:
//
//   const Arena duel = Arena({.fuben_id = 12, .scene_id = 902, .camps = {{22, 30}, {30, 30}}})
//       .Queued([](Player& player, bool waits) { player.Send(kWaits, waits); })
//       .Phase([](Player& player, const Arena::Match& match) { player.Send(kFight, std::ceil(match.left)); })
//       .Scored([](Player& player, const Arena::Match& match) { player.Send(kScore, match.Score(0), match.Score(1)); })
//       .Ended([](Person& who, const Arena::Match& match) { --who.Get<Duels>().left; });
//   duel.Queue(player, {player.role_id});
//
// Its scene is a row of Config_scenelist with `fuben` and `cross`, so that CrossCmd::kGoHome leaves it like a dungeon. It is also in the
// lists AutoScene, NoSafeBtnScene and NoImmediateBtnScene of ReliveConfig, as the arena revives the roles. A match pauses while all its
// clients are offline. Players who come back after its end are at home.
#pragma once
#include "realm/people.h"
#include "realm/world.h"

class Arena {
 public:
  struct Fighter {
    int64_t id = 0;  // role id
    std::string name;
    int prof = 1, camp = 0;  // camps count from 0; -1: spectator
    int kills = 0, gathered = 0, points = 0;
    bool is_made_up = false, has_left = false;  // has_left: before the end
  };
  struct Match {
    enum State { Ready = 1, Fight, End } state = Ready;
    double left = 0;  // seconds left in this state
    std::vector<Fighter> fighters;
    const Fighter* Find(int64_t id) const;
    int Score(int camp) const;
    int Winner() const;  // its camp; -1: a draw
    struct Side {
      int camp = 0, mine = 0, other = 0;  // both scores
      int result = 0;                     // so far: 0 draw, 1 won, 2 lost
    };
    Side GetSide(int64_t id) const;  // as seen by this role; spectators see the first camp's
    // Whether it has some of these, and no fighter has more: match.IsBest(fighter, &Arena::Fighter::kills).
    bool IsBest(const Fighter& fighter, int Fighter::*count) const;
    // A feature's data about this match: match.Get<Prizes>().
    template <class T>
    T& Get() const {
      return memory->Get<T>();
    }
    std::shared_ptr<Memory> memory = std::make_shared<Memory>();
  };
  struct Rival {  // made-up
    std::string name;
    int prof = 0;  // 0: any
  };
  struct Config {
    int fuben_id = 0;
    int scene_id = 0;
    std::vector<Tile> camps;                            // where each camp arrives and revives
    int size = 1;                                       // fighters per camp
    double waits = 5, ready = 5, fight = 90, end = 30;  // seconds
    int kill_points = 10, gather_points = 0;            // for each kill, and for each thing gathered
    // Candidates for the free places of this player's match.
    std::function<std::vector<Rival>(Player& like)> rivals = {};
    double strength = 0.8;  // of made-up fighters, compared with the player; in duels see kRival
  };
  explicit Arena(Config config);
  Arena& Queued(std::function<void(Player&, bool waits)> call);
  // A new state begins, or the player enters the scene again after a lost link or a revival.
  Arena& Phase(std::function<void(Player&, const Match&)> call);
  Arena& Scored(std::function<void(Player&, const Match&)> call);
  // Called once per match, as soon as it is decided.
  Arena& Decided(std::function<void(Server& server, const Match&)> call);
  // For each player of the match, even if offline.
  Arena& Ended(std::function<void(Person&, const Match&)> call);

  void Queue(Player& player, const std::vector<int64_t>& party) const;  // for one camp; townsfolk, too
  void Cancel(Player& player) const;                                    // for its whole party
  // Starts a match with these roles at once.
  void Begin(Server& server, const std::vector<std::vector<int64_t>>& camps) const;
  bool Watch(Player& player, int64_t fighter) const;  // as a spectator; false: no such match
  static const Match* Of(Player& player);             // null: none
  static void AddPoints(Player& player, int points);  // for things that it has gathered
  // At once, or as soon as the role is online.
  static void Award(Person& who, const Value& awards);

 private:
  struct Kind;  // shared by copies of an arena
  struct Running;
  struct All;
  static const Answers answers_;
  static const WorldEvents news_;
  std::shared_ptr<Kind> kind_;
};
