// The window that sells gifts for the battle pet.
#include "game/nobility/api.h"
#include "game/pet/api.h"
#include "game/pet_gift/pet_gift_cc.h"
#include "game/ring/api.h"
#include "game/ring/types.h"
#include "ui/widget/role_display.h"

using enum OBJ_ATTR::Key;

// Owns the gift data and sets up two reminders: one for a gift that can be bought now, one for an
// award that is ready.
class PetGiftCtrl : public BaseController {
  SINGLETON(PetGiftCtrl)
  void InitRemindItem() override {
    // CanBuy depends on the diamonds and the role's tier, so changes in these attributes run the
    // check again. The award's reminder needs no such link, as OnCut triggers it.
    AddRelatedAttr({ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_VIP_GRADE}, "PetGift");
  }
  void Init() override {
    BaseController::Init();
    // Created before the reminders are registered, because their checks read it.
    cc_ = New<PetGiftCC>();
    RegisterCheckRemind(
        [this] {
          return cc_->CanBuy(PetGiftCC::Palsy) || cc_->CanBuy(PetGiftCC::Speed) ||
                 cc_->CanBuy(PetGiftCC::Attack);
        },
        "PetGift");
    RegisterCheckRemind([this] { return cc_->GetCutFlag() == PetCmd::Able; }, "PetCutGift");
  }

 private:
  Own<PetGiftCC> cc_;
};
MODULE(PetGiftCtrl);

// The frame around the four pages. It puts marks on the tabs and passes each refresh on to its
// child pages.
class PetGiftView : public ActWindow {
  void LoadCallBack(int, int) override { OnRoleAttr({ACTOR_DIAMOND, ACTOR_BIND_DIAMOND}, ON(FlushPanel)); }
  void FlushPanel() override {
    const PetGiftCC& cc = *PetGiftCC::Instance;
    // A refresh may come while there is no tab bar; the pages are then left alone as well.
    if (!tabbar) return;
    for (int kind : {PetGiftCC::Palsy, PetGiftCC::Speed, PetGiftCC::Attack})
      tabbar->SetRemindByIndex(kind, cc.CanBuy(kind));
    // Tabs 1 to 3 match the gift kinds, and the award page follows as the fourth.
    tabbar->SetRemindByIndex(4, cc.GetCutFlag() == PetCmd::Able);
    for (const auto& page : view_def->child_group) FlushOpenByDef(page.get());
  }
};
VIEW("PetGift", PetGiftView);

// A gift with its price and button, for the pages.
struct GiftOffer {
  int kind, index;

  Value GetRow() const { return PetGiftCC::GetTypeCfg(kind)[index]; }
  bool IsEnough() const { return PetGiftCC::CanPay(GetRow()); }
  // Fills the price and the button of a page or a list cell, which must contain richPrice and
  // btnBuy. A bought gift has its button disabled. The glow needs an unbought gift and enough
  // diamonds, and also the tier if needs_nobility is set.
  void Show(const Panel& panel, bool needs_nobility) const {
    const Value row = GetRow();
    const bool done = PetGiftCC::Instance->HasBought(kind, index);
    // The effect is stretched to the button's size plus some air: a button 150 wide gives (150 +
    // 10) / 80, a scale of 2.
    const Size button = panel.N("btnBuy").GetContentSize();
    constexpr float kFrame = 80, kAir = 10;  // of the effect around the button
    panel.N("richPrice")
        .ParseRichText(L("PetGift.Price", {GlobalFunc::GetColorStr(IsEnough()), PetGiftCC::GetPrice(row)}),
                       20);
    panel.N("btnBuy")
        .SetText(L(done ? "PetGift.Bought" : "PetGift.Buy"))
        .SetEnabled(!done)
        .AddRemindEffect(
            !done && IsEnough() && (!needs_nobility || PetGiftCC::IsNoble(row)),
            {.scale_x = (button.width + kAir) / kFrame, .scale_y = (button.height + kAir) / kFrame});
  }
};

// Sells the first palsy gift beside a model of the pet.
class PetGiftPalsyPage : public SubView {
  static constexpr int kStage = 5;  // stage in which the pet is shown
  static constexpr GiftOffer kOffer{PetGiftCC::Palsy, 1};

