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

// Keeps one upgrade line for each kind of recipe and one for exchanges. A line asks GetNext what
// can be made at a place, and its send callback passes the chosen recipe to AncientCC, which sends
// it to the server.
class AncientUpCtrl : public BaseController {
  SINGLETON(AncientUpCtrl)
  void Init() override;

 private:
  using Mix = AncientCC::Mix;
  Own<UpgradeLine> MakeLine(Mix mix, std::vector<std::string> views, Name remind);
  static std::vector<Upgrade> GetNext(Mix mix, int place);
  static Value FindOffer(int slot);
  static Upgrade GetFound(int place, const Value& recipes);
  static void AddLower(std::vector<Upgrade>& list, const RecipeChain& chain);

  Own<UpgradeLine> base_, seals_, offers_, rare_, dragon_;
};
MODULE(AncientUpCtrl);

void AncientUpCtrl::Init() {
  BaseController::Init();
  // The view names tie each line to the page registered below under the same name, and remind
  // names its red dot.
  base_ = MakeLine(Mix::Base, {"AncientUp#Mix"}, "AncientUp");
  seals_ = MakeLine(Mix::Seal, {"AncientUp#Seal"}, "AncientSeal");
  rare_ = MakeLine(Mix::Rare, {"AncientUp#Ext#Rare"}, "AncientExt");
  dragon_ = MakeLine(Mix::Dragon, {"AncientUp#Ext#Dragon"}, "AncientExtDragon");
  UpgradeLine::Config exchange = OffersPage::OfTable(
      "ExchangeGodEquip", [](int item_id) { AncientCC::Instance->SendExchange(item_id); });
  exchange.views = {"AncientUp#Exchange"};
  exchange.remind = "AncientExchange";
  offers_ = New<UpgradeLine>(std::move(exchange));
  // A changed piece alters which recipe comes next, so the four lines made from recipes are
  // refreshed.
  Bind(Ancient::EventEquip, [this] {
    for (auto* line : {&base_, &seals_, &rare_, &dragon_}) (*line)->OnChange();
  });
  // Seal recipes ask for a rank among the gods, so a new rank can unlock one though no piece has
  // changed.
  OnRoleAttr({OBJ_ATTR::ACTOR_FENGSHEN_LEVEL}, [this] { seals_->OnChange(); });
}

static Value GetParts(AncientCC::Mix mix) {
  // For seals the profession becomes part of a script's name, so it has to be at least 1 even this
  // early.
  return AncientCC::GetParts(mix, std::max(RoleApi::GetRoleBaseProf(), 1));  // 0 until the role is known
}

// The number of places is read once, when the line is made. The callbacks capture just the kind
// and look the table up again at each call.
Own<UpgradeLine> AncientUpCtrl::MakeLine(Mix mix, std::vector<std::string> views, Name remind) {
  return New<UpgradeLine>(
      UpgradeLine::Config{.count = int(GetParts(mix).Count()),
                          .next = [mix](int place) { return GetNext(mix, place); },
                          .send =
                              [mix](const Upgrade& up, bool) {
                                // Requests count parts from 0. A part without nPos is known by its
                                // place, so place 3 is sent as 2, and the server adds the 1 again.
                                const int64_t pos = GetParts(mix)[up.slot]["nPos"].Int(up.slot);
                                AncientCC::Instance->SendMix(mix, int(pos) - 1, up.row);
                              },
                          .name = [mix](int place) { return GetParts(mix)[place]["name"].Str(); },
                          .views = std::move(views),
                          .remind = remind,
                          .opens_on = {&Upgrade::HasDot}});
}

