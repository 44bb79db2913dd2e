/*
 * Searches a tree of nodes for texts that are hard to read: too big for their room, lying over one
 * another, covered by a picture or too small. Reader walks the tree in drawing order and keeps the
 * texts met so far in texts_, so that each new text is compared with earlier ones and each picture
 * with the texts below it. These comparisons use boxes on the screen, cut to the part that
 * clipping widgets leave visible. FindSmallTexts is a separate walk that looks only at the height
 * of the font.
 */
#include "ui/window/legible.h"

#include <algorithm>
#include <cmath>

#include "engine/art/art.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/image_file.h"
#include "engine/scene/on_screen.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

constexpr float kNear = 3;  // tolerance in points

// The overlap of two boxes. If they don't meet, a side comes out negative: 0 to 10 and 15 to 25
// give a width of -5, which the callers' size tests reject.
Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

Rect BoxOf(const XNode& node) { return {0, 0, node.getContentSize().width, node.getContentSize().height}; }

// The first line, cut after 60 bytes.
std::string Shorten(const std::string& text) {
  // Without a line break find returns npos, and the limit of 60 applies.
  size_t end = std::min(text.find('\n'), size_t(60));
  while (end < text.size() && (text[end] & 0xC0) == 0x80) --end;  // characters stay whole
  return text.substr(0, end);
}

// Whether most of `part` is opaque: frames, glows and stamps may lie over a text.
bool Hides(const XImage& picture, const Rect& part) {
  const Size size = picture.getContentSize();
  const std::string file = Engine::Get<FileUtils>().getFullPath(picture.getPath());
  std::string error;
  // A picture whose path leads to no file is painted by Art at the node's size. Otherwise the file
  // is decoded, and one that yields no image counts as hiding nothing.
  Image image = file.empty() ? Engine::Get<Art>().Paint(picture.getPath(), size, true)
                             : DecodeImage(UtilEx::readText(file), error);
  if (image.Empty()) return false;
  if (image.box.Empty()) image.box = {0, 0, float(image.width), float(image.height)};
  constexpr int kLooks = 8;  // samples per side
  int opaque = 0;
  for (int i = 0; i < kLooks * kLooks; ++i) {
    const float x = (part.x + part.width * (float(i % kLooks) + 0.5f) / kLooks) / size.width;
    // Samples lie in the middle of their cells, the first at 1/16 of the part. Nodes count y
    // upwards but image rows run downwards, so a quarter from the bottom is row share 0.75.
    const float y = 1 - (part.y + part.height * (float(i / kLooks) + 0.5f) / kLooks) / size.height;
    const int column = int((image.box.x + image.box.width * x) * image.scale),
              row = int((image.box.y + image.box.height * y) * image.scale);
    // Samples outside the image still count among the 64, as transparent ones.
    if (column < 0 || row < 0 || column >= image.width || row >= image.height) continue;
    opaque += image.pixels[(size_t(row) * size_t(image.width) + size_t(column)) * 4 + 3] > 200;
  }
  // The division gives 42, so at least 43 of the 64 samples must be opaque.
  return opaque > kLooks * kLooks * 2 / 3;
}

class Reader {
 public:
  std::vector<std::string> faults;

  void Read(XNode& node, const Rect& seen, int opacity = 255) {
    // Opacity multiplies down the tree: 128 inside 128 leaves 64.
    opacity = opacity * node.getOpacity() / 255;
    if (!node.isVisible() || opacity == 0 || node.getName() == "guide") return;  // guides may cover texts
    if (auto* text = dynamic_cast<XTextWidget*>(&node)) return ReadText(*text, seen);
    Rect within = seen;
    if (auto* widget = dynamic_cast<XWidget*>(&node); widget && widget->ClipsTouches())
      within = Common(seen, OnScreen(node, BoxOf(node)));
    if (within.Empty()) return;
    const auto& children = node.getChildren();
    // Children with a negative z order are drawn before their parent, the others after it. The
    // picture of the node is therefore read between the two groups, which relies on the children
    // being sorted by z order.
    auto own = std::find_if(children.begin(), children.end(),
                            [](const auto& child) { return child->getLocalZOrder() >= 0; });
    for (auto child = children.begin(); child != own; ++child) Read(**child, within, opacity);
    // A fainter picture lets the texts below shine through.
    if (auto* picture = dynamic_cast<XImage*>(&node); picture && opacity > 200) ReadPicture(*picture, within);
    for (auto child = own; child != children.end(); ++child) Read(**child, within, opacity);
  }

