/*
 * Declares the controller of this module, which lists no handlers itself.
 */
#include "ui/handlers.h"

class CrossMatchCtrl : public HandlersCtrl<CrossMatchCtrl> {
  SINGLETON(CrossMatchCtrl)
};
MODULE(CrossMatchCtrl);
