/*
 * Chooses the number of the picture that stands for a thing in the world that holds goods.
 */
#include "game/ui/inventory/look/ContainerImage.hpp"

#include "game/records/world/WorldEntityType.hpp"

namespace Quillmere {

// The three kinds of bush share picture 6. A type that isn't listed gets 0, so no number is
// refused.
int ContainerImage::IndexForWorldEntityType(int type)
{
    using enum WorldEntityType;
    switch (static_cast<WorldEntityType>(type)) {
    case Container:
        return 1;
    case Building:
        return 10;
    case Grave:
        return 3;
    case Corpse:
        return DeadBodyIndex;
    case Dirt:
        return 2;
    case Crystals:
        return 8;
    case Bush:
    case BushPoison:
    case BushHealing:
        return 6;
    case TreeStump:
        return 9;
    case DeadAnimal:
        return 5;
    default:
        return 0;
    }
}

} // namespace Quillmere
