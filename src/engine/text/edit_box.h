// One line that the player types into.
#pragma once
#include "engine/text/text_layout.h"
#include "engine/widgets/widget.h"

class XEditBox : public XWidget {
 public:
  const char* getKind() const override { return "XEditBox"; }
};
