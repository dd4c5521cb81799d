import { BlurStyle, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { channels, shape } from '@/kit/canvas/brush';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { lerp, rng, smoothstep } from '@/kit/numbers/random';
import { noise } from '../../noise';
import { CALICO_BLACK, type Coat, pen, seen } from './coat';
import { type Form, type Light, paintFur } from './fur';

/** The head in its own frame: 0, 0 is between the eyes and the nose. */
const HEAD: Form = {
  bulges: [
    { x: 0, y: -5, rx: 20, ry: 15.5 },
    { x: -11.5, y: 5, rx: 13, ry: 11.5 },
    { x: 11.5, y: 5, rx: 13, ry: 11.5 },
    { x: 0, y: 9.5, rx: 10, ry: 9.5 },
  ],
  depth: 15,
  blend: 0.4,
};

function faceColour({ base, dark, light, stripes, patch, socks }: Coat) {
  const line = (distance: number, wide: number) => smoothstep(wide, wide * 0.35, Math.abs(distance));
  return (x: number, y: number): Colour => {
    const side = Math.abs(x);
    let colour: Colour = mix(base, light, 0.12);
    if (stripes) {
      // The letter M on the forehead, a cap of fine lines, and two lines from the eye over the cheek.
      const up = smoothstep(-5.5, -8, y);
      const cap = Math.max(
        line(side - 2.1 - (y + 8) * 0.03, 1.25),
        line(side - 7.2 + (y + 10) * 0.28, 1.5),
        line(side - 13 + (y + 8) * 0.35, 1.3),
      );
      const cheek = Math.max(
        line(y + 0.6 - (side - 15) * 0.3, 1.2) * smoothstep(14, 17, side),
        line(y - 6.5 - (side - 13) * 0.32, 1.2) * smoothstep(12.5, 16, side),
      );
      colour = mix(colour, dark, Math.max(cap * up, cheek) * 0.82);
      const spectacles = Math.max(
        smoothstep(3.6, 1.6, Math.hypot((side - 8.5) * 0.5, y + 4.4)),
        smoothstep(4, 1.8, Math.hypot((side - 8) * 0.55, y - 5)),
      );
      colour = mix(colour, light, spectacles * 0.75);
    }
    if (patch) {
      colour = mix(colour, patch, smoothstep(1.1, 0.9, Math.hypot(x + 16, y + 13) / 15 + (noise(x * 0.3, y * 0.3) - 0.5) * 0.3));
      colour = mix(colour, CALICO_BLACK, smoothstep(1.1, 0.9, Math.hypot(x - 17, y + 14) / 11 + (noise(x * 0.3, y * 0.3) - 0.5) * 0.3));
    }
    const muzzle = smoothstep(1.15, 0.75, Math.hypot(x / 12.5, (y - 11.5) / 9));
    return mix(colour, socks, muzzle * 0.9);
  };
}

const PINK = channels('#E58C8C');
const EAR_PINK = channels('#F2A6A6');

function paintFace(canvas: SkCanvas, black: boolean, light: Light) {
  const lid = black ? channels('#0C0B0E') : channels('#3A2418');
  const lash = seen(lid, light, 0.3);
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.scale(side, 1);
    // A closed eye is a crescent: thick in the middle, thin at the corners, and it runs on towards the nose.
    canvas.drawPath(
      shape('M3.6 2.5 C5.6 2.9 7.4 3.5 9.6 3.1 C12.2 2.6 14 1.2 15.8 -0.8 C14.7 1.9 12.6 4 9.8 4.4 C7.3 4.7 5.3 3.9 3.6 2.5Z'),
      pen(lash, 0.88),
    );
    canvas.drawPath(shape('M15.8 -0.8 C17 -1.5 18.2 -1.6 19.4 -1.2'), pen(lash, 0.25, 0.8));
    canvas.restore();
  }
  const nose = seen(black ? mix(PINK, lid, 0.45) : PINK, light, 0.62);
  canvas.drawPath(shape('M-3.3 4.9 C-2.2 3.9 2.2 3.9 3.3 4.9 C3.1 6.6 1.3 7.9 0 8.2 C-1.3 7.9 -3.1 6.6 -3.3 4.9Z'), pen(nose, 1));
  canvas.drawPath(shape('M-2.1 4.8 C-1 4.4 1 4.4 2.1 4.8'), pen(seen([255, 226, 220], light), 0.5, 0.7));
  canvas.drawPath(shape('M0 8.2 L0 10.4 M0 10.4 C-1.4 12.6 -4.4 12.7 -6 11.2 M0 10.4 C1.4 12.6 4.4 12.7 6 11.2'), pen(lash, 0.5, 0.62));
  for (const side of [-1, 1]) {
    for (let i = 0; i < 9; i++) canvas.drawCircle(side * (4.2 + (i % 3) * 1.9), 8.2 + Math.floor(i / 3) * 1.25, 0.27, pen(lash, 0.4));
    for (let i = 0; i < 5; i++) {
      const [x, y, reach] = [side * (5 + (i % 2)), 8.3 + i * 0.8, 24 + 4 * Math.sin(i * 2.2 + side)];
      canvas.drawPath(
        shape(`M${x} ${y} Q${x + side * reach * 0.55} ${y - 3.5 + i * 1.3} ${x + side * reach} ${y + 1.5 + i * 2.6}`),
        pen(seen([255, 255, 255], light, 0.75), 0.55, 0.36),
      );
    }
  }
}

