// The stars of a level as a constellation. Each has a place in the layout, phPos1 to phPos10; phCell with its imgStar is what it looks
// like, and phLine what joins it to the next one. Lit ones shine.
//
//   stars = New<StarChart>(this);
//   stars->SetStars(3);
#pragma once
#include "ui/widget/cell_group.h"

class StarChart : public Object {
  static constexpr int kStars = 10;  // of a stage

 public:
  // Pages that have pieces at phPos call the places of the stars otherwise. So many stars are joined to one chain.
  explicit StarChart(Panel* page, const char* place = "phPos", const char* cell = "phCell",
                     int chain = kStars);
  void SetStars(int lit);
  void SetNames(const Value& names);  // labStar, beside each
  void Burst(int star) const;         // it has just been reached

 private:
  struct Star : BaseRender {
    void OnFlush() override;
    bool CanSelect() const override { return false; }
    std::string name;
  };
  std::vector<Own<Star>> stars_;
  std::vector<Own<StarLine>> lines_;
};
