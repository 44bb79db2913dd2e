// The client's main program: reads the options, runs the client, and runs it anew after each restart.
#include <fcntl.h>
#include <malloc.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "boot/client.h"
#include "boot/modules.h"
#include "core/debug.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/stack.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "game/role/api.h"
#include "game/scene/map/map_loading.h"
#include "ui/feature.h"
#include "ui/view_manager.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kHelp = R"(client [options]
  --init URL      ask this init endpoint, not the package's
  --channel NAME  the distribution channel; "dev" has the developers' words
  --enter         log in by itself, with the last role or a new one
  --headless      no window
  --size WxH      a window of so many pixels, such as 2400x1080
  --seconds N     stop by itself after N seconds, or once it has entered, for which it gets two more minutes
  --shot DIR      write the final frame as a PNG file into DIR, that of a window once it is painted
  --open VIEW     open this window as soon as the role is in the game, such as "Nobility#Baron"
  --data DIR      where the client keeps its files
  --package DIR   what was shipped with it
  --missing       list the modules and calls that nobody has built yet
)";

struct Arguments {
  std::string init, shot, open, data, package;
  std::string seconds, size, channel;
  int width = 0, height = 0;  // parsed from `size`
  bool enter = false, headless = false, missing = false;
};

fs::path DefaultData() {
  const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
  if (data && *data) return fs::path(data) / "client";
  return home && *home ? fs::path(home) / ".local/share/client" : fs::temp_directory_path() / "client";
}

// False when an option is unknown or lacks its value; says which.
bool Read(int count, char** texts, Arguments& arguments) {
  const std::map<std::string, bool*> flags{
      {"--enter", &arguments.enter}, {"--headless", &arguments.headless}, {"--missing", &arguments.missing}};
  const std::map<std::string, std::string*> values{
      {"--init", &arguments.init}, {"--seconds", &arguments.seconds}, {"--shot", &arguments.shot},
      {"--open", &arguments.open}, {"--data", &arguments.data},       {"--package", &arguments.package},
      {"--size", &arguments.size}, {"--channel", &arguments.channel}};
  for (int i = 1; i < count; ++i) {
    if (auto flag = flags.find(texts[i]); flag != flags.end())
      *flag->second = true;
    else if (auto value = values.find(texts[i]);
             value != values.end() && i + 1 < count && !std::string_view(texts[i + 1]).starts_with("--"))
      *value->second = texts[++i];
    else
      return std::fprintf(stderr, "%s is no option, or lacks its value\n", texts[i]), false;
  }
  char end = 0;
  if (!arguments.size.empty() &&
      (std::sscanf(arguments.size.c_str(), "%dx%d%c", &arguments.width, &arguments.height, &end) != 2 ||
       std::min(arguments.width, arguments.height) < 100 ||
       std::max(arguments.width, arguments.height) > 10000))
    return std::fputs("--size takes pixels, such as 2400x1080\n", stderr), false;
  return true;
}

// The client reads some two thousand small tables as it starts. For a hard disk that takes half a minute, but two seconds in the order of
// their inodes, in which it mostly has them.
void ReadAhead(const fs::path& tables, std::stop_token stop) {
  std::vector<std::pair<ino_t, std::string>> files;
  std::error_code error;
  struct stat info;
  for (fs::recursive_directory_iterator file(tables, error), end; file != end; file.increment(error))
    if (!stop.stop_requested() && !stat(file->path().c_str(), &info) && S_ISREG(info.st_mode))
      files.emplace_back(info.st_ino, file->path());
  std::ranges::sort(files);
  for (const auto& [number, path] : files) {
    const int file = stop.stop_requested() ? -1 : open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) continue;
    posix_fadvise(file, 0, 0, POSIX_FADV_WILLNEED);
    close(file);
  }
}

// True once the role has entered and the loading screen has closed.
bool IsInGame() { return RoleApi::GetRoleLevel() > 0 && !MapLoading::Instance->IsOpen(); }

