#include "game/dialogue/DialogResourceLoader.hpp"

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

} // namespace Quillmere
