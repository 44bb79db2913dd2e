// The chooser of a slot: what fits there, the best first. Its line finds it by EquipLine::Config::choose, so most are one
// line of code:
//
//   VIEW("ZhenFaChoose", ChooseEquipView);
//
// Choosers of other things say what they list and what a press sends.
#pragma once
#include "ui/equip/equip_line.h"
#include "ui/equip/piece_rows.h"
#include "ui/grid/grid_scroll.h"
#include "ui/window/list_window.h"

class ChooseEquipView : public ListWindow {
 public:
  void Init() override;

 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int index) override;
  void CloseCallBack() override;

  virtual std::vector<ItemPtr> GetList(const Value& param) const;
  virtual void DoSend(const ItemPtr& item);
  virtual RenderClass GetRender() const;
  virtual void ShowList(const std::vector<ItemPtr>& items);
  void SetTitle(const std::string& words);  // where the name of its record isn't enough

  EquipLine* line = nullptr;  // none: the chooser of something else
  Value param;                // of whoever opened it: the line's slot, the piece that is chosen

 private:
  static constexpr int kColumns = 6;
  void ShowNow();
  void OnClickCell(const Value& item);
  Own<GridScroll> grid_;
  std::vector<ItemPtr> shown_;
};

// The same in rows, which say what a piece gives, or why it can't be worn yet; each has a button.
class EquipListView : public ChooseEquipView {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 8}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowList(const std::vector<ItemPtr>& items) override;
  virtual std::vector<PieceRow> GetRows(const std::vector<ItemPtr>& items);
  virtual std::string GetDesc(const ItemPtr& item) const;

 private:
  Own<PieceRows> rows_;
};