// `result`: exit code of the program, only written after a failure.
App::Next Run(const Arguments& arguments, double end, std::shared_ptr<Window>& window, int& result) {
  Engine engine({.data_path = (fs::absolute(arguments.data) / "").string(),
                 .package_path = arguments.package,
                 .sound = !arguments.headless,
                 .visible = !arguments.headless,
                 .frame_width = arguments.width,
                 .frame_height = arguments.height});
  App& app = Engine::Get<App>();
  app.UseWindow(window);
  Own<Client> client = New<Client>(
      Client::Options{.init_url = arguments.init, .enter = arguments.enter, .channel = arguments.channel});
  std::string open = arguments.open;
  int waited = 0, still = 0;  // frames
  app.SetHandlers({
      .update =
          [&](double elapsed) {
            client->Update(elapsed);
            if (!open.empty() && IsInGame()) {
              constexpr int kMaxWait = 300;  // frames to wait for the window's condition
              const ViewKey window = open;
              if (!window) result = 2, app.End();  // no such window, as the log says
              if (!window || ViewManager::CanOpen(window) || ++waited > kMaxWait) {
                open.clear();
                Feature::OpenViewByDef(window);
              }
            }
            // Waits up to kLatest seconds until the role has entered, and for a screenshot until everything
            // is painted.
            constexpr double kLatest = 120;
            const bool enters = arguments.enter && !IsInGame();
            const bool loads =
                Engine::Get<Pictures>().IsPainting() || Engine::Get<ResourceMgr>().IsLoadingSheets();
            still = enters || !open.empty() || loads ? 0 : still + 1;
            const bool waits = enters || (!arguments.shot.empty() && still < 4);
            if (end && XCommon::getHighPrecisionTime() >= end + (waits ? kLatest : 0)) app.End();
          },
      .stop =
          [&] {
            if (arguments.enter && end && RoleApi::GetRoleLevel() == 0) {
              result = 1;
              ErrorLog("the role did not get into the game");
            }
            if (const std::string shot = arguments.shot + "/client.png"; !arguments.shot.empty()) {
              if (app.SaveFrame(shot))
                Log("the final frame: " + shot);
              else
                result = 1;
            }
            client = nullptr;
            Object::FreeDeleted();
          },
      .enter_background = [&] { client->EnterBackground(); },
      .enter_foreground = [&] { client->EnterForeground(); },
      .memory_warning = [&] { client->MemoryWarning(); },
      .graphics_lost = [&] { client->GraphicsLost(); },
  });
  const App::Next next = app.Run();
  window = app.GetWindow();
  return next;
}

}  // namespace

int main(int count, char** texts) try {
  // Large blocks go back to the system when they are freed; otherwise the heap of each worker keeps room for its largest picture.
  mallopt(M_MMAP_THRESHOLD, 128 << 10);
  // Once the first threshold is set this one no longer adapts: each frame would return its memory and request
  // it again.
  mallopt(M_TRIM_THRESHOLD, 2 << 20);
  // The main thread has its own heap, and the others share one: each painter of pictures would keep some MB that it has freed.
  mallopt(M_ARENA_MAX, 2);
  Arguments arguments{.data = DefaultData(),
                      .package = fs::read_symlink("/proc/self/exe").parent_path() / "data"};
  if (!Read(count, texts, arguments)) return std::fputs(kHelp, stderr), 2;
  const double seconds = std::atof(arguments.seconds.c_str());
  if (!arguments.seconds.empty() && seconds <= 0)
    return std::fputs("--seconds takes a number above 0\n", stderr), 2;
  if (arguments.missing) {
    for (const std::string& name : MissingParts()) std::puts(name.c_str());
    return 0;
  }
  if (!IsForData(arguments.data)) {
    std::fprintf(stderr, "%s has other files in it: --data takes a new or an empty folder\n",
                 arguments.data.c_str());
    return 2;
  }
  std::error_code ignored;
  fs::create_directories(arguments.data, ignored);
  KeepCrashes(arguments.data + "/client_crash.txt", Version);
  const std::jthread reader(
      [tables = fs::path(arguments.package) / "scripts"](std::stop_token stop) { ReadAhead(tables, stop); });
  double end = seconds > 0 ? XCommon::getHighPrecisionTime() + seconds : 0;
  std::shared_ptr<Window> window;  // the same one for all runs
  int result = 0;
  while (Run(arguments, end, window, result) == App::Next::Restart) arguments.enter = false;
  return result;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
