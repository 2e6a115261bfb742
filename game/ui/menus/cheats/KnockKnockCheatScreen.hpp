#pragma once

#include "game/ui/menus/cheats/CheatCentralScreen.hpp"

namespace Quillmere {

/// The menu with all cheats, opened while the party travels.
class KnockKnockCheatScreen final : public CheatCentralScreen {
public:
    using CheatCentralScreen::Construct;

protected:
    CheatCentral::Effect EffectFor(int actionId) const override { return CheatCentral::KnockKnockEffect(actionId); }
    RuntimeContainerPtr ItemChest() const override;
    std::optional<int> ChestChapter() const override { return 9; }
    Task<bool> ConfirmSkipAsync() override;
};

} // namespace Quillmere
