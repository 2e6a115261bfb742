/*
 * Numbers component classes from 0, in order of first use.
 */
#include "engine/scene/ComponentClass.hpp"

namespace Quillmere {

std::size_t NextComponentClass()
{
    static std::size_t next = 0;
    return next++;
}

} // namespace Quillmere
