import { BlendMode, type SkCanvas, Skia, type SkPathBuilder, TileMode } from '@shopify/react-native-skia';
import { fill, tint } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { lerp, type Rand, randRange, rng } from '@/kit/numbers/random';
import type { Cover, Ridge } from '@/mini-apps/meditation/landscapes/worlds';
import { downwards, patches } from './brush';

/** Of the width, phones show `shown` from `left` on. */
export type View = { width: number; height: number; left: number; shown: number; sunX: number; sun: Colour; sunlight: number; air: Colour };

export const colourOf = (text: string): Colour => parseColor(text) ?? BLACK;

/** The line of a ridge against the sky, in px: it wanders between its base and its height above it. */
export function crestOf([base, height, frequency, phase]: Ridge, canvasHeight: number) {
  return (x: number) => {
    const at = (frequency * x) / 400;
    const n = 0.55 * Math.sin(at + phase) + 0.3 * Math.sin(2.3 * at + 1.7 * phase) + 0.15 * Math.sin(5.7 * at + 0.37 * phase);
    return (base - height * (n / 2 + 0.5)) * canvasHeight;
  };
}

/** Darker without turning grey, as leaves in the shade are. */
export const deepen = (colour: Colour, t: number): Colour =>
  mix(colour, [colour[0] ** 2 / 255, colour[1] ** 2 / 255, colour[2] ** 2 / 255], t);

type Line = (x: number) => number;

function below(line: Line, { width, height }: View, step = 3) {
  const path = Skia.PathBuilder.Make().moveTo(-4, height + 2);
  for (let x = -4; x <= width + 4; x += step) path.lineTo(x, line(x));
  return path.lineTo(width + 6, height + 2).close();
}

/** A fir: tiers of branches that hang a little, none like the other. */
function addFir(path: SkPathBuilder, rand: Rand, x: number, foot: number, high: number) {
  const tiers = 5 + Math.round(rand() * 3);
  const wide = high * randRange(rand, 0.15, 0.21);
  const lean = randRange(rand, -0.03, 0.03) * high;
  path.moveTo(x + lean, foot - high);
  for (const side of [1, -1]) {
    for (let i = 1; i <= tiers; i++) {
      const tier = side > 0 ? i : tiers + 1 - i;
      const reach = wide * (tier / tiers) ** 0.85 * randRange(rand, 0.78, 1.15);
      const y = foot - high * (1 - tier / tiers) * 0.96;
      const inner = [x + side * reach * 0.5, y - high * 0.035] as const;
      if (side > 0) path.lineTo(x + reach, y).lineTo(...inner);
      else path.lineTo(...inner).lineTo(x - reach, y);
    }
  }
  path.close();
}

/** Rows of firs come down the slope towards us, with mist between them. */
function paintFirs(canvas: SkCanvas, crest: Line, colour: Colour, { tall = 20, dense = 1 }: Cover, view: View, rand: Rand, end: number) {
  const mist = mix(view.air, view.sun, 0.35 * view.sunlight);
  let down = 0;
  for (let row = 0; row < 9 && down < end; row++) {
    const high = tall * (1 + 0.16 * row);
    const line = (x: number) => crest(x) + down + 0.2 * high * Math.sin(x / (3.1 * tall) + 2.4 * row);
    const path = below(line, view, 6);
    for (let x = -10; x < view.width + 10; x += high * randRange(rand, 0.13, 0.36)) {
      const group = 0.5 + 0.5 * Math.sin(x / (2.7 * tall) + 5 * row) * Math.sin(x / (6.3 * tall) + row);
      if (group > dense + 0.2 * rand()) continue;
      addFir(path, rand, x, line(x) + 2, high * (0.45 + 0.4 * group + 0.45 * rand() ** 2));
    }
    let peak = view.height;
    for (let x = 0; x <= view.width; x += 16) peak = Math.min(peak, line(x));
    const near = row / 8;
    const shade = deepen(mix(colour, mist, 0.25 * (1 - near)), 0.2 + 0.25 * near);
    canvas.drawPath(
      path.detach(),
      downwards(peak - high, peak + high * 3, [
        [0, shade],
        [0.3, shade],
        [0.85, mix(shade, mist, 0.62)],
      ]),
    );
    down += high * 1.15 + 4 * row;
  }
}

