// layout_picture DATA NAME [NUMBER]: shows a layout in its window, filled with samples, as
// out/NAME_NUMBER.png.
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "boot/display.h"
#include "core/require.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/scene/game_scene.h"
#include "ui/layout.h"
#include "ui/xui.h"

namespace {

// The frame around a kind of page, and how far from the middle of the screen it stands.
struct Frame {
  // Compared with the "show" of a layout.
  const char* page;
  const char* layout;
  // Numbers of the frame's layouts that are added before the page and after it.
  std::vector<int> below, above;
  Point offset;
};
// The last entry stands for layouts without a frame. Show relies on it being last and on its empty
// `below`.
const Frame kFrames[] = {{"page", "common_win2_cfg", {1, 2}, {3}, {-20, -20}},
                         {"pagetabs", "common_win2_cfg", {1, 2, 4}, {3}, {-20, -20}},
                         {"pagetabs4", "common_win4_cfg", {1, 2}, {3}, {0, -20}},
                         {"pageact", "common_win3_cfg", {1}, {2}, {-20, -20}},
                         {"pageact4", "common_win4_cfg", {1, 2}, {3}, {0, -20}},
                         {"pageact5", "common_win5_cfg", {1}, {3}, {-60, -30}},
                         {"", "", {}, {}, {}}};

Value Layouts(const std::string& name) { return Require("scripts/gameui/config/" + name); }

class Sample : public Panel {
 public:
  // `is_entry`: the nodes go into `parent` itself.
  void Show(const Value& part, Node parent, bool is_entry = false) {
    // The cast gives both branches the type void, which ?: needs here.
    is_entry ? XUI::Parse(part, parent, this) : void(XUI::GeneratorUI(part, parent, 0, this));
    FillTexts(part);
    // Names of the placeholders that serve as the cell of another one. They are only patterns for
    // the copies that Fill makes, so they are not filled where they stand.
    std::vector<std::string> entries;
    for (const auto& [name, place] : ph_list) entries.push_back(place.part["cell"].Str());
    for (const auto& [name, place] : ph_list)
      if (std::find(entries.begin(), entries.end(), name.Str()) == entries.end()) Fill(name.Str(), place);
  }

 private:
  // Texts that the code sets show their sample, or else their name.
  void FillTexts(const Value& part) {
    for (const Value& inner : part) {
      const std::string type = inner["t"].Str(), name = inner["n"].Str(), sample = inner["sample"].Str(),
                        text = inner["txt"].Str(sample.empty() ? name : sample);
      const Color3B color{uint8_t(inner["r"].Int()), uint8_t(inner["g"].Int()), uint8_t(inner["b"].Int())};
      // Comes before the check of the name, as a holder without a name may contain named parts.
      // What is in a placeholder is left to Fill.
      if (type != "ph") FillTexts(inner);
      if (name.empty()) continue;
      if (type == "rich") N(name).ParseRichText(text, float(inner["tfs"].Num(18)), color);
      if (type == "text") N(name).SetText(text);
      // Unlike texts, buttons don't fall back to their name: without txt and sample they stay
      // empty.
      if (type == "btn" || type == "toggle") N(name).SetText(inner["txt"].Str(sample));
      if (type == "img9" && !sample.empty()) N(name).SetImage(sample);
      if (type == "prog9") N(name).SetPercent(60);
    }
  }

