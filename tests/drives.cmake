# Read by ctest each time it starts: every tests/drives/FEATURE/NAME.drive is a test for each of its channels and
# languages, FEATURE/NAME-CHANNEL-LANGUAGE. docs/playing.md tells what a drive's first lines can say of that.
# A test's device, world and pictures lie in the build folder's drives/, under the test's name.

# told(RESULT HEAD PATTERN DEFAULT...): sets RESULT to the list that follows PATTERN in HEAD, the drive's first lines.
# If HEAD lacks PATTERN, RESULT is DEFAULT.
function(told result head pattern)
  set(values ${ARGN})
  if(head MATCHES "${pattern} +([^ ;]+)")
    string(REPLACE "," ";" values ${CMAKE_MATCH_1})
  endif()
  set(${result} ${values} PARENT_SCOPE)
endfunction()

# A drive that goes on after another drive gets copies of the device and the world that the other has left, so that
# several drives can follow the same one. The copies keep their dates, for the world goes on at the date of its file.
# For a world that is kept among the tests, a file `time` beside it tells that date.
set(goOn [[rm -rf "$1" && mkdir -p "$1" && cp -a "$0/device" "$0/world.json" "$1" || exit
[ ! -e "$0/time" ] || touch -d "@$(cat "$0/time")" "$1/world.json" || exit
shift && exec "$@"]])

file(GLOB_RECURSE drives RELATIVE ${SOURCE}/tests/drives ${SOURCE}/tests/drives/*.drive)
foreach(drive ${drives})
  string(REGEX REPLACE "\\.drive$" "" name ${drive})
  get_filename_component(feature ${drive} DIRECTORY)
  set(file ${SOURCE}/tests/drives/${drive})
  file(STRINGS ${file} head REGEX "^# (switches|after|world|program|watched): ")
  told(channels "${head}" --channel torvi)
  told(languages "${head}" --language en cn)
  told(after "${head}" "# after:")
  told(world "${head}" "# world:")
  told(program "${head}" "# program:")

  foreach(channel ${channels})
    foreach(language ${languages})
      set(test ${name}-${channel}-${language})
      set(own ${BUILD}/drives/${test})
      set(switches --drive ${file} --language ${language} --shots ${own})
      if(BUILD MATCHES "/(sanitized|threads)$" AND head MATCHES "# watched: in real time")
        list(APPEND switches --real-time)
      endif()
      if(program MATCHES "^demo$")
        add_test(${test} ${BUILD}/engine/demo/demo ${switches})
        continue()
      endif()
      set(play ${SOURCE}/tools/play --offscreen --channel ${channel} --data ${own}/device ${switches})
      if(after)
        cmake_path(SET former NORMALIZE ${feature}/${after}-${channel}-${language})
        add_test(${test} sh -c ${goOn} ${BUILD}/drives/${former} ${own} ${play})
        set_tests_properties(${test} PROPERTIES FIXTURES_REQUIRED ${former})
      elseif(world)
        add_test(${test} sh -c ${goOn} ${SOURCE}/tests/drives/${feature}/${world} ${own} ${play})
      else()
        add_test(${test} ${play} --fresh --fresh-world)
      endif()
      set_tests_properties(${test} PROPERTIES FIXTURES_SETUP ${test}
                           ENVIRONMENT "BUILD=${BUILD};WORLD=${own}/world.json")
      if(feature MATCHES "^journey$")
        set_tests_properties(${test} PROPERTIES COST 100)  # by far the longest together, so they begin first
      endif()
    endforeach()
  endforeach()
endforeach()
