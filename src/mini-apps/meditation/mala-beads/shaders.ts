import { compile } from '@/kit/canvas/shader';

/**
 * All beads and the cord between them. Each point finds the bead it lies on, and that bead finds how far it has rolled.
 * `pos` is the bead at the focus point; `turn` the length of the loop with its guru bead.
 */
export const STRING = compile(`
uniform float2 middle;
uniform float arc;
uniform float radius;
uniform float spacing;
uniform float guru;
uniform float pos;
uniform float turn;
uniform float detail;
uniform float glow;
uniform float clear;
uniform float tile;
uniform float3 cord;
uniform float3 body0;
uniform float3 body1;
uniform float3 body2;
uniform float3 body3;
uniform float3 vein;
uniform shader skin;

const float3 LIGHT = float3(-0.478, -0.558, 0.678);

float2 beadAt(float index) {
  float angle = (pos - index) * spacing / arc;
  return middle + arc * float2(cos(angle), sin(angle));
}
float sizeOf(float index) {
  float place = mod(index + 0.5, turn);
  return place < 1.0 ? radius * guru : radius;
}
// What a neighbour hides of the lamp. \`to\` leads to its middle, in radii of this bead.
float sunPast(float3 n, float3 to, float size) {
  float3 way = to - n;
  float along = dot(way, LIGHT);
  float miss = length(way - LIGHT * along);
  return along > 0.0 ? smoothstep(0.7 * size, 1.2 * size, miss) : 1.0;
}
float3 stone(float t) {
  float3 colour = mix(body0, body1, smoothstep(0.0, 0.35, t));
  colour = mix(colour, body2, smoothstep(0.35, 0.72, t));
  return mix(colour, body3, smoothstep(0.72, 1.0, t));
}

half4 main(float2 p) {
  float2 from = p - middle;
  float far = length(from);
  float along = atan(from.y, from.x) * arc;
  float index = floor(pos - along / spacing + 0.5);
  // The guru bead lies over its neighbours.
  float head = floor(index / turn + 0.5) * turn;
  if (abs(index - head) < 1.5 && length(p - beadAt(head)) < radius * guru) index = head;
  float size = sizeOf(index);
  float place = floor(mod(index + 0.5, turn));
  float2 centre = beadAt(index);
  float2 q = (p - centre) / size;
  float out2 = dot(q, q);
  float edge = sqrt(out2);

  // The lamp stands over the focus point.
  float away = along / glow;
  float lamp = 0.20 + 0.92 * exp(-2.1 * away * away);

  // Its edge is smoothed where it is drawn, so a little more than the bead is needed.
  half4 colour;
  if (edge > 1.0 + 0.7 / (size * detail)) {
    float off = far - arc;
    float ply = sin((along - pos * spacing) * 2.4 + off * 1.7);
    float3 thread = cord * (0.62 + 0.4 * ply) * (1.0 - 0.3 * off) + 0.06;
    float rope = clamp((1.4 - abs(off)) * detail + 0.5, 0.0, 1.0);
    colour = half4(half3(thread * lamp * rope), half(rope));
  } else {
    float3 n = float3(q, sqrt(max(1.0 - out2, 0.0)));
    float2 radial = (centre - middle) / arc;
    float2 down = float2(-radial.y, radial.x);

    // Roll back to where the bead came from, then to how it was strung.
    float roll = (pos - index) * spacing / size;
    float2 sway = float2(cos(roll), sin(roll));
    float3 m = float3(dot(n.xy, radial), dot(n.xy, down), n.z);
    m.yz = float2(m.y * sway.x - m.z * sway.y, m.y * sway.y + m.z * sway.x);
    float own = fract(place * 0.61803 + 0.13);
    float2 one = float2(cos(place * 2.399), sin(place * 2.399));
    float2 two = float2(cos(place * 3.883 + 1.0), sin(place * 3.883 + 1.0));
    m.xz = float2(m.x * one.x - m.z * one.y, m.x * one.y + m.z * one.x);
    m.xy = float2(m.x * two.x - m.y * two.y, m.x * two.y + m.y * two.x);
    float side = step(m.z, 0.0);
    float2 map = m.xy / (1.0 + abs(m.z)) / 1.08;
    half4 grain = skin.eval((map * 0.5 + 0.5 + float2(side, clear)) * tile);

    // Beads beside it take light away.
    float3 above = float3(-down * spacing / size, 0);
    float seen = sunPast(n, above, sizeOf(index + 1.0) / size) * sunPast(n, -above, sizeOf(index - 1.0) / size);
    float ends = abs(dot(n.xy, down));
    float open = 1.0 - 0.5 * smoothstep(0.55, 1.0, ends);
    float lit = dot(n, LIGHT);
    float3 half1 = normalize(LIGHT + float3(0, 0, 1));
    float gloss = max(dot(n, half1), 0.0);
    float rim = 1.0 - n.z;
    float3 shown;
    if (clear < 0.5) {
      float tone = clamp(1.06 - float(grain.r) + 0.22 * (own - 0.5), 0.0, 1.0);
      float3 wood = mix(stone(tone), vein, float(grain.g) * 0.7);
      float day = max(lit * 0.8 + 0.2, 0.0) * (0.25 + 0.75 * seen);
      shown = wood * (float3(0.20, 0.15, 0.13) * open + float3(1.12, 1.0, 0.86) * day);
      // Light that comes back from the cloth.
      shown += wood * float3(0.42, 0.2, 0.09) * open * smoothstep(0.25, 1.0, dot(n.xy, float2(0.65, 0.76))) * 0.6;
      shown += float3(1.0, 0.85, 0.66) * seen * (0.9 - 0.5 * float(grain.g)) * (0.17 * pow(gloss, 11.0) + 0.34 * pow(gloss, 80.0));
    } else {
      float cloud = float(grain.r) - 0.5;
      // Light goes in at the upper left, spreads, and gathers where it leaves.
      float leave = max(-dot(n.xy, LIGHT.xy) * 1.36, 0.0);
      float through = leave * leave * smoothstep(1.0, 0.8, edge) * (0.6 + 0.8 * cloud);
      float t = 0.70 - 0.52 * lit * (0.4 + 0.6 * seen) - 0.42 * cloud - 0.30 * through + 0.34 * rim * rim + 0.14 * (own - 0.5);
      t += 0.24 * (1.0 - open);
      shown = stone(clamp(t, 0.0, 1.0));
      shown = mix(shown, vein, float(grain.g) * 0.38 * (0.4 + 0.6 * max(lit, 0.0)));
      shown *= (0.60 + 0.36 * max(lit, 0.0) + 0.34 * through) * (0.7 + 0.3 * open) * float3(1.04, 0.98, 0.9);
      // The lamp, as a soft shape with a cooler room around it.
      float2 lamp = n.xy - half1.xy * 0.97;
      lamp = float2(dot(lamp, float2(0.76, -0.65)) * 0.8, dot(lamp, float2(0.65, 0.76)) * 1.35);
      float spark = 1.0 - smoothstep(0.05, 0.15, length(lamp));
      shown += float3(1.0, 0.92, 0.8) * seen * (0.15 * pow(gloss, 18.0) + 0.55 * spark);
      shown += mix(vein, float3(1.0, 0.6, 0.35), 0.5) * 0.16 * pow(rim, 2.5) * open * smoothstep(-0.2, 0.9, dot(n.xy, float2(0.65, 0.76)));
    }
    // A thread of gold around the guru bead.
    if (place < 0.5) {
      float inlay = 1.0 - smoothstep(0.5, 0.9, abs((1.0 - edge) * size - 1.0));
      float shine = 0.5 - 0.5 * dot(q, float2(0.65, 0.76));
      shown = mix(shown, float3(1.0, 0.9, 0.667) * (0.32 + 0.75 * shine * shine), 0.6 * inlay);
    }
    shown *= mix(float3(0.94, 0.96, 1.0), float3(1), smoothstep(0.2, 0.9, lamp)) * lamp;
    colour = half4(half3(clamp(shown, 0.0, 1.0)), 1);
  }

  // A gold band around every 27th bead, with a row of fine grains on it.
  bool marker = abs(turn - 109.0) < 0.5 && place > 0.5 && place < 107.5 && mod(place + 0.5, 27.0) < 1.0;
  if (marker) {
    float across = (edge - 0.98) / 0.085;
    float band = clamp((1.0 - abs(across)) * 0.085 * size * detail + 0.5, 0.0, 1.0);
    if (band > 0.0) {
      float2 away = q / edge;
      float a = atan(q.y, q.x);
      float3 n = normalize(float3(away * clamp(across, -1.0, 1.0) + 0.35 * float2(-away.y, away.x) * sin(a * 44.0), 0.75));
      float lit = max(dot(n, LIGHT), 0.0);
      float sky = 0.5 + 0.5 * dot(away, LIGHT.xy) * 1.36;
      float3 gold = mix(float3(0.30, 0.17, 0.05), float3(0.847, 0.698, 0.369), 0.25 + 0.75 * lit);
      gold = gold * (0.62 + 0.5 * sky) + float3(1.0, 0.94, 0.76) * (0.75 * pow(lit, 12.0) + 0.12 * sky);
      colour = mix(colour, half4(half3(clamp(gold * lamp, 0.0, 1.0)), 1), half(band));
    }
  }
  return colour;
}`);

