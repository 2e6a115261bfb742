/*
 * Plays a game by script: one PlayedGame receives all the arguments, begins at the place, takes
 * the steps, plays on a little and finishes. The calls depend on that order, since they share its
 * state.
 */
#include "tools/dev/Command.hpp"
#include "tools/dev/PlayedGame.hpp"

using namespace Quillmere;

COMMAND(Play, "play", "FOLDER PLACE OUT.png WIDTH HEIGHT [phone] [old] [at HOUR] [STEP ...]",
        "begins a game at a place such as 1/10,16:12,14, plays on and draws what you see: the road, a pack, a town; "
        "steps are '#NAME' to click, '0.4,0.5' to point, '0.4,0.5!' to click there, '~300,0' to drag the view by "
        "pixels, '=600,900' for another window, '<Keyboard>/1' for a key, seconds, and '>a.png' for a picture")
{
    Tools::PlayedGame played(arguments);
    played.Begin(0);
    played.StepOn(0);
    played.Game().Play(1);
    played.Finish();
    return 0;
}
