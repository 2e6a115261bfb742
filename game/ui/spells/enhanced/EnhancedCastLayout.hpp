#pragma once

#include "engine/base/Signal.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/SpellCasting.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/stone/EnhancedScreen.hpp"
#include "game/ui/spells/enhanced/CastBench.hpp"

#include <set>

namespace Quillmere {

class TravelPieces;

/// Gives the casting screen its enhanced look, as long as this object lives.
class EnhancedCastLayout final : public EnhancedScreen {
public:
    struct Needs {
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<TravelPieces> Pieces;
    };
    struct Visit {
        std::shared_ptr<const CastRing> Ring;
        std::set<int> Closed; // schools without a button on the old screen; their signs show, but can't be picked
        bool IsFight = false;
    };
    /// Null when the screen lacks something that this look needs. It keeps the old look then.
    static std::shared_ptr<EnhancedCastLayout> TryShow(const Needs& needs, const Ui::ElementPtr& documentRoot,
                                                       const Visit& visit);
    EnhancedCastLayout(const Needs& needs, const Ui::ElementPtr& documentRoot, const Visit& visit);
    ~EnhancedCastLayout() override;

    // The casting screen puts its ring of gems and its page about spells on these elements
    const Ui::ElementPtr& RingSheet() const { return _ringSheet; }
    const Ui::ElementPtr& PageSheet() const { return _pageSheet; }

    const Ui::ElementPtr& Everywhere() const { return Marble(); } // gets all pointer events
    /// Whether the pressed element is a button or portrait, or lies in one.
    bool IsControl(const Ui::Element* pressed) const;

    Signal<> CastPressed, BackPressed;
    Signal<int> ClosedSchoolPressed;
    bool IsClosed(int school) const { return _closed.contains(school); }

    /// Makes an element look like a gem of the ring. `icon` is one of CastRingLayout.
    void PaintGem(Ui::Element& place, const RingPosition& position, int index, int icon) const;

    /// What the player has chosen so far.
    struct State {
        struct Sign {
            Ui::ElementPtr Element;
            Vec2 Position;
            bool IsMeant = false; // chosen, or under the pointer
        };
        std::vector<Sign> Signs;
        int School = 0;
        int Members = 0;
        int Slot = -1; // the caster's place in the party
        std::string CasterStats;
        std::optional<PowerRange> Powers; // unset until a spell is chosen
        int Power = 0;                    // the power under the pointer; 0 for none
        bool IsTouch = false;
    };
    void Show(const State& state);
    /// Stops highlighting the caster's portrait.
    void ForgetCaster();

    /// What arrow keys can choose: the widgets of `old`, where they show now, and this look's own buttons.
    std::vector<NavWidget> Stops(std::vector<NavWidget> old);

private:
    Ui::ElementPtr AddTablet(std::string_view word, Signal<>& pressed, std::string_view part = {});
    void TakeSchool(int school, const Ui::ElementPtr& into);
    void FitAll();
    void FitStrip();
    void FitHint();
    void DrawFrame();

    const Needs _needs;
    const std::set<int> _closed;
    const bool _isFight;
    Ui::ElementPtr _stage, _left, _wellFrame, _well, _pageFrame, _strip, _page, _bar, _ringSheet, _pageSheet,
        _stripSheet, _readout, _cast, _back, _exit;
    std::shared_ptr<Ui::Label> _hint, _power, _powerOf;
    std::vector<Ui::ElementPtr> _schools;
    std::vector<Ui::HandlerId> _closedHandlers; // on the schools' buttons; 0 for open schools
    std::vector<Socket> _heads;
    std::unique_ptr<CastBench> _bench;
    std::unique_ptr<StoneFrame> _frame, _lowerFrame;
    std::vector<CastBench::Light> _lights;
    Connection _faces, _rings, _strips;
    int _school = -1;
    bool _hasTablets = false, _isFrameDue = false;
};

} // namespace Quillmere
