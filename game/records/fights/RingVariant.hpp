#pragma once

#include <boost/describe/enum.hpp>

namespace Quillmere {

/// How somebody stands in the round of a fight, as the rim of his coin shows it.
enum class RingVariant { Ready, Active, Acted, Down, Summon };
BOOST_DESCRIBE_ENUM(RingVariant, Ready, Active, Acted, Down, Summon)

} // namespace Quillmere
