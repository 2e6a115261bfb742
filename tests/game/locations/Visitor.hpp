/*
 * Walks a party through the towns of a headless sample game by clicks and keys. A plain screen
 * takes the place of the land and a plain player that of the music, so a test can ask whether the
 * land is shown and which song plays. A visit is started and left running: the helpers act on it,
 * then play the game on, so that the effect is there when a test looks.
 */
#pragma once

#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

namespace Quillmere {

// Songs starts with this one, so a visit that ends in the land must bring it back.
inline constexpr int SongOfTheLand = 1022;

/// In place of the travel screen, which costs a zone.
class Land final : public IScreen {
public:
    Task<> ShowAsync(bool) override
    {
        // While a place covers the land, showing the land means showing the room again, and
        // isShown keeps its value.
        if (places->CoversLand())
            return places->RevealAsync();
        isShown = true;
        return {};
    }
    Task<> HideAsync(bool) override
    {
        if (places->CoversLand())
            places->Cover();
        isShown = false;
        return {};
    }

    // Not owned. Visitor sets it before the navigator first shows the land, for both methods use
    // it.
    ILocationScenePlayer* places = nullptr;
    bool isShown = false;
};

class Songs final : public IMidiPlaybackManager, public OwnsFlows {
public:
    // The new song counts at once, and the old one is the result after at most fadeFrames updates.
    // From 1022 to 1101 with fadeFrames at 3, that is 1022 after three updates; another song
    // meanwhile ends the wait early. Track -999 asks and changes nothing.
    Task<int> PlayTrackAsync(int track) override
    {
        constexpr int query = -999;
        if (track == query)
            co_return song;
        const int before = std::exchange(song, track);
        for (int frame = 0; frame < fadeFrames && song == track && before != track; frame++)
            co_await NextUpdate();
        co_return before;
    }

    int CurrentTrack() const override { return song; }

    int song = SongOfTheLand;
    int fadeFrames = 0;
};

/// Somebody who walks about in towns, with the mouse, in a small window.
class Visitor {
public:
    /// `change` as for the game.
    explicit Visitor(std::function<void(Services&)> change = {}, int width = 400, int height = 300)
        : game(
              [&](Services& s) {
                  s.Put<IMidiPlaybackManager>(songs);
                  if (change)
                      change(s);
              },
              width, height)
    {
        BeginSampleGame(session);
        land->places = &places;
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(land));
    }

    void Enter(int scene, char letter)
    {
        // Rooms count from 1: 'A' - '@' is 1 and 'C' is 3. The task is kept and not awaited, since
        // the visit lasts until somebody leaves.
        visit = places.RunAsync(scene, letter - '@');
        game.Play(1);
    }
    /// By its place in the room.
    void Click(int hotspot, PointerButton button = PointerButton::Primary)
    {
        game.hand.Click(fmt::format("#hotspot_{}", 128 + hotspot), button);
        game.Play(1);
    }
    /// Where the pointer is, with so many seconds between.
    void DoubleClick(double pause, PointerButton button = PointerButton::Primary)
    {
        for (const double then : {pause, 1.0}) {
            game.hand.Press(button);
            game.hand.Release(button);
            game.Play(then);
        }
    }
    /// Where the pointer is, whatever lies there.
    void ClickAgain()
    {
        game.hand.Press();
        game.hand.Release();
        game.Play(1);
    }
    void Press(std::string_view key)
    {
        game.Tap(fmt::format("<Keyboard>/{}", key));
        game.Play(1);
    }
    /// The one that the game has, to break it.
    template <class T>
    T& Record(std::string key)
    {
        // The change is made in the record that the service holds, so it has to come before the
        // room is read.
        return const_cast<T&>(*game.services.Get<IResourceProviderService>().Load<const T>(std::move(key)));
    }
    bool Reads(std::string_view words) const { return game.hand.Sees(words); }

    /// Empty when all is as it was before the town.
    std::string Left() const
    {
        std::string left;
        const auto add = [&](bool isThere, std::string_view what) { left += isThere ? fmt::format("{}; ", what) : ""; };
        add(places.IsOpen(), "a visit");
        add(game.services.Get<LocationScreen>().IsActiveAndEnabled(), "hotspots");
        for (const std::string_view name : {"#cut-scene", "#OrvLocationSign", "#OrvDialogPanel", "#screen-fade"})
            add(game.hand.Sees(name), name);
        const std::string keys = game.services.Get<InputLayerStack>().Describe();
        for (const std::string_view layer : {"LocationScreen", "location-description", "cutscene"})
            add(keys.find(layer) != keys.npos, layer);
        return left;
    }

    // The order matters: game's constructor hands out songs, and session and places refer into
    // game. At the end visit goes first, while the game still lives.
    std::shared_ptr<Land> land = std::make_shared<Land>();
    std::shared_ptr<Songs> songs = std::make_shared<Songs>();
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
    ILocationScenePlayer& places = game.services.Get<ILocationScenePlayer>();
    Task<> visit;
};

} // namespace Quillmere
