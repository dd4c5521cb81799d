import type { SkCanvas } from '@shopify/react-native-skia';
import { shape } from '@/kit/canvas/brush';
import { CAT, CAT_PARTS } from '@/kit/canvas/cat';
import { BLACK, type Colour, mix } from '@/kit/numbers/colour';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { CatName } from '@/mini-apps/sleep/cozy-window/data';
import { noise } from '../../noise';
import { paintEar, paintHead } from './catHead';
import { CALICO_BLACK, type Coat, coatOf, LAMP_LIGHT, NIGHT_LIGHT, pen, seen } from './coat';
import { type Form, type Light, paintFur } from './fur';
import { inBothLights, onSheet } from './sheet';

const BODY: Form = {
  bulges: [
    { x: -32, y: -21, rx: 27, ry: 28 },
    { x: -4, y: -25, rx: 40, ry: 32 },
    { x: 24, y: -27, rx: 35, ry: 34 },
    { x: 8, y: -9, rx: 54, ry: 13 },
  ],
  depth: 26,
  blend: 0.35,
};

const THIGH: Form = {
  bulges: [
    { x: 36, y: -20, rx: 24, ry: 21, turn: -0.25 },
    { x: 24, y: -12, rx: 16, ry: 11, turn: 0.35 },
  ],
  depth: 15,
  blend: 0.4,
};

const HIND_PAW: Form = {
  bulges: [
    { x: 17, y: -4, rx: 15, ry: 5.6, turn: -0.05 },
    { x: 5.5, y: -3.4, rx: 6, ry: 5 },
  ],
  depth: 6,
  blend: 0.3,
};

/** The lie of the fur on the back: from the neck over the spine to the tail, and down the flank. */
const backward = (x: number, y: number) => Math.atan2(x - 4 + 0.45 * (y + 58), -(y - 12));

function bodyColour({ base, dark, light, stripes, patch }: Coat) {
  return (x: number, y: number): Colour => {
    const up = smoothstep(-6, -58, y);
    let colour = mix(mix(light, base, 0.45), base, smoothstep(0, 0.35, up));
    colour = mix(colour, light, 0.4 * smoothstep(0.45, 0.8, noise(x * 0.05 + 4, y * 0.12)) * smoothstep(0.3, 0.8, up)); // where the back shines
    if (stripes) {
      const round = Math.atan2(x - 6, 26 - y) * 14 + (noise(x * 0.07, y * 0.07) - 0.5) * 3.4;
      const wave = Math.sin(round * 1.75);
      const broken = noise(x * 0.12 + 9, y * 0.06 + 3);
      const band = smoothstep(0.05, 0.6, wave) * smoothstep(0.08, 0.36, broken) * smoothstep(0.05, 0.4, up);
      colour = mix(colour, mix(dark, BLACK, 0.12), clamp(band * 0.9 + smoothstep(0.9, 1, up) * 0.4, 0, 0.95));
      colour = mix(colour, light, smoothstep(0.1, 0.9, -wave) * 0.3);
    }
    if (patch) {
      const near = (px: number, py: number, r: number) =>
        smoothstep(1.12, 0.92, Math.hypot(x - px, y - py) / r + (noise(x * 0.2, y * 0.2) - 0.5) * 0.45);
      colour = mix(colour, patch, near(26, -44, 24));
      colour = mix(colour, CALICO_BLACK, Math.max(near(-8, -54, 15), near(48, -14, 13)));
    }
    return colour;
  };
}

const TAIL_LINE = [57, -14, 58, 5, 22, 4.4, -8, 4.2, -26, 0.4];

/** The tail's middle line, from 0 at its root to 1 at its tip. */
function onTail(t: number) {
  const [x0, y0, x1, y1, x2, y2, x3, y3, x4, y4] = TAIL_LINE;
  const quad = (a: number, b: number, c: number, u: number) => (1 - u) * (1 - u) * a + 2 * (1 - u) * u * b + u * u * c;
  return t < 0.55
    ? [quad(x0, x1, x2, t / 0.55), quad(y0, y1, y2, t / 0.55)]
    : [quad(x2, x3, x4, (t - 0.55) / 0.45), quad(y2, y3, y4, (t - 0.55) / 0.45)];
}

/** Where along the tail a place is, and which way the tail goes there. */
function alongTail(x: number, y: number) {
  let [at, nearest] = [0, 1e9];
  for (let t = 0; t <= 1; t += 0.04) {
    const [px, py] = onTail(t);
    const far = Math.hypot(px - x, py - y);
    if (far < nearest) [at, nearest] = [t, far];
  }
  const [fromX, fromY] = onTail(Math.max(0, at - 0.04));
  const [toX, toY] = onTail(Math.min(1, at + 0.04));
  return { at, way: Math.atan2(toY - fromY, toX - fromX) };
}

const TAIL: Form = {
  bulges: Array.from({ length: 22 }, (_, i) => {
    const [x, y] = onTail(i / 21);
    const thick = 6.6 - 1.4 * smoothstep(0.86, 1, i / 21);
    return { x, y, rx: thick + 0.6, ry: thick };
  }),
  depth: 6,
  blend: 0.2,
};

/** A paw from the side: the leg, the round of the foot, and three toes. */
const paw = (x: number, y: number): Form => ({
  bulges: [
    { x: x + 13, y: y - 1, rx: 12, ry: 4.8 },
    { x: x + 6, y, rx: 7, ry: 5.4 },
    { x: x + 2.4, y: y - 2.2, rx: 3.2, ry: 2.6 },
    { x: x + 1.2, y: y + 0.7, rx: 3.4, ry: 2.6 },
    { x: x + 3, y: y + 3.2, rx: 3.4, ry: 2.2 },
  ],
  depth: 6.5,
  blend: 0.24,
});

