/*
 * Holds the supreme pieces of the own role and of a role being looked at, and feeds the pages that
 * wear, mix and exchange them. Server messages change the lists through Put, and OnChange then
 * refreshes the lines and tells the rest of the client. Init builds the lines from configs whose
 * callbacks read the lists when they are called, so both lists must live as long as the lines.
 * Requests only send; the pieces change when the server answers.
 */
#include "game/supreme/supreme_cc.h"

#include "game/popup/api.h"
#include "game/recycle/api.h"
#include "game/supreme/api.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/recipe_chain.h"

void SupremeCC::RegisterAllProtocols() {
  RegisterProtocol(SupremeCmd::kMixed, [this](int, int item_id) {
    PlayEffectOnceNew(23);
    PopupApi::ShowMade(item_id);
  });
  RegisterProtocol(SupremeCmd::kOne, [this](const RefinedPiece& piece) {
    Put(piece);
    OnChange();
  });
  RegisterProtocol(SupremeCmd::kAll, [this](const List<RefinedPiece>& pieces) {
    // Only the first full list after a login clears the old pieces. Later ones overwrite just the
    // slots they name.
    if (std::exchange(is_new_, false)) equip_list_.Clear();
    for (const RefinedPiece& piece : pieces) Put(piece);
    OnChange();
  });
  RegisterProtocol(SupremeCmd::kOpened, [] { PopupApi::DelayShowSpecial("Supreme"); });
  RegisterProtocol(SupremeCmd::kBrowsed, [this](int64_t role_id, const List<SupremeCmd::Seen>& worn) {
    List<ItemPtr> pieces;
    for (const auto& [slot, item_id, level, rows] : worn) {
      const ItemPtr item = ItemData::ToItem(int(item_id));
      item->fuseLv = level;
      item->attr.assign(rows.begin(), rows.end());
      // Stored by slot, because the message lists only the slots that hold a piece.
      pieces.Set(slot, item);
    }
    // The browsed line is refreshed only if the list accepts the answer for this role.
    if (other_list_.Answer(role_id, std::move(pieces))) seen_->OnChange();
  });
}

void SupremeCC::Init() {
  BaseProtocol::Init();
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { is_new_ = true; });  // maybe on another server
  // What the own line and the browsed line share. It is copied into own first and then completed
  // for the browsed role, so whatever is set on own does not reach the other line.
  EquipLine::Config common{.kinds = ItemKinds::GetIsSupreme,
                           .slots = [](const ItemCfg& cfg) { return GetSlotBySuitId(cfg.suitId); },
                           .name = [](int slot) { return Language("Supreme")["SlotName"][slot].Str(); }};
  EquipLine::Config own = common;
  own.worn = ON(GetSlotData);
  // The browsed line gets no requests to wear or take off, since those slots belong to another
  // role.
  own.wear = ON(SendDressReq);
  own.off = ON(SendOffReq);
  own.rank = &EquipLine::GetStage;  // refinement stays in the slot
  // The suits keep a reference to the list rather than a copy, so they follow each change of
  // pieces.
  own.suits = MakeSuits(equip_list_);
  own.page = "Role#RoleInfoList#Supreme";
  own.choose = "SupremeChoose";
  own.suit = "SupremeSuit";
  own.resolve = "SupremeAdvanceResolve";
  own.gains = [](const ItemCfg& cfg) { return RecycleApi::GetAwards(cfg.id); };
  own.remind = "SupremeDressRemind";
  own.cond = "CondId567";
  line_ = New<EquipLine>(std::move(own));
  // Reads the list at each call, so a newly received role shows without building the line again.
  common.worn = [this](int slot) { return other_list_[slot]; };
  common.suits = MakeSuits(other_list_);
  common.page = "Browse#Equip#Supreme";
  seen_ = New<EquipLine>(std::move(common));

  mix_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = kSlots,
                          .next = ON(GetNext),
                          .send = [this](const Upgrade& up, bool) { SendMix(up.slot, up.row); },
                          .views = {"Supreme#Mix"},
                          .remind = "SupremeMixRemind",
                          .cond = "CondId564",
                          .opens_on = {&Upgrade::HasDot}});
  UpgradeLine::Config exchange = OffersPage::OfTable("ExchangeSupremeGodEquip", ON(SendExchange));
  // Wraps the table's own function, which is captured before it is replaced, and adds to each
  // offer where its material can be found. The way is looked up by the first item of the price.
  exchange.next = [offers = exchange.next](int slot) {
    std::vector<Upgrade> list = offers(slot);
    for (Upgrade& up : list)
      up.way = Cfg("CLIENT_GAME_GLOBAL_CFG")["supreme_material_way"][up.price[1]["id"]];
    return list;
  };
  exchange.views = {"Supreme#Exchange"};
  exchange.remind = "SupremeExchangeRemind";
  exchange.cond = "CondId564";
  offers_ = New<UpgradeLine>(std::move(exchange));
}

void SupremeCC::Put(const RefinedPiece& piece) {
  equip_list_.Set(piece.slot, piece.MakeItem(ItemData::ToItem));
}

void SupremeCC::OnChange() {
  // The lines are refreshed before the event and the conditions, so those who react to them find
  // the new state.
  line_->OnChange();
  mix_->OnChange();
  Fire(SupremeApi::EventEquip);
  CheckCondType("SupremeAdvanceOpen");
  CheckCondType("ShenLianOpen");
}

