#include "game/text/LanguagePacks.hpp"

namespace Quillmere {

static std::shared_ptr<const LanguagePack>& Chosen()
{
    static auto pack = LanguagePack::English();
    return pack;
}

std::shared_ptr<const LanguagePack> LanguagePacks::Current()
{
    return Chosen();
}

void LanguagePacks::SetCurrent(std::shared_ptr<const LanguagePack> pack)
{
    Chosen() = std::move(pack);
}

} // namespace Quillmere
