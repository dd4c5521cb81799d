/*
 * Paints one frame of the tray from its present state and changes nothing in it. There is no depth
 * test, so whatever is painted later covers what came before: room, tray, flaps, shadows and
 * lights, then dice from far to near, the cup, and the beetles over all of it. Places on the felt
 * become places on the canvas through `seenAt`, in which a height above the felt is a negative
 * second number. Pictures and paints come ready in `art`; for a die a shader is made anew in each
 * frame.
 */
import { type SkCanvas, Skia, type SkShader } from '@shopify/react-native-skia';
import { compile } from '@/kit/canvas/shader';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, SHARP } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import { turnPose } from '../../shared/solids/turns';
import type { TrayArt } from './art';
import { worth } from './boxes';
import { drawFlaps } from './flaps';
import { LOOK, seenAt } from './places';
import { DIE, FACETED } from './shader';
import type { Die, Tray } from './tray';

/**
 * Uniforms go in by position, not by name: the lists built in `drawDie` must keep the order and
 * length that DIE and FACETED declare.
 */
const BODY = compile(DIE);
const FACETS = compile(FACETED);
/** How large its numbers are, by the sides of a die. */
const LARGE: Record<number, number> = { 8: 0.82, 12: 0.86, 20: 0.6 };
/** Cream with green dots, red with cream ones, and so on. */
const GLAZES = [
  [0.86, 0.79, 0.67, 0.12, 0.25, 0.21],
  [0.78, 0.27, 0.2, 0.97, 0.93, 0.86],
  [0.27, 0.47, 0.4, 0.97, 0.93, 0.86],
  [0.84, 0.65, 0.3, 0.32, 0.2, 0.13],
  [0.31, 0.44, 0.6, 0.97, 0.93, 0.86],
  [0.32, 0.27, 0.31, 0.95, 0.85, 0.66],
];

function drawDie(canvas: SkCanvas, tray: Tray, number: number, dotted: number, art: TrayArt) {
  'worklet';
  const { size } = tray;
  const die = tray.dice[number];
  const glaze = GLAZES[number % GLAZES.length];
  const [x, y] = seenAt(tray, die.at[0], die.at[1], die.at[2]);
  // A copy, since `turnPose` changes what it is given: tilting the die's own pose to the view
  // would turn it further in each frame.
  const pose = [...die.pose];
  turnPose(pose, 1, 0, 0, -LOOK.angle);
  const uniforms = [x, y, size, ...pose, 1 / (size * SHARP), ...glaze];
  const { faces, values, inner } = die.shape;
  let shader: SkShader;
  if (die.sides === 6) {
    const counts = [0, 0, 0, 0, 0, 0];
    for (let face = 0; face < 6; face++) {
      // A side of a cube points along one axis, so its slot is that axis, plus 3 when it points
      // the negative way: [0, -1, 0] gives axis 1 and slot 4.
      const axis = faces[face].findIndex((way) => Math.abs(way) > 0.5);
      counts[axis + (faces[face][axis] > 0 ? 0 : 3)] = worth(tray.kept, number, 6, face);
    }
    shader = BODY.makeShader([...uniforms, dotted, ...counts, Math.max(0, -die.at[1] - 1)]);
  } else {
    uniforms.push(inner, LARGE[die.sides], die.sides);
    // The shader takes 20 sides of four numbers, three for the direction and one for the value. A
    // die with 8 sides fills the first 32 numbers and zeros fill the other 48.
    for (let n = 0; n < 20; n++) for (let i = 0; i < 4; i++) uniforms.push(i < 3 ? (faces[n]?.[i] ?? 0) : (values[n] ?? 0));
    shader = FACETS.makeShaderWithChildren(uniforms, [art.digits]);
  }
  art.solid.setShader(shader);
  const reach = 1.7 * size;
  canvas.drawRect(Skia.XYWHRect(x - reach, y - reach, 2 * reach, 2 * reach), art.solid);
  shader.dispose();
}

function drawShade(canvas: SkCanvas, tray: Tray, die: Die, { shade }: TrayArt) {
  'worklet';
  // Two shadows: a wide one that drifts and softens with height, and a narrow one that ties the
  // die to the felt. At a height of 2 the wide one still has 0.62 / 1.7 = 0.36, the narrow one
  // only 0.75 / 9 = 0.08.
  const high = Math.max(0, -die.at[1] - 0.96);
  // away from the window, and the higher the softer
  const [x, y] = seenAt(tray, die.at[0] + 0.36 + 0.58 * high, 0, die.at[2] - 0.12 - 0.4 * high);
  drawSoft(canvas, x, y, (2 + 0.35 * high) * tray.size, 0.62 / (1 + 0.35 * high), shade);
  const [cx, cy] = seenAt(tray, die.at[0] + 0.1, 0, die.at[2] + 0.1);
  drawSoft(canvas, cx, cy, 1.65 * tray.size, 0.75 / (1 + 4 * high), shade);
}

