//! shader Quillmere/ClassicTerrain queue=2000 cull define=TERRAIN
//! shader Quillmere/ClassicPolygon queue=2000 cull
//! shader Quillmere/ClassicTexturedPolygon queue=2000 cull define=PICTURE
//! shader Quillmere/EnhancedTerrain queue=2000 cull define=TERRAIN define=ENHANCED
//! shader Quillmere/EnhancedPolygon queue=2000 cull define=ENHANCED
//! shader Quillmere/EnhancedTexturedPolygon queue=2000 cull define=PICTURE define=ENHANCED
// Ground, roads, houses: all that is made of faces.
#include "light.glsl"
#include "globals.glsl"
uniform sampler2D _MainTex;

#ifdef VERTEX
#include "world-place.glsl"
uniform float _PaintOrder; // of the pen: ground, dirt, path, road, water
out vec3 fromEye;
out vec2 texturePlace;
flat out vec3 face;
flat out float glow; // 1: a colour that the old game's nights leave as it is
#ifdef TERRAIN
flat out vec3 mean; // of all texels
#endif

void main()
{
    fromEye = FromEye(place);
    texturePlace = uv0;
    face = _MapMode.x > 0.0 ? mapColor.rgb : color.rgb;
    glow = uv1.y;
#ifdef TERRAIN
    mean = ToBytes(textureLod(_MainTex, vec2(0.5), 16.0).rgb);
#endif
    gl_Position = Project(fromEye, traits.z + _PaintOrder + uv1.x);
}
#endif

#ifdef FRAGMENT
#ifdef TERRAIN
// Texels near the eye stay hard squares, whose edges alone are smoothed. Far away they are mixed as usual.
vec4 HardTexel(sampler2D picture, vec2 at)
{
    vec2 size = vec2(textureSize(picture, 0));
    vec2 texel = at * size;
    vec2 seam = floor(texel + 0.5);
    vec2 aside = clamp((texel - seam) / min(fwidth(texel), 1.0), -0.5, 0.5);
    return textureGrad(picture, (seam + aside) / size, dFdx(at), dFdy(at));
}
#endif
#ifdef ENHANCED
#include "sunlight.glsl"
#endif
uniform float _TexScale;
uniform float _ColorBlend;
in vec3 fromEye;
in vec2 texturePlace;
flat in vec3 face;
flat in float glow;
#ifdef TERRAIN
flat in vec3 mean;
#endif
out vec4 result;

void main()
{
    vec3 normal = cross(dFdx(fromEye), dFdy(fromEye));
    normal = normalize(dot(normal, fromEye) > 0.0 ? -normal : normal);
    vec3 bytes = face;

#ifdef TERRAIN // the pen's texture lies on the world: from above on ground, from the side on what is steep
    vec3 place = (fromEye + eye.xyz) / max(_TexScale, 0.001);
    vec3 steep = abs(normal);
    vec2 tile = steep.y > 0.5 ? place.xz : steep.x > steep.z ? place.zy : place.xy;
    vec3 texel = ToBytes(HardTexel(_MainTex, tile).rgb);
    if (_MapMode.x == 0.0)
        bytes = mix(texel, face, _ColorBlend);
#ifdef ENHANCED
    else // the map's colour, with the grain of the land: so it goes on where the land ends
        bytes = clamp(face + texel - mean, 0.0, 1.0);
#endif
#endif
#ifdef PICTURE
    vec4 texel = texture(_MainTex, texturePlace);
    if (texel.a < 0.5)
        discard;
    bytes = ToBytes(texel.rgb); // on maps, too: the colour of such a face is the number of its picture
#endif

    float away = length(fromEye);
    vec3 light = ToLight(PaletteLit(bytes, away));
#ifdef ENHANCED
    float facing = max(dot(normal, sunDirection.xyz), 0.0);
    light = WithLamp(Sunlit(light, facing, SunAt(fromEye + normal * 0.15)), light, away);
#endif
#if !defined(TERRAIN) && !defined(PICTURE)
    float dark = clamp(1.5 * max(_OrvLightDarken.w, _OrvLamp.y), 0.0, 1.0);
    light = mix(light, ToLight(Blended(bytes, _OrvFlash)), glow * dark);
#endif
    result = vec4(Fogged(light, away, _Fog.x, _Fog.y), 1.0);
}
#endif
