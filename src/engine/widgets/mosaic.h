// Several pictures as one node: the digits of a number, a row of stars, a label with its word.
#pragma once
#include <string>
#include <vector>

#include "engine/scene/node.h"

class XMosaic : public XNode {
 public:
  static Ref<XMosaic> create() { return Make<XMosaic>(); }
  const char* getKind() const override { return "XMosaic"; }

  // Adds a picture on top, in its own size times `scale`, and returns that size. `anchor` is its point at
  // `at`.
  Size addPicture(const std::string& path, Point at, Point anchor = {0, 0}, float scale = 1);
  // Adds pictures side by side with `space` between them, and returns the width. `align`: the point of the
  // row at `at`, from 0 (its left end) to 1 (its right end).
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
