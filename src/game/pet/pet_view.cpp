// The window of companions.
#include "feature.h"
#include "ui/window/big_window.h"

class PetCtrl : public BaseController {
  SINGLETON(PetCtrl)
  void Init() override {
    BaseController::Init();
    AddRequire("scripts/game/pet/pet_view", "Pet");
  }
};

class PetView : public BigWindow {
  void InitTabbarData() override {
    condType = 2;
    InitPagesDef({{"scripts/game/pet/page/pet_page", "Pet#Pet"},
                  {"scripts/game/rune/page/rune_page", "Pet#Rune"},
                  {"scripts/game/pet/page/cute_page", "Pet#Cute"},
                  {"scripts/game/pet/page/beauty_page", "Pet#Beauty"},
                  {"scripts/game/beast/beast_page", "Pet#Beast"},
                  {"scripts/game/illusion/pet/pet_illusion_page", "Pet#Illusion"}});
  }
};
VIEW("scripts/game/pet/pet_view", PetView);
