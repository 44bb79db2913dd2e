/*
 * Stacks notices and moves them with actions to their resting heights. Add doesn't enforce the
 * limit itself, so TakeOldest has to be called first. Add settles the starting positions, then
 * goes from the newest notice to the oldest, resting each on the one below.
 */
#include "ui/notice/hint_column.h"

Node HintColumn::TakeOldest() {
  if (entries_.size() < most_) return {};
  Node oldest = entries_.front().notice;
  entries_.erase(entries_.begin());
  return oldest;
}

float HintColumn::GetHeight() const {
  float height = 0;
  for (const Entry& entry : entries_)
    if (entry.notice.IsVisible()) height += entry.height;
  return height;
}

void HintColumn::Add(Node notice, Point from, float rise, float height) {
  constexpr float kSeconds = 0.5f;
  std::erase_if(entries_, [](const Entry& entry) { return !entry.notice; });
  notice.SetPosition(from);
  const Rect place = notice.As()->getBounds();
  auto is_in_the_way = [&](const Entry& entry) {
    const Rect& other = entry.notice.As()->getBounds();
    return entry.rest + entry.height > from.y && other.x < place.x + place.width &&
           place.x < other.x + other.width;
  };
  // Begins below notices that are still rising, so that all keep their distance.
  float start = from.y, lowest = from.y + rise;
  for (const Entry& entry : entries_)
    if (is_in_the_way(entry)) start = std::min(start, entry.notice.GetPosition().y - height);
  // But no lower than a full column needs, as older notices are removed.
  const float lift = std::max(from.y - height * float(most_) - start, 0.0f);
  for (const Entry& entry : entries_)
    if (is_in_the_way(entry)) entry.notice.SetPosition(entry.notice.GetPosition() + Point{0, lift});
  notice.SetPosition(from.x, start + lift);
  entries_.push_back({notice, lowest, height, nullptr});
  for (auto entry = entries_.rbegin(); entry != entries_.rend(); ++entry) {
    if (!is_in_the_way(*entry)) continue;
    XNode* node = entry->notice.As();
    if (entry->move) node->stopAction(entry->move);
    // The maximum means a notice is never sent back down. A new one resting at 160 with height 30
    // puts the next at 190 or higher.
    entry->rest = std::max(entry->rest, lowest);
    lowest = entry->rest + entry->height;
    entry->move = MoveTo(kSeconds, {node->getPosition().x, entry->rest});
    node->runAction(entry->move);
  }
}
