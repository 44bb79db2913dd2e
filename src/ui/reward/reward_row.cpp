#include "ui/reward/reward_row.h"

#include "core/format.h"
#include "core/global_events.h"
#include "core/language.h"
#include "core/time_util.h"
#include "engine/text/rich_text.h"
#include "ui/widget/stage_place.h"
#include "ui/widget/timer_txt_control.h"

using enum REWARD_STATE;

RewardBox::RewardBox(Panel* panel) : panel_(panel) {
  if (panel->HasPh("phItem")) {
    item_ = panel->CreateItemCell("phItem");
    StagePlace(*item_->GetView()).Light({-66, -66, 132, 132});
  }
  if (panel->HasPh("phAward")) {
    const Placeholder& at = panel->Ph("phAward");
    const bool is_centred = std::abs(at.x - at.parent.GetContentSize().width / 2) < 2;
    awards_ = panel->CreateItemListView("phAward");
    is_centred ? awards_->SetCenter(true, 10) : awards_->SetItemsInterval(10);
  }
  if (panel->Has("imgDone")) panel->N("imgDone").SetVisible(false);
  panel->Click("btnDo", [this] {
    if (offer_) offer_->Press(row_);
  });
}

void RewardBox::Write(const char* node, const std::string& text) const {
  if (!panel_->Has(node)) return;
  const Node label = panel_->N(node);
  label.As<XRichText>() ? label.ParseRichText(text, 20) : label.SetText(text);
}

void RewardBox::Show(Offer* offer, int row) {
  offer_ = offer;
  row_ = row;
  const auto& config = offer->GetConfig();
  const REWARD_STATE state = offer->State(row);

  Value awards = offer->GetAwards(row);
  if (item_) {
    item_->SetData(awards[1]);
    Value others = Value::NewTable();
    for (int64_t i = 2; awards[i]; ++i) others.Push(awards[i]);
    awards = others;
  }
  if (awards_) awards_->SetData(awards);
  if (config.title) Write("labTitle", config.title(row));

  const bool counts = config.progress && state != GOT;
  const Offer::Progress progress = counts ? config.progress(row) : Offer::Progress();
  Write("labCount", counts ? Format("(%d/%d)", {progress.have, progress.need}) : "");
  if (panel_->Has("labCount"))
    panel_->N("labCount").SetColor(progress.have >= progress.need ? COLOR3B::GREEN : COLOR3B::RED);

  const bool has_mark = panel_->Has("imgDone");
  if (has_mark) panel_->N("imgDone").SetVisible(state == GOT);
  panel_->N("btnDo").SetVisible(state != GOT || !has_mark);
  panel_->SetBtn("btnDo", offer->GetButton(row), state == ABLE || state == NOT, state == ABLE);
}

Offer* RewardRow::GetOffer() const { return dynamic_cast<Offer*>(detail::UnboxObject(data["offer"])); }

void RewardRow::OnFlush() {
  if (Offer* offer = GetOffer()) box_->Show(offer, GetRow());
}

void RewardPage::LoadCallBack(int, int) {
  offer = Offer::OfView(view_def->GetKeys());
  list = CreateListView("phList", "phCell", GetRender(), {}, GetDirection());
  list->SetItemsInterval(6);
}

double RewardPage::GetLastTime() const { return TimeUtil::TodayServerLeftTime(); }
std::string RewardPage::FormatTime(const std::string& time) const { return L("Common.DayLeft", {time}); }

void CountToMidnight(BaseView* view, const NodeName& text, const std::string& format) {
  view->TimerTxt(text, [format] {
    return Format(format, {TimeUtil::FormatSecond2Str(TimeUtil::TodayServerLeftTime())});
  });
  view->Bind(OtherEventType::PASS_DAY, [view] {
    if (view->IsOpen()) view->Flush();
  });
}
