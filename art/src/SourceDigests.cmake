# Writes the function familyGroups: for each file NameFamilies.cpp its families, and a digest of everything that it can
# reach through its includes, so that the program knows which pictures a change of its own sources touches.
#   cmake -DSOURCES=folder -DOUT=file -P SourceDigests.cmake
cmake_minimum_required(VERSION 3.20)
file(GLOB groups RELATIVE ${SOURCES} ${SOURCES}/*/*Families.cpp)
set(declarations "")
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
        string(REGEX REPLACE "( *(//[^\n]*)?\n)+ *" " " text "${text}")  # comments and line breaks change no picture
        string(SHA1 digest "${text}")
        string(APPEND digests ${digest})
        file(STRINGS ${file} includes REGEX "^#include \"")
        string(REGEX REPLACE "#include \"([A-Za-z/]+)\\.h\"" "\\1" includes "${includes}")
        list(APPEND waiting ${includes})
      endif()
    endforeach()
  endwhile()
  string(SHA1 digest "${digests}")
  string(REGEX REPLACE ".*/|Families" "" kind ${group})
  string(TOLOWER ${kind} kind)
  string(APPEND declarations "FamilyGroup ${kind}Families();\n")
  string(APPEND rows "      {${kind}Families(), \"${digest}\"},\n")
endforeach()
file(WRITE ${OUT} "#include \"Family.h\"

${declarations}
std::vector<std::pair<FamilyGroup, std::string>> familyGroups() {
  return {
${rows}  };
}
")
