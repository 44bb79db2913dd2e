// Texts with nested font tags, such as the captions of icons:
//   <font color='#ffcb3a' size='22' outline_size='1'>限时<font color='#ee1212'>!</font></font>
#pragma once
#include "core/color_def.h"
#include "engine/text/rich_text.h"

namespace HtmlTextUtil {

// Replaces the content of `rich`. If the tags don't match, they are shown, too.
void SetString(XRichText& rich, std::string_view text);

}  // namespace HtmlTextUtil