// --- requests ---

void SupremeCC::SendDressReq(int slot, const Series& item) {
  // Wearing and taking off are refused on a cross server before anything is sent.
  if (IS_ON_CROSSSERVER) return ErrorRemind(L("Common.OnCrossServerTip"));
  SendProto(SupremeCmd::kWear, slot, item);
}

void SupremeCC::SendOffReq(int slot) {
  if (IS_ON_CROSSSERVER) return ErrorRemind(L("Common.OnCrossServerTip"));
  SendProto(SupremeCmd::kTakeOff, slot);
}

// --- the pieces ---

std::vector<int> SupremeCC::GetSlotBySuitId(int kind) {
  std::vector<int> slots;
  // Starts at 1 because the first entry of kKinds only fills the place of slot 0. Kind 5 gives
  // slots 5 and 6, kind 7 only slot 9.
  for (int slot = 1; slot <= kSlots; ++slot)
    if (SupremeCmd::kKinds[slot] == kind) slots.push_back(slot);
  return slots;
}

// Combines the recipes of the slot with an exchange offer for the same kind of piece and lets
// RecipeChain work out the next steps from what is worn.
std::vector<Upgrade> SupremeCC::GetNext(int slot) const {
  RecipeChain chain{
      .recipes = Cfg("CombinSupremeGodEquip")[slot]["allLev"], .slot = slot, .worn = GetSlotData(slot)};
  // An offer without a sex takes the role's own as default and so suits everyone. If several
  // offers fit, the last one is used.
  for (const Value& offer : Cfg("ExchangeSupremeGodEquip"))
    if (offer["sex"].Int(RoleData::Instance->GetRoleSex()) == RoleData::Instance->GetRoleSex() &&
        ItemData::GetItemConfig(int(offer["nItemId"].Int()))->suitId == SupremeCmd::kKinds[slot])
      chain.offer = offer;
  std::vector<Upgrade> list = chain.GetNext();
  // Only a worn piece can be at the top. Reading the first step relies on the chain giving at
  // least one for a worn piece.
  if (chain.worn && list[0].IsTop()) list[0].lack = L("Supreme.Top");
  for (Upgrade& up : list) up.price = Cost::FirstOf(up.price);
  return list;
}

// Builds the attack suit and then the defence suit. The callbacks hold a reference to pieces, so
// the list passed in must outlive the result; Init passes members of the class.
std::vector<Suit> SupremeCC::MakeSuits(const List<ItemPtr>& pieces) {
  std::vector<Suit> suits;
  // The type is also the key of the suit's title, of its skill info and of its skill within each
  // row.
  for (const int type : {1, 2}) {
    const bool attack = type == 1;
    Suit suit{.rows = [] { return Cfg("SupremeGodEquipSuitCfg")["suitList"]; },
              .level = [&pieces](int slot) { return EquipLine::GetStage(pieces[slot]); },
              .name = [](int slot, int) { return Language("Supreme")["SlotName"][slot].Str(); },
              .title = [type](int stage) { return Format(Language("Supreme")["Suit"][type].Str(), {stage}); },
              .attrs = [attack](const Value& row) { return row[attack ? "props" : "defenProps"]; },
              .skill =
                  [type](const Value& row, int stage) {
                    const Value info = Cfg("SupremeGodEquipSuitCfg")["skillInfo"][type],
                                skill = row["suitSkill"][type];
                    // The order of the values must match the placeholders in the description. Both
                    // strengths are stored in hundredths of a percent: 2500 shows as 25.
                    return SuitRow::Skill{
                        info["name"].Str(),
                        Format(info["desc"].Str(),
                               {skill["rate"], skill["jobValue"].Num() * 0.01, skill["pkValue"].Num() * 0.01,
                                skill["time"], skill["interval"]}),
                        ResPath::GetCommon2("supreme_skill_" + std::to_string(type)), stage};
                  }};
    // The same positions decide the suit at the local server, so the stage shown agrees with the
    // gains counted there.
    for (const Value& slot : Cfg("SupremeGodEquipSuitCfg")[attack ? "attackPos" : "defenPos"])
      suit.slots.push_back(int(slot.Int()));
    suits.push_back(std::move(suit));
  }
  return suits;
}

// Only swords and dresses look different at each grade.
int SupremeCC::GetIconAnim(const ItemCfgPtr& cfg) {
  // The number is the kind times 100 plus the grade. A sword of stype 8 gives 100 + 6 = 106, a
  // woman's dress of stype 3 gives 200 + 3 + 50 = 253, and a piece with suitId 4 is always 401.
  // The offset of 50 lies above the highest grade, so the two sorts of dresses cannot clash.
  constexpr int kSword = 1, kDress = 2, kGrades = 6, kOfWomen = 50;
  const bool has_grades = cfg->suitId == kSword || cfg->suitId == kDress;
  const bool of_women = cfg->suitId == kDress && ItemData::GetItemSex(cfg->id) > 0;
  return cfg->suitId * 100 + (has_grades ? std::min(cfg->stype, kGrades) : 1) + (of_women ? kOfWomen : 0);
}

// Lets other modules call these through the ports in api.h without including this class.
PROVIDE(SupremeApi::GetIconAnim, SupremeCC::GetIconAnim);
PROVIDE(SupremeApi::GetSlotData, SupremeCC::GetSlotData);
