import { Fill, Shader, Skia } from '@shopify/react-native-skia';
import { Backdrop as Behind } from '@/kit/canvas/Backdrop';
import { HASH } from '@/kit/canvas/shader';
import { BLACK, parseColor } from '@/kit/numbers/colour';
import type { PageTheme } from './pages';

/** Paper by lamplight. Its first tenth fades in, so that no seam shows below the header. */
const PAPER = Skia.RuntimeEffect.Make(`
uniform float2 size;
uniform float3 top;
uniform float3 bottom;
uniform float3 glow;
uniform float glowK;
uniform float fibre;
uniform float grain;
uniform float vignette;
${HASH}

float noise(float2 p) {
  float2 i = floor(p);
  float2 f = p - i;
  float2 w = f * f * (3.0 - 2.0 * f);
  float above = mix(hash(i), hash(i + float2(1, 0)), w.x);
  float below = mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), w.x);
  return mix(above, below, w.y);
}

half4 main(float2 p) {
  float2 uv = p / size;
  float edge = smoothstep(0.0, 0.1, uv.y);
  float3 c = mix(top, bottom, smoothstep(0.04, 1.0, uv.y));

  float2 lamp = (p - float2(0.12, 0.28) * size) / (0.62 * max(size.x, size.y));
  c += glow * glowK * exp(-2.0 * dot(lamp, lamp)) * edge;

  float fibres = 0.55 * noise(p * float2(0.018, 0.16)) + 0.45 * noise(p * 0.045);
  c *= 1.0 + (fibres - 0.5) * fibre * edge;

  float2 q = (uv - float2(0.5, 0.45)) * float2(1.3, 0.9);
  c *= 1.0 - vignette * dot(q, q) * edge;

  c += (hash(2.71 * p) - 0.5) * grain;
  return half4(half3(c), 1);
}`);

const channels = (colour: string) => (parseColor(colour) ?? BLACK).map((channel) => channel / 255);

type BackdropProps = { width: number; height: number; page: PageTheme };

/** The page under everything. If a phone cannot draw it, the gradient of the frame shows. */
export function Backdrop({ width, height, page }: BackdropProps) {
  if (!PAPER || width <= 0 || height <= 0) return null;
  const uniforms = {
    size: [width, height],
    top: channels(page.top),
    bottom: channels(page.bottom),
    glow: channels(page.glow),
    glowK: page.glowK,
    fibre: page.fibre,
    grain: page.light ? 0.035 : 0.025,
    vignette: page.light ? 0.35 : 0.55,
  };
  return (
    <Behind>
      <Fill>
        <Shader source={PAPER} uniforms={uniforms} />
      </Fill>
    </Behind>
  );
}
