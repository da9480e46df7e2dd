flat in vec4 vHighlight;
uniform sampler2D uDepth; // of the scene, which may have fewer pixels than the window
uniform vec2 uWindow;     // 1 / its size
uniform vec2 uRange;      // nearest and farthest that the camera sees
out vec4 oColour;

const vec4 Hidden = vec4(1.0 / 255.0, 0.0, 0.0, 0.0); // what stands before it gets no line

void main()
{
    float there = ahead(texture(uDepth, gl_FragCoord.xy * uWindow).r, uRange), here = ahead(gl_FragCoord.z, uRange);
    if (vHighlight.a <= 0.0) discard;
    oColour = there < here * 0.98 - 0.05 ? Hidden : vHighlight;
}
