//! shader Engine/Flat depth=off
//! shader Engine/HardFlat depth=off define=HARD
//! shader Engine/LightFlat depth=off define=LIGHT
//! shader Engine/HardLightFlat depth=off define=HARD define=LIGHT
// The interface: bytes times bytes. The result is premultiplied.
#include "light.glsl"
#include "flat-place.glsl"

#ifdef FRAGMENT
uniform sampler2D picture;
uniform float premultiplied; // its colours are multiplied by their alpha

vec4 Texel(vec2 place)
{
    vec4 texel = texture(picture, place);
#ifdef LIGHT // of a view of the world
    texel.rgb = ToBytes(texel.rgb);
#endif
    if (premultiplied == 0.0)
        texel.rgb *= texel.a;
    return texel;
}

// Where two of the picture's pixels meet inside a pixel of the screen, that one mixes both. So all look equally wide.
vec4 EvenTexel(vec2 place)
{
    vec2 size = vec2(textureSize(picture, 0));
    vec2 fromMiddle = place * size - 0.5;
    vec2 share = clamp((fract(fromMiddle) - 0.5) / max(fwidth(place * size), 0.0001) + 0.5, 0.0, 1.0);
    vec2 here = (floor(fromMiddle) + 0.5) / size;
    vec2 next = here + 1.0 / size;
    return mix(mix(Texel(here), Texel(vec2(next.x, here.y)), share.x),
               mix(Texel(vec2(here.x, next.y)), Texel(next), share.x), share.y);
}

void main()
{
    vec2 place = vec2(texturePlace.x, 1.0 - texturePlace.y); // the interface counts from the top
#ifdef HARD // its pixels keep their edges at any size
    vec4 texel = EvenTexel(place);
#else
    vec4 texel = Texel(place);
#endif
    result = texel * vec4(tint.rgb * tint.a, tint.a);
}
#endif
