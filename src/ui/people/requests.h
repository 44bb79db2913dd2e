// Those who ask the player for something and wait for the answer: to be friends, to trade, for a place in the team. Each
// kind has an icon on the main interface with their number, which leads to the window that lists them. None ends by itself.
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
    bool is_each_one = false;      // who asks twice stands there twice
    bool server_confirms = false;  // it may refuse, so who is agreed to stays until it tells of it
    size_t most = 0;               // then the oldest makes room for the next; 0: all stay
  };
  explicit Requests(Config config) : config_(std::move(config)) {}

  const std::vector<PersonPtr>& List() const { return list_; }
  bool Add(PersonPtr who);  // false: has asked already
  void Set(std::vector<PersonPtr> all);
  void Answer(int64_t role_id, bool yes);
  void AnswerAll(bool yes);
  void Remove(int64_t role_id);  // without an answer, one of them
  void Remove(const std::string& name);
  void Clear();
  void ShowTip();

 private:
  void OnChange();
  const Config config_;
  std::vector<PersonPtr> list_;
};
