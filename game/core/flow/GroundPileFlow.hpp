#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

namespace Quillmere {

class IDialogManager;
class GroundBagService;
class IHotspotService;
class IPackVisits;

/// Puts what the party had to leave behind into bags at its feet, and opens the first one.
class GroundPileFlow final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IHotspotService> Triggers;
        std::shared_ptr<GroundBagService> Bags;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IPackVisits> Packs;
    };
    explicit GroundPileFlow(Needs needs)
        : _needs(std::move(needs)), _loaded(_needs.Session->Loaded.Connect([this] { _refused = {}; }))
    {
    }

    /// True when it has put things into bags.
    bool TryBegin();

private:
    Task<> OpenAsync(std::vector<RuntimeContainerPtr> bags);

    const Needs _needs;
    bool _isOpen = false;
    std::pair<int, std::size_t> _refused; // zone and size of a pile for which no bag was free
    const Connection _loaded;
};

} // namespace Quillmere
