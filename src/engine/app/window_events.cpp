#include "engine/app/window_events.h"

#include <SDL.h>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/scene/input.h"
#include "engine/scene/touch.h"
#include "engine/text/text_input.h"

namespace {

constexpr int64_t kNoFinger = -1;

// What a key types if that is a Latin letter or a digit. On keyboards for other alphabets, and for the French digits, its place counts.
SDL_Keycode GetLatin(const SDL_Keysym& key) {
  constexpr std::string_view kPlaces = "abcdefghijklmnopqrstuvwxyz1234567890";
  const size_t place = size_t(key.scancode) - SDL_SCANCODE_A;
  return (key.sym < 128 && std::isalnum(key.sym)) || place >= kPlaces.size() ? key.sym : kPlaces[place];
}

int KeyCode(SDL_Keycode key) {
  if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) return kBackKey;
  if (key >= SDLK_a && key <= SDLK_z) return key - SDLK_a + 'A';
  return key < 128 ? key : 256 + (key & ~SDLK_SCANCODE_MASK);
}

std::optional<EditKey> ToEditKey(SDL_Keycode key) {
  switch (key) {
    case SDLK_LEFT: return EditKey::Left;
    case SDLK_RIGHT: return EditKey::Right;
    case SDLK_HOME: return EditKey::Home;
    case SDLK_END: return EditKey::End;
    case SDLK_BACKSPACE: return EditKey::Backspace;
    case SDLK_DELETE: return EditKey::Delete;
    case SDLK_TAB: return EditKey::Tab;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return EditKey::Return;
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return EditKey::Escape;
    default: return {};
  }
}

void Type(TextInput& input, const SDL_Keysym& key) {
  if (key.mod & (KMOD_CTRL | KMOD_GUI)) {
    const SDL_Keycode letter = GetLatin(key);
    if (letter == SDLK_a) input.Key(EditKey::SelectAll);
    if (letter == SDLK_c || letter == SDLK_x) {
      std::string text = input.Copy(letter == SDLK_x);
      if (!text.empty()) SDL_SetClipboardText(text.c_str());
    }
    if (letter == SDLK_v) {
      char* text = SDL_GetClipboardText();
      input.Commit(text);
      SDL_free(text);
    }
  } else if (auto edit = ToEditKey(key.sym)) {
    input.Key(*edit, key.mod & KMOD_SHIFT);
  }
}

// The character that a key types. Empty for Shift with anything but a letter, as that depends on the keyboard
// layout.
std::string GetLetter(const SDL_Keysym& key) {
  if (key.sym <= ' ' || key.sym > '~' || (key.mod & (KMOD_CTRL | KMOD_GUI | KMOD_ALT))) return "";
  if ((key.mod & KMOD_SHIFT) && !std::isalpha(key.sym)) return "";
  const bool is_large = bool(key.mod & KMOD_SHIFT) != bool(key.mod & KMOD_CAPS);
  return {char(is_large ? std::toupper(key.sym) : key.sym)};
}

// `x` and `y`: 0 to 1, from the window's upper left corner.
Point ToScreen(const Viewport& viewport, float x, float y) {
  return viewport.ToScreen({x * viewport.frame.width, (1 - y) * viewport.frame.height});
}

Point Cursor(const Viewport& viewport, uint32_t window, int x, int y) {
  int width = 1, height = 1;
  if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
  return ToScreen(viewport, float(x) / float(width), float(y) / float(height));
}

// False in the black borders, where nothing can be pressed.
bool IsInView(const Viewport& viewport, Point screen) {
  return Rect{0, 0, viewport.view.width, viewport.view.height}.Contains(screen);
}

}  // namespace

WindowEvents::~WindowEvents() {
  if (tilt_) SDL_SensorClose(tilt_);
  if (SDL_WasInit(SDL_INIT_SENSOR)) SDL_QuitSubSystem(SDL_INIT_SENSOR);
}

void WindowEvents::Handle(const SDL_Event& event, const Viewport& viewport) {
  auto& touches = Engine::Get<TouchRouter>();
  auto& input = Engine::Get<Input>();
  auto& text = Engine::Get<TextInput>();
  switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP: return Key(event.key);
    case SDL_TEXTINPUT:
      if (!std::exchange(is_shortcut_, false)) text.Commit(event.text.text);
      return;
    case SDL_TEXTEDITING: return text.Compose(event.edit.text, event.edit.start);
    case SDL_TEXTEDITING_EXT:
      text.Compose(event.editExt.text, event.editExt.start);
      return SDL_free(event.editExt.text);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: return Finger(event.tfinger, viewport);
    case SDL_MOUSEMOTION: {
      Point cursor = Cursor(viewport, event.motion.windowID, event.motion.x, event.motion.y);
      touches.Handle(XuiTouchEventType::Moved, 0, cursor);
      return input.Mouse(MouseEventType::Moved, cursor);
    }
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      const bool down = event.type == SDL_MOUSEBUTTONDOWN;
      Point cursor = Cursor(viewport, event.button.windowID, event.button.x, event.button.y);
      if (down && !IsInView(viewport, cursor)) return;
      if (event.button.button == SDL_BUTTON_LEFT)
        return touches.Handle(down ? XuiTouchEventType::Began : XuiTouchEventType::Ended, 0, cursor);
      return input.Mouse(down ? MouseEventType::Down : MouseEventType::Up, cursor,
                         event.button.button == SDL_BUTTON_RIGHT ? 1 : event.button.button);
    }
    case SDL_MOUSEWHEEL: {
      const SDL_MouseWheelEvent& wheel = event.wheel;
      return input.Wheel(Cursor(viewport, wheel.windowID, wheel.mouseX, wheel.mouseY), wheel.preciseY);
    }
    case SDL_SENSORUPDATE: {
      const double now = XCommon::getHighPrecisionTime(), interval = input.GetTiltInterval();
      if (interval <= 0 || now - tilted_ < interval) return;
      tilted_ = now;
      const float* g = event.sensor.data;
      return input.Tilt(g[0] / SDL_STANDARD_GRAVITY, g[1] / SDL_STANDARD_GRAVITY,
                        g[2] / SDL_STANDARD_GRAVITY);
    }
    default: break;
  }
}