// Lists what can be made at a place, counted from 1. The entry for the worn piece or empty slot
// comes first, and dragon slayers' lower pieces follow it. A part that isn't open yet gives an
// empty list.
std::vector<Upgrade> AncientUpCtrl::GetNext(Mix mix, int place) {
  const Value part = GetParts(mix)[place];
  if (!AncientCC::IsOpen(part)) return {};
  const int slot = AncientCC::GetSlot(mix, place, part);
  RecipeChain chain{.recipes = part["allLev"],
                    .slot = place,
                    .worn = AncientCC::Instance->GetSlotData(slot),
                    .lack = [mix](const Value& recipe) {
                      // The default is the comparison turned into a number: a seal recipe without
                      // needFsLev asks for rank 1, one of another kind for rank 0.
                      const int64_t rank = recipe["needFsLev"].Int(mix == Mix::Seal);
                      return FengShen::GetAttrLevel() < rank ? L("Ancient.NeedRank", {rank}) : "";
                    }};
  if (mix == Mix::Base) chain.offer = FindOffer(slot);
  // An empty rare or dragon slot has no recipe to start from, so its entry tells which piece to
  // look for.
  const bool is_found = !chain.worn && (mix == Mix::Rare || mix == Mix::Dragon);
  std::vector<Upgrade> list = is_found ? std::vector{GetFound(place, part["allLev"])} : chain.GetNext();
  if (mix == Mix::Base && chain.worn && list[0].IsTop()) list[0].lack = L("Ancient.Top");
  if (mix == Mix::Dragon && chain.worn) AddLower(list, chain);
  // Has to come after AddLower, which compares and replaces the prices as the recipes give them.
  for (Upgrade& up : list) up.price = Cost::FirstOf(up.price);
  return list;
}

// The first piece for a slot that is exchanged for material.
Value AncientUpCtrl::FindOffer(int slot) {
  // An offer without a sex takes the role's own and so fits both. Bracelets and rings have one
  // type for both hands, so slots 4 and 5 get the same offer. Without a match the result is empty.
  for (const Value& offer : Cfg("ExchangeGodEquip"))
    if (offer["sex"].Int(RoleApi::GetRoleSex()) == RoleApi::GetRoleSex() &&
        ItemData::GetItemConfig(int(offer["nItemId"].Int()))->type == AncientCmd::kTypes[slot])
      return offer;
  return {};
}

// A first piece that can only be found. The first recipe for the role's sex makes it, or takes it.
Upgrade AncientUpCtrl::GetFound(int place, const Value& recipes) {
  Value recipe;
  // The check for an empty recipe keeps the first match; later rows don't replace it.
  for (const Value& row : recipes)
    if (!recipe && row["sex"].Int(RoleApi::GetRoleSex()) == RoleApi::GetRoleSex()) recipe = row;
  // If the first recipe takes a worn piece, that piece is the one to find. Otherwise it is the one
  // that the recipe makes.
  const int64_t taken = recipe["needTakeOnItem"].Int();
  const ItemCfgPtr found = ItemData::GetItemConfig(int(taken ? taken : recipe["nItemId"].Int()));
  const bool has = BagApi::GetItemNumInBagById(found->id) > 0;
  // Multiplying the piece's attributes by 0 gives the empty slot the same attributes to compare
  // with.
  return {.slot = place,
          .name = found->name,
          .to = ItemData::ToItem(found->id),
          .attrs = CommonDataManagerApi::MulAtt(found->staitcAttrs, 0),
          .next_attrs = found->staitcAttrs,
          .lack = L(has ? "Equip.WearFirst" : "Ancient.Find")};
}

// Lower pieces of dragon slayers can be made as well. If a recipe takes the worn piece, that counts with those in the bag.
void AncientUpCtrl::AddLower(std::vector<Upgrade>& list, const RecipeChain& chain) {
  // At the top there is no next recipe, so the entry goes and all rows are tried. With 10 recipes
  // next is then 11 and the loop covers rows 1 to 10; if the next recipe is row 4, it covers 1 to
  // 3.
  if (list[0].IsTop()) list.clear();
  const int next = list.empty() ? int(chain.recipes.Count()) + 1 : list[0].row;
  for (int row = 1; row < next; ++row) {
    // Pretends that the piece this row takes is worn, so that the chain itself works out the entry
    // for the row.
    RecipeChain lower = chain;
    const int64_t taken = chain.recipes[row]["needTakeOnItem"].Int();
    lower.worn = taken ? ItemData::ToItem(int(taken)) : nullptr;
    const std::vector<Upgrade> ups = lower.GetNext();
    if (ups.empty() || ups[0].row != row) continue;  // for the other sex
    list.push_back(ups[0]);
    // The entry was worked out as if a lower piece were worn. It really makes an additional piece,
    // so it has no predecessor and its attributes start at 0.
    list.back().from = nullptr;
    list.back().attrs = CommonDataManagerApi::MulAtt(ups[0].next_attrs, 0);
  }
  // One piece in the bag and the same one worn give have = 2. Prices in another item stay as they
  // are.
  for (Upgrade& up : list) {
    if (up.price[1]["id"].Int() != chain.worn->item_id) continue;
    // Set works on a copy, so the entry that came with the price keeps its own values.
    Value part = up.price[1].Copy();
    part.Set("have", BagApi::GetItemNumInBagById(int(chain.worn->item_id)) + 1);
    up.price = Value::List({part});
  }
}

