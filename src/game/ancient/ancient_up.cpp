// The window where worn pieces of the equipment of gods are made into better ones. A slot's first piece is exchanged for material, a seal
// is made of stones, and others can only be found.
#include "game/ancient/ancient_cc.h"
#include "game/ancient/api.h"
#include "game/bag/api.h"
#include "game/gods/api.h"
#include "game/role/api.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/recipe_chain.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/tip_section.h"

class AncientUpCtrl : public BaseController {
  SINGLETON(AncientUpCtrl)
  void Init() override;

 private:
  using Mix = AncientCC::Mix;
  Own<UpgradeLine> MakeLine(Mix mix, std::vector<std::string> views, Name remind);
  static std::vector<Upgrade> GetNext(Mix mix, int place);
  static void AddLower(std::vector<Upgrade>& list, const RecipeChain& chain);

  Own<UpgradeLine> base_, seals_, offers_, rare_, dragon_;
};
MODULE(AncientUpCtrl);

void AncientUpCtrl::Init() {
  BaseController::Init();
  base_ = MakeLine(Mix::Base, {"AncientUp#Mix"}, "AncientUp");
  seals_ = MakeLine(Mix::Seal, {"AncientUp#Seal"}, "AncientSeal");
  rare_ = MakeLine(Mix::Rare, {"AncientUp#Ext#Rare"}, "AncientExt");
  dragon_ = MakeLine(Mix::Dragon, {"AncientUp#Ext#Dragon"}, "AncientExtDragon");
  UpgradeLine::Config exchange = OffersPage::OfTable(
      "ExchangeGodEquip", [](int item_id) { AncientCC::Instance->SendExchange(item_id); });
  exchange.views = {"AncientUp#Exchange"};
  exchange.remind = "AncientExchange";
  offers_ = New<UpgradeLine>(std::move(exchange));
  Bind(Ancient::EventEquip, [this] {
    for (auto* line : {&base_, &seals_, &rare_, &dragon_}) (*line)->OnChange();
  });
  OnRoleAttr({OBJ_ATTR::ACTOR_FENGSHEN_LEVEL}, [this] { seals_->OnChange(); });
}

static Value GetParts(AncientCC::Mix mix) {
  return AncientCC::GetParts(mix, std::max(RoleApi::GetRoleBaseProf(), 1));  // 0 until the role is known
}

Own<UpgradeLine> AncientUpCtrl::MakeLine(Mix mix, std::vector<std::string> views, Name remind) {
  return New<UpgradeLine>(
      UpgradeLine::Config{.count = int(GetParts(mix).Count()),
                          .next = [mix](int place) { return GetNext(mix, place); },
                          .send =
                              [mix](const Upgrade& up, bool) {
                                const bool is_offer = !up.row;
                                if (is_offer) return AncientCC::Instance->SendExchange(int(up.to->item_id));
                                AncientCC::Instance->SendMix(mix, up.slot - 1, up.row);
                              },
                          .name = [mix](int place) { return GetParts(mix)[place]["name"].Str(); },
                          .views = std::move(views),
                          .remind = remind});
}

