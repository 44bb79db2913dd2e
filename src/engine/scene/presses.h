// Protects presses from widgets that appear, move or change under the finger. A finger takes half a second to arrive, so a press is for
// what was there half a second ago: it goes to that widget even if it has moved, and follows it until the finger lifts. It is ignored if the
// widget has gone or its label has changed.
// What the player's own press has opened by the next frame counts at once, as does what was behind a window that it has closed; what the
// server's answer opens doesn't. Repeated presses at one place are for the same widget. Drags always work.
//
// Snapshots of all widgets that can be pressed are taken ten times a second, and before and after each press. Features have to help only
// here: Expect() what the player scrolls to or waits for, Meaning for widgets that are reused for other data, Node::SetMeaning for a
// button that comes to ask or cost something else, the field "passed" of an announcement, which is called when a press goes to what it
// covers, the field "moves" of a button that moves with the scene, and "harmless" of what only closes a window or turns its pages.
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

// For widgets that are reused for other data, such as rows: what a press on it is about. Buttons have their title and tag for that.
struct Meaning {
  virtual ~Meaning() = default;
  virtual std::string getMeaning() const = 0;
  virtual bool isChosen() const { return false; }  // selected; then buttons outside the list act on it
};

// Reached with Engine::Get<Presses>().
class Presses {
 public:
  void Update(double elapsed);         // each frame
  void OnInput(bool is_press = true);  // before input is handled; false: a finger only moves
  // Presses on what has just appeared there count at once, though no press has caused it.
  void Expect(const XWidget& widget);
  // False: its window has just appeared, and presses are for what it covers.
  bool IsReady(const XNode& button) const;
  // A widget is there. If the scene gets the press all the same, the widget has just appeared.
  bool IsCovered(Point at) const { return !snapshots_.empty() && FindAt(snapshots_.back(), at); }

  // No input for so many seconds, so the player will notice what appears now.
  bool IsIdle(double seconds = kIdle) const { return now_ >= acted_at_ + seconds; }
  // The current press repeats the last one, faster than anybody can read what has changed.
  bool IsDoubleTap() const { return last_.beat > 0 && last_.beat < kReaction; }
  // The current press repeats an ignored one: the player hasn't paused since, and can't have read what is at that place now. Requests that
  // take something from him check this first, as UpgradeLine::Do and dialogs do. `longest`: seconds after which he must have noticed it, for
  // what he can get again, such as material; pieces and answers to a question need a pause.
  static constexpr double kNoticed = 1;
  bool IsTappingOn(double longest = -kLongAgo) const {
    return last_.taps_on && now_ < last_.time + kReaction && now_ < ignored_.time + longest;
  }
  // The same, or the press is for what has just appeared or changed in a window that was open before, or was covered by another one. Only
  // what the player has opened by a tab or uncovered may be known. Requests that take money check this, as Cost::Send does. Who has pressed
  // there for something free must pause before he pays.
  bool IsDoubtful(double longest = kNoticed) const {
    return (ignored_.pays ? IsTappingOn(longest) : IsTappingOn()) ||
           (last_.is_unread && now_ < last_.time + kReaction);
  }
  void Pay() { last_.pays = true; }  // the current press does, or gets the first of what is sold there
  // For what comes by itself to the place where the player presses, such as the next goods of a shop. He has noticed that change once he has
  // pressed elsewhere, or paused for a second.
  int TellChange() { return series_.time = now_, series_.number; }
  bool HasNoticed(int change) const { return change != series_.number; }
  // The same for the window around the pressed button. What takes real money checks this.
  bool HasNoticedWindow() const { return last_.window <= series_.last_id; }
  void Wait();                             // for tests: the next press counts at once
  std::function<void(Point at)> on_press;  // called for each press that counts, before its widget

