// Everything that data and code name must exist: a wrong name causes no error, but players miss something.
#include <filesystem>
#include <fstream>
#include <regex>

#include "boot/modules.h"
#include "core/config_manager.h"
#include "core/language.h"
#include "core/monster_table.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "core/table_reader.h"
#include "core/util.h"
#include "engine/art/art.h"
#include "engine/art/shapes.h"
#include "engine/text/utf8.h"
#include "feature.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"
#include "ui/runtime/game_cond_mgr.h"

namespace {

namespace fs = std::filesystem;

// A source or data file that was read for searching. Its path is in normal form, so that folders
// can be recognised by parts of it.
struct File {
  std::string path, text;  // without comments
};

std::vector<File> ReadFiles(std::initializer_list<const char*> folders, std::set<std::string> extensions) {
  std::vector<File> files;
  for (const char* folder : folders)
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE_FOLDER) / folder)) {
      const fs::path& path = entry.path();
      // Files named test.cpp are left out: what they name is made up for tests and needn't exist.
      if (entry.is_symlink() || !extensions.contains(path.extension()) || path.filename() == "test.cpp")
        continue;
      File file{path.lexically_normal()};
      std::ifstream stream(path);
      // Cuts each line at the first comment mark. A mark that isn't found counts as the largest
      // number, so the smaller one decides. It isn't known here whether the mark stands inside a
      // text. Each line keeps its line end, even an empty one, as Check counts them to name a
      // line.
      for (std::string line; std::getline(stream, line);)
        file.text +=
            line.substr(0, std::min(line.find(path.extension() == ".tbl" ? "--" : "//"), line.find("--"))) +
            "\n";
      files.push_back(file);
    }
  return files;
}
const std::vector<File>& Code() {
  // Read once, at the first call, and shared by the tests. The same holds for the tables below.
  static const auto files = ReadFiles({"src"}, {".cpp", ".h"});
  return files;
}
// Also the tables that the build has written out. Its links are skipped, as their files are in the other
// folders.
const std::vector<File>& Tables() {
  static const auto files = ReadFiles({"data", "src", MERGED_DATA "/scripts/config"}, {".tbl"});
  return files;
}

// Of a table: what the file returns or assigns, and the table that it belongs to, perhaps with other files.
struct Rows {
  // Refers into the list of Tables(), which lives until the end of the program and isn't changed.
  const File& file;
  Value all;
  std::string table;
};
const std::vector<Rows>& AllRows() {
  static const auto& rows = *new std::vector<Rows>([] {  // never freed, as names are at the end
    std::vector<Rows> all;
    for (const File& file : Tables()) {
      const fs::path path = file.path, folder = path.parent_path().filename();
      if (file.path.find("/config/") == file.path.npos && folder != "view_def") continue;
      // Files may use texts of Lang in their rows. It is taken out again after reading, so that
      // what is left in the globals comes from the file itself.
      Value globals = {{"Lang", GlobalTable("Lang")}};
      const Value returned = ReadTables(UtilEx::readText(fs::absolute(file.path)), file.path, globals);
      globals.Set("Lang", {});
      // A file that returns nothing has assigned, so its globals are used. The table is named
      // after the file in the folder "global", and elsewhere after the folder, as several files
      // there make one table.
      all.push_back({file, returned ? returned : globals, folder == "global" ? path.stem() : folder});
    }
    return all;
  }());
  return rows;
}

// The cast is needed, as isalnum is undefined for the negative chars that make up Chinese letters.
bool IsWord(char c) { return std::isalnum(uint8_t(c)) || c == '_'; }
// The words of client and local server, including those inside of quotes, since a column may be
// read by its name as a text. They are kept in a set, as the tests look up thousands of names. A
// file that doesn't end in a word also adds the empty one.
const std::unordered_set<std::string>& WordsOfCode() {
  static const auto words = [] {
    std::unordered_set<std::string> all;
    for (const auto& files : {Code(), ReadFiles({"realm"}, {".cpp", ".h"})})
      for (const File& file : files)
        for (auto end = file.text.begin(); end != file.text.end();) {
          const auto begin = std::find_if(end, file.text.end(), IsWord);
          end = std::find_if_not(begin, file.text.end(), IsWord);
          all.emplace(begin, end);
        }
    return all;
  }();
  return words;
}

// Each test reports all its findings, a line each.
struct Data : testing::Test {
  Game g{AllModules().game};
  // A set, so the lines come out sorted, and a fault that is found twice is told once.
  std::set<std::string> faults;

  // Runs after the body of the test, even if that was left early.
  ~Data() override {
    if (!faults.empty()) ADD_FAILURE() << Join(faults, "\n");
  }
  void Check(bool fine, const std::string& where, const std::string& fault) {
    if (!fine) faults.insert(where + ": " + fault);
  }
  // Names the line in which `entry` stands first.
  void Check(bool fine, const File& file, const std::string& entry, const std::string& fault) {
    if (fine) return;
    // The added blank makes sure that there is a character behind an entry at the very end.
    const std::string text = file.text + " ";
    size_t at = text.find(entry);
    // Skips places where the entry is part of a longer word: "id = 5" must not be found in "nid =
    // 5" or "id = 57".
    while (at != text.npos && ((at && IsWord(text[at - 1])) || IsWord(text[at + entry.size()])))
      at = text.find(entry, at + 1);
    // The line is the number of line ends before the entry, plus one. An entry that isn't found,
    // perhaps because it is spelled with other blanks, gives 0, and the file is named alone.
    const auto line = at == text.npos ? 0 : std::count(text.begin(), text.begin() + ptrdiff_t(at), '\n') + 1;
    Check(false, file.path + (line ? ":" + std::to_string(line) : ""), fault);
  }
};