const PAWS = [paw(-57, -4), paw(-43, -2.6)];

function paintBody(canvas: SkCanvas, lamp: Light, coat: Coat) {
  const colour = bodyColour(coat);
  const besideHead = (x: number, y: number) => lerp(0.55, 1, smoothstep(-48, -14, x - 0.4 * (y + 24)));
  const besideThigh = (x: number, y: number) => lerp(0.55, 1, smoothstep(0.98, 1.28, Math.hypot((x - 35) / 25, (y + 18) / 23)));
  paintFur(canvas, lamp, {
    form: BODY,
    gap: 1,
    length: 7,
    width: 1,
    colour,
    lie: backward,
    order: (x, y) => Math.atan2(x - 4, 12 - y) * 40,
    open: (x, y) => lerp(0.42, 1, smoothstep(4, -26, y)) * besideHead(x, y) * besideThigh(x, y),
  });
}

function paintThigh(canvas: SkCanvas, lamp: Light, coat: Coat) {
  const colour = bodyColour(coat);
  paintFur(canvas, lamp, {
    form: THIGH,
    gap: 1,
    length: 6,
    width: 1,
    lie: (x, y) => Math.atan2(0.9, 0.5 - (x - 30) * 0.02 - (y + 20) * 0.03),
    order: (_, y) => y,
    colour: (x, y) => colour(x - 3, y - 8),
    open: (_, y) => lerp(0.4, 1, smoothstep(2, -18, y)),
  });
  paintFur(canvas, lamp, {
    form: HIND_PAW,
    gap: 0.8,
    length: 3.4,
    width: 0.8,
    lie: () => Math.PI,
    order: (x) => -x,
    colour: (x) => mix(coat.socks, coat.base, smoothstep(4, 20, x) * 0.8),
    open: (_, y) => lerp(0.5, 0.95, smoothstep(3, -7, y)),
  });
}

function paintTail(canvas: SkCanvas, lamp: Light, { base, dark, light, stripes, patch }: Coat, from: number, to: number) {
  paintFur(canvas, lamp, {
    form: TAIL,
    gap: 0.85,
    length: 6.5,
    width: 0.9,
    only: (x, y) => {
      const { at } = alongTail(x, y);
      return at >= from && at <= to;
    },
    lie: (x, y) => alongTail(x, y).way,
    order: (x, y) => alongTail(x, y).at * 80,
    colour: (x, y) => {
      const ring = stripes ? smoothstep(-0.1, 0.7, Math.sin(x * 0.52 + noise(x * 0.2, y * 0.3) * 1.6)) * 0.75 : 0;
      const tip = stripes || patch ? smoothstep(-14, -24, x) : 0;
      return mix(mix(base, light, 0.12), dark, Math.max(ring, tip * 0.95));
    },
    open: (x, y) => lerp(0.55, 1, smoothstep(13, 0, y)) * lerp(0.7, 1, smoothstep(-30, -8, x)),
  });
}

function paintPaws(canvas: SkCanvas, lamp: Light, { base, dark, socks, patch }: Coat) {
  for (const form of PAWS) {
    const [, foot] = form.bulges;
    const tip = foot.x - 7;
    paintFur(canvas, lamp, {
      form,
      gap: 0.55,
      length: 1.25,
      width: 0.6,
      lie: () => Math.PI,
      order: (x) => -x,
      colour: (x) => mix(socks, base, smoothstep(5, 20, x - tip) * (patch ? 0 : 0.6)),
      open: (x, y) => lerp(0.6, 1, smoothstep(5, -4, y - foot.y)) * lerp(1, 0.7, smoothstep(8, 17, x - tip)),
    });
    // Between the toes it is dark.
    for (const [y, from, reach] of [
      [-0.9, 0.3, 3.6],
      [2, 0.5, 3.6],
    ]) {
      canvas.drawPath(
        shape(`M${tip + from} ${foot.y + y}q${reach * 0.6} -0.7 ${reach} -0.1`),
        pen(seen(mix(dark, BLACK, 0.5), lamp, 0.3), 0.55, 0.55),
      );
    }
  }
}

type PartName = keyof typeof CAT_PARTS;

const PAINT: Record<PartName, (canvas: SkCanvas, lamp: Light, coat: Coat) => void> = {
  body: paintBody,
  thigh: paintThigh,
  head: paintHead,
  leftEar: (canvas, lamp, coat) => paintEar(canvas, coat, lamp, 1, -1),
  rightEar: (canvas, lamp, coat) => paintEar(canvas, coat, lamp, 2, 1),
  tail: (canvas, lamp, coat) => paintTail(canvas, lamp, coat, 0, 0.8),
  tip: (canvas, lamp, coat) => paintTail(canvas, lamp, coat, 0.72, 1),
  paws: paintPaws,
};

/** All parts of a cat, as `CAT_PARTS` has them. */
export const paintCat = (name: CatName) =>
  inBothLights(CAT, (canvas, lampOn) => {
    const coat = coatOf(name);
    for (const part of Object.keys(CAT_PARTS) as PartName[]) {
      onSheet(canvas, CAT_PARTS[part], () => PAINT[part](canvas, lampOn ? LAMP_LIGHT : NIGHT_LIGHT, coat));
    }
  });
