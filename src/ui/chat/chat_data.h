// What stands in an edit box for faces, items and places, and what becomes of it on the way: the player reads "/07" or
// "[龙吟剑]", others get the mark. Typed texts never hold marks.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"
#include "game/chat/api.h"

class ChatData {
 public:
  enum Kind { Any, Point, Item, Face };

  // Each answers how it reads in the edit box; "": there is no such item.
  std::string InsertFaceTab(int face);
  std::string InsertItemTab(const Value& item);
  std::string InsertPointTab(const std::string& scene, int x, int y, int scene_id);
  void ClearInput() { tokens_.clear(); }

  static inline bool keeps_marks = false;  // developers may send any mark
  std::string FormattingMsg(const std::string& text, CHAT_CONTENT_TYPE kind) const;
  // Whether the text may have what it has, and one more of that kind. Tells the player what is too much, and forgets
  // what has been deleted from the text.
  bool ExamineEditText(const std::string& text, Kind one_more = Any);
  bool ExamineLastIsItem(const std::string& text) const;  // it ends with the item that came last

  static bool ExamineChannelRule(int channel);  // false: the player has been told why

 private:
  struct Token {
    Kind kind;
    std::string shown, mark;
  };
  int Count(std::string text, Kind kind);
  std::vector<Token> tokens_;  // in the order in which they came
};
