#pragma once

#include "engine/scene/SceneObject.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/combat/rules/board/RisingProps.hpp"
#include "game/combat/staging/Telling.hpp"

namespace Quillmere {

/// Draws the things on a board, such as crystals and walls. In a trap they rise from the ground first.
class BoardThings final : public Component {
public:
    BoardThings(std::shared_ptr<const FightBoard> board, std::shared_ptr<CreatureSprites> sprites)
        : _board(std::move(board)), _sprites(std::move(sprites))
    {
    }

    /// Shows what has been moved, made or broken since the last time, once everybody is seen to have done it.
    Task<> CatchUpAsync();
    /// Shows the same at once.
    void Show();
    /// Moves the diamond on this cell, if there is one, by a share of the way. To be called while somebody is seen to
    /// step there.
    void Push(BoardCell cell, BoardStep by, double share);
    /// Removes a spell's trap at once. To be called when somebody is seen to step there.
    void Spring(BoardCell cell);
    /// To be called when the player sees the board. Until then nothing rises.
    void Reveal() { _isSeen = true; }

    void OnCreate() override;
    void Update() override;
    void OnDestroy() override;

private:
    struct Thing {
        int Shape = 0;
        FightBoard::Point Place;
        std::uint16_t Facing = 0;
        BoardCell Cell;

        bool operator==(const Thing&) const = default;
    };
    std::vector<Thing> Wanted() const;
    Vec3 PlaceOf(const Thing& thing) const;

    const std::shared_ptr<const FightBoard> _board;
    const std::shared_ptr<CreatureSprites> _sprites;
    RisingProps _rising;
    Telling::Place _rise; // keeps the fight waiting until all has risen
    bool _isSeen = false;
    std::vector<Thing> _things;
    std::vector<Handle<SceneObject>> _drawn; // one for each of _things; null for one that can't be drawn
};

} // namespace Quillmere
