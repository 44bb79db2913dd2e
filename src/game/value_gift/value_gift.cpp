// Two offers a day, for diamonds. The player draws a reduction of the price first, and can then buy the gift.
#include "core/list.h"
#include "feature.h"
#include "game/value_gift/api.h"
#include "game/value_gift/commands.h"
#include "game/value_gift/types.h"
#include "ui/cost/cost.h"
#include "ui/reward/reward_row.h"
#include "ui/rich_text/scroll_num_view.h"

// Holds the server's last list of offers. Requests to draw or buy leave it unchanged, and the page
// follows only when the next kAll message replaces it.
class ValueGiftCC : public BaseProtocol {
  SINGLETON(ValueGiftCC)
  enum Operation { Draw = 1, Buy };
  void SendInfo() { SendProto(ValueGiftCmd::kAsk); }
  void SendReq(int offer, Operation operation) { SendProto(ValueGiftCmd::kDrawOrBuy, offer, operation); }

  struct Vo {
    bool flag = false;   // bought
    int64_t reduce = 0;  // diamonds off its price; 0: not drawn yet
    int exceed = 0;      // better than so many percent of all players
  };
  Vo GetVo(int offer) const { return list_[offer]; }

  static Value GetDayCfg() { return GetValueGifts(GetOpenServerDays()); }
  bool BuyAllGift() const {
    // Goes only as far as both the configuration and the server's list reach. With nothing in
    // either of them the count is 0 and the result is true.
    const int count = int(std::min(GetDayCfg()["buyAwards"].Count(), list_.Count()));
    for (int offer = 1; offer <= count; ++offer)
      if (!list_[offer].flag) return false;
    return true;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(ValueGiftCmd::kAll, [this](const List<ValueGiftCmd::Gift>& gifts) {
      // The list is replaced before the condition and the page are told, since both may read it at
      // once.
      list_.Clear();
      for (const ValueGiftCmd::Gift& gift : gifts)
        list_.Push({gift.is_bought != 0, gift.reduced, gift.percent});
      CheckCondType("ValueGiftDone");
      FlushOpenByDef("ValueGift#Value");
    });
  }

  List<Vo> list_;
};
PROVIDE(ValueGift::BuyAllGift, ValueGiftCC::BuyAllGift);

class ValueGiftCtrl : public BaseController {
  SINGLETON(ValueGiftCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<ValueGiftCC>();
    // The offers depend on the open day, so they are asked for at login and again when the day
    // changes.
    Bind({LoginEventType::RECV_MAIN_ROLE_INFO, OtherEventType::OPEN_DAY_CHANGE}, [this] { cc_->SendInfo(); });
  }

 private:
  Own<ValueGiftCC> cc_;
};
MODULE(ValueGiftCtrl);

VIEW("ValueGift", ActWindow);

class ValuePage : public SubView {
  // One offer, with a button that first draws and then buys. The cell remembers in "shown" which
  // reduction its wheels display, and compares it with the server's to tell a new draw from a
  // plain refresh.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      awards = CreateItemRow("phAward");
      const Placeholder& at = Ph("phNum");
      constexpr int kDigits = 5, kWidth = 50;
      wheels = New<ScrollNumView>(at.x, at.y, kWidth, at.h, kDigits, ResPath::GetCommonNum2("cz_num_"));
      at.parent.Add(wheels->GetView(), 99);
      Click("btnDo", ON(OnDo));
    }
    bool CanSelect() const override { return false; }

    // A reduction that was just drawn rolls in, and only then the price falls.
    void OnFlush() override {
      awards->SetData(data["awards"]);
      const int64_t reduce = ValueGiftCC::Instance->GetVo(index).reduce;
      // Only a step from "not drawn" to a reduction rolls. On the first flush "shown" is -1, so a
      // reduction drawn earlier appears without rolling.
      const bool rolls = shown == 0 && reduce > 0;
      // Stores the new value and compares the old one, so a repeated flush does not restart the
      // wheels. Going from 0 to 264 rolls, and a second flush with 264 leaves them alone.
      if (std::exchange(shown, reduce) != reduce)
        wheels->SetNum(reduce ? Value(reduce) : Value(), rolls, ON(Show));
      rolls ? void(N("btnDo").SetEnabled(false)) : Show();  // until then it reads "draw", but would buy
    }
    // Runs at once, or when the wheels have stopped. It reads the offer again, as a newer message
    // may have come while they rolled.
    void Show() {
      const auto vo = ValueGiftCC::Instance->GetVo(index);
      const int64_t price = data["needZx"].Int();
      N("labOld").SetVisible(vo.reduce > 0).SetText(L("ValueGift.Tip1", {price}));
      // With 264 off 880 this reads 616, and the line above shows the old 880.
      N("labPrice").SetText(L(vo.reduce ? "ValueGift.Tip2" : "ValueGift.Tip1", {price - vo.reduce}));
      N("labDesc").SetText(vo.exceed ? L("ValueGift.Tip3", {vo.exceed}) : "");
      SetBtn("btnDo",
             L(vo.flag     ? "ValueGift.Bought"
               : vo.reduce ? "ValueGift.Tip5"
                           : "ValueGift.Tip4"),
             !vo.flag);
    }
    // Follows the last message of the server, even if the wheels still roll.
    void OnDo() {
      const auto vo = ValueGiftCC::Instance->GetVo(index);
      if (!vo.reduce) return ValueGiftCC::Instance->SendReq(index, ValueGiftCC::Draw);
      // If the answer came before the cell was flushed, the reduction is 264 while "shown" is
      // still 0. Such a press was meant to draw, so it is dropped and does not buy.
      if (vo.flag || vo.reduce != shown) return;  // the button still reads "draw"
      // This price serves the client's side only. The request names the offer and the operation,
      // and the server works out the amount itself.
      Cost::OfDiamonds(data["needZx"].Int() - vo.reduce)
          .Send([this] { ValueGiftCC::Instance->SendReq(index, ValueGiftCC::Buy); }, index);
    }

    Own<ItemListView> awards;
    Own<ScrollNumView> wheels;
    // -1 differs from any reduction, 0 included, so the first flush sets the wheels.
    int64_t shown = -1;
  };

  void InitSkin() override { config_tab = {{"value_gift_skin", 1}}; }
  void LoadCallBack(int, int) override {
    cells_ = CreateCellGroup<Cell>(2, "phCell");
    CountToMidnight(this, "richTime", L("Common.DayLeft"), false);
  }
  void FlushPanel() override {
    // The day's offers are looked up at each flush, so a new day brings new ones to the same
    // cells.
    for (auto& cell : cells_) cell->SetData(ValueGiftCC::GetDayCfg()["buyAwards"][cell->GetIndex()]);
  }
  std::vector<Own<Cell>> cells_;
};
VIEW("ValueGift#Value", ValuePage);
