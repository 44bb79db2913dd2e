// Buttons of the console that show something in the scene.
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "game/clientcmd/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"

namespace {

// Shows blocked tiles in red. Large maps take some frames.
class BlockView : public Feature {
 public:
  void Init() override {
    Feature::Init();
    auto layer = XLayout::create();
    // With the anchor and the layer at the origin, children can be placed by their world
    // positions.
    layer->setAnchorPoint(0, 0);
    layer_ = layer;
    RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(layer, GRQ_BLOCK);
    timer_ = AddRunQuest(ON(AddRows), 0.01);
    // The rectangles belong to the old map, so the view goes when another scene starts to load.
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int) { DeleteMe(); });
  }
  void Delete() override {
    layer_.Remove();
    Feature::Delete();
  }
  // Hiding keeps the rectangles, so showing them again needs no new pass over the map.
  void Switch() { layer_.SetVisible(!layer_.IsVisible()); }

 private:
  void AddRows() {
    constexpr int kRows = 10;
    const int height = RenderUnit::Instance->GetLogicHeight();
    // `row_` lives on between calls: 25 rows take three calls, with 10, 10 and 5, and the last one
    // stops the timer.
    for (const int end = std::min(row_ + kRows, height); row_ < end; ++row_) AddRow(row_);
    if (row_ >= height) CancelQuest(timer_);
  }
  // Adjacent tiles are one rectangle.
  void AddRow(int y) {
    const int width = RenderUnit::Instance->GetLogicWidth();
    // Runs one step past the last tile, where nothing is blocked, to close a run that reaches the
    // edge. If tiles 3 to 5 are blocked, the box is made at x = 6, three tiles wide and centred
    // between 3 and 5.
    for (int x = 0, from = -1; x <= width; ++x) {
      const bool is_block = x < width && SceneApi::IsBlock(x, y);
      if (is_block && from < 0) from = x;
      if (is_block || from < 0) continue;
      const Point a = RenderUnit::LogicToWorld({float(from), float(y)}),
                  b = RenderUnit::LogicToWorld({float(x - 1), float(y)});
      auto box = XLayout::create(Config::SCENE_TILE_WIDTH * float(x - from), Config::SCENE_TILE_HEIGHT);
      box->setPosition((a.x + b.x) / 2, a.y);
      box->setBackGroundColor({255, 0, 0});
      box->setBackGroundColorOpacity(127);
      layer_.Add(box);
      from = -1;
    }
  }

  Node layer_;
  int row_ = 0, timer_ = 0;
};

void ShowBlocks() {
  // The reference is weak: once the view has deleted itself, the next press builds a new one.
  auto& blocks = Engine::Get<Weak<BlockView>>();
  if (blocks)
    blocks->Switch();
  else
    blocks = Scene::Instance->New<BlockView>().Release();
}

// Adds a copy of the role that only this client knows.
void CopyMainRole() {
  const MainRole* main = Scene::Instance->GetMainRole();
  if (!main) return;
  // A separate copy, so that the changes below don't touch the role's own data.
  auto vo = std::make_shared<RoleVo>(main->GetVo());
  vo->obj_id = 0;
  vo->dir = 1;
  vo->pos_x = main->GetLogicPos().x;
  vo->pos_y = main->GetLogicPos().y;
  if (auto* copy = dynamic_cast<Role*>(Scene::Instance->CreateObj(vo, SceneObjType::Role))) copy->DoStand();
}

const DevWords scene_buttons{DevWords::Buttons,
                             {{"Block", "where nobody can walk", &ShowBlocks},
                              {"CopyMainRole", "another one like the role", &CopyMainRole}}};

}  // namespace
