// Faces, items and places in a chat's edit box. The player sees "/07" or "[龙吟剑]" there, and others get a mark instead. Marks that the
// player types himself are not sent.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"
#include "game/chat/api.h"

class ChatData {
 public:
  enum Kind { Any, Point, Item, Face };

  // Return the text for the edit box; "" if there is no such item.
  std::string InsertFaceTab(int face);
  std::string InsertItemTab(const Value& item);
  std::string InsertPointTab(const std::string& scene, int x, int y, int scene_id);
  void ClearInput() { tokens_.clear(); }

  static inline bool keeps_marks = false;  // developers may send any mark
  std::string FormattingMsg(const std::string& text, CHAT_CONTENT_TYPE kind) const;
  // Whether the text stays within the limits with one more of that kind; tells the player if not. Forgets tokens that were deleted from the
  // text.
  bool ExamineEditText(const std::string& text, Kind one_more = Any);
  bool ExamineLastIsItem(const std::string& text) const;  // the text ends with the last item added

  static bool ExamineChannelRule(int channel);  // false: the player has been told why

 private:
  struct Token {
    Kind kind;
    std::string shown, mark;
  };
  int Count(std::string text, Kind kind);
  std::vector<Token> tokens_;  // in order of insertion
};