/** A broad tree or a bush: a heap of leaves, lighter where the light falls. */
function paintCrowns(canvas: SkCanvas, crest: Line, colour: Colour, { tall = 20, dense = 0.5 }: Cover, view: View, rand: Rand) {
  const mist = mix(view.air, view.sun, 0.4 * view.sunlight);
  for (let row = 0; row < 3; row++) {
    const high = tall * (1 + 0.25 * row);
    for (let x = -10; x < view.width + 10; x += high * randRange(rand, 0.35, 1.2)) {
      const group = 0.5 + 0.5 * Math.sin(x / (2.1 * tall) + 4 * row + 1) * Math.sin(x / (5.3 * tall) + 2 * row);
      if (group > dense + 0.12 * rand()) continue;
      const size = high * (0.4 + 0.9 * rand() ** 1.5);
      const foot = crest(x) + row * high * 0.9 + 3;
      const tone = mix(deepen(colour, 0.5 + 0.12 * row), mist, 0.15 * rand());
      const trunk = Skia.PathBuilder.Make()
        .moveTo(x - 0.05 * size, foot + 1)
        .quadTo(x - 0.015 * size, foot - 0.3 * size, x - 0.02 * size, foot - 0.6 * size);
      canvas.drawPath(
        trunk
          .lineTo(x + 0.02 * size, foot - 0.6 * size)
          .quadTo(x + 0.015 * size, foot - 0.3 * size, x + 0.05 * size, foot + 1)
          .detach(),
        fill(mix(tone, BLACK, 0.15)),
      );
      const heaps = [Skia.PathBuilder.Make(), Skia.PathBuilder.Make(), Skia.PathBuilder.Make()];
      const toSun = Math.sign(view.sunX - x);
      for (let leaf = 0; leaf < 64; leaf++) {
        const [angle, out] = [rand() * 6.283, Math.sqrt(rand())];
        const [dx, dy] = [Math.cos(angle) * out * 0.42 * size, Math.sin(angle) * out * 0.3 * size];
        const lit = 0.5 - dy / size + (0.7 * toSun * dx) / size + randRange(rand, -0.18, 0.18);
        heaps[lit > 0.74 ? 2 : lit > 0.5 ? 1 : 0].addCircle(x + dx, foot - 0.5 * size + dy, size * randRange(rand, 0.04, 0.1));
      }
      for (const [i, heap] of heaps.entries()) canvas.drawPath(heap.detach(), fill(mix(tone, mist, 0.16 * i)));
    }
  }
}

