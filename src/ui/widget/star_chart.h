// The stars of a level as a constellation. Their places in the layout are phPos1 to phPos10; phCell with its imgStar is the look of a star,
// and phLine that of the line to the next one. Lit ones shine.
//
//   stars = New<StarChart>(this);
//   stars->SetStars(3);
#pragma once
#include "ui/widget/cell_group.h"

class StarChart : public Object {
  static constexpr int kStars = 10;  // of a stage

 public:
  // `place`: another name on pages that use phPos for other cells. `chain`: number of stars that are joined by lines. `points`: {x, y} of
  // each star, instead of its place in the layout.
  explicit StarChart(Panel* page, const char* place = "phPos", const char* cell = "phCell",
                     int chain = kStars, const Value& points = {});
  void SetStars(int lit);
  void SetNames(const Value& names);  // labStar, beside each
  void Burst(int star) const;         // effect of a star that was just reached

 private:
  struct Star : BaseRender {
    void OnFlush() override;
    bool CanSelect() const override { return false; }
    std::string name;
  };
  std::vector<Own<Star>> stars_;
  std::vector<Own<StarLine>> lines_;
};
