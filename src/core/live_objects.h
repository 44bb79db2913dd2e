// Live objects by their class, so that a benchmark which finds too many can name them.
#pragma once
#include <map>
#include <string>

class Object;

std::string GetClassName(const Object& object);
std::map<std::string, int> CountLiveObjects();
