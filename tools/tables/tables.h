// Writes out tables whose rows differ only in numbers or in a word. Their short form, *.each, is the text of the table itself; the lines
// that are indented under `each` are repeated for each value:
//
//   return {
//     each stage = 一..三, price = 5 10 20
//       {name = "$stage阶", attr = {{type = 5, value = $(400 * stage)}}, count = $price},
//   }
//
// `$stage` or `${stage}` is the value. `$(...)` is calculated: there 三 counts as 3, any other word as its place in the list, from 1, and
// `//` divides without a fraction. If the name of the file has a #, each outer `each` makes a file for each value, with its number in the
// name: FeiJian#.each. A second # is the number of the `each` inside it.
#pragma once
#include <map>
#include <string>

// The tables by the names of their files, of which `name` is the short form. Throws when the text is broken.
std::map<std::string, std::string> WriteOutTables(const std::string& name, const std::string& text);
