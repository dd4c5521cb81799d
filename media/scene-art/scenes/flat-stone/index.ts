import { NOISE, shadedPicture } from '../../shadedPicture';

/** A flat stone in the grass, wide enough for a card to lie on it. By day and by night. */
const STONE = `
const float2 MIDDLE = float2(200, 70);
const float2 REACH = float2(187, 58);

// Below 1 on the stone's upper face: a rounded slab, not quite even.
float slab(float2 p) {
  float2 d = (p - MIDDLE) / REACH;
  float a = atan(d.y, d.x);
  float l = pow(pow(abs(d.x), 3.1) + pow(abs(d.y), 2.7), 1.0 / 2.9);
  return l + 0.045 * (noise(float2(3.0 * cos(a) + 5.0, 3.0 * sin(a) + 5.0)) - 0.5) + 0.02 * (noise(float2(9.0 * cos(a) + 9.0, 9.0 * sin(a))) - 0.5);
}

half4 over(half4 below, float3 colour, float cover) {
  return half4(half3(colour), 1.0) * half(cover) + below * half(1.0 - cover);
}

half4 main(float2 p) {
  half4 c = half4(0.0);
  float under = length((p - float2(202, 116)) / float2(198, 30));
  c = over(c, SHADE, 0.5 * (1.0 - smoothstep(0.55, 1.0, under)));

  float top = slab(p);
  float side = min(slab(p - float2(0, 7)), slab(p - float2(0, 15)));
  float rough = fbm(p * float2(0.05, 0.09));
  float grain = fbm(p * float2(0.5, 0.8));
  float3 flank = mix(DARK, MID, 0.25 + 0.5 * rough) * (0.72 + 0.5 * grain) * (1.15 - 0.35 * smoothstep(60.0, 190.0, abs(p.x - 160.0)));
  c = over(c, flank, 1.0 - smoothstep(0.992, 1.004, side));

  float3 face = mix(MID, PALE, smoothstep(0.2, 0.75, rough) * 0.7 + 0.3);
  face *= 0.93 + 0.16 * grain;
  face *= 1.05 - 0.0007 * p.x;
  float crack = abs(noise(p * float2(0.022, 0.05) + 3.0) - 0.5);
  face *= 1.0 - 0.20 * smoothstep(0.012, 0.0, crack) * smoothstep(0.3, 0.6, noise(p * 0.03 + 9.0));
  float moss = smoothstep(0.60, 0.74, fbm(p * float2(0.055, 0.10) + 20.0)) * smoothstep(0.55, 0.95, top);
  face = mix(face, MOSS * (0.8 + 0.5 * grain), 0.75 * moss);
  face += RIM * smoothstep(0.93, 0.985, top) * smoothstep(0.3, -0.7, dot(normalize(p - MIDDLE + 0.01), float2(0.5, 0.85)));
  c = over(c, face, 1.0 - smoothstep(0.985, 0.998, top));

  // Grass, the far blades first. It is highest at the ends, and leaves the front of the stone free.
  for (int row = 0; row < 3; row++) {
    float z = float(row);
    float wide = 3.1 + 0.5 * z;
    for (int j = -4; j <= 4; j++) {
      float k = floor(p.x / wide) + float(j);
      float h = hash(float2(k, 3.0 + z));
      float root = (k + 0.5) * wide;
      float out_ = abs(root - 200.0) / 200.0;
      float foot = 128.0 + 7.0 * z - 34.0 * smoothstep(0.80, 1.0, out_);
      float tall = (8.0 + 17.0 * h * h) * (0.62 + 0.9 * smoothstep(0.55, 0.95, out_)) * (1.0 - smoothstep(0.95, 1.0, out_));
      float up = (foot - p.y) / max(tall, 0.1);
      if (tall < 1.0 || up < 0.0 || up > 1.0) continue;
      float lean = (hash(float2(k, 8.0 + z)) - 0.5) * 13.0 * up * up;
      float blade = 1.0 - smoothstep(0.0, 0.8, abs(p.x - root - lean) - 1.25 * (1.0 - up));
      float3 green = mix(DEEP, BLADE, 0.25 + 0.75 * up) * (0.8 + 0.4 * hash(float2(k, 1.0)));
      c = over(c, green, blade * smoothstep(0.0, 0.25, up));
    }
  }
  return c;
}`;

const colours = (inks: Record<string, string>) =>
  Object.entries(inks)
    .map(([name, ink]) => `const float3 ${name} = float3(${ink});`)
    .join('\n');

const DAY = colours({
  PALE: '0.90, 0.89, 0.84',
  MID: '0.79, 0.79, 0.73',
  DARK: '0.50, 0.52, 0.46',
  MOSS: '0.66, 0.72, 0.48',
  RIM: '0.10, 0.10, 0.08',
  SHADE: '0.36, 0.44, 0.28',
  DEEP: '0.46, 0.58, 0.32',
  BLADE: '0.68, 0.77, 0.48',
});
const NIGHT = colours({
  PALE: '0.24, 0.27, 0.245',
  MID: '0.175, 0.205, 0.18',
  DARK: '0.075, 0.095, 0.08',
  MOSS: '0.15, 0.21, 0.12',
  RIM: '0.13, 0.14, 0.10',
  SHADE: '0.01, 0.02, 0.01',
  DEEP: '0.035, 0.06, 0.035',
  BLADE: '0.16, 0.22, 0.12',
});

const part = { width: 400, height: 150, detail: 2.5 };
export const pictures = {
  'flat-stone-light': shadedPicture(part, 86, NOISE + DAY + STONE),
  'flat-stone-dark': shadedPicture(part, 86, NOISE + NIGHT + STONE),
};
