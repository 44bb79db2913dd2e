// Events that the server opens for some days, by its numbers. Conditions name them: {SysActivityOpen = 12}.
#pragma once

namespace SysActivityType {
enum : int {
  Anniversary = 1,
  Back = 2,
  CSBird = 3,
  CSCharge = 4,
  CSChess = 5,
  CSDragon = 6,
  CSRoulette = 7,
  CSSachet = 8,
  CSSword = 9,
  CSTiger = 10,
  CSTurntable = 11,
  CelebrationMount2 = 12,
  CelebrationWing = 13,
  CelebrationWing2 = 14,
  DailyChargeAppraisal = 15,
  DailyChargeCard = 16,
  Feedback = 17,
  GoldTurn = 18,
  HappPuzzle = 19,
  LuckCard = 20,
  MakeWish = 21,
  NewYearEve = 22,
  QZBT = 23,
  RichMan = 24,
  SevenStar = 25,
  Shake = 26,
  Thousand = 27,
  WingAct = 28,
  XFSL = 29,
};
}  // namespace SysActivityType
