// The carnival of a merged server: one window, whose pages are events of the days after the merge. Each page stands in
// the file of its name, with the handler that reads its messages; the lotteries are in draw/, cards, boards and wishes in
// cards/, bosses and secret places in place/. Hunt and City are in showcase.cpp, Benefit is in open_server/shop.
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

class CombineServerCtrl : public HandlersCtrl<CombineServerCtrl> {
  SINGLETON(CombineServerCtrl)
};
MODULE(CombineServerCtrl);

VIEW("CombineServer", EventWindow);
