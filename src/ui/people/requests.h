// Requests of other players that wait for an answer: to be friends, to trade, to join the team. Each kind has an icon on the main interface
// with their number, which opens the window that lists them. They don't expire.
//
//   applies = New<Requests>(Requests::Config{
//       .tip = MAINUI_TIP_TYPE::SOCIETY,
//       .view = "FriendApply",
//       .send = [this](const PersonVo& who, bool yes) { SendReplyApply(yes, who.role_id); },
//       .changed = [this] { Fire(EventApplyUpdate); }});
//   if (applies->Add(person)) ...
#pragma once
#include "core/object.h"
#include "game/mainui/api.h"
#include "ui/people/person.h"

class Requests : public Object {
 public:
  struct Config {
    MAINUI_TIP_TYPE tip;
    std::string view;
    std::function<void(const PersonVo& who, bool yes)> send;
    std::function<void()> changed = nullptr;
    bool is_each_one = false;      // lists each request of the same player
    bool server_confirms = false;  // the server may refuse, so an accepted request stays until it confirms
    size_t most = 100;             // beyond that the oldest one of a stranger is dropped
  };
  explicit Requests(Config config) : config_(std::move(config)) {}

  const std::vector<PersonPtr>& List() const { return list_; }
  bool Add(PersonPtr who);  // false: the player is listed already
  void Set(std::vector<PersonPtr> all);
  void Answer(int64_t role_id, bool yes);
  void AnswerAll(bool yes);
  void Remove(int64_t role_id);  // a single request, without an answer
  void Remove(const std::string& name);
  void Clear();
  void ShowTip();

 private:
  void OnChange();
  const Config config_;
  std::vector<PersonPtr> list_;
};
