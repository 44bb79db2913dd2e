// Words by which developers steer a running client, on their own channel only: `./run --channel dev`. A feature adds its own
// in its folder, and need do nothing else:
//
//   static const DevWords words{DevWords::At, {{"@ring", "the flame ring strikes the target", [] { ... }},
//                                              {"@flower", "[count] roses", [](const DevWords::Arguments& a) {
//                                                 FriendshipCC::Instance->FlyRose(int(a.Num(1, 2, 200)));
//                                               }}}};
//
// A call that answers false hasn't known what to do: the line goes to the server then.
#pragma once
#include <string_view>

#include "core/port.h"

class DevWords {
 public:
  enum Table {
    Console,  // after "/cmd " in the chat, or "cmd " in the command line
    At,       // in the command line
    Keys,     // typed anywhere: "exit", "Alt+R"
    Buttons   // of the console's window
  };

  // What stands behind a word, as it is and cut at each blank.
  struct Arguments {
    explicit Arguments(std::string_view behind);
    std::string Text(size_t place, const std::string& otherwise = "") const;  // from 1
    bool HasNum(size_t place) const;
    // No further from 0 than `most`: what it goes to may count on with it.
    double Num(size_t place, double otherwise = 0, double most = 1e6) const;
    std::string text;
    std::vector<std::string> words;
  };

  struct Word {
    template <class F>
    Word(const char* word, const char* help, F call, std::function<bool()> is_on = nullptr)
        : word(word), help(help), call(Wrap(std::move(call))), is_on(std::move(is_on)) {}
    const char *word, *help;
    std::function<bool(const Arguments& arguments)> call;
    std::function<bool()> is_on;  // of a button: it is red then

   private:
    template <class F>
    static std::function<bool(const Arguments&)> Wrap(F call) {
      return [call = std::move(call)](const Arguments& arguments) {
        if constexpr (std::is_invocable_r_v<bool, F, const Arguments&>)
          return call(arguments);
        else if constexpr (std::is_invocable_v<F, const Arguments&>)
          return call(arguments), true;
        else
          return call(), true;
      };
    }
  };

  DevWords(Table table, std::vector<Word> words) {
    for (Word& word : words) All(table).push_back(std::move(word));
  }
  static std::vector<Word>& All(Table table) {
    static std::vector<Word> all[Buttons + 1];
    return all[table];
  }
  static bool Run(Table table, std::string_view line);  // false: no word of it, or one that answers so
};

namespace ClientCmdApi {
inline Port<bool()> is_dev{
    "ClientCmdCtrl.is_dev"};  // it began on their channel, whatever the server calls that later
inline Port<bool(const std::string& line)> Cmd{"ClientCmdCtrl.Cmd"};  // of the developers' console
inline Port<void()> ClearMemory{"ClientCmdCtrl.ClearMemory"};
inline Port<double()> mem_clear_value{"ClientCmdCtrl.mem_clear_value"};  // bytes of textures; above it does
// Keys belong to the developers' command line now.
inline Port<bool()> IsTyping{"ReloadScriptManager.IsTyping"};
}  // namespace ClientCmdApi
