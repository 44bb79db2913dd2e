// Which clicks count, and for whom. A finger takes half a second: a press means what stood there when it set out. That one gets it,
// wherever it stands by now, and nobody does once it has gone or is about something else. What the player's own presses bring is
// meant at once; only where he has just pressed the finger never left, and means the same as before. Drags go on all the time.
//
// Nobody tells of changes: whatever can be pressed is looked at ten times a second, and before and after each press.
#pragma once
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

class XNode;
class XWidget;

// For widgets that stay and ask for something else: what a press on it is about. The words and the tag of a button are known.
struct Meaning {
  virtual ~Meaning() = default;
  virtual std::string getMeaning() const = 0;
  virtual bool isChosen() const { return false; }  // then buttons beside it act on it
};

// Reached with Engine::Get<Presses>().
class Presses {
 public:
  void Update(double elapsed);  // each frame
  void Ask(XNode& node);        // everybody waits for it: it is meant at once, though no press brings it
  bool IsReady(const XNode& button) const;  // else its window has just come, and presses mean what it covers

  // While it lives, all that happens is the player's doing.
  struct Act {
    explicit Act(bool is_press = true);  // false: a finger moves
    ~Act();
  };
  bool IsActing() const { return acts_ > 0; }
  // The player has pressed nothing for a while, and sees what comes before the next press.
  bool IsIdle() const { return now_ >= acted_at_ + kLooksOn; }
  // The press under way repeats the last one before anybody could read what has changed.
  bool IsDoubleTap() const { return beat_ > 0 && beat_ < kReach; }
  void Wait();                             // for tests, whose fingers lose no time
  std::function<void(Point at)> on_press;  // told of each that counts, before whoever is pressed

  // For the router.
  struct Meant {
    Ref<XWidget> widget;  // none: the ground
    bool counts = true;   // else its end is no click
    Point shift;          // so far it has moved away under the finger
  };
  Meant Begin(int id, Point at);
  Point GetShift(int id) const;
  bool IsDropped(int id, Point start, Point end);

 private:
  static constexpr double kReach = 0.5, kLooksOn = 3, kLongAgo = -1e9;  // seconds
  struct Seen {
    Weak<XWidget> widget;
    Rect at;  // on the screen, as much as shows
    Point corner;
    std::string about;
    double since = 0;  // what stands on something counts as long as that
    bool is_asked = false;
    std::string choice = {};  // of pressed ones: what is chosen beside them
    bool HasStood(double from) const { return is_asked || since <= from; }
  };
  struct Look {
    double time = 0;
    std::vector<Seen> seen;  // who lies in front comes first
    std::unordered_map<const XNode*, size_t> places;
  };
  struct Touched {
    Point shift;
    bool counts;
    std::optional<Seen> seen;
  };
  struct Around;
  void TakeLook(bool is_asked);
  void Add(XNode& node, Around around, Look& look) const;
  const Seen* Find(const XNode* widget) const;  // as of the last look
  std::optional<Seen> FindStood(Point at) const;
  Meant FindMeant(Point at) const;

  double now_ = 0;
  std::deque<Look> looks_;          // of the last half second, the latest at the end
  std::vector<Weak<XNode>> asked_;  // since the last look
  std::map<int, Touched> touches_;

  Point last_{-1000, -1000};                 // press that counted
  std::optional<Seen> pressed_;              // by it; none: the ground
  double pressed_at_ = kLongAgo, beat_ = 0;  // seconds between the last two presses of the same
  int acts_ = 0;
  bool has_pressed_ = false;  // since the last look
  double acted_at_ = -kLooksOn;
};
