// A line of a layout, with the lines in it: read.cpp makes it, arrange.cpp places it, write.cpp writes the
// table.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "tools/layouts/layouts.h"

namespace Layouts {

enum Axis { X, Y };
enum Align { None, Start, Middle, End };
enum Dir { Row, Column, Stack };

struct Part {
  std::string kind;                       // "holder", "cell", or a type of the table
  std::array<float, 2> given{};           // its size; 0: as large as need be
  std::string picture, name, text, look;  // look: the kind of button or bar
  std::string ground;                     // background picture
  Dir dir = Column;
  float gap = 8, pad = 0, font = 20;
  std::array<float, 2> sides{};  // extra padding at the left and at the right
  std::string color = "f3e3c2";
  int lines = 0, count = 0;              // of a text; of items or columns
  bool fills = false, has_line = false;  // takes the free space; is underlined
  std::optional<bool> sample;            // none: the default of its kind
  std::array<Align, 2> align{};
  std::optional<std::array<float, 2>> at;
  std::map<std::string, std::string> fields{};  // copied to the table
  std::vector<Part> parts{};
  int line = 0;

  std::array<float, 2> place{}, size{};  // of its upper left corner, from that of the whole layout

  bool IsHolder() const { return kind == "holder" || kind == "cell"; }
  bool IsText() const { return kind == "text" || kind == "rich"; }
  bool IsSample() const { return sample.value_or(IsText() && !name.empty()); }
  float LineHeight() const;
  float LineGap() const { return kind == "rich" ? 5 : 0; }
};

struct Layout {
  int number = 0;
  std::array<float, 2> corner{};  // the lower left one, in the window
  Part part;
};

// Errors and warnings, which begin with the number of the line.
using Faults = std::vector<std::string>;
std::vector<Layout> Read(const std::string& source, Faults& errors);
void Arrange(Part& part, Faults& warnings);
std::string Write(const std::vector<Layout>& layouts);

}  // namespace Layouts
