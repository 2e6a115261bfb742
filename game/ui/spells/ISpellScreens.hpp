#pragma once

#include "engine/base/Signal.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

struct CombatPanelContent;

struct CastVisit {
    int PartySlot = 0, FightActorCount = 0;
    std::shared_ptr<const CombatPanelContent> Caster; // how the caster is; may be null
    std::shared_ptr<int> School; // the fighter's own: shown first, then the last one that showed; may be null
};
struct CastChoice {
    int SpellId = -1, Power = 0, Duration = 0;
};
class ISpellScreens {
public:
    virtual ~ISpellScreens() = default;

    virtual Task<> CastInWorldAsync() = 0; // with all that the spell does
    virtual Task<std::optional<CastChoice>> ChooseInFightAsync(CastVisit visit) = 0;
    virtual Task<> LookThroughSpyglassAsync() = 0;
};

} // namespace Quillmere
