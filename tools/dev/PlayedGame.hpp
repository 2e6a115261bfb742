#pragma once

#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"

namespace Quillmere::Tools {

/// A new game that a command plays without a window, step by step, and draws.
class PlayedGame {
public:
    /// The arguments begin with FOLDER PLACE OUT.png WIDTH HEIGHT [phone] [old] [at HOUR]; the others are steps.
    explicit PlayedGame(std::span<const std::string> arguments, const std::function<void(Services&)>& change = {});

    HeadlessGame& Game() { return *_game; }
    const Sample::Place& Place() const { return _place; }

    /// Takes a word that stands before the steps, if it is there.
    bool Takes(std::string_view word);
    /// Places the party so many cells west of the place.
    void Begin(int cells);
    /// The party steps on a cell so many west of the place, and what lies there acts.
    void StepOn(int cells);

    /// "#ec-stone-Rest" clicks an element, "0.4,0.5" points at a place and "0.4,0.5!" clicks it, "<Keyboard>/r" presses
    /// a key, "3" waits so many seconds, "~300,0" drags the view by pixels, "=600,900" resizes the window, ">a.png"
    /// saves it.
    void Do(const std::string& step);
    /// Does the first step at once if it is a picture.
    void DrawBefore();
    /// Does all other steps, and then draws OUT.png.
    void Finish();

private:
    void Draw(const std::string& file) const;
    void Drag(Vec2 from, Vec2 way);

    Sample::Place _place;
    std::string _file;
    std::optional<int> _hour;
    std::span<const std::string> _steps;
    std::unique_ptr<HeadlessGame> _game;
};

} // namespace Quillmere::Tools
