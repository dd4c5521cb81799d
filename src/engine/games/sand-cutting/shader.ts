/**
 * A piece of a castle of damp sand. The eye's rays come in the piece's own directions, so that it can lean and tumble; `lo` and `hi` are
 * the planes at which it was cut or broken. Inside there are layers that go on through all pieces. What lies far enough below the `crest`
 * is traced without its battlements and tower, which takes much less.
 */
export const castleShader = (crest: boolean) => `
const bool CREST = ${crest};
uniform float3 right;
uniform float3 up;
uniform float3 near;
uniform float3 base;
uniform float3 sun;
uniform float3 lo;
uniform float3 hi;
uniform float3 size;     // half long, high, half deep
uniform float4 tower;    // where, half wide, high, and how many battlements along the wall
uniform float3 gate;     // where, half wide, high
uniform float2 wet;      // how high its wet layers lie
uniform float rough;     // broken, not cut: so much has crumbled from each side
uniform float worn;      // so much of that is gone everywhere
uniform float pixel;
uniform float pattern;
uniform float gap;       // how much light falls between the pieces
uniform float made;      // how much it shows the colours of the heap that it was made of
uniform float4 hides;    // its middle and height, how large, and which
uniform float around;    // how far it goes to each side of its middle
uniform float3 skin;
uniform float3 one;
uniform float3 two;
uniform float3 three;
uniform float3 four;
uniform float3 sunlight;
uniform float3 sky;
uniform shader grains;
uniform shader heap;

float box(float3 p, float3 b, float r) {
  float3 q = abs(p) - b + r;
  return length(max(q, 0.0)) + min(max(q.x, max(q.y, q.z)), 0.0) - r;
}

float battlements(float3 p, float x, float z, float y, float many) {
  float step = 2.0 * (x - 10.0) / max(1.0, many - 1.0);
  float odd = 0.5 * (1.0 - mod(many, 2.0));
  float k = clamp(floor(p.x / step + 0.5 - odd) + odd, -0.5 * (many - 1.0), 0.5 * (many - 1.0));
  float3 at = float3(p.x - step * k, p.y - y - 7.0, abs(p.z) - z + 10.0);
  float side = box(at, float3(10.0, 12.0, 10.0), 3.6);
  float end = box(float3(abs(p.x) - x + 10.0, p.y - y - 7.0, p.z), float3(10.0, 12.0, 10.0), 3.6);
  return min(side, end);
}

float castle(float3 p) {
  float narrow = 1.0 - 0.15 * clamp(p.y / size.y, 0.0, 1.0);
  float3 q = float3(p.x / narrow, p.y - 0.5 * size.y, p.z / narrow);
  float d = 0.95 * box(q, float3(size.x, 0.5 * size.y, size.z), 5.0);
  if (CREST) d = min(d, battlements(p, 0.85 * size.x, 0.85 * size.z, size.y, tower.w));
  if (CREST && tower.z > 0.0) {
    float3 t = p - float3(tower.x, 0.0, 0.0);
    float thin = 1.0 - 0.12 * clamp((t.y - size.y) / (tower.z - size.y), 0.0, 1.0);
    d = min(d, 0.96 * box(float3(t.x / thin, t.y - 0.5 * tower.z, t.z / thin), float3(tower.y, 0.5 * tower.z, 0.6 * size.z), 4.0));
    d = min(d, battlements(t, 0.88 * tower.y, 0.53 * size.z, tower.z, 2.0));
  }
  if (gate.y > 0.0) {
    // a round arch, all the way through
    float2 a = float2(p.x - gate.x, p.y - gate.z + gate.y);
    float arch = a.y > 0.0 ? length(a) - gate.y : abs(a.x) - gate.y;
    d = max(d, -arch);
  }
  return d;
}

// what came down last lies on the outside, drawn out as it was pressed into the mould
float3 outside(float3 p) {
  float up = p.y / size.y;
  float2 q = p.xz * float2(1.05, 1.3) * (1.0 - 0.5 * up) + 9.0 * float2(sin(p.y * 0.045 + p.z * 0.03), sin(p.y * 0.06 + p.x * 0.025));
  return mix(skin, heap.eval(q / 16.0 + 11.0).rgb, made);
}

float crumbs(float3 p) {
  return sin(p.x * 0.31 + 2.0 * sin(p.y * 0.17)) * sin(p.y * 0.27 + 1.3) * sin(p.z * 0.23 + 2.0 * sin(p.x * 0.13))
    + 0.5 * sin(p.x * 0.71 + p.z * 0.4) * sin(p.y * 0.66 + p.z * 0.57);
}

float piece(float3 p) {
  float d = castle(p);
  float3 out3 = max(lo - p, p - hi);
  float cut = max(out3.x, max(out3.y, out3.z));
  float soft = 2.2;
  if (rough > 0.0) {
    // a lump wears away from all sides and gets round
    float3 b = 0.5 * (hi - lo) - rough;
    float least = min(b.x, min(b.y, b.z));
    if (least < 1.0) return 9.0;
    cut = box(p - 0.5 * (hi + lo), b, min(least, 3.0 + 1.1 * rough));
    float much = 0.5 + 0.018 * least;
    cut += much * (cut > 6.0 ? -1.5 : crumbs(p));
    soft = 5.0;
  }
  float h = max(soft - abs(d - cut), 0.0) / soft;
  return max(d, cut) + h * h * soft * 0.25;
}

// the picture that lies in the castle: below 1 inside of it
float hidden(float3 p) {
  float far = (p.x - hides.x) / around;
  if (abs(far) > 0.9) return 9.0;
  float2 q = float2(p.z, p.y - hides.y) / (hides.z * (1.0 - abs(far)));
  if (hides.w < 0.5) return length(float2(1.08 * q.x, 1.1 * q.y - 0.62 * sqrt(abs(q.x)) + 0.1));
  if (hides.w < 1.5) return length(q) / (0.72 + 0.34 * cos(5.0 * atan(q.x, q.y)));
  return max(length(q), 1.75 - length(q - float2(0.5, 0.24)));
}

float3 inside(float3 p) {
  float wave = 7.0 * sin(p.x * 0.034 + 0.6) + 5.0 * sin(p.z * 0.058 + p.x * 0.021) + 2.0 * sin(p.z * 0.13 + p.x * 0.05);
  float v = p.y + wave;
  if (pattern > 0.5) v = 0.9 * length(float2(p.z * 1.25, p.y - 0.45 * size.y) + 0.35 * wave) + 0.12 * p.x;
  if (pattern > 1.5) v = abs(p.z) * 0.8 + p.y * 0.72 + 0.5 * wave;
  float n = v / 25.0 + 8.0;
  float k = mod(floor(n), 4.0);
  float3 colour = k < 0.5 ? one : k < 1.5 ? two : k < 2.5 ? three : four;
  // where one layer was patted down, it is a little darker
  float seam = fract(n);
  colour *= 1.0 - 0.16 * smoothstep(0.12, 0.0, seam) - 0.05 * smoothstep(0.8, 1.0, seam);
  float shape = hidden(p);
  colour = mix(colour, float3(0.98, 0.93, 0.82), smoothstep(1.2, 1.14, shape));
  return mix(colour, float3(0.66, 0.16, 0.24), smoothstep(1.03, 0.97, shape));
}

half4 main(float2 at) {
  float3 from = base + right * at.x - up * at.y;
  float3 way = -near;
  float3 most = float3(size.x + 3.0, max(size.y, tower.z) + 21.0, size.z + 3.0);
  float3 a = (max(lo + worn, float3(-most.x, 0.0, -most.z)) - from) / way;
  float3 b = (min(hi - worn, most) - from) / way;
  float3 first = min(a, b);
  float3 last = max(a, b);
  float t = max(first.x, max(first.y, first.z)) - 0.5;
  float end = min(last.x, min(last.y, last.z)) + 0.5;
  if (t > end) return half4(0.0);
  float best = 1000.0;
  float bestAt = t;
  for (int i = 0; i < 20; i++) {
    float d = piece(from + way * t);
    if (d < best) { best = d; bestAt = t; }
    if (d < 0.12 || t > end) break;
    t += max(d, 0.25);
  }
  float cover = clamp(1.3 - best / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 p = from + way * bestAt;

  // a loop, not four calls: they would all be written out, and phones take long to compile that
  float3 n = float3(0.0);
  for (int i = 0; i < 4; i++) {
    float3 e = i == 0 ? float3(1.0, -1.0, -1.0) : i == 1 ? float3(-1.0, -1.0, 1.0) : i == 2 ? float3(-1.0, 1.0, -1.0) : float3(1.0);
    n += e * piece(p + 0.7 * e);
  }
  n = normalize(n);

  // grains are laid on from the side that one sees
  float3 side = abs(n);
  float2 flat2 = side.y > 0.7 ? p.xz : side.x > side.z ? p.zy : p.xy;
  float3 grain = grains.eval(flat2 * 2.2).rgb;
  float3 coarse = grains.eval(flat2 * 0.37 + 31.0).rgb;
  n = normalize(n + 0.26 * (grain - 0.5));

  float deep = smoothstep(1.6, 4.2, -castle(p));
  float3 matter = deep < 1.0 ? outside(p) : float3(0.0);
  if (deep > 0.0) matter = mix(matter, inside(p), deep);
  matter *= (0.87 + 0.26 * grain.b) * (0.88 + 0.24 * coarse.b);
  // the foot of the castle is the dampest
  matter *= mix(float3(0.84, 0.77, 0.7), float3(1.0), smoothstep(-4.0, 46.0, p.y + 12.0 * coarse.r));
  float2 layers = abs(p.y - wet + 3.0 * sin(p.x * 0.05 + p.z * 0.07) + 4.0 * (coarse.r - 0.5));
  matter *= mix(float3(1.0), float3(0.7, 0.64, 0.6), smoothstep(11.0, 6.0, min(layers.x, layers.y)) * (1.0 - 0.6 * deep));

  float open = mix(1.0, gap, deep * step(0.5, side.x));
  float lit = max(0.14 + 0.86 * dot(n, sun), 0.0) * open;
  float sheltered = 0.72 + 0.28 * clamp(castle(p + float3(0.0, 9.0, 0.0) + n * 6.0) / 9.0, 0.0, 1.0);
  float3 light = sky * (0.7 + 0.3 * n.y) * sheltered * (0.55 + 0.45 * open) + sunlight * lit;
  // grains stand out from every edge, and catch light from behind
  float graze = 1.0 - max(dot(n, near), 0.0);
  light += (0.5 * sky + 0.3 * sunlight) * graze * graze * graze;
  float3 colour = matter * light;
  colour /= 0.84 + 0.27 * colour.r;
  return half4(half3(colour), 1.0) * half(cover);
}`;

