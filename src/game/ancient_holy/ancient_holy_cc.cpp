/*
 * Holds the pieces of each line of holy equipment as the server reports them, and feeds them to
 * the shared code for wearing, suits and upgrades. Messages pass through Put into list_, and
 * OnChange then refreshes line_, ups_ and gods_, so Init has to build these three before the first
 * message arrives. Requests change nothing locally; the answer does. AncientHolyCtrl owns one
 * handler for each line and finds it by position or by the name of a window.
 */
#include "game/ancient_holy/ancient_holy_cc.h"

#include "game/ancient_holy/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"

MODULE(AncientHolyCtrl);

namespace {
constexpr int kRaised = 31;  // an effect
}

void AncientHolyBaseCC::RegisterAllProtocols() {
  RegisterProtocol(cfg.cmds.one, ON(OnDress));
  RegisterProtocol(cfg.cmds.all, [this](const List<HolyCommands::Piece>& pieces) {
    // Only the first list after a login clears the old pieces. Lists without that mark are merged,
    // so pieces missing from them stay.
    if (std::exchange(is_new_, false)) list_.Clear();
    for (const auto& piece : pieces) Put(piece);
    OnChange();
  });
  // The number may belong to another line: for QiTian, whose answers start at 4, it would be 6,
  // which is the first answer of AoBing.
  if (cfg.opens) RegisterProtocol(cfg.cmds.opened, [this] { PopupApi::DelayShowSpecial(cfg.name); });
}

void AncientHolyBaseCC::Init() {
  BaseProtocol::Init();
  // Only marks the list as outdated; the old pieces stay until the new list comes.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { is_new_ = true; });  // perhaps from another server
  EquipLine::Config pieces{.kinds = cfg.kinds,
                           .has = [this](const ItemCfg& item) { return cfg.Has(item.type, item.stype); },
                           .worn = ON(GetVo),
                           .level = [](const ItemPtr& item) { return item->stage.value_or(1); },
                           .attrs =
                               [this](const ItemPtr& item) {
                                 // The suitId of an item's config serves as its slot here.
                                 const int slot = ItemData::GetItemConfig(item->item_id)->suitId;
                                 return cfg.GetUpCfg(slot, item->stage.value_or(1))["attr"];
                               },
                           .shines = true,
                           .wear = ON(SendDress),
                           .name = [](int slot) { return Language("AncientHoly")["Name"][slot].Str(); },
                           .page = cfg.page,
                           .choose = cfg.name + "Choose",
                           .suit = cfg.name + "Skill",
                           .remind = cfg.GetRemind("Dress"),
                           .cond = cfg.cond,
                           .never_replaced = true};
  // A line has either one suit of all slots or an attack and a defence suit, depending on its
  // table.
  for (HolyLine::SuitType type : cfg.GetSuitTypes()) {
    pieces.suits.push_back(GetSuit(type));
    pieces.suits.back().skill = nullptr;  // it has a window of its own
  }
  line_ = New<EquipLine>(std::move(pieces));

  // Raising and deifying differ only in the level they read, the message they send and the names
  // of their window and remind. line_ must exist already, since its config supplies the names of
  // slots.
  auto make = [this](const std::string& what, bool deifies) {
    return New<UpgradeLine>(UpgradeLine::Config{
        .count = HolyLine::kSlots,
        .next = [this, deifies](int slot) { return GetNext(slot, deifies); },
        .send = [this, deifies](const Upgrade& up, bool) { deifies ? SendGod(up.slot) : SendUp(up.slot); },
        .name = line_->GetConfig().name,
        .views = {cfg.name + what},
        .remind = cfg.GetRemind(what),
        .cond = cfg.cond,
        .raises = true});
  };
  ups_ = make("Up", false);
  gods_ = make("God", true);
}

// --- messages from the server ---

void AncientHolyBaseCC::Put(const HolyCommands::Piece& piece) {
  // The message carries no item id, so the item is made from the slot's first equipment and given
  // the reported stage and level. Slots outside 1 to kSlots are dropped.
  auto item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(cfg.GetFirstEquip(piece.slot)));
  item->stage = int(piece.stage);
  item->fuseLv = piece.level;
  if (piece.slot >= 1 && piece.slot <= HolyLine::kSlots) list_.Set(piece.slot, item);
}

void AncientHolyBaseCC::OnDress(const HolyCommands::Piece& piece) {
  const int slot = piece.slot;
  // Must be taken before Put, which replaces the item in the slot. The old one stays unchanged and
  // can be compared.
  const ItemPtr before = list_[slot];
  Put(piece);
  const ItemPtr now = list_[slot];
  if (!now) return;  // there is no such slot
  // A filled slot gets its effect on the page. For a slot already filled, a higher stage plays an
  // effect and a changed level shows a text; one message can do both.
  if (!before) FlushOpenByDef(cfg.page, 0, "filled", {{"slot", slot}});
  if (before && now->stage > before->stage) PlayEffectOnceNew(kRaised);
  if (before && now->fuseLv != before->fuseLv) FloatingTopRightText(L("AncientHoly.GodDone"));
  OnChange();
}

void AncientHolyBaseCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  gods_->OnChange();
  DoRemindDelayTime("SkillGod");
}

