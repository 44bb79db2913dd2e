// Where the player writes. The chat, the letters to friends and the team have the same input; its nodes go by the same
// names in their layouts: the edit box inputText, btnSend, and, where there are any, btnMore, which opens faces, items
// and places to put into the text, and btnVoice, which records while it is held down.
//
//   input = New<ChatInput>(*this);          // in LoadCallBack
//   input->SetChannel(CHANNEL_TYPE::TEAM);  // all that is written goes there, and its cool-down counts
//   input->SetTarget(role_id, name);        // or to one player; 0: to nobody
#pragma once
#include "ui/chat/chat_data.h"
#include "ui/chat/record_comp.h"

class Panel;

class ChatInput : public Feature {
 public:
  static constexpr int CHAT_EDIT_MAX = 100;  // characters

  explicit ChatInput(Panel& panel) : panel_(panel) {}
  void Init() override;

  void SetChannel(int channel);
  void SetTarget(int64_t role_id, const std::string& name);

  // For what else counts as speaking, such as throwing dice: such a button waits with the others.
  void SetCdTime();
  void AddCoolingButton(Node button);

  void SendTextMsg();
  void CleanInput();
  std::string GetText() const;
  void SetText(const std::string& text);

  // --- what others put into the text. They serve the input that the player used last ---
  static ChatInput* GetLast();             // none: it has gone
  void AddStr(const std::string& phrase);  // in place of the text
  void AddFace(int face);
  void AddItem(const Value& item);
  void AddLocation();  // where the role stands

 private:
  struct To {
    int channel = CHANNEL_TYPE::PRIVATE;
    int64_t role_id = 0;  // of who gets a letter
    std::string name;
  };
  void SetTo(To to);
  void ShowHint();
  void ShowVoice(bool shows);
  static bool Send(const To& to, const std::string& text, CHAT_CONTENT_TYPE kind);
  static bool IsDevelopersCommand(const std::string& text);
  void AddVoice(Node button);
  bool IsBanned() const;
  int GetCdTime() const;  // seconds that are left
  void ShowBtnCd();
  void Use();

  Panel& panel_;
  To to_;
  ChatData data_;
  Own<RecordComp> record_comp_;
  Node edit_, voice_;
  std::vector<Node> cooling_;  // buttons
  int cd_timer_ = 0;
  double cut_at_ = 0;  // its text, on the game clock
};
