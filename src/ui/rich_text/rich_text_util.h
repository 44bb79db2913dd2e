// Texts with marks in braces, as configuration, the server and other players write them:
//
//   N("richCost").ParseRichText("消耗{color;48eb00;3/5}，{viewLink;Shop;去购买}");
//
// A mark is {name;field;...}. Marks can't be nested, and texts can't contain braces. All marks are in
// marks.cpp. Invalid ones are shown as text or left out, with one line in the log for each text.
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
  float line = 0;          // largest height of faces, for texts on one line; 0: any
};

// Replaces the content of `rich`.
void ParseRichText(XRichText& rich, std::string_view text, const Style& style = {});

// --- what other players write ---
// Keeps only the marks that players may send: faces, items, places, invitations, calls for help. Those that could move the reader's role
// get a "?" before their name: a click on them asks first.
std::string KeepMarksOfPlayers(std::string_view text);
// A name for a text with marks: short, on one line, and without characters that a mark's field can't contain.
std::string WithoutMarks(std::string name);

// The text as a list of plain texts and marks; a mark is a list of its fields, with its name first.
Value Parse2Table(std::string_view text);

// --- what links and buttons in texts are made of ---
Ref<XText> CreateLinkText(const std::string& text, float size = 18, Color3B color = COLOR3B::GREEN,
                          bool underline = true, float outline_size = 0);
Ref<XButton> CreateBtn(const std::string& title, float size = 18, Color3B color = COLOR3B::WHITE);

// --- items, as players put them into their messages ---
constexpr const char* ItemIdFormat = "ZZZZ";   // before the id, in place of a default name
std::string CreateItemStr(const Value& item);  // an item's mark, for any form that ToItem knows; "": none
std::shared_ptr<ItemDataWrapper> ParseServerItemParam(std::string_view param);

// --- what links do ---
std::string GetOpenLinkCfg(int link_id);  // the window that the server calls by a number; "": none
void DoByLinkType(int link_id);           // opens it
void FlyToPos(int scene_id, int x, int y);

}  // namespace RichTextUtil