// Calls it for each text between the marks, unless the code adds something to the text.
template <class F>
void ForEach(const std::string& text, const std::string& begin, const char* end, F call) {
  for (size_t at = 0; (at = text.find(begin, at)) != text.npos;) {
    // Without an end mark the rest of the text is taken. `at` may then lie behind the end, where
    // find gives npos and the loop stops.
    const size_t from = at + begin.size(), to = std::min(text.find(end, from), text.size());
    at = to + 1;
    const size_t next = text.find_first_not_of(" \n", at);
    // In "CondId" + id the quoted part isn't the whole name, so looking it up would report a fault
    // that is none.
    if (next == text.npos || text[next] != '+') call(text.substr(from, to - from));
  }
}

// Such as "Common.Confirm". The code adds a number to a key that ends in a point.
bool IsTextKey(const std::string& text) {
  // An empty text is no key: its character at 0 is the closing zero, which isn't upper case.
  return std::isupper(text[0]) && text.find('.') != text.npos && !text.ends_with('.') &&
         std::ranges::all_of(text, [](char c) { return std::isalnum(c) || c == '_' || c == '.'; });
}

TEST_F(Data, HasAllTextsThatTheCodeShows) {
  for (const File& file : Code()) {
    auto check = [&](const std::string& key) {
      if (!IsTextKey(key)) return;
      // L returns the key itself when it has no text for it.
      Check(L(key) != key, file.path, "there is no text " + key);
    };
    // First takes what stands between "L(" and the semicolon, then each quoted text in it. So both
    // texts of a choice such as L(done ? "A.B" : "A.C") are checked. IsTextKey drops the other
    // texts on the way.
    ForEach(file.text, "L(", ";", [&](const std::string& call) { ForEach(call, "\"", "\"", check); });
    ForEach(file.text, ".name = \"", "\"", check);  // of a button in tips
  }
}

TEST_F(Data, HasAllConditionsAndWindowsThatAreNamed) {
  // `window` is the mark that stands before a window's name, which differs between code and
  // tables. Conditions and functions are looked for in both in the same way.
  auto check = [&](const File& file, const char* window) {
    // The mark includes CondId, so `id` is what follows it and has to be put together again.
    ForEach(file.text, "\"CondId", "\"", [&](const std::string& id) {
      Check(bool(Cfg("GameCond")["CondId" + id]), file.path, "there is no condition CondId" + id);
    });
    ForEach(file.text, window, "\"", [&](const std::string& keys) {
      Check(GetDefByStr(keys), file.path, "there is no window " + keys);
    });
    ForEach(file.text, "DelayShowSpecial(\"", "\"", [&](const std::string& key) {
      Check(bool(Cfg("CLIENT_GAME_GLOBAL_CFG")["special_sys_open"][key]), file.path,
            "special_sys_open has no function " + key);
    });
  };
  for (const File& file : Code()) check(file, "ByDef(\"");
  for (const File& file : Tables())
    for (const char* field : {"viewLink = \"", "viewNode = \""}) check(file, field);
  // A way is either a number from the table of types or directly the name of a window.
  auto check_ways = [&](const std::string& table, const Value& ways) {
    for (const Value& way : ways)
      Check(Cfg("CLIENT_ITEM_WAYS_TYPE")[way] || GetDefByStr(way.Str()), table,
            "there is no way " + way.Str());
  };
  // For type 1 the info names a window; for the others it is a row of ChuansongPoint.
  for (const auto& [id, way] : Cfg("CLIENT_ITEM_WAYS_TYPE").Pairs())
    Check(way["type"] == 1 ? bool(GetDefByStr(way["info"].Str())) : bool(Cfg("ChuansongPoint")[way["info"]]),
          "CLIENT_ITEM_WAYS_TYPE", id.Str() + " leads nowhere");
  for (const auto& [key, row] : Cfg("CLIENT_ITEM_WAYS_CFG").Pairs()) check_ways(key.Str(), row["ways"]);
  for (const Value& ways : Cfg("CLIENT_GAME_GLOBAL_CFG")["fail_view_ways"])
    check_ways("fail_view_ways", ways);
  for (const auto& [window, row] : Cfg("MainuiIcons").Pairs())
    Check(GetDefByStr(window.Str()), "MainuiIcons", "there is no window " + window.Str());
}

// False for a window without a class, and for the pages in it.
bool Opens(const ViewDef* view) {
  // Goes up from a page to its window. The null above the topmost window ends it with true, so it
  // also lets a window pass that doesn't exist; the check for missing windows is a separate one.
  return !view || (ViewClass::Has(view->mod_path) && Opens(view->parent_def));
}

