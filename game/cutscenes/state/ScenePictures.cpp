/*
 * Finds a scene's pictures by slot and number, with keys such as "file#3" in ResourceSet. Preload
 * makes the same lookup early, so that a later Find gets the remembered result without loading.
 */
#include "game/cutscenes/state/ScenePictures.hpp"

#include "game/assets/IndexedTexture.hpp"
#include "game/records/ImageSet.hpp"

namespace Quillmere {

std::string ScenePictures::FileIn(int slot) const
{
    const auto found = _files.find(slot);
    return found != _files.end() ? found->second : "";
}

std::shared_ptr<const IndexedTexture> ScenePictures::Find(int slot, int number) const
{
    const std::string file = FileIn(slot);
    // Checked before the lookup, so that numbers beyond the file aren't logged as missing.
    if (file.empty() || number < 0 || IsPastTheEnd(slot, number))
        return nullptr;
    return _resources->Get<IndexedTexture>(fmt::format("{}#{}", file, number));
}

void ScenePictures::Preload(int slot, int number) const
{
    static const Logger logger("CutsceneFrameProcessor");
    const std::string file = FileIn(slot);
    if (file.empty())
        return logger.LogDebug(
            "Preloading image for runtime skipped: slot {ImageSlot} not assigned yet ({ImageNumber}).", slot, number);
    const std::string key = fmt::format("{}#{}", file, number);
    // Known keys include those that failed to load, so these aren't tried again.
    if (_resources->Knows<IndexedTexture>(key) || IsPastTheEnd(slot, number))
        return;
    logger.LogDebug("Preloading image for runtime: {ImageSlot} {ImageNumber} [{ImageKey}]", slot, number, key);
    if (!Find(slot, number))
        logger.LogDebug("Preloading image for runtime skipped: {ImageKey} could not be paired by the walk.", key);
}

bool ScenePictures::IsPastTheEnd(int slot, int number) const
{
    const std::string file = FileIn(slot);
    // Without an image set the length is unknown, and the picture's own key decides.
    if (file.empty() || !_resources->Contains<ImageSet>(file))
        return false;
    const auto set = _resources->Get<ImageSet>(file);
    // Numbers start at 0: in a set of four, 3 is the last and 4 is past the end.
    return set && number >= std::ssize(set->Images);
}

} // namespace Quillmere