std::vector<Upgrade> AncientUpCtrl::GetNext(Mix mix, int place) {
  const Value part = GetParts(mix)[place];
  if (!AncientCC::IsOpen(part)) return {};
  const int slot = AncientCC::GetSlot(mix, place);
  RecipeChain chain{.recipes = part["allLev"],
                    .slot = place,
                    .worn = AncientCC::Instance->GetSlotData(slot),
                    .lack = [](const Value& recipe) {
                      const int64_t rank = recipe["needFsLev"].Int();
                      return FengShen::GetAttrLevel() < rank ? L("Ancient.NeedRank", {rank}) : "";
                    }};
  const Value first = part["allLev"][1]["needTakeOnItem"];
  if (mix == Mix::Base)
    for (const Value& offer : Cfg("ExchangeGodEquip"))
      if (offer["nItemId"] == first) chain.offer = offer;
  std::vector<Upgrade> list = chain.GetNext();
  if (mix == Mix::Base && chain.worn && list[0].IsTop()) list[0].lack = L("Ancient.Top");
  if (mix == Mix::Dragon) AddLower(list, chain);
  if (list.empty()) {  // nothing is worn, and the first piece can't be made
    const ItemCfgPtr found = ItemData::GetItemConfig(int(first.Int()));
    const bool has = BagApi::GetItemNumInBagById(found->id) > 0;
    list.push_back({.slot = place, .name = found->name, .lack = L(has ? "Equip.WearFirst" : "Ancient.Find")});
    list[0].to = ItemData::ToItem(found->id);
    list[0].next_attrs = found->staitcAttrs;
    list[0].attrs = CommonDataManagerApi::MulAtt(found->staitcAttrs, 0);
  }
  return list;
}

// Pieces of dragon slayers are made of two equal ones. The worn one counts, and lower grades can be made as well.
void AncientUpCtrl::AddLower(std::vector<Upgrade>& list, const RecipeChain& chain) {
  if (!chain.worn) return;
  if (!list[0].IsTop()) {
    Value part = list[0].price[1].Copy();
    part.Set("have", BagApi::GetItemNumInBagById(int(part["id"].Int())) + 1);
    list[0].price = Value::List({part});
  }
  for (int row = 1; chain.recipes[row] && chain.recipes[row]["needTakeOnItem"].Int() != chain.worn->item_id;
       ++row) {
    RecipeChain lower = chain;
    lower.worn = ItemData::ToItem(int(chain.recipes[row]["needTakeOnItem"].Int()));
    Upgrade up = lower.GetNext()[0];
    up.from = nullptr;
    up.attrs = CommonDataManagerApi::MulAtt(up.next_attrs, 0);
    list.push_back(std::move(up));
  }
}

// --- pages ---

VIEW("AncientUp", BigWindow);
class AncientMixPage : public WornMixPage {
 public:
  AncientMixPage() : WornMixPage("AncientSuit") {}
};
VIEW("AncientUp#Mix", AncientMixPage);
VIEW("AncientUp#Exchange", OffersPage);
VIEW("AncientUp#Ext", SubTabsAtRedDot);

// Seals and rare parts. Pieces that can't be made are found in the treasure hunt.
class AncientSealPage : public CompoundSubPage {
  void InitSkin() override {
    const bool is_below_tabs = view_def->view_key_t.size() > 2;
    config_tab = {{"ancient_up_skin", is_below_tabs ? 2 : 1}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    if (HasPh("phModel"))
      model_ = CreateModel("phModel", [](int item_id) {
        return TipLook::Get(TipItem(ItemData::ToItem(item_id), EquipTip::FROM_NORMAL));
      });
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHunt", [] { OpenViewByDef("Dream#Main"); });
  }
  void OnChoose(const Upgrade& up) override {
    if (model_) model_->Show(int(up.to->item_id));
    N("btnHunt").SetVisible(up.IsTop() && !up.from && !BagApi::GetItemNumInBagById(int(up.to->item_id)));
  }

  Own<ModelAnimate> model_;  // only for rare parts
};
VIEW("AncientUp#Seal", AncientSealPage);
VIEW("AncientUp#Ext#*", AncientSealPage);

class AncientSuitView : public FullSuitView {
  void InitSkin() override {
    FullSuitView::InitSkin();
    config_tab.push_back({"ancient_up_skin", 3});
  }
  void LoadCallBack(int index, int loaded_times) override {
    FullSuitView::LoadCallBack(index, loaded_times);
    constexpr int kSkill = 200;
    show_ = CreateModel("phShow", ResPath::GetSkillShowAnimPath);
    show_->Show(kSkill);
  }
  Own<ModelAnimate> show_;  // shows the suit's skill
};
VIEW("AncientSuit", AncientSuitView);
