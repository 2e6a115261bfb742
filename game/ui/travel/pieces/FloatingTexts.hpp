#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/ui/travel/ITravelScreen.hpp"

namespace Quillmere {

class GameFontText;
class WorldRuntime;

/// Shows texts over places in the world, such as the damage of a blow.
class FloatingTexts final : public OwnsFlows {
public:
    FloatingTexts(std::shared_ptr<WorldRuntime> world, std::shared_ptr<GameFontText> letters)
        : _world(std::move(world)), _letters(std::move(letters))
    {
    }

    /// Ends when the text has gone again.
    Task<> FloatAsync(Ui::ElementPtr picture, FloatingText text);

    /// The top left corner of a text that stands just above a point, but within the picture. `point` goes from 0, 0 at
    /// the picture's top left to 1, 1. The corner, the picture's size and the text's width are in pixels.
    static Vec2 CornerFor(Vec2 point, Vec2 picture, float width);

private:
    const std::shared_ptr<WorldRuntime> _world;
    const std::shared_ptr<GameFontText> _letters;
};

} // namespace Quillmere
