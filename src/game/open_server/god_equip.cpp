// Awards for wearing god pieces of one beast, which changes every few days.
#include "feature.h"
#include "game/dream/api.h"
#include "game/open_server/api.h"
#include "game/open_server/commands.h"
#include "game/shen_wei/api.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/suit.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"
#include "ui/runtime/cond_types.h"

using enum REWARD_STATE;

// Offers the tiers of the edition that runs today. Whether a tier can be claimed is worked out
// here from the pieces worn, while the server says which tiers have been claimed. The edition is
// looked up anew on use, so the awards and the beast change with the open day without a reset.
class OSGodEquipCC : public BaseProtocol {
  SINGLETON(OSGodEquipCC)
  void Init() override {
    BaseProtocol::Init();
    tiers_ = New<Offer>(
        Offer::Config{.rows = [] { return GetGodEquipCfg()["allGrade"]; },
                      .state =
                          [this](int tier) {
                            // A claimed tier is settled first, whatever the player wears now:
                            // taking pieces off later does not take GOT away.
                            if (godEquipList_[tier]) return GOT;
                            const Offer::Progress pieces = GetPieces(tier);
                            // Until the server has sent its list, the count is 0 and no tier is
                            // ABLE. Without this check, tiers claimed earlier would light the
                            // reminder until the message came.
                            const bool is_told = tier <= int(godEquipList_.Count());
                            return is_told && pieces.have >= pieces.need ? ABLE : NOT;
                          },
                      .claim = [this](int tier) { SendProto(OpenServerCmd::kClaimPieces, tier); },
                      .title = [](int tier) { return GetGodEquipCfg()["allGrade"][tier]["name"].Str(); },
                      .progress = &GetPieces,
                      .go = [this](int tier) { SendProto(OpenServerCmd::kClaimPieces, tier); },
                      .button = [](int) { return L("Common.LingQu"); },
                      .desc = [] { return L("OpenServer.GodEquip"); },
                      .ends = [] { return EventTime::OpenDay(int(GetGodEquipCfg()["dayRang"][2].Int())); },
                      .views = {"OpenServer#GodEquip"},
                      .remind = "OpenServerGodEquip"});
    // Wearing or taking off a piece changes the progress without a message of this feature, so the
    // offer must be told.
    Bind(EquipLine::WORN_CHANGE, [this] { tiers_->OnChange(); });
  }

  // Today's edition; nil: none.
  static Value GetGodEquipCfg() {
    // The first edition whose range of days contains today wins. On a day outside the ranges the
    // result is nil, and the page has to cope with that.
    for (const Value& edition : Cfg("GodStruckCfg")["allActivity"])
      if (IsWithin(GetOpenServerDays(), edition["dayRang"])) return edition;
    return {};
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerCmd::kPieces, tiers_,
                     [this](const List<int>& claimed) { godEquipList_ = claimed; });
  }

  static Offer::Progress GetPieces(int tier) {
    const Value edition = GetGodEquipCfg(), cfg = edition["allGrade"][tier];
    // The quest lines of the beasts follow one another, and types count from 1: type 1 is
    // DragonGodPieces itself, type 3 is two lines further.
    const int line = ShenWeiQuest::DragonGodPieces + int(edition["type"].Int()) - 1;
    // What the player has is asked for at the tier's nLevel, and nCount says how many pieces are
    // needed.
    return {ShenWeiQuest::Get(line, cfg["nLevel"].Int()), cfg["nCount"].Int()};
  }

  List<int> godEquipList_;  // by tier; 1: claimed
  Own<Offer> tiers_;
};
static const HandlerOf<class OpenServerCtrl, OSGodEquipCC> god_equip_handler;

class OSGodEquipPage : public RewardPage {
  void InitSkin() override { config_tab = {{"open_server_ui_cfg", 5}}; }
  void LoadCallBack(int index, int loaded_times) override {
    RewardPage::LoadCallBack(index, loaded_times);
    items_ = CreateGridScroll("phItems", {}, ClassOf<ItemCell>(), 2, 90);
    // The picture and the button both open the suit window. The type is read at the click, so it
    // fits the edition of that moment.
    for (const char* node : {"imgSkill", "btnSuit"})
      Click(node, [] {
        OpenFlushByDef("DestinySuit", 0, "param", {{"type", OSGodEquipCC::GetGodEquipCfg()["type"]}});
      });
    // The text is worked out anew as the time runs, and it goes blank once no time is left.
    TimerTxt("richHunt", [] {
      const double left = Dream::GetDreamActTime();
      return left > 0 ? L("OpenServer.HuntTime", {TimeUtil::FormatSecond2Str(left)}) : "";
    });
  }
  void FlushPanel() override {
    RewardPage::FlushPanel();
    const Value edition = OSGodEquipCC::GetGodEquipCfg();
    Value shown = Value::NewTable();
    // The config lists bare item ids, so they are wrapped as awards of one piece each to suit
    // ItemCell.
    for (const Value& item : edition["showItem"]) shown.Push({{"type", 0}, {"id", item}, {"count", 1}});
    items_->SetDataList(shown);
    // Stands after SetDataList so that the grid is emptied when no edition runs; the skill below
    // needs an edition.
    if (!edition) return;
    // Suit rows are numbered one higher than the types here, so type 1 asks for row 2.
    const auto skill = SuitRow::Skill::Of(int(edition["type"].Int()) + 1, 1);
    N("labSkill").SetText(skill.name);
    N("imgSkill").SetImage(skill.icon);
  }
  Own<GridScroll> items_;
};
VIEW("OpenServer#GodEquip", OSGodEquipPage);
