/*
 * Turns layout tables into nodes, at once or spread over frames. A tree is first flattened into a
 * list and then made part by part, so that a build can pause between two parts. The slower way
 * keeps its queue and its running build in Async, and Update advances that once per frame: it
 * retries the nodes that weren't ready, makes further ones, and hands the top to the callback when
 * everything is made and prepared.
 */
#include "ui/layout.h"

#include "core/debug.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "ui/api.h"
#include "ui/step_pool.h"
#include "ui/xui.h"

namespace XUI {

namespace {

constexpr int kMostInFrame = 30;

bool IsPlace(const Value& part) { return part["t"].View() == "ph"; }

// --- one widget ---

struct PartReader {
  // Must stay the first member, because x, y, w and h are read through it during construction. As
  // a reference it also needs the config to outlive the reader.
  const Value& part;
  float x = Num("x"), y = Num("y"), w = Num("w"), h = Num("h");

  float Num(const char* field) const { return float(part[field].Num()); }
  std::string Str(const char* field) const { return part[field].Str(); }
  Rect Cap() const { return {Num("cx"), Num("cy"), Num("cw"), Num("ch")}; }
  RichHAlignment Align() const {
    // Other numbers are pulled into the range before the cast: 5 becomes 2, the right side.
    return RichHAlignment(std::clamp(part["ta"].Int(), int64_t(0), int64_t(2)));
  }
  // All three channels must be given; r alone leaves the default colour.
  bool HasColor() const { return part["r"] && part["g"] && part["b"]; }
  Color3B Color() const {
    return HasColor() ? Color3B{uint8_t(Num("r")), uint8_t(Num("g")), uint8_t(Num("b"))} : Color3B();
  }

