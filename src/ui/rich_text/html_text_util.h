// Texts with nested font tags, such as the captions of icons:
//   <font color='#ffcb3a' size='22' outline_size='1'>限时<font color='#ee1212'>!</font></font>
#pragma once
#include "core/color_def.h"
#include "engine/text/rich_text.h"

namespace HtmlTextUtil {

// In place of what the text held. When the tags don't match all of it is shown as it stands.
void SetString(XRichText& rich, std::string_view text);

}  // namespace HtmlTextUtil