function drawBeetles(canvas: SkCanvas, tray: Tray, art: TrayArt) {
  'worklet';
  const { size, beetles } = tray;
  const { over, shade } = art;
  for (const { x, y, z, heading, waits, steps, size: own, lay, flat, gone, die } of beetles) {
    if (gone) continue;
    // The fourth number of a glaze is the red of its dots: 0.97 makes a pale beetle, 0.12 a dark
    // one, so each looks like the dots of its die.
    const pale = GLAZES[die % GLAZES.length][3] > 0.5 ? 1 : 0;
    const [px, py] = seenAt(tray, x, y, z);
    const big = 0.185 * size * own;
    const walks = waits <= 0;
    if (walks) drawSoft(canvas, px + 0.4 * big, py + 0.5 * big, 1.6 * big, 0.4, shade);
    over.setAlphaf(1);
    canvas.save();
    canvas.translate(px, py);
    if (walks) {
      canvas.rotate((heading * 180) / Math.PI, 0, 0);
      canvas.scale(big, big);
      drawStill(canvas, art.beetle[2 * pale + (Math.floor(14 * steps) % 2)], over);
    } else {
      // Until its wait is over it is still a dot on the die, trembling by nine degrees at most.
      const wakes = smoothstep(0.35, 0, waits);
      canvas.rotate((lay * 180) / Math.PI + 9 * wakes * Math.sin(40 * waits), 0, 0);
      canvas.scale(flat * 0.185 * size, 0.185 * size);
      drawStill(canvas, art.dots[pale], over);
    }
    canvas.restore();
  }
}

/** What the cup stands over can't be seen. */
function covered({ dice, cup }: Tray, n: number) {
  'worklet';
  // Once the cup rises its dice are painted again, though they remain `cupped` as a tower.
  return cup !== undefined && dice[n].cupped && !cup.rises && Math.sqrt((dice[n].at[0] - cup.x) ** 2 + (dice[n].at[2] - cup.z) ** 2) < 1;
}

function drawCup(canvas: SkCanvas, tray: Tray, { cup: leather, shade, over }: TrayArt) {
  'worklet';
  const { cup, size } = tray;
  if (!cup) return;
  const { x, z, high } = cup;
  const [sx, sy] = seenAt(tray, x + 0.5 + 0.6 * high, 0, z - 0.2 - 0.4 * high);
  drawSoft(canvas, sx, sy, (2.6 + 0.3 * high) * size, 0.7 / (1 + 0.3 * high), shade);
  const [px, py] = seenAt(tray, x, -high, z);
  over.setAlphaf(1);
  drawStamp(canvas, leather, px, py, size, over);
}

export function drawTray(canvas: SkCanvas, tray: Tray, _area: unknown, art: TrayArt) {
  'worklet';
  const { over } = art;
  over.setAlphaf(1);
  drawStill(canvas, art.room, over);
  drawStill(canvas, art.tray, over);
  drawFlaps(canvas, tray, art.flaps, over);
  const { picked } = tray.kept;
  for (let n = 0; n < tray.dice.length; n++) {
    // Shadows and lights are all laid before the first die, so none falls on top of a neighbour.
    if (covered(tray, n)) continue;
    drawShade(canvas, tray, tray.dice[n], art);
    if (!picked.includes(n)) continue;
    const { at } = tray.dice[n];
    const [x, y] = seenAt(tray, at[0], 0, at[2]);
    drawSoft(canvas, x, y, 2.5 * tray.size, 1, art.light);
    drawSoft(canvas, x, y, 1.9 * tray.size, 1, art.light);
  }
  // While any beetles are about, the dice are painted without dots: the beetles are those dots.
  const dotted = tray.beetles.length ? 0 : 1;
  // the nearer ones last
  const order = tray.dice
    .map((_, n) => n)
    .sort((a, b) => {
      // Farther first, and at the same depth the lower first: of two dice at heights -1 and -3 the
      // one at -1 is painted before the one standing on it.
      const [one, other] = [tray.dice[a].at, tray.dice[b].at];
      return (one[2] - other[2]) * LOOK.flat - (one[1] - other[1]) * LOOK.down;
    });
  for (const n of order) if (!covered(tray, n)) drawDie(canvas, tray, n, dotted, art);
  drawCup(canvas, tray, art);
  drawBeetles(canvas, tray, art);
}