TEST_F(Data, LeadsOnlyToWindowsThatOpen) {
  // Windows of holidays that the local server doesn't have, those of special servers, and words that aren't
  // meant as windows.
  const auto left_out = Split(
      "AllWelfare Children DragonBoat LabourDay MidAutumn NationalDay OffYear ShengShi StarAct "
      "Thousand Weekend YuanDan ActBaZhenNpc ActBaZhenNpc2 ActHangHuiNpc ActShenWeiNpc "
      "ActShenWeiNpc2 ActXianZongNpc BossMo GuildWar MemoryWake SwallowGold Guild#TreeMain#Tree "
      "Common",
      " ");
  // Takes any quoted text, so it must first decide whether that is meant as a window: it begins
  // with a capital and has no characters but letters, digits, _ and #.
  auto check = [&](const std::string& path, const std::string& keys) {
    const bool is_key = !keys.empty() && std::isupper(keys[0]) && std::ranges::all_of(keys, [](char c) {
      return std::isalnum(c) || c == '_' || c == '#';
    });
    ViewDef* view = is_key ? GetDefByStr(keys) : nullptr;
    // A plain word such as "Monday" may mean something else, so a missing window is reported only
    // for names with #. One that ends in # gets its last part from the code.
    Check(view || !is_key || keys.find('#') == keys.npos || keys.ends_with('#'), path,
          "there is no window " + keys);
    // Naming a window in the list leaves out its pages too, as their root is compared as well.
    const bool is_left_out = view && (std::ranges::count(left_out, keys) ||
                                      std::ranges::count(left_out, view->GetRoot()->GetKeys()));
    Check(is_left_out || Opens(view), path, keys + " doesn't open");
  };
  for (const auto* files : {&Code(), &Tables()})
    for (const File& file : *files)
      if (file.path.find("/view_def/") == file.path.npos)
        ForEach(file.text, "\"", "\"", [&](const std::string& text) { check(file.path, text); });
  // Here the windows are keys of rows. Those needn't stand in quotes, so the search above may miss
  // them.
  for (const char* table : {"MainuiIcons", "RealmStartItems"})
    for (const auto& [key, row] : Cfg(table).Pairs()) check(table, key.Str());
}

TEST_F(Data, KeepsBuiltWindowsWithTheirCode) {
  for (const File& file : Tables()) {
    // Looks at definitions in the common folder alone. Once a window there has a class, its
    // definition has to move to the feature that shows it.
    if (!file.path.starts_with("data/") || file.path.find("/view_def/") == file.path.npos) continue;
    const ViewDef* window = GetDefByStr(fs::path(file.path).stem().string());
    Check(!window || !ViewClass::Has(window->mod_path), file.path, "it belongs into the data of its feature");
  }
}

// Whether a feature has code for the client. Its part of the local server and its test don't
// count, as they can be there before it.
bool IsBuilt(const fs::path& feature) {
  return std::ranges::any_of(fs::recursive_directory_iterator(feature), [](const auto& entry) {
    const std::string file = entry.path().filename();
    return file.ends_with(".cpp") && file != "realm.cpp" && file != "test.cpp";
  });
}

// With a misspelt term a condition would always hold. Rows of features that aren't built may have terms
// without a handler.
TEST_F(Data, UsesOnlyTermsThatConditionsHave) {
  // Terms that may lack a handler. It starts with those that are accepted everywhere, and grows by
  // the terms in rows of features that aren't built.
  std::set<std::string> later = {"Tip", "DoneTip", "group_cond"};
  struct Term {
    std::string path, row, name;
  };
  std::vector<Term> unknown;
  for (const auto& [file, all, table] : AllRows()) {
    if (table != "GameCond") continue;
    const std::string& path = file.path;
    // What stands before "/data/" is the folder of the feature. A table outside of such a folder
    // belongs to no feature and counts as built.
    const size_t data = path.find("/data/");
    const bool is_built = data == path.npos || IsBuilt(fs::path(SOURCE_FOLDER) / path.substr(0, data));
    for (const auto& [id, row] : all.Pairs())
      for (const auto& [term, argument] : row.Pairs())
        if (!GameCondMgr::Instance->GetGameCondHandler(term.Str())) {
          // Only collected here. Whether it is a fault is decided after the loop, since a later
          // file may still add the term to those that are allowed.
          if (is_built) unknown.push_back({path, id.Str(), term.Str()});
          if (!is_built) later.insert(term.Str());
        } else if (term.Str().ends_with("Range")) {
          // A range from 5 to 3 contains nothing, so the condition would never hold.
          Check(argument[1].Num() <= argument[2].Num(), path, id.Str() + " never holds");
        }
  }
  for (const auto& [path, row, name] : unknown)
    Check(later.contains(name), path, row + " asks for " + name + ", which nobody answers");
}

TEST_F(Data, HasOnlyCompleteItems) {
  for (const std::string& pack : ModulesIn("scripts/config/client/item_cfg"))
    for (const auto& [id, row] : Require(pack).Pairs()) {
      const std::string where = pack + ": item " + id.Str() + " " + row["name"].Str();
      const ItemCfg& cfg = *ItemData::GetItemConfig(int(id.Int()));
      // The client finds another record under this number. The checks below would look at the
      // wrong item, so they are skipped.
      if (cfg.id != id.Int()) {
        Check(false, where, "the client looks for it elsewhere");
        continue;
      }
      Check(!cfg.name.empty() && row["type"] && !cfg.desc.empty() && cfg.icon > 0, where,
            "it lacks name, type, desc or icon");
      Check(utf8CharCount(cfg.name) <= 12, where, "the name is wider than the label below a cell");
      // Measuring makes the art look for a shape by the item's name. What it couldn't recognise is
      // then in its list of guesses, which should be empty.
      Engine::Get<Art>().Measure(ResPath::GetItem(cfg.icon));
      Check(Engine::Get<Art>().TakeGuesses().empty(), where, "no shape knows its name: give it a look");
      // The colour of an item is given in two ways, by its quality and by the item itself. They
      // are compared as texts, which also serve for the message.
      const std::string color = C3b2Str(ITEM_COLOR[cfg.showQuality]);
      Check(C3b2Str(ItemData::GetItemColor(cfg.id)) == color, where, "its quality has the color " + color);
    }
}

