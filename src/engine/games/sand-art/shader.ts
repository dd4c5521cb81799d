/**
 * Sand behind round glass. `tones` says which sand lies where, in flat colours; this gives it grains, and lets colours
 * meet grain by grain instead of along a line.
 */
export const SAND_SHADER = `
uniform float shape;
uniform float3 sunlight;
uniform float3 sky;
uniform shader tones;
uniform shader grains;

const float3 SUN = float3(-0.52, 0.62, 0.59);

// half of the bottle's width at a height
float halfAt(float y) {
  if (abs(y) >= 133.0) return 0.0;
  if (shape < 0.5) return sqrt(133.0 * 133.0 - y * y);
  if (shape < 1.5) {
    return y > -86.7 ? max(24.0, 129.2 - 0.458 * (y + 100.0)) : 94.0 + sqrt(max(0.0, 1024.0 - (y + 100.0) * (y + 100.0)));
  }
  float corner = max(0.0, abs(y) - 89.0);
  return 48.0 + sqrt(1936.0 - corner * corner);
}

half4 main(float2 at) {
  float r = halfAt(-at.y);
  if (abs(at.x) > r) return half4(0.0);
  float3 grain = grains.eval(at * 2.3).rgb;
  float3 coarse = grains.eval(at * float2(0.5, 0.9) + 40.0).rgb;
  float2 jitter = 6.5 * (grain.rg - 0.5) + 2.5 * (coarse.rg - 0.5);
  // how high it lies here, smoothly; below the cells are two lines with that
  float2 lies = tones.eval(float2((at.x + 133.0) * 0.5, 135.0)).rg;
  float top = 2.0 * (255.0 * lies.r + lies.g) - 133.0 + 0.18 * jitter.y;
  // a little of its surface is seen from above
  float deep = 8.0 * sqrt(max(0.0, 1.0 - at.x * at.x / (r * r)));
  float cover = clamp(top + deep + at.y + 0.5, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float over = smoothstep(-0.5, 0.5, -at.y - top);
  // a little away from the glass, where cells end in steps
  float2 cell = float2(at.x + jitter.x, max(at.y + jitter.y, 2.5 - top)) * float2(0.965, 0.985);
  float4 tone = tones.eval((cell + 133.0) * 0.5);
  if (tone.a < 0.3) return half4(0.0);
  float3 matter = tone.rgb / tone.a;
  float slope = 0.5 * (halfAt(-at.y - 1.0) - halfAt(-at.y + 1.0));
  float side = at.x / r;
  float3 n = normalize(float3(side, slope, sqrt(max(0.02, 1.0 - side * side))));
  n = normalize(mix(n, float3(0.0, 1.0, 0.35), 0.5 * over) + 0.32 * (grain - 0.5));
  float lit = max(0.22 + 0.78 * dot(n, SUN), 0.0);
  // it was poured in thin beds
  float beds = sin(at.y * 0.62 + 1.4 * sin(at.x * 0.035) + 2.0 * coarse.b);
  matter = mix(matter, float3(1.0), 0.2 * over) * (0.86 + 0.28 * grain.b) * (0.93 + 0.14 * coarse.b) * (1.0 + 0.025 * beds * (1.0 - over));
  float3 colour = matter * (sky + sunlight * lit);
  colour *= 1.0 - 0.3 * smoothstep(0.9, 1.0, abs(side)) - 0.2 * smoothstep(-112.0, -133.0, -at.y);
  return half4(half3(colour / (0.86 + 0.22 * colour.r)), 1.0) * half(cover);
}`;
