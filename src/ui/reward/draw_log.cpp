/*
 * Keeps a limited queue of wins, the newest in front, and turns it into one rich text for each row
 * of a list.
 */
#include "ui/reward/draw_log.h"

#include "core/format.h"
#include "game/bag/api.h"
#include "ui/rich_text/rich_text_util.h"

std::string Win::GetLink() const {
  return RichTextUtil::CreateItemStr(type > 0 ? ItemApi::GetVirtualItemId(type) : id) +
         (count > 1 ? "×" + std::to_string(count) : "");
}

void DrawLog::Add(int mode, const std::vector<Win>& wins) {
  if (mode == All) wins_.clear();
  // Without this, a whole log sent newest first would be reversed. When appending to a full log,
  // pop_back() drops the win just added; in front, it drops the oldest.
  const bool in_front = mode == New || order_ == NewestLast;
  for (const Win& win : wins) {
    wins_.insert(in_front ? wins_.begin() : wins_.end(), win);
    if (wins_.size() > most_) wins_.pop_back();
  }
}

Value DrawLog::GetTexts(const std::string& format, std::string_view color) const {
  Value texts = Value::NewTable();
  for (const Win& win : wins_)
    texts.Push(color.empty()
                   ? Format(format, {win.GetLink()})
                   : Format(format, {color, RichTextUtil::WithoutMarks(win.player), win.GetLink()}));
  return texts;
}

void DrawLogRow::OnFlush() { N("richLog").ParseRichText(data.Str(), 18); }
