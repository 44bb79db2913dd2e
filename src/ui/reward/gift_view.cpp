/*
 * Shows one row of an offer and lets the player switch rows by tabs. Showing and flushing first
 * bring the tabs up to date, then Choose clamps the row and FlushPanel fills the box and the model
 * from it. Closing may take a flight of half a second, during which the window is still open;
 * `flies_until_` tells Open and CloseHelper about it.
 */
#include "ui/reward/gift_view.h"

#include "core/status.h"
#include "game/role/api.h"
#include "ui/common/main_btn.h"
#include "ui/media/audio_manager.h"

GiftView::GiftView() {
  is_modal = true;
  is_any_click_close = true;
}

void GiftView::LoadCallBack(int, int) {
  offer = Offer::OfView(view_def->GetKeys());
  box = New<RewardBox>(this);
  model = CreateModel("phModel", [](int) { return ResPath::Anim(); });
  tabs = New<Tabbar>();
  // The new Tabbar is empty, so the remembered names must go too, or ShowTabs would find them
  // unchanged and build no tabs.
  names_.clear();
}

void GiftView::Open(std::optional<int> index) {
  if (IsOpen() && flies_until_ > Status::NowTime) ComeBack();
  BaseView::Open(index);
}

void GiftView::OpenCallBack() {
  AudioManager::Instance->PlayOpenCloseUiEffect();
  ComeBack();
}

// Puts the window back after it has flown to its button, or while it flies.
void GiftView::ComeBack() {
  // Without this, a window reopened in flight would ignore attempts to close it until the half
  // second was over.
  flies_until_ = 0;
  root_node->stopAllActions();
  root_node->setScale(1);
  Node(real_root_node).SetEnabled(true);
  FlushRootPos();
  Darken();
}

void GiftView::CloseCallBack() { AudioManager::Instance->PlayOpenCloseUiEffect(); }

void GiftView::CloseHelper() {
  if (!IsOpen() || flies_until_ > Status::NowTime) return;
  // If a flight starts, its callback does the closing; otherwise the window closes at once.
  if (GlobalFunc::WinFlyToBtn(this, Tie([this] { BaseView::CloseHelper(); })))
    flies_until_ = Status::NowTime + 0.5;
  else
    BaseView::CloseHelper();
}

void GiftView::ShowIndexCallBack(int) {
  ShowTabs();
  Choose(GetStart());
}

void GiftView::OnFlush(const Value& t, int) {
  // Calls the base directly, so this close has no flight.
  if (offer->IsDone()) return BaseView::CloseHelper();
  ShowTabs();
  // A requested row wins. Otherwise a claimed row gives way to the start row, and a row that is
  // still open stays selected.
  if (t["param"])
    Choose(int(t["param"][1].Int()));
  else if (offer->State(row) == REWARD_STATE::GOT)
    Choose(GetStart());
  else
    FlushPanel();
}

// The rows may change at midnight.
void GiftView::ShowTabs() {
  if (!HasPh("phTab")) return;
  Tabbar::Names names;
  for (int i = 1; i <= offer->GetCount(); ++i) names.push_back(GetTab(i));
  // With equal names the existing tabs stay.
  if (names == names_) return;
  const Placeholder& at = Ph("phTab");
  const bool upright = at.h > at.w;
  tabs = New<Tabbar>();
  tabs->SetTabbtnInterH(8);
  if (names.size() > 1)
    tabs->CreateWithNameList(at.parent, at.x - at.w / 2, upright ? at.y + at.h / 2 : at.y - at.h / 2,
                             ON(Choose), names, upright, GetTabImage());
  if (!upright) tabs->FitInto(at);
  for (int i = 1; i <= tabs->GetCount(); ++i) MarkTab(tabs->GetToggle(i));
  names_ = std::move(names);
}

void GiftView::Choose(int number) {
  // The inner max keeps the bounds in order for an empty offer. With 3 rows, 5 becomes 3 and 0
  // becomes 1.
  row = std::clamp(number, 1, std::max(offer->GetCount(), 1));
  tabs->ChangeToIndex(row);
  FlushPanel();
}

void GiftView::FlushPanel() {
  const int count = offer->GetCount();
  // Unlike Offer::HasDot, this marks only rows to claim, not those whose cost the player can
  // afford.
  for (int i = 1; i <= count; ++i) tabs->SetRemindByIndex(i, offer->State(i) == REWARD_STATE::ABLE);
  if (!count) return;
  box->Show(offer, row);
  ShowModel(offer->Rows()[row]);
}

GiftView::Model GiftView::ReadModel(const Value& info, int place) {
  const Value own = info[place] ? info[place] : info[1];
  return {int(own["type"].Int()), int(own["id"].Int())};
}

GiftView::Model GiftView::GetModel(const Value& info) const {
  // The attribute counts from 0 and the entries from 1: a value of 1 reads entry 2, or entry 1 if
  // that is missing.
  return ReadModel(info, RoleApi::GetAttr(OBJ_ATTR::ACTOR_SEX) + 1);
}

void GiftView::ShowModel(const Value& cfg) {
  const Model shown = GetModel(cfg["modelInfo"]);
  // `kind` is copied because the model keeps this function after `shown` is gone.
  Display(shown, [kind = shown.type](int id, std::string_view, int) {
    return ResPath::GetCommonAnimPath(kind, id);
  });
}

void GiftView::Display(const Model& shown, ModelAnimate::PathFunc path) {
  model->SetPathFunc(std::move(path));
  model->Show(0);
  model->Show(shown.id);
  const Placeholder& at = Ph("phModel");
  model->GetAnimNode()->setPosition({at.x, at.y});
  model->GetAnimNode()->setScale(1);
}
