// Synthesizes the game's sounds and tunes, by the names of their missing files.
#pragma once
#include <string>

namespace Sounds {

bool Has(const std::string& file);
std::string Make(const std::string& file);  // a WAV file; tunes take a moment, and loop without a seam

}  // namespace Sounds