// Nothing takes items of these kinds, and looks without a page can't be put on.
TEST_F(Data, AwardsAreOfUse) {
  constexpr ItemKinds::Set kUseless{{ItemKinds::itHandedDownDress, ItemKinds::itHandedDownKnee},
                                    ItemKinds::itPetMedicaments,
                                    ItemKinds::itPetFastMedicaments,
                                    ItemKinds::itWingSoulStone},
      kLooks{ItemKinds::itFashion, ItemKinds::itHuanWu, ItemKinds::itHuanYu, ItemKinds::itHoop};
  for (const File& file : Tables())
    ForEach(file.text, "{type = 0, id = ", ",", [&](const std::string& id) {
      const ItemCfg& cfg = *ItemData::GetItemConfig(int(Value(id).Int()));
      Check(!kUseless(cfg.type) && (!kLooks(cfg.type) || !cfg.openUi.empty()), file.path,
            "nobody can use " + id + " " + cfg.name);
    });
}

TEST_F(Data, OpensPacketsOfAStackAtOnce) {
  for (const auto& [id, holds] : Cfg("RealmPackets").Pairs()) {
    const ItemCfg& cfg = *ItemData::GetItemConfig(int(id.Int()));
    // Otherwise a player would have to open a stack of packets one by one.
    EXPECT_EQ(cfg.batchStatus, ItemKinds::OpenViewAndBatchUse) << cfg.name;
  }
}

struct Find {  // what new roles get (RealmStartItems) or monsters leave (RealmDrops)
  int item;
  std::string window;  // that has to be open; "": none
  bool once;           // only while the role lacks it
};
// Reads both forms of rows. A number as key is an item by itself, without a window. A text is a
// window, and the numbers inside its row are the items that come with it; other keys in there are
// skipped.
std::vector<Find> GetFinds(const char* table) {
  std::vector<Find> finds;
  for (const auto& [key, row] : Cfg(table).Pairs())
    if (key.IsNumber())
      finds.push_back({int(key.Int()), "", bool(row["once"])});
    else
      for (const auto& [id, rates] : row.Pairs())
        if (id.IsNumber()) finds.push_back({int(id.Int()), key.Str(), bool(rates["once"])});
  return finds;
}

// Of the items that a player finds, few of one quality may look alike, such as the left and the right one of a pair.
TEST_F(Data, ItemsInTheBagLookDifferent) {
  // A set, as an item that stands in both tables is still one item and would otherwise look like
  // itself.
  std::set<int> found;
  for (const char* table : {"RealmStartItems", "RealmDrops"})
    for (const Find& find : GetFinds(table)) found.insert(find.item);
  // Items look alike if shape, variety and quality are the same. The key has these three, and the
  // names behind it are those that share them.
  std::map<std::tuple<const Painters::Shape*, Painters::Variety, int>, std::vector<std::string>> looks;
  for (int id : found) {
    const Value row = ConfigManager::Instance->GetItemConfig(id);
    // The word for the picture is `look`, or the name if the row has none.
    const std::string name = row["look"].Str(row["name"].Str());
    // Without a shape the picture shows the item's name.
    if (const Painters::Shape* shape = Painters::FindShape(Painters::ItemShape, name))
      looks[{shape, Painters::FindVariety(name), ItemData::GetItemConfig(id)->showQuality}].push_back(name);
  }
  size_t alike = 0;
  std::string names;
  for (const auto& [look, same] : looks)
    if (same.size() > 1) alike += same.size(), names += Join(same, " ") + "\n";
  // A few are allowed, less than a tenth. With 200 items found, at most 19 may share their look
  // with another.
  EXPECT_LT(alike, found.size() / 10) << names;
}

// Each word for a picture needs a shape, or the picture shows a box.
TEST_F(Data, WordsOfPicturesHaveAShape) {
  Art& art = Engine::Get<Art>();
  for (const auto& entry : fs::recursive_directory_iterator(MERGED_DATA "/res")) {
    if (entry.path().filename() != "words.txt") continue;
    // sizeof counts the closing zero of the literal too, which makes up for the slash behind it.
    // What remains is the path from "res" on.
    const std::string folder = entry.path().parent_path().string().substr(sizeof MERGED_DATA);
    std::ifstream file(entry.path());
    // The first word of a line is the name of a picture, the rest says what it shows and is
    // repeated in the message.
    for (std::string name, rest; file >> name && std::getline(file, rest);) {
      for (auto [wild, one] : {std::pair("*", "剑"), {"#", "1"}})
        for (size_t at; (at = name.find(wild)) != name.npos;) name.replace(at, 1, one);
      art.Measure(folder + "/" + name + ".png");
      Check(art.TakeGuesses().empty(), entry.path(), name + rest);
    }
  }
}

// Includes pictures that are only shown at times, which the tour doesn't see.
TEST_F(Data, LayoutsUseOnlyKnownPictures) {
  // Finds "folder/name" after a word that begins with img, with one more word allowed between
  // them. The last part skips a picture if " sample" follows in the same line, as the dot doesn't
  // go beyond the end of a line.
  static const std::regex picture(R"(\bimg\w* +(?:\w+ +)?(\w+/\w+)(?!.* sample))");
  Art& art = Engine::Get<Art>();
  for (const auto& [path, text] : ReadFiles({"data", "src"}, {".ui"}))
    for (std::sregex_iterator found(text.begin(), text.end(), picture), end; found != end; ++found) {
      art.Measure("res/xui/" + found->str(1) + ".png");
      Check(art.TakeGuesses().empty(), path, "no words.txt says what " + found->str(1) + " shows");
    }
}

