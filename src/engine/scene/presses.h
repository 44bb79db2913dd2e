// Which clicks count. Nobody means to press what has just taken the place of something else, so near the last press a click
// counts only once the same has stood there for a moment; who presses at a beat has a longer one, for the next press comes by
// habit. What comes, changes or goes without a press takes none for a moment, wherever it stands: who presses on what has come is
// meant to reach the button that it lies over. Drags go on all the time.
#pragma once
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

class XButton;
class XNode;
class XWidget;

// For widgets that stay and ask for something else: what a press on it is about. The words of buttons are known.
struct Meaning {
  virtual ~Meaning() = default;
  virtual std::string getMeaning() const = 0;
};

// Reached with Engine::Get<Presses>().
class Presses {
 public:
  static constexpr double kMoment = 0.5;  // seconds

  void Update(double elapsed);  // each frame
  // The last click has cost that much: the next one may buy something else, unless the price is the same again. One that is under way
  // has bought nothing yet.
  void TellPaid(double price);
  // Presses in this window mean something else, but for those on a node there.
  void RenewIn(const XNode& window, const XNode& but);
  // Those on this node do: it has come or changed. Or it has gone, and what stands behind it isn't meant yet.
  void RenewOn(XNode& node, double seconds = kMoment);
  // The same of a window that has come: its buttons look ready only once they are.
  void Introduce(XNode& node, double seconds = kMoment);
  bool IsReady(const XNode& button) const;
  // The player goes through what it offers: the next is meant, too.
  void Expect(XNode& button, double seconds);
  // It is about something else than before. What the player has just chosen is meant at once.
  void TellChange(XNode& node);
  void TellTitle(XButton& button);  // the same, if it has other words now

  // While it lives, all that happens is the player's doing.
  struct Act {
    Act();
    ~Act();
  };
  bool IsActing() const { return acts_ > 0; }
  bool HasActed() const { return now_ < acted_at_ + kAnswered; }  // what happens may still follow from that
  // The player has pressed nothing for a while, and sees what comes before the next press.
  bool IsWatching() const { return now_ >= acted_at_ + kLooksOn; }
  void Wait();                             // for tests, whose fingers lose no time
  std::function<void(Point at)> on_press;  // told of each that counts, before whoever is pressed

  // For the router, which asks whether a touch that ends is a click that doesn't count.
  struct Covered {
    XWidget* widget = nullptr;  // who takes it
    XNode* by = nullptr;        // its `passed`, a Field of std::function<void()>, is told
  };
  Covered FindCovered(Point at) const;
  void Begin(int id, Point at, bool covered);
  bool IsDropped(int id, Point start, Point end);

 private:
  static constexpr double kAnswered = 1, kLooksOn = 3;  // seconds
  struct Target {
    Weak<XWidget> widget;
    bool is_ground = true;
    std::string meaning;
    bool operator==(const Target& other) const;
  };
  static Target GetTarget(Point at);
  void Look();
  void Change(double seconds = kMoment);
  bool Counts(Point at);
  bool IsExpected(const XNode* button) const;
  bool IsMeantForOthers(Point at);

  double now_ = 0, counts_from_ = 0;  // that press, while the same stands there
  double beat_ = 0;                   // seconds between the last two presses of the same; 0: no such
  bool is_same_ = false;              // as at that press
  Point last_{-1000, -1000};          // press that counted
  Target target_;                     // what stands there
  std::set<int> early_, covered_;  // touches that began too soon, and those that reach what was there before

  struct Changed {
    Weak<XNode> node;
    double from, until;
    bool is_new = false;
  };
  std::vector<Changed> changed_;
  Weak<XNode> expected_;
  double expected_until_ = 0;
  int acts_ = 0;
  double acted_at_ = -kLooksOn, clicked_at_ = -kAnswered;
  double paid_ = 0;
};
