#pragma once

#include "engine/ui/widgets/Label.hpp"
#include "game/ui/framework/MovedElements.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"

namespace Quillmere {

/// The base of layouts that show an old screen on marble. The marble covers the document, and elements of the old
/// template move into boxes on it. The destructor puts all back.
///
/// The style class of a box consists of the screen's name and the part's, as in "enhanced-inv__bar".
class EnhancedScreen {
public:
    /// Dialogues look for this style class to hide the marble beneath them.
    static constexpr std::string_view MarbleClass = "enhanced-screen";

    EnhancedScreen(const EnhancedScreen&) = delete;

    /// Sets the widgets' rectangles to where their elements lie now, in pixels of the old stage of 1600 x 1200.
    std::vector<NavWidget> WhereTheyAre(std::vector<NavWidget> places) const;

protected:
    EnhancedScreen(std::shared_ptr<EnhancedArt> art, Ui::ElementPtr documentRoot, std::string name);
    virtual ~EnhancedScreen();

    const Ui::ElementPtr& Marble() const { return _marble; }
    EnhancedArt& Art() const { return *_art; }
    std::string ClassOf(std::string_view part) const;
    /// Whether the window is clearly higher than wide. Then the marble has the class "…__upright", too.
    bool IsUpright() const;

    /// `picture` is the name of a picture in EnhancedArt.
    Ui::ElementPtr AddBox(Ui::Element& into, std::string_view part, const std::string& picture = {}) const;
    std::shared_ptr<Ui::Label> AddText(Ui::Element& into, std::string_view part) const;
    /// Adds an element for content in pixels of 1600 x 1200. `Fit` shows a region of it in the middle of its box.
    Ui::ElementPtr AddSheet(Ui::Element& into, std::string name) const;
    static void Fit(Ui::Element& sheet, const Rect& region);

    /// Moves an element of the old template into a box. Without `clearSize` it keeps its size.
    Ui::ElementPtr Take(std::string_view element, const Ui::ElementPtr& into, std::string_view part,
                        bool clearSize = true);
    /// A portrait in its frame.
    struct Socket {
        Ui::ElementPtr Box, Head;
        std::shared_ptr<Ui::Label> Text;
    };
    Socket TakeHead(std::string_view element, Ui::Element& into, std::string_view text);

    /// Where an element lies on the marble. None before it is laid out.
    std::optional<Rect> PlaceOf(const Ui::Element& element) const;

private:
    const std::shared_ptr<EnhancedArt> _art;
    const Ui::ElementPtr _root, _marble;
    MovedElements _moved;
};

} // namespace Quillmere