// --- queries ---

bool AncientHolyBaseCC::HasAnyEquip() const {
  return std::any_of(list_.begin(), list_.end(), [](const ItemPtr& item) { return bool(item); });
}

Suit AncientHolyBaseCC::GetSuit(HolyLine::SuitType type) const {
  // Indexed by SuitType: All, Attack, Defence.
  static constexpr const char* kTitles[] = {"AncientHoly.Suit", "AncientHoly.AttackSuit",
                                            "AncientHoly.DefenceSuit"};
  return {.rows =
              [this, type] {
                Value rows = Value::NewTable();
                // Stages are read until one has neither attributes nor a skill, so the tables must
                // have no gaps. A stage with a skill alone still gets a row.
                for (int stage = 1; cfg.GetSuitCfg(type, stage) || cfg.GetSkillCfg(type, stage); ++stage)
                  rows.Push({{"props", cfg.GetSuitCfg(type, stage)}});
                // An empty slot counts as level 0 below, which keeps a suit with a missing piece
                // from being complete.
                return rows;
              },
          .slots = cfg.GetSuitPos(type),
          .level = [this](int slot) { return list_[slot] ? list_[slot]->stage.value_or(0) : 0; },
          .name = [this](int slot, int) { return Language("AncientHoly")["Name"][slot].Str(); },
          .title = [type](int stage) { return L(kTitles[type], {stage}); },
          .skill = [this, type](const Value&, int stage) { return cfg.GetSkillInfo(type, stage); }};
}

Suit AncientHolyBaseCC::GetGodSuit() const {
  // Slots, names and skill stay those of the suit of all pieces; rows, level and title are
  // replaced to go by fuseLv instead of the stage.
  Suit suit = GetSuit(HolyLine::All);
  suit.rows = [this] {
    Value rows = Value::NewTable();
    for (int level = 1; const Value attrs = cfg.GetGodSuitCfg(level); ++level) rows.Push({{"props", attrs}});
    return rows;
  };
  suit.level = [this](int slot) { return list_[slot] ? int(list_[slot]->fuseLv) : 0; };
  suit.title = [](int level) { return L("AncientHoly.GodSuit", {level}); };
  return suit;
}

std::vector<Upgrade> AncientHolyBaseCC::GetNext(int slot, bool deifies) const {
  const ItemPtr now = GetVo(slot);
  // Put always sets a stage, so reading it is valid for any item in list_. Stage 0 counts as not
  // worn.
  const bool is_worn = now && *now->stage;
  // A piece at stage 3 with fuseLv 0 leads to stage 4 when raised and to level 1 when deified. A
  // piece not worn leads to 1 either way.
  const int level = !is_worn ? 1 : (deifies ? int(now->fuseLv) : *now->stage) + 1;
  auto row = [&](int of_level) {
    return deifies ? cfg.GetGodCfg(slot, of_level) : cfg.GetUpCfg(slot, of_level);
  };
  const Value next = row(level);
  // Multiplying by 0 keeps the names of the attributes and shows them as starting from nothing.
  // The lack explains why the step can't be done yet.
  if (!is_worn) {  // shows the first piece
    const ItemPtr first = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(cfg.GetFirstEquip(slot)));
    first->stage = 1;
    first->fuseLv = deifies;
    return {{.slot = slot,
             .level = level,
             .to = first,
             .attrs = CommonDataManagerApi::MulAtt(next["attr"], 0),
             .next_attrs = next["attr"],
             .lack = L("AncientHoly.WearFirst", {line_->GetName(slot)})}};
  }
  Upgrade up{.slot = slot,
             .level = level,
             .from = now,
             .attrs = row(level - 1)["attr"],
             .next_attrs = next["attr"],
             .price = next["consume"]};
  // At the top level there is no next row: `to` stays empty, and so do the price and the next
  // attributes.
  if (next) {
    // A copy, because now is the item in list_ itself and must not show a level that the server
    // hasn't granted.
    up.to = std::make_shared<ItemDataWrapper>(*now);
    deifies ? void(up.to->fuseLv = level) : void(up.to->stage = level);
  }
  up.way = deifies ? Value::List({116, 35}) : cfg.GetCfg()["getWay"][slot];
  return {up};
}

// --- all lines ---

void AncientHolyCtrl::Init() {
  BaseController::Init();
  // The handlers keep references to the lines, which stay valid because GetAll returns a static
  // list. Its order is also what GetCC counts by.
  for (const HolyLine& line : HolyLine::GetAll()) lines_.push_back(New<AncientHolyBaseCC>(line));
}

// Windows are named after their line, as in AngelUp or AngelGod, so the name is a prefix. This
// works while no line's name begins with another's. Null for other windows.
AncientHolyBaseCC* AncientHolyCtrl::GetCCOf(const std::string& window) const {
  for (const auto& cc : lines_)
    if (window.starts_with(cc->cfg.name)) return cc.get();
  return nullptr;
}

PROVIDE(AncientHoly::GetSuitLv, AncientHolyCtrl::GetSuitLv);
PROVIDE(AncientHoly::GetLineSuitLv, AncientHolyCtrl::GetLineSuitLv);
