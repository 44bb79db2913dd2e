// Another player in lists, menus and requests, whichever message the data is from. Features derive from it to add more. Lists hold
// PersonPtr, see person_row.h.
#pragma once
#include <memory>
#include <string>

#include "core/value.h"
#include "net/obj_attr.h"

class Panel;
struct MemberBrief;  // see net/common_reader.h

struct PersonVo {
  PersonVo() = default;
  // From a table. The names of the fields may differ: {roleID, roleName, job} or {role_id, name, prof}.
  explicit PersonVo(const Value& record);
  explicit PersonVo(const MemberBrief& brief);
  virtual ~PersonVo() = default;
  template <class Vo>
  static PersonVo Of(const Vo& role);  // from a RoleVo in the scene, or in the window "Browse"

  int64_t role_id = 0;  // 0: only the name is known
  std::string name, guild_name;
  int prof = 0, sex = 0, level = 0, circle = 0;  // prof 0: not known
  int server_id = 0;                             // 0: the player's own
  bool is_online = true;
  int64_t login_time = 0;  // last login; 0: not known
  int position = 0;        // in the player's guild

  bool IsMe() const;
  int BaseProf() const { return prof % 10; }  // without the rank
  std::string LevelText() const;              // 3转100级, without parts that are 0
  std::string ProfText() const;
  std::string GuildText() const;  // or a text for "none"

  // Fills these nodes, as far as the layout has them: labName, labLv, labJob, labGuild, imgHead.
  void Show(const Panel& panel) const;
};
using PersonPtr = std::shared_ptr<PersonVo>;

template <class Vo>
PersonVo PersonVo::Of(const Vo& role) {
  using enum OBJ_ATTR::Key;
  auto get = [&role](int key) { return role.template GetAttr<int>(key); };
  PersonVo who;
  who.role_id = role.GetAttr(ENTITY_ID);
  who.name = role.name;
  who.guild_name = role.guild_name;
  who.prof = get(ACTOR_PROF);
  who.sex = get(ACTOR_SEX);
  who.level = get(CREATURE_LEVEL);
  who.circle = get(ACTOR_CIRCLE);
  return who;
}
