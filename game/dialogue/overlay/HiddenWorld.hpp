#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

class IWorldRuntime;

/// Hides what would be seen around a page, the view of the world and enhanced screens, for as long as it lives.
class HiddenWorld {
public:
    static constexpr std::string_view ViewName = "WorldViewport";

    HiddenWorld(std::shared_ptr<Ui::Panel> panel, IWorldRuntime* world);
    HiddenWorld(const HiddenWorld&) = delete;
    ~HiddenWorld();

    /// The view of the world on the screen that shows now, which is hidden, too. Null: there is none.
    const Ui::ElementPtr& View();

private:
    const std::shared_ptr<Ui::Panel> _panel;
    const Connection _nearSprites;
    Ui::ElementPtr _view;
    const std::vector<Ui::ElementPtr> _screens;
};

} // namespace Quillmere
