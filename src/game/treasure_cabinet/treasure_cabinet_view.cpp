/*
 * Shows the cabinet's window and the one page class that its four tiers share. The page takes its
 * tier from the view definition, leaves the goods to RewardPage, and adds token sources, paid
 * refresh and the daily count. Changes of diamonds or bag run FlushPanel, while the sources are
 * rebuilt each time the page is shown, so a role that has risen in level sees its new limits then.
 */
#include "game/ad/api.h"
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/holy_equip/api.h"
#include "game/scene/api.h"
#include "game/treasure_cabinet/treasure_cabinet_cc.h"
#include "ui/buy/discount_render.h"
#include "ui/common/links.h"
#include "ui/grid/grid_scroll.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"
#include "ui/window/act_window.h"

class TreasureCabinetCtrl : public HandlersCtrl<TreasureCabinetCtrl, TreasureCabinetCC> {
  SINGLETON(TreasureCabinetCtrl)
};
MODULE(TreasureCabinetCtrl);

class TreasureCabinetView : public ActWindow4 {
  void LoadCallBack(int index, int loaded_times) override {
    ActWindow4::LoadCallBack(index, loaded_times);
    // The window closes once another scene has loaded, except in this training room, where it
    // stays open.
    Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [this] {
      if (SceneApi::GetFubenId() != FubenID::TrainingRoom1) CloseHelper();
    });
  }
  // OnList may have put up this advertisement; it has no use once the window is seen.
  void ShowIndexCallBack(int) override { Ad::CloseAdByType(Ad::Treasure); }
};
VIEW("TreasureCabinet", TreasureCabinetView);

class TCBasePage : public RewardPage {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      const ItemCfgPtr cfg = ItemData::GetItemConfig(int(GetCfg()["awards"][1]["id"].Int()));
      N("labTitle").SetColor(UInt2C3b(cfg->color));
      // Stays empty for goods that are not holy equipment, and is still written at the end, so
      // that a cell flushed with new goods drops the old text.
      std::string text;
      if (ItemKinds::GetIsHolyEquip(cfg->type)) {
        // The same lookup by type and suit as in IsWanted, so text and dot speak of the same worn
        // piece. With none worn, the text says so instead of giving a stage.
        const ItemPtr worn = HolyEquip::GetVo(cfg->type, cfg->suitId);
        const std::string stage =
            worn ? L("TreasureCabinet.Stage", {ItemData::GetItemConfig(int(worn->item_id))->stype})
                 : L("Common.No");
        text = L("TreasureCabinet.Worn", {Language("HolyEquip")["Name"][cfg->suitId], stage});
        GetItem()->MarkIfBetter();
      }
      N("richMine").ParseRichText(text, 18, COLOR3B::BLUE3);
    }
  };
  struct WayCell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnWay", [this] {
        const std::string lack = data["lack"].Str();
        // The link is followed only if nothing is lacking; otherwise the reason floats up and the
        // page stays.
        lack.empty() ? GlobalFunc::HandleLink(data["link"]) : FloatingTopRightText(lack);
      });
    }
    void OnFlush() override {
      N("imgHead").SetImage(ResPath::GetBossIcon(Boss::GetMosterCfg(int(data["nBossId"].Int()))["modelid"]));
      N("richDesc").ParseRichText(L("TreasureCabinet.Way", {data["name"], data["token"], data["count"]}), 18);
    }
    // Only the button acts, so the row itself takes no selection.
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"treasure_cabinet_skin", 1}}; }
  Own<ListView> CreateList() override {
    return CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 2, 186);
  }
  void LoadCallBack(int index, int loaded_times) override {
    RewardPage::LoadCallBack(index, loaded_times);
    ways_ = CreateListView("phWayList", "phWayCell", ClassOf<WayCell>());
    ways_->SetItemsInterval(6);
    TimerTxt("labTime",
             [this] { return TimeUtil::FormatSecond2MS(cc_->GetLeftTime()) + L("TreasureCabinet.Time"); });
    const auto refresh = [this] {
      Cost::SendRefresh([this] { cc_->SendRefresh(tier_); });  // the server says what is lacking
    };
    // The interval swallows a quick second tap, which would otherwise pay for another refresh.
    Click("btnRefresh", refresh, {}, kRefreshInterval);
    N("labTimes").SetText(L("TreasureCabinet.Times", {TreasureCabinetCC::GetCfg(tier_)["refreshMax"]}));
    // Either kind of diamond can pay for a refresh, so both are watched.
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushPanel));
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int index) override {
    RewardPage::ShowIndexCallBack(index);
    Value rows = Value::NewTable();
    for (const Value& way : TreasureCabinetCC::GetWayCfg(tier_)) {
      // Copied, so that adding the token's name leaves the source row as it was. WayCell needs
      // that name for its description.
      Value row = way.Copy();
      row.Set("token", GetToken());
      rows.Push(row);
    }
    ways_->SetDataList(rows);
  }
  void FlushPanel() override {
    RewardPage::FlushPanel();
    N("richRefresh")
        .ParseRichText(Cost::OfDiamonds(TreasureCabinetCC::GetCfg(tier_)["needZx"]).GetPrice(), 18);
    N("richCount")
        .ParseRichText(L("TreasureCabinet.Count",
                         {GetToken(), cc_->GetCount(tier_), Cfg("TreasureCfg")["maxCount"][tier_]}));
  }
  std::string GetToken() const { return ItemData::GetItemName(TreasureCabinetCC::GetItemId(tier_)); }

  TreasureCabinetCC* cc_ = TreasureCabinetCC::Instance;
  // Must match the numbers of the tiers, from 1 for Hundred to 4 for Ancient, because it indexes
  // the configuration and goes into requests.
  const int tier_ = view_def->index;
  Own<ListView> ways_;
};
VIEW("TreasureCabinet#Hundred TreasureCabinet#Thousand TreasureCabinet#TenThousand TreasureCabinet#Ancient",
     TCBasePage);
