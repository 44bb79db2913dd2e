// How often memory was taken from the heap since the program started.
#pragma once
#include <cstddef>

size_t Allocations();
