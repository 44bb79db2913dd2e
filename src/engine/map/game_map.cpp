/*
 * Keeps a map's ground as a grid of square pieces and its tiles as zones. Draw looks for pieces
 * near the view that have no picture. FindMissing requests their files on the way, and Draw has
 * the nearest one painted until its file arrives. It then draws what is in view and releases what
 * is far away. load comes before all else, as it sets the grid, the zones and the path finder. The
 * Land may be shared and stays unchanged: setZoneInfo only writes to this map's own copy of the
 * zones.
 */
#include "engine/map/game_map.h"

#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/map/ground.h"
#include "engine/render/pictures.h"
#include "engine/render/renderer.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/game_scene.h"

namespace {
constexpr float kPiece = 512;      // pixels
constexpr float kSharpest = 1.5f;  // pixels of the frame for one of the map; more would only take time
constexpr double kPause = 10;      // seconds until a missing file is requested again
constexpr const char* kPainted = " painted";

// Files may be larger, to be sharper, or smaller at the map's edges.
Rect BoxOf(const Picture& picture, Point at) {
  // Shrinks a picture to fit a piece, but never enlarges it: 1024 x 512 gets the scale 0.5 and
  // covers 512 x 256, while 300 x 512 keeps its size.
  const float width = picture.size.width, height = picture.size.height,
              scale = std::min(kPiece / std::max(width, height), 1.f);
  return {at.x, at.y, width * scale, height * scale};
}

// Takes a piece as a full square, even if its picture is smaller. One that merely touches the area
// is not near at a reach of 0.
bool IsNear(Point piece, const Rect& area, float reach) {
  return piece.x < area.x + area.width + reach && piece.x + kPiece > area.x - reach &&
         piece.y < area.y + area.height + reach && piece.y + kPiece > area.y - reach;
}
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
  // If loading fails, an empty Land takes its place, so that the tiles, paths and pieces of the
  // previous map do not stay behind.
  const Land none, &land = land_ ? *land_ : none;
  zones_ = land.zones;
  path_finder_ = PathFinder(land.width, land.height);
  // Index takes the row length from land_, so land_ has to be set before this loop.
  for (int y = 0; y < land.height; ++y)
    for (int x = 0; x < land.width; ++x) path_finder_.SetBlocked({x, y}, IsBlockZone(zones_[Index(x, y)]));
  const Size size = land.GetSize();
  // Rounded up, so a partly used piece at the edge counts: a width of 1200 needs 3 columns.
  columns_ = int(std::ceil(size.width / kPiece));
  pieces_.assign(size_t(columns_ * int(std::ceil(size.height / kPiece))), {});
  setContentWH(size.width, size.height);
  scene_.SetWorldSize(size);
  return land_ != nullptr;
}

// --- the view ---

// Keeps the view within the map. If it is larger, the map is centred.
Rect GameMap::ViewOf(Point centre) const {
  const Rect view = scene_.GetViewRect();
  const Size map = getContentSize();
  // Works on one axis. Map 2000, view 800, centre 100: -300 is clamped to 0. Map 800, view 1000:
  // the view begins at -100. The first case also keeps the upper limit of clamp from being
  // negative.
  auto begin = [](float centre, float view, float map) {
    return view >= map ? (map - view) / 2 : std::clamp(centre - view / 2, 0.f, map - view);
  };
  return {begin(centre.x, view.width, map.width), begin(centre.y, view.height, map.height), view.width,
          view.height};
}

void GameMap::setViewCenterPoint(float x, float y) {
  // The wanted centre is kept, not the clamped one, so that setCameraScale can start from it
  // again.
  centre_ = {x, y};
  const Rect view = ViewOf(centre_);
  scene_.SetCamera({view.x + view.width / 2, view.y + view.height / 2}, scale_);
}

void GameMap::setCameraScale(float scale) {
  // Written this way round, the test also refuses NaN.
  if (!(scale > 0)) return;
  scale_ = scale;
  // The scale goes to the scene first, because ViewOf asks the scene for the size of the view. The
  // second call then clamps the centre with that size.
  scene_.SetCamera(centre_, scale);
  setViewCenterPoint(centre_.x, centre_.y);
}

// --- the ground ---

int GameMap::loadGround(float x, float y) {
  // Unlike Draw, this has all missing pieces of the view painted at once. The result counts those
  // missing before the painting, so a later call has to confirm that they are there.
  const std::vector<Point> missing = FindMissing(ViewOf({x, y}));
  for (Point piece : missing) Paint(piece);
  return int(missing.size());
}

void GameMap::Draw(Canvas& canvas) {
  constexpr float kAhead = 200;  // so that most pieces are there before they come into view
  // Starts the count of hidesOneMore anew for the figures, which are drawn after the map.
  hidden_ = 0;
  const Rect view = scene_.GetViewRect();
  // From the centre of the view to the centre of the piece. For a view of 1000 x 600 at 0,0 and
  // the piece at 512,0 it is the length of 268,-44.
  auto distance = [&](Point piece) {
    return (piece + Point{kPiece - view.width, kPiece - view.height} * 0.5f - Point{view.x, view.y}).Length();
  };
  // This also puts newly loaded pictures into pieces_, so the loop below already draws them.
  const std::vector<Point> missing = FindMissing(view, kAhead);
  if (!missing.empty())  // one at a time, as the most urgent one changes while the view moves
    Paint(*std::ranges::min_element(missing, {}, distance));
  for (size_t i = 0; i < pieces_.size(); ++i) {
    const Picture* picture = pieces_[i].picture;
    if (!picture) continue;
    const Point at = PlaceOf(i);
    // Pieces are fetched within 200 pixels of the view but released beyond 400. The gap keeps a
    // view that moves to and fro from loading the same piece again and again.
    if (IsNear(at, view, 0))
      canvas.Draw(*picture, BoxOf(*picture, at));
    else if (!IsNear(at, view, 2 * kAhead))
      Release(i);
  }
}

