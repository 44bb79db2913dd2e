// What works on the player's role, or on whom it fights: each buff with the time that it has left.
#pragma once
#include "feature.h"
#include "game/sharedata/vo.h"

class MainuiBuffTip : public XuiBaseView {
 public:
  enum Whose { Own, Target };
  explicit MainuiBuffTip(Whose whose) : whose_(whose) {}
  void InitSkin() override;
  void LoadCallBack(int, int) override;
  void ShowBuff(const Value& buff);  // with what is known of this one, a row of StdBuff
  void ShowTarget(Object* who);

  // The same as small pictures, as many as there is room for. A press is for who makes the row.
  static void ShowIcons(const Node& row, const CharacterVo& who);

 private:
  std::string GetText() const;
  void FitGround(const std::string& text);

  const Whose whose_;
  Weak<Object> target_;
  Value buff_;
};
