#pragma once

#include <boost/describe/enum.hpp>

namespace Quillmere {

/// How a fighter stands in the round, as the rim of the coin shows it.
enum class RingVariant { Ready, Active, Acted, Down, Summon };
BOOST_DESCRIBE_ENUM(RingVariant, Ready, Active, Acted, Down, Summon)

} // namespace Quillmere
