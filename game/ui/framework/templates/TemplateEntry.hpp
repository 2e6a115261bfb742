#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/ui/framework/templates/TemplateTools.hpp"

namespace Quillmere {

/// A place of an old template on the stage: a button, or just somewhere to click.
class TemplateEntry final : public OwnsFlows {
public:
    /// What the screen has changed on all its places with one action id.
    struct Change {
        std::optional<int> Icon;    // in place of the template's; below 0 for none
        std::optional<Vec2> Corner; // on the stage
        std::optional<bool> InUse;  // whatever the template says, until the next build
        bool IsGated = false;       // takes no clicks for now, and shows a blank stone
    };

    enum class Faces { Drawn, HitTestOnly };

    TemplateEntry(const UiElement& entry, Vec2 panel, std::shared_ptr<const Change>, const TemplateTools&, Faces);

    const UiElement Entry;
    const Ui::ElementPtr Element;

    bool TakesClicks() const { return !_change->IsGated && IsInUse(); }
    /// Whether keys reach the place.
    bool IsNavigable() const { return IsInUse() && Entry.ActionId >= 0; }
    int IconBase() const { return _change->Icon.value_or(Entry.IconBase); }
    /// The place on the stage where the template has it.
    Rect AuthoredRect() const;
    /// The place on the stage where the screen has moved it, or else the template's.
    Rect CurrentRect() const;

    void Show(bool isVisible);
    void SetPressed(bool isPressed);
    void SetOn(bool isOn); // of a toggle
    /// To be called after a change.
    void Refresh();
    /// Shows the place's icon until something about it changes, whatever else would show.
    void ShowIcon() { Paint(IconBase()); }
    void PlaceAt(Vec2 corner);

private:
    bool IsInUse() const { return _change->InUse.value_or(Entry.Disabled == 0); }
    void GiveFace();
    int FaceIcon() const;
    void Paint(int icon);
    Task<> PaintAsync(std::string key);

    const Vec2 _panel;
    const std::shared_ptr<const Change> _change;
    const TemplateTools _tools;
    const Faces _faces;
    bool _hasFace = false, _isPressed = false, _isOn = false;
    std::string _picture; // the latest that was asked for
};

} // namespace Quillmere
