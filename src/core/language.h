// The texts that players read. Each section is a data file of its own, "scripts/language/<section>.tbl", such
// as "common.tbl"; a feature keeps its section in its own data folder.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

// L("Common.ConsumeStr5", {id, color, have, need}), L("Common.ChineseNum.3"). A missing text
// shows its key and the values.
std::string L(std::string_view key, const Args& values = {});

// A whole section, for lists of texts: Language("Role")["BuffAttrName"][type].Str(). Nil if there is
// none.
Value Language(const std::string& section);
