// What a set of a line gives: the stage that it has reached and the next one, each with the pieces that count, and its
// attributes or its skill. The line finds it by EquipLine::Config::suit, so most are one line of code:
//
//   VIEW("ZhenFaSkill", CommonSuitView);
//
// The parameter `type` says which of the line's suits, from 1; else all show.
#pragma once
#include "ui/equip/equip_line.h"
#include "ui/list/list_view.h"
#include "ui/window/list_window.h"

// phCell: richTotal, its pieces in phPieces, and richAttr, or phSkill labSkillName richSkill.
struct SuitCell : BaseRender {
  static Value Row(SuitRow row);  // its data
  void OnFlush() override;
  bool CanSelect() const override { return false; }

 private:
  void ShowPieces(const std::vector<SuitRow::Member>& members);
  Node icon_, pieces_;
};

class CommonSuitView : public ListWindow {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override { list_ = nullptr, cell_ = ""; }
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;

  // For what is no line of equipment.
  virtual std::vector<SuitRow> GetList(const Value& param) const;

  Value param;

 private:
  Own<ListView> list_;
  std::string cell_;
};

// Of suits that give attributes beside their skill: both are told.
class FullSuitView : public CommonSuitView {
 protected:
  std::vector<SuitRow> GetList(const Value& param) const override;
};