struct Award {  // such as {type = 0, id = 276, count = 10}
  int item;
  std::string list, path;  // "awards" or another key above it; its table
};
// Searches a table with everything in it. `list` is the nearest key above that is a text: in
// awards = {{type = 0, id = 276, count = 10}} the number 1 between them is passed over, and the
// award belongs to "awards".
void AddAwards(const Value& table, const std::string& list, const std::string& path,
               std::vector<Award>& all) {
  // Compared with Value(0) and not by Int(), because a missing type would also read as 0.
  if (table["type"] == Value(0) && table["id"] && table["count"])
    all.push_back({int(table["id"].Int()), list, path});
  for (const auto& [key, value] : table.Pairs())
    if (value.IsTable()) AddAwards(value, key.IsNumber() ? list : key.Str(), path, all);
}
std::vector<Award> GetAwards() {
  std::vector<Award> all;
  for (const Rows& rows : AllRows())
    if (rows.file.path.find("/envir/") == std::string::npos)  // monsters of scenes
      AddAwards(rows.all, "", rows.file.path, all);
  return all;
}

// GetItemConfig answers with a record for unknown numbers too, so the number in the record is what
// decides. Nil is no item.
bool HasItem(const Value& id) { return id && Value(ItemData::GetItemConfig(int(id.Int()))->id) == id; }

TEST_F(Data, GivesOnlyItemsThatExist) {
  for (const char* table : {"RealmStartItems", "RealmDrops"})
    for (const Find& find : GetFinds(table)) {
      Check(HasItem(find.item), table, "there is no item " + std::to_string(find.item));
      Check(find.window.empty() || GetDefByStr(find.window), table, "there is no window " + find.window);
    }
}

// A purchase names only the number of the goods.
TEST_F(Data, SellsGoodsThatExistEachUnderItsOwnNumber) {
  std::map<int64_t, std::string> stores;
  for (const std::string& store : ModulesIn("scripts/config/server/config/store/ShangPu"))
    for (const Value& goods : Require(store)[1]["items"]) {
      // For a number that is already there emplace changes nothing. The map keeps the first store,
      // which the message then names.
      const bool is_new = stores.emplace(goods["id"].Int(), store).second;
      Check(is_new, store, stores[goods["id"].Int()] + " also has goods " + goods["id"].Str());
      // Goods without a positive price would be given away.
      Check(HasItem(goods["item"]) && goods["price"][1]["count"].Int() > 0, store,
            "goods " + goods["id"].Str() + " lack their item or price");
    }
}

// Calls it for all entries. `column`: the entry's name; in a list that of the list.
template <class F>
void ForEachEntry(const Value& table, const std::string& column, F call) {
  for (const auto& [key, value] : table.Pairs()) {
    const std::string name = key.IsText() ? key.Str() : column;
    call(name, key, value);
    ForEachEntry(value, name, call);
  }
}

// What columns hold, by the end of their name: nItemId and needItem hold items.
struct Reference {
  const char* kind;
  std::vector<std::string> columns;
  // A plain function pointer: the lambdas below capture nothing, as they read the tables that the
  // test has loaded.
  bool (*exists)(const Value& id);
};
// For columns that hold a number. The ends are written in lower case, as the name of the column is
// turned into that before it is compared.
const std::vector<Reference> kNumbers = {
    {"item", {"item", "itemid", "item_id", "firstequip"}, HasItem},
    {"monster", {"bossid", "monsterid"}, [](const Value& id) { return bool(FindMonster(int(id.Int()))); }},
    {"scene",
     {"scene", "sceneid", "res_id"},
     [](const Value& id) { return bool(ConfigManager::Instance->GetSceneConfig(int(id.Int()))); }},
    {"NPC", {"npc", "npcid"}, [](const Value& id) { return bool(Cfg("StdNpc")[id]["scene"]); }},
    {"title", {"titleid"}, [](const Value& id) { return bool(Cfg("HeadTitle")[id]); }},
    {"quest", {"questid", "next"}, [](const Value& id) { return bool(Cfg("RealmQuests")[id]); }},
    {"result of melting",
     {"recyid"},
     [](const Value& id) { return bool(Cfg("BaseEquipMeltingConfig")["awardsList"][id]); }},
};
// Some links aren't windows, such as "moveto,24".
bool HasWindow(const Value& link) { return !std::isupper(link.View()[0]) || GetDefByStr(link.Str()); }
// A deed can be several words with blanks between them, and the code must know each.
bool HasDeed(const Value& deed) {
  return std::ranges::all_of(Split(deed.Str(), " "),
                             [](const std::string& word) { return WordsOfCode().contains(word); });
}
// For columns that hold a text, searched in the same way as the numbers above.
const std::vector<Reference> kTexts = {
    {"deed", {"deed"}, HasDeed},
    {"window", {"viewlink", "openui", "delivery"}, HasWindow},
    {"condition", {"cond"}, [](const Value& id) { return bool(Cfg("GameCond")[id]); }},
};
// Columns that repeat the number of their row, by table.
const std::map<std::string, std::string> kOwn = {
    {"ChuansongPoint", "id"}, {"HeadTitle", "titleId"}, {"StdBuff", "id"}, {"StdMonster", "entityid"}};
