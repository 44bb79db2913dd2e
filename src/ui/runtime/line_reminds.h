// Red dots that several lines may share: such a dot is on while one of them asks for it.
#pragma once
#include "ui/feature.h"

namespace LineReminds {
// `view`: the window of the line. A reminder without a group gets those of the window, and without `cond` the line has the window's
// condition.
void Add(Feature* line, Name remind, Name cond, std::function<bool()> asks, const std::string& view = "");
inline void Add(Feature* line, Name remind, Name cond, std::function<bool()> asks,
                const std::vector<std::string>& views) {  // the first one
  Add(line, remind, cond, std::move(asks), views.empty() ? "" : views[0]);
}
}  // namespace LineReminds
