// Paints the pictures that no sheet has, in the style of the client, by their path and size.
//
// The text on a picture comes from Describe, from a line of "words.txt" in its folder ("ty_mark_yilingqu
// 已领取", or "zz_ch_txt_2 2 子爵" with the quality that gives its colour), or is the picture's name if that is
// Chinese.
//
// "words.txt" can also tell the kind of a picture: "qq_stick_# = item 60x160 竹签" for all names of that pattern, with an optional size and
// the text, or the name of the thing that is shown. The kind is a word of rules.cpp, such as item, view, words, round, or the name of
// another picture, such as panel or btn_main. Such a line also holds for subfolders: "1/* = item 龙" in "res/effect_ui/destiny". Without
// one, rules.cpp guesses the kind by the name.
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
  static void Install();  // Pictures asks it for missing pictures from now on

  // `wanted` 0 x 0: the size in the name, as in "btn_gold_170x50", or the default one of its kind. Without a
  // GPU the image only has its size, unless `needs_pixels`.
  Image Paint(const std::string& path, Size wanted, bool needs_pixels = false);

  Size Measure(const std::string& path);  // for `wanted` 0 x 0

  // Paint as a task that any thread can run.
  std::function<Image()> Plan(const std::string& path, Size wanted);

  // `words`: the name of an item or a skill, or the text of a title. `quality`: 0 to 6, for the colour. Must
  // be called before the picture is first used.
  void Describe(const std::string& path, const std::string& words, int quality = 0);
  // The same for all pictures of an animation. Repaints them if the words or the quality have changed.
  void DescribeAnimation(const std::string& sheet, const std::string& name, const std::string& words,
                         int quality = 0);

  // For tests: the pictures since the last call that are only a guess, as their kind isn't told or no shape fits their words.
  std::set<std::string> TakeGuesses() { return std::exchange(guesses_, {}); }

  // Colours of the text on a button with that picture.
  struct Letters {
    Color4B color, around;
    bool operator==(const Letters&) const = default;
  };
  const Letters& GetLetters(const std::string& button);

  // Frames of a painted animation. Frame 3 of the animation "role_1_stand_4" in the sheet
  // "res/role/1/stand_4.png" is the picture "res/role/1/stand_4/role_1_stand_4_3.png". The feet of figures
  // are in the middle of the picture's size, and the figure extends beyond its upper edge.
  static constexpr int kFrames = 8;
  int CountFrames(const std::string& sheet);  // 1: not animated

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
  const Kind* FindKind(const std::string& path);  // null: no words.txt tells it
  void ReadFile(const std::string& folder);

  std::unordered_map<std::string, Words> words_;              // by path without its extension
  std::unordered_map<std::string, std::vector<Kind>> kinds_;  // by folder, once its words.txt was read
  std::unordered_map<std::string, Letters> letters_;
  std::set<std::string> guesses_;
};
