in vec2 vUv;
uniform sampler2D uPicture;
uniform sampler2D uNearBloom;
uniform sampler2D uFarBloom;
uniform vec4 uTint;          // what it leaves of each colour
uniform float uFaint;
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
    oColour = vec4(faint(colour, vUv, uFaint) * uTint.rgb * corners(vUv), 1.0);
}
