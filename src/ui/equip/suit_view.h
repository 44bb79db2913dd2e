// The suits of a line: the stage reached and the next one, each with its pieces, and its attributes or its skill. EquipLine::Config::suit
// names it, so most are one line of code:
//
//   VIEW("ZhenFaSkill", CommonSuitView);
//
// The parameter `type` selects one of the line's suits, from 1; default: all.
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

  // For suits without a line of equipment.
  virtual std::vector<SuitRow> GetList(const Value& param) const;

  Value param;

 private:
  Own<ListView> list_;
  std::string cell_;
};

// For suits with attributes and a skill: shows both.
class FullSuitView : public CommonSuitView {
 protected:
  std::vector<SuitRow> GetList(const Value& param) const override;
};
