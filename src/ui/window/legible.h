// Finds what players can't read: texts that run out of their places, and texts that lie over each other.
// Tests look at every window that they open, and the developers' client at those on the screen.
#pragma once
#include <string>
#include <vector>

class XNode;

std::vector<std::string> FindIllegible(XNode& root);

// Texts that are smaller than notes should be. Some are meant to be so.
std::vector<std::string> FindSmallTexts(const XNode& root);
