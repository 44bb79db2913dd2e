/*
 * Turns the path of a picture into an order for a painter: its text, quality, size, scale and
 * kind. Paint, Plan and Measure all go through Take, which joins what Describe and the words.txt
 * files have told with what the name itself says, and asks the rules for a painter. The files are
 * read when a folder is first asked for, and then kept in words_ and kinds_. The lookups happen in
 * Take, so the job it returns carries its own order and can run later.
 */
#include "engine/art/art.h"

#include "engine/app/app.h"
#include "engine/art/chance.h"
#include "engine/art/painters.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/map/land.h"
#include "engine/render/pictures.h"
#include "engine/render/sheet.h"
#include "engine/text/utf8.h"

namespace {

constexpr float kLargest = 4000;
constexpr int kByStage = -1;  // instead of a quality: that of ReadStage

// A dot before the last slash belongs to a folder: "res/v1.2/icon" stays whole.
std::string WithoutExtension(const std::string& path) {
  const size_t dot = path.rfind('.'), slash = path.rfind('/');
  return dot == path.npos || (slash != path.npos && dot < slash) ? path : path.substr(0, dot);
}

std::string WithoutPrefix(std::string path) {
  // Both prefixes have four characters, and they are tried in this order: "res/xui/a" becomes "a".
  for (const char* prefix : {"res/", "xui/"})
    if (path.starts_with(prefix)) path.erase(0, 4);
  return path;
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// The number that the name ends in, before `end`; -1: it ends in something else.
int TakeNumber(const std::string& name, size_t& end) {
  // Stops after nine digits, so that the number fits an int. With "stand_12" and `end` 8 it
  // returns 12 and moves `end` to 6.
  size_t first = end;
  while (first > 0 && IsDigit(name[first - 1]) && end - first < 9) --first;
  if (first == end) return -1;
  const int number = std::atoi(name.substr(first, end - first).c_str());
  end = first;
  return number;
}

// Takes "_170x50" off the end of a name.
Size TakeSize(std::string& name) {
  // Reads backwards: "btn_gold_170x50" gives 50, then the x, then 170, then the underscore, and
  // leaves "btn_gold". If a part is missing, the name stays as it was and the size is 0 x 0.
  size_t end = name.size();
  const int height = TakeNumber(name, end);
  if (height <= 0 || end == 0 || name[end - 1] != 'x') return {};
  const int width = TakeNumber(name, --end);
  if (width <= 0 || end == 0 || name[end - 1] != '_') return {};
  name.resize(end - 1);
  return {float(width), float(height)};
}

// The text of a digit picture, from the end of its name: "tf_num_7", "ty_zl_num_plus", "hf_yj_z".
std::string ReadDigits(const std::string& name) {
  static const std::pair<const char*, const char*> kOthers[] = {{"plus", "+"}, {"minus", "-"}, {"-", "-"},
                                                                {"x", "×"},    {"w", "万"},    {"y", "亿"},
                                                                {"j", "级"},   {"z", "钻"},    {"p", "%"}};
  // Three attempts: digits, points and percent signs at the very end, then digits right after the
  // last underscore, then one of the endings above. "vip_7z" fails the first and gives "7" by the
  // second.
  size_t first = name.size();
  while (first > 0 && (IsDigit(name[first - 1]) || name[first - 1] == '.' || name[first - 1] == '%')) --first;
  if (first < name.size()) return name.substr(first);
  const size_t last = name.rfind('_') + 1;  // "vip_7z"
  for (first = last; first < name.size() && IsDigit(name[first]);) ++first;
  if (first > last) return name.substr(last, first - last);
  for (auto [end, shown] : kOthers)
    if (name.ends_with(end)) return shown;
  return "";
}

// Fills the number of `name` into a text such as "#级". Without # it returns one character of the text, always
// the same for a name.
std::string FillIn(const std::string& spare, const std::string& name) {
  if (const size_t mark = spare.find('#'); mark != spare.npos)
    return std::string(spare).replace(mark, 1, ReadDigits(name));
  // Split into characters first, as a cut between bytes would break the UTF-8.
  const std::u32string all = ToChars(spare);
  return all.empty() ? "" : ToUtf8(all.substr(Painters::HashOf(name) % all.size(), 1));
}

std::string TakeWord(std::string& line) {
  // Without a space the whole line is the word, and the line becomes empty.
  const size_t end = std::min(line.find(' '), line.size());
  const std::string word = line.substr(0, end);
  line.erase(0, end + 1);
  return word;
}

// The hundreds of the number that the picture's folder ends in: 3 of "chuanshi/304/chuanshi_304_1".
int ReadStage(const std::string& name) {
  // A folder without a number gives -1, which counts as stage 0. Without a slash the whole name is
  // read.
  size_t end = std::min(name.rfind('/'), name.size());
  return std::max(TakeNumber(name, end), 0) / 100;
}

bool IsChinese(const std::string& text) {
  // In UTF-8 every byte of a character beyond ASCII is at least 0x80, so other non-Latin text
  // counts as well.
  return std::any_of(text.begin(), text.end(), [](char c) { return uint8_t(c) >= 0x80; });
}

}  // namespace

Art::Words Art::ReadWords(const std::string& text) {
  // "2 子爵" is the text 子爵 with quality 2, and "# 子爵" leaves the quality to the number of the
  // folder. Anything else is text as a whole, with quality 0.
  if (text.starts_with("# ")) return {text.substr(2), kByStage};
  if (text.size() > 2 && IsDigit(text[0]) && text[1] == ' ') return {text.substr(2), text[0] - '0'};
  return {text};
}

void Art::Install() {
  auto& pictures = Engine::Get<Pictures>();
  pictures.SetPainter(
      [](const std::string& path, Size wanted) { return Engine::Get<Art>().Paint(path, wanted); });
  pictures.SetPlanner(
      [](const std::string& path, Size wanted) { return Engine::Get<Art>().Plan(path, wanted); });
  pictures.SetMeasurer([](const std::string& path) { return Engine::Get<Art>().Measure(path); });
}

void Art::Describe(const std::string& path, const std::string& words, int quality) {
  words_[WithoutExtension(path)] = {words, quality};
}

void Art::DescribeAnimation(const std::string& sheet, const std::string& name, const std::string& words,
                            int quality) {
  for (int i = 0; i < kFrames; ++i) {
    const std::string path = PicturePath(sheet, name + "_" + std::to_string(i));
    auto [known, is_new] = words_.try_emplace(WithoutExtension(path));
    const Words before = std::exchange(known->second, {words, quality});
    // A picture that had no entry isn't reloaded, nor is one whose words and quality stay the
    // same, so this can be called repeatedly at little cost.
    if (!is_new && before != known->second) Engine::Get<Pictures>().Reload(path);
  }
}

const Art::Letters& Art::GetLetters(const std::string& button) {
  // Worked out once per button. The returned reference stays valid while more buttons are added,
  // as an unordered_map doesn't move its elements.
  auto [found, is_new] = letters_.try_emplace(button);
  const std::string path = WithoutExtension(button);
  if (is_new) {
    const Kind* kind = FindKind(path);
    found->second = Painters::LettersOn(kind ? kind->like : WithoutPrefix(path));
  }
  return found->second;
}

void Art::ReadFile(const std::string& folder) {
  // The entry is made before the file is looked for, so a folder without words.txt is searched
  // only once.
  auto [kinds, is_new] = kinds_.try_emplace(folder);
  if (!is_new) return;
  std::string file = Engine::Get<FileUtils>().getFullPath(folder + "words.txt");
  if (file.empty()) return;
  std::string text = UtilEx::readText(file);
  for (size_t at = 0; at < text.size();) {
    const size_t end = std::min(text.find_first_of("\r\n", at), text.size()), space = text.find(' ', at);
    // Lines without a space are skipped. So is the empty line that "\r\n" leaves between its two
    // characters, as the next space then lies beyond `end`.
    if (space < end) {
      const std::string name = text.substr(at, space - at);
      std::string rest = text.substr(space + 1, end - space - 1);
      // "qq_stick_# = item 60x160 竹签" gives the pattern "qq_stick_#", the kind "is/item", the size
      // 60 x 160 and the text 竹签.
      if (rest.starts_with("= ")) {
        Kind kind{name};
        rest.erase(0, 2);
        kind.like = "is/" + TakeWord(rest);
        const size_t before = rest.find(' ');
        // The underscore gives the word the form that TakeSize expects. If it is no size, it stays
        // in `rest` as part of the text.
        std::string size = "_" + rest.substr(0, before);
        if (kind.size = TakeSize(size); kind.size.width > 0) TakeWord(rest);
        kind.words = ReadWords(rest);
        kinds->second.push_back(std::move(kind));
      } else {
        // Doesn't replace an entry, so what Describe has set before wins over the file, as does
        // the first of two lines for the same name.
        words_.try_emplace(folder + name, ReadWords(rest));
      }
    }
    at = end + 1;
  }
}

// The nearest folder's words.txt decides.
const Art::Kind* Art::FindKind(const std::string& path) {
  // Goes from the inner folder outwards, and the part to match grows: for "a/b/c" it is "c" in
  // "a/b/", then "b/c" in "a/". Within a file the first fitting line wins.
  for (size_t end = path.rfind('/'); end != path.npos && end > 0; end = path.rfind('/', end - 1)) {
    const std::string folder = path.substr(0, end + 1);
    ReadFile(folder);
    for (const Kind& kind : kinds_[folder])
      if (Painters::Fits(kind.names, std::string_view(path).substr(end + 1))) return &kind;
  }
  return nullptr;
}

const Art::Words* Art::Find(const std::string& path) {
  // Unlike FindKind, this reads only the picture's own folder.
  ReadFile(path.substr(0, path.rfind('/') + 1));
  auto found = words_.find(path);
  return found == words_.end() ? nullptr : &found->second;
}

namespace {
// Window pixels per point, so that pictures are painted sharp.
float GetScale() {
  const App& app = Engine::Get<App>();
  return app.HasWindow() ? std::clamp(app.GetFrameSize().height / app.GetViewSize().height, 0.5f, 3.f) : 1;
}

// Has the form of a painter, so that a Job can use it where only the size counts.
Image SizeOnly(const Painters::Order& order) {
  Image image;
  image.box = {0, 0, order.size.width, order.size.height};
  return image;
}
}  // namespace

struct Art::Job {
  Painters::Order order;
  Painters::Painter painter;
  Image operator()() const { return painter(order); }
};

Image Art::Paint(const std::string& path, Size wanted, bool needs_pixels) {
  return Take(path, wanted, needs_pixels || Engine::Instance->GetOptions().gpu)();
}

Size Art::Measure(const std::string& path) { return Take(path, {}, false).order.size; }

int Art::CountFrames(const std::string& sheet) {
  // The slash makes FindKind start in the folder named like the sheet, where the frames have their
  // paths.
  const std::string path = WithoutExtension(sheet);
  return FindKind(path + "/") || Painters::IsAnimated(Painters::FindRule(WithoutPrefix(path))) ? kFrames : 1;
}

std::function<Image()> Art::Plan(const std::string& path, Size wanted) {
  return Take(path, wanted, Engine::Instance->GetOptions().gpu);
}

Art::Job Art::Take(const std::string& path, Size wanted, bool needs_pixels) {
  Painters::Order order;
  order.name = WithoutExtension(path);
  Size own_size = TakeSize(order.name);
  // Kinds and words are stored by the path with its prefix, so both are looked up before
  // WithoutPrefix shortens the name for the rules.
  const Kind* said = FindKind(order.name);
  if (said && own_size.width <= 0) own_size = said->size;
  // The picture's own line beats that of its kind, and text and quality come from the same one of
  // the two.
  if (const Words* words = Find(order.name); words || said) {
    order.words = (words ? words : &said->words)->text;
    order.quality = (words ? words : &said->words)->quality;
  }
  if (order.quality == kByStage) order.quality = ReadStage(order.name);
  order.name = WithoutPrefix(order.name);
  const std::string name = order.name.substr(order.name.rfind('/') + 1);
  size_t end = name.size();
  order.number = TakeNumber(name, end);

  const Painters::Rule& rule = Painters::FindRule(said ? said->like : order.name);
  order.kind = rule.kind;
  if (rule.painter == Painters::PaintSmallMap)
    order.land = Land::Load("config/map/" + order.name.substr(6, order.name.rfind('/') - 6) + ".xml");
  const bool is_told = !order.words.empty() || IsChinese(name);
  if (order.words.empty()) order.words = is_told ? name : FillIn(rule.spare, name);
  if (Painters::IsGuess(rule, order.words, is_told)) guesses_.insert(path);

  // The wanted size comes first, then the one in the name, then that of the kind, then that of the
  // rule. A width still 0 is measured from the words, which must be set by now.
  order.size = wanted.width >= 1 && wanted.height >= 1 ? wanted : own_size.width > 0 ? own_size : rule.size;
  if (order.size.width <= 0) order.size.width = Painters::MeasureWords(order);
  order.size = {std::min(order.size.width, kLargest), std::min(order.size.height, kLargest)};
  if (!needs_pixels) return {order, SizeOnly};
  const float side = std::max(order.size.width, order.size.height) + 100;  // with its shadow
  // Keeps the painted side within 4000 pixels: a picture 1900 wide counts as 2000, so its scale is
  // at most 2.
  order.scale = std::min(GetScale(), kLargest / side);
  return {order, rule.painter};
}
