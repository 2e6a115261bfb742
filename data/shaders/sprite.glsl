//! shader Quillmere/ClassicSprite queue=2000 turns
//! shader Quillmere/ClassicSunnySprite queue=2000 turns
//! shader Quillmere/EnhancedSprite queue=2000 turns define=ENHANCED
//! shader Quillmere/EnhancedSunnySprite queue=2000 turns define=ENHANCED define=SUNNY
// Pictures that stand in the world. They never blend: what is half seen leaves out pixels.
#include "light.glsl"
#include "globals.glsl"

#ifdef VERTEX
#include "world-place.glsl"
uniform float _VarySize;
out vec2 texturePlace;
out vec3 fromEye;
out vec3 inSun; // the place whose sunlight it gets
flat out vec3 origin;
flat out vec3 across; // to the picture's right, also when it is mirrored
flat out vec4 flashed;
flat out float seen;
flat out float seed;

void main()
{
    origin = vec3(thingX.w, thingY.w, thingZ.w);
    across = normalize(vec3(thingX.x, thingY.x, thingZ.x));
    seed = traits.y;
    vec3 grown = place * (1.0 + _VarySize * (2.0 * seed - 1.0));
    fromEye = FromEye(grown);
    vec3 up = vec3(thingX.y, thingY.y, thingZ.y) * grown.y;
    if (_MapMode.x > 0.0) // from above one would see their edges: so they lean back, as on old maps
        fromEye += viewUp.xyz * length(up) * sign(grown.y) - up * 0.7;
#ifdef ENHANCED
    // Shade falls on a picture as if it faced the sun, a step towards it: out of the picture's own shadow. So it stays
    // where it is while one turns.
    vec2 sun = normalize(sunDirection.xz + vec2(0.0001));
    inSun = vec3(origin.x, fromEye.y, origin.z) + sunDirection.xyz * 2.0 +
            vec3(-sun.y, 0.0, sun.x) * dot(fromEye - origin, viewRight.xyz);
    float away = dot(origin, viewForward.xyz);
    if (_MapMode.x == 0.0 && away > 0.0) // as BillboardSprite::UpAt says: heads stay over their feet
        fromEye += viewRight.xyz *
                   (dot(origin, viewRight.xyz) * dot(up, viewForward.xyz) / away - dot(up, viewRight.xyz));
#endif
    texturePlace = uv0;
    flashed = flash;
    float show = _OrvSpriteNearShow.x;
    float hide = _OrvSpriteNearHide.x;
    float near = show > hide ? clamp((length(origin) - hide) / (show - hide), 0.0, 1.0) : 1.0;
    seen = traits.x * near;
    gl_Position = seen > 0.0 ? Project(fromEye, traits.z + uv1.x) : vec4(0.0, 0.0, 2.0, 1.0);
}
#endif

#ifdef FRAGMENT
#ifdef ENHANCED
#include "sunlight.glsl"
#endif
#ifdef SUNNY // versions of the picture on which the sun shines: from the front, the left, the right and the back
uniform sampler2D _SunTexF;
uniform sampler2D _SunTexL;
uniform sampler2D _SunTexR;
uniform sampler2D _SunTexB;
#endif
uniform sampler2D _MainTex;
uniform float _AlphaCutoff;
uniform float _VaryColor;
in vec2 texturePlace;
in vec3 fromEye;
in vec3 inSun;
flat in vec3 origin;
flat in vec3 across;
flat in vec4 flashed;
flat in float seen;
flat in float seed;
out vec4 result;

vec4 Weighted(vec4 texel)
{
    return vec4(texel.rgb * texel.a, texel.a);
}

// Each pixel of a 4 by 4 square has its turn to go.
float Turn(ivec2 pixel)
{
    int x = pixel.x & 3;
    int y = pixel.y & 3;
    int mixed = x ^ y;
    return (float(((mixed & 1) << 3) | ((y & 1) << 2) | (mixed & 2) | ((y & 2) >> 1)) + 0.5) / 16.0;
}

void main()
{
    vec4 texel = texture(_MainTex, texturePlace);
    if (texel.a < max(_AlphaCutoff, 0.002) || seen < Turn(ivec2(gl_FragCoord.xy)))
        discard;

#ifdef ENHANCED
    float reached = SunAt(inSun);
    vec2 sun = normalize(sunDirection.xz + vec2(0.0001));
    float along = dot(sun, normalize(viewForward.xz + vec2(0.0001))); // 1: it stands before the sun
#ifdef SUNNY
    if (sunLight.w > 0.0) {
        float aside = dot(sun, across.xz);
        vec4 front = along < 0.0 ? texture(_SunTexF, texturePlace) : texture(_SunTexB, texturePlace);
        vec4 side = aside < 0.0 ? texture(_SunTexL, texturePlace) : texture(_SunTexR, texturePlace);
        vec4 lit = Weighted(front) * along * along + Weighted(side) * aside * aside;
        texel.rgb = mix(texel.rgb, lit.rgb / max(lit.a, 0.01), reached * Shining() * clamp(sunLight.w, 0.0, 1.0));
    }
#endif
#endif

    vec3 bytes = ToBytes(texel.rgb) * (1.0 + _VaryColor * (2.0 * fract(seed * 61.0) - 1.0));
    vec3 light = ToLight(PaletteLit(Blended(clamp(bytes, 0.0, 1.0), flashed), length(origin)));
#ifdef ENHANCED
    light = WithLamp(Sunlit(light, 0.6 - 0.3 * along, reached), light, length(origin));
#endif
    bool isFar = _MapMode.x == 0.0; // from above there is no haze
    result = vec4(isFar ? Fogged(light, length(fromEye), _OrvSpriteFogStart.x, _OrvSpriteFogEnd.x) : light, 1.0);
}
#endif
