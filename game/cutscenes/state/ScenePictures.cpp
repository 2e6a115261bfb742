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
    if (file.empty() || number < 0 || IsPastTheEnd(slot, number))
        return nullptr;
    return _resources->Get<IndexedTexture>(fmt::format("{}#{}", file, number));
}

bool ScenePictures::IsPastTheEnd(int slot, int number) const
{
    const std::string file = FileIn(slot);
    if (file.empty() || !_resources->Contains(file))
        return false;
    const auto set = _resources->Get<ImageSet>(file);
    return set && number >= std::ssize(set->Images);
}

} // namespace Quillmere
