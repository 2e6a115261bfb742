/*
 * Plays the game without a player until a fight is in progress, and then has it drawn;
 * ScriptedDialogs takes the place of the usual dialog manager.
 */
#include "game/world/fights/IFightInView.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/PlayedGame.hpp"

using namespace Quillmere;

COMMAND(Battle, "battle", "FOLDER PLACE OUT.png WIDTH HEIGHT [phone] [old] [at HOUR] [soon] [STEP ...]",
        "walks into the fight at a place such as 1/10,14:28,15 and draws it when it has begun, or as soon as it "
        "is seen; steps are those of 'play', and if the first one is a picture, it is drawn before the fight")
{
    Tools::PlayedGame played(arguments,
                             [](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); });
    const bool isSoon = played.Takes("soon");
    played.Begin(4);
    played.DrawBefore();
    HeadlessGame& game = played.Game();
    // Gives up after 50 tries, each of them StepOn with 4, StepOn with 0 and a short wait; the
    // command then goes on to Finish all the same.
    for (int tries = 0; tries < 50 && !game.services.Get<IFightInView>().FightInProgress(); tries++) {
        for (const int cells : {4, 0}) // some fights can be avoided
            played.StepOn(cells);
        game.Play(0.5);
    }
    game.Play(isSoon ? 0 : 6);
    played.Finish();
    return 0;
}
