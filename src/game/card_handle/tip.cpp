// Cards are activated in the book.
#include "game/card_handle/card_handlebook_cc.h"
#include "ui/equip/tip_section.h"

namespace {

constexpr ItemKinds::Set kCards{{ItemKinds::itCardBoss1, ItemKinds::itCardBeauty},
                                ItemKinds::itShenZhuangCard,
                                ItemKinds::itChuanShiCard};

const CardBook::Card* GetCard(const TipItem& tip) {
  const CardHandlebookCC* cc = CardHandlebookCC::Instance;
  return cc ? cc->GetBook().FindByItem(tip.cfg->id) : nullptr;
}
bool IsActive(const TipItem& tip) { return CardHandlebookCC::Instance->CheckIsActiveByItem(tip.cfg->id); }

const TipSection gives{20, kCards, [](TipText& tip) {
                         const CardBook::Card* card = GetCard(tip);
                         if (!card) return;
                         tip.Title(L("CardHandlebook.Gives")).Attrs(CardHandlebookCC::GetCardProp(*card, 1));
                       }};
const TipDesc description{kCards, [](const TipItem& tip) {
                            return GetCard(tip) && IsActive(tip) ? L("CardHandlebook.Active")
                                                                 : ItemData::GetItemDesc(tip.cfg->id);
                          }};
const TipAct activate{
    {.place = 5,
     .name = "CardHandlebook.BtnActivate",
     .kinds = kCards,
     .shows = [](const TipItem& tip) { return GetCard(tip) && !IsActive(tip); },
     .run =
         [](const TipItem& tip) { Feature::OpenViewByDef(CardHandlebookCC::GetPage(GetCard(tip)->cls)); }}};

}  // namespace
