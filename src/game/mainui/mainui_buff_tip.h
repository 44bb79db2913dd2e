// The buffs of the player's role or of its target, each with the time left.
#pragma once
#include "feature.h"
#include "game/sharedata/vo.h"

class MainuiBuffTip : public XuiBaseView {
 public:
  enum Whose { Own, Target };
  explicit MainuiBuffTip(Whose whose) : whose_(whose) {}
  void InitSkin() override;
  void LoadCallBack(int, int) override;
  void ShowBuff(const Value& buff);  // described first, a row of StdBuff; {}: none
  void ShowTarget(Object* who);

  // Shows the buffs as icons, as many as fit. Taps on the row are up to the caller.
  static void ShowIcons(const Node& row, const CharacterVo& who);

 private:
  std::string GetText() const;
  void FitGround(const std::string& text);

  const Whose whose_;
  Weak<Object> target_;
  Value buff_;
};