// Uses the pictures that Draw has found, and requests none: a piece without one is skipped.
void GameMap::drawGround(Canvas& canvas, const Rect& area, Color4B tint) const {
  for (size_t i = 0; i < pieces_.size(); ++i) {
    const Point at = PlaceOf(i);
    if (const Picture* picture = pieces_[i].picture; picture && IsNear(at, area, 0))
      canvas.Draw(*picture, BoxOf(*picture, at), tint);
  }
}

std::vector<Point> GameMap::FindMissing(const Rect& area, float reach) {
  std::vector<Point> missing;
  // Without a GPU nothing counts as missing, so loadGround returns 0 and a caller that waits for
  // it can go on.
  if (!Engine::Instance->GetOptions().gpu) return missing;
  for (size_t i = 0; i < pieces_.size(); ++i) {
    const Point at = PlaceOf(i);
    if (IsNear(at, area, reach) && !Find(pieces_[i], at)) missing.push_back(at);
  }
  return missing;
}

// The name differs from the file's, so both pictures can exist side by side. The task holds its
// own reference to the Land and does not use the map, which may be gone or have loaded another
// Land by the time it runs.
void GameMap::Paint(Point piece) {
  const float scale = std::min(Engine::Get<App>().GetRenderer().pixels, kSharpest);
  Engine::Get<Pictures>().Prepare(PathOf(piece) + kPainted, [land = land_, piece, scale] {
    return PaintGround(*land, {piece.x, piece.y, kPiece, kPiece}, {kPiece, kPiece}, scale);
  });
}

// With 3 columns, piece 4 is in column 1 of row 1, at 512,512.
Point GameMap::PlaceOf(size_t piece) const {
  return {float(piece % size_t(columns_)) * kPiece, float(piece / size_t(columns_)) * kPiece};
}

// Releases a piece. They are large, and would take the memory of figures.
void GameMap::Release(size_t piece) {
  // This also sets next_try back to 0, so the file is requested at once when the piece comes near
  // again.
  pieces_[piece] = {};
  const std::string path = PathOf(PlaceOf(piece));
  for (const std::string& name : {path, path + kPainted}) Engine::Get<Pictures>().Release(name);
}

void GameMap::OnEvent(NodeEvent event) {
  if (event != NodeEvent::Exit) return;
  for (size_t i = 0; i < pieces_.size(); ++i)
    if (pieces_[i].picture) Release(i);
}

// The piece at 512,1024 is pic1_2.jpg.
std::string GameMap::PathOf(Point piece) const {
  return pictures_ + "pic" + std::to_string(int(piece.x / kPiece)) + "_" +
         std::to_string(int(piece.y / kPiece)) + ".jpg";
}

// The file's picture once that is loaded, until then the painted one.
const Picture* GameMap::Find(Piece& piece, Point at) {
  // Once the file's picture is there, the piece is settled and nothing is looked up any more.
  if (piece.is_file) return piece.picture;
  const std::string path = PathOf(at);
  auto& pictures = Engine::Get<Pictures>();
  // next_try starts at 0, so the first call requests the file, and later ones wait for the pause
  // to pass.
  if (const double now = XCommon::getHighPrecisionTime(); now >= piece.next_try) {
    piece.next_try = now + kPause;
    Engine::Get<ResourceMgr>().asyncLoadTexture(path, nullptr);
  }
  // The file replaces a painted picture, never the other way round. Null means that neither is
  // ready, which makes the piece a missing one.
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
// Without a Land the width and height are 0, so each tile is outside and the methods below touch
// neither zones_ nor land_.
bool GameMap::IsInside(int x, int y) const {
  return x >= 0 && y >= 0 && x < getLogicWidth() && y < getLogicHeight();
}

std::optional<int> GameMap::getZoneInfo(int x, int y) const {
  if (!IsInside(x, y)) return {};
  return zones_[Index(x, y)];
}

// Changes the zone and the path finder together, as findPath does not look at zones_.
void GameMap::setZoneInfo(int x, int y, int zone) {
  if (!IsInside(x, y)) return;
  zones_[Index(x, y)] = uint8_t(zone);
  path_finder_.SetBlocked({x, y}, IsBlockZone(zone));
}

void GameMap::resetZoneInfo(int x, int y) {
  if (IsInside(x, y)) setZoneInfo(x, y, land_->zones[Index(x, y)]);
}

int GameMap::findPath(Tile from, Tile to) {
  // Kept for getFindPathPoint until the next search replaces it.
  path_ = path_finder_.Find(from, to);
  return int(path_.size());
}
