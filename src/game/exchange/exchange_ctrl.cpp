/*
 * Keeps the client's picture of a trade that the server decides. Requests to put down items or
 * money, lock or confirm go out as messages, and what lies on the table changes when the server's
 * answers come in. Each answer updates one or both sides and fires EXCHANGE_CHANGE, on which the
 * window redraws itself. A trade runs from OnBeginExchange to OnCancleExchange, and a trader name
 * that isn't empty marks it as open. Requests from other players are gathered apart from it, in
 * applies_.
 */
#include "game/exchange/exchange_ctrl.h"

#include "game/bag/api.h"
#include "game/exchange/api.h"
#include "game/exchange/types.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "ui/api.h"
#include "ui/people/person_menu.h"

MODULE(ExchangeCtrl);

static void Respond(int64_t requester, bool yes) {
  CSRespondExchangeReq answer;
  answer.role_id = requester;
  answer.bool_accept = yes;
  answer.EncodeAndSend();
}

void ExchangeCtrl::Init() {
  BaseController::Init();
  // Runs when the list of requests has changed. The window closes by itself once the last one is
  // answered.
  auto changed = [this] {
    Fire(EXCHANGE_REQUEST);
    if (applies_->List().empty()) CloseViewByDef("ExchangeListView");
  };
  applies_ =
      New<Requests>(Requests::Config{.tip = MAINUI_TIP_TYPE::EXCHANGE,
                                     .view = "ExchangeListView",
                                     .send = [](const PersonVo& who, bool yes) { Respond(who.role_id, yes); },
                                     .changed = changed,
                                     .is_each_one = true});
  RegisterProtocol(ON(OnExchangereq));
  // Nothing to do here: the local server tells the player of a refusal with a notice of its own.
  RegisterProtocol([](SCExchangeRefuse&) {});
  RegisterProtocol(ON(OnBeginExchange));
  RegisterProtocol(ON(OnSelfInputItemResult));
  RegisterProtocol(ON(OnOppositeInputItem));
  RegisterProtocol(ON(OnMyChangeExchangeMoneyResult));
  RegisterProtocol(ON(OnOppositeChangeExchangeMoneyResult));
  RegisterProtocol(ON(OnExchanLockStateChangeResult));
  RegisterProtocol(ON(OnCancleExchange));
  // The server's answer to a confirmation that came before both sides had locked. Taking agreed
  // back lets the player press the button again.
  RegisterProtocol([this](SCExchangeNotLock&) {
    mine_.agreed = false;
    FloatingTopRightText(L("Exchange.BothMustLock"));
    Fire(EXCHANGE_CHANGE);
  });
  RegisterProtocol(ON(OnExchangeComplete));
}

// --- requests ---

void ExchangeCtrl::ApplyExchange(const std::string& name) {
  CSExchangeReq request;
  request.role_name = name;
  request.EncodeAndSend();
}

// Nothing is added to mine_ yet; that waits for OnSelfInputItemResult. Until then a second click
// on the same item passes this test too, and the server has to turn it down.
void ExchangeCtrl::InputItemReq(const ItemPtr& item) {
  if (!IsTrading() || mine_.items.size() >= kTradeCells || IsOffered(item->series)) return;
  CSAddExchangeItemReq request;
  request.serial = item->series;
  request.EncodeAndSend();
}

void ExchangeCtrl::ChangeExchangeMoneyReq(int64_t amount, int money_type) {
  CSChangeExchangeMoneyNumberReq request;
  request.money_number = amount;
  request.money_type = money_type;
  request.EncodeAndSend();
}

void ExchangeCtrl::ExchangeLockReq() { CSLockingExchangeReq().EncodeAndSend(); }
// The message goes out even if the partner hasn't locked, so that the server's refusal brings up
// the hint about both locks.
void ExchangeCtrl::ConfirmExchangeReq() {
  mine_.agreed = theirs_.locked;  // else the server refuses it
  CSSureExchangeReq().EncodeAndSend();
  Fire(EXCHANGE_CHANGE);
}

void ExchangeCtrl::CancelExchangReq() {
  // Set before the answer can come, so that OnCancleExchange knows the player ended the trade and
  // needs no notice of it.
  cancels_ = true;
  CSCancleExchangeReq().EncodeAndSend();
}

// --- messages from the server ---

void ExchangeCtrl::OnExchangereq(SCSendExchangereq& msg) {
  // With this setting on, requests are refused at once and never reach the list.
  if (SettingApi::GetOneSysSetting(SETTING_TYPE::TRADE_REQUEST)) return Respond(msg.role_entity_id, false);
  // The asker may be outside the scene, or there may be no scene. Then the entry holds just the id
  // and name from the message.
  const auto* role =
      Scene::Instance ? dynamic_cast<Role*>(Scene::Instance->GetObjectByObjId(msg.role_entity_id)) : nullptr;
  auto who = std::make_shared<PersonVo>(role ? PersonVo::Of(role->GetVo()) : PersonVo());
  who->role_id = msg.role_entity_id;
  who->name = msg.my_name;
  applies_->Add(who);
}

