#pragma once

#include "game/ui/menus/cheats/CheatCentralScreen.hpp"

namespace Quillmere {

class GameKeys;
class IPuzzleService;

/// The cheat menu that opens from the map when a riddle is solved.
class ChestCheatScreen final : public CheatCentralScreen {
public:
    struct Needs {
        CheatCentralScreen::Needs Menu;
        std::shared_ptr<IPuzzleService> Puzzles;
        std::shared_ptr<GameKeys> Keys;
    };
    void Construct(Needs needs);

    /// Asks the riddle. If it is solved, the menu shows, and this ends when the menu has closed.
    Task<> OpenWithCipherAsync();

    void PrimaryAction(int actionId) override;
    void Update() override;

protected:
    CheatCentral::Effect EffectFor(int actionId) const override;
    RuntimeContainerPtr ItemChest() const override;
    Task<bool> ConfirmSkipAsync() override;

private:
    std::shared_ptr<IPuzzleService> _puzzles;
    std::shared_ptr<GameKeys> _keys;
    long _latestAction = -1; // the frame of the latest cheat
};

} // namespace Quillmere
