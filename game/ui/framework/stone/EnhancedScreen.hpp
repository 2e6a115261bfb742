#pragma once

#include "engine/ui/widgets/Label.hpp"
#include "game/ui/framework/MovedElements.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"

namespace Quillmere {

/// An old screen in new clothes: marble lies over the whole document, and elements of the old template stand in boxes
/// upon it. A layout derives from this. When it goes, every element is back where it was, and nothing else is left.
///
/// The classes of its boxes begin with its name: in "enhanced-inv" the part "bar" has the class "enhanced-inv__bar".
class EnhancedScreen {
public:
    /// The class of the marble, by which talks find what they hide.
    static constexpr std::string_view MarbleClass = "enhanced-screen";

    EnhancedScreen(const EnhancedScreen&) = delete;

    /// Tells the keys where the places are now, in units of the old stage. That has to keep its layout, out of sight.
    std::vector<NavWidget> WhereTheyAre(std::vector<NavWidget> places) const;

protected:
    EnhancedScreen(std::shared_ptr<EnhancedArt> art, Ui::ElementPtr documentRoot, std::string name);
    virtual ~EnhancedScreen();

    const Ui::ElementPtr& Marble() const { return _marble; }
    EnhancedArt& Art() const { return *_art; }
    std::string ClassOf(std::string_view part) const;
    /// Whether the window is clearly higher than wide. Then the marble has the class "…__upright", too.
    bool IsUpright() const;

    /// `picture` is one of EnhancedArt.
    Ui::ElementPtr AddBox(Ui::Element& into, std::string_view part, const std::string& picture = {}) const;
    std::shared_ptr<Ui::Label> AddText(Ui::Element& into, std::string_view part) const;
    /// Something to draw on in the old screen's own units. `Fit` shows a part of it in the middle of the box around it.
    Ui::ElementPtr AddSheet(Ui::Element& into, std::string name) const;
    static void Fit(Ui::Element& sheet, const Rect& region);

    /// Puts an element of the old template into a box. It may keep its own size.
    Ui::ElementPtr Take(std::string_view element, const Ui::ElementPtr& into, std::string_view part,
                        bool clearSize = true);
    /// A head in its socket.
    struct Socket {
        Ui::ElementPtr Box, Head;
        std::shared_ptr<Ui::Label> Text;
    };
    Socket TakeHead(std::string_view element, Ui::Element& into, std::string_view text);

    /// Where an element lies on the marble. None before it is laid out.
    std::optional<Rect> PlaceOf(const Ui::Element& element) const;
    /// Panels have moved: the stone around them is drawn once they lie still.
    void FrameSoon();
    virtual void DrawFrame() = 0;

private:
    const std::shared_ptr<EnhancedArt> _art;
    const Ui::ElementPtr _root, _marble;
    MovedElements _moved;
    bool _isFrameDue = false;
};

} // namespace Quillmere
