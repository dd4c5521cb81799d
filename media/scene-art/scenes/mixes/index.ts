import { NOISE, shadedPicture } from '../../shadedPicture';
import { SCENES } from './scenes';

const [WIDTH, HEIGHT] = [150, 100];

const TOOLS = `
const float W = ${WIDTH}.0;
const float H = ${HEIGHT}.0;

${NOISE}

// A disc of light that a lens has not brought into focus.
float disc(float2 p, float2 at, float r, float soft) {
  float d = length(p - at);
  return (1.0 - smoothstep(r - soft, r + 0.4 * soft, d)) * (0.72 + 0.28 * smoothstep(0.3 * r, r, d));
}

float3 ramp(float3 a, float3 b, float3 c, float t) {
  return t < 0.5 ? mix(a, b, clamp(2.0 * t, 0.0, 1.0)) : mix(b, c, clamp(2.0 * t - 1.0, 0.0, 1.0));
}
`;

/** Four looks at each pixel, so that no edge is rough. The foot is darker: light words stand there. */
const LOOK = `
half4 main(float2 p) {
  float3 c = float3(0.0);
  for (int i = 0; i < 2; i++) for (int j = 0; j < 2; j++) c += 0.25 * clamp(scene(p + (float2(float(i), float(j)) - 0.5) * 0.17), 0.0, 1.0);
  c *= 1.0 - 0.66 * smoothstep(0.34, 0.66, p.y / H);
  c *= 1.0 - 0.22 * smoothstep(0.5, 1.0, length((p - float2(0.56 * W, 0.3 * H)) / float2(W, 1.3 * H)));
  return half4(half3(c + (hash(p * 3.0) - 0.5) / 160.0), 1.0);
}`;

export const pictures = Object.fromEntries(
  Object.entries(SCENES).map(([name, scene]) => [
    `mix-${name}`,
    shadedPicture({ width: WIDTH, height: HEIGHT, detail: 3 }, 84, TOOLS + scene + LOOK),
  ]),
);
