#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

class ArchiveImage;
class GameSession;
class IResourceProviderService;

/// Shows the party's portraits on a screen, and updates them when members come or go.
class PartyHeadsView {
public:
    /// The first portrait is put into the template's button with the id `firstActionId`, the others into the next ones.
    PartyHeadsView(std::shared_ptr<GameSession> session, std::shared_ptr<IResourceProviderService> resources,
                   const Ui::ElementPtr& documentRoot, int firstActionId);
    PartyHeadsView(const PartyHeadsView&) = delete;
    ~PartyHeadsView();

private:
    void Render();

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IResourceProviderService> _resources;
    std::vector<std::shared_ptr<ArchiveImage>> _heads;
    Connection _changed;
};

} // namespace Quillmere
