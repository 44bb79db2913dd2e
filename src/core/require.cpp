#include "core/require.h"

#include <filesystem>

#include "core/debug.h"
#include "core/error.h"
#include "core/table_reader.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/io/files.h"

namespace {

namespace fs = std::filesystem;

struct File {
  std::string path;  // none: there is no such file
  fs::file_time_type time;
  uintmax_t size = 0;
  bool operator==(const File&) const = default;

  static File Of(const std::string& module) {
    File file{Engine::Get<FileUtils>().getFullPath(module + ".tbl")};
    if (file.path.empty()) return file;
    std::error_code error;
    file.size = fs::file_size(file.path, error);
    if (!error) file.time = fs::last_write_time(file.path, error);
    return error ? File() : file;
  }
};

struct Module {
  Value value;
  File file;
};
std::unordered_map<std::string, Module> modules;
Value globals;
std::map<std::string, std::vector<std::string>> joined;  // folders whose modules make one table

// What belongs to one run of the client.
struct Run {
  std::vector<std::string> search_paths;
  std::unordered_set<Name> missing;

  // Other files may count now than when the modules were read. Then all are read anew, for the global tables
  // come from many of them.
  void Check() {
    const auto& paths = Engine::Get<FileUtils>().getSearchPaths();
    if (paths == search_paths) return;
    search_paths = paths;
    bool same = std::all_of(modules.begin(), modules.end(),
                            [](auto& old) { return File::Of(old.first) == old.second.file; }) &&
                std::all_of(joined.begin(), joined.end(),
                            [](auto& old) { return ModulesIn(old.first) == old.second; });
    if (same && globals) return;
    modules.clear();
    joined.clear();
    globals = Value::NewTable();
  }
};

}  // namespace

std::string GetRequirePath(const std::string& path) {
  Engine::Get<Run>().Check();
  const Value& mapped = globals["RequireMap"][path];
  return mapped.IsText() && File::Of(path).path.empty() ? mapped.Str() : path;
}

bool HasModule(const std::string& path) {
  std::string real = GetRequirePath(path);
  return modules.contains(real) || !File::Of(real).path.empty();
}

Value Require(const std::string& path) {
  std::string real = GetRequirePath(path);
  if (auto found = modules.find(real); found != modules.end()) return found->second.value;
  File file = File::Of(real);
  if (file.path.empty()) throw ScriptError("there is no module " + path);
  Value value = ReadTables(UtilEx::readText(file.path), file.path, globals);
  value.MarkLoaded();
  modules[real] = {value, file};
  return value;
}

void Unload(const std::string& path) {
  modules.erase(path);
  Value::ForgetWrites();
}

std::vector<std::string> ModulesIn(const std::string& folder) {
  std::set<std::string> found;
  std::error_code error;
  for (const std::string& root : Engine::Get<FileUtils>().getSearchPaths())
    for (auto& file : fs::recursive_directory_iterator(root + folder, error))
      if (file.path().extension() == ".tbl")
        found.insert(file.path().lexically_relative(root).replace_extension().string());
  return {found.begin(), found.end()};
}

// The rows of all modules in the folder. One that is broken is reported, and the others count.
static Value JoinModules(const std::string& folder) {
  const std::vector<std::string> paths = joined[folder] = ModulesIn(folder);
  if (paths.empty()) return {};
  Value table = Value::NewTable();
  for (const std::string& path : paths)
    Guard([&] {
      for (const auto& [key, row] : Require(path).Pairs()) {
        if (table[key]) ErrorLog(path + " brings a second row " + key.Str());
        table.Set(key, row);
      }
    });
  table.MarkLoaded();
  return table;
}

Value GlobalTable(Name name) {
  Engine::Get<Run>().Check();
  if (const Value& found = globals[name]) return found;
  std::string path = "scripts/config/global/" + name.Str();
  Value table = HasModule(path) ? Require(path) : JoinModules(path);
  if (table) globals.SetLoaded(name, table);
  return globals[name];
}

Value Cfg(Name name) {
  Value table = GlobalTable(name);
  if (!table && Engine::Get<Run>().missing.insert(name).second)
    ErrorLog("there is no configuration table " + name.Str());
  return table;
}
