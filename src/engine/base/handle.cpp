/*
 * Keeps the throw behind Weak's access to an ended object out of the header.
 */
#include "engine/base/handle.h"

#include <stdexcept>

void Tracked::ThrowEnded() { throw std::runtime_error("an object is used that has ended"); }
