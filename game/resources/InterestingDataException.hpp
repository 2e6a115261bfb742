#pragma once

#include "engine/base/Errors.hpp"

namespace Quillmere {

/// Something in a file that no decoder has met before.
class InterestingDataException : public Errors::InvalidData {
public:
    using InvalidData::InvalidData;
};

} // namespace Quillmere
