/*
 * Turns what the player sees in the chat's edit box into the marks that are sent. The Insert
 * methods remember a token for each face, item or place, with its visible text and its mark, and
 * return the text to be put in the box. FormattingMsg later swaps the visible texts for the marks,
 * and the Examine methods check limits and channels. Tokens are tied to the box only by their
 * text, so an edited one no longer matches and is dropped at the next count.
 */
#include "ui/chat/chat_data.h"

#include <algorithm>

#include "core/common_const.h"
#include "core/format.h"
#include "core/language.h"
#include "core/util.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "game/team/api.h"
#include "net/common_reader.h"
#include "ui/api.h"
#include "ui/rich_text/rich_text_util.h"

std::string ChatData::InsertFaceTab(int face) {
  const std::string number = Format("%02d", {face});
  tokens_.push_back({Face, "/" + number, "{face;" + number + "}"});
  return tokens_.back().shown;
}

std::string ChatData::InsertItemTab(const Value& data) {
  const std::string mark = RichTextUtil::CreateItemStr(data);
  // Without a mark nothing is remembered, and the caller gets no text to insert.
  if (mark.empty()) return "";
  const auto item = ItemApi::ToItem(data);
  const auto& cfg = ItemApi::GetItemConfig(int(item->item_id));
  tokens_.push_back({Item, "[" + ItemApi::GetItemShowName(item, cfg) + "]", mark});
  return tokens_.back().shown;
}

std::string ChatData::InsertPointTab(const std::string& scene, int x, int y, int scene_id) {
  tokens_.push_back(
      {Point, L("Chat.PosFormat", {scene, x, y}), Format("{point;%s;%d;%d;%d}", {scene, x, y, scene_id})});
  return tokens_.back().shown;
}

// --- sending ---

namespace {

// Also those that the player has typed.
std::string ReplaceFaces(const std::string& text) {
  constexpr size_t kLength = 3;  // "/07"
  std::string replaced;
  for (size_t i = 0; i < text.size(); ++i) {
    // At the last character this starts at the end of the text, which substr allows, and gives an
    // empty string.
    const std::string number = text.substr(i + 1, kLength - 1);
    const bool is_face =
        text[i] == '/' && number.size() == 2 && isdigit(uint8_t(number[0])) && isdigit(uint8_t(number[1]));
    const int face = is_face ? std::stoi(number) : 0;
    // "/00", numbers from the big faces on, and slashes without two digits stay as typed.
    if (face < 1 || face >= COMMON_CONSTS::BIGCHATFACE_ID_FIRST) {
      replaced += text[i];
      continue;
    }
    replaced += "{face;" + number + "}";
    i += kLength - 1;
  }
  return replaced;
}

std::string Trim(const std::string& text) {
  const char* const kBlanks = " \t\r\n";
  const size_t from = text.find_first_not_of(kBlanks);
  return from == text.npos ? "" : text.substr(from, text.find_last_not_of(kBlanks) - from + 1);
}

}  // namespace

std::string ChatData::FormattingMsg(const std::string& typed, CHAT_CONTENT_TYPE kind) const {
  if (kind == CHAT_CONTENT_TYPE::AUDIO) return typed;
  std::string text = typed;
  // Has to run before marks are added: typed braces become parentheses, so they can't be mistaken
  // for marks, while the marks inserted below keep theirs.
  if (!keeps_marks) {
    std::replace(text.begin(), text.end(), '{', '(');
    std::replace(text.begin(), text.end(), '}', ')');
    text = Trim(text);
  }
  text = ReplaceFaces(text);
  for (Kind each : {Point, Item})
    for (size_t i = 0; i < tokens_.size(); ++i) {
      const Token& token = tokens_[i];
      if (token.kind != each) continue;
      // Items can have the same name: each occurrence gets its own mark, and the last item all that remain.
      const bool is_last = std::none_of(tokens_.begin() + int64_t(i) + 1, tokens_.end(),
                                        [&](auto& later) { return later.shown == token.shown; });
      // With two items shown as "[Sword]", the first token replaces the first occurrence, and the
      // second token then finds the next one.
      const size_t at = text.find(token.shown);
      if (is_last)
        text = ReplaceAll(text, token.shown, token.mark);
      else if (at != text.npos)
        text.replace(at, token.shown.size(), token.mark);
    }
  return text;
}

// --- limits ---

int ChatData::Count(std::string text, Kind kind) {
  int count = 0;
  auto take = [&](const Token& token) {
    const size_t at = text.find(token.shown);
    if (at == text.npos) return false;
    text.replace(at, token.shown.size(), "\n");
    return bool(++count);
  };
  // Each token takes one occurrence out of the local copy of the text, and tokens that find none
  // are forgotten. The line break keeps the pieces around it from joining into a new match. For
  // "/07/07" with one token this counts 1, and the loop below adds the copy, making 2.
  std::erase_if(tokens_, [&](const Token& token) { return token.kind == kind && !take(token); });
  for (const Token& token : tokens_)  // copies in the text
    while (token.kind == kind && take(token)) {
    }
  return count;
}

bool ChatData::ExamineEditText(const std::string& text, Kind one_more) {
  constexpr int CHAT_POS_MAX = 5, CHAT_ITEM_MAX = 5, CHAT_FACE_MAX = 10;
  bool may = true;
  for (auto [kind, most] : {std::pair(Point, CHAT_POS_MAX), {Item, CHAT_ITEM_MAX}, {Face, CHAT_FACE_MAX}}) {
    // With 5 items in the text, asking for one more gives 6 and is refused. Any adds nothing and
    // checks all three kinds; otherwise only the kind asked for can refuse, though the tokens of
    // each are still tidied.
    const int count = Count(text, kind) + (one_more == kind);
    if (count <= most || (one_more != Any && one_more != kind)) continue;
    SysMsgApi::ErrorRemind(L("Chat.TipMax" + std::to_string(kind)));
    may = false;
  }
  return may;
}

bool ChatData::ExamineLastIsItem(const std::string& text) const {
  // Searches from the back, for the item inserted last, wherever it stands in the text.
  const auto last = std::find_if(tokens_.rbegin(), tokens_.rend(), [](auto& t) { return t.kind == Item; });
  return last != tokens_.rend() && text.ends_with(last->shown);
}

bool ChatData::ExamineChannelRule(int channel) {
  std::string why;
  if (RoleApi::GetRoleLevel() < Chat::CHAT_LEVEL_LIMIT)
    why = L("Chat.LevelDeficient", {Chat::CHAT_LEVEL_LIMIT});
  else if (channel == CHANNEL_TYPE::TEAM && !Team::HasTeam())
    why = L("Chat.NoTeam");
  if (!why.empty()) SysMsgApi::ErrorRemind(why);
  return why.empty();
}
