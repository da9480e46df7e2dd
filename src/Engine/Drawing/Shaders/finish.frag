in vec2 vUv;
uniform sampler2D uPicture;
uniform sampler2D uNearBloom;
uniform sampler2D uFarBloom;
uniform vec4 uTint;          // what it leaves of each colour
uniform vec2 uPixel;
out vec4 oColour;

#ifdef SMOOTH
float brightness(vec2 offset)
{
    return dot(texture(uPicture, vUv + offset * uPixel).rgb, vec3(0.3, 0.6, 0.1));
}

// Blurs along edges only, found by comparing the corners around a pixel.
vec3 scene()
{
    vec3 center = texture(uPicture, vUv).rgb;
    float a = brightness(vec2(-1, -1)), b = brightness(vec2(1, -1)), c = brightness(vec2(-1, 1)), d = brightness(vec2(1, 1));
    float low = min(min(a, b), min(c, d)), high = max(max(a, b), max(c, d));
    if (high - low < max(0.04, high * 0.12)) return center;
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.03 * (a + b + c + d) + 0.008), -6.0, 6.0) * uPixel;
    vec3 near = 0.5 * (texture(uPicture, vUv - along / 6.0).rgb + texture(uPicture, vUv + along / 6.0).rgb);
    vec3 wide = near * 0.5 + 0.25 * (texture(uPicture, vUv - along / 2.0).rgb + texture(uPicture, vUv + along / 2.0).rgb);
    float light = dot(wide, vec3(0.3, 0.6, 0.1));
    return light < low || light > high ? near : wide;
}
#else
vec3 scene() { return texture(uPicture, vUv).rgb; }
#endif

void main()
{
    vec3 colour = scene();
    vec3 bloom = texture(uNearBloom, vUv).rgb * 0.45 + texture(uFarBloom, vUv).rgb * 0.6;
    colour = 1.0 - (1.0 - colour) * (1.0 - min(bloom, 1.0));
    vec2 corner = vUv - 0.5;
    colour *= 1.0 - 0.55 * dot(corner, corner);
    oColour = vec4(colour * uTint.rgb, 1.0);
}
