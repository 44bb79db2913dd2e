// Rows of stars: how far something has been raised.
//
//   stars = New<StarView>(Ph("phStars"), 10);   // its first star stands at the left end of the place
//   stars->SetStarCount(3.5);                   // three, and a half
#pragma once
#include "ui/panel.h"

// What all rows have in common.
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

// Pictures are those of the next SetStarCount.
class StarView : public StarRow {
 public:
  explicit StarView(const Placeholder& at, int count = 5, float gap = 1, float width = 40,
                    const std::string& ground = "");
  void SetStarCount(double count);
  void SetEmptyRes(const std::string& path) { emptyRes_ = path; }  // "": only those that shine are seen
  void SetResList(std::vector<std::string> paths) { resList_ = std::move(paths); }  // one for each star

 private:
  std::string emptyRes_ = ResPath::GetCommon1("ty_star_slot");
  std::vector<std::string> resList_;
  Node half_;
};

// Once all shine, they begin anew in another color.
class StarView2 : public StarRow {
 public:
  explicit StarView2(const Placeholder& at, int count = 5, float gap = 1, float width = 40)
      : StarRow(at, count, gap, width) {}
  void SetStarCount(int count);
  void SetResList(std::vector<std::string> paths) { resList_ = std::move(paths); }  // a color each
  void SetEmptyRes(const std::string& path) { emptyRes_ = path; }

 private:
  std::vector<std::string> resList_{ResPath::GetCommon1("ty_star"), ResPath::GetCommon1("ty_star_6")};
  std::string emptyRes_ = ResPath::GetCommon1("ty_star_slot");
};
