in vec2 vUv;
uniform sampler2D uPicture;
uniform sampler2D uNearBloom;
uniform sampler2D uFarBloom;
uniform vec4 uTint;          // what it leaves of each colour
uniform float uFaint;        // first colours drain a little, then red edges close in
#ifdef DOUBLE
uniform vec4 uDouble;        // where a second picture lies beside the first, and in z how plain it is
#endif
out vec4 oColour;

void main()
{
    vec3 colour = texture(uPicture, vUv).rgb;
#ifdef DOUBLE
    colour = mix(colour, texture(uPicture, clamp(vUv + uDouble.xy, 0.001, 0.999)).rgb, uDouble.z);
#endif
    vec3 bloom = texture(uNearBloom, vUv).rgb * 0.45 + texture(uFarBloom, vUv).rgb * 0.6;
    colour = 1.0 - (1.0 - colour) * (1.0 - min(bloom, 1.0));
    float edge = min(1.0, 1.5 * uFaint * uFaint) * smoothstep(0.25, 0.7, length(vUv - 0.5));
    colour = mix(colour, vec3(dot(colour, vec3(0.3, 0.59, 0.11))), min(uFaint, 0.4) * 0.75);
    colour = mix(colour, vec3(0.5, 0.01, 0.01) + 0.4 * colour * vec3(1.0, 0.1, 0.1), edge);
    oColour = vec4(colour * uTint.rgb * corners(vUv), 1.0);
}
