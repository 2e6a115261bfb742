/*
 * Fills the inherited lists with one locator and one provider that share the same file source, so
 * what the first finds the second can read.
 */
#include "tools/dev/GameAssets.hpp"

#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/resources/ResourceProviderFactory.hpp"

namespace Quillmere::Tools {

GameAssets::GameAssets(const Path& folder)
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(folder);
    locators.push_back(std::make_shared<OrvResourceLocator>(files));
    providers.push_back(std::make_shared<OrvResourceProvider>(*this, files));
}

} // namespace Quillmere::Tools
