// Rows of stars, which show a level.
//
//   stars = New<StarView>(Ph("phStars"), 10);   // its first star stands at the left end of the place
//   stars->SetStarCount(3.5);                   // three, and a half
#pragma once
#include "ui/panel.h"

// The base of all rows.
class StarRow : public Object {
 public:
  void Delete() override;
  const Node& GetView() const { return view_; }
  void SetVisible(bool visible) { view_.SetVisible(visible); }
  void SetScale(float scale) { view_.SetScale(scale); }
  void PlayEffectOnStar(int star, int effect = 87);  // once

 protected:
  StarRow(const Placeholder& at, int count, float gap, float width);
  Point GetPlace(int star) const { return {(float(star) - 0.5f) * width_ + float(star - 1) * gap_, 0}; }

  Node view_;
  std::vector<Node> stars_;

 private:
  const float gap_, width_;
};

// New pictures are used from the next SetStarCount on.
class StarView : public StarRow {
 public:
  explicit StarView(const Placeholder& at, int count = 5, float gap = 1, float width = 40,
                    const std::string& ground = "");
  void SetStarCount(double count);
  void SetEmptyRes(const std::string& path) { emptyRes_ = path; }  // "": only lit stars are visible
  void SetResList(std::vector<std::string> paths) { resList_ = std::move(paths); }  // one for each star

 private:
  std::string emptyRes_ = ResPath::GetCommon1("ty_star_slot");
  std::vector<std::string> resList_;
  Node half_;
};

// Once all stars are lit, the first ones get the next colour.
class StarView2 : public StarRow {
 public:
  explicit StarView2(const Placeholder& at, int count = 5, float gap = 1, float width = 40)
      : StarRow(at, count, gap, width) {}
  void SetStarCount(int count);
  void SetResList(std::vector<std::string> paths) { resList_ = std::move(paths); }  // one for each colour
  void SetEmptyRes(const std::string& path) { emptyRes_ = path; }

 private:
  std::vector<std::string> resList_{ResPath::GetCommon1("ty_star"), ResPath::GetCommon1("ty_star_6")};
  std::string emptyRes_ = ResPath::GetCommon1("ty_star_slot");
};
