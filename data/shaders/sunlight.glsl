// Sun and shade of the enhanced look.
uniform highp sampler2DShadow shadowMap;

// How much of the sun reaches a place: the mean of nine samples.
float SunAt(vec3 fromEye)
{
    if (sunShadow.x == 0.0)
        return 1.0;
    vec4 p = vec4(fromEye, 1.0);
    vec3 map = vec3(dot(shadowX, p), dot(shadowY, p), dot(shadowZ, p));
    map.z = min(map.z, 1.0); // beyond its far end; some drivers compare with what they are given
    float sum = 0.0;
    for (int i = 0; i < 9; i++)
        sum += texture(shadowMap, map + vec3(vec2(i % 3 - 1, i / 3 - 1) * sunShadow.y * 1.3, 0.0));
    float inside = 1.0 - smoothstep(0.4, 0.5, max(abs(map.x - 0.5), abs(map.y - 0.5))); // it ends softly
    return mix(1.0, sum / 9.0, inside);
}

// From 0 to 1: sun and moon wane as they come near the horizon, and the moon comes as dusk loses the sun's colours, as
// SkyLight::TintsAt says.
float Shining()
{
    const float threeDegrees = 0.052;
    float dark = _OrvSunTint.w > 0.0 && _OrvSkySunDir.y <= 0.0 ? smoothstep(0.05, 0.244, -_OrvSkySunDir.y) : 1.0;
    return clamp(sunDirection.y / threeDegrees, 0.0, 1.0) * dark;
}

// Light from all around, and from the sun as far as it reaches (0 to 1) a surface that faces it (0 to 1).
vec3 Sunlit(vec3 light, float facing, float reached)
{
    facing *= Shining();
    float night = min(1.3 * _OrvLamp.w, 1.0); // it is dark enough by itself: the shade takes nothing more
    vec3 around = mix(0.9 * _Ambient.rgb, vec3(1.0), night * night);
    if (sunLight.w > 0.0)
        light *= (around + 0.5 * facing * reached * sunLight.rgb) * (1.0 - sunShadow.x * (1.0 - reached));
    if (_OrvSunTint.w > 0.0) {
        light *= mix(_OrvShadeTint.rgb, _OrvSunTint.rgb, facing * reached);
        light = max(mix(vec3(dot(light, vec3(0.2126, 0.7152, 0.0722))), light, _OrvShadeTint.w), 0.0);
    }
    return light;
}
