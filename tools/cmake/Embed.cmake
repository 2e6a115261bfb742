# embed_files(target FROM folder [ALSO name=path ...])
#
# Compiles all files below a folder into a target, to be found by Quillmere::FindEmbedded under their path in it.
# ALSO adds files from elsewhere under names of their own.
function(embed_files target)
    cmake_parse_arguments(PARSE_ARGV 1 embed "" "FROM" "ALSO")
    file(GLOB_RECURSE names CONFIGURE_DEPENDS RELATIVE ${embed_FROM} ${embed_FROM}/*)
    list(FILTER names EXCLUDE REGEX "(^|/)README[.]md$")
    # Relative, so that the source is the same in every worktree.
    file(RELATIVE_PATH folder ${CMAKE_CURRENT_BINARY_DIR} ${embed_FROM})
    list(TRANSFORM names REPLACE "(.+)" "\\1=${folder}/\\1")
    list(APPEND names ${embed_ALSO})
    list(TRANSFORM names REPLACE "^([^=]+)=" "\\1\t") # sorts before all that names hold: the rows follow the names
    list(SORT names)

    set(files "")
    set(rows "")
    set(index 0)
    foreach(entry IN LISTS names)
        string(REGEX MATCH "^([^\t]+)\t(.+)$" _ "${entry}")
        string(APPEND files "alignas(16) static const char file${index}[] = {\n"
            "#embed \"${CMAKE_MATCH_2}\" suffix(, )\n    0};\n")
        string(APPEND rows "    {\"${CMAKE_MATCH_1}\", file${index}, std::end(file${index}) - 1},\n")
        math(EXPR index "${index} + 1")
    endforeach()

    set(source ${CMAKE_CURRENT_BINARY_DIR}/${target}-embedded.cpp)
    file(CONFIGURE OUTPUT ${source} CONTENT
"#include \"engine/base/Embedded.hpp\"
#pragma clang diagnostic ignored \"-Wc23-extensions\"
#pragma clang diagnostic ignored \"-Wc++11-narrowing\"
${files}
namespace Quillmere {
const EmbeddedFile AllEmbeddedFiles[] = {
${rows}    {},
};
}
" @ONLY)
    target_sources(${target} PRIVATE ${source})
endfunction()
