/*
 * Makes an OpenGL ES 2.0 window through SDL and falls back to the off-screen video driver when no
 * visible window is wanted or can be had. The constructor settles the driver first, then the GL
 * attributes and the size, and only then calls Open, which makes the window and, the first time,
 * the context. visible_ keeps the outcome: it decides whether SetPixels resizes the window or
 * replaces it, and how Swap waits.
 */
#include "engine/app/window.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/render/driver_memory.h"

namespace {

bool Start(const char* driver) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, driver);
  return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

}  // namespace

Window::Window(const std::string& title, Size pixels, bool visible, bool fits)
    : title_(title), visible_(visible) {
  DriverMemory unchecked;
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // else touches also arrive as mouse events
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // else it ends the game without a question
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else the composed text is cut after 31 bytes
  visible_ = visible && Start("");
  if (visible_ && std::string(SDL_GetCurrentVideoDriver()) == "offscreen") {
    visible_ = false;
    LogWarning("there is no display: nobody sees the window");
  }
  // SDL may have picked "offscreen" by itself above. Video is then running already and isn't
  // started again, so the one SDL_QuitSubSystem in the destructor matches.
  if (!visible_ && !SDL_WasInit(SDL_INIT_VIDEO) && !Start("offscreen"))
    throw std::runtime_error(std::string("no window: ") + SDL_GetError());
  // SDL reads these attributes when it creates the window and its context, so they come before
  // Open.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  SDL_Rect screen;  // without its panels
  // SDL returns 0 on success, so `screen` is only read once it is filled.
  const bool is_too_large = fits && visible_ && !SDL_GetDisplayUsableBounds(0, &screen) &&
                            (pixels.width > float(screen.w) || pixels.height > float(screen.h));
  if (is_too_large)
    pixels = {std::min(pixels.width, float(screen.w)), std::min(pixels.height, float(screen.h))};
  Open(pixels);
  if (is_too_large) SDL_MaximizeWindow(window_);  // leaves room for its title bar
  SDL_GL_SetSwapInterval(visible_ ? 1 : 0);
}

Window::~Window() {
  SDL_GL_DeleteContext(context_);
  SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Open(Size pixels) {
  const uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  SDL_Window* old = window_;
  window_ = SDL_CreateWindow(title_.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                             int(pixels.width), int(pixels.height), flags);
  // The context is made with the first window, and later windows take it over, so textures and
  // shaders survive a change of size. The old window goes only after the context has moved to the
  // new one.
  if (window_ && !context_) context_ = SDL_GL_CreateContext(window_);
  if (!window_ || !context_ || SDL_GL_MakeCurrent(window_, context_))
    throw std::runtime_error(std::string("no OpenGL ES: ") + SDL_GetError());
  if (old) SDL_DestroyWindow(old);
}

Size Window::GetPixels() const {
  int width, height;
  SDL_GL_GetDrawableSize(window_, &width, &height);
  return {float(width), float(height)};
}

bool Window::IsMinimized() const { return visible_ && SDL_GetWindowFlags(window_) & SDL_WINDOW_MINIMIZED; }

void Window::SetPixels(Size pixels) {
  if (!visible_) return Open(pixels);  // off-screen surfaces keep the size that they were made with
  int width, height;
  SDL_GetWindowSize(window_, &width, &height);
  // Window points per pixel: 800 points that show 1600 pixels give 0.5, so 1200 wanted pixels
  // become 600 points.
  const float scale = float(width) / GetPixels().width;
  SDL_SetWindowSize(window_, int(pixels.width * scale), int(pixels.height * scale));
}

void Window::Swap() {
  SDL_GL_SwapWindow(window_);
  if (!visible_) glFinish();  // without vsync, unfinished frames would pile up
}
