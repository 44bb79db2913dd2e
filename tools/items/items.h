// Joins the tables of items that the features write into packs of 100, of which the client loads those that it needs.
#pragma once
#include <map>
#include <string>

// `tables`: texts by the names of their files. Throws when a table is broken, or when two bring one item.
std::map<int, std::string> JoinItems(const std::map<std::string, std::string>& tables);
