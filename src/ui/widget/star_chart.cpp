/*
 * Builds a row of star cells and the lines between neighbours, and passes each its lit state as
 * data. Stars are numbered from 1, while both vectors start at 0.
 */
#include "ui/widget/star_chart.h"

#include "core/color_def.h"
#include "ui/render_unit.h"

StarChart::StarChart(Panel* page, const char* place, const char* cell, int chain, const Value& points) {
  for (int star = 1; star <= kStars; ++star) {
    stars_.push_back(page->CreateCell<Star>({place, star}, cell, star));
    if (const Value point = points[star])
      stars_.back()->GetView()->setPosition(float(point["x"].Num()), float(point["y"].Num()));
  }
  lines_ = page->CreateStarLine<StarLine>(stars_, "phLine");
  // Hides the line after each full chain: with a chain of 5 that is lines_[4], between stars 5 and
  // 6. `chain` must be at least 1, as it is also the step of the loop.
  for (size_t i = size_t(chain); i < stars_.size(); i += size_t(chain)) lines_[i - 1]->SetVisible(false);
}

void StarChart::Star::OnFlush() {
  constexpr int kShines = 88;
  N("imgStar").SetGrey(!data).SetOpacity(data ? 255 : 110).AddRemindEffect(bool(data), {.id = kShines});
  if (Has("labStar")) N("labStar").SetText(name).SetColor(data ? COLOR3B::GOLD : COLOR3B::GRAY);
}

void StarChart::SetStars(int lit) {
  for (auto& star : stars_) star->SetData(star->GetIndex() <= lit);
  // A line is lit if the stars at both its ends are: with 3 lit, these are lines_[0] and
  // lines_[1].
  for (size_t i = 0; i < lines_.size(); ++i) lines_[i]->SetData(int(i) + 1 < lit);
}

void StarChart::SetNames(const Value& names) {
  // Only stores the name; OnFlush writes it to the label.
  for (auto& star : stars_) star->name = names[star->GetIndex()].Str();
}

void StarChart::Burst(int star) const {
  constexpr int kBursts = 87;
  if (star >= 1 && star <= kStars)
    RenderUnit::PlayEffectOnceNew(kBursts, {}, stars_[size_t(star) - 1]->GetView());
}
