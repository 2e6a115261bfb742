/*
 * Draws a sample village to a PNG without needing a game folder, either as a fight or at a chosen
 * hour.
 */
#include "engine/base/Files.hpp"
#include "sample/village/VillageScreen.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;
using Sample::Hour;

COMMAND(Scene, "scene", "OUT.png [day|dusk|night] [enhanced]|fight", "draws a village, to see how the world is drawn")
{
    if (arguments.empty())
        throw Tools::WrongUse();
    // A fight takes no other words; together with an hour it ends as wrong use below.
    if (arguments.size() == 2 && arguments[1] == "fight") {
        WriteFile(arguments[0], EncodePng(Sample::DrawVillageFight()));
        return 0;
    }
    auto hour = Hour::Day;
    bool isEnhanced = false;
    // Words may come in any order, and the later of two hours counts.
    for (const std::string& word : arguments.subspan(1)) {
        if (word == "dusk")
            hour = Hour::Dusk;
        else if (word == "night")
            hour = Hour::Night;
        else if (word == "enhanced")
            isEnhanced = true;
        else if (word != "day")
            throw Tools::WrongUse();
    }
    WriteFile(arguments[0], EncodePng(Sample::DrawVillageScreen(hour, isEnhanced)));
    return 0;
}
