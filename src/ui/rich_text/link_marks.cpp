// Marks that can be pressed: places to go, windows to open, calls for help. They call other features through
// their ports.
#include "core/debug.h"
#include "core/global_events.h"
#include "core/language.h"
#include "core/require.h"
#include "game/bag/api.h"
#include "game/chat/api.h"
#include "game/cross_server/api.h"
#include "game/escort/api.h"
#include "game/friend/api.h"
#include "game/guaji/api.h"
#include "game/guild/api.h"
#include "game/moyu/api.h"
#include "game/open_server/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/sky_dungeon/api.h"
#include "game/tip/api.h"
#include "net/entity.h"
#include "ui/api.h"
#include "ui/boss/boss_field.h"
#include "ui/common/links.h"
#include "ui/feature.h"
#include "ui/rich_text/mark.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace RichTextUtil {

namespace {

// Both callers first make sure that the player is in the scene of the monster, and pass no scene
// on. `place` has x as entry 1 and y as entry 2.
void WalkToMonster(const Value& place, const Value& monster_id) {
  Guaji::MoveToSceneMonster(0, int(place[1].Int()), int(place[2].Int()), int(monster_id.Int()));
}

// Also tells the player that an escort can't be left.
bool IsEscorting() {
  bool is_escorting = Escort::GetIsEscorting();
  if (is_escorting) SysMsgApi::FloatingTopRightText(L("Escort.Tip12"));
  return is_escorting;
}

}  // namespace

// --- places ---

void ParsePoint(const Mark& m) {
  m.AddText(L("Chat.IAmHere"));
  // Fields 2 to 4 are what the reader sees, field 5 is the scene for the click: Town, 12, 34 and 5
  // show [Town(12,34)] and lead to scene 5.
  std::string place = "[" + m[2].Str() + "(" + m[3].Str() + "," + m[4].Str() + ")]";
  m.AddLink(place, COLOR3B::ORANGE2,
            [scene_id = m.Int(5), x = m.Int(3), y = m.Int(4)] { FlyToPos(scene_id, x, y); });
}

void ParsePointto(const Mark& m) {
  m.AddLink(m[5], m.style.color,
            [scene_id = m.Int(2), x = m.Int(3), y = m.Int(4)] { Guaji::FlyBySceneId(scene_id, x, y); });
}

// Teleports to a transfer point, and may set an action for the new scene.
void ParseMoveto(const Mark& m) {
  // The click comes after the parsing, when `m` may be gone. So here, as in the other marks, it
  // gets copies of the values and never `m` itself.
  m.AddLink(m[3], COLOR3B::GREEN, [point = m.Int(2), plan = m.GetFields()] {
    auto value = [&](int field) { return int(plan[field].Int()); };
    // An action needs both field 4 and field 5. If one of them is missing, fields 4 to 7 are
    // ignored and it is a mere transfer.
    if (plan[4] && plan[5]) return GlobalFunc::TransferTo(point, value(4), value(5), value(6), value(7));
    GlobalFunc::TransferTo(point, true);
  });
}

void ParseMove(const Mark& m) {
  // Fields 3 to 5 are the place for every kind. The target in field 6 counts only for kinds 1 and
  // 2, an NPC or a monster.
  auto go = [scene_id = m.Int(3), x = m.Int(4), y = m.Int(5), target = m.Int(6), kind = m.Int(7)] {
    // Has to come before the new movement, which it would otherwise stop as well.
    SceneApi::StopAll();  // other kinds only do this
    switch (kind) {
      case 0: return Guaji::MoveToPos(scene_id, x, y);
      case 1: return Guaji::MoveToSceneNPC(scene_id, x, y, target);
      case 2: return Guaji::MoveToSceneMonster(scene_id, x, y, target);
    }
  };
  m.AddLink(m[2], m.GetColor(8, COLOR3B::GREEN), go);
}

void ParseEnterDartsScene(const Mark& m) {
  m.AddLink(m[5], m.style.color,
            [a = m.Int(2), b = m.Int(3), c = m.Int(4)] { Guaji::FlyByRobEscort(a, b, c); });
}

void ParseCrossMove(const Mark& m) {
  m.AddLink(m[3], COLOR3B::GREEN, [move_type = m.Int(2), to_boss = m.Int(4) == 1] {
    // The way to the boss exists only inside of WoLong. From elsewhere the first click just
    // enters, and another one in there walks to the boss.
    if (!to_boss || SceneApi::GetSceneType() != SceneType::WoLong) return CrossServer::SendEnter(move_type);
    Value boss = Cfg("WoLongShanZhuangCfg")["allBoss"][1];
    WalkToMonster(boss["freshPos"], boss["nBossId"]);
  });
}

// --- windows ---

