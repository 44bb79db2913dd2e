// The coming of god equipment: which period of the god domain it is, and the dice board, on which the role walks from prize to prize.
#pragma once
#include "feature.h"

class GodEquipComingCC : public BaseProtocol {
  SINGLETON(GodEquipComingCC)
  static inline const Event<void(int value)> EventDice{"GodEquipComingCC.EventDice"};
  static inline const Event<> EventScore{"GodEquipComingCC.EventScore"};

  // --- the period of the god domain ---
  int GetActId() const { return actId; }  // 0: none that is known
  double GetLeftTime() const { return endTime - GetServerTime(); }
  std::string GetIcon() const;

  // --- the dice board: what the server knows, which the figure on the page walks after ---
  bool IsRichManOpen() const { return richManOpen; }
  double GetRichManLeftTime() const;
  static Value GetRichManCfg() { return Cfg("JewelPavilionConfig"); }
  static Value GetCfg() { return CombineRow(GetRichManCfg()["allActivity"])["actList"]; }
  Value GetPrizes() const;  // of the board that is played: {oneAwards, tenAwards}; nothing: none
  int GetLayer() const { return rmLayer; }
  int GetGrid() const { return rmGrid; }        // 0: before the first cell
  int64_t GetScore() const { return rmScore; }  // what throws are paid with
  bool IsLastLayer() const { return rmLayer == GetRichManCfg()["maxLayer"].Int(); }
  bool IsAtEnd() const { return IsLastLayer() && rmGrid == GetRichManCfg()["maxGird"].Int(); }
  int64_t GetAwardCount(int grid) const;  // of a cell's prize
  void UpdateAwardCount(std::vector<int> counts);
  void CheckBroad(int layer, int grid) const;  // the figure has come there, of which others may hear
  void SendDice() { SendProto(24); }

 protected:
  void RegisterAllProtocols() override;

 private:
  void OnBoard(MsgReader& in);
  void OnDice(MsgReader& in);
  void OnScore(MsgReader& in);
  void OnPeriod(MsgReader& in);
  void OnOpen(MsgReader& in);

  bool richManOpen = false;
  int richManActId = 0, rmLayer = 0, rmGrid = 0;
  int64_t rmScore = 0;
  double richManEndTime = 0;
  std::vector<int> countList;  // by cell
  int actId = 0;
  double endTime = 0;
};

// What the board says and asks in another system.
class RichManCC : public BaseProtocol {
  SINGLETON(RichManCC)
  void SendBroad(int layer, int grid) { SendProto(73, UChar(layer), UChar(grid)); }
  void SendGetAwardCount() { SendProto(74); }

 protected:
  void RegisterAllProtocols() override;
};
