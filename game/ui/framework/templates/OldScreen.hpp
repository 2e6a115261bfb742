#pragma once

#include "game/ui/framework/ScreenDocument.hpp"

namespace Quillmere {

class Services;

/// How to make a screen from a template of the old game: all that the template doesn't say.
struct OldScreen {
    std::string Name;                  // the screen's class, under which data/screens.json lists its files
    std::string CursorSet = "POINTER"; // "POINTERG" where portraits of the party are
    float FadeSeconds = ScreenDocument::UsualFade;
    float Order = 0;
    bool WithBackground = true; // false: the screen draws its own, or leaves what lies beneath it in sight
    bool NeedsButtons = true;   // false: shows without its template, too
    bool MustBeSeen = false;    // ignores presses before the player can have seen the screen
    enum { Menu, OpenMenu, Travel } Keys = Menu; // an OpenMenu leaves all keys to a Menu beneath it

    /// Adds the components that show the template. Add the screen's own component after them.
    void AddTo(SceneObject& screen, Services& services) const;
};

} // namespace Quillmere
