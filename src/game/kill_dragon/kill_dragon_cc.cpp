#include "game/kill_dragon/kill_dragon_cc.h"

#include "core/growth.h"
#include "game/equip/api.h"
#include "game/kill_dragon/api.h"
#include "ui/equip/mix_page.h"

static Value GetCfg() { return Cfg("KillDragonCfg"); }

void KillDragonCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Rune;
  RegisterProtocol(4, [this](MsgReader& in) {
    const int slot = in.UChar();
    Set(slot, in.UChar());
    PlayEffectOnceNew(175);
    ups->OnChange();
  });
  RegisterProtocol(5, [this](MsgReader& in) {
    const int count = in.UChar();
    for (int slot = 0; slot < count; ++slot) Set(slot, in.UChar());
    ups->OnChange();
  });
}

void KillDragonCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(
      UpgradeLine::Config{.count = kSlots,
                          .next = [this](int place) { return std::vector{GetUpgrade(place - 1)}; },
                          .send = [this](const Upgrade& up, bool) { SendMix(up.slot - 1, up.level); },
                          .views = {"KillDragon#Mix"},
                          .remind = "KillDragonMix"});
  Bind(EquipApi::CHANGE_ONE_EQUIP, [this] { ups->OnChange(); });
}

void KillDragonCC::Set(int slot, int level) {
  list.Set(slot + 1, level);
  EquipApi::Change(slot, {.kill_dragon = GetWornLevel(slot)});
}

bool KillDragonCC::IsGood(const ItemPtr& worn) {
  return worn && ItemData::GetItemConfig(worn->item_id)->stype >= GetCfg()["minStage"].Int();
}

int KillDragonCC::GetWornLevel(int slot) const {
  return IsGood(EquipApi::GetEquipDataBySolt(slot)) ? GetFlag(slot) : 0;
}

int KillDragonCC::GetMinLevelCount(int level) const {
  return int(std::ranges::count_if(list, [level](int has) { return has >= level; }));
}

Value KillDragonCC::GetMixCfg(int slot, int level) { return GrownLevel(GetCfg(), slot + 1, level); }

Upgrade KillDragonCC::GetUpgrade(int slot) const {
  const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
  const int stage = int(GetCfg()["minStage"].Int());
  const bool good = IsGood(worn);
  Upgrade up = Upgrade::OfGrowth(GetCfg(), slot + 1, good ? GetFlag(slot) : 0);
  up.from = good ? worn : nullptr;
  up.to =
      good ? std::make_shared<ItemDataWrapper>(*worn) : ItemData::ToItem(EquipApi::GetExample(slot, stage));
  if (!up.IsTop()) up.to->killDragon = up.level;
  up.ways = {112};
  if (good) return up;
  up.lack =
      L("KillDragon.Lack", {GlobalFunc::GetChinese(stage), Language("Role")["EquipNameRole2"][slot + 1]});
  up.price = {};
  return up;
}

// --- suits ---

Suit KillDragonCC::MakeSuit(const Value& cfg, bool of_other) {
  Suit suit = SlotSuit(
      cfg, &ItemDataWrapper::killDragon,
      [](const ItemPtr& piece) {
        piece->dragonReborn = 0;  // which names it otherwise
        return ItemData::GetItemShowName(piece);
      },
      of_other);
  suit.skill = [cfg](const Value&, int stage) {
    return SuitRow::Skill{cfg["skillName"].Str(),
                          Format(cfg["skillDesc"].Str(), {cfg["skillRate"].Int() * stage}),
                          ResPath::GetCommon2("dragon_skill_" + cfg["skillIcon"].Str()), stage};
  };
  return suit;
}

std::optional<Suit> KillDragonCC::GetSuit(int slot, bool of_other) {
  const Value cfg = FindSlotSuit(GetCfg(), slot);
  return cfg ? std::optional(MakeSuit(cfg, of_other)) : std::nullopt;
}

std::vector<Suit> KillDragonCC::GetSuits() {
  std::vector<Suit> suits;
  for (const Value& cfg : GetCfg()["suitList"]) suits.push_back(MakeSuit(cfg, false));
  return suits;
}

int KillDragonCC::GetDragonIcon(int item_id, int) {
  const int type = ItemData::GetItemConfig(item_id)->type;
  return ItemData::GetItemConfig(int(GetCfg()["icons"][type].Int()))->icon;
}

PROVIDE(KillDragon::GetDragonIcon, KillDragonCC::GetDragonIcon);
PROVIDE(KillDragon::GetFlag, KillDragonCC::GetWornLevel);
