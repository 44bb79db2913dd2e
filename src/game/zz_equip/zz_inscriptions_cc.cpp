/*
 * Holds the inscriptions that the player wears, by line and place, and offers the ways to wear,
 * raise and melt them. Init describes each line twice, as an EquipLine for its places and as an
 * UpgradeLine for its upgrades; their callbacks read list_ when called, so a message has to store
 * its data before OnChange announces it. The levels of the pieces in ZZDragonCC cap the stages,
 * which is why that class calls OnChange here too. Suits and upgrades are worked out on demand
 * from the config and the worn items.
 */
#include "game/zz_equip/zz_inscriptions_cc.h"

#include "game/popup/api.h"
#include "game/zz_equip/zz_dragon_cc.h"
#include "ui/equip/worn_list.h"
#include "ui/rich_text/rich_text_util.h"

namespace {

// Indexed by line, with an empty entry because lines start at 1. The third is Rosefinch here but
// Bird in ZZDragonCC, so keys of the two classes aren't interchangeable.
constexpr const char* kNames[] = {"", "Dragon", "Tiger", "Rosefinch"};

struct InscriptionsLine : EquipLine {
  using EquipLine::EquipLine;
  // The page has the upgrades of the chosen one.
  void Press(int pos) override {
    // An empty place keeps the usual reaction of an EquipLine. A worn one opens its page with the
    // place to select, which OnFlush of that page reads.
    if (!GetWorn(pos)) return EquipLine::Press(pos);
    FlushOpenByDef(GetConfig().page, 0, "choose", {{"pos", pos}, {"flushTime", 0.01}});
  }
  bool IsSpare(const ItemPtr&) const override { return true; }  // better ones are melted, too
};

}  // namespace

void ZZInscriptionsCC::RegisterAllProtocols() {
  RegisterProtocol(ZZInscriptionsCmd::kAll, ON(OnInfo));
  RegisterProtocol(ZZInscriptionsCmd::kOpened, [](int line, int opens) {
    if (opens == 1 && line >= 1 && line <= kLines)
      PopupApi::DelayShowSpecial(std::string(kNames[line]) + "Inscriptions");
  });
  RegisterProtocol(ZZInscriptionsCmd::kOne, [this](int line, const ZZInscriptionsCmd::Inscription& one) {
    // Replaces a single place and leaves the rest of the line as it was, unlike OnInfo.
    list_.At(line).Set(one.pos, MakePiece(int(one.item_id)));
    OnChange(line);
  });
}

void ZZInscriptionsCC::Init() {
  BaseProtocol::Init();
  for (int line = 1; line <= kLines; ++line) {
    const std::string page = std::string("ZZEquip#Inscriptions#") + kNames[line],
                      remind = std::string("ZZInscriptions") + kNames[line];
    // The page's own condition for opening also governs both lines made below. The page must be a
    // registered view, as its definition is read directly.
    const std::string cond = GetDefByStr(page)->v_open_cond;
    auto name = [line](int pos) { return GetPlaceName(line, pos); };
    lines_.push_back(New<InscriptionsLine>(EquipLine::Config{
        .kinds = ItemKinds::GetIsInscriptions,
        .has = [line](const ItemCfg& cfg) { return cfg.fusionid == line; },
        .worn = [this, line](int pos) { return GetVo(line, pos); },
        .lack =
            [line](int pos, const ItemCfg& cfg) {
              // Equal is allowed: a piece of level 2 takes stage 2, while stage 3 gets the tip.
              return cfg.stype > ZZDragonCC::Instance->GetLevel(line, pos) ? L("ZZInscriptions.Tip7") : "";
            },
        .wear = [this, line](int pos, const Series& item) { SendDress(line, item, pos); },
        .name = name,
        .suits = {GetSuit(line, Attack), GetSuit(line, Defence)},
        .page = page,
        .choose = "ZZInscriptionsChoose",
        .suit = "ZZInscriptionsSkill",
        .resolve = "ZZInscriptionsResolve",
        .gains = &GetResolveCfg,
        .melt = [this, line](const std::vector<Series>& items) { SendResolve(line, items); },
        .remind = remind,
        .cond = cond,
        .remind_resolve = remind + "Resolve",
        .dots = [this, line](int pos) { return !GetVo(line, pos); }}));
    // Place numbers in the order of the page. The upgrade line counts positions in this list from
    // 1.
    const std::vector<int> shown = GetShown(line);
    ups_.push_back(New<UpgradeLine>(UpgradeLine::Config{
        .count = int(shown.size()),
        .next =
            [=, this](int place) {
              std::vector<Upgrade> list = GetNext(line, shown[size_t(place) - 1]);
              // GetNext puts the real place in slot, but the window wants the position. If place 5
              // is shown second, slot becomes 2 and row keeps 5 for the server. The request also
              // names the present stage, one below up.level.
              for (Upgrade& up : list) up.row = std::exchange(up.slot, place);
              return list;
            },
        .send = [this, line](const Upgrade& up, bool) { SendUp(line, up.row, up.level - 1); },
        .name = [=](int place) { return name(shown[size_t(place) - 1]); },
        .views = {page, "ZZInscriptionsUp"},
        .remind = remind + "Up",
        .cond = cond,
        .raises = true}));
  }
}

// --- messages of the server ---

void ZZInscriptionsCC::OnInfo(const List<Lot<ZZInscriptionsCmd::Inscription>>& lines) {
  for (int line = 1; line <= int(lines.Count()); ++line) {
    // Starts empty, so a place that the message leaves out ends up without an inscription.
    List<ItemPtr> worn;
    for (const auto& [pos, item_id] : lines[line]) worn.Set(pos, MakePiece(int(item_id)));
    list_.Set(line, worn);
    OnChange(line);
  }
}

