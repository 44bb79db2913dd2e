/*
 * Splits texts at their braces and turns the parts into elements of a rich text, a filtered text
 * or a list. Scan does the splitting for all three, so they agree on where a mark begins and ends.
 * ParseRichText hands each mark to ParseMark, which finds its parser in parse_func_list;
 * KeepMarksOfPlayers uses the same table to decide what stays, and has to run before the text is
 * joined with others or shown.
 */
#include "ui/rich_text/rich_text_util.h"

#include <algorithm>

#include "core/util.h"
#include "engine/text/utf8.h"
#include "ui/rich_text/mark.h"

namespace {

constexpr int kMostMarks = 256, kMostMarksRead = 100;  // the text after the last one is left out

// Calls `plain` for each plain part of the text, and `in_braces` for the content of each pair of braces.
template <class Plain, class InBraces>
void Scan(std::string_view text, int most_marks, Plain plain, InBraces in_braces) {
  // Only pairs of braces count against the limit, and once it is used up the plain text after them
  // is dropped too.
  while (!text.empty() && most_marks-- > 0) {
    // The search for '}' starts at the '{', so a '}' before it stays plain text: "a}b{c}" gives
    // "a}b" and the content "c".
    size_t open = text.find('{'), close = open == text.npos ? open : text.find('}', open);
    if (close == text.npos) return plain(text);
    if (open > 0) plain(text.substr(0, open));
    in_braces(text.substr(open + 1, close - open - 1));
    text.remove_prefix(close + 1);
  }
}

bool IsHiddenLink(std::string_view text) {
  if (!text.starts_with('{')) return false;
  // In "{viewLink;Shop}" the ';' is at 9, so the 8 characters from 1 on are the name.
  const auto kind = RichTextUtil::parse_func_list.find(text.substr(1, text.find_first_of(";}") - 1));
  return kind != RichTextUtil::parse_func_list.end() && kind->second.links_off == MarkKind::Hidden;
}

// Takes its own copy of the mark, so that the change to style.links below ends with this mark.
void ParseMark(Mark mark) {
  if (!mark.Count()) return;
  auto kind = RichTextUtil::parse_func_list.find(mark[1].View());
  if (kind == RichTextUtil::parse_func_list.end()) return mark.Fault("unknown mark:" + mark[1].Str() + "!");
  const auto& [parse, fields, links_off, by_players] = kind->second;
  if (mark.Count() < fields || (!mark.style.links && links_off == MarkKind::Hidden)) return;
  mark.style.links |= links_off == MarkKind::Works;
  Guard(parse, mark);
}

}  // namespace

namespace RichTextUtil {

void ParseRichText(XRichText& rich, std::string_view text, const Style& style) {
  rich.removeAllElements();
  bool told = false;
  auto add_plain = [&](std::string_view plain) {
    constexpr std::string_view kComma = "，";
    // `plain` is a view into `text`, so the distance between their pointers tells where it ends
    // and what follows it. A comma that led to a hidden link goes with the link.
    const auto end = size_t(plain.data() + plain.size() - text.data());
    if (!style.links && plain.ends_with(kComma) && IsHiddenLink(text.substr(end)))
      plain.remove_suffix(kComma.size());
    XUI::RichTextAddText(rich, std::string(plain), style.size, style.color, style.opacity,
                         style.outline_size);
  };
  Scan(text, kMostMarks, add_plain, [&](std::string_view body) { ParseMark({body, rich, style, told}); });
}

static bool MayOpen(std::string_view body) {
  constexpr std::string_view kMeetings[] = {"Boss#", "CrossMatch3V3#Team", "Cross5V5#Team"};
  // Without a ';' this gives an empty view, which fits none of the starts.
  const std::string_view view = body.substr(std::min(body.find(';'), body.size() - 1) + 1);
  return std::any_of(std::begin(kMeetings), std::end(kMeetings),
                     [&](auto start) { return view.starts_with(start); });
}

std::string KeepMarksOfPlayers(std::string_view text) {
  std::string kept;
  // Drops unclosed braces, which could begin a mark together with the text that follows this one.
  auto add = [&](std::string_view piece) {
    for (char c : piece)
      if (c != '{' && c != '\n') kept += c;
  };
  Scan(text, kMostMarks, add, [&](std::string_view body) {
    // A mark that already has a "?" isn't found under that name and is dropped, so a text must
    // pass through here only once.
    const auto kind = parse_func_list.find(body.substr(0, body.find(';')));
    const auto allowed = kind == parse_func_list.end() ? MarkKind::No : kind->second.by_players;
    if (allowed == MarkKind::No || (allowed == MarkKind::Opens && !MayOpen(body))) return;
    kept += allowed == MarkKind::Asks ? "{?" : "{";
    // The content goes through `add` as well, which takes out line breaks and any further '{'
    // within the mark.
    add(body);
    kept += '}';
  });
  return kept;
}

std::string WithoutMarks(std::string name) {
  constexpr int kLongest = 40;
  // Removed before the cut, so that these characters don't use up the length.
  std::erase_if(name, [](char c) { return c == '{' || c == '}' || c == ';' || c == ':' || c == '\n'; });
  return utf8CutByFontCount(name, kLongest);
}

Value Parse2Table(std::string_view text) {
  Value pieces = Value::NewTable();
  // "x{color;48eb00;3/5}" becomes "x" and a list of three fields; names aren't looked up in the
  // table.
  Scan(
      text, kMostMarksRead, [&](std::string_view plain) { pieces.Push(plain); },
      [&](std::string_view body) { pieces.Push(Value::ListOf(Split(body, ";"))); });
  return pieces;
}

Ref<XText> CreateLinkText(const std::string& text, float size, Color3B color, bool underline,
                          float outline_size) {
  auto link = XText::create(text, COMMON_CONSTS::FONT, size);
  link->setColor(color);
  link->setUnderline(underline);
  link->enableOutline(COLOR4B::BLACK, outline_size);
  link->setIsHittedScale(true);
  return link;
}

Ref<XButton> CreateBtn(const std::string& title, float size, Color3B color) {
  auto button = XButton::create9Sprite(ResPath::GetMainui("btn_12"));
  button->setTitleFontName(COMMON_CONSTS::FONT);
  button->setTitleFontSize(size);
  button->setTitleColor(color);
  button->setTitleText(title);
  // The label can be measured only after font, size and title are set; a label of 60 by 20 gives a
  // button of 72 by 25.
  const Size label = button->getTitleLabel()->getContentSize();
  button->setContentWH(label.width + 12, label.height + 5);
  button->setIsHittedScale(true);
  return button;
}

}  // namespace RichTextUtil
