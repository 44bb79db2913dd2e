// The dice board: the role walks from prize to prize, over so many cells in each layer.
#pragma once
#include "feature.h"
#include "game/god_equip_coming/rich_man/commands.h"

class RichManCC : public BaseProtocol {
  SINGLETON(RichManCC)
  void Init() override;
  static inline const Event<void(int value)> EventDice{"RichManCC.EventDice"};

  bool IsRichManOpen() const { return richManOpen; }
  double GetRichManLeftTime() const;
  static Value GetRichManCfg() { return Cfg("JewelPavilionConfig"); }
  static Value GetCfg() { return CombineRow(GetRichManCfg()["allActivity"])["actList"]; }
  // Of the board that is played, by cell; the last layer has its own. Nothing: there is no board.
  Value GetPrizes(bool of_last_layer) const;
  int64_t GetAwardCount(int grid) const;

  // Where the server has the role. The figure on the page walks there.
  int GetLayer() const { return rmLayer; }
  int GetGrid() const { return rmGrid; }  // 0: before the first cell
  bool IsLastLayer() const { return rmLayer == GetRichManCfg()["maxLayer"].Int(); }
  bool IsAtEnd() const { return IsLastLayer() && rmGrid == GetRichManCfg()["maxGird"].Int(); }

  int64_t GetScore() const { return rmScore; }  // a throw costs one
  void SendDice() { SendProto(RichManCmd::kThrow); }
  void CheckBroad(int layer, int grid) const;  // the figure has come there, of which others may hear

 private:
  void RegisterAllProtocols() override;
  void OnBoard(int board, int64_t left, int layer, int grid, int64_t points);
  void OnDice(int value, int64_t points);
  void OnChange();

  bool richManOpen = false;
  int richManActId = 0, rmLayer = 0, rmGrid = 0;
  int64_t rmScore = 0;
  double richManEndTime = 0;
  List<int> countList;  // of prizes, by cell
};