  void Fill(const std::string& name, const Placeholder& place) {
    // The upper left corner, as a place is given by its middle and y grows upwards: x 200, y 100,
    // w 100, h 40 give (150, 120).
    const Point corner{place.x - place.w / 2, place.y + place.h / 2};
    if (name == "phTitle") {
      Put(XUI::CreateImageView(place.x, place.y, "res/xui/ui_title/标题.png"), place);
    } else if (place.part["cell"]) {
      const Placeholder& entry = Ph(place.part["cell"].Str());
      constexpr float kGap = 6;
      // Repeats the cell in rows and columns while a whole one fits. The first is drawn even if it
      // is larger than the place. With a height of 200 and entries 60 high, rows begin at 0, 66
      // and 132; one at 198 would end at 258.
      for (float down = 0; down == 0 || down + entry.h <= place.h; down += entry.h + kGap)
        for (float right = 0; right == 0 || right + entry.w <= place.w; right += entry.w + kGap) {
          const Point middle = corner + Point{right + entry.w / 2, -down - entry.h / 2};
          Node one = place.parent.Add(XUI::CreateLayout(middle.x, middle.y, entry.w, entry.h), 99);
          // Each copy is a Sample of its own, as all copies have the same names inside. Its Show
          // also fills the placeholders within the copy.
          entries_.push_back(New<Sample>());
          entries_.back()->Show(entry.part, one, true);
        }
    } else if (place.part["show"].View() == "item") {
      // Items are 80 wide and begin every 90, so a width of 260 holds three. Each is a quality
      // cell with the item's picture added after it, and the numbers run from 6 down to 1 and then
      // begin again.
      for (int i = 0; i * 90 + 80 <= place.w; ++i)
        for (const char* picture : {"common1/cell_quality_", "item_pack0/"})
          Put(XUI::CreateImageView(corner.x + 40 + i * 90, place.y,
                                   "res/xui/" + (picture + std::to_string(6 - i % 6)) + ".png"),
              place);
    } else {
      // For any other placeholder, a faint blue area with its name shows where the code would put
      // something.
      auto ground = XUI::CreateLayout(place.x, place.y, place.w, place.h);
      ground->setBackGroundColor(COLOR3B::BLUE);
      ground->setBackGroundColorOpacity(40);
      Put(ground, place);
      Put(XUI::CreateText(place.x, place.y, 0, 0, HA_CENTER, name, 16, COLOR3B::BLUE), place);
    }
  }
  static void Put(Ref<XNode> node, const Placeholder& place) { place.parent.Add(std::move(node), 99); }

  // Keeps the samples of the copies for as long as this one.
  std::vector<Own<Sample>> entries_;
};

void Show(const Value& part, Node screen) {
  // The search stops before the last entry, so a "show" that matches none ends up at that entry
  // rather than behind the array.
  const Frame* frame = std::find_if(kFrames, std::end(kFrames) - 1,
                                    [&](auto& frame) { return part["show"].View() == frame.page; });
  const Value frames = frame->below.empty() ? Value() : Layouts(frame->layout);
  // With a frame, its first layout gives the size of the root, and the page is placed within that;
  // without one the page gives it.
  const Value& outer = frames ? frames[1] : part;
  const Size size = screen.GetContentSize();
  Node root =
      screen.Add(XUI::CreateLayout(size.width / 2 + frame->offset.x, size.height / 2 + frame->offset.y,
                                   float(outer["w"].Num()), float(outer["h"].Num())));
  // Two panels, so that names in the frame and in the page stay apart.
  auto sample = New<Sample>(), edge = New<Sample>();
  // The order of adding decides what covers what: for "page", layouts 1 and 2 of the frame, then
  // the page, then 3.
  for (int number : frame->below) edge->Show(frames[number], root);
  sample->Show(part, root);
  for (int number : frame->above) edge->Show(frames[number], root);
}

}  // namespace

int main(int count, char** arguments) try {
  if (count < 3) return std::puts("layout_picture DATA NAME [NUMBER]"), 2;
  Engine engine({.package_path = arguments[1], .sound = false, .visible = false});
  SetUpDisplay();
  App& app = Engine::Get<App>();
  std::filesystem::create_directories("out");
  int shown = 0;
  for (const std::string& path : ModulesIn("scripts/gameui/config")) {
    const std::string name = path.substr(path.rfind('/') + 1);
    // Part of a name is enough, so one run may draw the layouts of several files.
    if (name.find(arguments[2]) == name.npos) continue;
    for (auto [number, part] : Layouts(name).Pairs()) {
      // Compared as text, so the argument must be written just as the key is: "01" does not find
      // 1.
      if (count > 3 && number.Str() != arguments[3]) continue;
      const Size size = app.GetViewSize();
      auto screen = XUI::CreateLayout(size.width / 2, size.height / 2, size.width, size.height);
      Engine::Get<GameScene>().addChildToRenderGroup(screen, GRQ_UI);
      Show(part, screen);
      // Workers paint the pictures, and one picture may need another.
      for (app.RunFrame(0); Engine::Get<Pictures>().IsPainting(); app.RunFrame(0)) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine.RunPosted();
      }
      const std::string file = "out/" + name + "_" + number.Str() + ".png";
      app.SaveFrame(file);
      std::puts(file.c_str());
      // Must go before the next layout is shown, or the next picture would contain this one too.
      screen->removeFromParent();
      Object::FreeDeleted();
      ++shown;
    }
  }
  // Finding nothing counts as a failure, so a mistyped name does not pass silently.
  return shown ? 0 : (std::puts("there is no such layout"), 1);
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
