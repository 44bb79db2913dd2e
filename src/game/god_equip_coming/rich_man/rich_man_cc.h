// The dice board: layers of cells with prizes, over which the role moves by the die.
#pragma once
#include "feature.h"
#include "game/god_equip_coming/rich_man/commands.h"

class RichManCC : public BaseProtocol {
  SINGLETON(RichManCC)
  void Init() override;
  static inline const Event<void(int value)> EventDice{"RichManCC.EventDice"};

  bool IsRichManOpen() const { return richManOpen_; }
  double GetRichManLeftTime() const;
  static Value GetRichManCfg() { return Cfg("JewelPavilionConfig"); }
  static Value GetCfg() { return CombineRow(GetRichManCfg()["allActivity"])["actList"]; }
  // Prizes of the current board by cell; the last layer has its own. Nil: there is no board.
  Value GetPrizes(bool of_last_layer) const;
  int64_t GetAwardCount(int grid) const;

  // Where the server has the role. The figure on the page walks there.
  int GetLayer() const { return rmLayer_; }
  int GetGrid() const { return rmGrid_; }  // 0: before the first cell
  bool IsLastLayer() const { return rmLayer_ == GetRichManCfg()["maxLayer"].Int(); }
  bool IsAtEnd() const { return IsLastLayer() && rmGrid_ == GetRichManCfg()["maxGird"].Int(); }

  int64_t GetScore() const { return rmScore_; }  // a throw costs one
  void SendDice() { SendProto(RichManCmd::kThrow); }
  void CheckBroad(int layer, int grid) const;  // the figure has reached a cell that may be announced

 private:
  void RegisterAllProtocols() override;
  void OnBoard(int board, int64_t left, int layer, int grid, int64_t points);
  void OnDice(int value, int64_t points);
  void OnChange();

  bool richManOpen_ = false;
  int richManActId_ = 0, rmLayer_ = 0, rmGrid_ = 0;
  int64_t rmScore_ = 0;
  double richManEndTime_ = 0;
  List<int> countList_;  // of prizes, by cell
};