void ZZInscriptionsCC::OnChange(int line) {
  // Lines come from server messages and from ZZDragonCC, so the range is checked before line - 1
  // is used as an index.
  if (line < 1 || line > kLines) return;
  lines_[size_t(line) - 1]->OnChange();
  ups_[size_t(line) - 1]->OnChange();
}

// --- places ---

std::string ZZInscriptionsCC::GetPlaceName(int line, int pos) {
  // upPos translates the place into the number of its name; GetShown sorts by the same numbers, so
  // names and order agree.
  return ZZDragonCC::GetNameOf(Language("ZZInscriptions"), line, int(GetSlotCfg(line)["upPos"][pos].Int()));
}

std::vector<int> ZZInscriptionsCC::GetShown(int line) {
  std::vector<int> places = ZZEquip::ToPlaces(GetSlotCfg(1)["allPos"]);
  // If upPos of places 1, 2 and 3 is 2, 3 and 1, they are shown as 3, 1, 2.
  std::ranges::sort(places, {}, [at = GetSlotCfg(line)["upPos"]](int pos) { return at[pos].Int(); });
  return places;
}

ZZInscriptionsCC::SuitType ZZInscriptionsCC::GetSuitType(int line, int pos) {
  // The enum starts at 0 and suitList at 1, hence type + 1. A place in neither list counts as
  // Whole.
  for (auto type : {Attack, Defence})
    for (const Value& member : GetSlotCfg(line)["suitList"][type + 1]["posList"])
      if (member.Int() == pos) return type;
  return Whole;
}

// --- stages and suits ---

// Inscriptions of the first stage can't be melted: they are the material for all others.
Value ZZInscriptionsCC::GetResolveCfg(const ItemCfg& cfg) {
  // The table starts with stage 2, so stage 2 reads entry 1 and stage 3 entry 2.
  return cfg.stype < 2 ? Value() : GetSlotCfg(cfg.fusionid)["decEquip"][cfg.suitId]["stage"][cfg.stype - 1];
}

std::vector<Upgrade> ZZInscriptionsCC::GetNext(int line, int pos) const {
  const ItemPtr now = GetVo(line, pos);
  if (!now) return {};
  const int stage = EquipLine::GetStage(now);
  // The row of the present stage describes the step to the next one: its price and the resulting
  // item.
  const Value next = GetSlotCfg(line)["upGrade"][pos][stage];
  Upgrade up{
      .slot = pos, .level = stage + 1, .from = now, .price = next["consume"], .way = Value::List({159})};
  up.to = MakePiece(int(next["itemId"].Int()));
  up.attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(now->item_id));
  // Without a resulting item, next_attrs stays empty.
  if (up.to) up.next_attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(up.to->item_id));
  const ZZDragonCC& armour = *ZZDragonCC::Instance;
  // At stage 3 on a piece of level 3, stage 4 would exceed the piece, so the text asks for the
  // piece of level 4.
  if (stage >= armour.GetLevel(line, pos))
    up.lack =
        L("ZZInscriptions.Need", {RichTextUtil::CreateItemStr(armour.MakePiece(line, pos, stage + 1))});
  return {up};
}

Suit ZZInscriptionsCC::GetSuit(int line, SuitType type) const {
  // The callbacks look up stages and config whenever they run. This matters because Init keeps two
  // suits for good, while the worn items change.
  Suit suit{
      .level = [this, line](int pos) { return EquipLine::GetStage(GetVo(line, pos)); },
      .name = [line](int pos, int) { return GetPlaceName(line, pos); },
      .title =
          [type](int stage) { return Format(Language("ZZInscriptions")["Suit"][type + 1].View(), {stage}); },
      .counted_in_tips = Suit::AndItself};
  if (type == Whole) {
    suit.slots = ZZEquip::ToPlaces(GetSlotCfg(1)["allPos"]);
    suit.rows = [line] {
      Value rows = Value::NewTable();
      // Rows of the skill table name their threshold stage, and suits expect needLev. The original
      // row travels along as skill for the callback below.
      for (const Value& row : GetSlotCfg(line)["suitSkill"])
        rows.Push({{"needLev", row["stage"]}, {"skill", row}});
      return rows;
    };
    suit.skill = [line](const Value& shown, int stage) {
      const Value cfg = GetSlotCfg(line), row = shown["skill"];
      const Value buff = GlobalFunc::GetBuffCfg(int(row["nBuffId"].Int()));
      const Args args[] = {{buff["times"]},
                           {buff["value"].Num() * 0.01, "%", buff["times"]},
                           {"%", row["rate"].Str() + "%", row["value"].Num() * 0.01, "%", buff["times"]}};
      // The skill's level counts from its first stage: if that is 3, stage 5 gives 5 - 3 + 1 =
      // level 3.
      return SuitRow::Skill{cfg["skillName"].Str(), Format(cfg["skillDesc"].View(), args[line - 1]),
                            ResPath::GetCommon2("zz_skill_" + std::to_string(line)),
                            stage - int(cfg["suitSkill"][1]["stage"].Int()) + 1};
    };
    return suit;
  }
  suit.slots = ZZEquip::ToPlaces(GetSlotCfg(line)["suitList"][type + 1]["posList"]);
  suit.rows = [line, type] { return GetSlotCfg(line)["suitList"][type + 1]["allLev"]; };
  return suit;
}
