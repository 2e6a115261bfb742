#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/spells/ISpellScreens.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IMenuSoundService;
class LocatorMapScreen;

/// Casts spells outside of fights.
class FieldSpellCaster final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<LocatorMapScreen> Map;
    };
    explicit FieldSpellCaster(Needs needs) : _needs(std::move(needs)) {}

    /// Ends after the spell's dialogue or map. The caster pays nothing when the spell isn't possible.
    Task<> CastAsync(int caster, CastChoice choice, CancelToken token);

private:
    Task<> LocateAsync(int caster, CastChoice choice, CancelToken token);
    void PlaySound(int spell) const;
    bool CanLast(int spell) const;
    void StartTimers(const CastChoice& choice) const;
    void Pay(int caster, int power) const;

    const Needs _needs;
    const Logger _logger{"FieldSpellCaster"};
};

} // namespace Quillmere
