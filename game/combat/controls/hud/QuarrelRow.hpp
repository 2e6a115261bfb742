#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/ui/framework/NavWidget.hpp"

namespace Quillmere {

/// Buttons for the quarrels that the acting member can shoot, and one to cancel.
class QuarrelRow {
public:
    static constexpr std::string_view Name = "ec-shoot";

    struct Needs {
        std::shared_ptr<IResourceProviderService> Resources;
        std::function<std::string(int actionId)> PictureOf;
        std::function<void(int actionId)> Press, Describe;
        std::function<void(int actionId)> Hover; // -1: the pointer has left the row
    };
    /// The row is drawn over everything that `document` has so far. Clicks beside its buttons reach the world.
    QuarrelRow(Ui::Element& document, const CombatMenuSlots::QuarrelCounts& counts, Needs needs);
    ~QuarrelRow() { _overlay->Remove(); }
    QuarrelRow(const QuarrelRow&) = delete;

    void Mark(int kind);
    std::vector<NavWidget> Buttons() const;

private:
    struct Button {
        int ActionId = 0;
        Ui::ElementPtr Root;
    };
    void Add(Ui::Element& row, int actionId, std::string count);

    const Needs _needs;
    const Ui::ElementPtr _overlay;
    std::vector<Button> _buttons;
};

} // namespace Quillmere
