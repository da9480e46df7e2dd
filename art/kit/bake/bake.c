// Light for places: lamps, sun and sky on every texel of a light map, what the surfaces give each other, and the light in the air.
// Compiled and called by __init__.py. Lengths are metres; light is what a white surface would send back.
#include <string.h>

#include "rays.h"

enum { MOST_LAMPS = 1024 };
enum { POINT, SPOT, AREA, SUN };

// `way` is where it shines; `side` and `up` span a rectangle. A spot ends at `cosine` and is soft over `smooth` of it; an area's light
// ends where the tangent of the angle reaches `tangent`.
typedef struct { int32_t kind; V at, way, side, up; float colour[3], size, cosine, smooth, tangent, spread; } Lamp;
typedef struct { int32_t x0, y0, x1, y1, first, count; } Piece;   // its place on the map, gutters included, and its triangles

static const Lamp *lamps;
static int lampCount, crisp;                                       // the first ones cast visible shadows; the wide ones come after them
static float *map, sky[3];
static int side;                                                   // of the map, in texels

static inline uint32_t dice(uint32_t a, uint32_t b, uint32_t c)
{
    return (a * 9781 + b * 6271 + c * 26699) * 2654435761u | 1;
}

static inline float chance(uint32_t *dice)
{
    *dice ^= *dice << 13;
    *dice ^= *dice >> 17;
    *dice ^= *dice << 5;
    return (*dice >> 8) * (1 / 16777216.0f);
}

static inline float fraction(float x) { return x - floorf(x); }
static inline float *texel(float *of, int x, int y) { return of + ((size_t)y * side + x) * 3; }

// --- lamps ----------------------------------------------------------------------------------------------------------------

// What a whole glowing rectangle gives a point, were nothing between them: exact, so that tubes close to a wall leave no grain.
static float rectangle(V p, V n, const Lamp *lamp)
{
    V s = mul(lamp->side, 0.5f), u = mul(lamp->up, 0.5f), o = sub(lamp->at, p);
    V corners[4] = {sub(sub(o, s), u), sub(add(o, s), u), add(add(o, s), u), add(sub(o, s), u)}, seen[5];
    int count = 0;
    for (int i = 0; i < 4; i++) {                                  // only what stands above the surface
        V a = corners[i], b = corners[(i + 1) % 4];
        float ha = dot(a, n), hb = dot(b, n);
        if (ha > 0) seen[count++] = a;
        if ((ha > 0) != (hb > 0) && count < 5) seen[count++] = add(a, mul(sub(b, a), ha / (ha - hb)));
    }
    if (count < 3) return 0;
    float sum = 0;
    for (int i = 0; i < count; i++) {
        V a = unit(seen[i]), b = unit(seen[(i + 1) % count]), turn = cross(a, b);
        float sine = length(turn);
        if (sine > 1e-6f) sum += atan2f(sine, dot(a, b)) * dot(turn, n) / sine;
    }
    return fabsf(sum) * 0.5f;
}

// The point of a rectangle from which most of its light comes.
static V nearest(const Lamp *lamp, V p)
{
    V off = sub(p, lamp->at);
    float along = dot(off, lamp->side) / dot(lamp->side, lamp->side), up = dot(off, lamp->up) / dot(lamp->up, lamp->up);
    along = fminf(fmaxf(along, -0.5f), 0.5f), up = fminf(fmaxf(up, -0.5f), 0.5f);
    return add(lamp->at, add(mul(lamp->side, along), mul(lamp->up, up)));
}

