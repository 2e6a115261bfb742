/*
 * Registers services that let a fight run without the player's choices: an arena with its
 * interface's own behaviour and two menus that just remember whether they are open. The combat
 * menu asks for automatic resolution each time it opens.
 */
#include "game/combat/rules/CombatCommands.hpp"
#include "game/later/Later.hpp"
#include "game/world/fights/IArena.hpp"
#include "game/world/fights/ICombatMenu.hpp"
#include "game/world/fights/IShootMenu.hpp"

namespace Quillmere {

namespace {

/// Lets the fight go on by itself as soon as it opens.
class PlainCombatMenu final : public ICombatMenu {
public:
    void Open() override
    {
        // Set before the event, so a handler finds the menu open, and one that closes it isn't
        // overruled afterwards.
        _isOpen = true;
        CommandIssued.Raise(CombatCommands::AutoResolveId);
    }
    void Close() override { _isOpen = false; }
    bool IsOpen() const override { return _isOpen; }
    void SetCapabilities(bool, bool) override {}
    void SetBlank(bool) override {}
    bool AsksPlayer() const override { return false; }

private:
    bool _isOpen = false;
};

class PlainShootMenu final : public IShootMenu {
public:
    void Open(std::array<int, 8>, int) override { _isOpen = true; }
    void OpenForAutoResolve() override { _isOpen = true; }
    void Close() override { _isOpen = false; }
    bool IsOpen() const override { return _isOpen; }
    int HoveredActionId() const override { return -1; }

private:
    bool _isOpen = false;
};

} // namespace

void Later::ComposeFights(Services& services)
{
    // IArena must not be abstract, as Idle makes one of the interface itself.
    Idle<IArena>(services);
    Add<PlainCombatMenu, ICombatMenu>(services);
    Add<PlainShootMenu, IShootMenu>(services);
}

} // namespace Quillmere
