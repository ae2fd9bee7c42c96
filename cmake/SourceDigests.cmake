# cmake -DROOT=checkout -DLIST=file -DOUT=file.cpp -P SourceDigests.cmake
# Writes a digest of each listed source for the builder's keys. Comments and line breaks are left out of it, so that
# tidying a painter repaints nothing.

file(STRINGS ${LIST} sources)
set(lines "")
foreach(source ${sources})
  file(READ ${source} code)
  string(REGEX REPLACE "(^|[ \n])//[^\n]*" " " code "${code}")
  string(REGEX REPLACE "[ \n]+" " " code "${code}")
  string(REGEX REPLACE "([({]) " "\\1" code "${code}")
  string(SHA1 digest "${code}")
  file(RELATIVE_PATH path ${ROOT} ${source})
  string(APPEND lines "    {\"${path}\", \"${digest}\"},\n")
endforeach()

file(WRITE ${OUT} "#include \"builder/frame/sources.hpp\"
namespace builder {
static const Source sources[] = {
${lines}};
std::span<const Source> compiledSources() { return sources; }
std::string_view checkoutFolder() { return \"${ROOT}\"; }
}
")
