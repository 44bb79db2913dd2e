// The windows of an escort: to hire a cart, the panel on the way, and the awards at the end.
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/escort/api.h"
#include "game/escort/escort_cc.h"
#include "game/escort/types.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/guild/api.h"
#include "game/npc/api.h"
#include "game/scene/scene.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/window/activity_panel.h"

// Shows the three windows of an escort, fed by EscortCC and the table DartActivityCfg. The first
// lists the carts, and a cell's button checks the count and the price before it sends the request,
// asking the player first unless awards are doubled. The panel on the way passes the cart's state
// to Escort::LeadCart from its timer until the cart has arrived; its buttons and touches switch
// the automatic lead on and off. The last window shows the awards and answers the NPC at once.
class EscortView : public BigWindow {
  // One row of tBiaoche. The cell's index is sent as the tier, so the list must keep the order of
  // the table.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      awards = CreateItemRow("phAward");
      model = New<ModelAnimate>(&ResPath::GetMonsterAnimPath, N("grpModel"), GameMath::DirDownRight, "move");
      Click("btn", ON(OnHire));
    }
    void OnFlush() override {
      const int left = EscortCC::Instance->remineTime;
      N("labName").SetText(data["monName"]);
      N("labCount").SetText(left).SetColor(left > 0 ? COLOR3B::GREEN : COLOR3B::RED);
      N("richCost").ParseRichText(Format(data["needDesc"].Str(), {data["needValue"]}));
      awards->SetData(data["Awards"]);
      // The row's id is that of a monster, whose config names the model.
      model->Show(int(Boss::GetMosterCfg(int(data["id"].Int()))["modelid"].Int()));
    }
    // An empty node: a selected cell isn't marked, as only its button does anything.
    Node CreateSelectEffect() override { return {}; }

    // The checks go from the count to the price to the question, so the player isn't asked to
    // confirm what can't be done. The server checks count and price once more when the request
    // arrives.
    void OnHire() {
      EscortCC& cc = *EscortCC::Instance;
      constexpr int kLastPriced = 3;  // the server alone knows what further tiers cost
      const int tier = GetIndex();
      const Value money = GetCartPrice(data, tier, RoleData::Instance->GetRoleLevel());
      const Cost price(money);
      const bool may_recharge = money["type"] == tagAwardType::qatBindZS;
      if (cc.remineTime <= 0) return FloatingTopRightText(L("Escort.Tip5"));
      // A tier of 4 or more passes here unchecked. Below that, a lack of money offers a way to get
      // it only for prices in qatBindZS; others show the row's own text.
      if (tier <= kLastPriced && !price.IsEnough())
        return may_recharge ? price.OfferMissing() : FloatingTopRightText(data["notenoughDesc"].Str());
      if (cc.isDouble) return cc.SendStart(tier);
      // The lambda holds the tier alone and not the cell, so the answer doesn't depend on what the
      // cell shows by then.
      ShowCommon(
          alert, L("Escort.Tip1"), [tier] { EscortCC::Instance->SendStart(tier); }, Alert::Escort);
    }

    Own<ItemListView> awards;
    Own<ModelAnimate> model;
    Own<Alert> alert;
  };

  void InitSkin() override {
    config_tab = {{"escort_ui_cfg", 1}};
    root_node_off_pos = {};
  }
  void LoadCallBack(int, int) override {
    N("richDesc").ParseRichText(EscortCC::GetCfg()["descDouble"]);
    list_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 3, 440);
    Click("btnHelp", [] { RuleDescTipApi::Show(EscortCC::GetCfg()["desc"]); });
  }
  // Setting the list again also refreshes the count in the cells, which is how a message about
  // escorts left reaches the open window.
  void FlushPanel() override { list_->SetDataList(EscortCC::GetCfg()["tBiaoche"]); }

  Own<GridScroll> list_;
};
VIEW("Escort", EscortView);

class EscortOptView : public ActivityPanel {
  void InitSkin() override {
    config_tab = {{"escort_ui_cfg", 3}};
    confirmsExits = false;  // leaving the scene doesn't end the escort
  }
  void LoadCallBack(int, int) override {
    awards_ = CreateItemRow("phAward");
    N("richHelp").ParseRichText(L("Common.UnderLine", {L("Escort.Tip2")}), 20, COLOR3B::GREEN);
    Click("richHelp", ON(AskGuild));
    // Ends the automatic fighting first, because LeadCart gives no orders while it runs. If the
    // cart is in sight, the next UpdateTime takes up the lead; otherwise the role has to find it.
    Click("btnAuto", [this] {
      Guaji::SetGuajiType(GuajiType::None);
      cc_->SetAutoEscorting(true);
      if (!Scene::Instance->GetObjectByObjId(cc_->carHandler)) FindCart();
    });
    Click("btnFind", ON(FindCart));
    // A second touch in quick succession gives the role back to the player.
    Bind(LayerEventType::TOUCH_BEGAN, [this] {
      if (touches_.IsSecond()) cc_->SetAutoEscorting(false);
    });
  }
  void FlushPanel() override {
    N("labCar").SetText(EscortCC::GetCarCfg(cc_->quality)["monName"]);
    awards_->SetData(cc_->GetAwards());
  }
  double GetLastTime() override { return cc_->GetLastTime(); }
  std::string GetExitDesc() override { return L("Escort.AskGiveUp"); }
  std::string GetTimeStr() override {
    // Written only while time is left, so at 0 or below the text of the last positive second is
    // returned again.
    if (const double left = GetLastTime(); left > 0)
      time_ = L("Escort.Tip11", {TimeUtil::FormatSecond2MS(left)});
    return time_;  // the last text stays until the server ends the escort
  }