// A key's release is passed on only if its press was: the Escape that ends the editing of a text box must not
// quit the game, too.
void WindowEvents::Key(const SDL_KeyboardEvent& event) {
  auto& text = Engine::Get<TextInput>();
  const SDL_Keycode latin = GetLatin(event.keysym);
  const int code = KeyCode(latin);
  is_shortcut_ = event.type == SDL_KEYDOWN && latin != event.keysym.sym && (event.keysym.mod & KMOD_CTRL);
  if (event.type == SDL_KEYUP) {
    if (std::erase(keys_, code)) Engine::Get<Input>().Key(code, KeyEventType::Released);
  } else if (text.IsActive()) {
    // On a phone's keyboard Return only closes the keyboard, in the next frame: a pasted text comes after keys for its line breaks.
    const bool is_return = ToEditKey(event.keysym.sym) == EditKey::Return;
    if (is_return && SDL_HasScreenKeyboardSupport()) return void(closes_ = true);
    if (!text.IsComposing()) Type(text, event.keysym);
    if (!types_) text.Commit(GetLetter(event.keysym));  // SDL starts text input only in the next frame
  } else if (!event.repeat) {
    keys_.push_back(code);
    Engine::Get<Input>().Key(code, KeyEventType::Pressed);
  }
}

void WindowEvents::Finger(const SDL_TouchFingerEvent& event, const Viewport& viewport) {
  const bool began = event.type == SDL_FINGERDOWN, ended = event.type == SDL_FINGERUP;
  auto finger = std::find(fingers_.begin(), fingers_.end(), event.fingerId);
  if (finger == fingers_.end()) {
    if (!began) return;
    finger = std::find(fingers_.begin(), fingers_.end(), kNoFinger);
    if (finger == fingers_.end()) finger = fingers_.insert(finger, kNoFinger);
    *finger = event.fingerId;
  }
  const Point at = ToScreen(viewport, event.x, event.y);
  const int id = int(finger - fingers_.begin()) + 1;
  if (ended) *finger = kNoFinger;
  auto kind = began ? XuiTouchEventType::Began : ended ? XuiTouchEventType::Ended : XuiTouchEventType::Moved;
  if (!began || IsInView(viewport, at)) Engine::Get<TouchRouter>().Handle(kind, id, at);
}

void WindowEvents::Update(const Viewport& viewport) {
  UpdateTextInput(viewport);
  if (!tilt_ && Engine::Get<Input>().GetTiltInterval() > 0) OpenTilt();
}

// Desktops have no accelerometer.
void WindowEvents::OpenTilt() {
  if (!SDL_WasInit(SDL_INIT_SENSOR)) SDL_InitSubSystem(SDL_INIT_SENSOR);
  for (int i = 0; i < SDL_NumSensors() && !tilt_; ++i)
    if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) tilt_ = SDL_SensorOpen(i);
}

// Starts and stops the input method with the box that is edited.
void WindowEvents::UpdateTextInput(const Viewport& viewport) {
  auto& text = Engine::Get<TextInput>();
  if (types_ && !SDL_IsTextInputActive()) text.Close();  // the player has put the phone's keyboard away
  if (std::exchange(closes_, false)) text.Close();
  const bool active = types_ = text.IsActive();
  if (!active) text.Close();  // its window has closed
  if (active && !(text.GetCaretArea() == caret_)) PlaceInputMethod(caret_ = text.GetCaretArea(), viewport);
  // A phone moves the picture back when its keyboard closes, so a finger that has closed it would miss its button.
  const bool is_touched = std::ranges::any_of(fingers_, [](int64_t finger) { return finger != kNoFinger; });
  if (!active && is_touched && SDL_IsTextInputActive()) return text.Reset();
  if (text.TakeReset()) SDL_StopTextInput();
  if (active != bool(SDL_IsTextInputActive())) active ? SDL_StartTextInput() : SDL_StopTextInput();
}

// Tells the system where the caret is: the list of candidates opens beside it, and a phone's keyboard leaves
// it visible.
void WindowEvents::PlaceInputMethod(const Rect& caret, const Viewport& viewport) {
  int width = int(viewport.frame.width);
  if (SDL_Window* window = SDL_GetKeyboardFocus()) SDL_GetWindowSize(window, &width, nullptr);
  const float points = float(width) / viewport.frame.width;  // window points per pixel
  const Point low = viewport.ToFrame({caret.x, caret.y});
  const Size size{caret.width * viewport.pixels, caret.height * viewport.pixels};
  const SDL_Rect area{int(low.x * points), int((viewport.frame.height - low.y - size.height) * points),
                      int(size.width * points), int(size.height * points)};
  SDL_SetTextInputRect(&area);
}
