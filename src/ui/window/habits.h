// Mixins for windows: VIEW("XinMo", ClosesWithScene<BigWindow>).
#pragma once
#include "game/scene/api.h"
#include "ui/base_view.h"
#include "ui/media/audio_manager.h"

// Closes when the scene changes.
template <class Window>
class ClosesWithScene : public Window {
 public:
  void Init() override {
    Window::Init();
    this->Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { this->BaseView::CloseHelper(); });
  }
};

// Clicks when it opens and when it closes. A BigWindow does so anyway.
template <class Window>
class OpensWithSound : public Window {
 protected:
  void OpenCallBack() override {
    Window::OpenCallBack();
    AudioManager::Instance->PlayOpenCloseUiEffect();
  }
  void CloseCallBack() override {
    Window::CloseCallBack();
    AudioManager::Instance->PlayOpenCloseUiEffect();
  }
};
