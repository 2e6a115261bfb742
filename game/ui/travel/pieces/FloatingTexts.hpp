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

    /// The corner of a text just above a point, but within the picture. Points go from 0, 0 at the top left to 1, 1.
    static Vec2 CornerFor(Vec2 point, Vec2 picture, float width);

private:
    const std::shared_ptr<WorldRuntime> _world;
    const std::shared_ptr<GameFontText> _letters;
};

} // namespace Quillmere
