# precompile(name [ALSO header ...] [FLAGS flag ...])
#
# Makes name.pch. A target uses common.pch, or the one that its property PRECOMPILED names. They hold library headers
# only and don't build on each other: so no path of ours gets in, and ccache can share everything between worktrees.
# clangd can't use them: .clangd gives it the same headers as plain text, in build/common.hpp.
function(precompile name)
    cmake_parse_arguments(PARSE_ARGV 1 pch "" "" "ALSO;FLAGS")
    set(headers
        algorithm array chrono cmath concepts condition_variable cstdint cstring exception filesystem functional map
        memory mutex optional ranges set span sstream string string_view tuple type_traits typeindex unordered_map utility
        variant vector boost/describe.hpp fmt/ranges.h ${pch_ALSO})
    list(TRANSFORM headers PREPEND "-include;")
    string(REGEX REPLACE "-include;([^;]+);?" "#include <\\1>\n" plain "${headers}")
    file(CONFIGURE OUTPUT ${CMAKE_SOURCE_DIR}/build/${name}.hpp CONTENT "${plain}")
    separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS}")
    set(file ${CMAKE_BINARY_DIR}/${name}.pch)
    add_custom_command(OUTPUT ${file} DEPFILE ${file}.d WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
        COMMAND ${CMAKE_CXX_COMPILER_LAUNCHER} ${CMAKE_CXX_COMPILER} -std=c++20 ${flags} ${pch_FLAGS} ${headers}
                -fpch-instantiate-templates -x c++-header /usr/include/stdc-predef.h -o ${name}.pch
                -MD -MF ${name}.pch.d -MT ../${name}.pch
        VERBATIM)
    add_custom_target(${name}-pch DEPENDS ${file})
endfunction()
