// Matches at the local server: players of several camps in one dungeon, who see and strike each other. Nobody waits long for others:
// made-up fighters take the free places and fight by themselves. The arena brings everybody there and home, sets mode and camp for
// that time, and lets the fallen stand up in their camp. A feature says where, and tells its clients:
//
//   const Arena duel = Arena({.fuben_id = 12, .scene_id = 902, .camps = {{22, 30}, {30, 30}}})
//       .Queued([](Player& player, bool waits) { player.Send(kWaits, waits); })
//       .Phase([](Player& player, const Arena::Match& match) { player.Send(kFight, std::ceil(match.left)); })
//       .Scored([](Player& player, const Arena::Match& match) { player.Send(kScore, match.Score(0), match.Score(1)); })
//       .Ended([](Person& who, const Arena::Match& match) { --who.Get<Duels>().left; });
//   duel.Queue(player, {player.role_id});
//
// Its scene is a row of Config_scenelist with `fuben` and `cross`, so CrossCmd::kGoHome leads home as the way out of a dungeon does,
// and stands in ReliveConfig: there everybody stands up by themselves. A match whose clients are all away stands still until one
// comes back. Whoever comes back too late stands at home.
#pragma once
#include "realm/people.h"
#include "realm/world.h"

class Arena {
 public:
  struct Fighter {
    int64_t id = 0;  // of the role
    std::string name;
    int prof = 1, camp = 0;  // camps count from 0; -1: it watches
    int kills = 0, gathered = 0, points = 0;
    bool is_made_up = false, has_left = false;  // who leaves before the end is a deserter
  };
  struct Match {
    enum State { Ready = 1, Fight, End } state = Ready;
    double left = 0;  // seconds, of this state
    std::vector<Fighter> fighters;
    const Fighter* Find(int64_t id) const;
    int Score(int camp) const;
    int Winner() const;  // its camp; -1: nobody
    struct Side {
      int camp = 0, mine = 0, other = 0;  // both scores
      int result = 0;                     // so far: 0 a draw, 1 it wins, 2 it loses
    };
    Side GetSide(int64_t id) const;  // as this role sees it; who watches stands by the first camp
    // Nobody has more of these: match.IsBest(fighter, &Arena::Fighter::kills).
    bool IsBest(const Fighter& fighter, int Fighter::*count) const;
    // What a feature keeps of it, such as what it has won for whom: match.Get<Prizes>().
    template <class T>
    T& Get() const {
      return memory->Get<T>();
    }
    std::shared_ptr<Memory> memory = std::make_shared<Memory>();
  };
  struct Rival {  // a made-up one
    std::string name;
    int prof = 0;  // 0: any
  };
  struct Config {
    int fuben_id = 0;
    int scene_id = 0;
    std::vector<Tile> camps;                            // where each stands up
    int size = 1;                                       // fighters of a camp
    double waits = 5, ready = 5, fight = 90, end = 30;  // seconds
    int kill_points = 10, gather_points = 0;            // for each thing
    std::function<std::vector<Rival>(Player& like)> rivals =
        {};                 // who may take free places beside this player
    double strength = 0.8;  // theirs, beside that of the player
  };
  explicit Arena(Config config);
  Arena& Queued(std::function<void(Player&, bool waits)> call);
  // A state begins, or the player sees the scene anew: after a lost link, or as it stands up.
  Arena& Phase(std::function<void(Player&, const Match&)> call);
  Arena& Scored(std::function<void(Player&, const Match&)> call);
  // Once, whoever is still there to hear of it.
  Arena& Decided(std::function<void(Player& anyone, const Match&)> call);
  Arena& Ended(
      std::function<void(Person&, const Match&)> call);  // for each client's role, also when it is away

  void Queue(Player& player, const std::vector<int64_t>& party) const;  // into one camp; townsfolk, too
  void Cancel(Player& player) const;                                    // the whole party
  void Begin(Player& player,
             const std::vector<std::vector<int64_t>>& camps) const;  // at once, with these roles
  bool Watch(Player& player, int64_t fighter) const;  // nobody strikes it there; false: no such match
  bool IsQueued(Player& player) const;
  static const Match* Of(Player& player);             // none: it is in no match
  static void AddPoints(Player& player, int points);  // for what it has gathered
  // What it has won, at once, or as soon as it is there again.
  static void Award(Person& who, const Value& awards);

 private:
  struct Kind;  // copies of an arena are the same one
  struct Running;
  struct All;
  static const Answers answers_;
  static const WorldNews news_;
  std::shared_ptr<Kind> kind_;
};
