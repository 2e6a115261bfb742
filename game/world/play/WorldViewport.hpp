#pragma once

#include "game/records/rules/FightTables.hpp"
#include "game/world/play/IWorldViewport.hpp"

#include <functional>

namespace Quillmere {

/// The old game's window onto the world, as START.DAT gives it.
class WorldViewport final : public IWorldViewport {
public:
    /// `start` is asked when it is first needed.
    explicit WorldViewport(std::function<std::shared_ptr<const StartData>()> start) : _load(std::move(start)) {}

    Area CanonicalRect() const override;
    float FocalLength() const override;
    Rect ToScreenRect(Rect stage) const override;

private:
    const StartData& Start() const;

    const std::function<std::shared_ptr<const StartData>()> _load;
    mutable std::shared_ptr<const StartData> _start;
};

} // namespace Quillmere