  void UpdateTime() override {
    // After the arrival the role has its order to go to the NPC, and leading ends until
    // SetAutoEscorting(true) clears the flag.
    if (cc_->isArrive) return;
    // Must come before LeadCart, which reads isAuto: a player who steers the role isn't pulled
    // back to the cart in the same call.
    if (GuajiCtrl::Instance->IsPlayerOpting()) cc_->SetAutoEscorting(false);
    cc_->isArrive = Escort::LeadCart(cc_->carHandler, cc_->isAuto, GetGoal());
  }
  // The fields are filled in the order in which Escort::Goal declares them: the tile where the
  // cart arrives, then the NPC.
  static Escort::Goal GetGoal() {
    const Value to = EscortCC::GetCfg()["Dest"];
    auto get = [&](Name field) { return int(to[field].Int()); };
    return {get("sceneid"), get("x"), get("y"), get("npcX"), get("npcY"), get("npcID")};
  }
  // After the escort the role needn't walk to the NPC at the end.
  void CloseCallBack() override {
    const Escort::Goal goal = GetGoal();
    // Both conditions matter: a panel closed during the escort leaves the walk going, and orders
    // to any other place are kept.
    if (!cc_->GetIsEscorting() && GuajiCtrl::Instance->IsSentTo({goal.npc_x, goal.npc_y}))
      GuajiCtrl::Instance->ClearAllOperate();
  }

  // A cart in the scene gives its own tile. One elsewhere is asked for at the server, whose answer
  // calls MoveToCar as well, so both ways end with the automatic lead on.
  void FindCart() {
    const SceneObj* cart = Scene::Instance->GetObjectByObjId(cc_->carHandler);
    if (!cart) return cc_->SendQueryCar();
    const Tile at = cart->GetLogicPos();
    cc_->MoveToCar(Scene::Instance->GetSceneId(), at.x, at.y);
  }
  void AskGuild() {
    if (!Guild::HaveGuild()) return FloatingTopRightText(L("Escort.Tip6"));
    const int scene_id = Scene::Instance->GetSceneId();
    const Tile at = Scene::Instance->GetMainRole()->GetLogicPos();
    // Reads like Name(12,34). The scene and the tile are passed twice more as bare numbers for the
    // message's own placeholders.
    const std::string place = Format("%s(%d,%d)", {Scene::Instance->GetSceneName(), at.x, at.y});
    Chat::SendChatMsg(CHANNEL_TYPE::GUILD,
                      L("Escort.Tip9", {place, scene_id, at.x, at.y, scene_id, at.x, at.y}),
                      {.cond = "CondId2"});
  }

  EscortCC* cc_ = EscortCC::Instance;
  // The last text from GetTimeStr.
  std::string time_;
  DoubleTouch touches_;
  Own<ItemListView> awards_;
};
VIEW("EscortOpt", EscortOptView);

// Hands the cart in as soon as the window opens.
class EscortEndView : public PopupView {
  void InitSkin() override { config_tab = {{"escort_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    awards_ = CreateItemRow("phList");
    Click("btnGoon", [] { GlobalFunc::TransferTo(int(EscortCC::GetCfg()["npcIndex"].Int()), true); });
  }
  // Runs when the window is shown, so the player needs no further click to answer the NPC; btnGoon
  // only leads to the place where the next cart is hired.
  void ShowIndexCallBack(int) override {
    const EscortCC& cc = *EscortCC::Instance;
    N("richCount")
        .ParseRichText(L("Escort.Tip10", {GlobalFunc::GetColorStr(cc.remineTime > 0), cc.remineTime,
                                          EscortCC::GetCfg()["maxEscort"]}));
    // Uses the tier of the cart just led, and whether awards are doubled now.
    awards_->SetData(cc.GetAwards());
    NpcTalk::Answer(NPC_DIALOG_TYPE::ESCORT_END, 0);
  }
  Own<ItemListView> awards_;
};
VIEW("EscortEnd", EscortEndView);
