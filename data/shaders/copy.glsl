//! shader Engine/Copy depth=off
// Bytes as they are, pixel by pixel.
#include "light.glsl"
#include "flat-place.glsl"

#ifdef FRAGMENT
uniform sampler2D picture;
uniform float isLight;
uniform vec2 shift; // from a pixel of the target to its source

void main()
{
    result = texelFetch(picture, ivec2(floor(gl_FragCoord.xy + shift)), 0);
    if (isLight > 0.0)
        result.rgb = ToBytes(result.rgb);
}
#endif
