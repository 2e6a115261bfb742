#pragma once

/// What one sees before the title, round after round.
namespace Quillmere::AttractLoop {

enum class Stage { IntroAnimation, Credits, PauseBeforeRepeat };

constexpr Stage Next(Stage completed)
{
    using enum Stage;
    return completed == IntroAnimation ? Credits : completed == Credits ? PauseBeforeRepeat : IntroAnimation;
}

} // namespace Quillmere::AttractLoop
