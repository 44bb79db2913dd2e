// Tips of cards: attributes, and a button that opens the book.
#include "game/card_handle/card_handlebook_cc.h"
#include "ui/equip/tip_section.h"

namespace {

// Null stands for an item that is no card, and also for a controller that does not exist yet.
const CardBook::Card* GetCard(const TipItem& tip) {
  const CardHandlebookCC* cc = CardHandlebookCC::Instance;
  return cc ? cc->GetBook().FindByItem(tip.cfg->id) : nullptr;
}
// Uses Instance without a check, so callers ask GetCard first, which covers that case.
bool IsActive(const TipItem& tip) { return CardHandlebookCC::Instance->CheckIsActiveByItem(tip.cfg->id); }

const TipSection gives{20, CardBook::kItems, [](TipText& tip) {
                         const CardBook::Card* card = GetCard(tip);
                         if (!card) return;
                         // The last attribute is the card's special one.
                         const Value props = CardHandlebookCC::GetCardProp(*card, 1);
                         Value usual = Value::NewTable();
                         // Values count from 1, and the loop stops before the last: of four
                         // attributes, 1 to 3 are usual and the fourth gets its own title below,
                         // if its value is above 0.
                         for (int i = 1; i < int(props.Count()); ++i) usual.Push(props[i]);
                         tip.Title(L("CardHandlebook.Gives")).Attrs(usual);
                         if (const Value special = props[props.Count()]; special["value"].Num() > 0)
                           tip.Title(L("Tip.SpecialAttr")).Attrs(Value::List({special}), COLORSTR::RED);
                       }};
const TipBase base{CardBook::kItems, [](const TipItem&) { return Value(); }};  // `gives` has them
const TipDesc description{ItemKinds::GetIsCardBossType, [](const TipItem& tip) {
                            // An active card says so in place of its description. Otherwise the
                            // item's own text is used, or a general hint if that is empty.
                            if (GetCard(tip) && IsActive(tip)) return L("CardHandlebook.Active");
                            const std::string desc = ItemData::GetItemDesc(tip.cfg->id);
                            return desc.empty() ? L("CardHandlebook.Tip7") : desc;
                          }};
// The button shows only for a known card that is not active, which is why run can use GetCard
// without a check.
const TipAct activate{
    {.place = 5,
     .name = "CardHandlebook.BtnActivate",
     .kinds = CardBook::kItems,
     .shows = [](const TipItem& tip) { return GetCard(tip) && !IsActive(tip); },
     .run =
         [](const TipItem& tip) { Feature::OpenViewByDef(CardHandlebookCC::GetPage(GetCard(tip)->cls)); }}};

}  // namespace
