// Links that lead the player to a window, a place or an item.
#pragma once
#include "ui/node.h"

namespace GlobalFunc {

// A link is a record of the configuration, such as {viewLink = "Shop#Daily"}; the first of these fields that
// it has decides:
//   way, wayList    shows the ways beside the node
//   chargeLink      recharging
//   viewLink        a window
//   crossMove       {where, 1 to ask first, the question}: to the cross server
//   moveto, index   to a transfer point, for dungeons with a tab
//   hunt            {scene, x, y, monster}: walks there and attacks the monster
//   limitBuy        offers the item_id of the parameters, within its limit
//   QuickBuyType    offers the item of the parameters for that currency: {{nItemId, price_type, btn_str}}
//   toCross         to the cross server
//   notOpen         tells the player that it isn't open yet
//   isRecycle       to where equipment is recycled
// Besides viewLink there may be openDay, the only day of the server on which the window opens; OpenCrossserver, if it needs cross servers;
// Tip, the notice if it doesn't open; wildLv or equipGift, its selection; and flush, {key, v}, the data for its OnFlush.
void HandleLink(const Value& link, Node anchor = {}, const Value& parameters = {}, float x = 100,
                float y = 25, const Value& extra = {});
void HandleLinkByList(const Value& ways, Node anchor, const Value& parameters = {}, float x = 100,
                      float y = 25);

// Teleports to a transfer point, and closes all windows. Asks first, unless `now`. The second one doesn't ask, and has a target for the
// arrival.
void TransferTo(int point, bool now = false);
void TransferTo(int point, int x, int y, int option = 0, int data = 0);

// Ways to get items are rows of CLIENT_ITEM_WAYS_TYPE: {type = 1, info = "Boss", desc = "首领"} opens a window, type = 2 leads to the
// transfer point `info`. With `cond` they are only listed while it holds, with `equipGift` until the role has bought that pack. The key of a
// window also serves as the id of the way there.
Value GetOpenWays(const Value& ids);
void FollowWay(const Value& way);
std::string GetWayIcon(const Value& way);
// The ways to get an item that are open now; nil if it has none.
Value GetItemWayByID(int item_id);

}  // namespace GlobalFunc