  // `pressed` and `disabled` are names of fields that hold pictures, not the pictures themselves.
  Ref<XNode> Button(const char* pressed, const char* disabled, bool toggle = false) const {
    auto button =
        (toggle ? CreateToggleButton : CreateButton)(x, y, 0, 0, Str("pn"), Str(pressed), Str(disabled));
    if (part["tfs"]) button->setTitleFontSize(Num("tfs"));
    if (std::string text = Str("txt"); !text.empty()) button->setTitleText(text);
    // A toggle ignores the colour of the layout.
    if (HasColor() && !toggle) button->setTitleColor(Color());
    return button;
  }
  Ref<XNode> Image() const {
    auto image = CreateImageView(x, y, Str("p"));
    image->setScale(float(part["sx"].Num(1)), float(part["sy"].Num(1)));
    return image;
  }
  Ref<XNode> Text() const {
    auto text = CreateText(x, y, w, h, Align(), part["txt"], float(part["tfs"].Num(20)), Color());
    text->setAnchorPoint(0, 1);
    if (part["bold"]) text->setFontName("bold");
    if (part["outline"]) text->enableOutline(COLOR4B::EDGE, 1.5f);  // for texts on pictures
    return text;
  }
  Ref<XNode> Bar(const char* ground, float width, float height) const {
    auto bar = CreateLoadingBar(x, y, Str("progress"), Str(ground), width, height, Cap());
    bar->setPercent(0);  // until the code sets it
    return bar;
  }
  Ref<XNode> Rich() const {
    auto rich = CreateRichText(x, y, w, h);
    rich->setAnchorPoint(0, 1);
    rich->setHorizontalAlignment(Align());
    if (part["txt"]) Node(rich).ParseRichText(part["txt"], float(part["tfs"].Num(18)), Color());
    return rich;
  }
};

using Maker = Ref<XNode> (*)(const PartReader& p);
// CreateControl searches this from the top. Lambdas that return a creator's result directly spell
// out Ref<XNode>, since a lambda only converts to Maker if its return type is exactly that. A
// layout gives its lower left corner while its creator gets the middle, so x 100 with w 40 is
// passed as 120.
const std::pair<const char*, Maker> kMakers[] = {
    {"layout", [](auto& p) -> Ref<XNode> { return CreateLayout(p.x + p.w / 2, p.y + p.h / 2, p.w, p.h); }},
    {"btn", [](auto& p) { return p.Button("", "pd"); }},
    {"btn2", [](auto& p) { return p.Button("ps", ""); }},
    {"btn3", [](auto& p) { return p.Button("ps", "pd"); }},
    {"toggle", [](auto& p) { return p.Button("ps", "", true); }},
    {"img", [](auto& p) { return p.Image(); }},
    {"img9",
     [](auto& p) -> Ref<XNode> { return CreateImageViewScale9(p.x, p.y, p.w, p.h, p.Str("p"), p.Cap()); }},
    {"text", [](auto& p) { return p.Text(); }},
    {"rich", [](auto& p) { return p.Rich(); }},
    {"check",
     [](auto& p) -> Ref<XNode> {
       return CreateCheckBox(p.x, p.y, p.Str("normal1"), p.Str("select1"), p.Str("disable1"),
                             p.Str("normal2"), p.Str("disable2"));
     }},
    {"scroll",
     [](auto& p) -> Ref<XNode> {
       // Without `dir` it scrolls vertically; numbers outside 1 to 3 are pulled to the nearest.
       return CreateScrollView(p.x, p.y, p.w, p.h,
                               ScrollDir(std::clamp(p.part["dir"].Int(1), int64_t(1), int64_t(3))));
     }},
    {"list", [](auto& p) -> Ref<XNode> { return CreateListView(p.x, p.y, p.w, p.h); }},
    {"page", [](auto& p) -> Ref<XNode> { return CreatePageView(p.x, p.y, p.w, p.h); }},
    {"prog", [](auto& p) { return p.Bar("bg", 0, 0); }},
    {"prog9", [](auto& p) { return p.Bar("", p.w, p.h); }},
    {"slider",
     [](auto& p) -> Ref<XNode> {
       auto made = CreateSlider(p.x, p.y, p.Str("ball"), p.Str("progress"), p.Str("bar"));
       // Stretches the slider in width only; the height stays that of the made node.
       if (p.w > 0) made->setContentWH(p.w, made->getContentSize().height);
       return made;
     }},
    {"edit", [](auto& p) -> Ref<XNode> { return CreateEditBox(p.x, p.y, p.w, p.h, p.Str("p")); }},
};

// --- a tree ---

// A canvas that draws nothing: it paints pictures and cuts letters while the tree is being built, not all in
// the frame in which it appears.
class Preparation : public Canvas {
 public:
  // With `in_time` the work stops when the frame's time is used up; without it everything is done
  // in one go.
  explicit Preparation(bool in_time) : in_time_(in_time) {
    const App& app = Engine::Get<App>();
    // Pixels of the screen per unit of the view: a frame 1280 high for a view of 640 gives 2.
    if (app.HasWindow()) pixels = app.GetFrameSize().height / app.GetViewSize().height;
  }
  // False while a picture is being painted, or if letters are left for the next frame.
  bool Of(XNode& node) {
    // Without a gpu nothing is prepared ahead, so each node counts as ready.
    if (!Engine::Instance->GetOptions().gpu) return true;
    if (auto* image = dynamic_cast<XImage*>(&node); image && !image->Prepare()) return false;
    // The count starts anew for each node, which gives every one its least share of letters.
    letters_ = 0;
    is_whole_ = true;
    // Reads the parent's transform, so the node must already be added to one.
    node.Visit(*this, node.getParent()->getWorldTransform(), {}, DrawMode::Normal);
    return is_whole_;
  }
  // At least kLeast letters per node, or a slow device would never finish.
  bool HasTime() override {
    constexpr int kLeast = 10;
    // The first ten calls for a node pass without a look at the clock. From the eleventh on, one
    // refusal makes is_whole_ false, and the later calls for this node are refused too.
    return is_whole_ = letters_++ < kLeast || (is_whole_ && (!in_time_ || HasFrameTime()));
  }
  void Draw(const Picture&, const Rect&, Color4B, bool, bool) override {}
  void DrawNine(const Picture&, const Rect&, const Rect&, Color4B) override {}
  void Fill(const Rect&, Color4B) override {}
  void Polygon(const Point*, size_t, Color4B) override {}
  void PushClip(const Rect&) override {}
  void BeginStencil(float) override {}
  void EndStencil() override {}
  void PopClip() override {}

 private:
  const bool in_time_;
  bool is_whole_ = true;
  int letters_ = 0;
};

// The parts of a layout in the order of their creation, parents before children.
class Tree {
 public:
  // Adds the top itself to the parent, or only its children.
  enum Top { IsMade, IsParent };
  Tree(const Value& part, Node parent, int tag, Panel* names, Top top) : names_(names) {
    parts_.push_back({part, parent, -1, tag});
    // Part 0 then keeps the node it was given and is never made; its children go straight into
    // that node.
    if (top == IsParent) next_ = 1;
    AddChildren(0);
  }