// Columns whose value is sent as a single byte.
const std::set<std::string> kBytes = {"fbid", "fuben", "nFbId", "titleId"};
// Columns that hold a list even for one entry. With a single pair of braces the fields of the
// entry would be taken for the list.
const std::set<std::string> kLists = {"awards", "conds", "price", "props", "staitcAttrs"};
// Lists of scenes that only some servers have.
const std::set<std::string> kForeign = {"banCrossIconScene", "canEnterSceneId"};

// A free place is near, so that a role can walk there.
bool IsPlace(const Value& scene, const Value& x, const Value& y) {
  const Spot spot{int(scene.Int()), {int(x.Int()), int(y.Int())}};
  return IsFree({spot.scene_id, FindFree(spot)});
}

TEST_F(Data, TablesNameOnlyWhatExists) {
  // The quests that another one leads to. The first quest is in it from the start, as nothing
  // comes before it.
  std::set<int64_t> next = {1};
  for (const auto& [id, quest] : Cfg("RealmQuests").Pairs()) next.insert(quest["next"].Int());
  for (const auto& [file, all, table] : AllRows()) {
    if (table == "RealmQuests")
      for (const auto& [id, quest] : all.Pairs())
        Check(quest["opens"] || next.contains(id.Int()), file, quest["title"].Str(),
              "no quest leads to " + id.Str());
    // Awards also stand inside of texts that are shown, as "{reward;0;" followed by the number of
    // the item.
    ForEach(file.text, "{reward;0;", ";", [&, &file = file](const std::string& id) {
      Check(HasItem(Value(id).Int()), file, id, "there is no item " + id);
    });
    if (const auto own = kOwn.find(table); own != kOwn.end())
      for (const auto& [number, row] : all.Pairs())
        Check(!row[own->second] || row[own->second] == number, file, "[" + number.Str() + "]",
              "row " + number.Str() + " has another " + own->second);
    // `name`: of the entry, "" in a list.
    auto check = [&, &file = file](std::string column, const std::string& name, const Value& value) {
      std::ranges::transform(column, column.begin(), tolower);
      for (const auto& [kind, columns, exists] : value.IsText() ? kTexts : kNumbers) {
        // The name counts by its end, so bossId and nBossId are both covered by "bossid". One name
        // may fit several kinds, and each of them is asked.
        if (std::ranges::none_of(columns, [&](const auto& end) { return column.ends_with(end); }) ||
            exists(value))
          continue;
        // Texts get their quotes back, so that Check can find the entry in the file.
        const std::string text = value.IsText() ? '"' + value.Str() + '"' : value.Str();
        Check(false, file, name.empty() ? text : name + " = " + text,
              std::string("there is no ") + kind + " " + text);
      }
    };
    ForEachEntry(all, "", [&, &file = file](const std::string& column, const Value& key, const Value& value) {
      if (value.IsTable()) {
        const bool is_award = column == "awards" || column == "price" || column == "consume";
        for (const char* first : {"type", "cond"})
          Check(!key.IsText() || !value[first] || !kLists.contains(column), file, column + " = {" + first,
                column + " is a list, and needs two braces");
        const Value type = value["type"], id = value["id"];
        // Decides whether `id` is an item. With a type of 0, it is one in a list of awards, or
        // elsewhere if there is a count. Without a type, it is one only in such a list. The type
        // is first tested for being there, as 0 counts as true and nil doesn't.
        if (type.Int() == 0 && (type ? is_award || value["count"] : is_award && id))
          check("item", "id", id);
        else if (is_award && type)
          Check(ItemData::GetVirtualItemId(int(type.Int())) && !value[1], file, "type = " + type.Str(),
                "that is no award");
        if (value["deed"] == Value("kill") && value["of"]) check("monsterid", "of", value["of"]);
        // A row with to_x is a door. Its x and y lie in the scene that it stands in, while `scene`
        // is where it leads, so the two don't belong together here.
        if (value["scene"] && value["x"] && !value["to_x"])
          Check(IsPlace(value["scene"], value["x"], value["y"]), file,
                "x = " + value["x"].Str() + ", y = " + value["y"].Str(), "that place is off the map");
      } else if (column == "count" && value.Num() < 0) {
        Check(false, file, "count = " + value.Str(), "a count is never negative");
      } else if ((value.IsText() ? !value.View().empty() : value.IsNumber() && value.Int() > 0) &&
                 !kForeign.contains(column)) {
        // 255 is the largest number that a byte holds; 256 would arrive as 0. NobilityCfg is
        // excepted.
        Check(value.Int() < 256 || !kBytes.contains(column) || file.path.ends_with("NobilityCfg.tbl"), file,
              column + " = " + value.Str(), "messages hold numbers up to 255");
        // In a list the entry has no name, so the message and the search use the value alone.
        check(column, key.IsText() ? column : "", value);
      }
    });
  }
  std::set<int64_t> done;
  // Follows the main line from quest 1. If 1 leads to 2 and 2 back to 1, the second visit to 1 is
  // reported; insert then fails, the next id is 0, and the loop ends instead of going round
  // forever.
  for (int64_t id = 1; id; id = done.insert(id).second ? Cfg("RealmQuests")[id]["next"].Int() : 0)
    Check(!done.contains(id), "RealmQuests", "the main line leads back to quest " + std::to_string(id));
}

