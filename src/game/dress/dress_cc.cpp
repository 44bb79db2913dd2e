#include "game/dress/dress_cc.h"

#include "core/growth.h"
#include "game/bag/api.h"
#include "game/dress/api.h"
#include "game/role/api.h"
#include "game/zhenfa/api.h"
#include "net/role_body.h"
#include "ui/equip/equip_line.h"

namespace {

struct Kind {
  const char *view, *remind;
  int attr;  // role attribute for its model; 0: none
};
constexpr Kind kKinds[] = {{},
                           {"Dress#Weapon", "DressWeapon", OBJ_ATTR::ACTOR_WEAPON_APPEARANCE},
                           {"Dress#Fashion", "DressFashion", OBJ_ATTR::ENTITY_MODEL_ID},
                           {"Dress#Wing", "DressWing"},
                           {"Dress#Ext#Hoop", "DressHoop"}};

bool IsType(int type) { return type >= DressCC::Weapon && type <= DressCC::Hoop; }

bool IsListed(const Value& look) {
  const OtherData& days = *OtherData::Instance;
  return look["openDay"].Int() <= days.GetOpenServerDays() &&
         look["combineCount"].Int() <= days.GetCombindCount() &&
         (!look["sex"] || look["sex"].Int() == RoleApi::GetRoleSex()) &&
         (!look["spidlist"] || IsInTable(SPID, look["spidlist"]));
}

// A look has the lowest level of its parts.
int GetWhole(int type, int id, const List<int>& parts) {
  for (const Value& look : Cfg("FashionCfg")["fashionList"][type]) {
    if (look["nId"].Int() != id) continue;
    int level = parts[1];
    for (int part = 2; part <= int(look["parts"].Count()); ++part) level = std::min(level, parts[part]);
    return level;
  }
  return 0;
}

// The upgrade from `level` to the next one.
Upgrade OfGrown(const Value& row, int level) {
  const Value now = GrownLevel(row, level), next = GrownLevel(row, level + 1);
  return {.level = level + 1,
          .attrs = now ? now["props"] : CommonDataManagerApi::MulAtt(next["props"], 0),
          .next_attrs = next["props"],
          .price = next["consume"]};
}

}  // namespace

void DressCC::RegisterAllProtocols() {
  RegisterProtocol(DressCmd::kWorn, [](Unread) {});
  RegisterProtocol(DressCmd::kRaised, [this](int type, int id, int level, int64_t left) {
    if (!IsType(type)) return;
    Look& look = dressList_[type][id];
    look.level = level;
    look.ends = left > 0 ? Status::NowTime + double(left) : 0;
    OnChange(type);
  });
  RegisterProtocol(DressCmd::kPartRaised, [this](int type, int id, int part, int level) {
    if (!IsType(type) || part < 1) return;
    Look& look = dressList_[type][id];
    look.parts.Set(part, level);
    look.level = GetWhole(type, id, look.parts);
    OnChange(type);
  });
  RegisterProtocol(DressCmd::kLooks, ON(OnList));
  RegisterProtocol(DressCmd::kShown, [this](const DressCmd::Shown& shown) {
    for (int type = Weapon; type <= Hoop; ++type) showing_.Set(type, int(shown.of_kind[type - Weapon]));
    FlushOpenByDef("Dress#Setting");
  });
}

void DressCC::Init() {
  BaseProtocol::Init();
  for (int type = Weapon; type <= Hoop; ++type)
    ups_[type] = New<UpgradeLine>(UpgradeLine::Config{
        .count = int(Cfg("FashionCfg")["fashionList"][type].Count()),
        .next =
            [this, type](int place) {
              return IsListed(GetDressCfg(type, place)) ? GetUpgrades(type, place) : std::vector<Upgrade>();
            },
        .send =
            [this, type](const Upgrade& up, bool) {
              const int id = int(GetDressCfg(type, up.slot)["nId"].Int());
              up.row ? SendPartUp(type, id, up.row) : SendLevelup(type, id);
            },
        .views = {kKinds[type].view},
        .remind = kKinds[type].remind,
        .raises = true});
  // Parts of looks are announced like new equipment if the player needs them.
  BagApi::RegistCheckNewEquipFunc(Tie([this](const ItemPtr&, const ItemCfgPtr& cfg) {
    if (!ItemKinds::GetIsDressPart(cfg->type)) return false;
    const auto [place, part] = FindByItem(cfg->stype, cfg->id);
    if (!part || !IsListed(GetDressCfg(cfg->stype, place))) return false;
    const Value price = GetUpgrades(cfg->stype, place)[size_t(part) - 1].price[1];
    const int64_t have = std::max<int64_t>(BagApi::GetItemNumInBagById(cfg->id), 1);  // new: not counted yet
    return price && have >= price["count"].Int();
  }));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    for (int type = Weapon; type <= Hoop; ++type) SendQuery(type);
  });
}

// --- messages from the server ---

void DressCC::OnList(int type, const List<DressCmd::Look>& looks) {
  if (!IsType(type)) return;
  dressList_[type].clear();
  for (const DressCmd::Look& look : looks)
    dressList_[type][look.id] = {look.level, look.left > 0 ? Status::NowTime + double(look.left) : 0,
                                 look.parts};
  OnChange(type);
}

void DressCC::OnChange(int type) {
  ups_[type]->OnChange();
  FlushOpenByDef("Dress#Setting");
  // The server doesn't tell when the time of a look is over.
  CancelQuest(expiry_[type]);
  double next = 0;
  for (const auto& [id, look] : dressList_[type])
    if (look.ends > 0 && (!next || look.ends < next)) next = look.ends;
  constexpr double kLater = 1;  // by the server's clock it has ended, too
  if (next)
    expiry_[type] =
        AddDelayTimer([this, type] { SendQuery(type); }, std::max(next - Status::NowTime, 0.) + kLater);
}

