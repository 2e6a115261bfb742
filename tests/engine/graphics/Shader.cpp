/*
 * Compiles the engine's shaders on a small renderer, and checks what is read from the head lines
 * of a shader's source, both good and bad.
 */
#include "engine/graphics/Shader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/graphics/Renderer.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Shader, AllCompile)
{
    // A logged message of whatever level fails the test and brings its own text into the report.
    SetLogSink([](LogLevel, std::string_view, std::string_view message, const std::exception_ptr&) {
        ADD_FAILURE() << message;
    });
    EXPECT_TRUE(Renderer(16, 16).CompileShaders());
}

TEST(Shader, HeadLinesSayHowItIsDrawn)
{
    // The third head line comes after code and is not read as one, so two shaders are expected.
    const auto shaders = ReadHeadLines("two.glsl", "//! shader A/One queue=3000 blend=multiply2 depth=read cull\n"
                                                   "//! shader A/Two define=X define=Y\n"
                                                   "void main() {}\n//! shader Not/One\n");
    ASSERT_EQ(shaders.size(), 2U);
    EXPECT_EQ(shaders[0].queue, 3000);
    EXPECT_EQ(shaders[0].blend, Shader::Blend::Multiply2);
    EXPECT_EQ(shaders[0].depth, Shader::Depth::Read);
    EXPECT_TRUE(shaders[0].cull);
    EXPECT_EQ(shaders[1].defines, (std::vector<std::string>{"X", "Y"}));

    // Each has one mistake, such as a word for a number or a key without its value.
    for (const char* bad : {"//! shader", "//! shade A/One", "//! shader A/One queue=high",
                            "//! shader A/One depth=write", "//! shader A/One blend"})
        EXPECT_THROW(ReadHeadLines("bad.glsl", bad), Errors::InvalidData) << bad;
}
