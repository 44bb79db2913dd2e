// Keys, mouse and tilt, as the window reports them, and the layers that listen.
#pragma once
#include "engine/scene/node.h"
#include "engine/scene/touch.h"

// Codes of keys: letters and digits have that of their character ('A', '7').
constexpr int kBackKey = 6;  // Escape on a keyboard

enum class KeyEventType { Pressed, Released };
enum class MouseEventType { Moved, Down, Up };

struct MouseEvent {
  Point cursor;    // screen point, from the lower left
  int button = 0;  // 0 left, 1 right, 2 middle
  int getMouseButton() const { return button; }
  float getCursorX() const { return cursor.x; }
  float getCursorY() const { return cursor.y; }
};

// Gets input while it is in the scene. It has one listener of each kind; a new one replaces it.
class XLayer : public XNode {
 public:
  static Ref<XLayer> create() { return Make<XLayer>(); }
  XLayer();
  ~XLayer() override;
  const char* getKind() const override { return "XLayer"; }

  using KeyListener = std::function<void(int code, KeyEventType kind)>;
  using MouseListener = std::function<void(const MouseEvent& event, MouseEventType kind)>;
  using TiltListener = std::function<void(float x, float y, float z)>;
  void addKeyListener(KeyListener listener) { key_ = std::move(listener); }
  void addTouchListener(int priority, TouchRouter::Listener listener);
  void addMouseListener(MouseListener listener) { mouse_ = std::move(listener); }
  void addAccelerationListener(TiltListener listener) { tilt_ = std::move(listener); }
  void setAccelerometerEnabled(bool enabled) { tilt_enabled_ = enabled; }
  void setAccelerometerInterval(float seconds) { tilt_interval_ = seconds; }
  void removeAllListeners();

 private:
  friend class Input;
  KeyListener key_;
  MouseListener mouse_;
  TiltListener tilt_;
  bool tilt_enabled_ = false;
  float tilt_interval_ = 0.1f;
  int touch_ = 0;
};

// Called by the window. Touches and the left mouse button go to the TouchRouter instead, and keys for an open
// edit box to the TextInput.
class Input {
 public:
  void Key(int code, KeyEventType kind);
  // Layers don't get presses on widgets, nor the end of these.
  void Mouse(MouseEventType kind, Point cursor, int button = 0);
  void Wheel(Point cursor, float notches);  // scrolls the view there
  void Tilt(float x, float y, float z);
  float GetTiltInterval() const;  // seconds between two samples; 0: no layer wants any

 private:
  friend class XLayer;
  template <class F>
  void Tell(F call);
  std::vector<XLayer*> layers_;
  unsigned buttons_ = 0;  // whose press the layers got
};
