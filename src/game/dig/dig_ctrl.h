// Digging at corpses: the role goes there, pays for each dig, and goes on until nothing is left or it can't pay.
// The player orders it on the board over the corpse (scene/map/monster_boards.h), and pays no more than the question has named; or he has
// auto-battle do it by the settings.
#pragma once
#include "engine/map/path_finder.h"
#include "feature.h"
#include "game/dig/api.h"
#include "game/dig/types.h"

class Monster;

class DigCtrl : public BaseController {
  SINGLETON(DigCtrl)
  void Init() override;
  void Update(double now, double elapsed);

  static bool IsDigScene(int scene_id);
  static void CanOpenOpt(int scene_id);

  void Ask(int64_t corpse, const Value& cfg);
  void GoAndDig(int64_t corpse, const Value& cfg);  // nil `cfg`: ordered by auto-battle
  bool DigNext();
  void DoDigResult(int code);

  static bool CheckCanDigAny();  // the bag has room for the finds
  bool CheckCanDigMonster(const Monster& corpse) const;
  bool CheckCanDigMonsterClick(const Value& cfg);

  int64_t GetOffered() const { return offered_; }
  bool IsInProgress() const;

 private:
  enum Result { Refused = 0, Dug = 2 };  // after other values the role digs on, too
  static DigPrice GetPrice(const Value& cfg, int64_t digs = 1);
  static int64_t CountLeft(int64_t corpse, const Value& cfg);
  Alert* GetQuestion() const;  // null: not open
  void OnArrive();
  bool IsAgreed() const;  // the player's question has named the price of the next dig
  void SendDig();
  bool IsDigging() const;  // the role is at the corpse, and waits for an answer or for the next dig
  void DigOn();
  void Finish(bool is_gone);
  static void SayTooLate();
  void ResetMain();

  struct Corpse {
    double until = 0;      // by the game's clock: the role stays near the corpse
    bool is_done = false;  // dug up or given up
    int auto_digs = 0;
  };
  std::map<int64_t, Corpse> corpses_;
  int64_t offered_ = 0;  // the corpse near which the role stays; 0: none

  int64_t digBoss_ = 0;  // the corpse at which the role digs
  Value digCfg_;         // nil: for auto-battle
  Tile dig_pos_;         // where the role stands while it digs
  // The digs that the player has agreed to, and the diamonds for them.
  int64_t digs_left_ = 0, most_diamonds_ = 0;
  double dig_next_time_ = 0;
  int digTimer_ = 0;
  GameNet::Request request_;
  double waits_until_ = 0;  // for the answer; 0: none is due
  double late_until_ = 0;   // until then an answer is for the previous corpse, and is ignored
  int64_t asked_ = 0;       // the corpse that the question is about
  Own<Alert> alert_, chargeAlert_;
};
