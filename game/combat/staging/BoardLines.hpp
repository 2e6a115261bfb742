#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/board/FightBoard.hpp"

namespace Quillmere {

class GameKeys;
class Material;
class TouchInputState;

/// Draws lines around the cells under the acting fighter and the pointer, and on demand the board's edges.
class BoardLines final : public Component {
public:
    struct Player {
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<TouchInputState> Touch;
        std::shared_ptr<bool> WantsOutline; // kept for the next fight
    };
    BoardLines(std::shared_ptr<const FightBoard> board, std::vector<Rgba> palette, Player player)
        : _board(std::move(board)), _palette(std::move(palette)), _player(std::move(player))
    {
    }

    void Update() override;
    void LateUpdate() override;

private:
    struct Look {
        int Height = 0;  // above the ground, in world units
        float Width = 0; // in pixels of 320 x 200
        Rgba Color;
        std::shared_ptr<Quillmere::Material> Material;
    };
    void Add(std::string_view name, const FightBoard::Line& line, Look look);

    const std::shared_ptr<const FightBoard> _board;
    const std::vector<Rgba> _palette;
    const Player _player;
    bool _isToggled = false; // the player has asked to show or hide the edges; done once nothing moves
    std::vector<FightBoard::Line> _drawn;
    bool _isLit = false; // drawn as in the enhanced look
    std::vector<Handle<SceneObject>> _lines;
};

} // namespace Quillmere
