// The bargains of a day, and free gifts for buying certain ones, as a tab of OfferTabs on a BargainPage:
//
//   .offer = [this](int day) {
//     return BargainDay{.cfg = [day] { return GetDayCfg(day); },
//                       .has = [this, day](auto kind, int gift) { return HasGift(day, kind, gift); },
//                       .get = [this, day](auto kind, int gift) { SendProto(kBuyBargain, day, kind, gift); },
//                       .ends = &GetLeftTime}.Describe();
//   },
#pragma once
#include "ui/reward/offer.h"

struct BargainDay {
  enum Kind { Bought = 1, Free };
  // {giftList = {{type, id, count, Price, curPrice}}, freeGift = {{type, id, count, needBuy = {1, 2}}}}; a gift has a shopId if its number
  // on the server isn't its place.
  std::function<Value()> cfg;
  std::function<bool(Kind kind, int gift)> has;  // by the server's number
  std::function<void(Kind kind, int gift)> get;
  std::function<double()> ends;
  std::function<bool()> later;  // the day's gifts can't be bought yet

  Offer::Config Describe() const;

 private:
  struct Gift {
    Kind kind;
    Value cfg;
    int id;
  };
  Gift Find(int row) const;
  REWARD_STATE GetState(int row) const;
};
