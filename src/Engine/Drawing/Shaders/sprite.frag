in vec3 vPlace;
in vec2 vUv;
flat in vec4 vColour;
in float vStrength;

uniform sampler2D uPicture;

out vec4 oColour;

void main()
{
    vec4 shape = texture(uPicture, vUv);
    float strength = shape.a * vStrength;
    oColour = vec4(toneMap(addFog(vColour.rgb * shape.rgb, vPlace)), vColour.a) * strength;
}