  bool IsDone() const { return next_ == parts_.size(); }
  // False while the picture of an edit box is being painted: unlike images, it would paint that itself, in a single frame.
  bool CanMakeNext() const {
    // Looks at parts_[next_] without a check, so ask IsDone first.
    const PartReader next{parts_[next_].config};
    return next.part["t"].View() != "edit" ||
           Engine::Get<Pictures>().Prepare(next.Str("p"), {next.w, next.h});
  }
  Node GetTop() const { return parts_[0].node; }

  // Returns the new node; none for a place.
  Node MakeNext() {
    size_t at = next_++;
    Part& part = parts_[at];
    if (at > 0) {
      // The parent stands earlier in the list, so its node and its `ended` are final enough to be
      // taken over here.
      const Part& parent = parts_[size_t(part.parent)];
      part.ended = parent.ended;
      part.node = parent.node;
    }
    if (part.ended) return {};
    if (IsPlace(part.config)) return Keep(part);
    part.node = Make(part);
    if (!part.node) {  // unknown type: skips its children, and the rest of its level
      part.ended = true;
      // Siblings that follow copy this flag from the parent, and their children from them. If the
      // second of four siblings is unknown, the first stays with its children, and the third and
      // fourth are skipped; the level above goes on.
      if (at > 0) parts_[size_t(part.parent)].ended = true;
    }
    return part.node;
  }

 private:
  struct Part {
    Value config;
    Node node;   // first its parent's node, then its own
    int parent;  // -1 for the top
    int place;   // among its siblings
    bool ended = false;
  };

  void AddChildren(size_t at) {
    // A copy, because push_back below may move parts_ and leave a reference into it dangling.
    const Value config = parts_[at].config;
    int place = 0;
    for (const Value& child : config) {
      parts_.push_back({child, {}, int(at), ++place});
      // Children of a place are left out, unless the place is the top.
      if (!IsPlace(child)) AddChildren(parts_.size() - 1);
    }
  }

  Node Make(const Part& part) {
    Ref<XNode> made = CreateControl(part.config);
    if (!made) return {};
    std::string name = part.config["n"].Str();
    // A name that occurs twice keeps the later node. This must come before the name is moved away
    // below.
    if (names_ && !name.empty()) names_->node_t_list[name] = made;
    made->setName(std::move(name));
    // The number among the siblings serves as both order and tag. Places count too: after an image
    // and a place, a button gets 3.
    return part.node.Add(made, part.place, part.place);
  }

  Node Keep(const Part& part) {
    std::string name = part.config["n"].Str();
    PartReader p{part.config};
    // A place has no node of its own, so the parent's is kept, in which its x and y are meant.
    if (names_ && !name.empty()) names_->ph_list[name] = {p.x, p.y, p.w, p.h, part.node, part.config};
    return {};
  }

  std::vector<Part> parts_;
  size_t next_ = 0;
  Panel* names_;
};

Tree::Top TopOf(const Value& part) { return IsPlace(part) ? Tree::IsParent : Tree::IsMade; }

Node MakeAll(Tree tree) {
  while (!tree.IsDone()) tree.MakeNext();
  return tree.GetTop();
}

struct Request {
  Value part;
  Node parent;
  int tag;
  // Turns null when the panel is deleted, and Update then drops the request. A request made
  // without a panel looks the same, so one is needed here.
  Weak<Panel> names;
  Fn<void(Node)> callback;
  bool visible;
};

// Works on one request at a time, in the order of their arrival. `current` and `tree` are set and
// cleared together.
struct Async {
  std::deque<Request> waiting;
  std::optional<Request> current;
  std::optional<Tree> tree;
  std::vector<Node> unready;  // created nodes whose pictures are still being painted

