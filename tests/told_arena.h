// An arena without the local server: the test sends all messages, in any order, and sets the role's scene.
#pragma once
#include "game/cross_server/api.h"
#include "game/scene/api.h"
#include "net/entity.h"
#include "tests/game.h"
#include "ui/view_manager.h"

struct ToldArena : testing::Test {
  Game g;
  int scene_id = 1;
  int left = 0;  // how often the role was sent home

  explicit ToldArena(const std::vector<std::string>& modules) : g(modules) {
    g.Stub(SceneApi::GetSceneId, [this] { return scene_id; });
    g.Stub(CrossServer::SendOut, [this] { ++left; });
  }
  void Enter(int id) {
    scene_id = id;
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, id, SceneType{}, 0);
    ViewManager::Instance->CloseAllView();
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    g.Advance(0.5);
  }
};
