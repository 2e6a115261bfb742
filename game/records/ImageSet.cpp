/*
 * Hands out pictures by index after a range check. The references point into Images and last only
 * until it changes.
 */
#include "game/records/ImageSet.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

const BmImage& ImageSet::GetSubResource(int index) const
{
    if (index < 0 || static_cast<std::size_t>(index) >= Images.size())
        throw Errors::IndexOutOfRange(fmt::format("Image {} does not have index {}", Id, index));
    return Images[index];
}

template const TypeInfo& TypeOf<ImageSet>();

} // namespace Quillmere
