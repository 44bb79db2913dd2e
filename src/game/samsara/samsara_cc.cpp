/*
 * Keeps the client's picture of reincarnation: level, experience, exchanges left and the pieces
 * worn. Messages fill this state and then wake the lines made in Init, which call back into the
 * Get methods here for what is worn and what the next upgrade brings. Requests change nothing by
 * themselves; the state follows when the server answers. A browsed player has a separate state and
 * a line of its own. The ports at the end open parts of this to other features.
 */
#include "game/samsara/samsara_cc.h"

#include "core/config_manager.h"
#include "game/browse/api.h"
#include "game/cross_server/api.h"
#include "game/golden_equip/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/samsara/api.h"
#include "game/samsara/qianghua_cc.h"
#include "game/samsara/types.h"
#include "ui/cost/cost.h"

void SamsaraCC::RegisterAllProtocols() {
  RegisterProtocol(SamsaraCmd::kLevel, ON(OnLevel));
  RegisterProtocol(SamsaraCmd::kTimes, ON(OnTimes));
  RegisterProtocol(SamsaraCmd::kBought, [this](int count) { bought_ = count; });
  // Ignores the enchantments: SamsaraEnchantCmd::kAll brings them, too.
  RegisterProtocol(SamsaraCmd::kAll, [this](const List<SamsaraCmd::Slot>& slots) {
    // The message lists the whole set, so the old pieces go first; otherwise a slot it leaves out
    // would keep its piece.
    equip_ = {};
    for (const auto& piece : slots)
      equip_.Set(piece.slot, MakePiece(piece.item_id, piece.is_bind, piece.stars));
    OnEquipChange();
  });
  RegisterProtocol(SamsaraCmd::kOne, [this](int64_t item_id, int is_bind, int stars, int slot, int) {
    // Each message makes a new item, so the level that it does not bring must be copied from the
    // former piece before that is replaced. The enchantment at the end is ignored, as
    // SamsaraQiangHuaCC gets it by its own messages.
    const ItemPtr before = GetVo(slot), now = MakePiece(item_id, is_bind, stars);
    if (before && now) now->zhuLongLv = before->zhuLongLv;  // a level of the slot
    equip_.Set(slot, now);
    OnEquipChange();
  });
  RegisterProtocol(SamsaraCmd::kBrowsed,
                   [this](int64_t role_id, int level, const List<SamsaraCmd::Piece>& pieces) {
                     // Built from nothing, so slots that are not listed stay empty. The line is
                     // told only if other_ accepts the answer for this role.
                     Other has{.lv = level};
                     for (const auto& [slot, item_id, is_bind, stars] : pieces)
                       has.equip.Set(slot, MakePiece(item_id, is_bind, stars));
                     if (other_.Answer(role_id, std::move(has))) seen_->OnChange();
                   });
  RegisterProtocol(SamsaraCmd::kStarAdded, [this] { PlayEffectOnceNew(33); });
  RegisterProtocol(SamsaraCmd::kOpened, [] { PopupApi::DelayShowSpecial("Samsara"); });
}

void SamsaraCC::Init() {
  BaseProtocol::Init();
  // Scores the stars alone. Slot and stage are read from the piece, not from where it is worn, so
  // it works for any piece of this kind, and both lines below share it.
  const auto of_stars = [](const ItemPtr& piece) {
    const int slot = ItemData::GetItemConfig(piece->item_id)->suitId;
    return CommonDataManagerApi::GetAttrSetScore(
        GetEquipUpLvCfg(slot, EquipLine::GetStage(piece), piece->fuseLv)["attr"], 0);
  };
  // The slot given to `wear` is ignored, because the message has only the item and the server
  // finds the slot from it.
  line_ = New<EquipLine>(
      EquipLine::Config{.kinds = ItemKinds::GetIsSamsara,
                        .worn = ON(GetVo),
                        .bonus = of_stars,
                        .wear = [](int, const Series& item) { SendProto(SamsaraCmd::kWear, item); },
                        .off = [](int slot) { SendProto(SamsaraCmd::kTakeOff, slot); },
                        .name = &GetSlotName,
                        .suits = {GetSuit(ON(GetVo))},
                        .page = "Samsara#Common",
                        .choose = "SamsaraChoose",
                        .remind = "SamsaraDress",
                        .cond = "CondId54"});
  // Reads the browsed player at each call, so the line made here once serves whoever is browsed
  // later. It has no way to wear or take off.
  auto worn_by_other = [this](int slot) { return GetOther().equip[slot]; };
  seen_ = New<EquipLine>(EquipLine::Config{.kinds = ItemKinds::GetIsSamsara,
                                           .worn = worn_by_other,
                                           .bonus = of_stars,
                                           .name = &GetSlotName,
                                           .suits = {GetSuit(worn_by_other)},
                                           .page = "Browse#Samsara"});
  levels_ = New<UpgradeLine>(
      UpgradeLine::Config{.next = [this](int) { return std::vector{GetNextLevel()}; },
                          .send = [](const Upgrade&, bool) { SendProto(SamsaraCmd::kRaise); },
                          .views = {"Samsara#Common"},
                          .remind = "SamsaraUp",
                          .raises = true});
  stars_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = EquipCount,
                          .next = ON(GetNextStar),
                          .send = [](const Upgrade& up, bool) { SendProto(SamsaraCmd::kAddStar, up.slot); },
                          .name = &GetSlotName,
                          .views = {"Samsara#Equip"},
                          .remind = "SamsaraEquipUp",
                          .raises = true});
  // The red dot uses the same test as the reason for refusal, so the two cannot disagree.
  RegisterCheckRemind([this] { return GetExchangeLack().empty(); }, "SamsaraExchange");
  using enum OBJ_ATTR::Key;
  // The exchange depends on the role's level and coins as well; changes of its own level and of
  // the times left are handled in OnLevel and OnTimes.
  OnRoleAttr({CREATURE_LEVEL, ACTOR_COIN_L, ACTOR_BIND_COIN_L},
             [this] { DoRemindDelayTime("SamsaraExchange"); });
}

