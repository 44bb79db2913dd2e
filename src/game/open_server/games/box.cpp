// Lucky boxes: each costs more stones than the one before, and holds another award of the pool.
#include "feature.h"
#include "game/bag/api.h"
#include "game/open_server/api.h"
#include "game/open_server/games/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/covered_cells.h"

// Keeps the award found in each box, and lets CoveredCells ask for it, for the price and for the
// texts. An opening goes to the server, and the list changes when the answer arrives.
class OSBoxCC : public BaseProtocol {
  SINGLETON(OSBoxCC)

  void Init() override {
    BaseProtocol::Init();
    const Value cfg = GetBoxCfg();
    // The number of boxes is read once here. Pool, price and texts are functions, so they follow
    // the current state.
    boxes_ = New<CoveredCells>(
        CoveredCells::Config{.count = int(cfg["maxGird"].Int()),
                             .pool = [] { return GetBoxCfg()["awards"]; },
                             .found = [this](int box) { return boxList_[box]; },
                             .cost = ON(GetPrice),
                             .lack = [] { return "七彩神石不足"; },
                             .question = ON(GetQuestion),
                             .names_price = true,
                             .open = [](int box) { SendProto(GamesCmd::kOpenBox, box); },
                             .desc = [] { return GetBoxCfg()["desc"].Str(); },
                             .counts = [] { return L("OpenServer.Tip16", {GetStones()}); },
                             .ends = [] { return EventTime::OpenDay(int(GetBoxCfg()["nDay"].Int())); },
                             .views = {"OpenServer#GiftBox"},
                             .remind = "OpenServerBox"});
  }
  // The price belongs to the next box: with two opened, the third entry of needCount is read.
  Value GetOpenConsume() const { return GetBoxCfg()["needCount"][boxes_->CountOpened() + 1]; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(GamesCmd::kBoxOpened, [this](int box, int award) {
      // The box must be entered before OnChange, so that what is redrawn already knows it. For box
      // 4 and award 7, entry 4 becomes 7, and the window of gains shows row 7 of the pool.
      boxList_.Set(box, award);
      boxes_->OnChange();
      OpenFlushByDef("WelfareGain", 0, "param", {{"award", GetBoxCfg()["awards"][award]}});
    });
    // This message carries the whole list, so it replaces what was known instead of adding to it.
    RegisterProtocol(GamesCmd::kBoxes, boxes_, [this](const List<int>& found) { boxList_ = found; });
  }

  static Value GetBoxCfg() { return Cfg("YoyoHappyCfg")["luckyGift"]; }
  static int GetStones() { return BagApi::GetItemNumInBagById(int(GetBoxCfg()["nItemId"].Int())); }
  Value GetPrice() const {
    const Value count = GetOpenConsume();
    // After the last box there is no count, and the empty value is passed on instead of a price
    // without an amount.
    return count ? Value{{"type", 0}, {"id", GetBoxCfg()["nItemId"]}, {"count", count}} : Value();
  }
  std::string GetQuestion() const {
    // Names the price beside the stones in the bag, so the player can compare them before
    // agreeing.
    return Format("开启消耗：七彩神石*%d\n当前拥有：七彩神石*%d", {GetOpenConsume(), GetStones()});
  }

  List<int> boxList_;  // award of each box; 0: closed
  Own<CoveredCells> boxes_;
};
static const HandlerOf<class OpenServerCtrl, OSBoxCC> box_handler;
PROVIDE(OSBox::GetOpenConsume, OSBoxCC::GetOpenConsume);

// Adds just the layout. The behaviour comes from CoveredCellsPage.
class OSBoxPage : public CoveredCellsPage {
  void InitSkin() override { config_tab = {{"open_server_games_ui_cfg", 1}}; }
};
VIEW("OpenServer#GiftBox", OSBoxPage);