/** What one lamp makes of the cloth: the light that it adds, and what it leaves in the dark. Below and above the cloth melts away. */
export const LAMPLIGHT = compile(`
uniform float2 size;
uniform float2 lamp;
half4 main(float2 p) {
  float far = length(p - lamp) / (0.8 * max(size.x, size.y));
  float dark = far < 0.5 ? 0.46 * smoothstep(0.05, 0.6, far) / 0.896 : mix(0.46, 0.92, min(2.0 * far - 1.0, 1.0));
  // Folds that one sees only because the light is low.
  float fold = 0.5 * sin(p.x * 0.011 + 1.6 * sin(p.y * 0.0058 + 0.6) + 0.7) + 0.5 * sin((p.x * 0.6 + p.y) * 0.0125 + 2.0 * sin(p.x * 0.0061));
  dark = 1.0 - (1.0 - dark) * (0.84 + 0.16 * fold);
  float haze = 0.17 * exp(-7.0 * far * far) * (1.0 - dark);
  float3 add = float3(1.0, 0.66, 0.4) * haze + float3(0.047, 0.024, 0.012) * dark;
  float edge = max(1.0 - smoothstep(0.0, min(110.0, 0.15 * size.y), p.y), 1.0 - smoothstep(0.0, min(90.0, 0.12 * size.y), size.y - p.y));
  return mix(half4(half3(add), half(dark + haze)), half4(0.078, 0.047, 0.031, 1), half(edge));
}`);
