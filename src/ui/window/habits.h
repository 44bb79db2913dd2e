// A mixin for windows that need no class of their own: VIEW("XinMo", ClosesWithScene<BigWindow>).
#pragma once
#include "game/scene/api.h"
#include "ui/base_view.h"

// Closes when the scene changes.
template <class Window>
class ClosesWithScene : public Window {
 public:
  void Init() override {
    Window::Init();
    this->Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { this->BaseView::CloseHelper(); });
  }
};
