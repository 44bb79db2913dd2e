# Writes a header with every message class that src/net/messages declares, by name.
file(GLOB headers ${SOURCE}/src/net/messages/*.h)
set(includes "")
set(classes "")
foreach(header IN LISTS headers)
  string(APPEND includes "#include \"${header}\"\n")
  file(STRINGS ${header} lines REGEX "^struct (CS|SC)[A-Za-z0-9]+ : ")
  foreach(line IN LISTS lines)
    string(REGEX REPLACE "^struct ([A-Za-z0-9]+) .*" "\\1" class "${line}")
    string(APPEND classes "    {\"${class}\", MakeMessage<${class}>},\n")
  endforeach()
endforeach()
file(WRITE ${TARGET} "${includes}
template <class T>
std::unique_ptr<BaseProtocolStruct> MakeMessage() {
  return std::make_unique<T>();
}
const std::pair<const char*, std::unique_ptr<BaseProtocolStruct> (*)()> kAllMessages[] = {
${classes}};
")
