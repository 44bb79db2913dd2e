#include "engine/map/game_map.h"

#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/map/ground.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/game_scene.h"

using namespace std::string_literals;

namespace {
constexpr float kPiece = 512;      // pixels
constexpr float kSharpest = 1.5f;  // pixels of the frame for one of the map; more would only take time
constexpr const char* kPainted = " painted";
}  // namespace

Ref<GameMap> GameMap::create(GameScene& scene) {
  auto map = Make<GameMap>(scene);
  map->setAnchorPoint(0, 0);
  scene.addChildToRenderGroup(map, GRQ_MAP);
  return map;
}

bool GameMap::load(const std::string& path, const std::string& pictures) {
  land_ = Land::Load(path);
  pictures_ = pictures;
  const Land none, &land = land_ ? *land_ : none;
  zones_ = land.zones;
  path_finder_ = PathFinder(land.width, land.height);
  for (int y = 0; y < land.height; ++y)
    for (int x = 0; x < land.width; ++x) path_finder_.SetBlocked({x, y}, IsBlockZone(zones_[Index(x, y)]));
  const Size size = land.GetSize();
  columns_ = int(std::ceil(size.width / kPiece));
  pieces_.assign(size_t(columns_ * int(std::ceil(size.height / kPiece))), {});
  setContentWH(size.width, size.height);
  scene_.SetWorldSize(size);
  return land_ != nullptr;
}

// --- the view ---

void GameMap::setViewCenterPoint(float x, float y) {
  centre_ = {x, y};
  const Rect view = scene_.GetViewRect();
  const Size map = getContentSize();
  auto keep_inside = [](float centre, float view, float map) {
    return view >= map ? map / 2 : std::clamp(centre, view / 2, map - view / 2);
  };
  scene_.SetCamera({keep_inside(x, view.width, map.width), keep_inside(y, view.height, map.height)}, scale_);
}

void GameMap::setCameraScale(float scale) {
  if (!(scale > 0)) return;
  scale_ = scale;
  scene_.SetCamera(centre_, scale);
  setViewCenterPoint(centre_.x, centre_.y);
}

void GameMap::Draw(Canvas& canvas) {
  if (!Engine::Instance->GetOptions().gpu) return;
  constexpr float kAhead = 200;  // so that most pieces are there before they come into view
  std::optional<Point> missing;
  float nearest = 0;
  for (size_t i = 0; i < pieces_.size(); ++i) {
    const Point at = PlaceOf(i);
    auto is_near = [&](float reach) {
      return canvas.Shows({at.x - reach, at.y - reach, kPiece + 2 * reach, kPiece + 2 * reach});
    };
    if (!is_near(kAhead)) {
      if (pieces_[i].picture && !is_near(2 * kAhead)) Leave(i);
      continue;
    }
    const Picture* picture = Find(pieces_[i], at);
    if (picture) canvas.Draw(*picture, {at.x, at.y, picture->size.width, picture->size.height});
    const float distance = (at + Point{kPiece / 2, kPiece / 2} - centre_).Length();
    if (!picture && (!missing || distance < nearest)) missing = at, nearest = distance;
  }
  if (!missing) return;  // one at a time, so that the next is the one that is missed most then
  const Rect area{missing->x, missing->y, kPiece, kPiece};
  Engine::Get<Pictures>().Prepare(PathOf(*missing) + kPainted,
                                  [land = land_, area, scale = std::min(canvas.pixels, kSharpest)] {
                                    return PaintGround(*land, area, {kPiece, kPiece}, scale);
                                  });
}

Point GameMap::PlaceOf(size_t piece) const {
  return {float(piece % size_t(columns_)) * kPiece, float(piece / size_t(columns_)) * kPiece};
}

// Pieces are large: those left behind make room for the next, or figures would have to.
void GameMap::Leave(size_t piece) {
  pieces_[piece] = {};
  const std::string path = PathOf(PlaceOf(piece));
  for (const std::string& name : {path, path + kPainted}) Engine::Get<Pictures>().Release(name);
}

void GameMap::OnEvent(const char* event) {
  if (event != "exit"s) return;
  for (size_t i = 0; i < pieces_.size(); ++i)
    if (pieces_[i].picture) Leave(i);
}

std::string GameMap::PathOf(Point piece) const {
  return pictures_ + "pic" + std::to_string(int(piece.x / kPiece)) + "_" +
         std::to_string(int(piece.y / kPiece)) + ".jpg";
}

// Its file, as soon as that is there, else what was painted.
const Picture* GameMap::Find(Piece& piece, Point at) {
  if (piece.is_file) return piece.picture;
  const std::string path = PathOf(at);
  auto& pictures = Engine::Get<Pictures>();
  if (!std::exchange(piece.asked, true)) Engine::Get<ResourceMgr>().asyncLoadTexture(path, nullptr);
  if (auto file = pictures.GetLoaded(path)) {
    piece.picture = file;
    piece.is_file = true;
  } else if (!piece.picture) {
    piece.picture = pictures.GetLoaded(path + kPainted);
  }
  return piece.picture;
}

// --- tiles ---

int GameMap::getLogicWidth() const { return land_ ? land_->width : 0; }
int GameMap::getLogicHeight() const { return land_ ? land_->height : 0; }
bool GameMap::IsInside(int x, int y) const {
  return x >= 0 && y >= 0 && x < getLogicWidth() && y < getLogicHeight();
}

std::optional<int> GameMap::getZoneInfo(int x, int y) const {
  if (!IsInside(x, y)) return {};
  return zones_[Index(x, y)];
}

void GameMap::setZoneInfo(int x, int y, int zone) {
  if (!IsInside(x, y)) return;
  zones_[Index(x, y)] = uint8_t(zone);
  path_finder_.SetBlocked({x, y}, IsBlockZone(zone));
}

void GameMap::resetZoneInfo(int x, int y) {
  if (IsInside(x, y)) setZoneInfo(x, y, land_->zones[Index(x, y)]);
}

int GameMap::findPath(Tile from, Tile to) {
  path_ = path_finder_.Find(from, to);
  return int(path_.size());
}
