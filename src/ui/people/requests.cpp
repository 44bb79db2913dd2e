/*
 * Keeps a list of players whose requests await an answer, and passes each answer to the configured
 * sender. Methods that alter the list end in OnChange, which updates the icon's number and then
 * notifies the owner.
 */
#include "ui/people/requests.h"

#include <algorithm>

#include "game/friend/api.h"
#include "ui/feature.h"

bool Requests::Add(PersonPtr who) {
  auto is_same = [&](const PersonPtr& other) { return other->role_id == who->role_id; };
  // A repeated request changes nothing and causes no notification.
  if (!config_.is_each_one && std::ranges::any_of(list_, is_same)) return false;
  if (list_.size() >= config_.most) {
    // New requests go to the end, so the search from the front finds the stranger who was added
    // first. If all are friends, the first entry goes.
    const auto stranger =
        std::ranges::find_if(list_, [](const PersonPtr& other) { return !FriendApi::IsFriend(other->name); });
    list_.erase(stranger == list_.end() ? list_.begin() : stranger);
  }
  list_.push_back(std::move(who));
  OnChange();
  return true;
}

void Requests::Set(std::vector<PersonPtr> all) {
  list_ = std::move(all);
  OnChange();
}

void Requests::Answer(int64_t role_id, bool yes) {
  const auto found = std::ranges::find(list_, role_id, &PersonVo::role_id);
  if (found == list_.end()) return;
  // Holds the person, as erasing the entry may release the last other reference before send uses
  // it.
  const PersonPtr who = *found;
  if (!yes || !config_.server_confirms) list_.erase(found);
  config_.send(*who, yes);
  OnChange();
}

void Requests::AnswerAll(bool yes) {
  if (list_.empty()) return;
  // A copy, since list_ may be cleared below, and send may change it during the loop.
  const std::vector<PersonPtr> all = list_;
  if (!yes || !config_.server_confirms) list_.clear();
  for (const PersonPtr& who : all) config_.send(*who, yes);
  OnChange();
}

void Requests::Remove(int64_t role_id) {
  const auto found = std::ranges::find(list_, role_id, &PersonVo::role_id);
  if (found == list_.end()) return;
  list_.erase(found);
  OnChange();
}

void Requests::Remove(const std::string& name) {
  if (std::erase_if(list_, [&](const PersonPtr& who) { return who->name == name; })) OnChange();
}

void Requests::Clear() {
  // Clearing an empty list notifies nobody.
  if (!std::exchange(list_, {}).empty()) OnChange();
}

void Requests::ShowTip() {
  Mainui::InvateTip(config_.tip, int(list_.size()), Tie([this] { Feature::OpenViewByDef(config_.view); }));
}

void Requests::OnChange() {
  ShowTip();
  if (config_.changed) config_.changed();
}
