// The local realm as a program: prints the address of its init endpoint, then serves until it is ended.
#include <cstdio>
#include <filesystem>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "realm/outfit.h"
#include "realm/realm.h"
#include "realm/world.h"

int main(int count, char** arguments) {
  SetLogSink([](const std::string& line, bool) { std::fprintf(stderr, "%s\n", line.c_str()); });
  // For files, such as the configuration that the realm shares with the client.
  Engine engine({.package_path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "data",
                 .gpu = false,
                 .sound = false});
  Realm realm(count > 1 ? std::atoi(arguments[1]) : 0);
  if (count > 2) realm.game.GetMemory().Get<NewRoles>().level = std::atoi(arguments[2]);
  // With a third argument new roles own something for each window instead.
  realm.game.GetMemory().Get<Outfit>().is_worn = count <= 3;
  // Files to update, so that the loader screen has something to show.
  realm.AddFile("data/notice/title.txt", "本地服务器");
  realm.AddFile("data/notice/rules.txt", "这里的一切都不会保存。", true);
  realm.Publish();
  std::printf("%s\n", realm.InitUrl().c_str());
  std::fflush(stdout);
  while (true) realm.Update(1000);
}
