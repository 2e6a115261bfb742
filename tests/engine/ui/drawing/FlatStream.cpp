/*
 * Feeds boxes, triangles and textured rectangles to a stream and reads vertices and batches back
 * from Screen(). The helpers pick the plain source, add a shape and then report the area it
 * covered, by which a group finds out whether its parts overlap. The fixture gives each test a
 * fresh atlas and stream, so batch counts start anew.
 */
#include "engine/ui/drawing/FlatStream.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {
constexpr Pixel Red{255, 0, 0, 255};

class FlatStreamTest : public testing::Test {
protected:
    FlatStreamTest() { stream.Begin(100, 100); }

    void AddBox(const Rect& box)
    {
        stream.UsePlain();
        stream.Add(box, {}, Red);
        stream.Covered(box);
    }
    void AddTriangle(float x, float y)
    {
        const FlatVertex corners[] = {{{x, y}, {}, Red}, {{x + 10, y}, {}, Red}, {{x, y + 10}, {}, Red}};
        constexpr std::uint32_t indices[] = {0, 1, 2};
        stream.UsePlain();
        stream.Covered(stream.Add(corners, indices));
    }
    std::size_t Batches() const { return stream.Screen().batches.size(); }

    Atlas atlas;
    FlatStream stream{atlas};
    const TexturePtr texture = std::make_shared<Texture>("picture", Image{1, 1, {Red}});
};
} // namespace

TEST_F(FlatStreamTest, ABatchEndsOnlyWhereTheTextureChanges)
{
    AddBox({0, 0, 10, 10});
    stream.UseLetters(atlas.Current());
    stream.Add({0, 0, 10, 10}, {0, 0, 0.1f, 0.1f}, Red);
    AddTriangle(0, 0);
    EXPECT_EQ(Batches(), 1u);
    stream.Use(texture);
    stream.Add({0, 0, 10, 10}, {0, 0, 1, 1}, Red);
    AddBox({0, 0, 10, 10});
    EXPECT_EQ(Batches(), 3u);
    // The box and the letter take 6 indices each, the triangle 3: plain shapes and letters go into
    // one batch.
    EXPECT_EQ(stream.Screen().batches[0].count, 15u);
}

TEST_F(FlatStreamTest, OnlyWhatIsCutAndNotUprightNeedsAScissor)
{
    AddBox({0, 0, 10, 10});
    stream.PushClip({20, 20, 50, 50});
    stream.PushClip({0, 0, 40, 40});
    stream.Use(texture);
    stream.Add({0, 0, 40, 80}, {0, 0, 1, 1}, Red); // a quarter of it lies in both clips
    // The clips meet from 20 to 40 both ways, so the box is cut to start at (20, 20), where u is
    // 20/40 and v is 20/80.
    const auto& corner = stream.Screen().vertices[4];
    EXPECT_EQ(corner.place, (Vec2{20, 20}));
    EXPECT_EQ(corner.uv, (Vec2{0.5f, 0.25f}));
    AddBox({50, 50, 10, 10}); // outside
    AddTriangle(25, 25);      // inside
    EXPECT_EQ(Batches(), 3u);
    EXPECT_EQ(stream.Screen().batches[2].clip, std::nullopt);
    // Spans x from 35 to 45 and so crosses the clip's edge at 40, which starts a batch with a
    // scissor.
    AddTriangle(35, 25);
    AddBox({25, 25, 10, 10}); // may go on under the scissor
    EXPECT_EQ(Batches(), 4u);
    EXPECT_EQ(stream.Screen().batches[3].clip, (Rect{20, 20, 20, 20}));
    stream.PopClip();
    stream.PopClip();
    AddBox({0, 0, 10, 10});
    EXPECT_EQ(Batches(), 5u);
}

TEST_F(FlatStreamTest, OnlyAGroupThatOverlapsIsDrawnApart)
{
    AddBox({0, 0, 10, 10});
    stream.BeginGroup();
    AddBox({0, 0, 10, 10});
    AddBox({10, 0, 10, 10});
    stream.EndGroup(0.5f);
    EXPECT_EQ(stream.Screen().vertices.size(), 12u);
    // The boxes only touch at x = 10, so the fade goes into their colours: 255 * 0.5 rounds to
    // 128.
    EXPECT_EQ(stream.Screen().vertices[4].color.a, 128);
    EXPECT_EQ(Batches(), 1u);

    stream.BeginGroup();
    AddBox({20, 30, 10, 10});
    stream.BeginGroup(); // inner groups count as one thing
    AddBox({40, 30, 10, 10});
    AddBox({45, 30, 10, 10});
    stream.EndGroup(0.5f);
    stream.EndGroup(0.5f);
    EXPECT_EQ(stream.Screen().vertices.size(), 20u) << "two boxes: the plain one, and the picture of the inner group";
    EXPECT_EQ(stream.Screen().vertices[16].place, (Vec2{40, 30}));
    // Both fades multiply: 255 * 0.5 * 0.5 is 63.75.
    EXPECT_EQ(stream.Screen().vertices[16].color.a, 64);
}
