#pragma once

#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class GameSession;
class IBookSpreadBackdrop;
class IDialogManager;
class IResourceProviderService;
class ScreenNavigator;

/// The drawn map that the party may carry, with a mark where the party is.
class RiftMapScreen final : public ScreenBase {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IBookSpreadBackdrop> Backdrop;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// Shows a map until the player has read the dialogue that belongs to it.
    Task<> RunAsync(int map);

protected:
    void BuildWhileHidden() override;

private:
    void AddMark(Ui::Element& stage);

    Needs _needs;
    int _map = 0;
};

} // namespace Quillmere
