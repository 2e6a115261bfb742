#include "tools/dev/GameAssets.hpp"

#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"

namespace Quillmere::Tools {

GameAssets::GameAssets(const Path& folder)
{
    locators.push_back(std::make_shared<OrvResourceLocator>(folder));
    providers.push_back(std::make_shared<OrvResourceProvider>(*this, folder));
}

} // namespace Quillmere::Tools
