#pragma once

#include "game/content/mods/SaveModList.hpp"
#include "game/ui/menus/SheetScreen.hpp"

namespace Quillmere {

/// Asks whether to load a game that was saved with other mods.
class MissingModsScreen final : public SheetScreen {
public:
    /// Ends when the screen has gone. True when the player wants to load the game all the same.
    Task<bool> AskAsync(std::vector<SaveModIssue> issues);

protected:
    void Write(Ui::Element& paper) override;
    void Leave() override { Answer(false); }

private:
    void Answer(bool loads);

    std::vector<SaveModIssue> _issues;
    std::optional<bool> _choice;
};

} // namespace Quillmere