// How strongly a lamp shines on a point, and from where: `a` and `b` from 0 to 1 choose a point of the lamp.
static float strength(const Lamp *lamp, V p, V n, V flat, float a, float b, V *from)
{
    if (lamp->kind == SUN) {
        float r = sqrtf(b) * lamp->size, turn = a * 6.2831853f;
        V d = unit(add(mul(lamp->way, -1), add(mul(lamp->side, cosf(turn) * r), mul(lamp->up, sinf(turn) * r))));
        *from = add(p, mul(d, 200));
        return dot(flat, d) > 0 ? dot(n, d) * 0.31830989f : 0;
    }
    if (lamp->kind == AREA) {
        *from = add(lamp->at, add(mul(lamp->side, a - 0.5f), mul(lamp->up, b - 0.5f)));
        if (dot(sub(lamp->at, p), lamp->way) > -1e-3f) return 0;   // behind it
        float cosine = fmaxf(-dot(unit(sub(nearest(lamp, p), p)), lamp->way), 0.02f);
        float edge = lamp->tangent - sqrtf(fmaxf(1 - cosine * cosine, 0)) / cosine;
        return rectangle(p, n, lamp) / (length(lamp->side) * length(lamp->up)) * fmaxf(edge * lamp->spread, 0);
    }
    float z = 2 * b - 1, r = sqrtf(1 - z * z) * lamp->size, turn = a * 6.2831853f;
    *from = add(lamp->at, v(r * cosf(turn), r * sinf(turn), z * lamp->size));
    V d = sub(*from, p);
    float squared = fmaxf(dot(d, d), 1e-4f);
    d = mul(d, 1 / sqrtf(squared));
    if (dot(flat, d) <= 0) return 0;
    float bright = dot(n, d) / squared;
    if (lamp->kind == POINT) return bright;
    float cosine = -dot(d, lamp->way), inside = (cosine - lamp->cosine) / lamp->smooth;
    if (inside <= 0) return 0;
    return bright * cosine * (inside < 1 ? inside * inside * (3 - 2 * inside) : 1);
}

// How many shadow rays it needs: a sun's shadows, and those of a strip over 2 m long, have edges a hand wide, which fray by one ray a texel.
static int raysOf(const Lamp *lamp)
{
    int isStrip = lamp->kind == AREA && dot(lamp->side, lamp->side) > 4 && dot(lamp->up, lamp->up) < 1.5f;
    return lamp->kind == SUN || isStrip ? 12 : 1;
}

// From all these lamps on a point, by a shadow ray or more each. Those weaker than `least` are asked in turns, and those that answer make up
// for the others. Sample k lies where the other samples of this point do not.
static void shine(V p, V n, V flat, const int *which, int count, float least, int k, float shift, uint32_t *random, float *out)
{
    for (int i = 0; i < count; i++) {
        const Lamp *lamp = &lamps[which[i]];
        int rays = raysOf(lamp);
        for (int ray = k * rays; ray < (k + 1) * rays; ray++) {
            V from;
            float share = strength(lamp, p, n, flat, fraction(ray * 0.7548777f + shift + i * 0.618034f),
                fraction(ray * 0.5698403f + shift * 7.31f + i * 0.4142f), &from) / rays;
            float bright = share * (lamp->colour[0] + lamp->colour[1] + lamp->colour[2]);
            if (bright <= 0) continue;
            if (bright < least) {
                if (chance(random) * least > bright) continue;
                share *= least / bright;
            }
            V way = sub(from, p);
            if (trace(p, way, 1e-4f / length(way), 0.999f, 1).hull) continue;
            for (int c = 0; c < 3; c++) out[c] += share * lamp->colour[c];
        }
    }
}

// What the surroundings send: `rays` ways over the half ball above the point, more of them straight up.
static void gather(V p, V n, int rays, uint32_t *random, float *out)
{
    V right = unit(cross(n, fabsf(n.z) < 0.9f ? v(0, 0, 1) : v(1, 0, 0))), ahead = cross(n, right);
    int rows = (int)sqrtf((float)rays);
    float shiftA = chance(random), shiftB = chance(random), sum[3] = {0};
    for (int i = 0; i < rows * rows; i++) {
        float turn = fraction((i % rows + shiftA + 0.5f * (chance(random) - 0.5f)) / rows) * 6.2831853f;
        float low = fraction((i / rows + shiftB) / rows), r = sqrtf(low);
        V way = add(mul(n, sqrtf(1 - low)), add(mul(right, r * cosf(turn)), mul(ahead, r * sinf(turn))));
        Hit hit = trace(p, way, 1e-4f, 1e4f, 0);
        if (!hit.hull) {
            for (int c = 0; c < 3; c++) sum[c] += sky[c];
            continue;
        }
        const Triangle *t = &triangles[hit.hull->triangle];
        if (t->piece < 0 || dot(cross(hit.hull->a, hit.hull->b), way) > 0) continue;   // shows itself, or is seen from behind
        float k = 1 - hit.u - hit.v;
        int x = (int)(t->uv[0][0] * k + t->uv[1][0] * hit.u + t->uv[2][0] * hit.v);
        int y = (int)(t->uv[0][1] * k + t->uv[1][1] * hit.u + t->uv[2][1] * hit.v);
        const float *light = texel(map, x < 0 ? 0 : x >= side ? side - 1 : x, y < 0 ? 0 : y >= side ? side - 1 : y);
        for (int c = 0; c < 3; c++) sum[c] += fminf(light[c], 8) * t->albedo[c];
    }
    for (int c = 0; c < 3; c++) out[c] += sum[c] / (rows * rows);
}

