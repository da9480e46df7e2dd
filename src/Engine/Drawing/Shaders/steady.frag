in vec2 vUv;
uniform sampler2D uPicture;     // this picture, taken a fraction of a pixel aside
uniform sampler2D uDepth;
uniform sampler2D uBefore;      // what has come of those before it
uniform sampler2D uDepthBefore;
uniform mat4 uToBefore;         // from this camera's picture to the last one's
uniform vec2 uRange;            // nearest and farthest that the camera sees
uniform float uShare;           // of this picture
out vec4 oColour;

const float Held = 3.0; // units: hands and what they hold move with the camera

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy), last = textureSize(uPicture, 0) - 1;
    vec4 now = texelFetch(uPicture, pixel, 0);
    vec3 low = now.rgb, high = now.rgb;
    bool moves = now.a > 0.5; // people and things use the upper half of it, rooms the lower one
    float depth = texelFetch(uDepth, pixel, 0).r, nearest = depth, farthest = depth;
    for (int i = 0; i < 4; i++)
    {
        ivec2 beside = clamp(pixel + ivec2(i % 2 * 2 - 1, i / 2 * 2 - 1), ivec2(0), last);
        float there = texelFetch(uDepth, beside, 0).r;
        nearest = min(nearest, there);
        farthest = max(farthest, there);
        vec3 colour = texelFetch(uPicture, beside, 0).rgb;
        low = min(low, colour);
        high = max(high, colour);
    }

    float distance = ahead(depth, uRange);
    vec4 place = uToBefore * vec4(vec3(vUv, depth) * 2.0 - 1.0, 1.0) * distance;
    bool isHeld = moves && distance < Held; // a wall can be as near, and stays where it is
    vec2 uv = isHeld ? vUv : place.xy / place.w * 0.5 + 0.5;
    float before = ahead(texture(uDepthBefore, uv).r, uRange) * (isHeld ? 1.0 : distance / place.w);
    bool isKnown = uv == clamp(uv, vec2(0.0), vec2(1.0)) && before > ahead(nearest, uRange) * 0.99 && before < ahead(farthest, uRange) * 1.01;

    vec4 kept = texture(uBefore, uv);
    // What is unlike everything around it was a thin line, which comes and goes with each picture, or a shadow that has moved on.
    vec3 room = (high - low) * 0.3, other = max(kept.rgb - high, low - kept.rgb);
    float change = smoothstep(0.1, 0.25, max(max(other.r, other.g), other.b));
    if (moves) kept.rgb = clamp(kept.rgb, low - room, high + room);
    now.a = moves ? now.a * 2.0 - 1.0 : now.a * 2.0;
    oColour = isKnown ? mix(kept, now, max(uShare, change)) : now;
    gl_FragDepth = nearest; // whoever moves on leaves no outline: what he had a part in isn't known any more
}
