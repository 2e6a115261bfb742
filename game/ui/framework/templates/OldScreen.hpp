#pragma once

#include "game/ui/framework/ScreenDocument.hpp"

namespace Quillmere {

class Services;

/// A screen that is drawn by an old template, and what the template doesn't say.
struct OldScreen {
    std::string Name;                  // in data/screens.json: that of the screen's class
    std::string CursorSet = "POINTER"; // "POINTERG" where portraits of the party are
    float FadeSeconds = ScreenDocument::UsualFade;
    float Order = 0;
    bool WithBackground = true; // false: the screen draws its own, or leaves what lies beneath it in sight
    bool MustBeSeen = false;    // what is chosen there is paid at once
    enum { Menu, OpenMenu, Travel } Keys = Menu; // an open menu leaves keys to the screen below when that is a menu

    /// Gives an object its document, its picture and its places. The screen's own component comes after them.
    void AddTo(SceneObject& screen, Services& services) const;
};

} // namespace Quillmere
