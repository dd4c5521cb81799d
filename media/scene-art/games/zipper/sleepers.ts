import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { EYES, SLEEPER, SLEEPERS, sleeperAt } from '@/engine/games/zipper/sheet';
import { fill, line } from '@/kit/canvas/brush';
import { clamp, fract, hash01, smoothstep } from '@/kit/numbers/random';
import { type Body, imageOfSolid, type Matter, render, type Solid } from '../../shared/solids/bodies';
import { ball, WHO } from './who';

/** A quilt in two colours, which is tucked in to both sides and at the foot. */
const QUILT: Matter[] = [
  { colour: [0.55, 0.66, 0.9], gloss: 0.1 },
  { colour: [0.86, 0.83, 0.89], gloss: 0.05 },
];
const quilt: Body = (x, y, z, tell) => {
  const puff = 0.13 * Math.sqrt(Math.abs(Math.cos(4.5 * x) * Math.cos(4.5 * (y + 0.1))));
  const edge = -0.6 + 0.07 * x * x + 0.02 * Math.sin(7 * x);
  const cover = Math.max(ball(x, y, z, [0, -2.3, 0], 2.1, 2.1, 1.05) - puff, 0.9 * (y - edge));
  // its upper end is turned over
  const fold = Math.max(ball(x, y, z, [0, -2.3, 0], 2.1, 2.1, 1.05) - 0.1, Math.abs(y - edge + 0.1) - 0.13) - 0.03;
  tell.matter = fold < cover || (Math.floor((4.5 * x) / Math.PI + 0.5) + Math.floor((4.5 * (y + 0.1)) / Math.PI + 0.5)) % 2 ? 1 : 0;
  return 0.7 * Math.min(cover, fold);
};

/** Hairs that lie as the body is round, each in the light of its place. */
function comb(canvas: SkCanvas, { colours, normals, matters, columns, rows }: Solid, hairy: readonly number[]) {
  for (let n = 0; n < 6000; n++) {
    const [x, y] = [hash01(n) * columns, hash01(n + 0.37) * rows];
    const at = Math.floor(y) * columns + Math.floor(x);
    if (!hairy.includes(matters[at] - 1) || colours[4 * at + 3] < 0.6) continue;
    const [nx, ny] = [normals[3 * at], -normals[3 * at + 1]];
    const turn = Math.atan2(ny + 0.35, nx) + 0.6 * (hash01(n + 0.7) - 0.5);
    const long = 4 + 4 * hash01(n + 0.9);
    const light = 0.82 + 0.42 * fract(7.3 * hash01(n + 0.2));
    const ink = [0, 1, 2].map((c) => clamp(255 * colours[4 * at + c] * light, 0, 255)) as [number, number, number];
    canvas.drawLine(x, y, x + long * Math.cos(turn), y + long * Math.sin(turn), line(ink, 0.8 + 0.4 * hash01(n + 0.1), 0.6));
  }
}

/** Points a unit, and the height that stands in the middle of a picture. */
const UNIT = 50;
const MIDDLE = { who: 0.35, quilt: -1.3 };

/** Coloured things throw their own colour back into their shades. */
function paintSolid(canvas: SkCanvas, body: Body, kinds: readonly Matter[], y: number, hairy?: readonly number[]) {
  const { width, height, detail } = SLEEPER;
  const view = { width: width / UNIT, height: height / UNIT, detail: detail * UNIT, y, eye: 14, deep: 3 };
  const solid = render({ ...view, sun: [1.3, 1.2, 1.05], sky: [0.95, 0.92, 1] }, body, kinds);
  const { colours, matters } = solid;
  for (let at = 0; at < matters.length; at++) {
    const matter = kinds[matters[at] - 1];
    for (let c = 0; matter && c < 3; c++) {
      const lacks = 0.8 * matter.colour[c] - colours[4 * at + c];
      colours[4 * at + c] += 0.45 * smoothstep(0, 0.4, lacks) * lacks;
    }
  }
  canvas.drawImage(imageOfSolid(solid), 0, 0);
  if (hairy) comb(canvas, solid, hairy);
}

/** Cheeks, and a mouth that is fast asleep, at a height of the body. */
function paintFace(canvas: SkCanvas, y: number, apart: number) {
  const { width, height, detail } = SLEEPER;
  canvas.save();
  canvas.scale(detail, detail);
  canvas.translate(width / 2, height / 2 - (y - MIDDLE.who) * UNIT);
  for (const side of [-1, 1]) canvas.drawCircle((side * apart) / 2 + 8 * side, -3, 5.5, fill('#E8536E', 0.36, 2.6));
  canvas.drawArc(Skia.XYWHRect(-5, -5, 10, 7), 25, 130, false, line('#5A2B33', 2));
  canvas.restore();
}

export function drawSleepers(canvas: SkCanvas) {
  const { width, height, detail } = SLEEPER;
  const cell = (n: number, paint: () => void) => {
    const { x, y } = sleeperAt(n);
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(x, y, width * detail, height * detail), 1, false);
    canvas.translate(x, y);
    paint();
    canvas.restore();
  };
  SLEEPERS.forEach((name, n) =>
    cell(n, () => {
      const { body, kinds, hairy, face } = WHO[name];
      paintSolid(canvas, body, kinds, MIDDLE.who, hairy);
      if (face !== undefined) paintFace(canvas, face, EYES[name].apart);
    }),
  );
  cell(SLEEPERS.length, () => paintSolid(canvas, quilt, QUILT, MIDDLE.quilt));
}
