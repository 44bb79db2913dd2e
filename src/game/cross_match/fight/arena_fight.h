// A fight in an arena on the client: its phase with the time left, both scores and the result. The handler of the arena updates it, and the
// panels in arena_panels.h show it:
//
//   fight = New<ArenaFight>(ArenaFight::Config{.scene_id = [] { return int(Cfg("Cross1V1BattleCfg")["nSceneId"].Int()); },
//                                              .strip = "CrossMatch1V1Opt2",
//                                              .side = "CrossMatch1V1Opt1",
//                                              .result = "CrossMatch1V1Result",
//                                              .rules = [] { return Cfg("Cross1V1BattleCfg"); },
//                                              .ask_details = Tie(ON(SendQuery1v1Fight))});
//   RegisterProtocol(DuelCmd::kReady, [this](int seconds) { fight->Ready(seconds); });
//   static const FubenPanel none{[](int id) { return id == FubenID::CROSS_MATCH_1V1; }, ""};  // no default panel
//
// The panels open when the role is in the arena and a phase is running, and close with the scene.
#pragma once
#include "core/listed.h"
#include "ui/feature.h"

enum class SceneType;
enum class Match1V1State { Ready = 1, Fight, End };  // phases of a fight in any arena

class ArenaFight : public Listed<ArenaFight, Feature> {
 public:
  struct Config {
    std::function<int()> scene_id;           // the arena
    std::string strip, side;                 // panels; "": none
    std::string result;                      // window with the fighters; "": the feature has its own
    std::string lost = "";                   // window after a defeat; "": the same
    std::string digits = "";                 // images for the strip's countdown; "": the default ones
    std::function<Value()> rules = nullptr;  // with killAddPoint and GrathPoint
    Fn<void()> ask_details = nullptr;        // requests the state of a running fight, for ShowDetails
    bool counts_end = true;                  // the strip also counts down after the fight
    bool waits_there = false;                // panels show before the first phase, for the exit
  };
  explicit ArenaFight(Config config) : config_(std::move(config)) {}
  void Init() override;

  // --- messages from the server ---
  void Ready(double seconds);  // begins a new fight with scores of 0
  void Fight(double seconds);
  void SetScore(int64_t mine, int64_t other);
  // result: 0 draw, 1 victory, others defeat. After these seconds the role is sent home.
  void End(int result, const Value& rows = {}, double seconds = 30);
  void ShowDetails(const Value& rows);  // of the running fight
  void ShowResult();                    // of the finished fight

  // --- data for the panels ---
  Match1V1State GetState() const { return state_; }
  double GetLeft() const;  // seconds left of the phase; negative after its end
  double GetLength() const { return seconds_; }
  int64_t GetMine() const { return mine_; }
  int64_t GetOther() const { return other_; }
  int GetResult() const { return result_; }
  const Value& GetRows() const { return rows_; }  // nil until the fight has ended
  bool IsThere() const;                           // the role is in the arena
  const Config& GetConfig() const { return config_; }
  bool IsIn(const std::string& view) const;

 private:
  void Begin(Match1V1State state, double seconds);
  void OpenPanels();
  void OnScene(int scene_id);

  const Config config_;
  Match1V1State state_ = Match1V1State::Ready;
  bool runs_ = false;               // a phase is running, and the role hasn't left
  bool was_there_ = false;          // the role has been in the arena
  bool has_shown_ = false;          // the result was shown
  double seconds_ = 0, began_ = 0;  // length of the phase; its start in game time
  int64_t mine_ = 0, other_ = 0;
  int result_ = 0, home_timer_ = 0;
  Value rows_;
};
