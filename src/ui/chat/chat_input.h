// Text input for the chat, private messages and the team. All layouts use the same names: the edit box inputText and btnSend; optional are
// btnMore, which opens faces, items and places to insert, and btnVoice, which records while it is held.
//
//   input = New<ChatInput>(*this);          // in LoadCallBack
//   input->SetChannel(CHANNEL_TYPE::TEAM);  // sends to this channel, and follows its cooldown
//   input->SetTarget(role_id, name);        // or to a single player; 0: none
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

  // For other messages on the channel, such as dice: SetCdTime starts the cooldown, and added buttons are
  // disabled during it.
  void SetCdTime();
  void AddCoolingButton(Node button);

  void SendTextMsg();
  void CleanInput();
  std::string GetText() const;
  void SetText(const std::string& text);

  // --- for windows that insert something: GetLast is the input that the player used last ---
  static ChatInput* GetLast();             // null if it isn't visible
  void AddStr(const std::string& phrase);  // replaces the text
  void AddFace(int face);
  void AddItem(const Value& item);
  void AddLocation();  // of the role

 private:
  struct To {
    int channel = CHANNEL_TYPE::PRIVATE;
    int64_t role_id = 0;  // recipient of private messages; 0: none
    std::string name;
  };
  void SetTo(To to);
  void ShowHint();
  void ShowVoice(bool shows);
  static bool Send(const To& to, const std::string& text, CHAT_CONTENT_TYPE kind);
  static bool IsDevelopersCommand(const std::string& text);
  void AddVoice(Node button);
  bool HasRecipient() const;
  bool IsBanned() const;
  bool IsCooling() const;
  int GetCdTime() const;  // full seconds that are left, for the button
  void ShowBtnCd();
  void Use();

  Panel& panel_;
  To to_;
  ChatData data_;
  Own<RecordComp> record_comp_;
  Node edit_, voice_;
  std::string voice_text_;     // without a cooldown
  std::vector<Node> cooling_;  // buttons that are disabled during the cooldown
  int cd_timer_ = 0;
  double cut_at_ = 0;  // when a long text was cut, on the game clock
};
