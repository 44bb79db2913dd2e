/*
 * Keeps one chosen row of ShenWenConfig.resolve for each of three buttons and tests grains against
 * their values. A press opens a list at the button; the choice is stored, written on the button
 * and passed to the page, which can then ask Matches again.
 */
#include "game/god_grain/grain_filter.h"

#include "game/god_grain/god_grain_cc.h"
#include "ui/rich_text/rich_text_util.h"

// Without marks, as the title of a button has none.
static std::string GetWords(const Value& label) {
  std::string words;
  // A piece is either plain text or a table, of which the last entry is taken as its text.
  for (const Value& piece : RichTextUtil::Parse2Table(label.Str()))
    words += piece.IsTable() ? piece[piece.Count()].Str() : piece.Str();
  return words;
}

GrainFilter::GrainFilter(Panel* page, Choices choices, std::function<void(int, int)> on_choose)
    : page_(page), choices_(choices), on_choose_(std::move(on_choose)) {}

void GrainFilter::Init() {
  Feature::Init();
  for (int box = 1; box <= int(choices_.size()); ++box) {
    page_->Click({"btnFilter", box}, [this, box] { Open(box); });
    Show(box);
  }
}

int GrainFilter::GetChoice(int box) const {
  const int choice = choices_[size_t(box) - 1];
  return choice ? choice : int(Cfg("ShenWenConfig")["resolveDefault"][box].Int(1));
}

int GrainFilter::GetValue(int box) const {
  return int(Cfg("ShenWenConfig")["resolve"][box][GetChoice(box)]["value"].Int());
}

bool GrainFilter::Matches(const ItemPtr& grain) const {
  // Layer 0 lets every layer pass. The other two values are upper limits that still match: a limit
  // of 3 stars accepts 3 and rejects 4.
  const int layer = GetValue(1);
  return ItemKinds::GetIsGodGrain(grain->type) &&
         (!layer || layer == GodGrainCC::GetLayerByType(grain->type)) &&
         GodGrainCC::GetAttrMaxStar(grain) <= GetValue(2) && EquipLine::GetStage(grain) <= GetValue(3);
}

void GrainFilter::Show(int box) {
  page_->N({"btnFilter", box})
      .SetText(Format(Language("GodGrain")["Filters"][box].Str(),
                      {GetWords(Cfg("ShenWenConfig")["resolve"][box][GetChoice(box)]["label"])}));
}

void GrainFilter::Open(int box) {
  if (!combo_) combo_ = New<ComboBox>();
  const XNode* button = page_->N({"btnFilter", box}).As();
  const Size size = button->getContentSize();
  combo_->SetDataAndOpen(
      Cfg("ShenWenConfig")["resolve"][box],
      [this, box](int choice) {
        // Stored before the page is told, so that Matches already uses the new choice inside the
        // callback.
        choices_[size_t(box) - 1] = choice;
        Show(box);
        on_choose_(box, choice);
      },
      button->convertToWorldSpace({0, size.height}), GetChoice(box), size.width);
}
