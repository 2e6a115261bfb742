/*
 * Joins a general provider and one for sounds, both made for the same folder, into one that
 * callers can use without knowing which of them holds a file.
 */
#include "game/resources/ResourceProviderFactory.hpp"

#include "game/resources/CompositeResourceProvider.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "game/resources/sounds/AudioResourceProvider.hpp"

namespace Quillmere {

std::shared_ptr<IResourceProvider> ResourceProviderFactory::CreateResourceProvider(const Path& gameDirectory)
{
    auto all = std::make_shared<CompositeResourceProvider>();
    all->AddProvider(std::make_shared<GeneralResourceProvider>(gameDirectory));
    all->AddProvider(std::make_shared<AudioResourceProvider>(gameDirectory));
    return all;
}

} // namespace Quillmere
