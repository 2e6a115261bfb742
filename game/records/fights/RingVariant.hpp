#pragma once

#include <boost/describe/enum.hpp>

namespace Quillmere {

/// What the rim around a fighter's portrait tells of him.
enum class RingVariant { Ready, Active, Acted, Down, Summon };
BOOST_DESCRIBE_ENUM(RingVariant, Ready, Active, Acted, Down, Summon)

} // namespace Quillmere
