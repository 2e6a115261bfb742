/*
 * Passes a request for a party screen straight to the screen that serves it and returns that
 * screen's task, so the caller waits for the screen's own RunAsync.
 */
#pragma once

#include "game/ui/party/CharacterSheetScreen.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/party/TempleHealScreen.hpp"

namespace Quillmere {

class PartyScreens final : public IPartyScreens {
public:
    PartyScreens(std::shared_ptr<CharacterSheetScreen> sheet, std::shared_ptr<TempleHealScreen> temple)
        : _sheet(std::move(sheet)), _temple(std::move(temple))
    {
    }

    Task<> ShowSheetAsync(int partySlot) override { return _sheet->RunAsync(partySlot); }
    Task<> HealAsync(int priceMultiplier, int mode) override { return _temple->RunAsync(priceMultiplier, mode); }

private:
    // Shared, so both screens live at least as long as this object.
    const std::shared_ptr<CharacterSheetScreen> _sheet;
    const std::shared_ptr<TempleHealScreen> _temple;
};

} // namespace Quillmere
