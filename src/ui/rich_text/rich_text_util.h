// Texts with marks in braces, as configuration, the server and other players write them:
//
//   N("richCost").ParseRichText("消耗{color;48eb00;3/5}，{viewLink;Shop;去购买}");
//
// A mark is {name;field;...}. Marks don't nest, and nothing stands for a brace itself. marks.cpp has the
// table of them. What is no good in a text stands there as it is or is left out, with one line in the log.
#pragma once
#include "core/color_def.h"
#include "ui/xui.h"

struct ItemDataWrapper;

namespace RichTextUtil {

struct Style {
  float size = 18;
  Color3B color = COLOR3B::TU1;
  int opacity = 255;
  float outline_size = 0;  // black
  bool links = true;       // false: for texts that float by and must not take touches
  float line = 0;          // where there is room for one line only: so high are faces at most
};

// In place of what the text held.
void ParseRichText(XRichText& rich, std::string_view text, const Style& style = {});

// --- what other players write ---
// The text with what players may send alone: faces, items, places, invitations, calls for help. Nothing in it moves the
// reader's role before a question: a mark whose name begins with "?" asks before it does anything.
std::string KeepMarksOfPlayers(std::string_view text);
std::string WithoutMarks(std::string text);  // what a field of a mark can't hold, for names

// The same as data: a list in which plain text is a text and a mark the list of its fields, its name first.
Value Parse2Table(std::string_view text);

// --- what links and buttons in texts are made of ---
Ref<XText> CreateLinkText(const std::string& text, float size = 18, Color3B color = COLOR3B::GREEN,
                          bool underline = true, float outline_size = 0);
Ref<XButton> CreateBtn(const std::string& title, float size = 18, Color3B color = COLOR3B::WHITE);

// --- items, as players put them into their messages ---
constexpr const char* ItemIdFormat = "ZZZZ";   // before the id: stands for the name
std::string CreateItemStr(const Value& item);  // the mark, by whatever names the item; "" for none
std::shared_ptr<ItemDataWrapper> ParseServerItemParam(std::string_view param);

// --- what links do ---
std::string GetOpenLinkCfg(int link_id);  // the window that the server calls by a number; "": none
void DoByLinkType(int link_id);           // opens it
void FlyToPos(int scene_id, int x, int y);

}  // namespace RichTextUtil
