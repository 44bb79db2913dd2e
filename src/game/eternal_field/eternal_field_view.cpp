// The window of both fields, and their panels.
#include "game/eternal_field/eternal_field_cc.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/cost/cost.h"
#include "ui/window/habits.h"

VIEW("EternalField", ClosesWithScene<StartsAtRedDot<BigWindow>>);
VIEW("EternalField#Field", SubTabView);
VIEW("EternalField#Fly", SubTabView);

// Serves both fields. What differs between them is asked of cc_, mainly whether the field has
// kings.
class EternalFieldBasePage : public BossFieldPage {
  // None for totems.
  bool HasDot(const Value& boss) const override { return cc_->HasKings() && BossFieldPage::HasDot(boss); }
  // The base class fills in its texts first, and one of them is then replaced here. The reverse
  // order would let it write over the line about kills.
  void UpdateCondCost() override {
    BossFieldPage::UpdateCondCost();
    const int kills = cc_->GetChallengeTimes();
    // Without a condition the heading above would stand over nothing.
    const bool has_cond = !field->GetCond(LayerOf(select_data), BossOf(select_data)).empty();
    // With a condition, the kills go to their own line; without one, they take the place of the
    // condition. The fifth boss of a field with kings shows a fixed text instead of the number, as
    // he costs no kill.
    N(has_cond ? "richPoints" : "richCond")
        .ParseRichText(cc_->HasKings() && BossOf(select_data) == EternalFieldCmd::kKing
                           ? L("EternalField.King")
                           : L("EternalField.Tip12", {GlobalFunc::GetColorStr(kills > 0), kills}),
                       18);
  }
  // The base class, with its field, is constructed before this member. Find gives null for a
  // foreign field and cc_ is used unchecked, so this page may be registered only for views of the
  // two fields.
  EternalFieldCC* cc_ = EternalFieldCtrl::Instance->Find(field);
};
VIEW("EternalField#Field#Totem", EternalFieldBasePage);
VIEW("EternalField#Fly#Fly", EternalFieldBasePage);

class EternalFieldOptView : public BossFieldPanel {
  struct Row : Cell {
    void CreateChildCallBack() override {
      Cell::CreateChildCallBack();
      Click("btnDo", [this] {
        // The field is looked up by the scene at the time of the click, and nothing is sent if the
        // role is in no such scene.
        if (BossField* field = BossField::AtScene(SceneApi::GetSceneId()))
          field->AskRevive(int(data["nBossId"].Int()));
      });
    }
    void OnFlush() override {
      Cell::OnFlush();
      if (data["is_king"]) N("labName").SetColor(Color3B{0xff, 0x6d, 0x1d});
      N("btnDo").SetVisible(data["can_revive"] && data["rests"]);  // a boss with a countdown needs no revival
    }
  };

  void InitSkin() override { config_tab = {{"eternal_field_skin", 1}}; }
  RenderClass GetListRender() override { return ClassOf<Row>(); }
  Value GetBossList() override {
    Value bosses = BossFieldPanel::GetBossList();
    // Set on each boss, not only on the king, so that Row can tell them apart without knowing the
    // field.
    for (Value boss : bosses) boss.Set("is_king", cc_->HasKings() && boss["index"] == EternalFieldCmd::kKing);
    return bosses;
  }
  void LoadCallBack(int, int) override { Click("richWay", ON(Buy)); }
  void FlushPanel() override {
    FlushList();
    const int buys = cc_->GetBuyTimes();
    N("labRevive").SetText(L("EternalField.Revives", {cc_->GetReviveTimes()}));
    N("labPoint").SetText(L("EternalField.Kills", {cc_->GetChallengeTimes()}));
    const std::string way = L("Common.CanPurchase") + ">>";
    // While kills can still be bought, the text is green and underlined like a link. At 0 it turns
    // grey, and Buy then returns at once.
    N("richWay").ParseRichText(buys ? L("Common.UnderLine", {way}) : way, 18,
                               buys ? COLOR3B::GREEN : COLOR3B::GRAY);
  }

  // Asks before buying. It does nothing when the config has no price or today's purchases are used
  // up.
  void Buy() {
    const Value price = cc_->GetRootCfg()["buyConsume"][1];
    const int times = cc_->GetBuyTimes();
    if (!price || !times) return;
    // The price is captured by value, because the dialog is answered after this method has
    // returned. SendBuy runs only from the callback given to Cost, not directly on the answer.
    Alert* dialog = ShowCommon(alert_, L("EternalField.Tip4", {price["count"]}),
                               [this, price] { Cost(price).Send([this] { cc_->SendBuy(); }); });
    // ShowCommon may return null, and then there is no dialog to add the remaining purchases to.
    if (dialog)
      dialog->SetAdditionStr(L("EternalField.Tip5", {times}), AlertAdditionPos::Follow, COLOR3B::GREEN);
  }

  // Found through the field of the base class, as in the page, so each of the two panels talks to
  // its own EternalFieldCC.
  EternalFieldCC* cc_ = EternalFieldCtrl::Instance->Find(field);
  Own<Alert> alert_;
};
VIEW("EternalFieldOpt", EternalFieldOptView);
VIEW("EternalFieldFlyOpt", EternalFieldOptView);
