// Writes layouts as tables.
#include <cmath>

#include "tools/layouts/part.h"

namespace Layouts {

namespace {

// Writes arranged layouts as the text of one table, walking down each tree of parts and appending
// to the writer's text. A holder without a name gets no node: its parts go into the nearest node
// above, and their places are counted from that one. So the places and sizes must be final before
// the walk begins. Pictures get their full path here unless it already begins with res/.
std::string Path(const std::string& picture) {
  return picture.starts_with("res/") ? picture : "res/xui/" + picture + ".png";
}

class Writer {
 public:
  std::string text = "return {\n";

  // `node`: the nearest node that holds it.
  void Write(const Part& part, const Part& node, int depth, const std::string& key = "") {
    const bool holds = part.IsHolder() && !part.name.empty();
    if (part.kind == "gap") return;
    // Written before the bar as a picture of its own, with the same place and size.
    if (part.kind == "prog9") WritePicture("common_bar/bar_bg", part, node, depth);
    if (!part.IsHolder() || holds) {
      text += std::string(size_t(depth) * 2, ' ') + key;
      WriteFields(part, node);
      // A node that holds others stays open until its parts are written; the rest are closed at
      // once.
      text += holds ? ",\n" : "},\n";
    }
    const Part& inner_node = holds ? part : node;
    depth += holds;
    if (!part.ground.empty()) WritePicture(part.ground, part, inner_node, depth);
    for (const Part& inner : part.parts) Write(inner, inner_node, depth);  // parts in a picture: its siblings
    if (holds) text += std::string(size_t(depth - 1) * 2, ' ') + "},\n";
  }

 private:
  // Goes through Write, so the picture is placed by the same rules as other parts. It has no
  // background itself, which ends the recursion.
  void WritePicture(const std::string& picture, const Part& part, const Part& node, int depth) {
    Part ground{.kind = "img9", .picture = picture};
    ground.place = part.place;
    ground.size = part.size;
    Write(ground, node, depth);
  }

  void Add(const char* name, const std::string& value) {
    if (!value.empty()) text += std::string(", ") + name + " = \"" + value + "\"";
  }
  void Add(const char* name, float value) {
    const long halves = std::lround(value * 2);  // a middle may lie between two pixels
    text += std::string(", ") + name + " = " + std::to_string(halves / 2) + (halves % 2 ? ".5" : "");
  }

  void WriteFields(const Part& part, const Part& node) {
    const std::string& kind = part.kind;
    text += "{t = \"" + (kind == "holder" ? "layout" : kind == "cell" ? "ph" : kind) + "\"";
    Add("n", part.name);
    // x and y are those of the lower left corner, the upper left one or the middle.
    const float right = kind == "holder" || part.IsText() ? 0 : 0.5f;
    const float down = kind == "holder" ? 1 : part.IsText() ? 0 : 0.5f;
    if (kind != "cell") {  // the list places its cells
      Add("x", part.place[X] - node.place[X] + part.size[X] * right);
      // Places count downwards from the top, the table upwards from the node's bottom. In a node
      // 100 high, a part at 20 that is 30 high gets 50 as a holder, 80 as a text and 65 otherwise.
      Add("y", node.place[Y] + node.size[Y] - part.place[Y] - part.size[Y] * down);
    }
    Add("w", part.size[X]);
    Add("h", part.size[Y]);
    WriteLooks(part);
    // The values go in as they are, so a string needs its quotes in the short form.
    for (const auto& [field, value] : part.fields) text += ", " + field + " = " + value;
  }

  void WriteLooks(const Part& part) {
    const std::string& kind = part.kind;
    const bool is_button = kind == "btn" || kind == "toggle";
    if (part.IsText() || is_button) {
      Add(part.IsSample() ? "sample" : "txt", part.text);
      Add("tfs", part.font);
    }
    if (part.IsText()) {
      Add("ta", part.align[X] == Middle ? 1 : part.align[X] == End ? 2 : 0);
      // f3e3c2 becomes 243, 227 and 194.
      const long color = std::stol(part.color, nullptr, 16);
      Add("r", float(color >> 16 & 255));
      Add("g", float(color >> 8 & 255));
      Add("b", float(color & 255));
    }
    if (kind == "btn") Add("pn", Path(part.picture));
    // Only buttons with a usual picture get one for "off", and the size in its name is kept:
    // btn_gold_88x38 leads to btn_off_88x38.
    if (const std::string usual = "common_btn/btn_" + part.look;
        kind == "btn" && part.picture.starts_with(usual))
      Add("pd", Path("common_btn/btn_off" + part.picture.substr(usual.size())));
    if (kind == "toggle")
      Add("pn", Path(part.picture + "_normal")), Add("ps", Path(part.picture + "_select"));
    if (kind == "img9" || kind == "edit") Add(part.IsSample() ? "sample" : "p", Path(part.picture));
    if (kind == "prog9") Add("progress", Path("common_bar/prog_" + part.look));
    if (kind == "check")
      Add("normal1", Path("common1/ty_xuank1_2")), Add("normal2", Path("common1/ty_xuank1_3"));
    if (kind == "slider")
      Add("ball", Path("common_bar/slider_ball")), Add("progress", Path("common_bar/prog_gold")),
          Add("bar", Path("common_bar/bar_bg"));
    // These fields are for pictures of the layout only, like samples.
    if (kind == "ph" || kind == "holder") Add("show", part.look);
    // The cell is written beside the list and not inside it, so the list has to name it.
    for (const Part& inner : part.parts)
      if (inner.kind == "cell") Add("cell", inner.name);
  }
};

}  // namespace

std::string Write(const std::vector<Layout>& layouts) {
  Writer writer;
  for (const Layout& layout : layouts) {
    Part window;
    // A made-up node of size 0 that turns the corner into x and y: 992x592 at 64,64 gives -64 and
    // 656, from which follow x = 64 and y = 656 - 592 = 64.
    window.place = {-layout.corner[X], layout.part.size[Y] + layout.corner[Y]};
    writer.Write(layout.part, window, 1, "[" + std::to_string(layout.number) + "] = ");
  }
  return writer.text + "}\n";
}

}  // namespace Layouts

LayoutTable ConvertLayout(const std::string& source) {
  LayoutTable table;
  auto layouts = Layouts::Read(source, table.faults);
  // Here the faults are all errors, and the empty text tells the caller so. Those that Arrange
  // adds later are warnings and don't hold the table back.
  if (!table.faults.empty()) return table;
  for (auto& layout : layouts) Layouts::Arrange(layout.part, table.faults);
  table.text = Layouts::Write(layouts);
  return table;
}
