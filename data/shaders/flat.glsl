//! shader Engine/Flat depth=off
// The interface: bytes times bytes. The result is premultiplied.
#include "light.glsl"
#include "flat-place.glsl"

#ifdef FRAGMENT
uniform sampler2D picture;
uniform float isLight;       // the texture gives light
uniform float premultiplied; // its colours are multiplied by their alpha

void main()
{
    vec4 texel = texture(picture, vec2(texturePlace.x, 1.0 - texturePlace.y)); // the interface counts from the top
    if (isLight > 0.0)
        texel.rgb = ToBytes(texel.rgb);
    if (premultiplied == 0.0)
        texel.rgb *= texel.a;
    result = texel * vec4(tint.rgb * tint.a, tint.a);
}
#endif
