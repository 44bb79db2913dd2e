/*
 * Keeps the settings as texts in a map that is read from a JSON file once, at the start. Changes
 * go to the map at once, and the first one since the last Save posts the next, so many changes
 * share one write. The destructor saves what is still pending.
 */
#include "engine/io/user_defaults.h"

#include <nlohmann/json.hpp>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"

static std::string FilePath() { return UtilEx::getDataPath() + "defaults.txt"; }

UserDefaults::UserDefaults() {
  std::string text = UtilEx::readText(FilePath());
  auto stored = nlohmann::json::parse(text, nullptr, false);
  if (!stored.is_object() && !text.empty()) LogWarning("broken settings start anew: " + FilePath());
  for (auto& [key, value] : stored.items())
    if (value.is_string()) values_[key] = value;
}

UserDefaults::~UserDefaults() { Save(); }

int UserDefaults::getInteger(const std::string& key) const { return std::atoi(getText(key).c_str()); }

std::string UserDefaults::getText(const std::string& key) const {
  auto found = values_.find(key);
  return found == values_.end() ? "" : found->second;
}

void UserDefaults::setText(const std::string& key, const std::string& value) {
  // An unchanged value costs no write. An empty one is removed, as a missing key reads as ""
  // anyway.
  if (getText(key) == value) return;
  if (value.empty())
    values_.erase(key);
  else
    values_[key] = value;
  if (!std::exchange(changed_, true)) Engine::Instance->Post([this] { Save(); });
}

void UserDefaults::Save() {
  if (!std::exchange(changed_, false)) return;
  // dump would throw on text that isn't valid UTF-8; `replace` puts a substitute character there.
  UtilEx::writeText(FilePath(),
                    nlohmann::json(values_).dump(0, ' ', false, nlohmann::json::error_handler_t::replace));
}
