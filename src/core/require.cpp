#include "core/require.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/debug.h"
#include "core/error.h"
#include "core/table_reader.h"
#include "engine/engine.h"

namespace {

namespace fs = std::filesystem;

struct File {
  std::string path;  // none: there is no such file
  fs::file_time_type time;
  uintmax_t size = 0;
  bool operator==(const File&) const = default;

  static File Of(const std::string& module) {
    std::error_code error;
    File file{Engine::Instance->GetOptions().package_path + "/" + module + ".tbl"};
    file.size = fs::file_size(file.path, error);
    if (!error) file.time = fs::last_write_time(file.path, error);
    return error ? File() : file;
  }
  std::string Read() const {
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
  }
};

struct Module {
  Value value;
  File file;
};
std::unordered_map<std::string, Module> modules;
Value globals;

// What belongs to one run of the client.
struct Run {
  std::unordered_set<Name> missing;

  // A file may have changed since the last run. Then all are read anew, for the global tables come from many
  // of them.
  Run() {
    bool same = std::all_of(modules.begin(), modules.end(),
                            [](auto& old) { return File::Of(old.first) == old.second.file; });
    if (same && globals) return;
    modules.clear();
    globals = Value::NewTable();
  }
};

}  // namespace

std::string GetRequirePath(const std::string& path) {
  Engine::Get<Run>();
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
  Value value = ReadTables(file.Read(), file.path, globals);
  value.MarkLoaded();
  modules[real] = {value, file};
  return value;
}

void Unload(const std::string& path) {
  modules.erase(path);
  Value::ForgetWrites();
}

Value GlobalTable(Name name) {
  Engine::Get<Run>();
  if (const Value& found = globals[name]) return found;
  std::string path = "scripts/config/global/" + name.Str();
  if (!HasModule(path)) return {};
  Value table = Require(path);
  if (table) globals.SetLoaded(name, table);
  return globals[name];
}

Value Cfg(Name name) {
  Value table = GlobalTable(name);
  if (!table && Engine::Get<Run>().missing.insert(name).second)
    ErrorLog("there is no configuration table " + name.Str());
  return table;
}
