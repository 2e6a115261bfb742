#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

struct CombatPanelContent;

struct CastVisit {
    int PartySlot = 0, FightActorCount = 0;
    std::shared_ptr<const CombatPanelContent> Caster; // the caster's numbers, to show beside him; may be null
    std::shared_ptr<int> School;                      // the school to show first, then the player's choice; may be null
};
struct CastChoice {
    int SpellId = -1, Power = 0, Duration = 0;
};
class ISpellScreens {
public:
    virtual ~ISpellScreens() = default;

    virtual Task<> CastInWorldAsync() = 0; // ends after the spell's effects
    virtual Task<std::optional<CastChoice>> ChooseInFightAsync(CastVisit visit) = 0;
    virtual Task<> LookThroughSpyglassAsync() = 0;
};

} // namespace Quillmere
