// Covered cells that the player opens one after the other: boxes, eggs, balloons, cards. The server decides what is in them. The handler
// describes them once:
//
//   eggs = New<CoveredCells>(CoveredCells::Config{
//       .count = 10,
//       .pool = [] { return GetDayCfg()["awards"]; },       // possible prizes
//       .found = [this](int egg) { return found_[egg]; },   // its row in the pool; 0: covered
//       .tries = [this] { return left_; },                  // or a `cost`
//       .open = [this](int egg) { SendProto(kOpenEgg, egg); },
//       .views = {"OpenServer#GoldenEgg"}, .remind = "OpenServerGoldenEgg"});
//   ...
//   eggs->OnChange();  // after each message
//
// VIEW("OpenServer#GoldenEgg", CoveredCellsPage) shows them. A page with its own layout sets config_tab in InitSkin, see CoveredCellsPage.
#pragma once
#include "core/listed.h"
#include "net/game_net.h"
#include "ui/item/item_cell.h"
#include "ui/list/list_view.h"
#include "ui/notice/alert.h"
#include "ui/reward/page_model.h"
#include "ui/window/sub_act_view.h"

class CoveredCells : public Listed<CoveredCells, PageModel> {
 public:
  struct Config {
    int count = 10;
    std::function<Value()> pool;
    std::function<int(int cell)> found;
    // A cell that is open, though the player didn't win it: it has a mark, and isn't animated.
    std::function<bool(int cell)> gone;
    std::function<int()> tries;             // left for the player; or set `cost`
    std::function<Value()> cost;            // price of the next one, as for Cost; nil: none is left to open
    std::function<std::string()> lack;      // notice if that is missing; default: the usual
    std::function<void()> get;              // or leads to where the player gets more
    std::function<std::string()> question;  // asked before one is opened
    bool names_price = false;     // the question has the price, so it is also asked if the role can't pay
    std::optional<int> dont_tip;  // kind of the question, such as Alert::ChildrenHoodle
    std::function<void(int cell)> open;

    std::function<Value()> shown;         // what the page lists: rows of the pool or prizes; default: all
    std::function<std::string()> desc;    // the rules
    std::function<std::string()> counts;  // text with the tries left
    std::function<double()> ends;         // seconds left; else until midnight
    int effect = 154;                     // of a cell that opens; 0: it turns over

    std::vector<std::string> views;
    Name remind, cond;          // a red dot
    std::function<bool()> dot;  // default: while one can be opened
  };
  explicit CoveredCells(Config config)
      : Listed(Pages{config.views, config.remind, config.cond, config.ends}), config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }

  Value GetPrize(int row) const;           // {type, id, count}, for this role
  Value GetFound(int cell) const;          // the same; nil: it is covered
  bool IsFound(int row) const;             // in any of the cells
  bool IsFound(const Value& prize) const;  // one of its type and id
  int CountOpened() const;
  bool CanOpen() const;
  bool WantsDot() const override { return config_.dot ? config_.dot() : CanOpen(); }

  void Open(int cell);  // or tells the player why not
  void OnChange() override;

 private:
  bool CanPay() const;
  void Refuse() const;
  void Send(int cell);

  Config config_;
  GameNet::Request due_;
  Own<Alert> alert_;
};

// Its data is {prize, found}, its layout has phItem and imgDone.
struct FoundPrizeCell : BaseRender {
  void CreateChildCallBack() override;
  void OnFlush() override;
  bool CanSelect() const override { return false; }
  Own<ItemCell> item;
};

// Its layout has phList or phPos1 and so on, with phCell for a cell: imgCover, phItem, and imgDone for `gone`. It may have phPool with
// phPoolCell (phItem, imgDone), richCount and richDesc.
class CoveredCellsPage : public SubActView {
 protected:
  void InitSkin() override { config_tab = {{"lottery_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override;
  double GetFlushDelay() const override { return 0; }  // so that no press pays a price before it is shown
  void FlushPanel() override;
  void CloseCallBack() override { is_known_ = false; }
  double GetLastTime() const override { return covered->GetLeftTime(); }
  std::string FormatTime(const std::string& time) const override;

  CoveredCells* covered = nullptr;

 private:
  struct Cell;
  void MakeCells();

  std::vector<Own<BaseRender>> cells_;
  Own<ListView> grid_, pool_;
  bool is_known_ = false;  // cells that open later are animated
};