/** An ear from ahead: its rim is fur, its bowl is bare and pink, and long hairs grow across it from the inner edge. */
export function paintEar(canvas: SkCanvas, { name, base, dark, light }: Coat, lamp: Light, seed: number, side: number) {
  const black = name === 'black';
  const rand = rng(seed);
  const back = lamp.from[0] * side > 0 ? 0.72 : 0.46;
  canvas.save();
  canvas.scale(side, 1);
  canvas.drawPath(
    shape('M-9.6 7 C-9.4 -2.5 -6 -12 -0.4 -17.2 C0.6 -18.1 2 -17.9 2.7 -16.8 C6.6 -10.6 9.6 -3 10.6 7 Z'),
    pen(seen(mix(base, dark, 0.3), lamp, back), 1),
  );
  const bowl = [
    ['M-7.2 7 C-6.8 -2 -3.6 -10.4 0.9 -14.8 C5 -9.4 7.2 -3 8.2 7 Z', 0.2, 0.7],
    ['M-6 7 C-5.6 -1.4 -2.8 -8.6 1 -12.4 C4.2 -8 6 -2.4 6.8 7 Z', 0.45, 1],
    ['M-4 7 C-3.6 0 -1.6 -5.6 1 -8.8 C3 -5.4 4.2 -0.6 4.8 7 Z', 0.75, 1.3],
  ] as const;
  for (const [outline, deep, soft] of bowl) {
    const skin = pen(seen(mix(mix(EAR_PINK, base, 0.25), [48, 18, 22], deep), lamp, back), black ? 0.35 : 0.8);
    skin.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, soft, true));
    canvas.drawPath(shape(outline), skin);
    skin.setMaskFilter(null);
  }
  // Short fur along both edges, finer towards the tip.
  for (let i = 0; i < 260; i++) {
    const t = rand();
    const outer = i % 2 === 0;
    const bow = Math.sin(t * Math.PI) * 1.7;
    const x = outer ? lerp(-9.2, 0.2, t) - bow : lerp(10, 2.2, t) + bow * 0.8;
    const y = lerp(6, -17, t);
    const inward = rand() * 1.8;
    const tint = mix(mix(base, dark, rand() * 0.55), light, rand() * 0.35);
    canvas.drawLine(
      x + (outer ? inward : -inward),
      y,
      x + (outer ? inward + 0.5 : -inward - 0.1),
      y - 1.5 - rand() * 1.3,
      pen(seen(tint, lamp, back + 0.12), 0.6, 0.42),
    );
  }
  for (let i = 0; i < 34; i++) {
    const t = i / 34;
    const [x, y] = [lerp(-7, -3.4, t) + rand(), lerp(7, -5, t) + rand()];
    const reach = lerp(1, 0.55, t);
    canvas.drawPath(
      shape(
        `M${x} ${y} q${(2 + rand() * 2) * reach} ${(-3 - rand() * 2) * reach} ${(5 + rand() * 4) * reach} ${(-6 - rand() * 4) * reach}`,
      ),
      pen(seen(mix(light, WHITE, 0.25), lamp, back), black ? 0.2 : 0.5, 0.32),
    );
  }
  canvas.restore();
}

export function paintHead(canvas: SkCanvas, lamp: Light, coat: Coat) {
  const fromNose = (x: number, y: number) => Math.hypot(x, y - 5);
  paintFur(canvas, lamp, {
    form: HEAD,
    gap: 0.66,
    length: 4.4,
    width: 0.66,
    lie: (x, y) => Math.atan2(y - 4.5, x * 1.15),
    order: (x, y) => fromNose(x, y) * 3,
    // Short on the nose and the chin, longest on the cheeks.
    grown: (x, y) =>
      lerp(0.32, lerp(0.5, 1.15, smoothstep(-8, 6, y)), smoothstep(4, 22, fromNose(x, y))) *
      lerp(0.45, 1, smoothstep(4, 13, Math.abs(x) + smoothstep(12, 4, y) * 13)),
    colour: faceColour(coat),
    open: (x, y) => {
      const side = Math.abs(x);
      const socket = smoothstep(6.5, 1.5, Math.hypot((side - 9) * 0.62, y - 0.5));
      const besideNose = smoothstep(2.4, 0, Math.abs(side - 5.2 - (y - 5) * 0.2)) * smoothstep(12, 4, y) * smoothstep(-6, 2, y);
      return lerp(0.8, 1, smoothstep(22, 12, y)) * (1 - 0.12 * socket) * (1 - 0.12 * besideNose);
    },
  });
  paintFace(canvas, coat.name === 'black', lamp);
}