// Both sides start empty, and a cancel left over from the last trade is forgotten; otherwise the
// end of this one could pass without a notice.
void ExchangeCtrl::OnBeginExchange(SCBeginExchange& msg) {
  trader_name_ = msg.opposite_name;
  mine_ = theirs_ = {};
  cancels_ = false;
  OpenViewByDef("Exchange");
  CloseViewByDef("ExchangeListView");
  Fire(EXCHANGE_CHANGE);
}

// The message carries just the serial, so the item itself is looked up in the bag. If it isn't
// there, the table stays as it was.
void ExchangeCtrl::OnSelfInputItemResult(SCSelfInputItemResult& msg) {
  const auto* bag = BagApi::GetItemDataList();
  if (msg.is_add_succe != 1 || !bag) return;
  for (const ItemPtr& item : *bag)
    if (item->series == msg.serial) mine_.items.push_back(item);
  Fire(EXCHANGE_CHANGE);
}

void ExchangeCtrl::OnOppositeInputItem(SCOppositeInputItem& msg) {
  theirs_.items.push_back(msg.item);
  ++theirs_.changes;
  Fire(EXCHANGE_CHANGE);
}

// Any other code is gold.
static int KindOf(int money_type) {
  return money_type == MoneyType::Diamond || money_type == MoneyType::Coin ? money_type : MoneyType::Gold;
}

// The event is fired after a refusal too, so the window shows the old amount again.
void ExchangeCtrl::OnMyChangeExchangeMoneyResult(SCMyChangeExchangeMoneyResult& msg) {
  if (msg.bool_success == 1) mine_.money[KindOf(msg.money_type)] = msg.money_number;
  Fire(EXCHANGE_CHANGE);
}

void ExchangeCtrl::OnOppositeChangeExchangeMoneyResult(SCOppositeChangeExchangeMoneyResult& msg) {
  theirs_.money[KindOf(msg.money_type)] = msg.money_number;
  ++theirs_.changes;
  Fire(EXCHANGE_CHANGE);
}

// The server sends this when a lock is set and when a changed offer takes the locks back. Either
// way an earlier confirmation no longer holds.
void ExchangeCtrl::OnExchanLockStateChangeResult(SCExchanLockStateChangeResult& msg) {
  mine_.locked = msg.myself_locking == 1;
  theirs_.locked = msg.opposite_locking == 1;
  mine_.agreed = false;
  Fire(EXCHANGE_CHANGE);
}

// The name is cleared before the window is closed: with IsTrading() false,
// ExchangeView::CloseHelper closes it instead of asking the player again.
void ExchangeCtrl::OnCancleExchange(SCCancleExchange&) {
  trader_name_.clear();
  mine_ = theirs_ = {};
  if (!std::exchange(cancels_, false)) FloatingTopRightText(L("Exchange.ExchangeCanceled"));
  CloseViewByDef("Exchange");
  for (const char* tip : {"ItemTip", "EquipTip", "CompareEquipTip"})
    CloseViewByDef(tip);  // their buttons put items on the table
}

void ExchangeCtrl::OnExchangeComplete(SCExchangeComplete&) {
  FloatingTopRightText(L("Exchange.ExchangCompleted"));
  // This also sets cancels_, so the player reads that the trade is complete and not that it was
  // canceled.
  CancelExchangReq();  // the server's answer closes the window
}

// --- items that can be traded ---

bool ExchangeCtrl::IsOffered(const Series& series) const {
  return std::ranges::any_of(mine_.items, [&](const ItemPtr& item) { return item->series == series; });
}

// Works on a copy, so the bag keeps its own order. Items already on the table stay in the result,
// and the window greys them. Equal order values keep their order from the bag.
std::vector<ItemPtr> ExchangeCtrl::GetCanExchangeItemsData() const {
  std::vector<ItemPtr> items;
  if (const auto* bag = BagApi::GetItemDataList()) items = *bag;
  std::erase_if(items, [](const ItemPtr& item) { return item->is_bind != 0; });
  std::ranges::stable_sort(items, std::greater(),
                           [](const ItemPtr& item) { return ItemApi::GetItemConfig(item->item_id)->order; });
  return items;
}

PROVIDE(ExchangeApi::IsOffered, ExchangeCtrl::IsOffered);

static const MenuEntry trade{ROLE_ENUM_TYPE::Change,
                             [](const PersonVo& who) { ExchangeCtrl::ApplyExchange(who.name); }};
