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

/// The screen for casting in marble, as long as this lives. The ring lies on a bench in the light of its signs, words
/// stand on parchment beside it; schools, heads and tablets stand below.
class EnhancedCastLayout final : public EnhancedScreen {
public:
    struct Needs {
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<TravelPieces> Pieces;
    };
    struct Visit {
        std::shared_ptr<const CastRing> Ring;
        std::set<int> Closed; // schools whose buttons the old screen keeps shut; their signs can only be seen
        bool IsFight = false;
    };
    /// Null when the screen lacks something. It stays as it is then.
    static std::shared_ptr<EnhancedCastLayout> TryShow(const Needs& needs, const Ui::ElementPtr& documentRoot,
                                                       const Visit& visit);
    EnhancedCastLayout(const Needs& needs, const Ui::ElementPtr& documentRoot, const Visit& visit);
    ~EnhancedCastLayout() override;

    // Parts of the old stage
    const Ui::ElementPtr& RingSheet() const { return _ringSheet; }
    const Ui::ElementPtr& PageSheet() const { return _pageSheet; }

    const Ui::ElementPtr& Everywhere() const { return Marble(); } // hears all pointers
    /// Whether a pressed element belongs to a button.
    bool IsControl(const Ui::Element* pressed) const;

    Signal<> CastPressed, BackPressed;
    Signal<int> ClosedSchoolPressed;
    bool IsClosed(int school) const { return _closed.contains(school); }

    /// See RingView::Look.
    void PaintGem(Ui::Element& place, const RingPosition& position, int index, int icon) const;

    /// What the player has chosen so far.
    struct State {
        struct Sign {
            Ui::ElementPtr Element;
            Vec2 Position;
            bool IsMeant = false; // pointed at, or chosen
        };
        std::vector<Sign> Signs;
        int School = 0;
        int Members = 0;
        int Slot = -1; // of the caster
        std::string CasterStats;
        std::optional<PowerRange> Powers; // a spell is chosen
        int Power = 0;                    // of the gem that is pointed at; 0: none
        bool IsTouch = false;
    };
    void Show(const State& state);
    /// No head is marked any more.
    void ForgetCaster();

    /// What keys can reach: the places of the old template, where they are now, and those of this look.
    std::vector<NavWidget> Stops(std::vector<NavWidget> old);

private:
    Ui::ElementPtr AddTablet(std::string_view word, Signal<>& pressed, std::string_view part = {});
    void TakeSchool(int school, const Ui::ElementPtr& into);
    void FitAll();
    void FitStrip();
    void FitHint();
    void DrawFrame() override;

    const Needs _needs;
    const std::set<int> _closed;
    const bool _isFight;
    Ui::ElementPtr _stage, _left, _wellFrame, _well, _pageFrame, _strip, _page, _bar, _ringSheet, _pageSheet,
        _stripSheet, _readout, _cast, _back, _exit;
    std::shared_ptr<Ui::Label> _hint, _power, _powerOf;
    std::vector<Ui::ElementPtr> _schools;
    std::vector<Ui::HandlerId> _opened; // of schools
    std::vector<Socket> _heads;
    std::unique_ptr<CastBench> _bench;
    std::unique_ptr<StoneFrame> _frame, _lowerFrame; // the lower one only in an upright window
    std::vector<CastBench::Light> _lights;
    Connection _faces, _rings, _strips;
    int _school = -1;
    bool _hasTablets = false;
};

} // namespace Quillmere
