/*
 * Turns what a player wants into input for one device, as its `Means` table says. An empty entry
 * there means that the pointer does the job; otherwise `Use` presses and releases the named
 * control through `Hold`. Without a pointer, `Choose` first moves the focus with `LeadTo` and then
 * presses `take`. `PointAt` sets a mouse or finger straight on its place, but steers the pad's
 * pointer frame by frame.
 */
#include "tests/game/core/flow/StoryHands.hpp"

namespace Quillmere {

void StoryHands::Hold(std::string_view path, bool isHeld)
{
    constexpr std::string_view stick = "<Gamepad>/leftStick";
    if (path.starts_with('#')) {
        // Only the press needs pointing; the release happens wherever the pointer is by then.
        if (isHeld)
            _hand.PointAt(path);
        isHeld ? _hand.Press() : _hand.Release();
    } else if (path.starts_with(stick)) {
        // Skips the slash too: "<Gamepad>/leftStick/left" leaves "left". What is neither "up" nor
        // "left" counts as right.
        const std::string_view side = path.substr(stick.size() + 1);
        const Vec2 way = side == "up" ? Vec2{0, 1} : side == "left" ? Vec2{-1, 0} : Vec2{1, 0};
        _game.Tilt(stick, isHeld ? way : Vec2());
    } else {
        isHeld ? _game.Hold(path) : _game.LetGo(path);
    }
}

void StoryHands::Use(std::string_view path)
{
    Hold(path, true);
    Hold(path, false);
}

// The control goes down before `goesOn` is first asked, so a condition that is false from the
// start still gives one short tap.
void StoryHands::Walk(Step step, const std::function<bool()>& goesOn)
{
    Hold(_means.walk[step], true);
    while (goesOn())
        Wait(0.05);
    Hold(_means.walk[step], false);
}

void StoryHands::Choose(std::string_view what)
{
    if (_means.take.empty())
        return _hand.Click(what);
    LeadTo(what);
    Use(_means.take);
}

void StoryHands::Confirm(std::string_view button)
{
    // Keys and pad don't look for the button: they take whatever has the focus.
    if (_means.take.empty())
        _hand.Click(button);
    else
        Use(_means.take);
}

/// As somebody who looks where the mark goes, and tries another way when it comes back.
void StoryHands::LeadTo(std::string_view what)
{
    constexpr Vec2 ways[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}}; // y downwards
    std::map<std::pair<const Ui::Element*, int>, int> tried;
    for (int taps = 0; taps < 60; taps++) {
        // Both are looked up anew for each tap, since the last one may have moved the focus.
        const Ui::ElementPtr wanted = _hand.Find(what), now = _game.panel.Focused();
        // The focus may also rest on something that contains the wanted element; that counts as
        // arrived.
        for (const Ui::Element* around = wanted.get(); around; around = around->Parent()) {
            if (around == now.get())
                return;
        }
        const Vec2 goal = wanted->Bound().Centre();
        const Vec2 way = goal - (now ? now->Bound().Centre() : Pointer());
        // The lowest value wins. A direction gives -1 when it points straight at the goal and 1
        // when straight away; each earlier try from the same element adds 2. With the goal due
        // right, right starts at -1; after one try it stands at 1, and up, at 0, is next.
        const auto badness = [&](int i) {
            return static_cast<float>(tried[{now.get(), i}]) * 2 -
                   (way.x * ways[i].x + way.y * ways[i].y) / Length(way);
        };
        int best = 0;
        for (int i = 1; i < 4; i++)
            best = badness(i) < badness(best) ? i : best;
        tried[{now.get(), best}]++;
        Use(_means.lead[best]);
    }
    throw Errors::NotFound(fmt::format("No way to \"{}\" with {}:\n{}", what, _means.name, _game.panel.Describe()));
}

void StoryHands::Bring(std::string_view what, std::string_view to)
{
    const auto hold = [this](bool isHeld) {
        if (!_means.click.empty())
            Hold(_means.click, isHeld);
        else
            isHeld ? _hand.Press() : _hand.Release();
    };
    // Both places are measured before the press, while nothing is being carried.
    const Vec2 from = _hand.Find(what)->Bound().Centre(), end = _hand.Find(to)->Bound().Centre();
    PointAt(from);
    hold(true);
    PointAt(from + Vec2{60, 0}); // upwards and down a shelf scrolls
    PointAt(end);
    hold(false);
}

void StoryHands::GoOn()
{
    if (!_means.goOn.empty())
        return Use(_means.goOn);
    PointAt({_game.panel.Root().Bound().width / 2, 30});
    Click();
}

// `#imagebutton_1` comes first, then the highest visible hotspot from 128 to 139, then the menu.
// If 128 and 131 show, the answer is `#hotspot_131`.
std::string StoryHands::WayOut() const
{
    constexpr int firstSpot = 128, lastSpot = 140;
    std::string out = "#imagebutton_24"; // the menu
    for (int spot = firstSpot; spot < lastSpot; spot++) {
        if (const std::string name = fmt::format("#hotspot_{}", spot); _hand.Sees(name))
            out = name;
    }
    return _hand.Sees("#imagebutton_1") ? "#imagebutton_1" : out;
}

void StoryHands::Leave()
{
    if (!_means.leave.empty())
        return Use(_means.leave);
    _hand.Click(WayOut());
    Wait(0.1);
    if (_hand.Sees("#touch-word")) // a finger is asked first
        _hand.Click(WayOut());
}

// ---- The pointer

Vec2 StoryHands::Pointer() const
{
    return _game.panel.FromScreen(_game.services.Get<Devices>().position);
}

void StoryHands::PointAt(Vec2 place)
{
    // The pad is known by its `take` button; the others move the pointer in one go.
    if (_means.take != ByPad.take)
        return _hand.Move(place);
    constexpr std::string_view stick = "<Gamepad>/rightStick";
    constexpr float near = 3;
    const Rect panel = _game.panel.Root().Bound();
    const float perFrame = std::min(panel.width, panel.height) * static_cast<float>(HeadlessGame::Step);
    for (int frames = 0; frames < 300; frames++) {
        const Vec2 way = place - Pointer();
        const float distance = Length(way);
        if (distance < near)
            break;
        // Slows down near the goal. If `perFrame` were 5, a distance of 3.2 would give a tilt of
        // 0.8, and from 5 on it is full.
        const float tilt = std::clamp(std::sqrt(distance / perFrame), 0.3f, 1.f);
        // The stick's y points up, the panel's down. Dividing by the distance leaves the direction
        // alone, with `tilt` as its length.
        _game.Tilt(stick, Vec2{way.x, -way.y} * (tilt / distance));
        _game.Tilt(stick, {}); // and sees where it is now
    }
}

void StoryHands::Click()
{
    if (!_means.click.empty())
        return Use(_means.click);
    _hand.Press();
    _hand.Release();
}

} // namespace Quillmere
