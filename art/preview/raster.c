// A small software renderer for contact sheets: textured, smoothly lit triangles in linear light.
#include <math.h>
#include <stdlib.h>

typedef struct { float x, y, z, w; } Corner;  // pixel, depth, 1 / distance

typedef struct {
    int width, height;
    float *light;         // rgb
    float *depth;
    unsigned char *floor; // 1 where the ground is still seen unshaded
} Canvas;

static float least(float a, float b, float c) { return fminf(a, fminf(b, c)); }
static float most(float a, float b, float c) { return fmaxf(a, fmaxf(b, c)); }
static int clamp(float v, int high) { return v < 0 ? 0 : v > high ? high : (int)v; }

static void lit(const float *normal, const float *view, const float *albedo, float *out)
{
    static const float key[3] = {-.42f, .55f, .72f}, warm[3] = {1.25f, 1.02f, .80f}, cool[3] = {.34f, .37f, .46f}, rim[3] = {.30f, .34f, .44f};
    float toKey = 0, facing = 0;
    for (int k = 0; k < 3; k++) {
        toKey += normal[k] * key[k];
        facing -= normal[k] * view[k];
    }
    toKey = fmaxf(0, toKey * .85f + .15f);
    float edge = powf(1 - fminf(1, fabsf(facing)), 3.5f), sky = .7f + .3f * normal[1];
    for (int k = 0; k < 3; k++)
        out[k] = albedo[k] * (warm[k] * toKey + cool[k] * sky) + rim[k] * edge * .35f;
}

// Multiplies a colour by the picture at a place in pixels.
static void tint(const float *picture, int size, float x, float y, float *albedo)
{
    int left = clamp(floorf(x), size - 2), top = clamp(floorf(y), size - 2);
    float across = fminf(1, fmaxf(0, x - left)), down = fminf(1, fmaxf(0, y - top));
    const float *texel = picture + (top * size + left) * 3, *below = texel + size * 3;
    for (int k = 0; k < 3; k++)
        albedo[k] *= (texel[k] * (1 - across) + texel[k + 3] * across) * (1 - down) + (below[k] * (1 - across) + below[k + 3] * across) * down;
}

// points: corners on the canvas. forward: the way the camera looks. picture: linear rgb, may be null.
void draw(const Canvas *canvas, const float *forward, const Corner *points, const float *normals, const float *colours, const float *uv,
          const int *triangles, int count, const float *picture, int size)
{
    for (int i = 0; i < count; i++) {
        const int *t = triangles + i * 3;
        const Corner a = points[t[0]], b = points[t[1]], c = points[t[2]];
        float area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        if (area >= -1e-6f || a.w <= 0 || b.w <= 0 || c.w <= 0)
            continue;
        int x0 = clamp(least(a.x, b.x, c.x), canvas->width - 1), x1 = clamp(most(a.x, b.x, c.x) + 1, canvas->width - 1);
        int y0 = clamp(least(a.y, b.y, c.y), canvas->height - 1), y1 = clamp(most(a.y, b.y, c.y) + 1, canvas->height - 1);
        for (int y = y0; y <= y1; y++)
            for (int x = x0; x <= x1; x++) {
                float px = x + .5f, py = y + .5f;
                float wa = ((b.x - px) * (c.y - py) - (b.y - py) * (c.x - px)) / area;
                float wb = ((c.x - px) * (a.y - py) - (c.y - py) * (a.x - px)) / area;
                float wc = 1 - wa - wb;
                if (wa < 0 || wb < 0 || wc < 0)
                    continue;
                float z = wa * a.z + wb * b.z + wc * c.z;
                int pixel = y * canvas->width + x;
                if (z >= canvas->depth[pixel])
                    continue;
                canvas->depth[pixel] = z;
                canvas->floor[pixel] = 0;
                float w = wa * a.w + wb * b.w + wc * c.w, weight[3] = {wa * a.w / w, wb * b.w / w, wc * c.w / w};
                float n[3] = {0}, albedo[3] = {0}, s = 0, v = 0;
                for (int j = 0; j < 3; j++) {
                    for (int k = 0; k < 3; k++) {
                        n[k] += weight[j] * normals[t[j] * 3 + k];
                        albedo[k] += weight[j] * colours[t[j] * 3 + k];
                    }
                    s += weight[j] * uv[t[j] * 2];
                    v += weight[j] * uv[t[j] * 2 + 1];
                }
                if (picture)
                    tint(picture, size, s * size - .5f, v * size - .5f, albedo);
                float length = sqrtf(n[0] * n[0] + n[1] * n[1] + n[2] * n[2]) + 1e-9f;
                for (int k = 0; k < 3; k++)
                    n[k] /= length;
                lit(n, forward, albedo, canvas->light + pixel * 3);
            }
    }
}

// The same body flattened onto the ground: darkens each ground pixel once.
void shade(const Canvas *canvas, const Corner *points, const int *triangles, int count)
{
    for (int i = 0; i < count; i++) {
        const Corner a = points[triangles[i * 3]], b = points[triangles[i * 3 + 1]], c = points[triangles[i * 3 + 2]];
        float area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        if (fabsf(area) < 1e-6f || a.w <= 0 || b.w <= 0 || c.w <= 0)
            continue;
        int x0 = clamp(least(a.x, b.x, c.x), canvas->width - 1), x1 = clamp(most(a.x, b.x, c.x) + 1, canvas->width - 1);
        int y0 = clamp(least(a.y, b.y, c.y), canvas->height - 1), y1 = clamp(most(a.y, b.y, c.y) + 1, canvas->height - 1);
        for (int y = y0; y <= y1; y++)
            for (int x = x0; x <= x1; x++) {
                float px = x + .5f, py = y + .5f;
                float wa = ((b.x - px) * (c.y - py) - (b.y - py) * (c.x - px)) / area;
                float wb = ((c.x - px) * (a.y - py) - (c.y - py) * (a.x - px)) / area;
                int pixel = y * canvas->width + x;
                if (wa < 0 || wb < 0 || wa + wb > 1 || !canvas->floor[pixel])
                    continue;
                canvas->floor[pixel] = 0;
                for (int k = 0; k < 3; k++)
                    canvas->light[pixel * 3 + k] *= .45f;
            }
    }
}
