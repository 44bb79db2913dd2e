/*
 * Registers the red dot and redraws pages on a new day, where OnNewDay runs OnChange and by
 * default Flush.
 */
#include "ui/reward/page_model.h"

#include "core/global_events.h"
#include "core/time_util.h"
#include "ui/runtime/line_reminds.h"

void PageModel::Init() {
  Feature::Init();
  LineReminds::Add(
      this, pages_.remind, pages_.cond, [this] { return WantsDot(); }, pages_.views);
  // The days since the merge change some time after midnight, when the server sends them.
  Bind({OtherEventType::PASS_DAY, OtherEventType::COMBINED_DAY_CHANGE}, ON(OnNewDay));
}

bool PageModel::IsIn(const std::string& view) const {
  return std::ranges::find(pages_.views, view) != pages_.views.end();
}

double PageModel::GetLeftTime() const {
  return pages_.ends ? pages_.ends() : TimeUtil::TodayServerLeftTime();
}

void PageModel::FollowMoney() {
  // Money and bag changes go straight to Flush, so a subclass's OnChange doesn't run for them.
  OnBagChange(ON(Flush));
  OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND, OBJ_ATTR::ACTOR_COIN_L,
              OBJ_ATTR::ACTOR_BIND_COIN_L},
             ON(Flush));
}

void PageModel::Flush() {
  // Each view is flushed, but the dot only if a remind is named.
  for (const std::string& view : pages_.views) FlushOpenByDef(view);
  if (pages_.remind) DoRemindDelayTime(pages_.remind);
}
