#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/drawing/Font.hpp"

#include <array>
#include <map>

namespace Quillmere::Ui {

/// The letters drawn so far, side by side on pages. Each page also has a white spot at the same place, so that letters
/// and plain colours can be drawn together. A page lives on as long as it is shown.
class Atlas {
public:
    static constexpr int Size = 1024; // width and height of a page in pixels
    static constexpr Vec2 White{1.5f / Size, 1.5f / Size};

    struct Spot {
        int page = -1; // -1 for a blank
        Rect place;    // the letter's box in pixels, from the pen on the baseline, y down
        Rect part;     // the letter's part of the page, from its top left, from 0 to 1
    };

    /// The letters of one face at one size.
    class Letters {
    public:
        /// `quarter`, from 0 to 3, moves the letter right by so many quarters of a pixel. The result is good until the
        /// next call.
        const Spot& Find(char32_t, int quarter);
        /// How many times larger a letter is drawn than it is stored. 1 except for huge or blurred ones.
        float Stretch() const { return _stretch; }

    private:
        friend class Atlas;

        Letters(Atlas&, const FontFace*, float pixelsPerEm, Emphasis, float blur);
        FontFace::Bitmap Draw(char32_t, int quarter) const;

        Atlas& _atlas;
        std::shared_ptr<const FontFace> _face;
        float _pixelsPerEm, _blur, _stretch = 1;
        Emphasis _emphasis;
        std::vector<Spot> _spots{1};                  // the first one stands for "not asked for yet"
        std::array<std::uint32_t, 4 * 256> _common{}; // places in _spots, by code point and quarter
        std::map<std::pair<char32_t, int>, std::uint32_t> _others;
    };

    Atlas();
    Atlas(const Atlas&) = delete;

    void BeginFrame();
    /// Letters of a null face are hollow boxes. The result is good until BeginFrame.
    Letters& Find(const FontFace*, float pixelsPerEm, Emphasis, float blur);

    const TexturePtr& Page(int index) const { return _pages[index]; }
    /// The page that is being filled.
    int Current() const { return static_cast<int>(_pages.size()) - 1; }
    bool Owns(const Texture*) const;

private:
    struct Shelf {
        int top, height, used;
    };
    struct Key {
        const FontFace* face;
        float pixelsPerEm, blur;
        Emphasis emphasis;

        auto operator<=>(const Key&) const = default;
    };

    Spot Store(const FontFace::Bitmap&);
    std::optional<Vec2> Place(int width, int height);
    void AddPage();

    bool _isNew = true; // no frame has begun since the letters were forgotten
    std::size_t _mostPages = 0;
    std::vector<TexturePtr> _pages;
    std::vector<Shelf> _shelves; // rows on the last page
    std::map<Key, std::unique_ptr<Letters>> _letters;
};

} // namespace Quillmere::Ui
