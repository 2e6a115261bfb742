/*
 * Passes the flash to the shaders as one global value: the colour in the first three channels, its
 * strength, clamped to 0 to 1, in the fourth. Ending it sets the strength to 0.
 */
#include "game/combat/staging/effects/WorldFlash.hpp"

#include "engine/graphics/Material.hpp"

namespace Quillmere {

void WorldFlash::Show(Rgba color, float amount)
{
    static const NameId flash = Name("_OrvFlash");
    Globals::Set(flash, {color.r, color.g, color.b, std::clamp(amount, 0.0f, 1.0f)});
}

void WorldFlash::End()
{
    Show({}, 0);
}

} // namespace Quillmere
