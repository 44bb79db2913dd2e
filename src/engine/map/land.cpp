/*
 * Turns the text file of a map into a Land. LandReader applies each line at once to the zones,
 * areas and things, so the order of lines matters: the size comes first, and later lines change
 * what earlier ones left on their tiles. Finish runs after the last line, sorts the things for
 * painting and marks the tiles behind them. Load gives out the result as constant and shared, or
 * null after the first error. Random choices come from places and names, so a file gives the same
 * map each time.
 */
#include "engine/map/land.h"

#include <algorithm>
#include <sstream>

#include "engine/art/chance.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/map/zone.h"

namespace {

using Painters::Chance;
using Painters::Noise;

// Limits the map's sides and the numbers in a line; coordinates may be four times as large, to
// reach beyond the map.
constexpr float kLargest = 1000;  // tiles

// The same way or outline with its corners rounded off, and no longer quite straight.
std::vector<Point> Round(const std::vector<Point>& corners, bool closed) {
  constexpr float kStep = 48, kSway = 22;  // pixels
  const int count = int(corners.size());
  // A closed outline wraps around, while an open line repeats its end points, so that each stretch
  // has the four points it needs.
  auto corner = [&](int i) {
    return corners[size_t(closed ? (i + count) % count : std::clamp(i, 0, count - 1))];
  };
  std::vector<Point> line;
  // An open line has one stretch less than it has corners.
  for (int i = 0; i < count - !closed; ++i) {
    const Point a = corner(i - 1), b = corner(i), c = corner(i + 1), d = corner(i + 2);
    // A Catmull-Rom curve from b to c: t = 0 gives b and t = 1 gives c, so it passes through the
    // corners, and a and d only set its direction there.
    const Point bend = a * 2 - b * 5 + c * 4 - d, sway = (b - c) * 3 + d - a;
    // 200 pixels give 4 steps. Two equal corners still give one.
    const int steps = std::clamp(int((c - b).Length() / kStep), 1, 200);
    for (int step = 0; step < steps; ++step) {
      const float t = float(step) / float(steps);
      const Point at = b + ((c - a) * t + bend * (t * t) + sway * (t * t * t)) * 0.5f;
      // Shifts by up to 11 pixels each way. The shift depends on the place alone, so two outlines
      // through the same point stay together.
      line.push_back(at + Point{Noise(at.y / 130, 5) - 0.5f, Noise(at.x / 170, 6) - 0.5f} * kSway);
    }
  }
  // The stretches stop short of their ends, so the last corner is still missing.
  if (!closed) line.push_back(corners.back());
  return line;
}

// The outline of a way. `tip`: length of its pointed end.
std::vector<Point> Widen(const std::vector<Point>& line, float width, float tip) {
  std::vector<Point> left, right;
  for (size_t i = 0; i < line.size(); ++i) {
    // From the previous point to the next, so both sides turn evenly at a bend. At the ends the
    // point itself stands in for the missing neighbour.
    const Point along = line[std::min(i + 1, line.size() - 1)] - line[i ? i - 1 : 0];
    // At a right angle to the way and half its width long: for a width of 100, 200,0 gives 0,50.
    // The lower limit avoids a division by zero where points coincide.
    const Point aside = Point{-along.y, along.x} * (width / 2 / std::max(along.Length(), 0.01f));
    left.push_back(line[i] + aside);
    right.push_back(line[i] - aside);
    // Only the far end gets a point. Without a tip both sides have the same number of points, and
    // PaintBridge relies on that to find its corners.
    if (tip > 0 && i + 1 == line.size())
      left.push_back(line[i] + along * (tip / std::max(along.Length(), 0.01f)));
  }
  // The right side goes backwards, so that the two sides form one ring.
  left.insert(left.end(), right.rbegin(), right.rend());
  return left;
}

// Calls `call` where the outline crosses the row `y`, with 1 if it goes upwards, else -1.
template <class F>
void EachCrossing(const std::vector<Point>& outline, float y, F call) {
  for (size_t i = 0; i < outline.size(); ++i) {
    const Point a = outline[i], b = outline[i + 1 < outline.size() ? i + 1 : 0];
    // A corner on the row itself counts as below it, so two sides that meet there are not both
    // counted by mistake. Level sides are skipped, which also rules out a division by zero.
    if ((a.y <= y) != (b.y <= y)) call(a.x + (y - a.y) / (b.y - a.y) * (b.x - a.x), b.y > a.y ? 1 : -1);
  }
}

}  // namespace

