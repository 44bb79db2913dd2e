// Covers the game while the client looks for its lost server, and during the quick restart that follows,
// until the server has created the main role.
#pragma once
#include "core/object.h"
#include "engine/text/text.h"
#include "engine/widgets/layout.h"

class ReconnectView : public Object {
 public:
  void Delete() override;
  void Open();
  void Close();

 private:
  void Step();  // once a second
  Ref<XLayout> layout_net_unstable_;
  std::vector<Ref<XText>> dots_;
  int seconds_ = 0, shown_ = 0;  // `shown_`: dots, which are kept for the next opening
};