namespace {

// The text may end in its colour: {viewLink;Bag#Storage;打开仓库#ff8a00}. Fields from `first` on select something in the window, which gets
// them as "select": {row}, or {layer, boss}.
void AddViewLink(const Mark& m, std::function<bool()> may_open, size_t first = 4) {
  Value selected = Value::NewTable();
  // The selection ends at the first missing field, so no field can be skipped: with `first` = 4,
  // the fields 2 and 5 after the text become {2, 5}.
  for (size_t field = first; m[field]; ++field) selected.Push(m[field]);
  std::string view = m[2].Str(), text = m[3].Str("unknown link view");
  // In "Go#ff8a00" the text ends at 2 and the colour starts at 3. Without a '#' both positions are
  // limited to the size, as substr throws beyond it. The colour is then empty and becomes green.
  size_t end = std::min(text.find('#'), text.size());
  Color3B color = m.ReadColor(std::string_view(text).substr(std::min(end + 1, text.size())), COLOR3B::GREEN);
  m.AddLink(text.substr(0, end), color, [=] {
    // Asked on each click, not while parsing, as the answer can change while the text is shown.
    // `may_open` tells the player the reason itself, if there is one to tell.
    if (may_open && !may_open()) return;
    // The window gets its selection only after it was opened. If it refuses to open, nothing is
    // sent to it.
    if (Feature::OpenViewByDef(view)) Feature::FlushViewByDef(view, 0, "select", selected);
  });
}

// Once the last box was opened, the window is empty: then a message says so.
bool HasGiftBox() {
  if (OSBox::GetOpenConsume()) return true;
  SysMsgApi::FloatingTopRightText(GameCondMgr::Instance->GetDoneTip("CondId100"));
  return false;
}

}  // namespace

void ParseViewLink(const Mark& m) {
  AddViewLink(m, m[2].View() == "OpenServer#GiftBox" ? HasGiftBox : nullptr);
}

void ParseViewLinkFilter(const Mark& m) {
  // Field 4 is the role that the link isn't meant for, such as the one who sent it: a click by
  // that player does nothing. The selection therefore starts at field 5.
  auto is_other = [role_id = m[4].Int()] { return GameVoApi::GetMainRoleVo()["role_id"].Int() != role_id; };
  AddViewLink(m, is_other, 5);
}

void ParseBossListViewHelp(const Mark& m) {
  const std::string view = m[2].Str();
  if (view != "Boss#BeautyBoss" && view != "Boss#VIPBoss") return AddViewLink(m, nullptr);
  auto may_enter = [view, layer = m.Int(4)] {
    const BossField* field = BossField::Find(view);
    // A view that BossField doesn't know has no condition and opens. The layer is field 4, which
    // is also the first field of the selection, so the check and the window speak of the same
    // layer.
    const bool may = !field || field->CanEnter(layer);
    if (!may) SysMsgApi::FloatingTopRightText(L("Boss.Tip105"));
    return may;
  };
  AddViewLink(m, may_enter);
}

void ParseOpenLink(const Mark& m) {
  int link_id = m.Int(2);
  Value text = m[3] ? m[3] : "unknown link type:" + std::to_string(link_id);
  m.AddLink(text, m.style.color, [link_id] { DoByLinkType(link_id); });
}

void ParseCrossTeam(const Mark& m) {
  m.AddLink(m[2], COLOR3B::GREEN, [] { Feature::OpenViewByDef("CrossMatch3V3#Team"); });
}
void ParseCross5V5Team(const Mark& m) {
  m.AddLink(m[2], COLOR3B::GREEN, [] { Feature::OpenViewByDef("Cross5V5#Team"); });
}

// The feature that shows the text handles the click.
void ParseCommonLink(const Mark& m) {
  // All fields go along, the name of the mark included, since the listeners have nothing else to
  // tell whose click it is.
  m.AddLink(m[2].Str(), COLOR3B::GREEN,
            [fields = m.GetFields()] { Object::Fire(OtherEventType::COMMON_LINK_CLICK, fields); });
}

// --- items ---

namespace {

// The text and its colour, by default the name of the item: in green, or in the item's own colour.
Node AddItemLink(const Mark& m, size_t mode, std::function<void()> click) {
  // The configuration is read only if the name or the colour of the item is needed. The two lines
  // below use `item` under just these conditions, so a change to one of them has to be made here,
  // too.
  ItemCfgPtr item = m[3].View().empty() || m[mode].View() == "1" ? ItemApi::GetItemConfig(m.Int(2)) : nullptr;
  Value text = m[3].View().empty() ? item->name : m[3];
  // `mode` is the number of a field: "1" in it asks for the item's own colour, otherwise the next
  // field may contain one. With mode 4 that is field 5.
  Color3B color = m[mode].View() == "1" ? UInt2C3b(item->color) : m.GetColor(mode + 1, COLOR3B::GREEN);
  return m.AddLink(text, color, std::move(click));
}

}  // namespace

void ParseCostLink(const Mark& m) {
  // Field 4 has two roles: if it is there, the click shows the item instead of the ways to get it,
  // and "1" also gives the link the item's colour.
  AddItemLink(m, 4, [item_id = m.Int(2), show_item = bool(m[4])] {
    show_item ? OpenItemTip(item_id) : TipApi::OpenWayTipById(item_id);
  });
}

void ParseBuyLink(const Mark& m) {
  // Field 4 is the currency here, so the mode moves on to field 5 and the colour to field 6.
  AddItemLink(m, 5, [item_id = m.Int(2), price_type = m.Int(4)] {
    TipApi::OpenQuickBuyItem({{"item", item_id}, {"currency", price_type}});
  });
}

