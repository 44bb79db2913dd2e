/*
 * Reads a window's data file when its key is first looked up, and turns the nested tables into a
 * tree of records. GetDefByStr takes keys apart at each '#', asks ViewTree for the root, which may
 * read the file, and walks down by GetChild. Roots stay in the map of ViewTree and own their
 * children, so callers pass plain pointers to records.
 */
#include "ui/view_def.h"

#include <set>

#include "core/debug.h"
#include "core/require.h"
#include "core/util.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/io/files.h"

namespace {

const std::string kFolder = "scripts/game/common/view_def/";

std::unique_ptr<ViewDef> MakeDef(const std::string& key, const Value& row, ViewDef* parent) {
  auto def = std::make_unique<ViewDef>();
  for (auto [field, text] : {std::pair{"name", &def->name},
                             {"v_open_cond", &def->v_open_cond},
                             {"remind_group_name", &def->remind_group_name},
                             {"title", &def->title},
                             {"top_title", &def->top_title},
                             {"default_child", &def->default_child},
                             {"replaced_by", &def->replaced_by}})
    *text = row[field].Str();
  for (auto [field, flag] : {std::pair{"cannotbeclose", &def->cannotbeclose},
                             {"checkStatusBar", &def->checkStatusBar},
                             {"notShowPkMode", &def->notShowPkMode},
                             {"inShop", &def->inShop}})
    *flag = bool(row[field]);
  for (auto [field, number] : {std::pair{"statusBarDir", &def->statusBarDir},
                               {"index", &def->index},
                               {"type", &def->type},
                               {"condType", &def->condType}})
    *number = int(row[field].Int());
  def->row = row;

  def->def_str = key;
  // Comes before the default group and the children, which build on these keys: below "Role",
  // "Inner" gets {"Role", "Inner"} and the group "Role#Inner".
  if (parent) def->view_key_t = parent->view_key_t;
  def->view_key_t.push_back(key);
  def->parent_def = parent;
  if (def->remind_group_name.empty()) def->remind_group_name = def->GetKeys();
  // Entries without a name stay plain data in `row`. A child may keep def.get(), since returning
  // the unique_ptr doesn't move the record itself.
  for (const auto& [child, value] : row.Pairs())
    if (value["name"]) def->child_group.push_back(MakeDef(child.Str(), value, def.get()));
  return def;
}

struct ViewTree {
  std::map<std::string, std::unique_ptr<ViewDef>, std::less<>> roots;
  std::vector<ViewDef*> used;
  std::set<std::string, std::less<>> unknown;  // names that were logged

  ViewDef* GetRoot(std::string_view key) {
    auto found = roots.find(key);
    if (found == roots.end() && HasFile(std::string(key))) found = Read(std::string(key));
    return found == roots.end() ? nullptr : found->second.get();
  }

 private:
  // Keys may come from links in messages, and some file systems ignore case.
  static bool HasFile(const std::string& key) {
    if (key.find('/') != key.npos) return false;
    return Engine::Get<FileUtils>().getFullPath(kFolder + key + ".tbl").ends_with("/" + key + ".tbl");
  }

  decltype(roots)::iterator Read(const std::string& key) {
    Value row;
    // If this leaves `row` empty, a record with just its key is stored, and the file isn't tried
    // again.
    Guard([&] { row = Require(kFolder + key); });
    auto read = roots.emplace(key, MakeDef(key, row, nullptr)).first;
    // Reading lengthens this list, so a loop over GetUsedRoots() that may look up new keys needs a
    // copy.
    used.push_back(read->second.get());
    return read;
  }
};

}  // namespace

ViewDef* ViewDef::GetChild(std::string_view key) const {
  for (auto& child : child_group)
    if (child->def_str == key) return child.get();
  return nullptr;
}

ViewDef* ViewDef::GetRoot() {
  ViewDef* def = this;
  while (def->parent_def) def = def->parent_def;
  return def;
}

std::string ViewDef::GetKeys() const { return Join(view_key_t, "#"); }

std::vector<Name> ViewDef::GetRemindGroups() const {
  std::vector<Name> groups;
  for (const ViewDef* def = this; def; def = def->parent_def) groups.push_back(def->remind_group_name);
  return groups;
}

// The nearest condition on the way up counts; empty if no record up to the window has one.
std::string ViewDef::GetCond() const {
  const ViewDef* def = this;
  while (def->v_open_cond.empty() && def->parent_def) def = def->parent_def;
  return def->v_open_cond;
}

ViewKey::ViewKey(std::string_view keys) : def_(GetDefByStr(keys)) {
  constexpr size_t kMostLogged = 1000, kLongest = 100;
  if (def_ || keys.empty()) return;
  // Limits the length of a name, as the size test below limits how many are kept; after 1000
  // nothing more is logged.
  keys = keys.substr(0, kLongest);
  auto& unknown = Engine::Get<ViewTree>().unknown;
  if (unknown.size() < kMostLogged && unknown.emplace(keys).second)
    ErrorLog("the tree of windows has no", keys);
}

ViewDef* GetDefByStr(std::string_view keys) {
  // For "Role#Inner" `end` is 4, then `start` is 5 and `end` 10, the size, which ends the loop. A
  // missing child ends it with null.
  size_t end = std::min(keys.find('#'), keys.size());
  ViewDef* def = keys.empty() ? nullptr : Engine::Get<ViewTree>().GetRoot(keys.substr(0, end));
  while (def && end < keys.size()) {
    size_t start = end + 1;
    end = std::min(keys.find('#', start), keys.size());
    def = def->GetChild(keys.substr(start, end - start));
  }
  return def;
}

const std::vector<ViewDef*>& GetUsedRoots() { return Engine::Get<ViewTree>().used; }

std::vector<ViewDef*> GetAllRoots() {
  std::vector<ViewDef*> roots;
  // Looking the key up reads the file, so this also fills the list of GetUsedRoots().
  for (const std::string& path : ModulesIn(kFolder))
    if (ViewDef* def = GetDefByStr(path.substr(path.rfind('/') + 1))) roots.push_back(def);
  return roots;
}
