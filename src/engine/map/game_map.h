// The map of a scene: what its tiles are, the ways over them, and its ground, of which only what is in view
// is loaded.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/map/path_finder.h"
#include "engine/map/zone.h"
#include "engine/render/picture.h"
#include "engine/scene/node.h"

class GameScene;
struct Land;

class GameMap : public XNode {
 public:
  // It lies below everything in the scene, until it is removed from there.
  static Ref<GameMap> create(GameScene& scene);
  explicit GameMap(GameScene& scene) : scene_(scene) {}
  const char* getKind() const override { return "GameMap"; }

  // What the file says stands in land.h. `pictures` is the folder of the ground's pictures, pic0_0.jpg for
  // the lower left 512 pixels; what isn't there is painted.
  bool load(const std::string& path, const std::string& pictures);
  void takeGround(GameMap& same) { std::swap(pieces_, same.pieces_); }  // of another map of this file

  void setViewCenterPoint(float x, float y);  // in pixels of the map
  void setCameraScale(float scale);
  // Has the ground ready that a view of this centre shows. Answers how many pieces of it aren't there yet:
  // ask each frame.
  int loadGround(float x, float y);

  // Tiles count from the lower left.
  int getLogicWidth() const;
  int getLogicHeight() const;
  std::optional<int> getZoneInfo(int x, int y) const;  // nothing: it is outside
  void setZoneInfo(int x, int y, int zone);            // counts for ways too
  void resetZoneInfo(int x, int y);                    // to what the file says

  // How many points the way has; 1 or less: there is none. Point 0 is the start, each next one is beside the
  // one before.
  int findPath(Tile from, Tile to);
  Tile getFindPathPoint(int index) const { return path_.at(size_t(index)); }

  void Draw(Canvas& canvas) override;
  void drawGround(Canvas& canvas, const Rect& area, Color4B tint) const;  // its pieces there, once more
  bool hidesOneMore() { return ++hidden_ <= kMostHidden; }  // else a crowd would take too many draw calls
  const std::shared_ptr<const Land>& getLand() const { return land_; }  // none without a map

 protected:
  void OnEvent(NodeEvent event) override;  // Exit gives back what it shows

 private:
  struct Piece {
    Ref<Picture> picture;
    bool asked = false, is_file = false;
  };
  bool IsInside(int x, int y) const;
  size_t Index(int x, int y) const { return size_t(y * getLogicWidth() + x); }
  Point PlaceOf(size_t piece) const;
  std::string PathOf(Point piece) const;
  Rect ViewOf(Point centre) const;
  std::vector<Point> FindMissing(const Rect& area, float reach = 0);  // pieces in it or near it
  void Paint(Point piece);
  void Leave(size_t piece);
  const Picture* Find(Piece& piece, Point at);

  GameScene& scene_;
  std::shared_ptr<const Land> land_;
  std::string pictures_;
  std::vector<uint8_t> zones_;  // as of now
  PathFinder path_finder_;
  std::vector<Tile> path_;
  std::vector<Piece> pieces_;  // of the ground, row by row
  int columns_ = 0;
  static constexpr int kMostHidden = 40;
  int hidden_ = 0;  // figures, in this frame
  Point centre_;
  float scale_ = 1;
};
