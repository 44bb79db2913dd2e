// Bargains of each day. Whoever has bought those that it names gets another gift for nothing. After the first days there are other
// sets, and the server counts from 1 again.
#include "feature.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

class OSPreferentialCC : public BaseProtocol {
  SINGLETON(OSPreferentialCC)
  void Init() override {
    BaseProtocol::Init();
    days = New<OfferTabs>(
        OfferTabs::Config{.most = int(Cfg("PreferentialGiftCfg")["endDay"].Int()),
                          .offer = ON(GetDay),
                          .name = [](int day) { return GetDayCfg(day)["name"].Str(); },
                          .shows = &IsShown,
                          .refusal = [](int day) -> std::optional<std::string> {
                            if (day <= GetOpenServerDays()) return {};
                            return L("OpenServer.Tip72");
                          },
                          .start = [] { return IsShown(GetOpenServerDays()) ? GetOpenServerDays() : 0; },
                          .view = "OpenServer#Preferential",
                          .remind = "OpenServerPreferential"});
    Bind({LoginEventType::RECV_MAIN_ROLE_INFO, OtherEventType::OPEN_DAY_CHANGE}, [this] { SendProto(16); });
  }

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Misc;
    RegisterProtocol(16, [this](MsgReader& in) {
      list.Clear();
      for (int count = in.UChar(); count > 0; --count) {
        Vo vo{ReadCounts(in), ReadCounts(in)};
        list.Push(std::move(vo));
      }
      days->OnChange();
    });
    RegisterProtocol(17, [this](MsgReader& in) {
      const int day = in.UChar(), kind = in.UChar(), gift = in.UChar();
      if (day >= 1 && day <= int(list.Count()))
        (kind == Bought ? list.At(day).buyList : list.At(day).freeList).Set(gift, 1);
      days->OnChange();
    });
  }

 private:
  enum Kind { Bought = 1, Free };
  struct Vo {  // of a day; 1: the role has it
    List<int> buyList, freeList;
  };

  static int GetEarlyDays() { return int(Cfg("PreferentialGiftCfg")["openDay"].Int()); }
  static int GetDataDay(int day) { return day > GetEarlyDays() ? day - GetEarlyDays() : day; }
  static Value GetDayCfg(int day) {
    const Value cfg = Cfg("PreferentialGiftCfg");
    if (day <= GetEarlyDays()) return cfg["SixGift"][day];
    const int64_t sets = int64_t(cfg["recyclGift"].Count()),
                  turn = (GetDataDay(day) - 1) / cfg["perDay"].Int(1);
    return sets ? cfg["recyclGift"][turn % sets + 1] : Value();
  }
  // Those until tomorrow, of the same set of days as today.
  static bool IsShown(int day) {
    const int today = GetOpenServerDays();
    return day <= today + 1 && (day > GetEarlyDays()) == (today > GetEarlyDays()) && GetDayCfg(day);
  }

  // Its bargains, and then what is free.
  struct Gift {
    Kind kind = Bought;
    Value cfg;
    int id = 0;  // among those of its kind
  };
  static Gift GetGift(int day, int row) {
    const Value cfg = GetDayCfg(day);
    const int sold = int(cfg["giftList"].Count());
    return row <= sold ? Gift{Bought, cfg["giftList"][row], row}
                       : Gift{Free, cfg["freeGift"][row - sold], row - sold};
  }
  static Value GetGifts(int day) {
    Value gifts = Value::NewTable();
    for (int row = 1; const Value gift = GetGift(day, row).cfg; ++row) gifts.Push(gift);
    return gifts;
  }

  REWARD_STATE GetState(int day, int row) const {
    const Gift gift = GetGift(day, row);
    const Vo vo = list[GetDataDay(day)];
    if ((gift.kind == Bought ? vo.buyList : vo.freeList)[gift.id]) return GOT;
    if (day > GetOpenServerDays()) return LATER;
    if (gift.kind == Bought) return NOT;
    for (const Value& needed : gift.cfg["needBuy"])
      if (!vo.buyList[needed.Int()]) return LATER;
    return ABLE;
  }

  Offer::Config GetDay(int day) {
    return {.rows = [day] { return GetGifts(day); },
            .state = [this, day](int row) { return GetState(day, row); },
            .claim =
                [this, day](int row) {
                  const Gift gift = GetGift(day, row);
                  SendProto(17, UChar(GetDataDay(day)), UChar(gift.kind), UChar(gift.id));
                },
            .cost = [day](int row) { return GetPrice(GetGift(day, row), "curPrice"); },
            .was = [day](int row) { return GetPrice(GetGift(day, row), "Price"); },
            .discount = [day](int row) { return GetDiscount(GetGift(day, row)); },
            .awards = [day](int row) { return Value::List({GetGift(day, row).cfg}); },
            .refusal = [](int) { return L("OpenServer.Tip3"); },
            .desc = [] { return L("OpenServer.Preferential"); },
            .ends =
                [] {
                  const bool is_early = GetOpenServerDays() <= GetEarlyDays();
                  return EventTime::OpenDay(
                      int(Cfg("PreferentialGiftCfg")[is_early ? "openDay" : "endDay"].Int()));
                },
            .in_order = true,
            .once = true};
  }
  static Value GetPrice(const Gift& gift, const char* field) {
    if (gift.kind == Free) return {};
    return {{"type", tagAwardType::qatBindZS}, {"count", gift.cfg[field]}};
  }
  static std::string GetDiscount(const Gift& gift) {
    if (gift.kind == Free) return L("OpenServer.Free");
    const int64_t tenths = gift.cfg["curPrice"].Int() * 100 / std::max<int64_t>(gift.cfg["Price"].Int(), 1);
    return L("Common.Discount", {Value(double(tenths) / 10).Str()});
  }

  List<Vo> list;  // by the day as the server counts it
  Own<OfferTabs> days;
};

VIEW("OpenServer#Preferential", BargainPage);
