/*
 * Turns link records from the configuration into actions: opening a window, travelling, buying or
 * listing ways to get an item. HandleLink picks one action by the first field it finds and passes
 * the record to a helper. Ways form a second layer: GetOpenWays reduces ids to the rows open to
 * this player, and FollowWay either transfers the player or builds a viewLink that goes back
 * through HandleLink. Travel to transfer points ends in TransferTo, which hands the flight to
 * Activity::GoElsewhere as a callback.
 */
#include "ui/common/links.h"

#include "core/language.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "core/util.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/chongzhi/api.h"
#include "game/cross_server/api.h"
#include "game/dungeon/api.h"
#include "game/equip_gift/api.h"
#include "game/guaji/api.h"
#include "game/quest/api.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/common/common_ctrl.h"
#include "ui/common/main_btn.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/other_data.h"
#include "ui/view_manager.h"

namespace {

// With an anchor the offset is relative to that node and is converted to world coordinates;
// without one it is used as the position itself. Callers that pass no parameters get a minCount of
// 2.
void ShowWays(const Value& ways, Node anchor, const Value& parameters, Point offset) {
  if (ways.Empty()) return SysMsgCtrl::Instance->ErrorRemind(L("Common.NotOpen"));
  XNode* node = anchor.As();
  Point at = node ? node->convertToWorldSpace(offset) : offset;
  UiInstanceMgrApi::ShowGetWayTip(ways, parameters ? parameters : Value{{"minCount", 2}}, at.x, at.y);
}

// The list is read from index 1: {3, 1, "Go?"} shows the question and enters 3 once the player
// agrees, while {3, 0} enters at once.
void MoveCross(const Value& move) {
  int type = int(move[1].Int());
  if (move[2].Int() != 1) return CrossServer::SendEnter(type);
  AlertApi::ShowCommon(move[3].Str("是否确定传送？"),
                       CommonCtrl::Instance->Tie([type] { CrossServer::SendEnter(type); }));
}

// The transfer itself never asks here. A tab is chosen only when the point is the one for
// dungeons; an itemId then wins over an index, and the link's index over that of the parameters.
// The default of -1 keeps a missing setting from matching an ordinary point.
void MoveTo(int point, const Value& link, const Value& parameters) {
  GlobalFunc::TransferTo(point, true);
  if (point != Cfg("CLIENT_GAME_GLOBAL_CFG")["dungeonPointIndex"].Int(-1)) return;
  Value index = link["index"] ? link["index"] : parameters["index"];
  if (Value item_id = parameters["itemId"])
    Dungeon::SetIndexById(int(item_id.Int()));
  else if (index)
    Dungeon::SetIndex(int(index.Int()));
}

void GoHunting(const Value& prey) {
  ViewManager::Instance->CloseAllView();
  Guaji::MoveToSceneMonster(int(prey["scene"].Int()), int(prey["x"].Int()), int(prey["y"].Int()),
                            int(prey["monster"].Int()));
}

// Without openDay any day will do; with openDay = 3 the window opens on day 3 and not on day 4. A
// refused link shows its Tip if it has one and otherwise ends silently.
void OpenView(const Value& link) {
  const bool is_day = !link["openDay"] || link["openDay"].Int() == OtherData::Instance->GetOpenServerDays();
  if (!is_day || (link["OpenCrossserver"] && !CrossServer::isOpenCross())) {
    if (link["Tip"]) SysMsgCtrl::Instance->ErrorRemind(link["Tip"].Str());
    return;
  }
  // The selection is made before the window opens, so that it is in place when the window first
  // reads it. The flush follows the opening because it is addressed to that window.
  if (link["wildLv"])
    Boss::WildBossSelect(int(link["wildLv"].Int()));
  else if (link["equipGift"])
    EquipGift::SetShowIndex(int(link["equipGift"].Int()));
  const std::string view = link["viewLink"].Str();
  Feature::OpenViewByDef(view);
  if (const Value news = link["flush"]) Feature::FlushOpenByDef(view, 0, news["key"].GetName(), news["v"]);
}

void Buy(int item_id) {
  const Value goods = ShopApi::GetGoodsByItem(item_id, 0);
  // An item without a limit has no count, and the substitute 1 lets it pass. A count of 0 means
  // that the limit is used up.
  if (ShopApi::GetLimitCount(goods["id"].Int()).value_or(1) <= 0)
    return SysMsgCtrl::Instance->ErrorRemind(L("Common.TodayBuyDone"));
  TipApi::OpenQuickBuyItem({{"item", item_id}});
}

// Here the parameters are the list of offers itself. The first one with the wanted currency is
// shown; if none matches, nothing happens.
void BuyFor(int64_t money, const Value& offers) {
  for (const Value& offer : offers)
    if (offer["price_type"] == money)
      return TipApi::OpenQuickBuyItem(
          {{"item", offer["nItemId"]}, {"currency", money}, {"button", offer["btn_str"]}});
}

}  // namespace

