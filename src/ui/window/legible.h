// Finds texts that can't be read: too long for their place, overlapping or covered. Tests check every window
// that they open, and the dev client those on the screen.
#pragma once
#include <string>
#include <vector>

class XNode;

std::vector<std::string> FindIllegible(XNode& root);

// Texts in smaller letters than notes should have. Some are small on purpose.
std::vector<std::string> FindSmallTexts(const XNode& root);
