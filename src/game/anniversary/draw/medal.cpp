// Medals: each one that is handed in gives stars, and enough stars give an award.
#include "core/set_first.h"
#include "feature.h"
#include "game/anniversary/commands.h"
#include "game/anniversary/types.h"
#include "game/bag/api.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

// Holds which medals were handed in and whether the award was claimed. Both change only through
// server messages, each of which ends in OnChange(); stars, reminder and buttons are worked out
// from them when needed.
class AnniversaryMedalCC : public BaseProtocol {
  SINGLETON(AnniversaryMedalCC)

  void Init() override {
    BaseProtocol::Init();
    // There is something to do if the award can be claimed or the bag holds a missing medal.
    RegistRemind("AnniversaryMedal", "Anniversary#Medal",
                 [this] { return CanGet() || !GetToHandIn().empty(); });
    for (const Value& medal : GetMedalList())
      CommonCtrl::Instance->AddRelatedId({int(medal["nItemId"].Int())}, "AnniversaryMedal");
  }

  static Value GetMedalList() { return Cfg("WuyiMedalCfg")["MedalList"]; }
  // The awards, by merges; beyond the last row that one holds.
  static Value GetShowCfg() {
    // rows has to come first in this declaration, as row is made from it. If no row fits, the last
    // is taken: tables count from 1, so its place equals the count.
    const Value rows = Cfg("WuyiMedalCfg")["wardLibs"], row = CombineRow(rows);
    return (row ? row : rows[int64_t(rows.Count())])["awards"];
  }
  static int64_t GetTotalStar() { return kMedalStars; }

  bool IsGot() const { return isGot_; }
  bool GetFlag(int medal) const { return list_[medal]; }
  // Compares the number of medals handed in with the length of the table, so it holds only once
  // none is missing.
  bool IsComplete() const { return std::ranges::count(list_, true) >= int64_t(GetMedalList().Count()); }
  // Adds up the stars of the medals handed in: with stars of 1, 2 and 3, the first and third give
  // 4.
  int64_t GetStar() const {
    int64_t stars = 0;
    for (const Value& medal : GetMedalList())
      if (GetFlag(int(medal["index"].Int()))) stars += medal["star"].Int();
    return stars;
  }
  // The stars stay after the claim, so isGot_ is what keeps the award from being offered twice.
  bool CanGet() const { return !isGot_ && GetStar() >= GetTotalStar(); }
  // Gives medal numbers, not item ids, because kHandInMedal takes the number. A medal is listed
  // once, however many of it are in the bag.
  std::vector<int> GetToHandIn() const {  // medals in the bag that are still missing
    std::vector<int> medals;
    for (const Value& medal : GetMedalList())
      if (const int index = int(medal["index"].Int());
          !GetFlag(index) && BagApi::GetItemNumInBagById(int(medal["nItemId"].Int())) > 0)
        medals.push_back(index);
    return medals;
  }

  void SendActive(int medal) { SendProto(AnniversaryCmd::kHandInMedal, medal); }
  void SendGet() { SendProto(AnniversaryCmd::kClaimMedalAward); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(AnniversaryCmd::kMedals, [this](bool is_claimed, const List<bool>& medals) {
      isGot_ = is_claimed;
      SetFirst(list_, medals);
      OnChange();
    });
    RegisterProtocol(AnniversaryCmd::kMedalHandedIn, [this](int medal) {
      list_.Set(medal, true);
      OnChange();
    });
    RegisterProtocol(AnniversaryCmd::kMedalAward, [this](bool is_claimed) {
      isGot_ = is_claimed;
      OnChange();
    });
  }

  // The page and the reminder both depend on the two fields, so each handler must call this after
  // changing them.
  void OnChange() {
    FlushOpenByDef("Anniversary#Medal");
    DoRemindDelayTime("AnniversaryMedal");
  }

  bool isGot_ = false;
  List<bool> list_;  // by medal: it was handed in
};
static const HandlerOf<class AnniversaryCtrl, AnniversaryMedalCC> medal_handler;

class AnniversaryMedalPage : public SubActView {
  static constexpr int kAwards = 6;
  struct Cell : BaseRender {
    void CreateChildCallBack() override { item = CreateItemCell("phItem"); }
    void OnFlush() override {
      item->SetData(data["nItemId"]);
      // Grey until handed in. The cell's place serves as the medal's number here, while GetStar()
      // goes by the column index, so the rows of MedalList must stand in the order of their index.
      item->MakeGray(!AnniversaryMedalCC::Instance->GetFlag(index));
      N("labStar").SetText(L("AnniversaryDraw.Star", {data["star"]}));
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> item;
  };

  void InitSkin() override { config_tab = {{"anniversary_draw_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phGrid", "phCell", ClassOf<Cell>(), 5, 123);
    awards_ = CreateGridScroll("phAward", {}, ClassOf<ItemCell>(), 3, 90);
    Click("btnDo", ON(OnClickDo));
    Click("btnGet", [this] { cc_->SendGet(); });
    // Medals in the bag decide what can be handed in, and no festival message comes when the bag
    // changes.
    OnBagChange(ON(FlushPanel));
  }
  void FlushPanel() override {
    grid_->SetDataList(AnniversaryMedalCC::GetMedalList());
    FlushAwards();
    const int64_t stars = cc_->GetStar(), total = AnniversaryMedalCC::GetTotalStar();
    N("richStar")
        .ParseRichText(L("AnniversaryDraw.Stars", {GlobalFunc::GetColorStr(stars >= total), stars, total}),
                       18, COLOR3B::GOLD1);
    // The two flags differ here: medals are still missing, and some of them are in the bag. For
    // the award below both are CanGet().
    SetBtn("btnDo", "上 交", !cc_->IsComplete(), !cc_->GetToHandIn().empty());
    SetBtn("btnGet", L(cc_->IsGot() ? "Common.YiLingQu" : "Common.LingQu"), cc_->CanGet(), cc_->CanGet());
  }
  void FlushAwards() {
    Value shown = Value::NewTable(), last;
    for (const Value& award : AnniversaryMedalCC::GetShowCfg()) {
      // No break after the sixth award, as the loop must reach the last one for its name: of eight
      // awards the grid shows 1 to 6 and the text names the eighth.
      if (shown.Count() < kAwards) shown.Push(award);
      last = award;
    }
    awards_->SetDataList(shown);
    if (last) N("richName").ParseRichText(ItemData::GetItemNameRich(int(last["id"].Int())), 22);
  }
  double GetLastTime() const override { return EventTime::Of(SysActivityType::Anniversary); }

  void OnClickDo() {
    const std::vector<int> medals = cc_->GetToHandIn();
    if (medals.empty()) return ErrorRemind(L("AnniversaryDraw.NoMedal"));
    // One message for each medal. The list was made before the first was sent, so answers can't
    // change it during the loop.
    for (int medal : medals) cc_->SendActive(medal);
  }

  // Taken when the page is created, so AnniversaryMedalCC must exist by then.
  AnniversaryMedalCC* cc_ = AnniversaryMedalCC::Instance;
  Own<GridScroll> grid_, awards_;
};
VIEW("Anniversary#Medal", AnniversaryMedalPage);
