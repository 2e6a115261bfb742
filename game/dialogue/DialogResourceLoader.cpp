/*
 * Turns dialogue ids and fixed file names into loaded resources and keeps them for later calls.
 * Dialogue files are kept one at a time, while tables, palette and sprites stay for the loader's
 * lifetime. Failures are logged and, except for the styles, not remembered.
 */
#include "game/dialogue/DialogResourceLoader.hpp"

#include "game/assets/PaletteColors.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/CanonicalSpace.hpp"

namespace Quillmere {

std::string DialogResourceLoader::KeyFor(int dialogId)
{
    // All ids with the same quotient share a file. The number is padded to two digits, so a
    // quotient of 3 gives "DIAL_Z03.DDX".
    return fmt::format("DIAL_Z{:02}.DDX", dialogId / DialogsInFile);
}

DialogFilePtr DialogResourceLoader::LoadDialog(int dialogId)
{
    const std::string key = KeyFor(dialogId);
    // Dialogues that follow each other in one file share one DialogFile. A failed load further
    // down leaves this pair untouched, so the file opened before stays usable.
    if (_open && _openKey == key)
        return _open;
    const auto dialog = _resources->Load<const Dialog>(key);
    if (!dialog) {
        _logger.LogError("Failed to load Dialog with filename {Filename}", key);
        return nullptr;
    }
    _openKey = key;
    return _open = std::make_shared<DialogFile>(dialog);
}

std::shared_ptr<const KeywordList> DialogResourceLoader::GetKeywords()
{
    const std::string key = "KEYWORD.DAT";
    if (!_keywords)
        _keywords = _resources->Load<const KeywordList>(key);
    if (!_keywords)
        _logger.LogError("Failed to load keyword table {Key}; confirmation buttons will show numeric keys", key);
    return _keywords;
}

std::shared_ptr<const TeleportDestinationSet> DialogResourceLoader::GetTeleportDestinations()
{
    const std::string key = "TELEPORT.DAT";
    if (!_teleports)
        _teleports = _resources->Load<const TeleportDestinationSet>(key);
    if (!_teleports)
        _logger.LogError("Failed to load {Key}; dialog teleports cannot be applied", key);
    return _teleports;
}

std::shared_ptr<const DialogStyleTable> DialogResourceLoader::GetStyleTable()
{
    const std::string key(DialogStyleTable::ResourceId);
    if (!_styles)
        _styles = _resources->Load<const DialogStyleTable>(key);
    if (!_styles) {
        _logger.LogError("Failed to load dialog style table {Key}; falling back to the shipped rows", key);
        // The built-in table goes into the same field as a loaded one, so the file isn't tried
        // again. It is adjusted while still mutable, before it is stored as const.
        const auto shipped = std::make_shared<DialogStyleTable>(DialogStyleTable::CreateShipped());
        CanonicalSpace::Apply(*shipped);
        _styles = shipped;
    }
    return _styles;
}

std::vector<Rgba> DialogResourceLoader::GetDefaultPalette()
{
    const std::string key = "OPTIONS.PAL";
    // Emptiness stands for "not loaded yet", so no separate flag is needed.
    if (_palette.empty()) {
        if (const auto palette = _resources->Load<const PaletteResource>(key))
            _palette = PaletteColors::ToEngineColors(palette->Colors);
        else
            _logger.LogError("Failed to load default dialog palette {Key}", key);
    }
    return _palette;
}

std::shared_ptr<const Sprite> DialogResourceLoader::GetSprite(const std::string& address)
{
    if (const auto known = _sprites.find(address); known != _sprites.end())
        return known->second;
    const auto sprite = _resources->Load<const Sprite>(address);
    // A null is never stored, or the lookup above would return it for good and the sprite could
    // not load later.
    if (sprite)
        _sprites[address] = sprite;
    else
        _logger.LogWarning("Dialog decoration sprite {Key} did not load.", address);
    return sprite;
}

} // namespace Quillmere
