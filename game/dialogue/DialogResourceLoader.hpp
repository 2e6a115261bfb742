#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/dialogue/rules/DialogFile.hpp"
#include "game/log/Logger.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"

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

    /// The file that has a dialogue. The latest file stays open, since most talks stay in one.
    Task<DialogFilePtr> LoadDialogAsync(int dialogId);
    Task<std::shared_ptr<const KeywordList>> GetKeywordsAsync();
    Task<std::shared_ptr<const TeleportDestinationSet>> GetTeleportDestinationsAsync();
    /// Never null: the game brings one.
    Task<std::shared_ptr<const DialogStyleTable>> GetStyleTableAsync();
    /// The usual pens of dialogues. Empty when they are missing.
    Task<std::vector<Rgba>> GetDefaultPaletteAsync();
    /// A decoration: "INVSHP2.BMX#9".
    Task<std::shared_ptr<const Sprite>> GetSpriteAsync(std::string address);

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