// --- pages ---

VIEW("AncientUp", BigWindow);
class AncientMixPage : public WornMixPage {
 public:
  AncientMixPage() : WornMixPage("AncientSuit", "AncientUp#Exchange") {}
};
VIEW("AncientUp#Mix", AncientMixPage);
VIEW("AncientUp#Exchange", OffersPage);
VIEW("AncientUp#Ext", SubTabsAtRedDot);

// Seals and rare parts. Pieces that can't be made are found in the treasure hunt.
class AncientSealPage : public CompoundSubPage {
  void InitSkin() override {
    // A key such as AncientUp#Ext#Rare has three parts and gets the second skin, while
    // AncientUp#Seal has two and gets the first.
    const bool is_below_tabs = view_def->view_key_t.size() > 2;
    config_tab = {{"ancient_up_skin", is_below_tabs ? 2 : 1}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    // OnChoose tells the two skins apart by model_, so it is made before the base class loads and
    // may choose a part.
    if (HasPh("phModel"))
      model_ = CreateModel("phModel", [](int item_id) {
        return TipLook::Get(TipItem(ItemData::ToItem(item_id), EquipTip::FROM_NORMAL));
      });
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHunt", [] { OpenViewByDef("Dream#Main"); });
    Click("btnDo", [this] {
      // A copy, so that clearing its lack for this press leaves the page's entry alone.
      Upgrade up = *ups->GetChosen();
      if (!Cost(up.price).IsEnough()) up.lack = "";  // names the missing material first
      line->Do(up, false);
    });
  }
  void OnChoose(const Upgrade& up) override {
    if (model_) model_->Show(int(up.to->item_id));
    N("btnHunt").SetVisible(up.IsTop() && !up.from);
    // At the top no recipe is left whose rank could be read.
    if (!model_ && !up.IsTop()) ShowRank(up);
  }
  // A seal names the rank that it needs also once the role has it.
  void ShowRank(const Upgrade& up) const {
    // The default of 1 has to match the one for seals in GetNext, or the label and the lock would
    // disagree.
    const int64_t rank = GetParts(AncientCC::Seal)[up.slot]["allLev"][up.row]["needFsLev"].Int(1);
    N("labLack")
        .SetText(rank > 0 ? L("Ancient.NeedRank", {rank}) : "")
        .SetColor(GlobalFunc::GetColor3B(FengShen::GetAttrLevel() >= rank));
  }

  Own<ModelAnimate> model_;  // only for rare parts
};
VIEW("AncientUp#Seal", AncientSealPage);
VIEW("AncientUp#Ext#*", AncientSealPage);

class AncientSuitView : public FullSuitView {
  void InitSkin() override {
    FullSuitView::InitSkin();
    // Added after the base class has set up its own skins, which stay in front.
    config_tab.push_back({"ancient_up_skin", 3});
  }
  void LoadCallBack(int index, int loaded_times) override {
    FullSuitView::LoadCallBack(index, loaded_times);
    constexpr int kSkill = 200;
    show_ = CreateModel("phShow", ResPath::GetSkillShowAnimPath);
    show_->Show(kSkill);
  }
  // Only the suit of all ten pieces: tips have the others.
  std::vector<SuitRow> GetList(const Value& shown) const override {
    // Type 1 is the first suit that MakeSuits returns. The page is handed on as it was asked for.
    return FullSuitView::GetList({{"page", shown["page"]}, {"type", 1}});
  }
  Own<ModelAnimate> show_;  // shows the suit's skill
};
VIEW("AncientSuit", AncientSuitView);
