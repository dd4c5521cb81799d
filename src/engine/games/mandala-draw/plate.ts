import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { across, fill, line, newPaint, oval, type Stop } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import type { Colour } from '@/kit/numbers/colour';
import { CLAY_OF } from './clay';

/** The bare clay of the disc: at night it is dim enough for tired eyes, and light enough for the deepest clay. */
const BARE = { light: '#F4E3EB', dark: '#8A7193' };

/** The disc, from what its clay is coloured like and how it leans. It turns, and the light stays where it is. Where it is bare, the wheel has left its rings. */
const PLATE = compile(`
uniform shader colours;
uniform shader leans;
uniform float3 lamp;
uniform float2 turn;
uniform float pixel;
${CLAY_OF}
half4 main(float2 at) {
  float far = length(at);
  float cover = clamp((1.0 - far) / pixel + 0.5, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float2 on = float2(at.x * turn.x + at.y * turn.y, at.y * turn.x - at.x * turn.y);
  half3 lean = leans.eval(on).rgb;
  float2 n = float2(lean.rg) * 2.0 - 1.0;
  n = float2(n.x * turn.x - n.y * turn.y, n.x * turn.y + n.y * turn.x);
  n += at / max(far, 0.01) * float(lean.b) * 0.075 * sin(far * 260.0) * smoothstep(0.06, 0.12, far) * smoothstep(0.97, 0.93, far);
  float rim = smoothstep(0.965, 1.0, far);
  n += at / max(far, 0.01) * rim * rim * 0.8;
  return half4(clay(n * min(1.0, 0.99 / max(0.01, length(n))), colours.eval(on).rgb, half3(lamp)), 1.0) * half(cover);
}`);

const PAINT = newPaint();
const ROUND = oval(0, 0, 1.01);

/** The picture of a disc holds its colours on the left, and on the right how it leans. */
export function drawDisc(canvas: SkCanvas, picture: SkImage, lamp: Colour, turn: number, pixel: number) {
  'worklet';
  const reach = picture.height() / 2;
  const half = (x: number) => {
    'worklet';
    const place = Skia.Matrix()
      .scale(1 / reach, 1 / reach)
      .translate(-x, -reach);
    const shader = picture.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
    place.dispose();
    return shader;
  };
  const [colours, leans] = [half(reach), half(3 * reach)];
  const light = [...lamp.map((channel) => channel / 255), Math.cos(turn), Math.sin(turn), pixel];
  const shader = PLATE.makeShaderWithChildren(light, [colours, leans]);
  PAINT.setShader(shader);
  canvas.drawRect(ROUND, PAINT);
  for (const used of [colours, leans, shader]) used.dispose(); // the paint keeps what it needs
}

/** Both halves of the picture of a bare disc. */
export function clearDisc(canvas: SkCanvas, size: number, dark: boolean) {
  canvas.drawRect(Skia.XYWHRect(0, 0, size, size), fill(BARE[dark ? 'dark' : 'light']));
  canvas.drawRect(Skia.XYWHRect(size, 0, size, size), fill('#8080FF'));
}

/** A bare disc as it lies, where no shader is at hand: without a graphics card that is far quicker. */
export function drawBare(canvas: SkCanvas) {
  const rim: Stop[] = [
    [0, '#FFF4F8'],
    [0.4, '#FBE6EE'],
    [0.75, '#EFD3DF'],
    [1, '#C9A6B8'],
  ];
  canvas.drawCircle(0, 0, 1, across([-0.7, -0.75], [0.7, 0.75], rim));
  canvas.drawCircle(0, 0, 0.975, fill('#FAE3EC', 1, 0.006));
  const ring = line('#D9A9C0', 0.007, 0.2);
  for (let far = 0.09; far < 0.95; far += 0.0242) canvas.drawCircle(0, 0, far, ring);
}
