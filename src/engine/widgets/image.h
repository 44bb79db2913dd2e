// A picture as a node: in its own size, or stretched to any.
#pragma once
#include <string>

#include "engine/widgets/widget.h"

class XImage : public XWidget {
 public:
  // The path names a frame of a sheet or a file. If there is neither, the picture is painted. "": an empty image.
  static Ref<XImage> create(const std::string& path = "", bool is_sheet = true);
  // Stretches only the middle of the picture, and keeps the size it is given. `cap` is that middle, if the
  // picture has none of its own.
  static Ref<XImage> create9Sprite(const std::string& path, Rect cap = {}, bool is_sheet = true);
  const char* getKind() const override { return "XImage"; }

  // Takes the picture's size at once.
  virtual void loadTexture(const std::string& path, bool is_sheet = true);
  const std::string& getPath() const { return path_; }
  bool Prepare();  // see Pictures::Prepare
  void setGrey(bool grey) { setDrawMode(grey ? DrawMode::Grey : DrawMode::Normal); }
  void setFlippedX(bool flipped) { flipped_x_ = flipped; }
  void setScale9Enabled(bool enabled) { nine_ = enabled; }
  void setCapInsets(Rect cap) { cap_ = cap; }
  void setContentWH(float width, float height) override;
  void Draw(Canvas& canvas) override;

 protected:
  void Init9(const std::string& path, Rect cap);
  void Show(const std::string& path);  // keeps the node's size
  void DrawPicture(Canvas& canvas, const Rect& to, Color4B tint = {});
  Rect GetBox() const { return {0, 0, getContentSize().width, getContentSize().height}; }
  bool IsScale9() const { return nine_; }

 private:
  void Take(const std::string& path);

  std::string path_;
  // Loaded when the image is drawn, as missing pictures are painted in its size. The old picture stays until then.
  Ref<Picture> picture_;
  bool is_stale_ = true;
  Rect cap_;
  bool nine_ = false, flipped_x_ = false;
};
