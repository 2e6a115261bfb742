#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/ui/travel/ITravelScreen.hpp"

namespace Quillmere {

class GameFontText;
class WorldRuntime;

/// Words over the world, such as the damage of a blow. Each follows its place and changes its colour.
class FloatingTexts final : public OwnsFlows {
public:
    FloatingTexts(std::shared_ptr<WorldRuntime> world, std::shared_ptr<GameFontText> letters)
        : _world(std::move(world)), _letters(std::move(letters))
    {
    }

    /// Ends after the text's last pen.
    Task<> FloatAsync(Ui::ElementPtr picture, FloatingText text);

    /// The corner of a text of this width, just above a point and never beyond the picture's edge. The point is a share
    /// of the picture, from 0 to 1 and downwards.
    static Vec2 CornerFor(Vec2 point, Vec2 picture, float width);

private:
    const std::shared_ptr<WorldRuntime> _world;
    const std::shared_ptr<GameFontText> _letters;
};

} // namespace Quillmere
