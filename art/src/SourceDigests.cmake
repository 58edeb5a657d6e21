# Writes the function sourceDigest: for each file NameFamilies.cpp a digest of everything that it can reach through its
# includes, so that the program knows which pictures a change of its own sources touches.
#   cmake -DSOURCES=folder -DOUT=file -P SourceDigests.cmake
cmake_minimum_required(VERSION 3.20)
file(GLOB groups RELATIVE ${SOURCES} ${SOURCES}/*Families.cpp)
set(rows "")
foreach(group ${groups})
  string(REPLACE ".cpp" "" group ${group})
  set(seen "")
  set(waiting ${group})
  set(digests "")
  while(waiting)
    list(POP_FRONT waiting name)
    if(name IN_LIST seen)
      continue()
    endif()
    list(APPEND seen ${name})
    foreach(file ${SOURCES}/${name}.h ${SOURCES}/${name}.cpp)
      if(EXISTS ${file})
        file(READ ${file} text)
        string(REGEX REPLACE "//[^\n]*" "" text "${text}")  # comments and spaces change no picture
        string(REGEX REPLACE "[ \n]+" "" text "${text}")
        string(SHA1 digest "${text}")
        string(APPEND digests ${digest})
        file(STRINGS ${file} includes REGEX "^#include \"")
        string(REGEX REPLACE "#include \"([A-Za-z]+)\\.h\"" "\\1" includes "${includes}")
        list(APPEND waiting ${includes})
      endif()
    endforeach()
  endwhile()
  string(SHA1 digest "${digests}")
  string(APPEND rows "      {\"${group}\", \"${digest}\"},\n")
endforeach()
file(WRITE ${OUT} "#include <map>
#include <string>

std::string sourceDigest(const std::string& group) {
  static const std::map<std::string, std::string> digests = {
${rows}  };
  return digests.at(group);
}
")
