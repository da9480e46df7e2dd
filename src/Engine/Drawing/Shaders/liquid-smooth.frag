// Smooths the front of the liquid along one direction, but not across a gap in depth. Fills what lies between drops.
// Reads whole pixels: mixed with "nothing here", a distance would be anything.
uniform sampler2D uPicture;
uniform vec2 uStep;   // the direction
uniform float uReach; // pixels from sample to sample
uniform float uGap;   // units
out vec4 oColour;

const float None = 1000.0;
const int Taps = 5;

float there(int offset)
{
    ivec2 at = ivec2(gl_FragCoord.xy) + ivec2(uStep) * offset;
    return texelFetch(uPicture, clamp(at, ivec2(0), textureSize(uPicture, 0) - 1), 0).r;
}

void main()
{
    float center = there(0);
    if (center >= None)
    {
        for (int i = 1; i <= 3; i++) center = min(center, min(there(i), there(-i)));
        if (center >= None) { oColour = vec4(None); return; }
    }
    int pixels = int(uReach); // the same everywhere: where it changed, there would be a crease
    float sum = 0.0, total = 0.0;
    for (int i = -Taps; i <= Taps; i++)
    {
        float at = float(i) / float(Taps), ahead = there(i * pixels), gap = (ahead - center) / uGap;
        float share = exp(-2.5 * at * at - gap * gap);
        sum += ahead * share;
        total += share;
    }
    oColour = vec4(total > 0.001 ? sum / total : center);
}
