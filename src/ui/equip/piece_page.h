// A page for one line of PieceLines, with its pieces, and the attributes of its stages. A handler's own page adds more:
//
//   class ZFBasePage : public PiecePage {
//    public:
//     ZFBasePage() : PiecePage(ZhenFaCC::Instance) {}
//     ...
//   };
//
// Besides the places of a LinePage, its layout has labTitle and labRequire. It may have phAttr with phAttrCell for the line's stages,
// checkShow to show the line on the role, and btnResolve.
#pragma once
#include "ui/equip/equip_view.h"
#include "ui/equip/piece_lines.h"
#include "ui/list/list_view.h"
#include "ui/window/sub_tab_view.h"

class PiecePage : public LinePage {
 protected:
  explicit PiecePage(PieceLines* lines) : lines_(lines) {}
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  virtual size_t CountStages() const;  // listed in phAttr at least; default: as many as fit
  bool HasSkill() const {
    return lines_->GetSuitStage(view_def->index) >= lines_->GetSkillStart(view_def->index);
  }

 private:
  void OnCheck();

  PieceLines* lines_;
  Own<ListView> stages_;
};
