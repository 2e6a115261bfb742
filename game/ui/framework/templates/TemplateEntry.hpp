#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/ui/framework/templates/TemplateTools.hpp"

namespace Quillmere {

/// An entry of an old template: a button, or just an area to click.
class TemplateEntry {
public:
    /// What the screen has changed about all entries with one action id.
    struct Change {
        std::optional<int> Icon;   // instead of the template's icon; below 0: none
        std::optional<Rect> Place; // instead of the template's, in pixels of 1600 x 1200
        std::optional<bool> InUse; // instead of the template's Disabled, until the screen is built anew
        bool IsGated = false;      // takes no clicks for now, and shows a blank button
    };

    enum class Faces { Drawn, HitTestOnly };

    /// `panel` is the top left of the template's panel, in pixels of 1600 x 1200.
    TemplateEntry(const UiElement& entry, Vec2 panel, std::shared_ptr<const Change>, const TemplateTools&, Faces);

    const UiElement Entry;
    const Ui::ElementPtr Element;

    bool TakesClicks() const { return !_change->IsGated && IsInUse(); }
    bool IsNavigable() const { return IsInUse() && Entry.ActionId >= 0; }
    int IconBase() const { return _change->Icon.value_or(Entry.IconBase); }
    /// Where the template puts the entry on the stage.
    Rect AuthoredRect() const;
    /// Where the entry is now.
    Rect CurrentRect() const { return _change->Place.value_or(AuthoredRect()); }

    void Show(bool isVisible);
    void SetPressed(bool isPressed);
    void SetOn(bool isOn); // only toggles show this
    /// Call this when the entry's `Change` has changed.
    void Refresh();
    /// Shows the plain icon, even when the entry is gated or pressed, until the next Refresh.
    void ShowIcon() { Paint(IconBase()); }
    void PlaceAt(const Rect& place);

private:
    bool IsInUse() const { return _change->InUse.value_or(Entry.Disabled == 0); }
    bool HasWords() const;
    void GiveFace();
    int FaceIcon() const;
    void Paint(int icon);

    const Vec2 _panel;
    const std::shared_ptr<const Change> _change;
    const TemplateTools _tools;
    const Faces _faces;
    bool _hasFace = false, _isPressed = false, _isOn = false;
    std::string _picture;
};

} // namespace Quillmere
