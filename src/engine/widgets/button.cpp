/*
 * Chooses the picture for the state of a button and gives the title colours to match. Changes of
 * press, toggle and enabling end in Refresh, which swaps the picture by Show and so keeps the
 * size. Where a state has no picture of its own, Draw shades the normal one instead. The title is
 * made at its first use.
 */
#include "engine/widgets/button.h"

#include "engine/art/art.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"

// Gives the title the colours that fit the button's picture. If other code has changed its colour, that stays until the picture needs new
// ones.
static void Shape(XText& title, const std::string& picture) {
  if (picture.empty()) return;
  const Art::Letters& letters = Engine::Get<Art>().GetLetters(picture);
  // Compares with the colours given last time, not with the title's present ones, so a colour from
  // setTitleColor survives a change between pictures with equal letters.
  if (letters == std::exchange(title.Field<Art::Letters>("letters"), letters)) return;
  title.setColor({letters.color.r, letters.color.g, letters.color.b});
  title.enableOutline(letters.around, 1.5f);
}

Ref<XButton> XButton::create(const std::string& normal, const std::string& selected,
                             const std::string& disabled, bool) {
  auto made = Make<XButton>();
  made->Init(normal, selected, disabled);
  return made;
}

Ref<XButton> XButton::create9Sprite(const std::string& normal, const std::string& selected,
                                    const std::string& disabled, Rect cap, bool) {
  // Starts without a normal picture, since Init9 has to turn on nine-slice mode before loadTexture
  // runs. That call comes back to the override here, which records normal_.
  auto made = create("", selected, disabled);
  made->Init9(normal, cap);
  return made;
}

void XButton::Init(const std::string& normal, const std::string& selected, const std::string& disabled) {
  selected_ = selected;
  disabled_ = disabled;
  loadTexture(normal);
}

void XButton::loadTexture(const std::string& normal, bool is_sheet) {
  normal_ = normal;
  XImage::loadTexture(normal, is_sheet);
  // XImage::loadTexture sets the size through XWidget, past the setContentWH of this class, so the
  // title must be centred here too.
  PlaceTitle();
  Refresh();
}

void XButton::Refresh() {
  // A disabled button without a disabled picture falls through, and can still show the selected
  // one while it is toggled.
  if (!isEnabled() && !disabled_.empty())
    Show(disabled_);
  else
    Show(IsDown() && !selected_.empty() ? selected_ : normal_);
  if (title_) Shape(*title_, getPath());
}

void XButton::Draw(Canvas& canvas) {
  Color4B shade;
  // A button that Presses reports as not ready is greyed as well, even if it has a disabled
  // picture.
  if ((!isEnabled() && disabled_.empty()) || !Engine::Get<Presses>().IsReady(*this)) {
    canvas.mode = DrawMode::Grey;
    shade = {205, 205, 205};  // else gold would become a bright grey
  } else if (isEnabled() && IsDown() && selected_.empty()) {
    shade = {180, 180, 180};
  }
  DrawPicture(canvas, GetBox(), shade);
}

XText& XButton::Title() {
  if (!title_) {
    title_ = XText::create("", "bold", 20, {}, HA_CENTER, VA_CENTER);
    addChild(title_);
    // Refresh skips the colours while there is no title, so a new one has to catch up.
    Shape(*title_, getPath());
    PlaceTitle();
  }
  return *title_;
}

void XButton::PlaceTitle() {
  if (title_) title_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
}

void XButton::setContentWH(float width, float height) {
  XImage::setContentWH(width, height);
  PlaceTitle();
}

void XButton::setTogglePressed(bool pressed) {
  toggle_pressed_ = pressed;
  Refresh();
}

void XButton::OnPressed(bool pressed) {
  XImage::OnPressed(pressed);
  Refresh();
}

void XButton::OnEnabled() { Refresh(); }

void XButton::Click() {
  if (toggle_) setTogglePressed(!toggle_pressed_);
  XImage::Click();
}
