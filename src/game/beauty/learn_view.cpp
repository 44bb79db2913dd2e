// The arts of a beauty, as cards side by side, of which the middle one is the largest.
#include "game/beauty/beauty_cc.h"
#include "game/role/api.h"
#include "game/tip/api.h"
#include "ui/cost/cost.h"

// A message with "param" chooses the beauty and builds her cards anew. Others, such as "learnt",
// only redraw the cards, so the list stays where the player scrolled it.
class BeautyLearnView : public DetailView {
  // `data`: {id, index}. The cards at both ends are empty, so that the first and the last art can stand in the middle.
  struct Card : BaseRender {
    int Get(const char* field) const { return int(data[field].Int()); }
    // Read anew on each call, so a press of the button works with the present price and not with
    // that of the last redraw.
    Upgrade GetUp() const { return BeautyCC::Instance->GetLearning(Get("id"), Get("index")); }

    void CreateChildCallBack() override { Click("btnLearn", ON(Learn)); }
    void Learn() {
      const Cost price(GetUp().price);
      // Collects the names of all parts that are short, joined by the Chinese word for "and". If
      // the result differs from GetMissing(), one error names them all and nothing is sent;
      // otherwise price.Send takes over.
      std::string missing;
      for (const Cost::Part& part : price.parts)
        if (!part.IsEnough()) missing += (missing.empty() ? "" : "和") + part.GetName();
      if (missing != price.GetMissing()) return ErrorRemind(L("Equip.Lack", {missing}));  // several
      price.Send([this] { BeautyCC::Instance->SendLearn(Get("id"), Get("index")); }, Get("index"));
    }
    bool CanSelect() const override { return false; }
    void OnFlush() override {
      view->setVisible(bool(data["index"]));
      if (!data["index"]) return;
      const Upgrade up = GetUp();
      const bool is_open = up.lack.empty();
      const Value cfg = Cfg("BeautyLearnProp")[up.slot];
      // The separator belongs to the name, so an art without one shows its number alone.
      N("labTitle")
          .SetText(L("Beauty.LearnStr",
                     {GlobalFunc::GetChinese(up.slot), up.name.empty() ? "" : " · " + up.name}));
      N("imgArt").SetImage(ResPath::GetBeauty("art_" + std::to_string(up.slot)));
      // A closed art shows what it lacks in place of the stage reached; the highest level is
      // written for both.
      N("grpLack").SetVisible(!is_open);
      N("richLack").ParseRichText(up.lack, 18, COLOR3B::GRAY2);
      N("grpCurr").SetVisible(is_open);
      N("richLimit").ParseRichText(L("Beauty.LearnMaxStr", {cfg["maxAddLev"]}), 18);
      // Level 1 stands for nothing learnt yet, hence the minus one: level 5 reads as stage 4.
      N("richCurr")
          .ParseRichText(L("Beauty.LearnCurrStr") + (up.level > 1 ? L("Beauty.LearnStageStr", {up.level - 1})
                                                                  : L("Beauty.LearnNoStr")),
                         18);
      std::string gains;
      for (const Value& attr : RoleApi::FormatRoleAttrStr(cfg["props"], false))
        gains += attr["type_str"].Str() + " " + attr["value_str"].Str() + "\n";
      N("richGains").ParseRichText(gains);
      N("grpConsume").SetVisible(!up.IsTop());
      N("labMax").SetVisible(up.IsTop());
      Cost price(up.price);
      // Parts of which nothing is needed are left out of the text. Only this copy is trimmed;
      // Learn makes its own Cost.
      std::erase_if(price.parts, [](const Cost::Part& part) { return !part.need; });
      N("richLearn").ParseRichText(price.GetText());
      N("btnLearn").SetRemindFlag(up.CanDo());
    }
  };

  void InitSkin() override { config_tab = {{"beauty_ui_cfg", 6}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView(
        "phList", "phCell", ClassOf<Card>(), [this](int card) { Center(card, 0.3f); }, ScrollDir::Horizontal);
    // Keeps the sizes right while the player drags the list, not only after a tap.
    list_->AddScrollEvent(ON(Arrange));
    Click("richWay", [] { TipApi::OpenWayTipById(int(Cfg("BeautyCfg")["nItemId"].Int())); });
    // Prices and dots depend on the bag, so the cards are redrawn in place without being rebuilt.
    OnBagChange([this] { list_->RefreshCurItems(); });
  }
  void OnFlush(const Value& t, int) override {
    if (const Value chosen = t["param"]["id"]) Show(int(chosen.Int()));
    if (t["learnt"]) PlayEffectOnceNew(31);
    list_->RefreshCurItems();
  }

  void Show(int id) {
    N("labTitle").SetText(L("Beauty.Learns", {BeautyLevels::GetCfg(id)["name"]}));
    constexpr int kFirst = 10;  // level of the first art
    // Below the level of the first art the item is of no use to her yet, so the way to get it is
    // hidden: at 9 it is not shown, at 10 it is.
    N("richWay")
        .ParseRichText(
            L("Beauty.GetLearnItem", {ItemData::GetItemName(int(Cfg("BeautyCfg")["nItemId"].Int()))}))
        .SetVisible(BeautyCC::Instance->GetBeautyVo(id).lv >= kFirst);
    std::vector<Value> cards{Value::NewTable()};
    for (int index = 1; Cfg("BeautyLearnProp")[index]; ++index)
      cards.push_back({{"id", id}, {"index", index}});
    cards.push_back(Value::NewTable());
    list_->SetDataList(cards);
    // Cards count from 1 and the first is empty, so art 2 is card 3. The max makes art 1 the
    // choice when none can be learnt, and 0 seconds jumps there without scrolling.
    Center(std::max(BeautyCC::Instance->GetCanLearn(id), 1) + 1, 0);
  }
  void Center(int card, float seconds) {
    XListView& view = *list_->GetView();
    // Called for its effect, not its result: the position of the card read below is right only
    // once the cards are placed.
    view.getInnerPosition();  // places the cards
    const BaseRender* item = list_->GetItemAt(card);
    if (!item) return;
    // The list has to move by the card's distance from the middle. With a width of 800 and a card
    // at 340, the inner position becomes 60.
    const float at = view.getContentSize().width / 2 - item->GetView()->getPosition().x;
    seconds ? view.scrollToX(at, seconds) : list_->MoveToPos(at);
    Arrange();
  }
  void Arrange() {
    constexpr float kVanish = 1020;  // points from the middle at which a card would vanish
    XListView& view = *list_->GetView();
    // The middle of the window in the coordinates of the cards, which move with the inner
    // position.
    const float middle = view.getContentSize().width / 2 - view.getInnerPosition().x;
    for (const auto& card : list_->GetAllItems())
      card->SetScale(1 - std::abs(card->GetView()->getPosition().x - middle) / kVanish);
  }

  Own<ListView> list_;
};
VIEW("BeautyLearn", BeautyLearnView);