 private:
  struct Text {
    std::string name;
    Rect box;
  };

  void ReadText(XTextWidget& text, const Rect& seen) {
    const std::string words = text.getString();
    if (words.empty()) return;
    const std::string name = text.getName() + " \"" + Shorten(words) + "\"";
    // Both sizes are in the text's own units, before any scaling on the screen.
    const Rect lines = text.getTextBox(), place = BoxOf(*RoomOf(text));
    auto check = [&](float has, float needs, const char* what) {
      if (has > 1 && needs > has + kNear)
        faults.push_back(name + " is " + std::to_string(int(needs)) + what + std::to_string(int(has)));
    };
    check(place.width, lines.width, " wide and has ");
    check(place.height, lines.height * 0.8f, " high and has ");  // the last line has air below

    // Letters fill only the middle of their line's height.
    const Rect letters{lines.x, lines.y + lines.height * 0.1f, lines.width, lines.height * 0.8f};
    const Rect box = Common(OnScreen(text, letters), seen);
    // A text that is scrolled or clipped away, but for a narrow strip, can't collide with others
    // and is not remembered.
    if (box.width <= kNear || box.height <= kNear) return;
    for (const Text& other : texts_) {
      const Rect both = Common(other.box, box);
      if (both.width > kNear && both.height > kNear) faults.push_back(name + " lies over " + other.name);
    }
    // Added after the loop, or the text would be found to lie over itself.
    texts_.push_back({name, box});
  }

  void ReadPicture(const XImage& picture, const Rect& seen) {
    if (picture.getPath().empty() || picture.getContentSize().width <= 0) return;
    const Rect box = Common(OnScreen(picture, BoxOf(picture)), seen);
    // A covered text is dropped from the list, so it is reported under one picture only and later
    // texts are not compared with it.
    std::erase_if(texts_, [&](const Text& text) {
      const Rect both = Common(text.box, box);
      // At least half of the width and half of the height must be covered: for a text of 100 by 20
      // that is 50 by 10.
      if (both.width < text.box.width / 2 || both.height < text.box.height / 2) return false;
      // Back from the screen to the picture's own coordinates, in which Hides takes its samples.
      const Point from = picture.convertToNodeSpace({both.x, both.y}),
                  to = picture.convertToNodeSpace({both.x + both.width, both.y + both.height});
      if (!Hides(picture, {from.x, from.y, to.x - from.x, to.y - from.y})) return false;
      faults.push_back(text.name + " lies under " + picture.getName() + " " + picture.getPath());
      return true;
    });
  }

  // The title of a button has the room of the button.
  static const XNode* RoomOf(const XTextWidget& text) {
    auto* button = dynamic_cast<XButton*>(text.getParent());
    return button && button->getTitleLabel() == &text ? static_cast<const XNode*>(button) : &text;
  }

  std::vector<Text> texts_;
};

}  // namespace

std::vector<std::string> FindIllegible(XNode& root) {
  Reader reader;
  // The area starts far larger than any screen, so only clipping widgets narrow it.
  reader.Read(root, {-1e6f, -1e6f, 2e6f, 2e6f});
  return reader.faults;
}

std::vector<std::string> FindSmallTexts(const XNode& root) {
  constexpr float kNote = 18;
  if (!root.isVisible()) return {};
  std::vector<std::string> small;
  if (auto* text = dynamic_cast<const XTextWidget*>(&root); text && !text->getString().empty()) {
    // The height after all scaling: a font of 24 in a window scaled by 0.7 counts as 16.8 and is
    // reported as 16.
    const float size = text->getSmallestFont() * std::fabs(root.getWorldTransform().d);
    // The small allowance keeps a font of 18 from being reported because of rounding in the
    // transform.
    if (size > 0 && size < kNote - 0.1f)
      small.push_back(text->getName() + " \"" + text->getString() + "\" is " + std::to_string(int(size)) +
                      " high");
    return small;
  }
  for (const auto& child : root.getChildren()) {
    const std::vector<std::string> more = FindSmallTexts(*child);
    small.insert(small.end(), more.begin(), more.end());
  }
  return small;
}
