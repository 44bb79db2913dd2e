// One fight in an arena, as the player sees it: its phase and the time that is left of it, both scores, and how it ended. The handler
// of each arena feeds one, and its panels read nothing else (arena_panels.h):
//
//   fight = New<ArenaFight>(ArenaFight::Config{.scene_id = [] { return int(Cfg("Cross1V1BattleCfg")["nSceneId"].Int()); },
//                                              .strip = "CrossMatch1V1Opt2",
//                                              .side = "CrossMatch1V1Opt1",
//                                              .result = "CrossMatch1V1Result",
//                                              .rules = [] { return Cfg("Cross1V1BattleCfg"); },
//                                              .ask_details = Tie(ON(SendQuery1v1Fight))});
//   RegisterProtocol(DuelCmd::kReady, [this](int seconds) { fight->Ready(seconds); });
//   static const FubenPanel none{[](int id) { return id == FubenID::CROSS_MATCH_1V1; }, ""};  // else the plain one opens, too
//
// Its panels open when the role is in the arena and a phase runs, whichever comes last, and close with the scene.
#pragma once
#include "core/listed.h"
#include "ui/feature.h"

enum class SceneType;
enum class Match1V1State { Ready = 1, Fight, End };  // of a fight in any arena

class ArenaFight : public Listed<ArenaFight, Feature> {
 public:
  struct Config {
    std::function<int()> scene_id;           // where it is fought
    std::string strip, side;                 // its panels; "": none
    std::string result;                      // the window of its rows; "": the feature has one of its own
    std::string lost = "";                   // the one for whoever has lost, where that is another
    std::string digits = "";                 // what the strip counts with; "": the usual ones
    std::function<Value()> rules = nullptr;  // with killAddPoint and GrathPoint
    Fn<void()> ask_details = nullptr;        // how the running fight stands; ShowDetails answers
    bool counts_end = true;                  // the strip counts until the role goes home
    bool waits_there = false;                // its panels show before anything has begun, for the way out
  };
  explicit ArenaFight(Config config) : config_(std::move(config)) {}
  void Init() override;

  // --- what the server says ---
  void Ready(double seconds);  // another fight: both scores are 0
  void Fight(double seconds);
  void SetScore(int64_t mine, int64_t other);
  // 0 a draw, 1 the player's side has won, any other: it has lost. Then the role goes home, if it is still there.
  void End(int result, const Value& rows = {}, double seconds = 30);
  void ShowDetails(const Value& rows);  // so far
  void ShowResult();                    // again, once it has ended

  // --- what panels show ---
  Match1V1State GetState() const { return state_; }
  double GetLeft() const;  // seconds of the phase; below 0 once it has run out
  double GetLength() const { return seconds_; }
  int64_t GetMine() const { return mine_; }
  int64_t GetOther() const { return other_; }
  int GetResult() const { return result_; }
  const Value& GetRows() const { return rows_; }  // none until it has ended
  bool IsThere() const;                           // the role stands in the arena
  const Config& GetConfig() const { return config_; }
  bool IsIn(const std::string& view) const;

 private:
  void Begin(Match1V1State state, double seconds);
  void OpenPanels();
  void OnScene(int scene_id);

  const Config config_;
  Match1V1State state_ = Match1V1State::Ready;
  bool runs_ = false;               // a phase does, of a fight that the role hasn't left
  bool was_there_ = false;          // and that it has reached
  bool has_shown_ = false;          // how it ended
  double seconds_ = 0, began_ = 0;  // by the game's clock
  int64_t mine_ = 0, other_ = 0;
  int result_ = 0, home_timer_ = 0;
  Value rows_;
};
