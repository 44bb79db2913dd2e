/*
 * Builds a button from a layout that holds the picture and, once asked for, caption, frame and
 * effects. Setting the picture resizes the layout and centres only the picture again, so it
 * belongs before the calls that place other parts by the middle.
 */
#include "ui/widget/base_icon.h"

#include "ui/xui.h"

BaseIcon::BaseIcon(const Node& parent, Point middle, int z) {
  constexpr float kSize = 90;
  view_ = parent.Add(XUI::CreateLayout(middle.x, middle.y, kSize, kSize), z);
  icon_ = view_.Add(XUI::CreateImageView(kSize / 2, kSize / 2));
  SetViewTouchEnabled(true);
}

void BaseIcon::Delete() {
  view_.Remove();
  Object::Delete();
}

Point BaseIcon::Middle() const {
  const Size size = view_.GetContentSize();
  return {size.width / 2, size.height / 2};
}

void BaseIcon::SetIconPath(const std::string& path) {
  const Size size = icon_.SetImage(path).GetContentSize();
  view_.SetContentWH(size.width, size.height);
  icon_.SetPosition(Middle());
}

// Frame, caption and effects keep their colours.
void BaseIcon::MakeGrey(bool grey) {
  icon_.SetGrey(grey);
  bottom_.SetGrey(grey);
}

void BaseIcon::SetRemindNum(int number) { view_.SetRemindNum(std::max(number, 0)); }

void BaseIcon::SetBottomContent(const std::string& text) {
  // Made with the first text; later calls replace just its contents. It lies 10 below the lower
  // edge.
  if (!caption_) {
    auto rich = XUI::CreateRichText(Middle().x, -10);
    XUI::RichTextSetCenter(*rich);
    caption_ = view_.Add(rich);
  }
  caption_.ParseRichText(text, 22, COLOR3B::WHITE);
}

void BaseIcon::SetBottomImg(const std::string& path) { SetPicture(bottom_, path, {Middle().x, 13}, 0); }
void BaseIcon::SetBottomImgFrame(const std::string& path) { SetPicture(frame_, path, Middle(), -1); }

// Takes the member by reference and fills it on first use. An empty path leaves the previous
// picture as it is.
void BaseIcon::SetPicture(Node& image, const std::string& path, Point at, int z) {
  if (path.empty()) return;
  if (!image) image = view_.Add(XUI::CreateImageView(0, 0), z);
  image.SetImage(path).SetPosition(at);
}

// Layout and picture take turns, so that one of them receives the touches.
void BaseIcon::SetViewTouchEnabled(bool enabled) {
  view_touch_enabled_ = enabled;
  view_.SetTouchEnabled(enabled);
  icon_.SetTouchEnabled(!enabled);
}

void BaseIcon::SetOpacity(int opacity) {
  view_.SetOpacity(opacity);
  // Opacity 0 switches both off without touching view_touch_enabled_, from which the next visible
  // opacity restores the choice.
  if (opacity) return SetViewTouchEnabled(view_touch_enabled_);
  view_.SetTouchEnabled(false);
  icon_.SetTouchEnabled(false);
}

void BaseIcon::PlayIconEffect(int effect, std::optional<Point> at, int loops) {
  Play(effect_, effect, at, loops);
}

void BaseIcon::SetPEVisible(bool visible, std::optional<Point> at, int loops) {
  constexpr int kGleam = 3115;
  visible ? Play(gleam_, kGleam, at, loops) : gleam_.Remove();
}

// Replaces the sprite in this slot; effect and gleam have one each and can run together.
void BaseIcon::Play(Node& sprite, int effect, std::optional<Point> at, int loops) {
  constexpr float kFrame = 0.17f;
  sprite.Remove();
  sprite = view_.Add(RenderUnit::CreateAnimSprite(ResPath::GetEffectAnimPath(effect), kFrame, loops), 1);
  sprite.SetPosition(at.value_or(Middle()));
}
