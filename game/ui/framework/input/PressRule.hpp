#pragma once

#include "game/ui/framework/input/GamePointer.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"

namespace Quillmere {

namespace Ui {
class Element;
class Panel;
} // namespace Ui

/// What happens is what the player saw: this tells whether he meant a press for the layer that is about to get it. Only
/// layers with MustBeSeen are guarded: questions, lists of saved games, films, books, rooms, and a pack in which a
/// thing is marked or a click hands one over. In a fight and at an altar, the second of two quick clicks isn't for the
/// next member. On the road, a double click that closes something presses nothing beneath.
class PressRule {
public:
    struct Needs {
        std::shared_ptr<GameActions> Actions;
        std::shared_ptr<Devices> Hands;
        std::shared_ptr<GamePointer> Pointer;
        std::shared_ptr<InputLayerStack> Layers;
        std::shared_ptr<Ui::Panel> Panel;
    };
    explicit PressRule(Needs needs) : _needs(std::move(needs)) {}

    /// `clicked` is the element under a click.
    bool IsMeant(const Ui::Element* clicked = nullptr) const;
    bool HasPress() const { return Pressed().has_value(); }
    /// Call this at the end of each frame.
    void LookBack();
    /// The layer that took keys in the latest picture. Null when there was none.
    std::shared_ptr<IInputLayer> Shown() const { return _shown.by.lock(); }

private:
    /// A key, or a click by its place on the panel.
    struct Press {
        std::optional<Control> key;
        Vec2 place;
    };
    /// A press that the player repeats. Times are in seconds on the frames' clock.
    struct Series {
        Press press;           // the latest
        double at = -1;        // when it was taken, or the button let go
        double begunAt = 0;    // when the first one came
        bool isSecond = false; // soon after another one at the same place
    };

    struct Question {
        std::weak_ptr<IInputLayer> by;
        int number = 0; // as the layer tells it
    };
    struct Answer {
        Press press;
        double cameAt = -1;
        Question to;
    };

    std::optional<Press> Pressed() const;
    bool IsNear(Vec2 one, Vec2 other) const;
    bool IsAgain(const Press& press) const;
    bool SaysYes(const Press& press) const;
    /// Whether the latest picture asked anything. A press that came too early hasn't answered.
    bool IsAsked() const;
    /// Whether this repeats the latest press that counted, no more than `pause` seconds later.
    bool IsDouble(const Press& press, double pause) const;
    /// Whether this is the second of two quick clicks, or of two on Enter, and would answer another question.
    bool AnswersTwice(const Press& press) const;
    /// Whether this is the second click of a double one, and the first has closed what lay above the layer.
    bool EndsDoubleClick(const Press& press, const IInputLayer* layer) const;
    bool IsHarmless(const Press& press, const IInputLayer& layer) const;
    /// How long a layer must have shown before it gets this press: a glance for a click that is aimed, a moment for all
    /// else, and a second for who only presses on until something happens. A double click turns no page that it opened.
    double SecondsToSee(const Press& press, const IInputLayer& layer) const;
    bool HasStoodStill() const;

    const Needs _needs;
    Question _shown;              // what the latest picture asked
    double _shownAt = 0;          // when `_shown` appeared, in seconds on the frames' clock
    Series _last[2];              // one for clicks, one for keys and pad
    Answer _answered[2];          // likewise: the latest press that counted
    bool _hasClickedOn = false;   // `_shown` came with the second of two clicks, which may have been slow ones
    double _lookedBackAt = 0;     // in real seconds
    double _frameBefore = 0;      // how long the latest frame took, in real seconds
    double _stoodStillUntil = -1; // when the game last went on after a wait, in seconds on the frames' clock
};

} // namespace Quillmere
