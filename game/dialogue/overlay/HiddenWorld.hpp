#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

class IWorldRuntime;

/// Hides the world and the enhanced screens behind a dialogue's page, until this object is destroyed.
class HiddenWorld {
public:
    static constexpr std::string_view ViewName = "WorldViewport";

    HiddenWorld(std::shared_ptr<Ui::Panel> panel, IWorldRuntime* world);
    HiddenWorld(const HiddenWorld&) = delete;
    ~HiddenWorld();

    /// Finds the view of the world on the current screen, and hides it. Null when the screen has none.
    const Ui::ElementPtr& View();

private:
    const std::shared_ptr<Ui::Panel> _panel;
    const Connection _nearSprites;
    Ui::ElementPtr _view;
    const std::vector<Ui::ElementPtr> _screens;
};

} // namespace Quillmere
