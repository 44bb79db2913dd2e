// The main role for the layers below the features, and its events for all. Features use RoleData.
#pragma once
#include "core/port.h"

struct BuffVo;

namespace OtherEventType {
inline const Event<> MAIN_ROLE_LEVEL_CHANGE{"OtherEventType.MAIN_ROLE_LEVEL_CHANGE"};
}  // namespace OtherEventType

namespace RoleApi {

// An attribute has changed. Each key of OBJ_ATTR has its own event as well, which comes after this one; see OnRoleAttr of
// Feature.
using AttrChange = Event<void(int key, const Value& value, const Value& old_value)>;
inline const AttrChange ROLE_ATTR_CHANGE{"RoleData.ROLE_ATTR_CHANGE"};
inline AttrChange AttrEvent(int key) { return ("RoleData.ATTR_" + std::to_string(key)).c_str(); }
// Keys for changes of the role's names.
enum NameKey { NAME = -3, GUILD_NAME = -2, NAME_COLOR = -1 };

inline Port<int64_t(int key)> GetAttr{"RoleData.GetAttr"};
inline Port<int64_t()> GetRoleID{"RoleData.GetRoleID"};
inline Port<std::string()> GetRoleName{"RoleData.GetRoleName"};
inline Port<std::string()> GetGuildName{"RoleData.GetGuildName"};  // "": none
inline Port<int()> GetRoleLevel{"RoleData.GetRoleLevel"};
inline Port<int()> GetRoleCircle{"RoleData.GetRoleCircle"};
inline Port<int()> GetRoleJob{"RoleData.GetRoleJob"};
inline Port<int()> GetRoleBaseProf{"RoleData.GetRoleBaseProf"};  // 1 to 3
inline Port<int()> GetRoleSex{"RoleData.GetRoleSex"};
inline Port<int()> GetVipLevel{"RoleData.GetVipLevel"};
inline Port<int64_t()> GetAllDiamond{"RoleData.GetAllDiamond"};
inline Port<int64_t(int award_type, bool bound_only)> GetManMoneyByAwardType{
    "RoleData.GetManMoneyByAwardType"};
inline Port<bool(int attr_type)> IsFloatAttr{"RoleData.IsFloatAttr"};

// Lists of attributes as players read them: a row {type, type_str, value_str} for each, type_r too where it
// stands for a range, type_color and value_color where it has its own. `no_plus`: values without a "+".
inline Port<Value(const Value& attrs, bool no_plus)> FormatRoleAttrStr{"RoleData.FormatRoleAttrStr"};
// For that profession; 0: for the role's own.
inline Port<Value(const Value& attrs, int job)> FormatAttrOfJob{"RoleData.FormatAttrOfJob"};

// The effects of a buff, a line each.
inline Port<std::string(const BuffVo& buff)> GetBuffDesc{"BuffTipView.GetBuffDesc"};

}  // namespace RoleApi

namespace RoleRenameApi {
inline Port<void(const std::string& item_series)> Open{"RoleRename.Open"};  // with the item that pays for it
}

// Lists of attributes: {type, value}, and `job` where it is for one profession only.
namespace CommonDataManagerApi {
inline Port<Value(const Value& a, const Value& b, int job)> AddAttr{"CommonDataManager.AddAttr"};
inline Port<Value(const Value& attrs, double factor)> MulAtt{"CommonDataManager.MulAtt"};  // rounded down
inline Port<int64_t(const Value& attrs, int job)> GetAttrSetScore{"CommonDataManager.GetAttrSetScore"};
inline Port<std::string()> GetGameName{"CommonDataManager.GetGameName"};
}  // namespace CommonDataManagerApi
