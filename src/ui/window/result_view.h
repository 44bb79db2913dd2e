// The result of a dungeon or a match: awards, and one or two buttons. Most features need no class for it:
//
//   CommonWinView1::Show({.awards = awards, .btn2 = {"下一层", ON(NextLayer)}, .timeDown = 5});
//   CommonFailView1::Show({.ways = Value::List({2, "Wing"})});
//
// A window with a record of its own derives from VictoryView, and fills its lists: awardList at phList, awardGrid at phGrid.
#pragma once
#include "ui/base_view.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_list_view.h"
#include "ui/window/habits.h"

struct ResultBtn {
  std::string text;           // of the button
  Fn<void()> call = nullptr;  // called on a press, before the window closes
  std::string label = "";     // rich text below it, such as a price
};

class VictoryView : public BaseView {
 public:
  void Init() override;

 protected:
  virtual std::vector<ResultBtn> GetBtnListData() { return {}; }  // two at most
  virtual void OnClickBtn(const ResultBtn& button);
  void CreateBtnList();                            // updates the buttons from GetBtnListData
  void SetAutoClose(int seconds, int button = 1);  // presses the first or second button after so many seconds

  Own<ItemListView> awardList;
  Own<GridScroll> awardGrid;

  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;
  void SetVisible(bool visible) override;

 private:
  void Press(int button);
  void OnSecond();

  std::vector<ResultBtn> buttons_;
  int auto_button_ = 0, seconds_ = 0, left_ = 0, timer_ = 0;
};

// The default button: leaves the dungeon.
ResultBtn LeaveDungeon();

class CommonWinView1 : public ClosesWithScene<VictoryView> {
 public:
  struct Param {
    Value awards;
    ResultBtn btn1 = LeaveDungeon(), btn2 = {};  // btn2 is hidden without a text
    std::optional<int> timeDown = {};            // seconds until btn2 is pressed by itself
    std::string richDesc2 = "";
  };
  static void Show(Param param);

 protected:
  void FlushPanel() override;
  void CloseCallBack() override;
  std::vector<ResultBtn> GetBtnListData() override;

 private:
  Param param_;
};

// Stays after the dungeon has ended, so that the player can read how to grow stronger.
class CommonFailView1 : public VictoryView {
 public:
  struct Param {
    Value ways = {};  // to grow stronger: windows, or rows of CLIENT_ITEM_WAYS_TYPE
    ResultBtn btn1 = LeaveDungeon();
  };
  static void Show(Param param);

 protected:
  void InitSkin() override { config_tab = {{"result_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  std::vector<ResultBtn> GetBtnListData() override { return {param_.btn1}; }

 private:
  Param param_;
  Own<ListView> ways_;
};
