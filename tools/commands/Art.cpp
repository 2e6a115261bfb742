/*
 * Draws the sets of pictures and writes each picture as a PNG under its own name, in the folder of
 * its set.
 */
#include "engine/base/Files.hpp"
#include "tools/art/Pictures.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

static void Write(const Path& folder, const std::vector<Tools::Art::Picture>& pictures)
{
    std::filesystem::create_directories(folder);
    for (const auto& [name, image] : pictures)
        WriteFile(folder / (name + ".png"), EncodePng(image));
}

COMMAND(Art, "art", "FOLDER", "draws the game's own pictures of stone, parchment, brass, wood and sky: data/art")
{
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    const Path folder = arguments[0];
    Write(folder / "Enhanced/Stone", Tools::Art::Stones());
    // Shares a folder with the stones, so no name may occur in both sets, or two pictures would
    // have one path.
    Write(folder / "Enhanced/Stone", Tools::Art::Treasures());
    Write(folder / "BookSpread", Tools::Art::Table());
    Write(folder / "Enhanced/Sky", Tools::Art::Skies());
    return 0;
}
