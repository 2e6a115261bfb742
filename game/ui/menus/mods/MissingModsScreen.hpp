#pragma once

#include "game/content/mods/SaveModList.hpp"
#include "game/ui/menus/SheetScreen.hpp"

namespace Quillmere {

/// The question before a game that was saved with other mods.
class MissingModsScreen final : public SheetScreen {
public:
    /// Ends when the screen has gone. True when the game is to be loaded all the same.
    Task<bool> AskAsync(std::vector<SaveModIssue> issues);

protected:
    void Write(Ui::Element& paper) override;
    void Leave() override { Answer(false); }

private:
    void Answer(bool loads);

    std::vector<SaveModIssue> _issues;
    std::optional<bool> _choice; // the first answer counts
};

} // namespace Quillmere