/** Mountains: a jagged line, and from each peak spurs that part light from shadow. */
function paintRock(canvas: SkCanvas, ridge: Ridge, crest: Line, colour: Colour, view: View, rand: Rand) {
  const rough = ridge[1] * view.height;
  const points: [number, number][] = [];
  const split = (x1: number, y1: number, x2: number, y2: number, jag: number) => {
    if (x2 - x1 < 2.5) return void points.push([x1, y1]);
    const x = lerp(x1, x2, randRange(rand, 0.4, 0.6));
    const y = lerp(y1, y2, 0.5) + randRange(rand, -1, 0.85) * jag;
    split(x1, y1, x, y, jag * 0.52);
    split(x, y, x2, y2, jag * 0.52);
  };
  const step = 62;
  for (let x = -step, high = false; x < view.width + step; x += step, high = !high) {
    const y = (at: number, up: boolean) => crest(at) + (up ? -0.14 : 0.2) * rough;
    split(x, y(x, high), x + step, y(x + step, !high), rough * 0.13);
  }
  const outline = Skia.PathBuilder.Make().moveTo(-70, view.height);
  for (const [x, y] of points) outline.lineTo(x, y);
  const shape = outline
    .lineTo(view.width + 70, view.height)
    .close()
    .detach();
  const peak = Math.min(...points.map(([, y]) => y));
  const mist = mix(view.air, view.sun, 0.5 * view.sunlight);
  const foot = ridge[0] * view.height;
  canvas.drawPath(
    shape,
    downwards(peak, foot, [
      [0, mix(colour, WHITE, 0.05)],
      [0.5, colour],
      [1, mix(colour, mist, 0.5)],
    ]),
  );
  if (rough < 50) return; // too far away to see its folds
  canvas.save();
  canvas.clipPath(shape, 1, true);
  const [lit, dim] = [Skia.PathBuilder.Make(), Skia.PathBuilder.Make()];
  const reach = 9;
  points.forEach(([x, y], i) => {
    const around = points.slice(Math.max(0, i - reach), i + reach + 1);
    if (around.some(([, other]) => other < y)) return;
    // From the peak a spur zigzags down; from there to the next valley the side away from the sun lies in shadow.
    const away = x < view.sunX ? -1 : 1;
    for (const [path, side, long] of [
      [dim, away, 1],
      [lit, -away, 0.8],
    ] as const) {
      path.moveTo(x, y);
      for (let k = i; points[k] && points[k][1] >= (points[k - side]?.[1] ?? y) - 5; k += side) path.lineTo(points[k][0], points[k][1]);
      const [endX, endY] = [x + side * (foot - y) * 0.95, foot];
      path.lineTo(endX, endY);
      const steps = 9;
      for (let k = steps; k >= 1; k--) {
        const at = k / steps;
        path.lineTo(
          x + side * (foot - y) * (0.1 * at + (k % 2 ? 0.17 : -0.02) * at ** 0.7 * randRange(rand, 0.6, 1.2)),
          y + (foot - y) * at * long,
        );
      }
      path.close();
    }
  });
  const fade = (tone: Colour, strength: number) =>
    downwards(peak, foot, [
      [0, tone, strength],
      [0.55, tone, strength * 0.5],
      [1, tone, 0],
    ]);
  canvas.drawPath(dim.detach(), fade(deepen(colour, 0.8), 0.5));
  canvas.drawPath(lit.detach(), fade(mix(mist, view.sun, 0.5), 0.2));
  canvas.restore();
}

