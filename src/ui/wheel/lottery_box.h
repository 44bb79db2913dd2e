// A lottery (lottery.h) on the nodes of a page or a window. Its layout has
//
//   phCell               a cell, with phItem and imgDone; without imgDone it is hidden once its prize is won
//   grpArrow             an arrow that turns, with the cells around it, unless there are places phPos1 and so on for them
//   grpLamp              the same without an arrow: a light runs over the cells
//   btnDraw              draws; where there is one, so does a touch on the arrow
//   btnGo checkSkip richDesc phLog with phLogCell    optional
//
//   box = New<LotteryBox>(this, Lottery::OfView("Turntable"));   // in LoadCallBack
//   box->Show();                                                 // in FlushPanel
//   if (box) box->Close();                                       // in CloseCallBack
#pragma once
#include "ui/item/item_cell.h"
#include "ui/list/list_view.h"
#include "ui/wheel/lottery.h"
#include "ui/wheel/wheel.h"
#include "ui/window/sub_act_view.h"

class LotteryBox : public Object {
 public:
  LotteryBox(Panel* panel, Lottery* lottery) : panel_(panel), lottery_(lottery) {}
  void Init() override;
  void Delete() override;
  void Show();
  void Close();  // finishes all results at once

 private:
  struct Cell : BaseRender {
    void CreateChildCallBack() override { item = CreateItemCell("phItem"); }
    void OnFlush() override;
    bool CanSelect() const override { return false; }
    Own<ItemCell> item;
  };
  void MakeCells();
  void MakePointer();
  void BindButtons();
  void Run(int cell, const Value& data);
  void OnStopped();
  void Fly(int cell) const;

  Panel* panel_;
  Weak<Lottery> lottery_;
  bool is_open_ = false;
  int runs_to_ = 0;
  std::vector<Own<Cell>> cells_;
  Own<Wheel> wheel_;
  Own<HorseLamp> lamp_;
  Own<ListView> log_;
};

// A page with only a lottery, which it finds by its own record. It has a layout for ActWindow.
class LotteryPage : public SubActView {
 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  double GetFlushDelay() const override { return 0; }  // so that no press pays a price before it is shown
  void FlushPanel() override { box->Show(); }
  void CloseCallBack() override;
  double GetLastTime() const override { return lottery->GetLeftTime(); }
  std::string FormatTime(const std::string& time) const override;

  Lottery* lottery = nullptr;
  Own<LotteryBox> box;
};
