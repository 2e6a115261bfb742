#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"
#include "game/locations/riddles/CarvedLetters.hpp"

namespace Quillmere {

struct PuzzleFiles {
    std::shared_ptr<const FontResource> Unreadable, Readable;
    std::shared_ptr<const PaletteResource> Palette;
};

/// The wheels of a chest and its riddle, at first in an unreadable script.
class PuzzleView final : public OwnsFlows {
public:
    PuzzleView(Ui::ElementPtr stage, const PuzzleFiles& files);

    void AddWheel(int column, int columns, char32_t letter);
    /// The wheel's box, in pixels of 1600 x 1200.
    const Rect& PlaceOf(int column) const { return _wheels.at(column).Place; }
    void AddRiddle(std::u32string text, const Rect& area);
    void Turn(int column, char32_t letter);
    /// All letters dissolve into readable ones. PlaceOf gives the wheels' new places at once.
    Task<> BecomeReadableAsync();

private:
    struct Wheel {
        Ui::ElementPtr Box;
        Rect Place;
        char32_t Letter;
        Ui::ElementPtr Shown;
    };

    Rect BoxOf(int column) const;
    Ui::ElementPtr Write(const Wheel& wheel) const;
    Task<> RollAsync(Ui::ElementPtr falling, Ui::ElementPtr arriving) const;

    const Ui::ElementPtr _stage;
    const std::shared_ptr<const PaletteResource> _palette;
    std::shared_ptr<CarvedLetters> _letters;
    const std::shared_ptr<CarvedLetters> _readable;
    int _columns = 0;
    std::map<int, Wheel> _wheels;
    std::u32string _riddle;
    Rect _riddleArea;
    Ui::ElementPtr _riddleShown; // null when the chest shows no text
};

} // namespace Quillmere
