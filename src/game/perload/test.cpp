/*
 * Checks the percentages that are told when two weighted loads finish one after the other.
 */
#include <gtest/gtest.h>

#include "engine/engine.h"
#include "game/mainui/api.h"
#include "game/perload/perload_ctrl.h"

namespace {

TEST(PerloadCtrl, SumsUpTheProgressOfAllLoads) {
  Engine engine({.gpu = false, .sound = false});
  Fn<void()> main_loaded;
  Mainui::StartLoad.Stub([&](Fn<void()> loaded) { main_loaded = loaded; });
  auto perload = New<PerloadCtrl>();
  EXPECT_EQ(perload->GetPercent(), 100);
  std::vector<double> told;
  perload->Start(perload->Tie([&](double percent) { told.push_back(percent); }));
  perload->AddLoad("res/xui/none.png", 30);
  main_loaded();
  for (int i = 0; i < 10; ++i) engine.RunPosted();
  // The main interface weighs 20 of 50 in total, which gives 40. The sheet adds the other 30 and
  // makes it 100.
  EXPECT_EQ(told, (std::vector<double>{40, 100}));
  Mainui::StartLoad.Stub(nullptr);
  perload = nullptr;
  Object::FreeDeleted();
}

}  // namespace