// --- texels ---------------------------------------------------------------------------------------------------------------

typedef struct { V p, n, flat; } Spot;

// Where in a triangle a place on the map lies, as shares of its corners; outside, its nearest point. Returns how far off, squared.
static float inside(const Triangle *t, float x, float y, float *shares)
{
    float ax = t->uv[1][0] - t->uv[0][0], ay = t->uv[1][1] - t->uv[0][1], bx = t->uv[2][0] - t->uv[0][0], by = t->uv[2][1] - t->uv[0][1];
    float area = ax * by - ay * bx, px = x - t->uv[0][0], py = y - t->uv[0][1];
    if (fabsf(area) < 1e-9f) return 1e30f;
    float u = (px * by - py * bx) / area, w = (ax * py - ay * px) / area;
    if (u >= 0 && w >= 0 && u + w <= 1) {
        shares[0] = 1 - u - w, shares[1] = u, shares[2] = w;
        return 0;
    }
    float best = 1e30f;
    for (int e = 0; e < 3; e++) {
        const float *a = t->uv[e], *b = t->uv[(e + 1) % 3];
        float dx = b[0] - a[0], dy = b[1] - a[1], squared = dx * dx + dy * dy;
        float f = fminf(fmaxf(squared > 0 ? ((x - a[0]) * dx + (y - a[1]) * dy) / squared : 0, 0.001f), 0.999f);
        float ox = a[0] + dx * f - x, oy = a[1] + dy * f - y, off = ox * ox + oy * oy;
        if (off >= best) continue;
        best = off;
        shares[e] = 1 - f, shares[(e + 1) % 3] = f, shares[(e + 2) % 3] = 0;
    }
    return best;
}

// The point of a piece that a place on the map shows. `last` is the triangle of the texel before: most often it is the same.
static Spot spot(const Piece *piece, float x, float y, int *last)
{
    float shares[3] = {1, 0, 0}, best = inside(&triangles[piece->first + *last], x, y, shares);
    int found = *last;
    for (int i = 0; i < piece->count && best > 0; i++) {
        float other[3], off = inside(&triangles[piece->first + i], x, y, other);
        if (off >= best) continue;
        best = off;
        found = i;
        memcpy(shares, other, sizeof shares);
    }
    *last = found;
    const Triangle *t = &triangles[piece->first + found];
    V middle = mul(add(add(t->p[0], t->p[1]), t->p[2]), 1 / 3.0f);
    Spot at = {0};
    for (int i = 0; i < 3; i++) {
        at.p = add(at.p, mul(t->p[i], shares[i]));
        at.n = add(at.n, mul(t->n[i], shares[i]));
    }
    at.n = unit(at.n);
    at.flat = unit(cross(sub(t->p[1], t->p[0]), sub(t->p[2], t->p[0])));
    if (dot(at.flat, at.n) < 0) at.flat = mul(at.flat, -1);
    at.p = add(add(at.p, mul(sub(middle, at.p), 0.002f)), mul(at.flat, 0.0015f));  // a little off the surface and its seams
    return at;
}

// Takes out the grain inside a piece; what differs well beyond it is a shadow and stays.
static void calm(const Piece *piece, int step)
{
    static const float BELL[5] = {1, 4, 6, 4, 1};
    int wide = piece->x1 - piece->x0, high = piece->y1 - piece->y0;
    float *old = malloc(sizeof(float) * 3 * wide * high), *tone = malloc(sizeof(float) * wide * high);
    for (int y = 0; y < high; y++) memcpy(old + (size_t)y * wide * 3, texel(map, piece->x0, piece->y0 + y), sizeof(float) * 3 * wide);
    for (int y = 0; y < high; y++)
        for (int x = 0; x < wide; x++) {
            float sum = 0;
            int count = 0;
            for (int b = y > 0 ? y - 1 : 0; b <= y + 1 && b < high; b++)
                for (int a = x > 0 ? x - 1 : 0; a <= x + 1 && a < wide; a++, count++) {
                    const float *light = old + (b * wide + a) * 3;
                    sum += light[0] + light[1] + light[2];
                }
            tone[y * wide + x] = logf(sum / count + 0.03f);
        }
    for (int y = 0; y < high; y++)
        for (int x = 0; x < wide; x++) {
            float sum[3] = {0}, weight = 0;
            for (int b = -2; b <= 2; b++)
                for (int a = -2; a <= 2; a++) {
                    int ox = x + a * step, oy = y + b * step;
                    if (ox < 0 || oy < 0 || ox >= wide || oy >= high) continue;
                    float share = BELL[a + 2] * BELL[b + 2] * expf(-fabsf(tone[oy * wide + ox] - tone[y * wide + x]) * 5);
                    for (int c = 0; c < 3; c++) sum[c] += old[(oy * wide + ox) * 3 + c] * share;
                    weight += share;
                }
            for (int c = 0; c < 3; c++) texel(map, piece->x0 + x, piece->y0 + y)[c] = sum[c] / weight;
        }
    free(old);
    free(tone);
}