TEST_F(Data, ScenesHoldOnlyWhatExists) {
  // Takes the scenes from the list and from the files, as one may be missing in the other. The
  // number of a file is what follows the last underscore in its name.
  std::set<int> scenes;
  for (const auto& [id, row] : Cfg("Config_scenelist").Pairs()) scenes.insert(int(id.Int()));
  for (const std::string& module : ModulesIn("scripts/config/scenes"))
    scenes.insert(std::stoi(module.substr(module.rfind('_') + 1)));
  for (const int id : scenes) {
    const Value scene = ReadScene(id), entry = scene["entry_point"];
    auto check = [&](const std::string& what, const Value& in, const Value& x, const Value& y) {
      Check(IsPlace(in, x, y), "scene " + std::to_string(id),
            what + " at " + x.Str() + ", " + y.Str() + " is off the map");
    };
    // A scene that can't be read gives nil. The lines below then find nothing to go through, so
    // this check is what reports it.
    Check(bool(scene), "scene " + std::to_string(id), "its record or that of its res_id is missing");
    // An x of 0 or none means that the scene has no point of entry.
    if (entry["x"].Int()) check("entry_point", id, entry["x"], entry["y"]);
    for (const char* list : {"monsters", "gathers", "people"})
      for (const Value& row : scene[list]) {
        check(list, id, row["x"], row["y"]);
        // Rows without an id are allowed, since they name no monster.
        Check(!row["id"] || FindMonster(int(row["id"].Int())), "scene " + std::to_string(id),
              "there is no monster " + row["id"].Str());
      }
    // A door has two ends: where it stands in this scene, and where it puts the role in the other.
    for (const Value& door : scene["doors"]) {
      check("door", id, door["x"], door["y"]);
      check("door to scene " + door["scene"].Str(), door["scene"], door["to_x"], door["to_y"]);
    }
  }
}

// With one letter too many or too few, or in another place.
bool IsTypo(std::string one, std::string other) {
  const auto [least, most] = std::minmax({one.size(), other.size()});
  if (one[0] != other[0] || least < 4 || most > least + 1) return false;
  std::ranges::sort(one), std::ranges::sort(other);
  return std::ranges::includes(one, other) || std::ranges::includes(other, one);
}

// A misspelt column stands in one row only, and no code reads it, or it resembles one that more rows of its list have. A word counts as 0
// where the other rows have numbers.
TEST_F(Data, RowsHaveTheColumnsOfTheirTable) {
  struct Column {
    // `rows` counts entries of a list, that is rows with a number as key. `numbers` counts the
    // values that are numbers.
    int rows = 0, numbers = 0;
    const File* file = nullptr;
    std::string word;
    Value row;  // the first that has it
  };
  // By table and list, then by column. Rows of several files that make one table are counted
  // together.
  std::map<std::string, std::map<std::string, Column>> lists;
  for (const Rows& rows : AllRows())
    ForEachEntry(rows.all, "", [&](const std::string& list, const Value& number, const Value& row) {
      for (const auto& [key, value] : row.Pairs()) {
        if (!key.IsText()) continue;
        Column& column = lists[rows.table + " " + list][key.Str()];
        // True for a text that doesn't read as a number, as both defaults come back. One default
        // isn't enough: "-1" gives -1 in the first test, but also in the second, where 0 would be
        // needed.
        const bool is_word = value.IsText() && value.Int(-1) == -1 && value.Int() == 0;
        column.rows += number.IsNumber();
        column.numbers += value.IsNumber();
        // Keeps the first file, but prefers one with a word, so that the message about the word
        // names the file in which it stands.
        if (!column.file || is_word) column.file = &rows.file;
        if (!column.row) column.row = row;
        if (is_word) column.word = value.Str();
      }
    });
  for (const auto& [list, columns] : lists)
    for (const auto& [key, column] : columns) {
      Check(column.rows != 1 || WordsOfCode().contains(key), *column.file, key + " =",
            "no code reads " + key + ", and no other row has it");
      // Three numbers or more make the column one of numbers. Fewer say too little about what is
      // usual.
      Check(column.word.empty() || column.numbers < 3, *column.file, key + " = \"" + column.word + '"',
            key + " is a number in other rows");
      const Value value = column.row[key];
      for (const auto& [usual, other] : columns)
        Check(column.rows >= other.rows || column.row[usual] || !IsTypo(key, usual) ||
                  value.IsTable() != other.row[usual].IsTable() ||
                  value.IsNumber() != other.row[usual].IsNumber(),
              *column.file, key + " =", "other rows have " + usual + ", not " + key);
    }
}

TEST_F(Data, TablesAreWhereTheCodeReadsThem) {
  // Tables that are kept although no code names them.
  const std::set<std::string> unread = {"HallFameRankCfg", "HeadTitleZero"};
  for (const Rows& rows : AllRows())
    Check(rows.all.IsTable() && (rows.table == "scenes" || !rows.all[rows.table]), rows.file.path,
          "it doesn't begin with return");
  const fs::path scripts = MERGED_DATA "/scripts";
  for (const auto& entry : fs::directory_iterator(scripts / "config/global")) {
    const std::string table = entry.path().stem();
    Check(WordsOfCode().contains(table) || unread.contains(table), entry.path(), "no code reads it");
    Cfg(Name(table));  // logs what is wrong, such as a second row of one number
  }
  // A file with another ending would lie there unread and unnoticed.
  for (const auto& entry : fs::recursive_directory_iterator(scripts))
    Check(entry.is_directory() ||
              std::set<std::string>{".tbl", ".each", ".ui"}.contains(entry.path().extension()),
          entry.path(), "no code reads files of this kind");
}

