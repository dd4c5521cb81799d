import type { SkCanvas } from '@shopify/react-native-skia';
import { FRAME, HEAD } from '@/engine/games/paper-shredder/looks';
import { line, onto } from '@/kit/canvas/brush';
import { block } from '../../shared/block';
import { type Body, imageOfSolid, type Matter, render } from '../../shared/solids/bodies';
import { mouse } from './mouse';
import { strips } from './strips';

const MATTERS: readonly Matter[] = [
  { colour: [0.8, 0.47, 0.18], gloss: 0.9 },
  { colour: [0.1, 0.1, 0.2], gloss: 0.2 },
  { colour: [0.62, 0.95, 0.6], gloss: 0.9 },
];

const PITCH = 0.3;
/** The slot is in the top of the head, whose middle is at 0, 0, 0. */
const SLOT = 0.46 * Math.cos(PITCH);

const head: Body = (x, y, z, tell) => {
  const shell = block(x, y, z, 1.58, 0.46, 0.62, 0.27);
  const slot = block(x, y - 0.5, z, 1.22, 0.2, 0.055, 0.03);
  const lamp = Math.hypot(x - 1.22, y - 0.06, z - 0.6) - 0.085;
  const near = Math.max(shell, -slot);
  tell.matter = lamp < near ? 2 : -slot > shell - 0.01 ? 1 : 0;
  return Math.min(near, lamp);
};

const frame =
  (front: boolean): Body =>
  (x, y, z, tell) => {
    tell.matter = 0;
    const side = front ? 1 : -1;
    const posts = block(Math.abs(x) - 1.24, y + 1.35, z - side * 0.42, 0.13, 1.2, 0.13, 0.05);
    const bar = block(x, y + 2.44, z - side * 0.42, 1.38, 0.13, 0.14, 0.05);
    if (front) return Math.min(posts, bar);
    const floor = block(x, y + 2.53, z, 1.3, 0.04, 0.5, 0.02);
    const sides = block(Math.abs(x) - 1.24, y + 2.44, z, 0.13, 0.13, 0.5, 0.05);
    return Math.min(posts, bar, floor, sides);
  };

const picture = ({ x, y, width, height, detail }: typeof HEAD, body: Body, shine?: (canvas: SkCanvas) => void) => ({
  width: width * detail,
  height: height * detail,
  quality: 88,
  draw(canvas: SkCanvas) {
    const view = { width: width / 100, height: height / 100, detail: 100 * detail, samples: 2, eye: 30, pitch: PITCH };
    canvas.drawImage(imageOfSolid(render({ ...view, x: (width / 2 - x) / 100, y: SLOT + (y - height / 2) / 100 }, body, MATTERS)), 0, 0);
    canvas.scale(detail, detail);
    canvas.translate(x, y);
    shine?.(canvas);
  },
});

/** The window's light on the glaze, where the head bends to its front. */
function gloss(canvas: SkCanvas) {
  canvas.drawLine(-138, 27, 70, 27, onto(line('#FFE9C4', 7, 0.5, 3)));
  canvas.drawLine(-136, 26, -96, 26, onto(line('#FFFFFF', 6, 0.85, 1.4)));
  canvas.drawLine(-86, 26, -76, 26, onto(line('#FFFFFF', 5, 0.6, 1.4)));
  canvas.drawLine(-150, 42, -150, 76, onto(line('#FFDDAA', 6, 0.35, 3)));
  canvas.drawLine(-120, 96, 130, 96, onto(line('#FFC27A', 4, 0.25, 3)));
}

export const pictures = {
  'shredder-mouse': mouse,
  'shredder-strips': strips,
  'shredder-head': picture(HEAD, head, gloss),
  'shredder-back': picture(FRAME, frame(false)),
  'shredder-front': picture(FRAME, frame(true)),
};
