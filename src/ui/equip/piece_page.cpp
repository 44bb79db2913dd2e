/*
 * Shows one line of PieceLines, whose number is the index of the page's view_def. FlushPanel draws
 * title, skill, tick and stages from the handler's current state, while OnCheck only sends a
 * request or explains why it can't.
 */
#include "ui/equip/piece_page.h"

#include "core/global_func.h"
#include "core/language.h"
#include "core/process.h"
#include "engine/widgets/check_box.h"
#include "ui/equip/suit_view.h"
#include "ui/notice/alert.h"

void PiecePage::LoadCallBack(int index, int loaded_times) {
  LinePage::LoadCallBack(index, loaded_times);
  if (HasPh("phAttr") && HasPh("phAttrCell"))
    stages_ = CreateListView("phAttr", "phAttrCell", ClassOf<SuitCell>());
  if (Has("checkShow")) Click("checkShow", ON(OnCheck));
  if (Has("btnResolve")) Click("btnResolve", [this] { OpenViewByDef(line->GetConfig().resolve); });
}

void PiecePage::FlushPanel() {
  LinePage::FlushPanel();
  const int of = view_def->index, start = lines_->GetSkillStart(of);
  N("labTitle").SetText(lines_->GetLineName(of));
  // The skill's level counts from its first stage: start 3 and stage 5 give Lv.3.
  N("labRequire")
      .SetText(HasSkill() ? "Lv." + std::to_string(lines_->GetSuitStage(of) - start + 1)
                          : L("Equip.SkillFrom", {start}))
      .SetColor(GlobalFunc::GetColor3B(HasSkill()));
  if (Has("checkShow"))
    if (auto* box = N("checkShow").As<XCheckBox>()) box->setSelected(lines_->GetAppear() == of);
  if (!stages_) return;
  std::vector<Value> list;
  for (SuitRow& row : lines_->GetSuit(of).GetShown(CountStages())) {
    row.skill = {};
    list.push_back(SuitCell::Row(std::move(row)));
  }
  stages_->SetDataList(list);
}

// Only whole cells count: a height of 200 with cells of 60 gives 3.
size_t PiecePage::CountStages() const { return size_t(Ph("phAttr").h / Ph("phAttrCell").h); }

void PiecePage::OnCheck() {
  const int of = view_def->index;
  // Tested before HasSkill, so a line that is shown can be taken off in any case.
  if (!IS_ON_CROSSSERVER && lines_->GetAppear() == of) return lines_->SendAppear(0);
  if (!IS_ON_CROSSSERVER && HasSkill()) return lines_->SendAppear(of);
  ErrorRemind(IS_ON_CROSSSERVER ? L("Common.OnCrossServerTip")
                                : L("Equip.ShowFrom", {lines_->GetSkillStart(of)}));
  // Nothing was sent, so no answer will redraw the page; this sets the tick back to what GetAppear
  // says.
  FlushPanel();
}
