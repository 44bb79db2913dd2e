// What buffs do, in words. Their types are those of attributes.
#include "feature.h"
#include "game/role/api.h"
#include "game/role/attrs.h"

static std::string GetBuffDesc(const BuffVo& buff) {
  constexpr int kBurn = 87;
  Value attrs = Value::NewTable();
  std::string text;
  if (buff.buff_type == kBurn)
    text = L("Role.BurnBuff", {std::max(buff.buff_value / 100, 0.)});
  else if (Cfg("GameAttribute")[buff.buff_type])
    attrs.Push({{"type", buff.buff_type}, {"value", buff.buff_value}});
  for (const BuffAttr& attr : buff.buff_attr_list)
    attrs.Push({{"type", int(attr.type)}, {"value", attr.value}});
  for (const Value& row : AttrText::FormatRoleAttrStr(attrs, {}))
    text += (text.empty() ? "" : "\n") + row["type_str"].Str() + " " + row["value_str"].Str();
  return text;
}
PROVIDE(RoleApi::GetBuffDesc, GetBuffDesc);
