//! shader Quillmere/ClassicHorizon queue=2499 depth=read
//! shader Quillmere/EnhancedHorizon queue=2499 depth=read define=ENHANCED
// The painted hills round the world. Where they have the key's colour the sky shows; below them all is fog, in which the
// land ends.
#include "light.glsl"
#include "globals.glsl"

#ifdef VERTEX
#include "world-place.glsl"
uniform vec4 _MainTexArea;
out vec2 texturePlace;
out float height;

void main()
{
    texturePlace = _MainTexArea.x > 0.0 ? uv0 * _MainTexArea.xy + _MainTexArea.zw : uv0;
    height = uv0.y;
    gl_Position = Project(FromEye(place), beneathAll);
}
#endif

#ifdef FRAGMENT
#ifdef ENHANCED
#include "sunlight.glsl"
#endif
uniform sampler2D _MainTex;
uniform vec4 _SkyKey;
in vec2 texturePlace;
in float height;
out vec4 result;

void main()
{
    if (height < 0.0) {
        result = vec4(fogLight, 1.0);
        return;
    }
    // Pixel by pixel: anything softer would mix the key into the hills.
    ivec2 size = textureSize(_MainTex, 0);
    ivec2 pixel = ivec2(floor(texturePlace * vec2(size)));
    vec4 texel = texelFetch(_MainTex, ivec2(pixel.x % size.x, clamp(pixel.y, 0, size.y - 1)), 0);
    vec3 bytes = ToBytes(texel.rgb);
    if (texel.a == 0.0 || distance(bytes, _SkyKey.rgb) < 0.003)
        discard;
    vec3 light = ToLight(PaletteLit(bytes, _Fog.y));
#ifdef ENHANCED
    light = Sunlit(light, 0.5, 1.0);
    if (_OrvSkyOn.x > 0.0) { // they stand in the fog in which the land ends
        float haze = _OrvHaze.x + _OrvHaze.y * (1.0 - height * 3.0);
        light = mix(light, fogLight, clamp(max(haze, 1.0 - smoothstep(0.0, 0.4, height)), 0.0, 1.0));
    }
#endif
    result = vec4(light, 1.0);
}
#endif