// --- messages ---

void SamsaraCC::OnLevel(int level, int64_t now) {
  // The former level is kept for the comparison below: a message may bring only new experience,
  // which concerns the upgrade line but not the views and reminders that depend on the level.
  const int before = std::exchange(lv_, level);
  exp_ = now;
  CheckCondType("SamsaraLevel");
  levels_->OnChange();
  CrossServerBossLH::UpdateLunHuiLevel();
  if (before == lv_) return;
  FlushOpenByDef("Samsara#Common", 0, "raised");
  DoRemindDelayTime("SamsaraExchange");  // at the top nothing is exchanged any more
  // Pieces of many lines can be worn or raised from some level on.
  for (Name remind : {"SamsaraDress", "GoldenEquipDress", "GoldenEquipMix", "EpicEquipUp", "EpicResolve"})
    DoRemindDelayTime(remind);
}

void SamsaraCC::OnTimes(int now) {
  const int before = std::exchange(times_, now);
  // One less than before, such as 4 after 5, is taken as an exchange that has just been made.
  // Buying raises the count, so it does not fire the event.
  if (before == times_ + 1) Fire(EventExchange);
  FlushOpenByDef("Samsara#Common");
  DoRemind("SamsaraExchange");
}

// Item 0 stands for an empty slot and gives null. The stars are kept in fuseLv, where the star
// tables and scores here look for them.
ItemPtr SamsaraCC::MakePiece(int64_t item_id, bool bound, int stars) {
  if (!item_id) return nullptr;
  auto item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(item_id)));
  item->is_bind = bound;
  item->fuseLv = stars;
  return item;
}

// Every change of the worn pieces must end here, since dressing, stars and enchantments all depend
// on them. The enchantment controller may not exist yet, hence the check.
void SamsaraCC::OnEquipChange() {
  line_->OnChange();
  stars_->OnChange();
  if (SamsaraQiangHuaCC::Instance) SamsaraQiangHuaCC::Instance->ups->OnChange();
  DoRemindDelayTime("SkillGod");
}

// --- another player ---

void SamsaraCC::BrowsePlayer(int64_t role_id, int server_id) {
  // The pieces, the enchantments and the souls are held by three features, and each asks for its
  // own part.
  SendProto(SamsaraCmd::kBrowse, other_.Ask(role_id, server_id));
  SamsaraQiangHuaCC::Instance->BrowsePlayer(role_id, server_id);
  GoldenEquip::BrowsePlayerSoul(role_id, server_id);
}

// --- the level ---

Upgrade SamsaraCC::GetNextLevel() const {
  const Value now = GetLvCfg(lv_), next = GetLvCfg(lv_ + 1);
  Upgrade up{.slot = 1, .level = lv_ + 1};
  // Level 0 has no attributes to show, so those of level 1 times 0 are used. At the top `next` is
  // nil and no price is set.
  up.attrs = lv_ ? now["attrs"] : CommonDataManagerApi::MulAtt(next["attrs"], 0);
  up.next_attrs = next["attrs"];
  // Experience is no item that Cost could look up, so its name, the amount owned and the amount
  // needed are written out.
  if (next) up.price = {{"name", L("Samsara.Exp")}, {"have", exp_}, {"count", next["conKarma"]}};
  return up;
}

Value SamsaraCC::GetExchangeCfg() { return GetKarmaExchange(RoleData::Instance->GetRoleLevel()); }

