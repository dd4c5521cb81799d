import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { drawStill } from '@/kit/canvas/still';
import { SMOKE } from '../scenes/smoke';
import { CLOUD, KINDS } from './pictures';
import { type CloudSpec, cloudX, goneOf, type Sky } from './sky';

/** A cloud that parts: the wind takes its edges first, and the middle with the words last. */
const PARTING = compile(`
uniform shader crisp;
uniform shader soft;
uniform shader wind;
uniform float2 size;
uniform float gone;
uniform float opacity;
uniform float time;

// Beyond its own room a picture has other clouds.
half own(float2 p) {
  return half(step(0.0, p.x) * step(0.0, p.y) * step(p.x, size.x) * step(p.y, size.y));
}

half4 main(float2 p) {
  float2 broad = float2(wind.eval(0.9 * p + float2(3.0, 1.0) * time).rg) * 2.0 - 1.0;
  float2 fine = float2(wind.eval(2.7 * p + float2(5.0, -2.0) * time).rg) * 2.0 - 1.0;
  float2 push = gone * (34.0 * broad + 12.0 * fine + float2(0.0, 26.0));
  float middle = 1.0 - length((p / size - float2(0.5, 0.56)) * float2(2.6, 3.0));
  float bound = 2.0 * gone - 0.5;
  float left = smoothstep(bound, bound + 0.5, 0.35 + 0.5 * broad.x + 0.3 * fine.y + 0.6 * middle);
  left = mix(1.0, left, min(1.0, 12.0 * gone)); // no jump when it begins
  half4 body = crisp.eval(p + push) * half(left) * own(p + push);
  float thin = smoothstep(0.0, 0.3, gone) * smoothstep(1.3 * gone - 0.9, 1.3 * gone - 0.1, 0.3 + 0.35 * broad.y + 0.7 * middle);
  half4 haze = soft.eval(p + 1.5 * push) * half(0.85 * thin) * own(p + 1.5 * push);
  return (body + haze * (1.0 - body.a)) * half(opacity);
}`);

/** All clouds side by side, as they are and as they are when they have almost gone. */
export type CloudArt = { crisp: SkImage; soft: SkImage };

export function freeClouds({ crisp, soft }: CloudArt) {
  'worklet';
  crisp.dispose();
  soft.dispose();
}

/** Where a cloud stands in a picture of them all, in its pixels. */
function sourceOf(image: SkImage, seed: number) {
  'worklet';
  const kind = seed % KINDS;
  const [width, height] = [image.width() / CLOUD.columns, image.height() / CLOUD.rows];
  return { x: (kind % CLOUD.columns) * width, y: Math.floor(kind / CLOUD.columns) * height, width, height };
}

const VAPOUR = newPaint();
const PARTED = newPaint();
const WORDS = newPaint();
const PLACE = Skia.Matrix();

function drawVapour(canvas: SkCanvas, image: SkImage, { seed, w }: CloudSpec, size: number, opacity: number, paint: SkPaint) {
  'worklet';
  if (opacity < 0.004) return;
  const wide = w * size;
  const place = { x: -CLOUD.side * wide, y: -CLOUD.up * wide, width: 2 * CLOUD.side * wide, height: (CLOUD.up + CLOUD.down) * wide };
  paint.setAlphaf(Math.min(1, opacity));
  canvas.drawImageRectOptions(image, sourceOf(image, seed), place, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** A cloud's picture in points, with its own room from (0, 0) on. */
function shaderOf(image: SkImage, { seed, w }: CloudSpec) {
  'worklet';
  const { x, y, width } = sourceOf(image, seed);
  const scale = (2 * CLOUD.side * w) / width;
  PLACE.identity();
  PLACE.scale(scale, scale);
  PLACE.translate(-x, -y);
  return image.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.None, PLACE);
}

function drawParting(canvas: SkCanvas, cloud: CloudSpec, gone: number, opacity: number, seconds: number, art: CloudArt) {
  'worklet';
  const [width, height] = [2 * CLOUD.side * cloud.w, (CLOUD.up + CLOUD.down) * cloud.w];
  const [crisp, soft] = [shaderOf(art.crisp, cloud), shaderOf(art.soft, cloud)];
  const shader = PARTING.makeShaderWithChildren([width, height, gone, opacity, seconds], [crisp, soft, SMOKE]);
  PARTED.setShader(shader);
  canvas.save();
  canvas.translate(-CLOUD.side * cloud.w, -CLOUD.up * cloud.w);
  canvas.drawRect({ x: 0, y: 0, width, height }, PARTED);
  canvas.restore();
  for (const each of [shader, crisp, soft]) each.dispose();
}

/** `hope` from 0 to 1 shows that a cloud can take a thought. */
export function drawCloud(canvas: SkCanvas, cloud: CloudSpec, { seconds, time }: Sky, hope: number, art: CloudArt) {
  'worklet';
  const { seed, w, y, words, placedAt } = cloud;
  const gone = goneOf(cloud, seconds);
  const size = (1 + 0.4 * gone) * (1 + 0.012 * Math.sin(seconds / 2.4 + seed));
  canvas.save();
  canvas.translate(cloudX(cloud, time), y - 18 * gone);
  canvas.scale(size, size);
  if (placedAt === undefined) drawVapour(canvas, art.soft, cloud, 1.2, 2.2 * hope * (0.25 + 0.15 * Math.sin(seconds / 0.3)), VAPOUR);
  if (gone > 0) drawParting(canvas, cloud, gone, 1 - gone ** 3, seconds, art);
  else drawVapour(canvas, art.crisp, cloud, 1, 1, VAPOUR);
  if (words && placedAt !== undefined) {
    const shown = Math.min(1, (seconds - placedAt) / 0.7) * Math.max(0, 1 - (1.8 * gone) ** 2);
    canvas.translate(0, -0.05 * w - 0.16 * words.place.height); // a cloud is thin at its foot: a longer thought reaches up
    WORDS.setAlphaf(shown);
    if (shown > 0) drawStill(canvas, words, WORDS);
  }
  canvas.restore();
}
