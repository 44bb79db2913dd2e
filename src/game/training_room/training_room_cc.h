// The training tower: the role's highest layer, its earnings over time, and the ranking.
#pragma once
#include "game/feature.h"
#include "game/training_room/api.h"
#include "game/training_room/commands.h"
#include "game/training_room/types.h"

// The client's copy of what the server last said about the tower. The Send methods change no
// field; the handlers set in RegisterAllProtocols do that when an answer arrives.
class TrainingRoomCC : public BaseProtocol {
  SINGLETON(TrainingRoomCC)
  static constexpr int LayerRang = TrainingRoom::kMilestone;
  static constexpr int Layer5Count = 6;  // milestones shown at once
  // Earned experience from which the button and the reminder call for collecting it.
  static constexpr int64_t ExpRemind = 10000000;
  static inline const Event<> EventUpdateProfit{"TrainingRoomCC.EventUpdateProfit"},
      EventUpdateLayer{"TrainingRoomCC.EventUpdateLayer"}, EventRank{"TrainingRoomCC.EventRank"};

  int curLayer = 0;      // the highest that was cleared
  int curGetLayer5 = 0;  // the last one whose own award was taken
  int myRank = 0;        // 0: not ranked
  Value rankList;        // {name, layer} each

  void Init() override;
  static Value GetCfg() { return TrainingRoom::GetCfg(); }
  static Value GetLayerCfg(int layer) { return TrainingRoom::GetLayer(layer); }
  static bool IsTrainingRoomFB(int fuben_id);
  // With 10 claimed and 23 cleared, 13 >= 5 allows a claim; after 15 and 20 are taken, 3 is left
  // and the hint ends.
  bool CheckCanGet5Award() const { return curLayer - curGetLayer5 >= LayerRang; }
  static int GetNext5Start(int layer);
  struct Profit {
    // A kind that is absent from the list stays 0.
    int64_t copper = 0, exp = 0;
  };
  Profit GetCurProfitCount() const;
  bool CheckExpRemind() const { return GetCurProfitCount().exp >= ExpRemind; }
  static std::string FormatProfitStr(int layer);
  static std::string FormatPrivilegeStr();
  static bool HasWingsFor(const Value& layer);

  // Names no layer, so callers can't pick one.
  void SendChallenge() { SendProto(TrainingCmd::kFight); }
  void SendGetProfit() { SendProto(TrainingCmd::kTakeEarned); }
  void SendGetAward(int layer) { SendProto(TrainingCmd::kClaim, layer); }
  void SendQueryRank() { SendProto(TrainingCmd::kAskRanks); }
  void SendQueryProfit() { SendProto(TrainingCmd::kAskEarned); }

 private:
  void RegisterAllProtocols() override;
  void OnProfit(const List<TrainingCmd::Earned>& earned);
  void OnRank(int mine, const List<TrainingCmd::Ranked>& first);
  void OnLayer();
  void OnResult(bool has_won, int layer);
  void GoOn();

  // Nil until the first answer, which OnProfit relies on; later answers replace the whole table.
  Value curProfitList_;
  // 0 while no query timer runs; OnLayer starts one only then.
  int profitTimer_ = 0;
  Own<Alert> questAlert_;
};
