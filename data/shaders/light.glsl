// Colours are kept as bytes and mixed as light.
vec3 ToLight(vec3 bytes)
{
    return mix(bytes / 12.92, pow((bytes + 0.055) / 1.055, vec3(2.4)), step(0.04045, bytes));
}

vec3 ToBytes(vec3 light)
{
    return mix(light * 12.92, 1.055 * pow(light, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, light));
}
