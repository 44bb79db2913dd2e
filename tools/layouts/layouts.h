// Converts layouts from their short form (docs/layouts.md) into the tables that the client loads
// (src/ui/layout.h).
#pragma once
#include <string>
#include <vector>

struct LayoutTable {
  std::string text;                 // empty after an error
  std::vector<std::string> faults;  // "12: error: there is no word 'centre'", "14: warning: ..."
};
LayoutTable ConvertLayout(const std::string& source);

float MeasureText(const std::string& text, float size);  // as wide as the client draws it