// --- looks ---

std::vector<int> DressCC::GetPlaces(int type) const {
  std::vector<int> places;
  for (int place = 1; place <= ups_[type]->GetConfig().count; ++place)
    if (IsListed(GetDressCfg(type, place))) places.push_back(place);
  return places;
}

int DressCC::GetLevel(int type, int id) const {
  const auto found = dressList_[type].find(id);
  return found == dressList_[type].end() ? 0 : found->second.level;
}

int DressCC::GetPartLevel(int type, int id, int part) const {
  const auto found = dressList_[type].find(id);
  return found == dressList_[type].end() ? 0 : found->second.parts[part];
}

DressCC::Found DressCC::FindByItem(int type, int item_id) {
  int place = 0;
  for (const Value& look : Cfg("FashionCfg")["fashionList"][type]) {
    ++place;
    if (look["showItem"].Int() == item_id) return {place};
    int part = 0;
    for (const Value& row : look["parts"])
      if (++part; row["consume"][1]["id"].Int() == item_id) return {place, part};
  }
  return {};
}

int DressCC::GetDressRemindTime(int type, int id) const {
  const auto found = dressList_[type].find(id);
  if (found == dressList_[type].end() || !found->second.ends) return 0;
  return std::max(int(std::ceil(found->second.ends - Status::NowTime)), 0);
}

Value DressCC::GetTotalAttrByType(int type) const {
  Value sum;
  auto add = [&sum](const Value& row, int level) {
    if (const Value gives = GrownLevel(row, level)["props"])
      sum = sum ? CommonDataManagerApi::AddAttr(sum, gives, 0) : gives;
  };
  for (const Value& look : Cfg("FashionCfg")["fashionList"][type]) {
    const int id = int(look["nId"].Int());
    add(look, GetLevel(type, id));
    int part = 0;
    for (const Value& row : look["parts"]) add(row, GetPartLevel(type, id, ++part));
  }
  return sum ? sum : CommonDataManagerApi::MulAtt(GetDressCfg(type, 1)["props"], 0);
}

// Weapons and clothes have a model for each class and sex.
int DressCC::GetDressModle(int type, const Value& look) {
  const int model = int(look["nModleId"].Int());
  return kKinds[type].attr ? model + int(RoleApi::GetAttr(kKinds[type].attr)) % kClassLooks : model;
}

std::vector<Upgrade> DressCC::GetUpgrades(int type, int place) const {
  const Value look = GetDressCfg(type, place);
  const int id = int(look["nId"].Int());
  std::vector<Upgrade> list;
  if (const Value parts = look["parts"]) {
    for (int part = 1; part <= int(parts.Count()); ++part) {
      const int level = GetPartLevel(type, id, part);
      list.push_back(OfGrown(parts[part], level));
      list.back().row = part;
      list.back().name = ItemData::GetItemConfig(int(parts[part]["consume"][1]["id"].Int()))->name;
      if (!list.back().IsTop() && !list.back().CanDo())
        list.back().lack = L(level ? "Dress.CanNotRaise" : "Dress.CanNotActivate", {list.back().name});
    }
  } else {
    Upgrade& up = list.emplace_back(OfGrown(look, GetLevel(type, id)));
    up.name = ItemData::GetItemConfig(int(look["showItem"].Int()))->name;
    if (up.level == 1 && !up.price) up.lack = look["way"].Str();
  }
  for (Upgrade& up : list) up.slot = place;
  return list;
}

// --- shown looks ---

Value DressCC::GetSettingCfg(int type) const {
  Value list = Value::NewTable();
  auto add = [&](const Value& id, const ItemPtr& item) {
    list.Push({{"id", id}, {"type", type}, {"item", item}});
  };
  if (IsType(type))
    for (int place : GetPlaces(type))
      if (const Value look = GetDressCfg(type, place); GetLevel(type, int(look["nId"].Int())))
        add(look["nId"], ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(look["showItem"].Int()))));
  for (const Value& entry : Cfg("CLIENT_DRESS_CFG")["dressSetting"][type]["items"]) {
    const EquipLine* line = EquipLine::Find(entry["line"].Str());
    const ItemPtr worn = line ? line->GetWorn(int(entry["slot"].Int())) : nullptr;
    const bool is_whole =
        type != ZhenFa || ::ZhenFa::GetSuitStage(int(entry["id"].Int())) >= entry["min"].Int();
    if (worn && is_whole && (!entry["slain"] || worn->killDragon)) add(entry["id"], worn);
  }
  return list;
}

int DressCC::GetShowing(int type) const { return type == ZhenFa ? ::ZhenFa::GetAppear() : showing_[type]; }

void DressCC::Show(int type, int id) {
  showing_.Set(type, id);
  SendProto(DressCmd::kShow, type, id);
}

void DressCC::SetSetting(int type, int id) {
  const int wanted = GetShowing(type) == id ? 0 : id;
  if (type == ZhenFa) return ::ZhenFa::SendAppear(wanted);
  Show(type, wanted);
  if (type != Weapon && type != Fashion) return;
  const int other = type == Weapon ? Fashion : Weapon;
  if ((wanted == QiTianId) != (showing_[other] == QiTianId)) Show(other, wanted == QiTianId ? QiTianId : 0);
}

PROVIDE(Dress::GetShowing, DressCC::GetShowing);
PROVIDE(Dress::SetSetting, DressCC::SetSetting);
