/*
 * Passes each request on to the screen that handles it, which is fetched through _needs only when
 * the call comes.
 */
#include "game/ui/spells/SpellScreens.hpp"

#include "game/ui/spells/CastScreen.hpp"
#include "game/ui/spells/FieldSpellCaster.hpp"
#include "game/ui/spells/LocatorMapScreen.hpp"

namespace Quillmere {

Task<> SpellScreens::CastInWorldAsync()
{
    // The callback holds its own pointer to the caster, so the caster lives at least as long as
    // the callback.
    co_await _needs.Screen()->ChooseAsync(
        {}, [caster = _needs.Caster()](int character, CastChoice choice, CancelToken token) {
            return caster->CastAsync(character, choice, std::move(token));
        });
}

Task<std::optional<CastChoice>> SpellScreens::ChooseInFightAsync(CastVisit visit)
{
    return _needs.Screen()->ChooseAsync(std::move(visit));
}

Task<> SpellScreens::LookThroughSpyglassAsync()
{
    return _needs.Map()->LookThroughSpyglassAsync();
}

} // namespace Quillmere
