// Commands for developers in a running client, only on the dev channel: `./run --channel dev`. A feature adds its own in its folder:
//
//   static const DevWords words{DevWords::At, {{"@ring", "the flame ring strikes the target", [] { ... }},
//                                              {"@flower", "[count] roses", [](const DevWords::Arguments& a) {
//                                                 FriendshipCC::Instance->FlyRose(int(a.Num(1, 2, 200)));
//                                               }}}};
//
// If a call returns false, the line goes to the server.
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

  // The text behind a command, whole and split at blanks.
  struct Arguments {
    explicit Arguments(std::string_view behind);
    std::string Text(size_t place, const std::string& otherwise = "") const;  // from 1
    bool HasNum(size_t place) const;
    // Between -most and most, so that callers can calculate with it.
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
    std::function<bool()> is_on;  // the button is red while this returns true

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
  static bool Run(Table table, std::string_view line);  // false: unknown, or its call has returned that
};

namespace ClientCmdApi {
// The client was started on the dev channel. The server may change SPID later.
inline Port<bool()> is_dev{"ClientCmdCtrl.is_dev"};
inline Port<bool(const std::string& line)> Cmd{"ClientCmdCtrl.Cmd"};  // runs a line of the console
inline Port<void()> ClearMemory{"ClientCmdCtrl.ClearMemory"};
inline Port<double()> mem_clear_value{"ClientCmdCtrl.mem_clear_value"};  // limit for textures, in bytes
// The command line is open and takes all keys.
inline Port<bool()> IsTyping{"ReloadScriptManager.IsTyping"};
}  // namespace ClientCmdApi
