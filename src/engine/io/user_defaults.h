// Small values that the player's device keeps: switches, volumes, the last account. They are written to the
// data path once a frame at most.
#pragma once
#include <map>
#include <string>

class UserDefaults {
 public:
  UserDefaults();
  ~UserDefaults();

  int getInteger(const std::string& key) const;       // 0 when missing
  std::string getText(const std::string& key) const;  // "" when missing
  void setInteger(const std::string& key, int value) { setText(key, std::to_string(value)); }
  void setText(const std::string& key, const std::string& value);

 private:
  void Save();
  std::map<std::string, std::string> values_;
  bool changed_ = false;
};