namespace GlobalFunc {

// The order of the tests is part of the format: a record with both viewLink and moveto opens the
// window and doesn't travel. A record with none of these fields does nothing.
void HandleLink(const Value& link, Node anchor, const Value& parameters, float x, float y,
                const Value& extra) {
  if (Value way = link["way"])
    ShowWays(Quest::GetLvWay(int(way.Int()), {}, extra), anchor, parameters, {x, y});
  else if (Value list = link["wayList"])
    ShowWays(Quest::GetLvWay(0, list, extra), anchor, parameters, {x, y});
  else if (link["chargeLink"])
    Chongzhi::GoToRechargeView(false, "", true);
  else if (link["viewLink"])
    OpenView(link);
  else if (Value move = link["crossMove"])
    MoveCross(move);
  else if (Value point = link["moveto"])
    MoveTo(int(point.Int()), link, parameters);
  else if (Value prey = link["hunt"])
    GoHunting(prey);
  else if (link["limitBuy"])
    Buy(int(parameters["item_id"].Int()));
  else if (Value money = link["QuickBuyType"])
    BuyFor(money.Int(), parameters);
  else if (Value cross = link["toCross"])
    CrossServer::SendEnter(int(cross.Int()));
  else if (link["notOpen"])
    SysMsgCtrl::Instance->ErrorRemind(L("Common.NotOpen"));
  else if (link["isRecycle"])
    BagApi::GotoRecycle(true);
}

void HandleLinkByList(const Value& ways, Node anchor, const Value& parameters, float x, float y) {
  HandleLink({{"wayList", {{"lvIndex", ways}}}}, anchor, parameters, x, y);
}

void TransferTo(int point, bool now) {
  // Closing the windows belongs to the callback, so they stay open as long as GoElsewhere hasn't
  // run it, and also if the player declines the question below.
  const auto go = [point] {
    Activity::GoElsewhere([point] {
      Guaji::FlyByIndex(point);
      ViewManager::Instance->CloseAllView();
    });
  };
  if (now) return go();
  const Value scene = ReadScene(int(Cfg("ChuansongPoint")[point]["scene"].Int()));
  AlertApi::ShowCommon(L("Common.AskTransfer", {scene["name"]}), CommonCtrl::Instance->Tie(go));
}

void TransferTo(int point, int x, int y, int option, int data) {
  Activity::GoElsewhere([=] {
    TransferTo(point, true);
    CrossServer::SetEnterSceneOpt(x, y, option, data);
  });
}

constexpr int kToWindow = 1, kToPoint = 2;  // types of ways

// Builds a way for a window that has no row of its own, or nil for an unknown key. Names are
// compared by bytes: in UTF-8 two Chinese characters take 6, so a tab called 合成 below a window
// called 商店 becomes 商店·合成, while a name of three characters stays as it is.
static Value WayToView(const std::string& keys) {
  ViewDef* def = GetDefByStr(keys);
  if (!def) return {};
  std::string name = def->name;
  const ViewDef* root = def->GetRoot();
  // A tab's short name, such as 兑换 or 合成, doesn't tell whose it is.
  if (name.size() <= std::string_view("兑换").size() && name != root->name)
    name = Cfg("MainuiIcons")[root->def_str]["name"].Str(root->name) + "·" + name;
  // The window's own condition goes along, so GetOpenWays filters such a way just like a
  // configured row.
  Value way{{"type", kToWindow}, {"info", keys}, {"desc", name}};
  if (const std::string cond = def->GetCond(); !cond.empty()) way.Set("cond", cond);
  return way;
}

Value GetOpenWays(const Value& ids) {
  Value open = Value::NewTable();
  for (const Value& id : ids) {
    // A configured row comes first; only a text id without a row is tried as the key of a window.
    // Ids that lead to neither are left out, and the rest keep their order.
    Value way = Cfg("CLIENT_ITEM_WAYS_TYPE")[id];
    if (!way && id.IsText()) way = WayToView(id.Str());
    if (way && !EquipGift::IsBuy(int(way["equipGift"].Int())) && GameCondMgr::Instance->Holds(way["cond"]))
      open.Push(way);
  }
  return open;
}

void FollowWay(const Value& way) {
  // Called without `now`, so the player is asked before the transfer. Ways of any type other than
  // the two known here are ignored.
  if (way["type"].Int() == kToPoint) return TransferTo(int(way["info"].Int()));
  if (way["type"].Int() != kToWindow) return;
  const Value link{{"viewLink", way["info"]}, {"equipGift", way["equipGift"]}};  // closing may delete the way
  ViewManager::Instance->CloseAllView();
  HandleLink(link);
}

// An icon in the row wins. Otherwise a way to a window shows the button of its root, since tabs
// share that, and everything else gets the map picture.
std::string GetWayIcon(const Value& way) {
  if (way["icon"]) return ResPath::GetMainBtn(way["icon"]);
  ViewDef* view = way["type"].Int() == kToWindow ? GetDefByStr(way["info"].Str()) : nullptr;
  return view ? GetMainBtnPath(view->GetRoot()) : ResPath::GetMainui("a_mainbtn_地图");
}

// The search stops at the first row that lists the item, so ways from further rows are not added.
// An item whose ways are all closed yields an empty list, not nil.
Value GetItemWayByID(int item_id) {
  for (const auto& [name, row] : Cfg("CLIENT_ITEM_WAYS_CFG").Pairs())
    if (IsInTable(item_id, row["ids"])) return GetOpenWays(row["ways"]);
  return {};
}

}  // namespace GlobalFunc