// The lamps from `from` to `to` that can reach a piece at all.
static int reaching(const Piece *piece, int from, int to, int *which)
{
    Box box = NOTHING;
    int count = 0;
    for (int i = piece->first; i < piece->first + piece->count; i++) box = both(box, bounds(&triangles[i]));
    for (int i = from; i < to; i++) {
        const Lamp *l = &lamps[i];
        float half = l->kind == AREA ? 0.5f * sqrtf(dot(l->side, l->side) + dot(l->up, l->up)) : l->size;
        float far = length(sub(lower(upper(l->at, box.low), box.high), l->at)) - half;
        float bright = l->colour[0] + l->colour[1] + l->colour[2];
        if (l->kind == SUN || far < 0.5f || bright > 0.004f * far * far) which[count++] = i;
    }
    return count;
}

static void light(const Piece *pieces, int pieceCount, int samples)
{
    int rows = (int)sqrtf((float)samples);
    #pragma omp parallel for schedule(dynamic, 4)
    for (int i = 0; i < pieceCount; i++) {
        const Piece *piece = &pieces[i];
        int last = 0, which[MOST_LAMPS], count = reaching(piece, 0, crisp, which);
        for (int y = piece->y0; y < piece->y1; y++)
            for (int x = piece->x0; x < piece->x1; x++) {
                uint32_t random = dice(x, y, i);
                chance(&random);
                float sum[3] = {0}, shift = chance(&random);
                for (int k = 0; k < rows * rows; k++) {
                    Spot at = spot(piece, x + (k % rows + chance(&random)) / rows, y + (k / rows + chance(&random)) / rows, &last);
                    shine(at.p, at.n, at.flat, which, count, 0.02f, k, shift, &random, sum);
                }
                for (int c = 0; c < 3; c++) texel(map, x, y)[c] = sum[c] / (rows * rows);
            }
        calm(piece, 1);
        calm(piece, 2);
    }
}

// --- the soft part: measured at every few texels of a piece, calmed, and drawn out between them --------------------------------

typedef struct { int wide, high; float dx, dy; float *cells; } Grid;

static Grid gridOf(const Piece *piece, int step)
{
    int wide = piece->x1 - piece->x0 - 1, high = piece->y1 - piece->y0 - 1;
    Grid g = {(wide + step - 1) / step + 1, (high + step - 1) / step + 1};
    if (g.wide < 2) g.wide = 2;
    if (g.high < 2) g.high = 2;
    g.dx = wide / (g.wide - 1.0f);
    g.dy = high / (g.high - 1.0f);
    g.cells = calloc((size_t)g.wide * g.high * 3, sizeof(float));
    return g;
}

static void soften(Grid *g)
{
    float *calmed = malloc(sizeof(float) * 3 * g->wide * g->high);
    for (int y = 0; y < g->high; y++)
        for (int x = 0; x < g->wide; x++) {
            float sum[3] = {0}, weight = 0;
            for (int b = y - 1; b <= y + 1; b++)
                for (int a = x - 1; a <= x + 1; a++) {
                    if (a < 0 || b < 0 || a >= g->wide || b >= g->high) continue;
                    float share = (a == x ? 2 : 1) * (b == y ? 2 : 1);
                    for (int c = 0; c < 3; c++) sum[c] += g->cells[(b * g->wide + a) * 3 + c] * share;
                    weight += share;
                }
            for (int c = 0; c < 3; c++) calmed[(y * g->wide + x) * 3 + c] = sum[c] / weight;
        }
    free(g->cells);
    g->cells = calmed;
}

