/*
 * Keeps the client's picture of the guild. Messages from the server replace the lists, each
 * replacement fires an event, and the pages that listen read the lists again. What the player
 * chooses in a menu or alert goes to the server as a command and changes nothing here until the
 * answer comes. Leaving a guild clears what belonged to it, while the list of all guilds stays.
 */
#include "game/guild/guild_cc.h"

#include "game/bag/bag_data.h"
#include "game/guide/api.h"
#include "game/role/api.h"
#include "ui/people/person_menu.h"
#include "ui/rich_text/rich_text_util.h"

void GuildCC::Init() {
  // Must exist before the first application or change of the social mask is handled, since both
  // handlers use it unchecked.
  applies_ = New<Requests>(Requests::Config{
      .tip = MAINUI_TIP_TYPE::GUILD_APPLY,
      .view = "Guild#Total#Apply",
      .send = [](const PersonVo& who, bool yes) { SendProto(GuildCmd::kAnswer, who.role_id, yes); },
      .changed =
          [this] {
            // The event redraws the page of applications; the reminder of the same name,
            // registered in GuildCtrl, is checked again.
            Fire(EventApply);
            DoRemindDelayTime("GuildApply");
          }});
  BaseProtocol::Init();
  OnRoleAttr({OBJ_ATTR::ACTOR_GUILD_ID}, ON(OnJoinOrLeave));
  OnRoleAttr({OBJ_ATTR::ACTOR_SOCIAL_MASK}, [this] {
    if (!IsLeader()) applies_->Clear();  // only the leader answers requests
  });
  // The name is an attribute of the role and no part of the member list, so a change of it has to
  // fire the event itself.
  Bind(RoleApi::AttrEvent(RoleApi::GUILD_NAME), [this] { Fire(GuildInfoChange); });
}

void GuildCC::RegisterAllProtocols() {
  RegisterProtocol([this](const SCGuildList& news) {
    guilds_ = news.guilds;
    Fire(EventList);
  });
  RegisterProtocol(ON(OnMembers));
  RegisterProtocol([this](const SCGuildApply& who) { applies_->Add(std::make_shared<PersonVo>(who)); });
  RegisterProtocol([this](const SCGuildStore& news) {
    store_ = news.items;
    Fire(EventStore);
  });
}

// --- members ---

void GuildCC::OnMembers(const SCGuildMembers& news) {
  // The message holds the whole list, so everyone is built anew. A PersonPtr kept from before goes
  // on showing the old state.
  members_.clear();
  for (const GuildMember& member : news.members) {
    auto who = std::make_shared<PersonVo>(member);
    who->position = member.position;
    who->login_time = member.login_time;
    members_.push_back(who);
  }
  Fire(GuildInfoChange);
}

void GuildCC::OnJoinOrLeave() {
  // On joining nothing is cleared; the member and store messages overwrite the lists.
  if (!HaveGuild()) {
    members_.clear();
    store_.clear();
    chat_.Clear();
  }
  Fire(Guild::HaveGuildStateChange);
}

bool GuildCC::IsMember(int64_t role_id) const {
  return std::ranges::count(members_, role_id, &PersonVo::role_id) > 0;
}

std::string GuildCC::GetGuildPosition(int position) { return Language("Guild")["Position"][position].Str(); }

// --- the menu of a member ---

std::vector<int> GuildCC::GetMenu(const PersonVo& who) {
  using namespace ROLE_ENUM_TYPE;
  // The leader's entries replace the usual ones. For others, only the row of the leader gets one
  // more entry, to impeach him.
  if (IsLeader()) return {Equip, SetViceLeader, SetElders, SetElite, SetNormal, AbdicationGuild, KickGuild};
  std::vector<int> menu{Equip, Private, AddFriend, InviteTeam};
  if (who.position == int(SOCIAL_MASK_DEF::GUILD_LEADER)) menu.push_back(ImpeachGuild);
  return menu;
}

void GuildCC::AskExpel(const PersonVo& who) {
  // The id is copied, because the list may be rebuilt before the player answers and who is only a
  // reference.
  ShowCommon(expel_alert_, L("Guild.ExpelMemberAlert", {RichTextUtil::WithoutMarks(who.name)}),
             [this, role_id = who.role_id] { SendExpel(role_id); });
}

void GuildCC::Abdicate(const PersonVo& who) {
  // Leadership goes only to someone online. The command is the one for any position; the server
  // makes the old leader a common member.
  if (!who.is_online) return FloatingTopRightText(L("Guild.AbdicateRequire"));
  ShowCommon(abdicate_alert_, L("Guild.AskAbdicate", {RichTextUtil::WithoutMarks(who.name)}),
             [this, role_id = who.role_id] { SendPosition(role_id, SOCIAL_MASK_DEF::GUILD_LEADER); });
}

