/*
 * Builds one description of a player from two sources, a table with varying field names or a
 * member record, and turns it into the texts and the head of a panel. The constructors normalise
 * the data into the same fields, the text methods derive display strings from them, and Show
 * writes those to the nodes that the layout has.
 */
#include "ui/people/person.h"

#include "core/global_func.h"
#include "core/language.h"
#include "game/role/api.h"
#include "net/common_reader.h"
#include "ui/media/avatar_manager.h"
#include "ui/panel.h"

PersonVo::PersonVo(const Value& record) {
  // The first spelling wins if the record has both, so with job and prof present, prof takes the
  // value of job.
  auto either = [&](const char* one, const char* other) { return record[one] ? record[one] : record[other]; };
  role_id = either("roleID", "role_id").Int();
  name = (record["roleName"] ? record["roleName"] : either("name", "role_name")).Str();
  prof = int(either("job", "prof").Int());
  guild_name = either("guildName", "guild_name").Str();
  server_id = int(either("serverId", "server_id").Int());
  sex = int(record["sex"].Int());
  level = int(record["level"].Int());
  circle = int(record["circle"].Int());
  is_online = record["is_online"].Int(1) == 1;
  position = int(record["position"].Int());
  login_time = record["login_time"].Int();
}

// Fields that the brief doesn't fill, such as server_id, keep their defaults from the class.
PersonVo::PersonVo(const MemberBrief& brief) {
  role_id = brief.role_id;
  name = brief.name;
  level = brief.level;
  prof = brief.prof;
  sex = brief.sex;
  guild_name = brief.guild_name;
  is_online = brief.is_online == 1;
  circle = int(brief.circle);
}

bool PersonVo::IsMe() const {
  // The name decides only while role_id is 0.
  return role_id ? role_id == RoleApi::GetRoleID() : name == RoleApi::GetRoleName();
}

std::string PersonVo::LevelText() const { return GlobalFunc::GetCircleLvStr(circle, level); }

std::string PersonVo::ProfText() const {
  // The table is looked up by the last digit of prof, at least 1: prof 23 gives 3, while 0 and 20
  // both give 1.
  return Language("Common")["ProfName"][std::max(BaseProf(), 1)].Str();
}
std::string PersonVo::GuildText() const { return guild_name.empty() ? L("Common.No") : guild_name; }

void PersonVo::Show(const Panel& panel) const {
  auto write = [&](const char* node, const std::string& text) {
    if (panel.Has(node)) panel.N(node).SetText(text);
  };
  write("labName", name);
  write("labLv", LevelText());
  write("labJob", ProfText());
  write("labGuild", GuildText());
  if (!panel.Has("imgHead")) return;
  const Node head = panel.N("imgHead");
  // The node may have shown another player before, so an unknown prof hides it and also cancels
  // its avatar update.
  head.SetVisible(prof > 0);
  if (prof > 0)
    AvatarManager::Instance->UpdateAvatarImg(head, role_id, prof, false, !is_online, sex);
  else
    AvatarManager::Instance->CancelUpdateAvatar(head);
}
