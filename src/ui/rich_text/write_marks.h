// Marks as code writes them into texts, see rich_text_util.h.
#pragma once
#include <string>
#include <string_view>

// Words of that colour.
std::string WordColor(std::string_view color, std::string_view words);
// A row of `total` stars, of which `lit` are lit. From stage 2 on they have the picture of their stage.
std::string Stars(int lit, int total = 10, int stage = 1);
