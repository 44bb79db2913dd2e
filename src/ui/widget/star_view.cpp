/*
 * Lays out images in a row and picks the picture of each from a count. StarRow creates and places
 * the images, and the two kinds of rows differ in how they read the count: one shows fractions,
 * the other further rounds in other colours.
 */
#include "ui/widget/star_view.h"

#include "ui/render_unit.h"
#include "ui/xui.h"

StarRow::StarRow(const Placeholder& at, int count, float gap, float width) : gap_(gap), width_(width) {
  // The view has no size and stands at the left end of the place, from which GetPlace counts: with
  // width 40 and gap 1 the stars are at 20, 61 and 102.
  view_ = at.parent.Add(XUI::CreateLayout(at.x - at.w / 2, at.y, 0, 0), 99);
  for (int star = 1; star <= count; ++star) {
    const Point place = GetPlace(star);
    stars_.push_back(view_.Add(XUI::CreateImageView(place.x, place.y), 2));
  }
}

void StarRow::Delete() {
  view_.Remove();
  Object::Delete();
}

void StarRow::PlayEffectOnStar(int star, int effect) {
  if (star >= 1 && star <= int(stars_.size())) RenderUnit::PlayEffectOnceNew(effect, GetPlace(star), view_);
}

// --- with halves ---

StarView::StarView(const Placeholder& at, int count, float gap, float width, const std::string& ground)
    : StarRow(at, count, gap, width) {
  for (int star = 1; star <= count && !ground.empty(); ++star) {
    const Point place = GetPlace(star);
    view_.Add(XUI::CreateImageView(place.x, place.y, ground), 1);
  }
  half_ = view_.Add(XUI::CreateImageView(0, 0, ResPath::GetCommon1("ty_star_half")), 3);
  half_.SetVisible(false);
}

void StarView::SetStarCount(double count) {
  count = std::clamp(count, 0., double(stars_.size()));
  const auto whole = size_t(count);
  for (size_t i = 0; i < stars_.size(); ++i) {
    const std::string lit = i < resList_.size() ? resList_[i] : ResPath::GetCommon1("ty_star");
    const std::string& path = i < whole ? lit : emptyRes_;
    stars_[i].SetVisible(!path.empty());
    if (!path.empty()) stars_[i].SetImage(path);
  }
  // Any fraction shows the half star, on the place after the whole ones: 3.5 puts it on the
  // fourth. A full row has no fraction left after the clamp, so it stays hidden.
  half_.SetVisible(count > double(whole));
  half_.SetPosition(GetPlace(int(whole) + 1));
}

// --- in colors ---

void StarView2::SetStarCount(int count) {
  // The 1 is subtracted so that a full row still counts as its own round. With 5 stars, 7 gives
  // one whole row below, so two stars have level 2 and three level 1; 5 gives level 1 for all.
  const int in_row = int(stars_.size()), below = count > 0 ? (count - 1) / in_row : 0;  // whole rows
  for (int i = 0; i < in_row; ++i) {
    const int level = std::min(below + (below * in_row + i < count), int(resList_.size()));
    stars_[size_t(i)].SetImage(level > 0 ? resList_[size_t(level) - 1] : emptyRes_);
  }
}
