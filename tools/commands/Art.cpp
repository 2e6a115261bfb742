#include "engine/base/Files.hpp"
#include "tools/art/Pictures.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Art, "art", "FOLDER", "draws the game's own pictures of stone, parchment and brass: data/art/Enhanced/Stone")
{
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    std::filesystem::create_directories(arguments[0]);
    auto pictures = Tools::Art::Stones();
    std::ranges::move(Tools::Art::Treasures(), std::back_inserter(pictures));
    for (const auto& [name, image] : pictures)
        WriteFile(Path(arguments[0]) / (name + ".png"), EncodePng(image));
    return 0;
}
