#include "game/zhenfa/zhenfa_cc.h"

#include "core/config_manager.h"
#include "game/popup/api.h"
#include "game/recycle/api.h"
#include "game/role/api.h"
#include "game/zhenfa/api.h"

void ZhenFaCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Zodiac;
  RegisterProtocol(11, ON(OnInfo));
  RegisterProtocol(12, ON(OnResult));
  RegisterProtocol(13, [this](MsgReader&) { PlayEffectOnceNew(18); });
  RegisterProtocol(14,
                   [](MsgReader& in) { PopupApi::DelayShowSpecial("ZhenFa" + std::to_string(in.UChar())); });
  RegisterProtocol(15, [this](MsgReader& in) {
    appear = in.UChar();
    for (int formation = 1; formation <= kFormations; ++formation) lines_[formation]->OnChange();
  });
}

void ZhenFaCC::Init() {
  BaseProtocol::Init();
  for (int f = 1; f <= kFormations; ++f) {
    const std::string name = GetName(f);
    lines_[f] = New<EquipLine>(
        EquipLine::Config{.kinds = ItemKinds::GetIsZhenFa,
                          .has = [f](const ItemCfg& cfg) { return std::max(cfg.stype, 1) == f; },
                          .worn = [this, f](int pos) { return GetVo(f, pos); },
                          .level = [](const ItemPtr& item) { return int(item->fuseLv); },
                          .attrs =
                              [f](const ItemPtr& item) {
                                const int pos = ItemData::GetItemConfig(item->item_id)->suitId;
                                return GetAttrCfg(f, pos, std::max(int(item->fuseLv), 1));
                              },
                          .rank = [](const ItemPtr& item) { return int64_t(item->fuseLv); },
                          .wear = [this, f](int pos, const Series& item) { SendDress(f, pos, item); },
                          .name = [](int pos) { return Language("ZhenFa")["Name"][pos].Str(); },
                          .suits = {GetSuit(f)},
                          .page = "ZhenFa#Common#" + name,
                          .choose = "ZhenFaChoose",
                          .suit = "ZhenFaSkill",
                          .resolve = "ZhenFaResolve",
                          .gains = [](const ItemCfg& cfg) { return RecycleApi::GetAwards(cfg.id); },
                          .remind = "ZF" + name + "Dress"});
    ups_[f] = New<UpgradeLine>(UpgradeLine::Config{
        .count = EquipCount,
        .next = [this, f](int pos) { return GetUpgrades(f, pos); },
        .send = [this, f](const Upgrade& up, bool) { SendCompound(f, up.slot, up.level); },
        .name = [](int pos) { return Language("ZhenFa")["Name"][pos].Str(); },
        .views = {"ZhenFa#Mix#" + name},
        .remind = "ZF" + name + "Mix"});
  }
}

// --- what the server says ---

void ZhenFaCC::OnInfo(MsgReader& in) {
  appear = in.UChar();
  for (int count = in.UChar(); count > 0; --count) {
    const int formation = in.UChar(), places = in.UChar();
    for (int pos = 1; pos <= places; ++pos) {
      const int level = in.UChar();
      if (formation >= 1 && formation <= kFormations) levels_[formation].Set(pos, level);
    }
    if (formation >= 1 && formation <= kFormations) OnChange(formation);
  }
}

// The formation whose skill has just become active is the one that the role shows.
void ZhenFaCC::OnResult(MsgReader& in) {
  const int formation = in.UChar(), pos = in.UChar(), level = in.UChar();
  if (formation < 1 || formation > kFormations) return;
  levels_[formation].Set(pos, level);
  if (level && level == GetCfg(formation)["skillStart"].Int() && GetSuitStage(formation) >= level)
    SendAppear(formation);
  OnChange(formation);
}

void ZhenFaCC::OnChange(int formation) {
  lines_[formation]->OnChange();
  ups_[formation]->OnChange();
}

// --- the formations ---

Value ZhenFaCC::GetCfg(int formation) {
  return ConfigManager::Instance->GetServerConfig("SubSystem/ZhenFa/AllZhenFa/ZhenFa" +
                                                  std::to_string(formation))[1];
}

std::string ZhenFaCC::GetSkillIcon(int formation) {
  return ResPath::GetCommon2("zf_skill_" + std::to_string(formation));
}

ItemPtr ZhenFaCC::MakePiece(int formation, int pos, int level) {
  if (!level) return nullptr;
  auto item =
      ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(GetCfg(formation)["firstEquip"][pos].Int())));
  item->fuseLv = level;
  return item;
}

// Another first piece, which may be melted, and then the next level of what stands in the place.
std::vector<Upgrade> ZhenFaCC::GetUpgrades(int formation, int pos) const {
  const int now = GetLevel(formation, pos);
  std::vector<Upgrade> list;
  auto add = [&](int from) {
    const Value next = GetUpCfg(formation, pos, from + 1);
    const int to = next ? from + 1 : from;
    Upgrade up{.slot = pos, .level = to, .name = GetShowName(formation, pos, to)};
    up.from = MakePiece(formation, pos, from);
    up.to = MakePiece(formation, pos, to);
    up.attrs = GetAttrCfg(formation, pos, std::max(from, 1));
    up.next_attrs = next["attr"];
    up.price = next["consume"];
    if (const Value way = Cfg("ZhenFaCfg")["mixLink"][formation]) up.ways = {int(way.Int())};
    list.push_back(std::move(up));
  };
  if (now && GetUpCfg(formation, pos, now + 1)) add(0);
  add(now);
  return list;
}

Suit ZhenFaCC::GetSuit(int f) const {
  Suit suit{.rows = [f] { return GetCfg(f)["SuitProp"]; },
            .slots = {1, 2, 3, 4, 5, 6},
            .level = [this, f](int pos) { return GetLevel(f, pos); },
            .name = [f](int pos, int stage) { return GetShowName(f, pos, stage); },
            .title =
                [f](int stage) {
                  return L("ZhenFa.Tip5", {stage, GetCfg(f)["name"]});
                }};
  suit.attrs = [](const Value& row) { return GetShowAttr(row["props"], false); };
  suit.skill = [f](const Value& row, int stage) {
    const Value attrs = GetShowAttr(row["props"], true);
    const int start = int(GetCfg(f)["skillStart"].Int(1));
    if (stage < start || attrs.Empty()) return SuitRow::Skill();
    std::string text;
    for (const Value& line : RoleApi::FormatRoleAttrStr(attrs, false))
      text += (text.empty() ? "" : "\n") + line["type_str"].Str() + "：" + line["value_str"].Str();
    return SuitRow::Skill{GetCfg(f)["name"].Str(), text, GetSkillIcon(f), stage - start + 1};
  };
  return suit;
}

// Some of a row's attributes are the skill's.
Value ZhenFaCC::GetShowAttr(const Value& props, bool of_skill) {
  Value list = Value::NewTable();
  for (const Value& attr : props)
    if ((attr["sProp"].Int() == 1) == of_skill) list.Push(attr);
  return list;
}

static int GetSlotByType(const ItemCfgPtr& cfg) { return std::max(cfg->stype, 1); }
PROVIDE(ZhenFa::GetSlotByType, GetSlotByType);
PROVIDE(ZhenFa::GetShowName, ZhenFaCC::GetShowName);
PROVIDE(ZhenFa::GetSuitStage, ZhenFaCC::GetSuitStage);
PROVIDE(ZhenFa::GetAppear, ZhenFaCC::GetAppear);
