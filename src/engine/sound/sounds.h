// The sounds and tunes of the game, by the names of their files: what has no file is made of a few tones.
#pragma once
#include <string>

namespace Sounds {

bool Has(const std::string& file);
std::string Make(const std::string& file);  // a WAV file. A tune takes a moment, and repeats without a seam

}  // namespace Sounds
