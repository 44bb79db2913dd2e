/*
 * Covers an area with two leaves in a clipped frame and slides them out of it. Close creates the
 * nodes at its first call and later only puts them back, so a different parent has no effect then.
 * Open moves the leaves and hides the frame at the end.
 */
#include "ui/widget/small_door.h"

#include "ui/render_unit.h"
#include "ui/xui.h"

void SmallDoor::Delete() {
  view_.Remove();
  Object::Delete();
}

void SmallDoor::Close(const Node& parent) {
  if (!view_) {
    auto frame = XUI::CreateLayout(middle_.x, middle_.y, size_.width, size_.height);
    frame->setClippingEnabled(true);
    view_ = parent.Add(frame, z_);
    auto leaf = [&] {
      return view_
          .Add(XUI::CreateImageViewScale9(0, 0, size_.width / 2, size_.height,
                                          ResPath::GetOtherJpg2("ring_droo_bg")))
          .SetAnchorPoint(0, 0)
          .SetTouchEnabled(true)
          .As();
    };
    left_ = leaf();
    right_ = leaf();
    // Mirrored around its left edge, the leaf reaches to the left of its position: at x = 1030 it
    // covers 515 to 1030. Open takes it to 1545, just outside the frame.
    right_.As()->setScale(-1, 1);
  }
  view_.SetVisible(true);
  // Stops an opening that still runs. Otherwise its last step would hide the door that was just
  // closed.
  left_.StopAllActions().SetPosition(0, 0);
  right_.StopAllActions().SetPosition(size_.width, 0);
}

void SmallDoor::Open() {
  constexpr float kSeconds = 0.8f;
  if (!IsShown()) return;
  left_.RunAction(MoveTo(kSeconds, {-size_.width / 2, 0}));
  right_.RunAction(Sequence(
      {MoveTo(kSeconds, {size_.width * 1.5f, 0}), Call([view = view_] { view.SetVisible(false); })}));
}

void SmallDoor::Hide() { view_.SetVisible(false); }
