/*
 * Turns one description into an Offer per tab and lets a page switch between them. Tabs count from
 * 1, and offers_ keeps tab n at n - 1, so Init must run before any lookup. The page looks up the
 * handler when it loads, and each redraw first settles a valid tab, then hands that tab's offer to
 * RewardPage.
 */
#include "ui/reward/offer_tabs.h"

#include "core/global_events.h"

void OfferTabs::Init() {
  Listed::Init();
  for (int tab = 1; tab <= config_.most; ++tab) {
    Offer::Config offer = config_.offer(tab);
    // Each offer carries the page's view, so RewardPage::LoadCallBack finds one by the same record
    // before a tab is chosen.
    offer.views = {config_.view};
    offer.remind = config_.remind;
    offer.cond = config_.cond;
    offers_.push_back(New<Offer>(std::move(offer)));
  }
}

std::optional<std::string> OfferTabs::GetRefusal(int tab) const {
  return config_.refusal ? config_.refusal(tab) : std::nullopt;
}

std::vector<int> OfferTabs::GetTabs() const {
  std::vector<int> tabs;
  for (int tab = 1; tab <= config_.most; ++tab)
    if (config_.shows ? config_.shows(tab) : GetOffer(tab)->GetCount() > 0) tabs.push_back(tab);
  return tabs;
}

int OfferTabs::GetStart() const {
  std::vector<int> tabs = GetTabs();
  // Refused tabs go first, so neither the configured start nor a red dot can lead to one.
  std::erase_if(tabs, [this](int tab) { return GetRefusal(tab).has_value(); });
  // Tabs start at 1, so 0 is never found and the search falls through to the first red dot, then
  // the first tab.
  const int start = config_.start ? config_.start() : 0;  // it may be hidden
  if (std::ranges::find(tabs, start) != tabs.end()) return start;
  const auto to_do = std::ranges::find_if(tabs, [this](int tab) { return GetOffer(tab)->HasAward(); });
  return to_do != tabs.end() ? *to_do : tabs.empty() ? 0 : tabs.front();
}

void OfferTabs::OnChange() {
  for (auto& offer : offers_) offer->OnChange();
}

// --- the page ---

void OfferTabsPage::LoadCallBack(int index, int loaded_times) {
  tabs = OfferTabs::OfView(view_def->GetKeys());
  RewardPage::LoadCallBack(index, loaded_times);
  // Forgetting the strip and its tabs makes ShowStrip build a new one on the newly loaded nodes.
  strip_ = nullptr;
  shown_.clear();
  if (!tabs->IsOfDays()) return;
  Bind({OtherEventType::OPEN_DAY_CHANGE, OtherEventType::COMBINED_DAY_CHANGE}, [this] {
    tab = tabs->GetStart();
    if (IsOpen()) FlushPanel();
  });
}

void OfferTabsPage::ShowIndexCallBack(int index) {
  tab = tabs->GetStart();
  for (int shown : tabs->GetTabs()) tabs->GetOffer(shown)->OnSeen();
  RewardPage::ShowIndexCallBack(index);
}

void OfferTabsPage::OnFlush(const Value& t, int index) {
  // The number isn't checked here: ShowStrip replaces one that is hidden or refused.
  if (const Value wanted = t["select"][1]) tab = int(wanted.Int());
  RewardPage::OnFlush(t, index);
}

void OfferTabsPage::FlushPanel() {
  // Must come first, as it may change the tab. With tab 0 the offer is null and the list is
  // emptied.
  ShowStrip();
  offer = tab ? tabs->GetOffer(tab) : nullptr;
  RewardPage::FlushPanel();
  if (tab) ShowTab(tab);
}

void OfferTabsPage::ShowStrip() {
  const std::vector<int> now = tabs->GetTabs();
  if (std::ranges::find(now, tab) == now.end() || tabs->GetRefusal(tab)) tab = tabs->GetStart();
  Tabbar::Names names;
  for (int number : now) names.push_back(tabs->GetName(number));
  if (now != shown_ || names != names_) {
    const Placeholder& at = Ph("phTab");
    strip_ = New<Tabbar>();
    strip_->SetTabbtnInterH(8);
    constexpr size_t kUsual = 5;  // more tabs are scaled down, so their texts are larger
    strip_->CreateAt(at, ON(Choose), names, "", names.size() > kUsual ? 24 : 0);
    strip_->SetClickItemValidFunc(ON(MayChoose));
    strip_->FitInto(at);
    shown_ = now;
    names_ = names;
  }
  for (size_t i = 0; i < now.size(); ++i) {
    // The strip counts places, not tabs: with tabs 2 and 5 visible, tab 5 is at place 2.
    strip_->SetRemindByIndex(int(i) + 1, tabs->GetOffer(now[i])->HasAward());
    if (now[i] == tab) strip_->ChangeToIndex(int(i) + 1);
  }
}

bool OfferTabsPage::MayChoose(int place) const {
  // The place is looked up in shown_, the tabs the strip was built with, as the visible ones may
  // have changed since.
  const auto refusal = tabs->GetRefusal(shown_[size_t(place) - 1]);
  if (refusal && !refusal->empty()) ErrorRemind(*refusal);
  return !refusal;
}

void OfferTabsPage::Choose(int place) {
  tab = shown_[size_t(place) - 1];
  FlushPanel();
  list->JumpToTop();
}
