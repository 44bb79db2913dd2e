/*
 * Shows numbered picture files in turn in a single image, which is created at the first call and
 * changed by a timer on the view.
 */
#include "ui/widget/single_animate_sprite.h"

#include "ui/xui.h"

void SingleAnimateSprite::SetAnimate(int id, int first, int last, int max_loop, float interval) {
  if (!effect_img) effect_img = Node(view).Add(XUI::CreateImageView(0, 0));
  auto show = [image = effect_img, id](int frame) { image.SetImage(ResPath::GetSingleAnimate(id, frame)); };
  show(first);
  const int count = std::max(last - first + 1, 1);
  view->schedule(
      [=, this, shown = 1]() mutable {
        // Pictures 3 to 6 with max_loop 1 make 4 * 2 = 8. `shown` starts at 1 because the first is
        // already there, and the eighth is 3 + 7 % 4 = 6.
        if (shown == count * (max_loop + 1)) return view->unschedule();
        show(first + shown++ % count);
      },
      interval);
}