bool GuildCC::Impeach(const PersonVo& leader) {
  constexpr int64_t kDay = 86400;
  const Value rules = Cfg("GuildConfig")["global"];
  // The rule is in seconds and is compared in whole days, rounded down. With needLeftTime 259200
  // the need is 3 days; a leader away for 250000 seconds counts as 2 days away and is still
  // protected.
  const int64_t days = rules["needLeftTime"].Int() / kDay, cost = rules["ImpeachNeedZx"].Int(),
                away = (int64_t(GetServerTime()) - leader.login_time) / kDay;
  // The comma shows the text first and then makes the result false.
  if (leader.is_online || away < days) return FloatingTopRightText(L("Guild.ImpeachNeedTime", {days})), false;
  // Only tells the player early; nothing is paid here, the server takes the price with the
  // command.
  if (RoleData::Instance->GetAllDiamond() < cost)
    return FloatingTopRightText(L("Guild.ImpeachCost", {cost})), false;
  ShowCommon(impeach_alert_, L("Guild.AskImpeach", {cost}), [this] { SendImpeach(); });
  // True means that the question is shown, not that the leader has been replaced.
  return true;
}

// Builds the entry for one position. Someone who has it already causes no command.
static MenuEntry Appoint(int entry, SOCIAL_MASK_DEF position) {
  return {entry, [position](const PersonVo& who) {
            if (who.position != int(position)) GuildCC::Instance->SendPosition(who.role_id, position);
          }};
}
// What the guild's entries of GetMenu do. The functions look up Instance when they are called, as
// GuildCC does not exist yet when this table is built.
static const MenuEntry guild_entries[]{
    {ROLE_ENUM_TYPE::KickGuild, [](const PersonVo& who) { GuildCC::Instance->AskExpel(who); }},
    Appoint(ROLE_ENUM_TYPE::SetViceLeader, SOCIAL_MASK_DEF::GUILD_VICE_LEADER),
    Appoint(ROLE_ENUM_TYPE::SetElders, SOCIAL_MASK_DEF::GUILD_ELDERS),
    Appoint(ROLE_ENUM_TYPE::SetElite, SOCIAL_MASK_DEF::GUILD_ELITE),
    Appoint(ROLE_ENUM_TYPE::SetNormal, SOCIAL_MASK_DEF::GUILD_COMMON),
    {ROLE_ENUM_TYPE::AbdicationGuild, [](const PersonVo& who) { GuildCC::Instance->Abdicate(who); }},
    {ROLE_ENUM_TYPE::ImpeachGuild, [](const PersonVo& who) { return GuildCC::Instance->Impeach(who); }}};

// --- chat and store ---

void GuildCC::AddChatMsg(const ChatMsgPtr& msg) {
  chat_.Add(msg);
  Fire(EventGuildChat);
}

std::vector<ItemPtr> GuildCC::GetStoreList(int kind) const {
  std::vector<ItemPtr> list = store_;
  // With kind 0 the condition is false for every item, so all stay. The list is a copy, and
  // filtering it leaves store_ whole.
  std::erase_if(
      list, [kind](const ItemPtr& item) { return kind && BagData::GetItemBagType(item->item_id) != kind; });
  return list;
}

void GuildCC::AskDestroy(const ItemPtr& item) {
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
  // Keeps the series rather than the item, which is enough for the server to find it in the store
  // when the answer comes.
  ShowCommon(
      destroy_alert_, L("Guild.DestroyItemAlert", {cfg->color, ItemData::GetItemShowName(item, cfg)}),
      [this, series = item->series] { SendDelStorage(series); }, Alert::DestroyDrop);
}

void GuildCC::CheckNeedShowGuide() {
  constexpr int kToGuild = 2;
  if (!HaveGuild()) Guide::Start(kToGuild);
}

PROVIDE(Guild::HaveGuild, GuildCC::HaveGuild);
PROVIDE(Guild::CheckNeedShowGuide, GuildCC::CheckNeedShowGuide);
PROVIDE(Guild::HandleRemind, GuildCC::HandleRemind);
PROVIDE(Guild::IsMember, GuildCC::IsMember);
PROVIDE(Guild::GetGuildPosition, GuildCC::GetGuildPosition);
PROVIDE(Guild::AddChatMsg, GuildCC::AddChatMsg);
