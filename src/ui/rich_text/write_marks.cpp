/*
 * Builds marks as strings; the arguments go in unchanged, so they must not contain ';' or braces
 * that would alter the mark.
 */
#include "ui/rich_text/write_marks.h"

std::string WordColor(std::string_view color, std::string_view words) {
  return "{wordcolor;" + std::string(color) + ";" + std::string(words) + "}";
}

std::string Stars(int lit, int total, int stage) {
  // Stars(3, 10, 2) gives {star;3;10;2}, and stage 1 {star;3;10}.
  const std::string look = stage > 1 ? ";" + std::to_string(stage) : "";
  return "{star;" + std::to_string(lit) + ";" + std::to_string(total) + look + "}";
}
