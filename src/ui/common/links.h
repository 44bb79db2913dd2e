// Leads the player to where something can be done or had.
#pragma once
#include "ui/node.h"

namespace GlobalFunc {

// A link is a record of the configuration, such as {viewLink = "Shop#Daily"}; the first of its fields that is
// there decides:
//   way, wayList    shows the ways beside the node
//   chargeLink      recharging
//   viewLink        a window
//   crossMove       {where, 1 to ask first, the question}: to the cross server
//   moveto, index   to a transfer point, for dungeons with a tab
//   hunt            {scene, x, y, monster}: there on foot, to fight that one
//   limitBuy        buys the item_id of the parameters, while some are left
//   QuickBuyType    buys what the parameters have for that kind of money: {{nItemId, price_type, btn_str}}
//   toCross         to the cross server
//   notOpen         says so
//   isRecycle       to where equipment is recycled
// A window may have openDay, the only day of the server on which it opens, OpenCrossserver, and Tip, which says why it doesn't;
// wildLv or equipGift, with which it opens; and flush, {key, v}, its first news.
// The parameters are those of the tip that shows the ways.
void HandleLink(const Value& link, Node anchor = {}, const Value& parameters = {}, float x = 100,
                float y = 25, const Value& extra = {});
void HandleLinkByList(const Value& ways, Node anchor, const Value& parameters = {}, float x = 100,
                      float y = 25);

// To a transfer point: after a dialog, or at once. In the latter case there may be a plan for the arrival.
void TransferTo(int point, bool now = false);
void TransferTo(int point, int x, int y, int option = 0, int data = 0);

// Rows of CLIENT_ITEM_WAYS_TYPE, or windows by their keys, as far as they are open now.
Value GetOpenWays(const Value& ids);
// Where an item can be had, as far as it is open now; nothing for an item without ways.
Value GetItemWayByID(int item_id);

}  // namespace GlobalFunc
