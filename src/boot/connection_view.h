// What there is to see of a started game as long as it has no interface: which server it is connected to.
#pragma once
#include "core/object.h"
#include "engine/text/text.h"
#include "engine/widgets/layout.h"

class ConnectionView : public Object {
 public:
  void Init() override;
  void Delete() override;

 private:
  Ref<XText> AddText(const std::string& words, float size, Color3B color, float y);
  void Flush();
  Ref<XLayout> layout_;
  Ref<XText> address_, state_;
};
