/*
 * Finds table files by logical path, joins to them the parts from the folder of the same name and
 * keeps the result for later calls. Require and GlobalTable both first have the state of the run
 * check the search paths; if these changed and a loaded module's file or parts differ, modules and
 * global tables are dropped together, since reading a module may fill global tables too.
 */
#include "core/require.h"

#include <sys/stat.h>

#include <filesystem>

#include "core/debug.h"
#include "core/error.h"
#include "core/reload.h"
#include "core/table_reader.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/io/files.h"

namespace {

namespace fs = std::filesystem;

struct File {
  std::string path;            // none: there is no such file
  int64_t time = 0, size = 0;  // nanoseconds, bytes
  bool operator==(const File&) const = default;

  static File Of(const std::string& module) {
    File file{Engine::Get<FileUtils>().getFullPath(module + ".tbl")};
    if (file.path.empty()) return file;
    struct stat info;
    if (stat(file.path.c_str(), &info)) return {};
    file.size = info.st_size;
    file.time = info.st_mtim.tv_sec * 1'000'000'000 + info.st_mtim.tv_nsec;
    return file;
  }
};

struct LoadedModule {
  Value value;
  File file;
  std::vector<std::string> parts;  // with more rows
};

// The modules and folders in the folder of this module's name; each feature may have one there.
std::vector<std::string> PartsOf(const std::string& module) {
  std::set<std::string> parts;
  // The search starts behind the slash after the module's name, so for "scripts/language/role"
  // both "scripts/language/role/skill" and a file below that folder give
  // "scripts/language/role/skill", which the set keeps once.
  for (const std::string& part : ModulesIn(module))
    parts.insert(part.substr(0, part.find('/', module.size() + 1)));
  return {parts.begin(), parts.end()};
}

std::unordered_map<std::string, LoadedModule> modules;
Value globals;

// The state of one run of the client.
struct Run {
  std::vector<std::string> search_paths;
  std::unordered_set<Name> missing;

  // If the search paths now lead to other files, all modules are read anew, as many of them fill the global
  // tables.
  void Check() {
    const auto& paths = Engine::Get<FileUtils>().getSearchPaths();
    if (paths == search_paths) return;
    search_paths = paths;
    bool same = std::all_of(modules.begin(), modules.end(), [](auto& old) {
      return File::Of(old.first) == old.second.file && PartsOf(old.first) == old.second.parts;
    });
    // Before the first check globals is nil, so the table is created then although no module
    // differs.
    if (same && globals) return;
    modules.clear();
    globals = Value::NewTable();
  }
};

}  // namespace

// Reads nothing itself: the next Check sees other paths and compares the files.
void ReloadTables() { Engine::Get<Run>().search_paths.clear(); }

std::string GetRequirePath(const std::string& path) {
  Engine::Get<Run>().Check();
  const Value& mapped = globals["RequireMap"][path];
  // A file at the path itself takes precedence over the map.
  return mapped.IsText() && File::Of(path).path.empty() ? mapped.Str() : path;
}

bool HasModule(const std::string& path) {
  std::string real = GetRequirePath(path);
  return modules.contains(real) || !File::Of(real).path.empty() || !PartsOf(real).empty();
}

// Decides by the first key alone; an empty table doesn't count as a list.
static bool HasNumbers(const Value& rows) {
  const auto pairs = rows.Pairs();
  return rows.IsTable() && !rows.Empty() && (*pairs.begin()).first.IsNumber();
}

// `copied`: lists of `table` that no part holds.
static void Join(Value& table, const Value& rows, const std::string& part, std::unordered_set<Name>& copied) {
  for (const auto& [key, row] : rows.Pairs()) {
    const Value before = table[key];
    if (key.IsText() && HasNumbers(before) && HasNumbers(row)) {  // a list that several parts fill
      // Until it is copied, the list is still the one an earlier part holds, and joining into it
      // would change that part's loaded module.
      Value joined = copied.insert(key.GetName()).second ? before.Copy() : before;
      std::unordered_set<Name> below;
      Join(joined, row, part, below);
      table.Set(key, joined);
      continue;
    }
    // The later part wins; parts come in order of name.
    if (before) ErrorLog(part + " brings a second row " + key.Str());
    table.Set(key, row);
  }
}

// A broken part is reported; the others still count.
static void AddRows(Value& table, const std::string& part, std::unordered_set<Name>& copied) {
  Guard([&] {
    Value rows = Require(part);
    // A part that is only a folder becomes one row under its own name: folder "skill" arrives as
    // {skill = rows}.
    if (File::Of(part).path.empty()) rows = {{fs::path(part).filename().string(), rows}};
    Join(table, rows, part, copied);
  });
}

Value Require(const std::string& path) {
  std::string real = GetRequirePath(path);
  if (auto found = modules.find(real); found != modules.end()) return found->second.value;
  File file = File::Of(real);
  std::vector<std::string> parts = PartsOf(real);
  if (file.path.empty() && parts.empty()) throw ScriptError("there is no module " + path);
  Value value =
      file.path.empty() ? Value::NewTable() : ReadTables(UtilEx::readText(file.path), file.path, globals);
  // An update can't remove a shipped file, only empty it, as when its rows move into parts.
  if (value.IsNil() && !parts.empty()) value = Value::NewTable();
  std::unordered_set<Name> copied;
  for (const std::string& part : parts) AddRows(value, part, copied);
  // Comes after the joining, so that the parts' rows count as loaded content and not as writes to
  // undo.
  value.MarkLoaded();
  // Stored only at the end, so a file that fails to read is tried again by the next call.
  modules[real] = {value, file, parts};
  return value;
}

void Unload(const std::string& path) { modules.erase(path); }

// Cuts off the root and the ending: with root "main/", the file
// "main/scripts/language/role/skill.tbl" gives "scripts/language/role/skill". A module found under
// several roots is listed once.
std::vector<std::string> ModulesIn(const std::string& folder) {
  constexpr std::string_view kTable = ".tbl";
  std::set<std::string> found;
  // With an error code, a root that lacks the folder yields no files instead of throwing.
  std::error_code error;
  for (const std::string& root : Engine::Get<FileUtils>().getSearchPaths())
    for (const auto& file : fs::recursive_directory_iterator(root + folder, error))
      if (const std::string& path = file.path().native(); path.ends_with(kTable))
        found.insert(path.substr(root.size(), path.size() - root.size() - kTable.size()));
  return {found.begin(), found.end()};
}

Value GlobalTable(Name name) {
  Engine::Get<Run>().Check();
  if (const Value& found = globals[name]) return found;
  const bool is_path = name.View().find('/') != std::string_view::npos;
  if (std::string path = (is_path ? "scripts/config/" : "scripts/config/global/") + name.Str();
      HasModule(path))
    globals.SetLoaded(name, Require(path));
  return globals[name];
}

Value Cfg(Name name) {
  Value table = GlobalTable(name);
  // The insertion succeeds once per name, so a missing table is logged once in a run, not at each
  // use.
  if (!table && Engine::Get<Run>().missing.insert(name).second)
    ErrorLog("there is no configuration table " + name.Str());
  return table;
}
