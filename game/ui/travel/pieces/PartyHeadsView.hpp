#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

class ArchiveImage;
class GameSession;
class IResourceProviderService;

/// The portraits of the party in their places on an old screen, always up to date.
class PartyHeadsView {
public:
    /// The first portrait's place has this action id, and the next ones follow.
    PartyHeadsView(std::shared_ptr<GameSession> session, std::shared_ptr<IResourceProviderService> resources,
                   const Ui::ElementPtr& documentRoot, int firstActionId);
    PartyHeadsView(const PartyHeadsView&) = delete;
    ~PartyHeadsView();

private:
    void Render();

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IResourceProviderService> _resources;
    std::vector<std::shared_ptr<ArchiveImage>> _heads; // by place in the party
    Connection _changed;
};

} // namespace Quillmere