static void drawOut(const Grid *g, const Piece *piece, float *out)
{
    for (int y = 0; y < piece->y1 - piece->y0; y++)
        for (int x = 0; x < piece->x1 - piece->x0; x++) {
            float gx = g->dx > 0 ? x / g->dx : 0, gy = g->dy > 0 ? y / g->dy : 0;
            int ix = gx < g->wide - 2 ? (int)gx : g->wide - 2, iy = gy < g->high - 2 ? (int)gy : g->high - 2;
            float fx = gx - ix, fy = gy - iy;
            const float *a = g->cells + (iy * g->wide + ix) * 3, *b = a + g->wide * 3;
            for (int c = 0; c < 3; c++)
                texel(out, piece->x0 + x, piece->y0 + y)[c] =
                    (a[c] * (1 - fx) + a[c + 3] * fx) * (1 - fy) + (b[c] * (1 - fx) + b[c + 3] * fx) * fy;
        }
}

// Either what the wide lamps give, or what comes back from the surroundings.
static void soft(const Piece *pieces, int pieceCount, int step, int rays, int fromLamps, float *out)
{
    #pragma omp parallel for schedule(dynamic, 2)
    for (int i = 0; i < pieceCount; i++) {
        const Piece *piece = &pieces[i];
        int last = 0, which[MOST_LAMPS], count = fromLamps ? reaching(piece, crisp, lampCount, which) : 0;
        Grid g = gridOf(piece, step);
        for (int y = 0; y < g.high; y++)
            for (int x = 0; x < g.wide; x++) {
                uint32_t random = dice(x, y, i);
                chance(&random);
                Spot at = spot(piece, piece->x0 + 0.5f + x * g.dx, piece->y0 + 0.5f + y * g.dy, &last);
                float *cell = g.cells + (y * g.wide + x) * 3, shift = chance(&random);
                if (!fromLamps) {
                    gather(at.p, at.n, rays, &random, cell);
                    continue;
                }
                for (int k = 0; k < rays; k++) shine(at.p, at.n, at.flat, which, count, 0.01f, k, shift, &random, cell);
                for (int c = 0; c < 3; c++) cell[c] /= rays;
            }
        soften(&g);
        drawOut(&g, piece, out);
        free(g.cells);
    }
}

// Six sides of every point in the air: +x −x +y −y +z −z.
static void probe(const V *points, int count, int rays, float *out)
{
    enum { SAMPLES = 16 };
    int all[MOST_LAMPS];
    for (int i = 0; i < lampCount; i++) all[i] = i;
    #pragma omp parallel for schedule(dynamic, 8)
    for (int i = 0; i < count * 6; i++) {
        float way = i % 2 ? -1 : 1, *light = out + (size_t)i * 3, sum[3] = {0};
        int axis = i % 6 / 2;
        V n = v(axis == 0 ? way : 0, axis == 1 ? way : 0, axis == 2 ? way : 0), at = add(points[i / 6], mul(n, 0.01f));
        uint32_t random = dice(i, 0, 0);
        chance(&random);
        float shift = chance(&random);
        for (int k = 0; k < SAMPLES; k++) shine(at, n, n, all, lampCount, 0.005f, k, shift, &random, sum);
        light[0] = light[1] = light[2] = 0;
        gather(at, n, rays, &random, light);
        for (int c = 0; c < 3; c++) light[c] += sum[c] / SAMPLES;
    }
}

typedef struct
{
    const Triangle *triangles; const Lamp *lamps; const Piece *pieces; const V *points;
    float *map, *air;                                              // what comes out: the light map, and six sides for each point
    int32_t triangleCount, lampCount, crispLamps, pieceCount, pointCount;
    int32_t side, samples, bounces, step, rays, airRays;
    float sky[3];
} Job;

void bake(const Job *job)
{
    lamps = job->lamps, lampCount = job->lampCount, crisp = job->crispLamps;
    map = job->map, side = job->side;
    memcpy(sky, job->sky, sizeof sky);
    grow(job->triangles, job->triangleCount);
    light(job->pieces, job->pieceCount, job->samples);

    size_t size = (size_t)side * side * 3;
    float *straight = malloc(sizeof(float) * size), *returned = calloc(size, sizeof(float));
    soft(job->pieces, job->pieceCount, job->step, 24, 1, returned);
    for (size_t i = 0; i < size; i++) straight[i] = map[i] += returned[i];
    for (int b = 1; b <= job->bounces; b++) {
        soft(job->pieces, job->pieceCount, job->step, b < job->bounces ? job->rays / 2 : job->rays, 0, returned);
        for (size_t i = 0; i < size; i++) map[i] = straight[i] + returned[i];
    }
    free(straight);
    free(returned);
    probe(job->points, job->pointCount, job->airRays, job->air);
    fell();
}
