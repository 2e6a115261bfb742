#pragma once

#include "game/records/FullMapIcon.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class IDialogManager;
class IResourceProviderService;

/// The map of the whole old world, with the party's mark.
class FullMapView final : public ScreenBase, public IActionHandler {
public:
    // For the next showing
    FullMapIcon Marker;
    std::function<void()> OnExit; // empty: somebody else closes it

    void Construct(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<IDialogManager> dialogs);

    Task<> ShowAsync(bool fade) override;
    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

protected:
    Task<> BuildWhileHiddenAsync() override;

private:
    std::shared_ptr<IResourceProviderService> _resources;
    std::shared_ptr<IDialogManager> _dialogs;
};

} // namespace Quillmere
