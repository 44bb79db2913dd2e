// When the secret area is open, as client and local server reckon it.
#pragma once

struct SecretDays {
  int open = 0;              // days since the server opened
  int cross = 0, times = 0;  // days since it last joined the cross server, and how often it has
};

inline bool IsSecretOpen(int circle, const SecretDays& days, bool is_there) {
  constexpr int kCircle = 10, kFirst = 15, kAlone = 18, kCross = 5;
  if (circle < kCircle || days.open <= kFirst) return false;
  if (days.times > 1 || (is_there && days.cross >= kCross)) return true;
  if (is_there) return false;
  return days.times ? days.cross >= kCross : days.open >= kAlone;
}
