// The chooser of a slot: pieces in the bag that fit there, the best first. EquipLine::Config::choose names it, so most are one line of
// code:
//
//   VIEW("ZhenFaChoose", ChooseEquipView);
//
// Choosers for other things override GetList and DoSend.
#pragma once
#include "ui/equip/equip_line.h"
#include "ui/equip/piece_rows.h"
#include "ui/grid/grid_scroll.h"
#include "ui/window/habits.h"
#include "ui/window/list_window.h"

class ChooseEquipView : public OpensWithSound<ListWindow> {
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

  EquipLine* line = nullptr;  // null: the list isn't about a line of equipment
  Value param;                // from the caller: {slot, page}, or `chosen`, the selected item

 private:
  static constexpr int kColumns = 6;
  void ShowNow();
  void OnClickCell(const Value& item);
  Own<GridScroll> grid_;
  std::vector<ItemPtr> shown_;
};

// The same in rows with a button, and with the piece's attributes, or the reason why it can't be worn yet.
class EquipListView : public ChooseEquipView {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 8}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowList(const std::vector<ItemPtr>& items) override;
  virtual std::vector<PieceRow> GetRows(const std::vector<ItemPtr>& items);
  virtual std::string GetDesc(const ItemPtr& item) const;
  std::vector<ItemPtr> GetUsableFirst(const Value& param) const;  // for GetList

 private:
  Own<PieceRows> rows_;
};
