//! shader Quillmere/CastBenchLight depth=off
// The marble bench that spells light, in the enhanced look. Works in light, writes bytes.
#include "light.glsl"
#include "flat-place.glsl"

#ifdef FRAGMENT
uniform sampler2D _MainTex; // marble
uniform vec4 _Tile;
uniform vec4 _Ring; // centre, inner and outer radius of the groove, as shares of the bench
uniform float _Gain;
uniform float _LightCount;
uniform vec4 _LightPos[16]; // place, radius, strength
uniform vec4 _LightColor[16];
const float DarkMarble = 4.0; // so much more light it takes than a bright one

float Height(vec2 p) // of the marble: its bright veins stand out a little
{
    return dot(texture(_MainTex, p * _Tile.xy).rgb, vec3(0.33));
}

void main()
{
    vec2 p = vec2(texturePlace.x, 1.0 - texturePlace.y);
    vec3 marble = ToLight(texture(_MainTex, p * _Tile.xy).rgb);
    vec2 step = vec2(0.0015, 0.0);
    vec2 slope = vec2(Height(p + step.xy) - Height(p - step.xy), Height(p + step.yx) - Height(p - step.yx)) * 2.0;

    // The groove in which the ring lies is cut into the bench.
    vec2 out_ = p - _Ring.xy;
    float r = length(out_);
    float groove = smoothstep(_Ring.z - 0.006, _Ring.z, r) * (1.0 - smoothstep(_Ring.w, _Ring.w + 0.006, r));
    float wall = smoothstep(0.0, 0.008, abs(r - _Ring.w)) - smoothstep(0.0, 0.008, abs(r - _Ring.z));
    slope += normalize(out_ + 0.00001) * wall * 0.8;

    vec3 light = vec3(0.34 + 0.25 * dot(slope, vec2(-0.5, -0.8))) * (1.0 - 0.45 * groove);
    for (int i = 0; i < int(_LightCount); i++) {
        vec2 to = _LightPos[i].xy - p;
        float radius = max(_LightPos[i].z, 0.0001);
        float near = length(to) / radius;
        float falls = pow(clamp(1.0 - near * near, 0.0, 1.0), 2.0) / (1.0 + 6.0 * near * near);
        vec3 direction = normalize(vec3(to, radius * 0.35));
        float facing = clamp(dot(normalize(vec3(-slope, 1.0)), direction), 0.0, 1.0);
        light += _LightColor[i].rgb * _LightPos[i].w * _Gain * DarkMarble * falls * facing;
    }
    vec3 lit = marble * light;
    lit = lit / (1.0 + 0.7 * max(lit.r, max(lit.g, lit.b))); // what is too bright keeps its colour and its veins
    result = vec4(ToBytes(clamp(lit, 0.0, 1.0)), 1.0);
}
#endif
