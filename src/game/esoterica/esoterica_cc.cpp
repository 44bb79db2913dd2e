/*
 * Keeps the client's record of the worn books and gives it to two shared lines, one for wearing
 * and one for making better books. Messages from the server reach the list through Put, and
 * OnChange then wakes both lines, because a worn book also counts as material. Sending a request
 * leaves the list as it is; the server's answer changes it. Recipes are read from the table by
 * level and place, and Mix turns a chosen one into the series of the books to use up.
 */
#include "game/esoterica/esoterica_cc.h"

#include "game/bag/api.h"
#include "game/bag/bag_data.h"

namespace {

// The tip of a book in the bag opens the page, where the player chooses the book to read.
struct BookLine : EquipLine {
  using EquipLine::EquipLine;
  // Without a place the book is not a worn one, and the line offers nothing for it. With a place
  // the base class decides.
  std::vector<Act> GetActs(const ItemPtr& book, std::optional<int> pos) const override {
    return pos ? EquipLine::GetActs(book, pos) : std::vector<Act>();
  }
};

}  // namespace

static Value GetLevels() { return Cfg("SecretSkillCombin")["allLevel"]; }

void EsotericaCC::RegisterAllProtocols() {
  RegisterProtocol(EsotericaCmd::kOne, [this](const EsotericaCmd::Book& worn) {
    Put(worn);
    OnChange();
  });
  // The full list replaces the old one, so a place that the message leaves out becomes empty. The
  // lines are told once, after the last book is in.
  RegisterProtocol(EsotericaCmd::kAll, [this](const List<EsotericaCmd::Book>& all) {
    list_.Clear();
    for (const EsotericaCmd::Book& worn : all) Put(worn);
    OnChange();
  });
  RegisterProtocol(EsotericaCmd::kMixed, mixes_, [this](bool has_worked) {
    constexpr int kMade = 61;  // an effect
    if (has_worked) PlayEffectOnceNew(kMade);
  });
}

// Places run from 1 to MaxCount, and a message with another place is dropped. Id 0 stores null,
// which GetVo hands out as an empty place. ToItem gets just the id, so the bind flag has to be set
// afterwards.
void EsotericaCC::Put(const EsotericaCmd::Book& worn) {
  if (worn.pos < 1 || worn.pos > MaxCount) return;
  const ItemPtr book = worn.item_id ? ItemData::ToItem(worn.item_id) : nullptr;
  if (book) book->is_bind = worn.is_bind;
  list_.Set(worn.pos, book);
}

void EsotericaCC::OnChange() {
  line_->OnChange();
  mixes_->OnChange();
}

void EsotericaCC::Init() {
  BaseProtocol::Init();
  line_ = New<BookLine>(
      EquipLine::Config{.kinds = ItemKinds::GetIsEsoterica,
                        .worn = ON(GetVo),
                        .wear = [this](int, const Series& book) { SendDress(book); },
                        .off = ON(SendOff),
                        .name = [](int pos) { return Language("Esoterica")["Name2"][pos].Str(); },
                        .page = "Skill#Esoterica#DouJi",
                        .choose = "EsotericaChoose",
                        .remind = "EsotericaUp",
                        .cond = "CondId196"});
  // The slots of this line are the levels of the recipe table, not the six places. The place is
  // the row of an upgrade within its level.
  mixes_ = New<UpgradeLine>(UpgradeLine::Config{
      .count = int(GetLevels().Count()),
      .next = ON(GetCompoundList),
      .send = [this](const Upgrade& up, bool) { Mix(up); },
      .name =
          [](int level) { return Language("Esoterica")["Name"][GetLevels()[level]["nLevel"].Int()].Str(); },
      .views = {"Skill#Esoterica#EsotericaMix", "EsotericaMix"},
      .remind = "EsotericaMix",
      .opens_on = {}});
}

// --- making books ---

bool EsotericaCC::IsOffered(int level) { return GetLevels()[level]["openDay"].Int() <= GetOpenServerDays(); }

int EsotericaCC::GetPrimary(int pos) { return int(Cfg("SecretSkillCombin")["primary"][pos].Int()); }

// The book's stype serves as the level and its suitId as the place, so this is the recipe that
// uses up this book.
Value EsotericaCC::GetNextCfg(const ItemCfg& book) { return GetLevels()[book.stype]["allPos"][book.suitId]; }

Value EsotericaCC::GetSkillCfg(int item_id) { return Cfg("SecretSkill")["skill"][item_id]; }

// Looks only in the place that the book's own config names. Another book worn there gives false.
bool EsotericaCC::IsWorn(int item_id) const {
  const ItemPtr worn = GetVo(ItemData::GetItemConfig(item_id)->suitId);
  return worn && worn->item_id == item_id;
}

// Gives one upgrade for each place that has a recipe at this level, and none while the level is
// not offered yet.
std::vector<Upgrade> EsotericaCC::GetCompoundList(int level) const {
  std::vector<Upgrade> ups;
  if (!IsOffered(level)) return ups;
  for (int pos = 1; pos <= MaxCount; ++pos) {
    const Value recipe = GetLevels()[level]["allPos"][pos];
    if (!recipe) continue;
    const int book = int(recipe["needItemId"].Int()), made = int(recipe["nItemId"].Int());
    Upgrade up{.slot = level, .level = level + 1, .name = ItemData::GetItemName(made), .row = pos};
    up.from = ItemData::ToItem(book);
    up.to = ItemData::ToItem(made);
    up.attrs = ItemData::GetItemConfig(book)->staitcAttrs;
    up.next_attrs = ItemData::GetItemConfig(made)->staitcAttrs;
    // The price is what the bag must still give. A recipe for 3 books costs 2 when one of them is
    // worn.
    up.price = {{"type", 0}, {"id", book}, {"count", recipe["needCount"].Int() - int(IsWorn(book))}};
    ups.push_back(std::move(up));
  }
  return ups;
}

// Uses the worn book first. The server counts only the levels that are offered today, which may have changed since the list was made.
void EsotericaCC::Mix(const Upgrade& up) {
  // The chosen level is counted too: slot 2 with levels 1 and 2 on offer is sent as 2.
  int offered = 0;
  for (int level = 1; level <= up.slot; ++level) offered += IsOffered(level);
  const int64_t book = up.from->item_id;
  std::vector<Series> books;
  // An empty series stands for the worn book. It goes in before need is worked out, so that it
  // counts towards the total: 1 worn and a price of 2 make 3.
  if (IsWorn(int(book))) books.emplace_back();
  size_t need = books.size() + size_t(up.price["count"].Int());
  // A stack adds its series once for each piece until need is reached. If the bag has too few, the
  // list goes out short and the server refuses it by its count.
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    for (int64_t i = 0; item->item_id == book && i < item->num && books.size() < need; ++i)
      books.push_back(item->series);
  SendProto(EsotericaCmd::kMix, offered, up.row, books);
}
