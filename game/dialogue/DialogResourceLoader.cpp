#include "game/dialogue/DialogResourceLoader.hpp"

#include "game/assets/PaletteColors.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/CanonicalSpace.hpp"

namespace Quillmere {

std::string DialogResourceLoader::KeyFor(int dialogId)
{
    return fmt::format("DIAL_Z{:02}.DDX", dialogId / DialogsInFile);
}

Task<DialogFilePtr> DialogResourceLoader::LoadDialogAsync(int dialogId)
{
    const std::string key = KeyFor(dialogId);
    if (_open && _openKey == key)
        co_return _open;
    const auto dialog = co_await _resources->LoadAssetAsync<const Dialog>(key);
    if (!dialog) {
        _logger.LogError("Failed to load Dialog with filename {Filename}", key);
        co_return nullptr;
    }
    _openKey = key;
    const auto file = _open = std::make_shared<DialogFile>(dialog);
    co_return file;
}

Task<std::shared_ptr<const KeywordList>> DialogResourceLoader::GetKeywordsAsync()
{
    const std::string key = "KEYWORD.DAT";
    if (!_keywords)
        _keywords = co_await _resources->LoadAssetAsync<const KeywordList>(key);
    if (!_keywords)
        _logger.LogError("Failed to load keyword table {Key}; confirmation buttons will show numeric keys", key);
    co_return _keywords;
}

Task<std::shared_ptr<const TeleportDestinationSet>> DialogResourceLoader::GetTeleportDestinationsAsync()
{
    const std::string key = "TELEPORT.DAT";
    if (!_teleports)
        _teleports = co_await _resources->LoadAssetAsync<const TeleportDestinationSet>(key);
    if (!_teleports)
        _logger.LogError("Failed to load {Key}; dialog teleports cannot be applied", key);
    co_return _teleports;
}

Task<std::shared_ptr<const DialogStyleTable>> DialogResourceLoader::GetStyleTableAsync()
{
    const std::string key(DialogStyleTable::ResourceId);
    if (!_styles)
        _styles = co_await _resources->LoadAssetAsync<const DialogStyleTable>(key);
    if (!_styles) {
        _logger.LogError("Failed to load dialog style table {Key}; falling back to the shipped rows", key);
        const auto shipped = std::make_shared<DialogStyleTable>(DialogStyleTable::CreateShipped());
        CanonicalSpace::Apply(*shipped);
        _styles = shipped;
    }
    co_return _styles;
}

Task<std::vector<Rgba>> DialogResourceLoader::GetDefaultPaletteAsync()
{
    const std::string key = "OPTIONS.PAL";
    if (_palette.empty()) {
        if (const auto palette = co_await _resources->LoadAssetAsync<const PaletteResource>(key))
            _palette = PaletteColors::ToEngineColors(palette->Colors);
        else
            _logger.LogError("Failed to load default dialog palette {Key}", key);
    }
    co_return _palette;
}

Task<std::shared_ptr<const Sprite>> DialogResourceLoader::GetSpriteAsync(std::string address)
{
    if (const auto known = _sprites.find(address); known != _sprites.end())
        co_return known->second;
    const auto sprite = co_await _resources->LoadAssetAsync<const Sprite>(address);
    if (sprite)
        _sprites[address] = sprite;
    else
        _logger.LogWarning("Dialog decoration sprite {Key} did not load.", address);
    co_return sprite;
}

} // namespace Quillmere
