# Writes the function familyGroups: for each file NameFamilies.cpp its families, and a digest of everything that it can
# reach through its includes, so that the program knows which pictures a change of its own sources touches.
#   cmake -DSOURCES=folder -DOUT=file -P SourceDigests.cmake
cmake_minimum_required(VERSION 3.20)
# A header is implemented by the source of its name, and by sources of its folder that include it and have no header of
# their own.
file(GLOB_RECURSE sources RELATIVE ${SOURCES} ${SOURCES}/*.cpp)
list(FILTER sources EXCLUDE REGEX "Families\\.cpp")
foreach(source ${sources})
  string(REPLACE ".cpp" ".h" own ${source})
  get_filename_component(folder ${source} DIRECTORY)
  if(NOT EXISTS ${SOURCES}/${own})
    file(STRINGS ${SOURCES}/${source} headers REGEX "^#include \"${folder}/")
    foreach(header ${headers})
      string(REGEX REPLACE "#include \"([A-Za-z/]+)\\.h\"" "\\1" header "${header}")
      list(APPEND sources_of_${header} ${source})
    endforeach()
  endif()
endforeach()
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
    foreach(file ${name}.h ${name}.cpp ${sources_of_${name}})
      if(EXISTS ${SOURCES}/${file} AND NOT file IN_LIST seen)
        list(APPEND seen ${file})
        file(READ ${SOURCES}/${file} text)
        string(REGEX REPLACE "( *(//[^\n]*)?\n)+ *" " " text "${text}")  # comments and line breaks change no picture
        string(SHA1 digest "${text}")
        string(APPEND digests ${digest})
        file(STRINGS ${SOURCES}/${file} includes REGEX "^#include \"")
        foreach(include ${includes})
          string(REGEX REPLACE "^#include \"(.*)\\.h\".*" "\\1" include "${include}")
          if(NOT EXISTS ${SOURCES}/${include}.h)
            message(FATAL_ERROR "${file} must include ${include} by its folder")
          endif()
          list(APPEND waiting ${include})
        endforeach()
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