// Gives the first reason against an exchange, or "" if it can be made. The row must be checked
// before the price is read from it.
std::string SamsaraCC::GetExchangeLack() const {
  if (IsMax()) return L("Common.MaxLv");
  const Value row = GetExchangeCfg();
  if (!row) return L("Samsara.TooLow", {Cfg("ReinSystemCfg")["minLevel"]});
  if (times_ <= 0) return L("Samsara.NoTimes");
  const Cost price(Cost::FirstOf(row["consume"]));
  return price.IsEnough() ? "" : L("Equip.Lack", {price.GetMissing()});
}

// --- the pieces ---

int SamsaraCC::GetReachCount(int stage) const {
  // Better pieces count too: stages 3, 5 and 5 give 2 for stage 4.
  return int(
      std::ranges::count_if(equip_, [stage](auto& item) { return EquipLine::GetStage(item) >= stage; }));
}

// These files are numbered from 1 like the slots. A wrong slot gives nil before a file name is
// made from it.
Value SamsaraCC::GetEquipUpLvCfg(int slot, int stage, int star) {
  if (slot < 1 || slot > EquipCount) return {};
  return ConfigManager::Instance->GetServerConfig("rein/equipUpStar/equipUpStarCfg" +
                                                  std::to_string(slot))[1][stage][star];
}

// Stands in for a bare slot, unbound and without stars. GetNextStar reads the result unchecked, so
// firstEquip must name an item for each slot.
ItemPtr SamsaraCC::GetFirst(int slot) {
  return MakePiece(int(Cfg("ReinSystemCfg")["firstEquip"][slot].Int()), false, 0);
}

std::vector<Upgrade> SamsaraCC::GetNextStar(int slot) const {
  const ItemPtr worn = GetVo(slot), piece = worn ? worn : GetFirst(slot);
  const int star = int(piece->fuseLv), stage = EquipLine::GetStage(piece);
  const Value next = GetEquipUpLvCfg(slot, stage, star + 1);
  Upgrade up{.slot = slot, .level = star + 1, .from = worn};
  // A copy, because the star is written into it below; through the shared pointer that would
  // change the worn piece itself. At the top it keeps its present stars.
  up.to = std::make_shared<ItemDataWrapper>(*piece);
  if (next) up.to->fuseLv = star + 1;
  up.attrs =
      star ? GetEquipUpLvCfg(slot, stage, star)["attr"] : CommonDataManagerApi::MulAtt(next["attr"], 0);
  up.next_attrs = next["attr"];
  up.price = Cost::FirstOf(next["consume"]);
  up.way = 35;
  if (worn) up.name = ItemData::GetItemConfig(worn->item_id)->name;
  // A bare slot still shows the attributes and price of the first star, but the lack keeps it from
  // being raised.
  if (!worn) up.lack = L("Samsara.Empty");
  return {up};
}

// Takes the source of the pieces as a function, so the same description serves the player's own
// set and the browsed one. The function is moved into the suit, which may outlive this call.
Suit SamsaraCC::GetSuit(std::function<ItemPtr(int slot)> worn) {
  return {.rows = [] { return Cfg("ReinSystemCfg")["SixSuits"]; },
          .slots = {1, 2, 3, 4, 5, 6},
          .level = [worn = std::move(worn)](int slot) { return EquipLine::GetStage(worn(slot)); },
          .name =
              [](int slot, int stage) {
                const Value items = Cfg("ReinSystemCfg")["SixSuits"][stage]["itemList"];
                return ItemData::GetItemConfig(int(items[slot].Int()))->name;
              },
          .title = [](int stage) { return L("Samsara.Suit", {stage}); },
          .attrs = [](const Value& row) { return row["property"]; },
          .hides_early = true};
}

// --- ports ---

static int GetAnim(int slot, int stage) {
  // With three ids in the list, stage 5 takes the third.
  const Value ids = Cfg("ReinSystemCfg")["itemEffect"][slot];  // higher stages look like the last one
  return int(ids[std::min<int64_t>(stage, ids.Count())].Int());
}
static Value GetSmeltAward(int slot, int stage, int star) {
  return SamsaraCC::GetEquipUpLvCfg(slot, stage, star)["award"];
}
// Connects the ports of api.h to their functions, so other features can call them without
// including this class. Each function has to fit the signature declared there.
PROVIDE(SamsaraApi::GetStage, SamsaraCC::GetStage);
PROVIDE(SamsaraApi::GetLv, SamsaraCC::GetLv);
PROVIDE(SamsaraApi::GetAnim, GetAnim);
PROVIDE(SamsaraApi::GetReachCount, SamsaraCC::GetReachCount);
PROVIDE(SamsaraApi::GetSmeltAward, GetSmeltAward);
PROVIDE(SamsaraApi::GetWorn, SamsaraCC::GetVo);
