#pragma once

/// What the game repeats before the title until the player presses something.
namespace Quillmere::AttractLoop {

enum class Stage { IntroAnimation, Credits, PauseBeforeRepeat };

constexpr Stage Next(Stage completed)
{
    using enum Stage;
    return completed == IntroAnimation ? Credits : completed == Credits ? PauseBeforeRepeat : IntroAnimation;
}

} // namespace Quillmere::AttractLoop
