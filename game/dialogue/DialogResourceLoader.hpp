#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/dialogue/rules/DialogFile.hpp"
#include "game/log/Logger.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"

namespace Quillmere {

/// Loads the files that dialogues need. A missing one gives null and a line in the log; the next call tries again.
class DialogResourceLoader {
public:
    explicit DialogResourceLoader(std::shared_ptr<IResourceProviderService> resources)
        : _resources(std::move(resources))
    {
    }

    /// "DIAL_Z13.DDX" for dialogue 1300105.
    static std::string KeyFor(int dialogId);

    DialogFilePtr LoadDialog(int dialogId);
    std::shared_ptr<const KeywordList> GetKeywords();
    std::shared_ptr<const TeleportDestinationSet> GetTeleportDestinations();
    /// Never null: when the file is missing, built-in styles are used.
    std::shared_ptr<const DialogStyleTable> GetStyleTable();
    /// The colours of OPTIONS.PAL. Empty when the file is missing.
    std::vector<Rgba> GetDefaultPalette();
    /// The address is a file and the number of a picture in it: "INVSHP2.BMX#9".
    std::shared_ptr<const Sprite> GetSprite(const std::string& address);

private:
    std::shared_ptr<IResourceProviderService> _resources;
    std::string _openKey;
    DialogFilePtr _open;
    std::shared_ptr<const KeywordList> _keywords;
    std::shared_ptr<const TeleportDestinationSet> _teleports;
    std::shared_ptr<const DialogStyleTable> _styles;
    std::vector<Rgba> _palette;
    std::map<std::string, std::shared_ptr<const Sprite>> _sprites;
    Logger _logger = Logger::For<DialogResourceLoader>();
};

} // namespace Quillmere