/** Sand: each dune has one long soft edge between light and shade, and the marks of the wind. */
function paintSand(canvas: SkCanvas, [, height, frequency, phase]: Ridge, crest: Line, colour: Colour, view: View, rand: Rand) {
  const shape = below(crest, view).detach();
  canvas.save();
  canvas.clipPath(shape, 1, true);
  if (height > 0) {
    for (let x = -80 - 60 * rand(); x < view.width + 120; x += randRange(rand, 130, 230)) {
      const [y, long, wide] = [crest(x), randRange(rand, 90, 150), randRange(rand, 100, 170)];
      const edge = Skia.PathBuilder.Make().moveTo(x, y - 12);
      edge.lineTo(x, y).cubicTo(x + 0.62 * wide, y + 0.1 * long, x - 0.05 * wide, y + 0.42 * long, x + 0.85 * wide, y + long);
      edge
        .lineTo(x + 1.9 * wide, y + long)
        .lineTo(x + 1.9 * wide, y - 40)
        .close();
      // Sharp where the dune breaks, and gone where the next one begins.
      const shade = fill(BLACK);
      const dark = deepen(colour, 0.7);
      shade.setShader(
        Skia.Shader.MakeLinearGradient(
          { x, y },
          { x: x + 1.5 * wide, y: y - 0.35 * long },
          [tint(dark, 0.55), tint(dark, 0.22), tint(dark, 0)],
          [0, 0.45, 1],
          TileMode.Clamp,
        ),
      );
      canvas.save();
      canvas.clipPath(edge.detach(), 1, true);
      canvas.saveLayer();
      canvas.drawRect(Skia.XYWHRect(-200, y - 40, view.width + 400, long + 40), shade);
      const melt = downwards(y + 0.3 * long, y + long, [
        [0, BLACK, 0],
        [1, BLACK, 1],
      ]);
      melt.setBlendMode(BlendMode.DstOut);
      canvas.drawRect(Skia.XYWHRect(-200, y - 40, view.width + 400, long + 41), melt);
      canvas.restore();
      canvas.restore();
    }
  }
  const marks = Skia.PathBuilder.Make();
  for (let down = 5, row = 0; down < 190; down += 3 + down * 0.07, row++) {
    for (let x = -20 - 40 * rand(); x < view.width; x += randRange(rand, 50, 120)) {
      const long = randRange(rand, 24, 90);
      const y = (at: number) =>
        crest(at) + down + 2.2 * Math.sin(at / 37 + frequency * row * 0.3 + phase) + 0.04 * down * Math.sin(at / 90 + phase);
      marks.moveTo(x, y(x)).quadTo(x + long / 2, y(x + long / 2) - 0.9 - 0.006 * down, x + long, y(x + long));
      marks.quadTo(x + long / 2, y(x + long / 2) + 0.5 + 0.004 * down, x, y(x));
    }
  }
  canvas.drawPath(marks.detach(), fill(mix(colour, mix(view.air, view.sun, 0.5), 0.6), 0.22));
  canvas.restore();
}

export function paintRidge(canvas: SkCanvas, ridge: Ridge, cover: Cover | undefined, view: View) {
  const rand = rng(Math.round(ridge[3] * 1000) + 3);
  const crest = crestOf(ridge, view.height);
  const colour = colourOf(ridge[4]);
  if (cover?.ground === 'rock') paintRock(canvas, ridge, crest, colour, view, rand);
  else {
    paintLand(canvas, crest, colour, cover, view, rand);
    if (cover?.ground === 'sand') paintSand(canvas, ridge, crest, colour, view, rand);
  }
}

/** A hill below any line, with all that grows on it. */
export function paintLand(canvas: SkCanvas, crest: Line, colour: Colour, cover: Cover = { ground: 'grass' }, view: View, rand: Rand) {
  let top = view.height;
  for (let x = 0; x <= view.width; x += 16) top = Math.min(top, crest(x));
  const mist = mix(view.air, view.sun, 0.4 * view.sunlight);
  const shape = below(crest, view).detach();
  canvas.drawPath(
    shape,
    downwards(top, top + 0.15 * view.height, [
      [0, mix(colour, WHITE, 0.05)],
      [0.3, colour],
      [1, mix(colour, mist, 0.2)],
    ]),
  );
  if (cover.ground === 'grass') {
    // Soft folds of the meadow, and the tufts in it, catch the light.
    const seed = Math.floor(rand() * 1000);
    const all = Skia.XYWHRect(0, top, view.width, view.height - top);
    canvas.save();
    canvas.clipPath(shape, 1, true);
    canvas.drawRect(all, patches(deepen(colour, 0.55), 170, 34, seed, 0.5, 3, 0.28));
    canvas.drawRect(all, patches(mix(colour, mist, 0.6), 210, 26, seed + 1, 0.45, 3, 0.45));
    canvas.drawRect(all, patches(deepen(colour, 0.7), 9, 3, seed + 2, 0.4, 4, 0.17));
    canvas.restore();
  }
  if (cover.trees === 'firs') paintFirs(canvas, crest, colour, cover, view, rand, 0.2 * view.height);
  if (cover.trees === 'crowns') paintCrowns(canvas, crest, colour, cover, view, rand);
}
