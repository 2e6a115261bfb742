#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/ui/spells/ISpellScreens.hpp"

namespace Quillmere {

class CastScreen;
class FieldSpellCaster;
class LocatorMapScreen;

class SpellScreens final : public ISpellScreens, public OwnsFlows {
public:
    /// Functions, because the screens need the world, and the fights in the world need this class.
    struct Needs {
        std::function<std::shared_ptr<CastScreen>()> Screen;
        std::function<std::shared_ptr<FieldSpellCaster>()> Caster;
        std::function<std::shared_ptr<LocatorMapScreen>()> Map;
    };
    explicit SpellScreens(Needs needs) : _needs(std::move(needs)) {}

    Task<> CastInWorldAsync() override;
    Task<std::optional<CastChoice>> ChooseInFightAsync(CastVisit visit) override;
    Task<> LookThroughSpyglassAsync() override;

private:
    const Needs _needs;
};

} // namespace Quillmere
