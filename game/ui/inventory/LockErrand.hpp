#pragma once

#include "game/ui/inventory/LockPicture.hpp"
#include "game/ui/inventory/PackErrand.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

/// The party tries to open a lock: keys and picks are dropped on it.
///
/// Those are only shown, the keys of the ring and all picks in one stack, so nobody can be given one. A try belongs to
/// this lock: its verdict never opens another one.
class LockErrand final : public PackErrand {
public:
    /// What `opened` gives shows as soon as the lock is open; null: the screen closes.
    LockErrand(const PackTools& tools, int difficulty, std::function<PackErrandPtr()> opened);

    bool HasTools() const;
    /// Before the screen shows.
    Task<> LoadAsync();
    bool IsOpen() const { return _isOpen; }

    bool CanGive() const override { return false; }
    GoodsLook LookOf(const RuntimeContainer&) const override;
    int ActiveMember(const PackView&) const override { return _picker; }

    bool ClickMember(PackView& pack, int member) override; // he picks the lock from now on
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
    const std::shared_ptr<LockPicture> _picture = std::make_shared<LockPicture>();
    int _picker = 0; // by portrait
    bool _isOpen = false;
};

} // namespace Quillmere
