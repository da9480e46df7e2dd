in vec2 vUv;
flat in vec4 vColour;
flat in vec4 vShape;

uniform sampler2D uPicture;
uniform sampler2D uGlyphs;
uniform sampler2D uHeadlines;
uniform vec4 uTint;

out vec4 oColour;

// Soft over one pixel, whatever the size on the screen.
float inside(float distance)
{
    return clamp(distance / max(fwidth(distance), 1e-5) + 0.5, 0.0, 1.0);
}

void main()
{
    vec4 colour = vec4(sqrt(clamp(vColour.rgb, 0.0, 1.0)), vColour.a);
    if (vShape.w > 1.5) colour.a *= inside(texture(uHeadlines, vUv).r - 0.5);
    else if (vShape.w > 0.5) colour.a *= inside(texture(uGlyphs, vUv).r - 0.5);
    else
    {
        vec4 picture = texture(uPicture, vUv);
        colour *= vec4(sqrt(picture.rgb), picture.a);
        vec2 corner = abs(vUv * 2.0 - 1.0) * vShape.xy - vShape.xy + vShape.z;
        colour.a *= inside(vShape.z - length(max(corner, 0.0)) - min(max(corner.x, corner.y), 0.0));
    }
    oColour = vec4(colour.rgb * uTint.rgb * colour.a, colour.a);
}
