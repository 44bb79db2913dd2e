/*
 * Collects pictures with their target boxes in the node's own space and draws them in the order
 * they were added.
 */
#include "engine/widgets/mosaic.h"

#include "engine/engine.h"
#include "engine/render/pictures.h"

Size XMosaic::addPicture(const std::string& path, Point at, Point anchor, float scale) {
  Ref<Picture> picture = Engine::Get<Pictures>().Get(path);
  const Size size{picture->size.width * scale, picture->size.height * scale};
  const Point corner{at.x - size.width * anchor.x, at.y - size.height * anchor.y};
  pieces_.push_back({std::move(picture), {corner.x, corner.y, size.width, size.height}});
  return size;
}

float XMosaic::addRow(const std::vector<std::string>& paths, Point at, float space, float align) {
  if (paths.empty()) return 0;
  const size_t first = pieces_.size();
  float x = at.x;
  for (const std::string& path : paths) x += addPicture(path, {x, at.y}).width + space;
  const float width = x - space - at.x;
  // Shifts only the new pieces, now that the width is known: three pictures of 20 with a space of
  // 2 are 64 wide, so an align of 0.5 moves them 32 to the left.
  for (size_t i = first; i < pieces_.size(); ++i) pieces_[i].to.x -= width * align;
  return width;
}

void XMosaic::Draw(Canvas& canvas) {
  for (const Piece& piece : pieces_) canvas.Draw(*piece.picture, piece.to);
}