  // For TouchRouter.
  struct Meant {
    Ref<XWidget> widget;  // null: the scene
    Point shift;          // how far it has moved since
    bool counts = true;   // false: the press is ignored
    int id = 0;           // of its Target, which outlives the widget
    Point corner{};       // of the Target, when the press began
  };
  Meant Begin(int touch, Point at);
  Point GetShift(int touch) const { return Get(touch).shift; }
  Point GetWay(int touch) const;  // how far the widget has moved since the press began
  bool IsMeant(int touch) const { return Get(touch).counts; }      // false: it may only become a drag
  XWidget* GetPressed(int touch) const;                            // or the widget that has replaced it
  bool IsClick(const Touch& touch, const XWidget* pressed) const;  // at its end

 private:
  static constexpr double kReaction = 0.5, kIdle = 3, kLongAgo = -1e9;  // seconds
  // A widget that can be pressed, as it was in a snapshot.
  struct Target {
    Weak<XWidget> widget{};
    int id = 0;         // the same after the widget was replaced by an equal one
    int parent_id = 0;  // the nearest one around it; 0: none
    Rect at{};          // its visible part on the screen
    Point corner{};
    std::string label{};
    bool is_ground = false;    // the background of a window, which players don't mean to press
    bool is_in_row = false;    // it or one around it has a Meaning
    bool is_hidden = false;    // still transparent
    bool is_expected = false;  // it or one around it, see Expect
    double came_at = 0;        // when its window appeared
  };
  struct Snapshot {
    double time = 0;
    bool is_by_player = false;      // the player has caused the changes since the last one
    std::vector<Target> targets{};  // front to back
    std::unordered_map<const XNode*, size_t> places{};

    const Target* Find(const XNode* widget) const;
    const Target* Find(int id) const;
    bool IsInside(int id, int ancestor) const;         // `id` is `ancestor`, or inside it
    const Target& GetWindow(const Target& one) const;  // the outermost one around it
    std::string GetChoice(const Target& one) const;    // what its press acts on, see isChosen
  };
  struct Press {
    Point at;
    double time = kLongAgo;
    double beat = 0;                // seconds since the last press, if that was on the same widget
    std::optional<Target> meant{};  // none: the scene
    std::string choice{};
    int window = 0;                // id of the window around it
    int last_id = 0;               // windows with a higher one have appeared since
    double changed_at = kLongAgo;  // when it has changed what is at that place
    bool taps_on = false, is_unread = false, is_harmless = false;
    bool acts_on_other = false;  // the choice has changed since
    // Or one before it at that place did. An ignored one also if the last press was elsewhere, or only closed a window there.
    bool pays = false;
  };
  struct Around;

  Meant Get(int touch) const;
  Meant FindMeant(Point at) const;
  const Target* FindAimedAt(Point at) const;
  const Target* FindFollowed(Point at, const Target* stood) const;
  const Target* FindInOtherRow(const Target& stood) const;
  bool IsRepeated(Point at) const;
  bool IsOpenedByPlayer(size_t snapshot, Point at) const;
  bool IsKnown(const Target& one) const;
  const Target* FindAt(const Snapshot& snapshot, Point at) const;
  static bool IsHarmless(const Target* one);
  static bool IsSame(const Target* a, const Target* b);
  Press Describe(const Meant& meant, Point at) const;
  void Ignore(Point at);

  void TakeSnapshot();
  void Add(XNode& node, Around around, Snapshot& snapshot);
  const Target* FindBefore(const Target& one) const;
  void SetVisibility(Target& one, const Around& around, const Target* before, bool is_by_player) const;

  double now_ = 0, next_snapshot_ = 0, acted_at_ = -kIdle;
  std::deque<Snapshot> snapshots_;  // of the last half second, newest last
  int last_id_ = 0;
  bool has_acted_ = false;  // since the last snapshot
  std::set<const XNode*> expected_;

  std::map<int, Meant> touches_;  // by touch id, without widgets
  Press last_;                    // that counted
  Press ignored_;                 // the last one
  double tapped_on_ = kLongAgo;   // when a press has last repeated it
  struct {
    Point at;                // of its last press
    double time = kLongAgo;  // of that, or of a change since
    int number = 0;
    int last_id = 0;  // windows with a higher one have appeared since it began
  } series_;  // of presses on one button, counted or ignored
};
