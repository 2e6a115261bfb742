#pragma once

#include "engine/base/Errors.hpp"

namespace Quillmere {

/// Thrown for a command or value that is in no known copy of the old game.
class InterestingDataException : public Errors::InvalidData {
public:
    using InvalidData::InvalidData;
};

} // namespace Quillmere
