// The map of a scene: its tiles, paths over them, and its ground, which is only loaded near the view.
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
  // Adds the map to the scene, below everything else.
  static Ref<GameMap> create(GameScene& scene);
  explicit GameMap(GameScene& scene) : scene_(scene) {}
  const char* getKind() const override { return "GameMap"; }

  // land.h describes the file. `pictures` is the folder of the ground's pictures, pic0_0.jpg for the lower
  // left 512 pixels; missing ones are painted.
  bool load(const std::string& path, const std::string& pictures);
  void takeGround(GameMap& same) { std::swap(pieces_, same.pieces_); }  // of another map of this file

  void setViewCenterPoint(float x, float y);  // in pixels of the map
  void setCameraScale(float scale);
  // Loads the ground that a view with this centre shows. Returns the number of missing pieces: must be called
  // each frame until there are none.
  int loadGround(float x, float y);

  // Tiles count from the lower left.
  int getLogicWidth() const;
  int getLogicHeight() const;
  std::optional<int> getZoneInfo(int x, int y) const;  // none: outside
  void setZoneInfo(int x, int y, int zone);            // also for paths
  void resetZoneInfo(int x, int y);                    // to that of the file

  // Returns the number of points of the path; 1 or less: there is none. Point 0 is the start, and each next
  // one an adjacent tile.
  int findPath(Tile from, Tile to);
  Tile getFindPathPoint(int index) const { return path_.at(size_t(index)); }

  void Draw(Canvas& canvas) override;
  void drawGround(Canvas& canvas, const Rect& area, Color4B tint) const;  // its pieces in `area`, for Front
  bool hidesOneMore() { return ++hidden_ <= kMostHidden; }                // limits the draw calls for a crowd
  const std::shared_ptr<const Land>& getLand() const { return land_; }    // null without a map

 protected:
  void OnEvent(NodeEvent event) override;  // Exit releases its pictures

 private:
  struct Piece {
    Ref<Picture> picture;
    bool is_file = false;
    double next_try = 0;  // when its file is requested, until it is loaded
  };
  bool IsInside(int x, int y) const;
  size_t Index(int x, int y) const { return size_t(y * getLogicWidth() + x); }
  Point PlaceOf(size_t piece) const;
  std::string PathOf(Point piece) const;
  Rect ViewOf(Point centre) const;
  std::vector<Point> FindMissing(const Rect& area, float reach = 0);  // pieces in it or near it
  void Paint(Point piece);
  void Release(size_t piece);
  const Picture* Find(Piece& piece, Point at);

  GameScene& scene_;
  std::shared_ptr<const Land> land_;
  std::string pictures_;
  std::vector<uint8_t> zones_;  // with the changes by setZoneInfo
  PathFinder path_finder_;
  std::vector<Tile> path_;
  std::vector<Piece> pieces_;  // of the ground, row by row
  int columns_ = 0;
  static constexpr int kMostHidden = 40;
  int hidden_ = 0;  // figures, in this frame
  Point centre_;
  float scale_ = 1;
};
