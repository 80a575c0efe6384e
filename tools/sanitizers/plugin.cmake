# Builds the compiler's plugin (see places_aside.cpp) and uses it. Without it all is checked as well, only slower.
if(NOT CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  return()
endif()
set(PLUGIN ${CMAKE_BINARY_DIR}/places_aside.so)
set(PLUGIN_SOURCE ${CMAKE_CURRENT_LIST_DIR}/places_aside.cpp)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${PLUGIN_SOURCE})
execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=plugin
  OUTPUT_VARIABLE PLUGIN_FOLDER OUTPUT_STRIP_TRAILING_WHITESPACE)
execute_process(COMMAND ${CMAKE_CXX_COMPILER} -std=c++17 -O1 -fno-rtti -fPIC -shared -s
  -I${PLUGIN_FOLDER}/include ${PLUGIN_SOURCE} -o ${PLUGIN}
  RESULT_VARIABLE PLUGIN_FAILED ERROR_VARIABLE PLUGIN_ERROR)
if(PLUGIN_FAILED)
  message(STATUS "Tests will start slowly, since the compiler's plugin can't be built: ${PLUGIN_ERROR}")
else()
  add_compile_options(-fplugin=${PLUGIN})
  if(CCACHE)  # else a plugin built anew, though the same, would have everything compiled again
    list(INSERT CMAKE_CXX_COMPILER_LAUNCHER 3 CCACHE_COMPILERCHECK=content)
  endif()
  add_library(sanitizer_places OBJECT ${CMAKE_CURRENT_LIST_DIR}/writable_places.cpp)
  list(APPEND OBJECTS $<TARGET_OBJECTS:sanitizer_places>)
endif()
