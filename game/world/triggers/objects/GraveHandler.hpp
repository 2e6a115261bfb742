#pragma once

#include "game/world/triggers/objects/ClickedObject.hpp"

namespace Quillmere {

class IPackVisits;

/// Graves are dug up with a shovel, which is used up.
class GraveHandler final : public ObjectHandler {
public:
    GraveHandler(Needs needs, std::shared_ptr<IPackVisits> packs)
        : ObjectHandler(std::move(needs)), _packs(std::move(packs))
    {
    }

    std::string Behavior() const override { return "grave"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;

private:
    Task<> DigAsync(ClickedObject grave);

    const std::shared_ptr<IPackVisits> _packs;
};

} // namespace Quillmere
