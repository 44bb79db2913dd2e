// Trades between players, for the client and the local server.
#pragma once
#include <cstddef>

constexpr size_t kTradeCells = 12;  // for the items of each side