  void InitSkin() override { config_tab = {{"pet_gift_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    using enum RoleDisplay::Part;
    pet_ = New<RoleDisplay>(this, "phPet", RoleDisplay::Parts{Wings, Body, Weapon});
    Click("btnBuy", [this] { PetGiftCC::Instance->Buy(kOffer.kind, kOffer.index); });
    OnRoleAttr({ACTOR_DIAMOND, ACTOR_BIND_DIAMOND}, ON(FlushPanel));
  }
  void FlushPanel() override {
    // The look is that of the fixed stage above, whatever stage the player's own pet has reached.
    const Value look = Pet::GetLookByStage(kStage), cfg = Cfg("BattlePetGift")[kOffer.kind];
    pet_->Show({.wings = int(look["wings"].Int()),
                .body = int(look["body"].Int()),
                .weapon = int(look["weapon"].Int())});
    N("labName").SetText(kOffer.GetRow()["name"]);
    N("richDesc").ParseRichText(Format(cfg["desc"].Str(), {kOffer.GetRow()["addValue"].Num() / 100}), 22);
    kOffer.Show(*this, false);
  }
  Own<RoleDisplay> pet_;
};
VIEW("PetGift#Palsy", PetGiftPalsyPage);

// One class serves both the speed and the attack page; the type in the view's definition tells
// which kind to list.
class PetGiftCommonPage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { Click("btnBuy", ON(OnClickBuy)); }
    // The kind comes from the slot that FlushPanel adds to the row. The cell's position serves as
    // the gift's index, so rows must stay in table order.
    GiftOffer GetOffer() const { return {int(data["slot"].Int()), index}; }
    void OnFlush() override {
      N("imgGift").SetImage(
          ResPath::GetPetGift("gift_icon_" + data["slot"].Str() + "_" + std::to_string(index)));
      N("labName").SetText(data["name"]);
      N("labAdd").SetText(L("PetGift.Add." + data["slot"].Str(), {data["addValue"].Num() / 100}));
      const int64_t tier = data["needVip"].Int();
      // A tier of 0 means that no nobility is needed, and the label stays empty.
      N("labNeed").SetText(tier ? L("PetGift.Need", {Nobility::GetBaronName(int(tier))}) : "");
      GetOffer().Show(*this, true);
    }
    bool CanSelect() const override { return false; }
    void OnClickBuy() {
      const int tier = int(data["needVip"].Int());
      // The tier is checked before the purchase starts, so a role of too low a tier gets a notice
      // naming the one it needs.
      if (!PetGiftCC::IsNoble(data))
        return ErrorRemind(L("PetGift.NotNoble", {Nobility::GetBaronName(tier)}));
      PetGiftCC::Instance->Buy(GetOffer().kind, index);
    }
  };

  void InitSkin() override { config_tab = {{"pet_gift_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), {}, ScrollDir::Horizontal);
    list_->SetItemsInterval(8);
    OnRoleAttr({ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_VIP_GRADE}, ON(FlushPanel));
  }
  void FlushPanel() override {
    const int kind = view_def->type;
    N("richDesc")
        .ParseRichText(
            Format(Cfg("BattlePetGift")[kind]["desc"].Str(), {PetGiftCC::Instance->GetAddPercent(kind)}), 22);
    std::vector<Value> rows;
    for (const Value& gift : PetGiftCC::GetTypeCfg(kind)) {
      // The row is copied because a slot is added to it, and the table itself must stay unchanged.
      rows.push_back(gift.Copy());
      rows.back().Set("slot", kind);
    }
    list_->SetDataList(rows);
  }
  Own<ListView> list_;
};
VIEW("PetGift#Speed PetGift#Attack", PetGiftCommonPage);

// The award for enough gifts: the cutting ring.
class PetGiftCutPage : public SubView {
  static constexpr int kCutRing = 1;

  void InitSkin() override { config_tab = {{"pet_gift_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    ring_ = CreateModel("phRing", ResPath::GetCutRingAnimPath);
    ring_->SetFrameInterval(0.15f);
    awards_ = CreateItemRow("phAward");
    Click("btnDo", [] {
      // The button stays enabled before the award is ready, so an early click gets an explanation
      // instead of a request.
      if (PetGiftCC::Instance->GetCutFlag() != PetCmd::Able) return ErrorRemind(L("PetGift.NotYet"));
      PetGiftCC::Instance->SendGetCutAward();
    });
  }
  void FlushPanel() override {
    const PetGiftCC& cc = *PetGiftCC::Instance;
    ring_->Show(int(Rings::GetCfg(kCutRing)["model"][1]["id"].Int()));
    awards_->SetData(Cfg("QieGeRingGiftCfg")["awards"]);
    const std::string skill = Ring::GetSpecialSkill(kCutRing, 1)["desc"].Str();
    // A skill without a description falls back to a fixed text.
    N("richSkill").ParseRichText(skill.empty() ? L("PetGift.CutRing") : skill, 18);
    std::string text;
    // Builds one line per requirement with the number of gifts bought so far, coloured by whether
    // it suffices. The line break goes before each line but the first, so none is left at the end.
    for (const Value& line : Cfg("QieGeRingGiftCfg")["require"]) {
      const int count = cc.GetBoughtCount(int(line["type"].Int()));
      text += (text.empty() ? "" : "\n") +
              Format(line["desc"].Str(), {GlobalFunc::GetColorStr(count >= line["count"].Int()), count});
    }
    N("richNeed").ParseRichText(text, 20, COLOR3B::GOLD1);
    // Of the three states, a claimed award disables the button and changes its text, a ready one
    // adds the mark, and one not yet earned leaves it plain.
    N("btnDo")
        .SetText(L(cc.GetCutFlag() == PetCmd::Got ? "Common.YiLingQu" : "Common.LingQu"))
        .SetEnabled(cc.GetCutFlag() != PetCmd::Got)
        .SetRemindFlag(cc.GetCutFlag() == PetCmd::Able);
  }
  Own<ModelAnimate> ring_;
  Own<ItemListView> awards_;
};
VIEW("PetGift#Cut", PetGiftCutPage);