bool Land::Area::Contains(Point p) const {
  // Adds up the crossings to the right of the point. Where a way overlaps itself the sum is 2 or
  // -2 and the point is still inside, as in the tile search of Each.
  int turns = 0;  // of the outline around the point
  if (box.Contains(p)) EachCrossing(outline, p.y, [&](float x, int turn) { turns += x > p.x ? turn : 0; });
  return turns != 0;
}

// Writes to the Land while it reads, so after an error that is half done and has to be dropped, as
// Load does.
class LandReader {
 public:
  explicit LandReader(Land& land) : land_(land) {}

  // Returns an error message; "": the line is valid.
  std::string Read(const std::string& text) {
    std::istringstream line(text);
    std::string word, name;
    if (!(line >> word) || word[0] == '#') return "";
    // Shows that the file is complete; Load refuses one without this line.
    if (word == "end") return is_whole_ = true, "";
    if (word == "size") return ReadSize(line) ? "" : "no size for a map";
    // The lines below write to tiles, which only exist once the size is known.
    if (land_.zones.empty()) return "the size comes first";
    if (word == "ground") return line >> land_.ground ? "" : "no name";
    const SceneryKind* kind = nullptr;
    if (word == "put" || word == "some" || word == "fill")
      if (!(line >> name) || !(kind = FindScenery(name))) return "no such thing: " + name;
    if (!ReadPlaces(line)) return "no places";
    if (word == "put") {
      // A number sets the width in tiles, else the kind does. The seed comes from the place before
      // it is cut to whole tiles.
      for (Point place : places_)
        Add(*kind, int(place.x), int(place.y), number_ > 0 ? int(number_) : kind->width,
            Painters::Mix(uint32_t(int(place.x * 7919 + place.y))));
    } else if (word == "some") {
      // The number is a share here. It is cleared before the call, or MakeArea would take it for
      // the width of a way.
      Scatter(*kind, std::exchange(number_, 0));
    } else if (word == "fill") {
      Scatter(*kind, 1);
    } else if (word == "safe") {
      // The cover only matters for the shape: this area is not kept, so nothing of it is painted.
      Each(MakeArea(Land::Cover::Grass), [&](size_t tile) {
        if (land_.zones[tile] != ZONE_TYPE_BLOCK) land_.zones[tile] = ZONE_TYPE_SAFE;
      });
    } else {
      if (!Lay(word)) return "no such line";
      // Checked after the area was laid, which does no harm, as an error discards the whole Land.
      if (number_ == 0 && places_.size() < 3) return "an area needs three corners";
    }
    return "";
  }

  bool IsWhole() const { return is_whole_; }
  void Finish() {
    // From the back to the front. Things on the same line keep their order.
    std::stable_sort(land_.things.begin(), land_.things.end(),
                     [](const Scenery& a, const Scenery& b) { return a.base.y > b.base.y; });
    for (const Scenery& thing : land_.things) {
      const Rect& base = thing.base;
      // The strip behind the base, as deep as the thing is high enough to hide. This waits until
      // all lines are read, because they compare zones with ZONE_TYPE_BLOCK, which a shadowed tile
      // would no longer equal.
      Each({base.x, base.y + base.height, base.width, thing.kind->hides * thing.scale}, [&](size_t tile) {
        // A tile behind several things is changed just once.
        if (land_.zones[tile] < ZoneType::ShadowBegin) land_.zones[tile] += ZoneType::ShadowDelta;
      });
    }
  }

 private:
  bool ReadSize(std::istream& line) {
    Size size, tile;
    if (!(line >> size.width >> size.height >> tile.width >> tile.height)) return false;
    // NaN fails these comparisons, too. The limits keep the number of tiles at a million or less.
    auto fits = [](Size s, float most) {
      return s.width >= 1 && s.height >= 1 && s.width <= most && s.height <= most;
    };
    if (!fits(size, kLargest) || !fits(tile, 512)) return false;
    land_.width = int(size.width);
    land_.height = int(size.height);
    land_.tile = tile;
    land_.zones.assign(size_t(land_.width * land_.height), ZONE_TYPE_NONE);
    covers_.assign(land_.zones.size(), Land::Cover::Grass);
    return true;
  }

