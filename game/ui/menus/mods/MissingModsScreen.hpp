#pragma once

#include "game/content/mods/SaveModList.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/MenuRows.hpp"
#include "game/ui/menus/mods/MenuSheet.hpp"

namespace Quillmere {

class IScreenNavigator;

namespace Ui {
class ScrollView;
}

/// The question before a game that was saved with other mods.
class MissingModsScreen final : public ScreenBase {
public:
    struct Needs {
        std::shared_ptr<IScreenNavigator> Navigator;
        std::shared_ptr<EnhancedArt> Art;
        MenuRows::Tools Rows;
    };
    void Construct(Needs needs);

    /// Ends when the screen has gone. True: the game is to be loaded all the same.
    Task<bool> AskAsync(std::vector<SaveModIssue> issues);

    void OnDestroy() override { _rows->Clear(); }

protected:
    Task<> BuildWhileHiddenAsync() override;
    void OnAfterShow() override;
    void OnBeforeHide() override;

private:
    void AddAnswer(Ui::Element& into, std::string name, std::string_view key, bool loads);
    void Close(bool loads);
    /// False when there is no more to see there.
    bool Scroll(NavDirection direction) const;

    std::optional<Needs> _needs;
    std::shared_ptr<MenuRows> _rows;
    std::vector<SaveModIssue> _issues;
    std::optional<bool> _choice; // the first answer counts
    std::unique_ptr<MenuSheet> _sheet;
    std::shared_ptr<Ui::ScrollView> _list;
};

} // namespace Quillmere
