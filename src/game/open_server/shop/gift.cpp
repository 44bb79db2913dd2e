// Packs that are sold in steps, each dearer and richer than the one before.
#include "feature.h"
#include "game/bag/api.h"
#include "game/equip_gift/api.h"
#include "game/open_server/api.h"
#include "game/open_server/shop/commands.h"
#include "game/quest/api.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

// The offer's rows are positions in the filtered GetGiftList, while the server and `giftList_`
// count by the pack's own index. Whatever touches either of those has to go through GetIndex
// first.
class OSGiftCC : public BaseProtocol {
  SINGLETON(OSGiftCC)
  void Init() override {
    BaseProtocol::Init();
    packs_ = New<Offer>(
        Offer::Config{.rows = ON(GetGiftList),
                      .claim = [this](int row) { SendProto(OpenServerShopCmd::kBuyGift, GetIndex(row)); },
                      .cost = [this](int row) { return GetStep(row)["consume"][1]; },
                      .was =
                          [this](int row) {
                            // The old price is the `price` field of the same entry that `cost`
                            // reads, shown in the same kind of money.
                            const Value price = GetStep(row)["consume"][1];
                            return Value{{"type", price["type"]}, {"count", price["price"]}};
                          },
                      .awards = [this](int row) { return GetStep(row)["awards"]; },
                      .title = ON(GetTitle),
                      .desc = [] { return L("OpenServer.Gift"); },
                      .in_order = true,
                      .views = {"OpenServer#Gift"},
                      .remind = "OpenServerGift",
                      .done = "OpenServer_Gift",
                      .once = true});
    // GetGiftState(1) depends on the equipment gifts, so buying one can remove a row here without
    // any message of this class.
    Bind(EquipGift::EventBought, [this] { packs_->OnChange(); });
  }

  bool BuyAllGift() const { return packs_->IsDone(); }
  // Number of bought steps. The first pack also counts as bought once the player has bought any equipment
  // gift.
  int GetGiftState(int pack) const { return pack == 1 && EquipGift::IsBuyAny() ? 1 : giftList_[pack]; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerShopCmd::kGifts, packs_, [this](const List<int>& had) {
      // The counts are replaced before the event fires, so that listeners who call GetGiftState
      // see the new ones.
      giftList_ = had;
      Fire(OpenServer::EventGift);
    });
  }

  // Packs that are on sale today and have a step left.
  Value GetGiftList() const {
    // Built anew on each call, so rows move up when a pack is finished: with 3 of 3 steps bought,
    // 3 < 3 fails and the next pack takes its row.
    Value packs = Value::NewTable();
    for (const Value& pack : Cfg("SportsActivityCfg")["openGift"])
      if (pack["openDay"].Int() <= GetOpenServerDays() &&
          GetGiftState(int(pack["index"].Int())) < int(pack["awardLists"].Count()))
        packs.Push(pack);
    return packs;
  }
  int GetIndex(int row) const { return int(GetGiftList()[row]["index"].Int()); }
  // Steps are counted from 1, so the next one is the number bought plus 1: after one purchase it
  // is step 2.
  Value GetStep(int row) const { return GetGiftList()[row]["awardLists"][GetGiftState(GetIndex(row)) + 1]; }
  std::string GetTitle(int row) const {
    // A pack without a name of its own is called after the first award of its next step. The
    // numbers behind it are that step and the number of steps, such as 2 and 3 after one purchase.
    const Value pack = GetGiftList()[row], first = ItemApi::GetMyAwards(GetStep(row)["awards"])[1];
    return L("OpenServer.GiftStep", {pack["name"] ? pack["name"] : BagApi::GetConsumeName(first),
                                     GetGiftState(GetIndex(row)) + 1, pack["awardLists"].Count()});
  }

  List<int> giftList_;  // bought steps, by pack
  Own<Offer> packs_;
};
static const HandlerOf<class OpenServerCtrl, OSGiftCC> gift_handler;
PROVIDE(OpenServer::BuyAllGift, OSGiftCC::BuyAllGift);
PROVIDE(OpenServer::GetGiftState, OSGiftCC::GetGiftState);
// The first condition holds until pack 1 counts as bought, be it by an equipment gift; the second
// holds until the whole offer is done.
static const QuestWay equipment{"isEquipGift",
                                [](const Value&, const Value&) { return OpenServer::GetGiftState(1) != 1; }},
    packs{"isOpenServerGift", [](const Value&, const Value&) { return !OpenServer::BuyAllGift(); }};

class OSGiftPage : public PickPage {
  int GetFirst() const override { return 1; }
  std::string FormatTime(const std::string&) const override { return ""; }
};
VIEW("OpenServer#Gift", OSGiftPage);
