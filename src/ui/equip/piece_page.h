// The pages of PieceLines. Each line has one that shows its pieces, and what all of them give; a handler's own page adds what only
// its lines have:
//
//   class ZFBasePage : public PiecePage {
//    public:
//     ZFBasePage() : PiecePage(ZhenFaCC::Instance) {}
//     ...
//   };
//
// Beside the places of a LinePage: labTitle, labRequire, phAttr with phAttrCell for the line's stages, checkShow to have the role
// show it, btnResolve.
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
  bool HasSkill() const {
    return lines_->GetSuitStage(view_def->index) >= lines_->GetSkillStart(view_def->index);
  }

 private:
  void OnCheck();

  PieceLines* lines_;
  Own<ListView> stages_;
};
