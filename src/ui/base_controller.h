// Base of a feature's controller, which registers its windows. Its protocol handlers: see handlers.h.
#pragma once
#include "ui/listener.h"

class BaseController : public Listener {
 public:
  // Init registers the windows that VIEW defines in the same feature folder.
  explicit BaseController(const char* file = __builtin_FILE()) : file_(file) {}
  void Init() override;

 protected:
  // Override it to call the methods below, which relate reminders to items and attributes. It runs before the
  // subclass's own Init, so it can't use members that are created there.
  virtual void InitRemindItem() {}
  // The reminder is checked when the bag has more or less of these items, or the role's attributes change.
  void AddRelatedId(const std::vector<int>& item_ids, Name remind);
  void AddRelatedType(const std::vector<int>& item_types, Name remind);
  void AddMultiRelatedType(int item_type, const std::vector<Name>& reminds);
  void AddRelatedAttr(const std::vector<int>& keys, Name remind);

 private:
  const char* const file_;  // source file of the derived class
};
