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
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

class XNode;
class XWidget;
struct Touch;

// For widgets that stay and ask for something else: what a press on it is about. The words and the tag of a button are known.
struct Meaning {
  virtual ~Meaning() = default;
  virtual std::string getMeaning() const = 0;
  virtual bool isChosen() const { return false; }  // then buttons beside it act on it
};

// Reached with Engine::Get<Presses>().
class Presses {
 public:
  void Update(double elapsed);     // each frame
  void Act(bool is_press = true);  // before what the player does; false: a finger moves
  void Expect(
      const XWidget& widget);  // what has just come on it is meant at once, though no press has brought it
  bool IsReady(const XNode& button) const;  // else its window has just come, and presses mean what it covers

  // The player has pressed nothing for a while, and sees what comes before the next press.
  bool IsIdle(double seconds = kLooksOn) const { return now_ >= acted_at_ + seconds; }
  // The press under way repeats the last one before anybody could read what has changed.
  bool IsDoubleTap() const { return beat_ > 0 && beat_ < kReach; }
  // It means something that he has just brought there himself, in the same window, and can't have read yet.
  bool HasChanged() const { return has_changed_ && now_ < pressed_at_ + kReach; }
  void Wait();                             // for tests, whose fingers lose no time
  std::function<void(Point at)> on_press;  // told of each that counts, before whoever is pressed

  // For the router.
  struct Meant {
    Ref<XWidget> widget;  // none: the ground
    Point shift;          // so far it has moved away under the finger
    bool counts = true;   // false: nobody is meant
  };
  Meant Begin(int touch, Point at);
  Point GetShift(int touch) const { return Get(touch).shift; }
  bool IsMeant(int touch) const { return Get(touch).counts; }      // else it may only become a drag
  bool IsClick(const Touch& touch, const XWidget* pressed) const;  // at its end

 private:
  static constexpr double kReach = 0.5, kLooksOn = 3, kLongAgo = -1e9;  // seconds
  // Something that can be pressed, as it was in a look.
  struct Seen {
    Weak<XWidget> widget;
    const XNode* on;  // the next one around it
    Rect at;          // on the screen, as much as shows
    Point corner;
    std::string about;
    double came_at;    // its window; long ago if the player has opened it
    bool is_ground;    // of a window: nobody aims at it
    bool is_hidden;    // it comes by itself, and nobody has seen it yet
    bool is_expected;  // or something that it stands on
  };
  struct Look {
    double time = 0;
    bool is_own = false;       // what has changed since the one before is the player's doing
    std::vector<Seen> seen{};  // who lies in front comes first
    std::unordered_map<const XNode*, size_t> places{};

    const Seen* Find(const XNode* widget) const;
    bool IsOn(const XNode* widget, const XNode* ground) const;  // or it is that one
    const XNode* GetWindow(const Seen* one) const;              // the outermost around it
  };
  struct Around;

  Meant Get(int touch) const;
  Meant FindMeant(Point at) const;
  const Seen* FindStood(Point at) const;
  bool IsAgain(Point at) const;
  bool IsBrought(size_t look, Point at) const;
  bool IsKnown(const Seen& one) const;
  const Seen* FindAt(const Look& look, Point at) const;
  static bool IsSame(const Seen* a, const Seen* b);

  void TakeLook();
  void Add(XNode& node, Around around, Look& look) const;

  double now_ = 0, next_look_ = 0, acted_at_ = -kLooksOn;
  std::deque<Look> looks_;  // of the last half second, the latest at the end
  bool has_acted_ = false;  // since then
  std::set<const XNode*> expected_;

  std::map<int, Meant> touches_;  // without their widgets

  // The last press that counted.
  Point last_;
  double pressed_at_ = kLongAgo;
  double beat_ = 0;                // seconds since the one before, if that was the same
  std::optional<Seen> pressed_;    // none: the ground
  std::string choice_;             // beside it
  const XNode* window_ = nullptr;  // around it, only to compare
  bool has_brought_ = false;       // something else to where it was
  bool has_changed_ = false;
};
