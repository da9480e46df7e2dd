in vec2 vUv;
flat in vec4 vColour;
flat in vec4 vShape;

uniform sampler2D uPicture;
uniform sampler2D uGlyphs;
uniform sampler2D uHeadlines;
uniform sampler2D uPhoneLetters;
uniform vec4 uTint;

#ifdef CUT
uniform sampler2D uDepth; // of the scene, which may have fewer pixels than the window
uniform vec2 uWindow;     // 1 / its size
uniform vec2 uRange;      // nearest and farthest that the camera sees
uniform float uFaint;
uniform vec2 uSlack;      // what stands no farther before it doesn't hide it: a share of the distance, and units
#endif

out vec4 oColour;

#ifdef LETTERS
// Four samples a pixel: small letters are thinner than that. A pixel of the sheet changes its distance by a quarter, and two pixels from the
// outline it ends: softer than that, all round a letter would be grey, and a word from afar one smear.
float letter(sampler2D sheet, float weight)
{
    vec2 right = dFdx(vUv), up = dFdy(vUv);
    float soft = min(1.0 - 2.0 * weight, 0.25 * 0.35 * (length(right) + length(up)) * float(textureSize(sheet, 0).x)), sum = 0.0;
    for (int i = 0; i < 4; i++)
    {
        vec2 at = vUv + right * (float(i) * 0.25 - 0.375) + up * (float(i % 2 * 2 + i / 2) * 0.25 - 0.375);
        sum += clamp((texture(sheet, at, -1.0).r - 0.5 + weight) / soft + 0.5, 0.0, 1.0);
    }
    return sum * 0.25;
}
#else
// Soft over one pixel, whatever the size on the screen.
float inside(float distance)
{
    return clamp(distance / max(fwidth(distance), 1e-5) + 0.5, 0.0, 1.0);
}
#endif

void main()
{
#ifdef CUT
    // What stands before it hides it. The scene's pixels are coarse, so for its reader there is some room towards what it hangs on:
    // the more the flatter he looks at it, as both fall away within such a pixel.
    float there = ahead(texture(uDepth, gl_FragCoord.xy * uWindow).r, uRange), here = ahead(gl_FragCoord.z, uRange);
    vec2 coarse = 1.0 / (uWindow * vec2(textureSize(uDepth, 0)));
    float falls = fwidth(here) * max(coarse.x, coarse.y);
    if (there < here - (gl_FrontFacing ? here * uSlack.x + uSlack.y + falls : 0.0)) discard;
#endif
    vec4 colour = vec4(sqrt(clamp(vColour.rgb, 0.0, 1.0)), vColour.a);
#ifdef LETTERS
    if (vShape.w > 2.5) colour.a *= letter(uPhoneLetters, vShape.x);
    else if (vShape.w > 1.5) colour.a *= letter(uHeadlines, 0.0);
    else colour.a *= letter(uGlyphs, 0.0);
#else
    if (vShape.w > 3.5) // a shadow
    {
        vec2 corner = abs(vUv * 2.0 - 1.0) * vShape.xy - vShape.xy + vShape.z;
        float depth = clamp((vShape.z - length(max(corner, 0.0)) - min(max(corner.x, corner.y), 0.0)) / vShape.z, 0.0, 1.0);
        colour.a *= depth * depth * (3.0 - 2.0 * depth);
    }
    else
    {
        vec4 picture = texture(uPicture, vUv);
        colour *= vec4(sqrt(picture.rgb), picture.a);
        vec2 corner = abs(vUv * 2.0 - 1.0) * vShape.xy - vShape.xy + vShape.z;
        colour.a *= inside(vShape.z - length(max(corner, 0.0)) - min(max(corner.x, corner.y), 0.0));
    }
#endif
#ifdef CUT
    vec2 at = gl_FragCoord.xy * uWindow;
    colour.rgb = faint(colour.rgb, at, uFaint) * corners(at);
#endif
    oColour = vec4(colour.rgb * uTint.rgb * colour.a, colour.a);
}