  bool ReadPlaces(std::istream& line) {
    number_ = 0;
    places_.clear();
    for (std::string word; line >> word;) {
      Point p;
      // "3,4" is a place and "3" is the number; if there are several numbers, the last one counts.
      const bool is_place = std::sscanf(word.c_str(), "%f,%f", &p.x, &p.y) == 2;
      if (!is_place && std::sscanf(word.c_str(), "%f", &number_) != 1) return false;
      // Asks for what is valid and negates it, so that NaN is refused as well.
      if (!(std::fabs(p.x) + std::fabs(p.y) <= 4 * kLargest && number_ >= 0 && number_ <= kLargest))
        return false;
      if (is_place) places_.push_back(p);
    }
    return !places_.empty();
  }

  Land::Area MakeArea(Land::Cover cover) const {
    using enum Land::Cover;
    // With a number the places are the middle line of a way, without one the corners of an area.
    // Paved ground and bridges keep straight sides.
    const bool is_way = number_ > 0, is_built = cover == Paved || cover == Bridge;
    const Size tile = land_.tile;
    Land::Area area{cover, places_, {}};
    for (Point& p : area.outline) p = {p.x * tile.width, p.y * tile.height};
    if (!is_built) area.outline = Round(area.outline, !is_way);
    // The width is in tiles of average size: 3 with tiles of 60 x 40 makes 150 pixels.
    if (is_way)
      area.outline = Widen(area.outline, number_ * (tile.width + tile.height) / 2, is_built ? 0 : 40);
    // Taken after rounding and widening, as both move points outwards. ReadPlaces has made sure
    // that there is at least one.
    Point low = area.outline[0], high = low;
    for (Point p : area.outline) {
      low = {std::min(low.x, p.x), std::min(low.y, p.y)};
      high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    area.box = {low.x, low.y, high.x - low.x, high.y - low.y};
    return area;
  }

  // Calls `call` for every tile with its centre in `box`.
  template <class F>
  void Each(const Rect& box, F call) const {
    const Size tile = land_.tile;
    // The first tile whose centre is not before `from`: 100 with tiles of 64 gives 2, as the
    // centre of tile 1 is at 96. The far side is exclusive, so boxes side by side share no tile.
    auto first = [](float from, float size) { return std::max(0, int(std::ceil(from / size - 0.5f))); };
    for (int y = first(box.y, tile.height); y < land_.height; ++y) {
      if ((float(y) + 0.5f) * tile.height >= box.y + box.height) break;
      for (int x = first(box.x, tile.width); x < land_.width; ++x) {
        if ((float(x) + 0.5f) * tile.width >= box.x + box.width) break;
        call(size_t(y * land_.width + x));
      }
    }
  }
  template <class F>
  void Each(const Land::Area& area, F call) const {
    // Cuts the outline with the middle line of each row. Between two crossings the sum of turns
    // tells whether that stretch is inside, and its box is one row high, so the other Each visits
    // just the tiles of this row.
    std::vector<std::pair<float, int>> sides;
    for (int y = 0; y < land_.height; ++y) {
      const float middle = (float(y) + 0.5f) * land_.tile.height;
      if (middle < area.box.y || middle > area.box.y + area.box.height) continue;
      sides.clear();
      EachCrossing(area.outline, middle, [&](float x, int turn) { sides.push_back({x, turn}); });
      std::sort(sides.begin(), sides.end());
      int turns = 0;
      for (size_t i = 0; i + 1 < sides.size(); ++i)
        if (turns += sides[i].second)
          Each(Rect{sides[i].first, float(y) * land_.tile.height, sides[i + 1].first - sides[i].first,
                    land_.tile.height},
               call);
    }
  }

  bool Lay(const std::string& word) {
    using enum Land::Cover;
    static const std::map<std::string, Land::Cover> kCovers = {
        {"water", Water}, {"road", Road}, {"paved", Paved}, {"bridge", Bridge}};
    auto found = kCovers.find(word);
    if (found == kCovers.end()) return false;
    land_.areas.push_back(MakeArea(found->second));
    // The last line wins: a bridge over water makes its tiles passable again. It would also clear
    // the block of a thing put there earlier, so things belong after the ground they stand on.
    Each(land_.areas.back(), [&](size_t tile) {
      covers_[tile] = found->second;
      land_.zones[tile] = found->second == Water ? ZONE_TYPE_BLOCK : ZONE_TYPE_NONE;
    });
    return true;
  }

  void Add(const SceneryKind& kind, int left, int low, int width, uint32_t seed, float scale = 1,
           Point aside = {}) {
    const Size tile = land_.tile;
    const Point at{float(left) * tile.width, float(low) * tile.height};
    const Size size{float(width) * tile.width, float(kind.depth) * tile.height};
    // The tiles are blocked at the whole position, while `aside` only moves the picture. Tiles
    // outside the map are left out by Each.
    Each(Rect{at.x, at.y, size.width, size.height}, [&](size_t t) { land_.zones[t] = ZONE_TYPE_BLOCK; });
    land_.things.push_back({&kind, {at.x + aside.x, at.y + aside.y, size.width, size.height}, scale, seed});
  }

  // Puts a thing on that share of the free tiles, small where it would hide a way. `share` 1: the area
  // becomes impassable.
  void Scatter(const SceneryKind& kind, float share) {
    const bool dense = share >= 1;
    Land::Area area = MakeArea(dense ? Land::Cover::Thicket : Land::Cover::Grass);
    Each(area, [&](size_t tile) {
      // The name is part of the seed, so two kinds scattered over one area do not choose the same
      // tiles.
      const uint32_t seed = Painters::Mix(uint32_t(tile) ^ Painters::HashOf(kind.name));
      if (covers_[tile] != Land::Cover::Grass || land_.zones[tile] == ZONE_TYPE_BLOCK) return;
      // Comes before the draw below, so that the 40% of tiles without a plant are blocked, too.
      if (dense) land_.zones[tile] = ZONE_TYPE_BLOCK;
      if (Chance(seed, 1) >= (dense ? 0.6f : share)) return;
      int open = 0;  // tiles behind it
      // Looks at up to four tiles straight behind and stops at a way or, unless dense, at
      // something built on grass. Beyond the map's edge there is nothing to hide, so those count
      // as open. The comparison with Water relies on the order of the covers.
      for (size_t at = tile; open < 4; ++open) {
        at += size_t(land_.width);
        if (at >= covers_.size()) continue;
        const bool is_built =
            !dense && covers_[at] == Land::Cover::Grass && land_.zones[at] == ZONE_TYPE_BLOCK;
        if (covers_[at] > Land::Cover::Water || is_built) break;
      }
      // Eight shapes, so that PaintThing can use its stamps again.
      const uint32_t shape = seed & 7;
      // The first value goes from 0.85 to 1.2. With a way right behind, the second limits it to
      // 0.3, after two open tiles to 0.7, and after four to 1.1.
      const float scale = std::min(0.85f + 0.05f * float(shape), 0.3f + 0.2f * float(open));
      const Point aside{(Chance(seed, 3) - 0.5f) * 0.6f, 0.2f + 0.4f * Chance(seed, 4)};  // not all in line
      Add(kind, int(tile) % land_.width, int(tile) / land_.width, kind.width, shape, scale,
          {aside.x * land_.tile.width, aside.y * land_.tile.height});
    });
    // Put first, so that water and ways are painted over the thicket, wherever its line stands in
    // the file.
    if (dense) land_.areas.insert(land_.areas.begin(), std::move(area));
  }

  Land& land_;
  bool is_whole_ = false;
  float number_ = 0;
  std::vector<Point> places_;
  std::vector<Land::Cover> covers_;  // by tile
};

std::shared_ptr<const Land> Land::Load(const std::string& path) {
  const std::string file = path.substr(0, path.rfind('.')) + ".map";
  // The small map loads the scene's map, too.
  static std::pair<std::string, std::weak_ptr<const Land>> last;
  const std::string source = UtilEx::readText(file);
  // Compares the text, not the name, so a changed file is read again. The weak pointer does not
  // keep a Land alive that no map uses.
  if (auto loaded = last.second.lock(); loaded && last.first == source) return loaded;
  auto land = std::make_shared<Land>();
  LandReader reader(*land);
  std::istringstream text(source);
  int number = 0;
  for (std::string line; std::getline(text, line);) {
    ++number;
    const std::string error = reader.Read(line);
    if (error.empty()) continue;
    LogWarning("no map: " + file + ":" + std::to_string(number) + ": " + error);
    return nullptr;
  }
  if (land->zones.empty() || !reader.IsWhole()) {
    LogWarning("no map: " + file + (text.str().empty() ? " is missing or empty" : " is cut off"));
    return nullptr;
  }
  // Before the Land is remembered and given out, since it is constant from then on.
  reader.Finish();
  last = {source, land};
  return land;
}
