# stamp(target)
#
# Lets a program know from which sources it was built (app/BuiltFrom.hpp). That is looked up whenever it is linked, so a
# new commit alone builds nothing anew. Linkers may not report it as a source: it would be newer than the program.
set(CMAKE_LINK_DEPENDS_USE_LINKER OFF)
function(stamp target)
    set(object ${CMAKE_CURRENT_BINARY_DIR}/${target}-stamp.o)
    add_custom_command(TARGET ${target} PRE_LINK VERBATIM
        COMMAND ${CMAKE_SOURCE_DIR}/tools/stamp ${CMAKE_CXX_COMPILER} ${object})
    target_link_options(${target} PRIVATE ${object})
endfunction()
