/**
 * What a part of the beach shows: sand alone, the sea alone, or water that runs over sand. A shader pays for every look at a picture,
 * also for one that is not seen in the end.
 */
export type Part = 'sand' | 'shore' | 'sea';

/** So far out, in points, of the sand only its colour is seen. */
export const OUT = 84;
/** So far down the beach nothing of the water is. */
export const ASHORE = 8;

/**
 * Sand, and the water that runs over it. `marks` has in red how deep a finger has been, in green how high the rim stands
 * beside it; `foam` has a net of bubbles in red, light on the ground of the sea in green, and uneven sand in blue.
 */
export const beachShader = (part: Part) => `
const bool SAND = ${part !== 'sea'};
const bool WATER = ${part !== 'sand'};
uniform float detail;
uniform float3 edge;      // line, bow, seed
uniform float3 wet;
uniform float damp;       // how wet the sand is within that
uniform float rush;       // how much foam the water carries
uniform float ran;
uniform float3 sun;
uniform float3 sunlight;
uniform float3 sky;
uniform float3 mirror;
uniform float3 shallow;
uniform float3 deep;
uniform float3 froth;
uniform float stars;
uniform shader marks;
uniform shader grains;
uniform shader foam;

float waterline(float x, float3 e) {
  return e.x + e.y * (0.66 * sin(0.0142 * x + e.z) + 0.34 * sin(0.0285 * x + 1.7 * e.z + 1.0));
}

float hash(float2 p) {
  float3 k = fract(p.xyx * 0.1031);
  k += dot(k, k.yzx + 33.33);
  return fract((k.x + k.y) * k.z);
}

float high(float2 m) { return 4.4 * m.g * (1.0 - m.r) - 6.4 * m.r; }

half3 shown(float3 colour) { return half3(colour / (0.9 + 0.12 * colour.r)); }

float3 sandAt(float2 at, float d, float uneven) {
  float3 grain = grains.eval(at * 2.1).rgb;
  float2 m = marks.eval(at * detail).rg;
  float h = high(m);
  float2 slope = float2(high(marks.eval((at + float2(1.6, 0.0)) * detail).rg), high(marks.eval((at + float2(0.0, 1.6)) * detail).rg)) - h;
  // the last tide has left long soft ripples
  float ripple = cos(at.y * 0.052 + 1.6 * sin(at.x * 0.011 + 0.6) + 2.2 * uneven);
  slope += float2(0.02, 0.055) * ripple;

  float w = damp * smoothstep(12.0, -26.0, at.y - waterline(at.x, wet) + 14.0 * (uneven - 0.5));
  w = max(w, smoothstep(46.0, -6.0, d));
  float pool = w * smoothstep(0.3, 0.62, m.r + 0.1 * (grain.b - 0.5));
  float3 n = normalize(float3(-slope * 0.54 * (1.0 - pool) - (grain.rg - 0.5) * 0.36 * (1.0 - 0.55 * w), 1.0));
  float over = high(marks.eval((at + sun.xy * 8.0) * detail).rg) - h;
  float lit = max(dot(n, sun), 0.0) * (1.0 - clamp(0.15 * (over - 2.0 * sun.z), 0.0, 0.6));

  float3 matter = float3(0.965, 0.845, 0.62) * (0.9 + 0.2 * grain.b) * (0.93 + 0.14 * uneven);
  // below the dry crust it is darker, and so is all that is wet
  matter *= mix(float3(1.0), float3(0.84, 0.71, 0.55), max(smoothstep(0.12, 0.55, m.r), 0.9 * w));
  float3 colour = matter * (sky * (1.0 - 0.2 * m.r) + sunlight * (0.12 + 0.88 * lit) * 1.18);
  // a film of water still runs off just below the sea
  float film = exp(-max(d, 0.0) / 64.0);
  float shine = w * (0.2 + 0.3 * w * w + 0.34 * film) * (1.0 - 0.6 * min(1.0, m.g * (1.0 - m.r) * 2.0));
  colour = mix(colour, mirror * (0.8 + 0.2 * n.y), clamp((0.82 * shine + 0.3 * stars * w) * (0.75 + 0.5 * uneven) + 0.6 * pool, 0.0, 0.86));
  float glint = pow(max(dot(reflect(float3(0.0, 0.0, -1.0), normalize(float3(-slope * 0.4 - (grain.rg - 0.5) * 0.1, 1.0))), normalize(sun + float3(0.0, 0.0, 0.5))), 0.0), 40.0);
  colour += sunlight * glint * (0.3 * w + 0.5 * pool);

  if (stars > 0.01) {
    float2 cell = floor(at / 23.0);
    float2 star = (cell + 0.2 + 0.6 * float2(hash(cell), hash(cell + 9.0))) * 23.0;
    float big = hash(cell + 31.0);
    float twinkle = 0.75 + 0.25 * sin(ran * (0.6 + big) + 20.0 * big);
    float spot = exp(-dot(at - star, at - star) / (0.5 + 1.3 * big * big));
    colour += stars * float3(0.8, 0.88, 1.0) * spot * step(0.42, big) * twinkle * (0.25 + 0.75 * big) * max(w, smoothstep(-10.0, -40.0, d));
  }
  return colour;
}

half4 main(float2 at) {
  float d = at.y - waterline(at.x, edge);
  float uneven = foam.eval(at * 0.31 + 70.0).b;
  if (!WATER) return half4(shown(sandAt(at, d, uneven)), 1.0);

  // the net of foam runs with the water, and is drawn out by it, never twice alike
  float2 flow = float2(at.x + 5.0 * sin(0.21 * ran), at.y - 0.94 * edge.x + 4.0 * sin(0.16 * ran + 1.0));
  float2 bend = float2(sin(flow.y * 0.017 + 1.3 * sin(flow.x * 0.011)), sin(flow.x * 0.019 + edge.z)) * 13.0;
  float3 net = foam.eval((flow + bend) * float2(0.86, 0.78)).rgb;
  // far out nothing is seen of the ground
  float3 far = deep + 0.1 * sunlight * (net.g - 0.4);
  if (d < -170.0) return half4(shown(far), 1.0);
  float3 colour = SAND ? sandAt(at, d, uneven) : mix(float3(0.79, 0.58, 0.33) * (sky + sunlight), mirror, 0.69);
  if (d < 8.0) {
    // a dark lip of wet sand just ahead of the water
    colour *= 1.0 - 0.16 * smoothstep(8.0, 0.0, d) * step(0.0, d);
  }
  if (d < 0.0) {
    float3 land = colour;
    float back = -d;
    float clear = exp(-back / 95.0);
    float3 water = mix(deep, shallow, clear);
    water += (0.10 + 0.12 * clear) * sunlight * (net.g - 0.4);
    colour = mix(water, colour * (0.55 + 0.45 * shallow / max(0.3, shallow.g)), 0.62 * exp(-back / 46.0));
    // foam: a thick soft roll at the edge, and a net that tears behind it
    float thick = (13.0 + 13.0 * rush) * (0.8 + 0.3 * sin(at.x * 0.021 + edge.z * 2.0) + 0.5 * (uneven - 0.5));
    float roll =  smoothstep(thick + 3.0, thick - 2.0, back + 5.0 * (net.r - 0.5));
    float lace = smoothstep(0.62, 0.8, net.r + 0.32 * exp(-back / (34.0 + 60.0 * rush)) - 0.16) * exp(-back / (46.0 + 90.0 * rush)) * (0.35 + 0.5 * rush);
    float rise = clamp(back / thick, 0.0, 1.0);
    float3 white = froth * (0.9 + 0.13 * sin(3.14 * min(1.0, rise * 1.15)) - 0.08 * (1.0 - rise) + 0.05 * (net.r - 0.5));
    colour = mix(colour, froth * 0.97, lace);
    colour = mix(land, mix(colour, white, roll), smoothstep(0.0, 1.3, back));
    colour = mix(colour, far, smoothstep(70.0, 168.0, back));
  }
  return half4(shown(colour), 1.0);
}`;
