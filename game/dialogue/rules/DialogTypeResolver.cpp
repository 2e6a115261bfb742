/*
 * Chooses a style by the first rule that applies: the entry's own type, then its actor, then the
 * place where the dialogue is shown, and the plain style if nothing else fits.
 */
#include "game/dialogue/rules/DialogTypeResolver.hpp"

namespace Quillmere {

int DialogTypeResolver::ResolveEffectiveStyleId(const DialogContext& context, std::uint8_t sourceDialogType,
                                                int actorNumber)
{
    constexpr int spoken = 1;
    constexpr int plain = 2;
    if (sourceDialogType != 0)
        return sourceDialogType;
    if (actorNumber != 0)
        return spoken;
    // Asked before the full-screen flags, so it wins when both are set.
    if (context.InGameContextActive)
        return static_cast<int>(DialogType::NormalInGame);
    if (context.FullScreenFlag1Active || context.FullScreenFlag2Active)
        return static_cast<int>(DialogType::PlainFullScreen);
    return plain;
}

int DialogTypeResolver::ResolveEffectiveStyleId(const DialogContext& context, const DialogEntry& entry)
{
    return ResolveEffectiveStyleId(context, static_cast<std::uint8_t>(entry.DialogType), entry.ActorNumber);
}

} // namespace Quillmere
