// A mark, as it is passed to the function that adds it to a text. To add a new mark write such a function,
// and a line for it in the table of marks.cpp:
//
//   void ParseTitle(const Mark& m) { m.AddText(TitleApi::GetCfgById(m[2].Int())["name"], COLOR3B::YELLOW); }
#pragma once
#include <map>

#include "ui/rich_text/rich_text_util.h"

class Mark {
 public:
  // `told`: a fault of this text was logged. Only the first one is.
  Mark(std::string_view body, XRichText& text, const RichTextUtil::Style& style_of_text, bool& told);

  // --- what it says; [1] is its name, [2] the first field after it ---
  Value operator[](size_t field) const;  // a text; nothing when it is missing
  size_t Count() const { return fields_.size(); }
  Value GetFields() const;
  int Int(size_t field, int fallback = 0) const { return int((*this)[field].Int(fallback)); }
  Color3B GetColor(size_t field, Color3B fallback) const { return ReadColor((*this)[field].Str(), fallback); }
  Color3B ReadColor(std::string_view digits, Color3B fallback) const;  // the last six of them
  float GetLength(size_t field, float fallback) const;                 // in points, no more than a screen has
  Size GetSize(size_t field, Size fallback) const;                     // "40,20"
  std::string GetPath(size_t field) const;  // of a picture; "" when it leads out of the client

  // --- what it adds; empty texts add nothing ---
  void AddText(const Value& text) const { AddText(text, style.color); }
  void AddText(const Value& text, Color3B color) const { AddText(text, color, style.size); }
  void AddText(const Value& text, Color3B color, float size) const;
  Node AddNode(Ref<XNode> node) const;
  Node AddLink(const Value& text, Color3B color, std::function<void()> click = nullptr,
               bool underline = true) const;
  void AddButton(const Value& title, std::function<void()> click = nullptr) const;
  // `click` must hold copies of all that it needs, as it outlives the mark.
  void OnClick(const Node& node, std::function<void()> click, std::optional<bool> press_scale = {}) const;

  void Fault(std::string_view what) const;

  XRichText& rich;
  RichTextUtil::Style style;  // of the text around it

 private:
  std::function<void()> Asking(std::function<void()> click) const;

  std::vector<std::string> fields_;
  bool asks_ = false;  // a click first asks the player
  bool& told_;
};

using MarkParser = void(const Mark& m);
struct MarkKind {
  // Links in a text that takes no touches: only shown, hidden, or working all the same.
  enum LinksOff : uint8_t { Plain, Hidden, Works };

  MarkParser* parse;
  size_t fields = 1;  // the least number, with its name; else it adds nothing
  LinksOff links_off = Plain;
  // Whether texts of other players may contain it. Asks: a click asks first. Opens: only for windows in which players meet.
  enum ByPlayers : uint8_t { No, Yes, Asks, Opens };
  ByPlayers by_players = No;
};

namespace RichTextUtil {
extern std::map<std::string, MarkKind, std::less<>> parse_func_list;
void OpenItemTip(int item_id);
}  // namespace RichTextUtil
