// Marks as code writes them into texts, see rich_text_util.h.
#pragma once
#include <string>
#include <string_view>

// Words of that colour.
std::string WordColor(std::string_view color, std::string_view words);
// A row of stars, so many of them lit. Stages from the second on may have stars of their own.
std::string Stars(int lit, int total = 10, int stage = 1);