// Links to the current ways to get the item, side by side.
void ParseWays(const Mark& m) {
  // The ways are looked up while the text is built. Each click keeps its own copy, so later
  // changes show only in a new text.
  for (const Value& way : GlobalFunc::GetItemWayByID(m.Int(2))) {
    m.AddLink(way["desc"], COLOR3B::GREEN, [way] { GlobalFunc::FollowWay(way); });
    m.AddText("  ");
  }
}

// --- players ---

void ParseRoleName(const Mark& m) {
  const Value name = m[3].Str();
  const Color3B color = m.GetColor(2, m.style.color);
  const int64_t role_id = m[5].Int();
  // Without an id the name alone decides. With one both have to match, so another player with the
  // same name still gets a link.
  bool is_self = name.View() == RoleApi::GetRoleName() && (!role_id || role_id == RoleApi::GetRoleID());
  if (is_self || !m.style.links) return m.AddText(name, color);

  const Value player{{"roleID", role_id},   {"roleName", name},         {"serverId", m[4].Int()},
                     {"sex", m[6].Int()},   {"job", m[7].Int()},        {"circle", m[8].Int()},
                     {"level", m[9].Int()}, {"guildName", m[10].Str()}, {"blueFlag", m[11].Int()}};
  // The link is created without a click, because the click needs the finished node to find its
  // position.
  Node link = m.AddLink(name, color, nullptr, false);
  m.OnClick(link, [link, player] {
    using namespace ROLE_ENUM_TYPE;
    // Calculated on the click, as the text may have been scrolled or moved since. The menu opens
    // at this corner of the name.
    Point corner = link.As()->convertToWorldSpace({0, 0});
    UiInstanceMgrApi::OpenCustomMenu3(
        Value::List({Equip, Change, Private, AddFriend, DelFriend, AddBlack, DelBlack, InviteTeam}), player,
        corner.x, corner.y);
  });
}

void ParseAddFriend(const Mark& m) {
  m.AddLink(m[2], COLOR3B::GREEN, [role_id = m[3].Int(), name = m[4].Str()] {
    using namespace FriendApi;
    AskAddOrDeleteSomeBody(FriendOperate::Add, FriendType::Friend, role_id, name, 1);
  });
}

// --- calls for help ---

void ParseTeleport(const Mark& m) {
  // Fields 3 to 6 are passed on as they are. Where the style has no links, the button is still
  // shown but can't be touched.
  m.AddButton(m[2], [call = Value::List({m[3], m[4], m[5], m[6]})] { Chat::ClickHelpTran(call); });
}

void ParseSkyDungeonHelp(const Mark& m) {
  m.AddLink(m[2], COLOR3B::GREEN, [role_id = m[3].Int()] {
    // IsEscorting shows the message itself, so a refused click needs no further answer.
    // ParseGuildHelp relies on this, too.
    if (!IsEscorting()) SkyDungeon::GoHelp(role_id);
  });
}

void ParseGuildHelp(const Mark& m) {
  m.AddLink(m[2], COLOR3B::GREEN, [id = m.Int(3)] {
    if (!IsEscorting()) Guild::SendExploreAssist(id);
  });
}

void ParseMoyuHelp(const Mark& m) {
  m.AddLink(m[2], COLOR3B::GREEN, [layer_a = m.Int(3), layer_b = m.Int(4), scene_id = m.Int(5)] {
    // Type and id of the scene both have to match. Only then is the boss within reach and the
    // click walks to it, otherwise it sends the request that names the layers and the scene.
    bool is_there = SceneApi::GetSceneType() == SceneType::MoyuPersonal && SceneApi::GetSceneId() == scene_id;
    if (!is_there) return MoYu::SendHelpOther(layer_a, layer_b, scene_id);
    Value boss = MoYu::GetBossByLayer(layer_a, layer_b);
    WalkToMonster(boss["nFreshPos"], boss["nBossId"]);
  });
}

void ParseGuildRemind(const Mark& m) {
  m.AddLink(m[2], COLOR3B::GREEN, [remind = m.Int(3)] { Guild::HandleRemind(remind); });
}

// --- also called by others ---

std::string GetOpenLinkCfg(int link_id) {
  switch (link_id) {
    case 62: return "Guild";
    case 270: return "Escort";
    default: return "";
  }
}

void DoByLinkType(int link_id) {
  std::string view = GetOpenLinkCfg(link_id);
  // An empty name stands for an id without a window: it is logged and nothing opens. A new id only
  // needs a case in GetOpenLinkCfg.
  view.empty() ? Log("请先配置", link_id) : void(Feature::OpenViewByDef(view));
}

// Ends in MoveToPos, unlike the click of ParsePointto, which uses FlyBySceneId.
void FlyToPos(int scene_id, int x, int y) { Guaji::MoveToPos(scene_id, x, y); }

}  // namespace RichTextUtil

PROVIDE(RichTextUtilApi::GetOpenLinkCfg, RichTextUtil::GetOpenLinkCfg);
