// The carnival of a new server: one window, whose pages are events of its first days. Each page stands in the file of its name, with
// the handler that reads its messages; the shops are in shop/, the games in games/.
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

class OpenServerCtrl : public HandlersCtrl<OpenServerCtrl> {
  SINGLETON(OpenServerCtrl)
};
MODULE(OpenServerCtrl);

class OpenServerView : public EventWindow {
  // The red dots of the shops go out once the window was seen.
  void CloseCallBack() override {
    for (Name goods : {"OpenServerGift", "OpenServerPreferential", "OpenServerFashion", "OpenServerDiscount"})
      SetHasReminded(goods);
  }
};
VIEW("OpenServer", OpenServerView);