std::string NameOf(const ItemCfg& cfg) { return std::to_string(cfg.id) + " " + cfg.name; }

// Of most pieces and looks a second one is of no use, unless something takes it, or the role's other hand.
TEST_F(Data, GivesEachPieceInOnePlaceOnly) {
  using enum ItemKinds::ItemType;
  // Kinds of which a role can use more than one.
  constexpr ItemKinds::Set kSeveral{{itWeapon, itShoes}, itGodBracelet, itGodRing};
  std::map<int, std::set<std::string>> givers;
  // `taken` are items that something consumes, so more of them are welcome. `once` are those that
  // monsters leave only while the role lacks them.
  std::set<int> taken, once;
  for (const Find& find : GetFinds("RealmStartItems")) givers[find.item].insert("RealmStartItems");
  for (const Find& find : GetFinds("RealmDrops"))
    if (find.once) once.insert(find.item);
  // Lists that only show awards give nothing and would count an item twice.
  for (const auto& [item, list, path] : GetAwards())
    if (list == "consume")
      taken.insert(item);
    else if (list != "showAwards" && list != "dmShowAwards")
      givers[item].insert(path);
  for (const auto& [item, tables] : givers) {
    const ItemCfg& cfg = *ItemData::GetItemConfig(item);
    // Pieces that don't stack count as single, and so do those that are found once, unless they
    // are consumed or worn in several places.
    const bool is_single =
        (cfg.dup == 1 || once.contains(item)) && !taken.contains(item) && !kSeveral(cfg.type);
    // Tables are counted, not entries: an item that stands twice in one table passes.
    Check(!is_single || tables.size() == 1, Join(tables, ", "), "nobody needs a second " + NameOf(cfg));
  }
}

TEST_F(Data, BossesLeaveNoSecondPieceThatNobodyCanMelt) {
  // Red packets (itItemEquivalence) are opened.
  using enum ItemKinds::ItemType;
  for (const Find& find : GetFinds("RealmDrops")) {
    const ItemCfg& cfg = *ItemData::GetItemConfig(find.item);
    // Null if the item belongs to no line of equipment, so it is tested before its configuration
    // is read.
    const EquipLine* line = EquipLine::Of(ItemData::ToItem(find.item));
    // There are two ways to melt a piece: by its own RecyId, or by what its line gives back for
    // it.
    const bool is_melted = cfg.RecyId || (line && !line->GetConfig().resolve.empty());
    Check(cfg.dup > 1 || find.once || is_melted || cfg.type == itItemEquivalence, "RealmDrops",
          NameOf(cfg) + " lacks `once`");
  }
}

TEST_F(Data, MaterialLeadsToItsPageAndToMoreOfIt) {
  using enum ItemKinds::ItemType;
  constexpr ItemKinds::Set kMaterial{itUndefinedType, itItemEquipEnhance, itDragonMaterial, itDragonRebornMat,
                                     itYuHua};
  // Such as medicine, which needs no way.
  constexpr ItemKinds::Set kUsual{itFunctionItem, itMedicaments, itFastMedicaments, itRedpacketNormal};
  // The ways are listed by groups of items, so they are turned round here into a set of items that
  // have one.
  std::set<int64_t> has_way;
  for (const auto& [key, row] : Cfg("CLIENT_ITEM_WAYS_CFG").Pairs())
    for (const Value& id : row["ids"]) has_way.insert(id.Int());
  for (const Find& find : GetFinds("RealmDrops")) {
    const ItemCfg& cfg = *ItemData::GetItemConfig(find.item);
    Check(!kMaterial(cfg.type) || !cfg.openUi.empty(), "client/items", NameOf(cfg) + " lacks openUi");
    // An item that doesn't stack is equipment or a look and isn't collected. What stacks is used
    // up, and a player has to learn where to get more.
    Check(cfg.dup == 1 || kUsual(cfg.type) || has_way.contains(cfg.id), "CLIENT_ITEM_WAYS_CFG",
          "no way leads to " + NameOf(cfg));
  }
}

TEST_F(Data, MaterialComesOnceItsPageIsOpen) {
  // A player without a connection: what would be sent to the client is dropped.
  Player player([](int, const Body&) {});
  // High enough not to hold a window back, so that level and merges decide alone.
  player.attrs[OBJ_ATTR::ACTOR_CIRCLE] = 99;
  auto check = [&](int level, int merges) {
    player.attrs[OBJ_ATTR::CREATURE_LEVEL] = level;
    player.Get<ServerCalendar>().merges = merges;
    for (const char* table : {"RealmStartItems", "RealmDrops"})
      for (const Find& find : GetFinds(table)) {
        const ItemCfg& cfg = *ItemData::GetItemConfig(find.item);
        // An item comes if it isn't tied to a window, or if that window is open for such a player.
        const bool comes = find.window.empty() || HasOpened(player, find.window);
        // An item that names no window, or something that isn't one, can't come too early.
        Check(!comes || !GetDefByStr(cfg.openUi) || HasOpened(player, cfg.openUi), table,
              NameOf(cfg) + " comes before " + cfg.openUi + " opens");
      }
  };
  // Raises one value at a time while the other is high: levels from 5 to 195 with 9 merges, then 0
  // to 8 merges at level 200. An item that comes too early shows at the step where its page is
  // still closed.
  for (int level = 5; level < 200; level += 5) check(level, 9);
  for (int merges = 0; merges < 9; ++merges) check(200, merges);
}

}  // namespace