/** Loose sand: `heap` has its heights above its colours, a pixel for each cell. Only what lies between `span` is drawn. */
export const HEAP_SHADER = `
uniform float3 right;
uniform float3 up;
uniform float3 near;
uniform float3 sun;
uniform float4 cells;    // left, back, size, rows
uniform float tall;      // heights are drawn so many times as high
uniform float2 span;
uniform float3 wall;     // what stands there already: from, to, and how far to the front
uniform float top;
uniform float3 sunlight;
uniform float3 sky;
uniform shader heap;
uniform shader grains;

float2 cellOf(float2 p) {
  float2 q = (p - cells.xy) / cells.z;
  return float2(q.x, clamp(q.y, 0.5, cells.w - 0.5));
}

float lies(float2 p) {
  float far = dot(p, p);
  if (far > 25600.0) return 0.0;
  float2 h = heap.eval(cellOf(p)).rg;
  return (h.r * 127.5 + h.g * 0.5) * tall * smoothstep(25600.0, 21000.0, far);
}

float high(float2 p) { return p.x < span.x || p.x > span.y ? 0.0 : lies(p); }

half4 main(float2 at) {
  float3 from = right * at.x - up * at.y;
  from += near * ((top - from.y) / near.y);
  // far above the sand, which is only so steep, a ray can take long steps
  float least = top / near.y / 18.0;
  float safe = 0.85 / (2.0 * tall - 1.0);
  float stride = least;
  float before = 1.0;
  float t = 0.0;
  for (int i = 0; i <= 18; i++) {
    float3 p = from - near * t;
    float over = p.y - high(p.xz);
    if (over < 0.0) {
      t -= stride * (-over) / max(0.001, before - over);
      break;
    }
    before = over;
    stride = max(least, safe * over);
    t += stride;
  }
  float3 p = from - near * t;
  if (p.x > wall.x && p.x < wall.y && p.z < wall.z * (1.0 - 0.0008 * p.y)) return half4(0.0);
  float h = high(p.xz);
  if (h < 0.5) return half4(0.0);
  float3 grain = grains.eval(p.xz * 2.2).rgb;
  float3 coarse = grains.eval(p.xz * 0.41 + 17.0).rgb;
  float cover = smoothstep(0.0, 0.5, h - 0.5 - 2.6 * grain.b * coarse.b);
  if (cover <= 0.0) return half4(0.0);

  float e = 6.0;
  float3 n = normalize(float3(lies(p.xz - float2(e, 0.0)) - lies(p.xz + float2(e, 0.0)), 2.0 * e, lies(p.xz - float2(0.0, e)) - lies(p.xz + float2(0.0, e))));
  n = normalize(n + 0.4 * (grain - 0.5) + 0.3 * (coarse - 0.5));
  float3 matter = heap.eval(cellOf(p.xz + 15.0 * (grain.rg - 0.5)) + float2(0.0, cells.w)).rgb;
  matter *= (0.8 + 0.4 * grain.b) * (0.9 + 0.2 * coarse.b);
  float shade = max(0.0, lies(p.xz + sun.xz * 16.0) - h - sun.y * 16.0) + max(0.0, lies(p.xz + sun.xz * 44.0) - h - sun.y * 44.0);
  float lit = max(dot(n, sun), 0.0) * (1.0 - min(0.8, 0.12 * shade));
  float3 colour = matter * (sky * (0.62 + 0.38 * n.y) + sunlight * lit);
  colour /= 0.84 + 0.27 * colour.r;
  return half4(half3(colour), 1.0) * half(cover);
}`;
