/*
 * Bundles the services that the classes around a fight share, so that each takes one pointer
 * instead of many. The types are only declared here, so a source file that calls a service must
 * include that service's header itself. Holders of a const bundle can't replace a pointer in it,
 * but can still change the service behind it.
 */
#pragma once

#include <functional>
#include <memory>

namespace Quillmere {

class EncounterFates;
struct FightFiles;
class FightGround;
class GameFontText;
class GameKeys;
class GameSession;
class IAmbientSoundDriver;
class IArena;
class ICombatMenu;
class IDialogManager;
class IGameFlow;
class IMenuSoundService;
class IMidiPlaybackManager;
class IPackVisits;
class IPartyScreens;
class IPreferencesService;
class IScreenFade;
class IShootMenu;
class ISpellScreens;
class IWorldRuntime;

struct FightServices {
    std::shared_ptr<GameSession> Session;
    std::shared_ptr<EncounterFates> Fates;
    std::shared_ptr<FightGround> Ground;
    std::shared_ptr<const FightFiles> Files;

    // Sights and sounds
    std::shared_ptr<IArena> Arena;
    // Asked anew at each use. It returns a reference, so a world must exist when it is called,
    // unlike Flow, whose result must be tested for null.
    std::function<IWorldRuntime&()> World;
    std::shared_ptr<IScreenFade> Fade;
    std::shared_ptr<IDialogManager> Dialogs;
    std::shared_ptr<const GameFontText> Letters;
    std::shared_ptr<IMidiPlaybackManager> Music;
    std::shared_ptr<IAmbientSoundDriver> Ambient;
    std::shared_ptr<IMenuSoundService> Sounds;
    std::shared_ptr<IPreferencesService> Preferences;

    // Menus and input
    std::shared_ptr<ICombatMenu> Menu;
    std::shared_ptr<IShootMenu> Quarrels;
    std::shared_ptr<GameKeys> Keys;
    std::shared_ptr<IPackVisits> Packs;
    std::shared_ptr<IPartyScreens> Sheets;
    std::shared_ptr<ISpellScreens> Spells;
    std::function<IGameFlow*()> Flow; // gives null when there is no such service
};

} // namespace Quillmere
