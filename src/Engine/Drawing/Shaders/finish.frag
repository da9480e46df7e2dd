in vec2 vUv;
uniform sampler2D uPicture;
uniform sampler2D uLightMap; // the near bloom
uniform vec4 uTint;          // what it leaves of each colour
out vec4 oColour;

void main()
{
    vec3 colour = texture(uPicture, vUv).rgb;
#ifdef BLOOM
    vec3 bloom = texture(uLightMap, vUv).rgb * 0.45 + texture(uShadow, vUv).rgb * 0.6;
    colour = 1.0 - (1.0 - colour) * (1.0 - min(bloom, 1.0));
#endif
    vec2 corner = vUv - 0.5;
    colour *= 1.0 - 0.55 * dot(corner, corner);
    oColour = vec4(colour * uTint.rgb, 1.0);
}
