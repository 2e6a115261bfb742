#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/dialogue/rules/DialogFile.hpp"
#include "game/log/Logger.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/TeleportDestination.hpp"

namespace Quillmere {

/// Fetches what dialogues are made of. Null where a file is missing, with a line in the log; the next call tries again.
class DialogResourceLoader final : public OwnsFlows {
public:
    explicit DialogResourceLoader(std::shared_ptr<IResourceProviderService> resources)
        : _resources(std::move(resources))
    {
    }

    /// "DIAL_Z13.DDX" for dialogue 1300105.
    static std::string KeyFor(int dialogId);

    /// The file that has a dialogue. The latest one stays open: most talks go on in the same.
    Task<DialogFilePtr> LoadDialogAsync(int dialogId);
    Task<std::shared_ptr<const KeywordList>> GetKeywordsAsync();
    Task<std::shared_ptr<const TeleportDestinationSet>> GetTeleportDestinationsAsync();

private:
    std::shared_ptr<IResourceProviderService> _resources;
    std::string _openKey;
    DialogFilePtr _open;
    std::shared_ptr<const KeywordList> _keywords;
    std::shared_ptr<const TeleportDestinationSet> _teleports;
    Logger _logger = Logger::For<DialogResourceLoader>();
};

} // namespace Quillmere
