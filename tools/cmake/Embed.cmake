# embed_files(target FROM folder [ALSO name=path ...])
#
# Compiles all files below a folder into a target, to be found by Quillmere::FindEmbedded under their path in it.
# ALSO adds files from elsewhere under names of their own.
function(embed_files target)
    cmake_parse_arguments(PARSE_ARGV 1 embed "" "FROM" "ALSO")
    file(GLOB_RECURSE names CONFIGURE_DEPENDS RELATIVE ${embed_FROM} ${embed_FROM}/*)
    list(FILTER names EXCLUDE REGEX "(^|/)README[.]md$")
    list(TRANSFORM names REPLACE "(.+)" "\\1=${embed_FROM}/\\1")
    list(APPEND names ${embed_ALSO})
    list(SORT names)

    set(blocks "")
    set(rows "")
    set(paths "")
    set(index 0)
    foreach(entry IN LISTS names)
        string(REGEX MATCH "^([^=]+)=(.+)$" _ "${entry}")
        string(APPEND blocks "asm(\".pushsection .rodata\\n.balign 16\\nembedded_${index}:\\n.incbin \\\"${CMAKE_MATCH_2}\\\"\\n"
            "embedded_${index}_end:\\n.byte 0\\n.popsection\");\n"
            "extern \"C\" const char embedded_${index}[], embedded_${index}_end[];\n")
        string(APPEND rows "    {\"${CMAKE_MATCH_1}\", embedded_${index}, embedded_${index}_end},\n")
        list(APPEND paths ${CMAKE_MATCH_2})
        math(EXPR index "${index} + 1")
    endforeach()

    set(source ${CMAKE_CURRENT_BINARY_DIR}/${target}-embedded.cpp)
    file(CONFIGURE OUTPUT ${source} CONTENT
"#include \"engine/base/Embedded.hpp\"
${blocks}
namespace Quillmere {
const EmbeddedFile AllEmbeddedFiles[] = {
${rows}    {},
};
}
" @ONLY)
    set_source_files_properties(${source} PROPERTIES OBJECT_DEPENDS "${paths}")
    target_sources(${target} PRIVATE ${source})
endfunction()
