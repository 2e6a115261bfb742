#pragma once

#include "game/ui/inventory/LockPicture.hpp"
#include "game/ui/inventory/PackErrand.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

/// The party tries to open a lock: the player drags keys and picks onto it.
class LockErrand final : public PackErrand {
public:
    /// `opened` is called once the lock is open. It returns what the screen shows next, or null to close the screen.
    LockErrand(const PackTools& tools, int difficulty, std::function<PackErrandPtr()> opened);

    bool HasTools() const;
    bool IsOpen() const { return _isOpen; }

    bool CanGive() const override { return false; }
    GoodsLook LookOf(const RuntimeContainer&) const override;
    int ActiveMember(const PackView&) const override { return _picker; }

    bool ClickMember(PackView& pack, int member) override; // chooses who picks the lock
    bool ClickWindow(PackView&) override { return true; }
    bool ClickElsewhere(PackView& pack, Vec2 at) override;
    std::vector<NavWidget> MorePlaces(PackView& pack) override;
    std::vector<DropTargetPtr> Targets() override;
    void Draw(PackView& pack) override;
    void End() override { _picture->Remove(); }

private:
    class Everywhere;

    bool IsOnLock(const PackView& pack, Vec2 at) const;
    Task<> ExamineAsync(PackView& pack);
    Task<> TryAsync(PackView& pack, int tool);
    Task<> JudgeAsync(PackView& pack, int tool);
    void Open(PackView& pack);

    const PackTools _tools;
    const int _difficulty;
    const std::function<PackErrandPtr()> _opened;
    const std::shared_ptr<LockPicture> _picture;
    int _picker = 0; // the member's place in the party
    bool _isOpen = false;
};

} // namespace Quillmere
