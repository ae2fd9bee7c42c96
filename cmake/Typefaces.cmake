# kaldora_typeface(VARIABLE PACKAGE name...): the file of an installed typeface, by the first of these PostScript names
# that is there. The builder needs it: whoever lacks one learns it before everything is compiled.

find_program(FC_LIST fc-list REQUIRED)

function(kaldora_typeface variable package)
  foreach(name ${ARGN})
    execute_process(COMMAND ${FC_LIST} -f "%{file}\n" ":postscriptname=${name}" OUTPUT_VARIABLE files)
    if(files MATCHES "^([^\n]+)")
      set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_MATCH_1})
      set(${variable} ${CMAKE_MATCH_1} PARENT_SCOPE)
      return()
    endif()
  endforeach()
  message(FATAL_ERROR "The typeface ${name} is not installed (Debian's package ${package}).")
endfunction()