  bool Start() {
    if (waiting.empty()) return false;
    current = std::move(waiting.front());
    waiting.pop_front();
    tree.emplace(current->part, current->parent, current->tag, current->names.get(), TopOf(current->part));
    return true;
  }
  bool IsDone() const { return tree->IsDone() && unready.empty(); }
  // Only forgets the build: nodes that were already added stay in their parent.
  void Stop() {
    current.reset();
    tree.reset();
    unready.clear();
  }
};

}  // namespace

Ref<XNode> CreateControl(const Value& part) {
  for (auto& [type, make] : kMakers)
    if (part["t"].View() == type) return make(PartReader{part});
  ErrorLog("XUI:CreateControl node nil type:" + part["t"].Str("nil") + " name:" + part["n"].Str("nil"));
  return nullptr;
}

Node GeneratorUI(const Value& part, Node parent, int tag, Panel* names) {
  return MakeAll(Tree(part, parent, tag, names, TopOf(part)));
}

void Parse(const Value& part, Node node, Panel* names) {
  MakeAll(Tree(part, node, 0, names, Tree::IsParent));
}

// Only queues the request. If the config or the parent is missing, the callback is never called.
void AsyncGeneratorUI(const Value& part, Node parent, int tag, Panel* names, Fn<void(Node)> callback,
                      bool visible) {
  if (!part) return ErrorLog("XUI.AsyncGeneratorUI error config nil");
  if (!parent) return ErrorLog("XUI.AsyncGeneratorUI error parent nil");
  Engine::Get<Async>().waiting.push_back({part, parent, tag, names, std::move(callback), visible});
}

// A node without a parent has no transform to prepare it with and counts as ready.
bool Prepare(XNode& node, bool in_time) { return !node.getParent() || Preparation(in_time).Of(node); }

bool IsPainted(XNode& node) {
  if (!node.isVisible()) return true;
  auto* image = dynamic_cast<XImage*>(&node);
  bool is_painted = !image || image->Prepare();
  // &= doesn't stop at the first false, so all missing pictures are requested in the same call.
  for (const auto& part : node.getChildren()) is_painted &= IsPainted(*part);
  return is_painted;
}

// The callbacks of the dropped requests don't run.
void cancelAsyncByKey(const Panel* names) {
  Async& async = Engine::Get<Async>();
  std::erase_if(async.waiting, [&](const Request& request) { return request.names == names; });
  if (async.current && async.current->names == names) async.Stop();
}

void Update() {
  Async& async = Engine::Get<Async>();
  if (!async.current && !async.Start()) return;
  // Comes before any use of the tree, which holds the panel as a plain pointer.
  if (!async.current->names) return async.Stop();
  Tree& tree = *async.tree;
  // Taken before this frame's work. If the last node is made with no time left, the callback
  // waits, and the next frame finds this true. With time to spare, 45 nodes take two frames, 30
  // and 15.
  const bool was_done = async.IsDone();
  Preparation preparation(true);
  // Nodes deleted in the meantime are dropped as well, or the build would never end.
  std::erase_if(async.unready, [&](const Node& node) { return !node || preparation.Of(*node.As()); });
  for (int made = 0; made < kMostInFrame && !tree.IsDone() && tree.CanMakeNext(); ++made) {
    Node node = tree.MakeNext();
    if (node && !preparation.Of(*node.As())) async.unready.push_back(node);
    // Checked after the work, so that even a frame without time left makes a node.
    if (!HasFrameTime()) break;
  }
  // The callback fills the window, which takes long: it gets a frame of its own.
  const bool is_done = async.IsDone() && (was_done || HasFrameTime()),
             is_made = !IsPlace(async.current->part);
  // Hides the half-built tree. If the top is a place, GetTop is the caller's own parent node,
  // which must not be touched.
  if (is_made) tree.GetTop().SetVisible(is_done && async.current->visible);
  if (!is_done) return;
  // Callback and top are copied out because Stop destroys the request and the tree. Stop comes
  // first, so that the callback finds no build running and may queue or cancel others.
  auto callback = async.current->callback;
  Node top = tree.GetTop();
  async.Stop();
  callback(top);
}

PROVIDE(XuiApi::Update, XUI::Update);

void AsyncLoadTexture(Node node, const std::string& path, Fn<void()> callback) {
  auto* image = node.As<XImage>();
  if (!image) return;
  int& load = image->Field<int>("async_load");
  auto& resources = Engine::Get<ResourceMgr>();
  if (load) resources.abortAsyncLoad(path, load);
  // Captures the handle and looks the image up again, because it may be deleted before the picture
  // arrives. After a failure the old picture stays and `callback` isn't called.
  load = resources.asyncLoadTexture(path, [node, callback](const std::string& loaded, bool ok) {
    auto* image = node.As<XImage>();
    if (!image) return;
    image->Field<int>("async_load") = 0;
    if (!ok) return;
    image->loadTexture(loaded);
    callback();
  });
}

}  // namespace XUI
