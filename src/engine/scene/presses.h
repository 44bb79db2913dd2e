// Which clicks count, and for whom. A finger takes half a second: a press means what stood there when it set out. That one gets it,
// wherever it stands by now, and nobody does once it has gone or is about something else. What a press has brought by the next frame
// is meant at once, and so is what lay behind its window, when that closes; what the server's answer opens comes by itself. Where the
// player has just pressed the finger never left, and means the same as before. Drags go on all the time.
//
// Whatever can be pressed is looked at ten times a second, and before and after each press, so most changes need no word. These do:
// what the player scrolls or waits for is expected (Expect), a row says what it is about (Meaning), a question that is asked anew gives
// its button another tag, and news step back when a press goes through them ("passed").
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
  // What has just come there is meant at once, though no press has brought it.
  void Expect(const XWidget& widget);
  bool IsReady(const XNode& button) const;  // else its window has just come, and presses mean what it covers

  // The player has pressed nothing for a while, and sees what comes before the next press.
  bool IsIdle(double seconds = kLooksOn) const { return now_ >= acted_at_ + seconds; }
  // The press under way repeats the last one before anybody could read what has changed.
  bool IsDoubleTap() const { return last_.beat > 0 && last_.beat < kReach; }
  // It means something that has just come into an old window, or says something else, so that nobody can have read it yet.
  bool HasChanged() const { return last_.is_unread && now_ < last_.time + kReach; }
  void Wait();                             // for tests, whose fingers lose no time
  std::function<void(Point at)> on_press;  // told of each that counts, before whoever is pressed

  // For the router.
  struct Meant {
    Ref<XWidget> widget;  // none: the ground
    Point shift;          // so far it has moved away under the finger
    bool counts = true;   // false: nobody is meant
    int id = 0;           // of the widget, which may be written anew
  };
  Meant Begin(int touch, Point at);
  Point GetShift(int touch) const { return Get(touch).shift; }
  bool IsMeant(int touch) const { return Get(touch).counts; }      // else it may only become a drag
  XWidget* GetPressed(int touch) const;                            // as it has been written anew since
  bool IsClick(const Touch& touch, const XWidget* pressed) const;  // at its end

 private:
  static constexpr double kReach = 0.5, kLooksOn = 3, kLongAgo = -1e9;  // seconds
  // Something that can be pressed, as it was in a look.
  struct Seen {
    Weak<XWidget> widget{};
    int id = 0;  // stays when it is written anew
    int on = 0;  // the next one around it; 0: none
    Rect at{};   // on the screen, as much as shows
    Point corner{};
    std::string about{};
    bool is_ground = false;    // of a window: nobody aims at it
    bool is_hidden = false;    // nobody has seen it yet
    bool is_expected = false;  // or something that it stands on
    double came_at = 0;        // its window
  };
  struct Look {
    double time = 0;
    bool is_by_player = false;  // what has changed since the one before
    std::vector<Seen> seen{};   // who lies in front comes first
    std::unordered_map<const XNode*, size_t> places{};

    const Seen* Find(const XNode* widget) const;
    const Seen* Find(int id) const;
    bool IsOn(int id, int ground) const;           // or it is that one
    const Seen& GetWindow(const Seen& one) const;  // the outermost around it
    std::string GetChoice(const Seen& one) const;  // beside it
  };
  struct Press {
    Point at;
    double time = kLongAgo;
    double beat = 0;              // seconds since the one before, if that was the same
    std::optional<Seen> meant{};  // none: the ground
    std::string choice{};
    int window = 0;            // around it
    bool has_brought = false;  // something else to where it was
    bool is_unread = false;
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
  Press Describe(const Meant& meant, Point at) const;

  void TakeLook();
  void Add(XNode& node, Around around, Look& look);
  const Seen* FindBefore(const Seen& one) const;
  void Judge(Seen& one, const Around& around, const Seen* before, bool is_by_player) const;

  double now_ = 0, next_look_ = 0, acted_at_ = -kLooksOn;
  std::deque<Look> looks_;  // of the last half second, the latest at the end
  int last_id_ = 0;
  bool has_acted_ = false;  // since then
  std::set<const XNode*> expected_;

  std::map<int, Meant> touches_;  // without their widgets
  Press last_;                    // that counted
};
