// The coming of god equipment: the god domain with its bosses, and the dice board.
#include "game/god_equip_coming/god_equip_coming_cc.h"

class GodEquipComingCtrl : public BaseController {
  SINGLETON(GodEquipComingCtrl)
  void Init() override {
    BaseController::Init();
    board = New<RichManCC>();
    cc = New<GodEquipComingCC>();
    RegistRemind("GodEquipComing", "RichMan#RichMan",
                 [this] { return cc->IsAtEnd() ? 0 : int(cc->GetScore()); });
  }

 private:
  Own<RichManCC> board;
  Own<GodEquipComingCC> cc;
};
