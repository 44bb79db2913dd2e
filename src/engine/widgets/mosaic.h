// Several pictures as one node: the digits of a number, a row of stars, a label with its word.
#pragma once
#include <string>
#include <vector>

#include "engine/scene/node.h"

class XMosaic : public XNode {
 public:
  static Ref<XMosaic> create() { return Make<XMosaic>(); }
  const char* getKind() const override { return "XMosaic"; }

  // In its own size times `scale`, over those before; answers that size. The anchor is the point of it that
  // stands at the place.
  Size addPicture(const std::string& path, Point at, Point anchor = {0, 0}, float scale = 1);
  // Side by side with `space` between them; answers the width. `align`: which part of the row stands at the
  // point, 0 its left end to 1 its right end.
  float addRow(const std::vector<std::string>& paths, Point at, float space = 0, float align = 0);
  void clearPictures() { pieces_.clear(); }
  size_t getPictureCount() const { return pieces_.size(); }

  void Draw(Canvas& canvas) override;

 private:
  struct Piece {
    Ref<Picture> picture;
    Rect to;
  };
  std::vector<Piece> pieces_;
};
