// Paints what no sheet has: each picture once, in the look of the client, chosen by its path and its size.
//
// What is written on a picture comes from three places: Describe, a file "words.txt" in the picture's folder
// ("ty_mark_yilingqu 已领取" in a line, or "zz_ch_txt_2 2 子爵" in the color of a quality), or the picture's name
// when that is Chinese itself.
//
// What a picture is, that file may say too: "qq_stick_# = item 60x160 竹签" for all of such names, with their size
// and what is written there, or resembles it, if need be. Behind the = stands a word of rules.cpp, such as item,
// view, words, round, or another picture's name, such as panel or btn_main. It holds for the folders below, too:
// "1/* = item 龙" in "res/effect_ui/destiny". Else rules.cpp guesses by the name.
#pragma once
#include <functional>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/render/picture.h"

class Art {
 public:
  static void Install();  // from now on Pictures asks it for what is missing

  // `wanted` 0 x 0: in the size that such a picture has by itself. A name may tell its own:
  // "btn_gold_170x50".
  // Without a GPU nobody looks, so that only the size is told, unless the pixels are asked for.
  Image Paint(const std::string& path, Size wanted, bool needs_pixels = false);

  Size Measure(const std::string& path);  // which such a picture has by itself

  // The same as work for any thread.
  std::function<Image()> Plan(const std::string& path, Size wanted);

  // The name of an item or a skill, the words of a title; the colour by quality, 0 to 6. To be
  // called before the picture is first asked for.
  void Describe(const std::string& path, const std::string& words, int quality = 0);
  // All pictures of an animation. Other words than before: they are painted anew.
  void DescribeAnimation(const std::string& sheet, const std::string& name, const std::string& words,
                         int quality = 0);

  // Pictures since the last call that show just anything, as nobody has said what they are, or in a word that no shape knows. For
  // tests.
  std::set<std::string> TakeGuesses() { return std::exchange(guesses_, {}); }

  // How letters look on a button of that picture.
  struct Letters {
    Color4B color, around;
    bool operator==(const Letters&) const = default;
  };
  const Letters& GetLetters(const std::string& button);

  // What is painted moves in this many frames. Frame 3 of the animation "role_1_stand_4" in the sheet
  // "res/role/1/stand_4.png" is the picture "res/role/1/stand_4/role_1_stand_4_3.png". The feet of figures
  // stand in the middle of the picture's size, and the figure hangs out above.
  static constexpr int kFrames = 8;
  int CountFrames(const std::string& sheet);  // 1 where nothing moves

 private:
  struct Words {
    std::string text;
    int quality = 0;
    bool operator==(const Words&) const = default;
  };
  struct Job;
  Job Take(const std::string& path, Size wanted, bool needs_pixels);
  static Words ReadWords(const std::string& text);
  struct Kind {
    std::string names, like;  // the first is a pattern of rules.cpp
    Size size;
    Words words;
  };
  const Words* Find(const std::string& path);
  const Kind* FindKind(const std::string& path);  // none: nobody has said what it is
  void ReadFile(const std::string& folder);

  std::unordered_map<std::string, Words> words_;              // by path without its extension
  std::unordered_map<std::string, std::vector<Kind>> kinds_;  // by folder, of those that were read
  std::unordered_map<std::string, Letters> letters_;
  std::set<std::string> guesses_;
};
