// The puzzle of a merged server, for the client and the local server.
#pragma once

constexpr int kPuzzleDays = 7;  // that it lasts after a merge
