import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { type Coarse, drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, SHARP, type Still } from '@/kit/canvas/still';
import type { Swing } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { type Pose, toRoom, type Vec } from '../../shared/solids/turns';
import type { Looks } from '../../shared/stage/useToy';
import { PETAL_SIDES } from './hands';
import { KINDS, LIVES, twistOf } from './lives';
import { MARKS } from './marks';
import { type BlockPlace, EYE, REST_POSE, ROOM_POSE } from './places';
import { paintRoom, paintShadow } from './room';
import { BLOCK, PETAL } from './shader';
import { type Block, END, onSide, openness, SIDES } from './sim';

const WHOLE = compile(BLOCK);
const PIECE = compile(PETAL);
const INKS = LIVES.map((life) => life.flat());

export type BlockArt = {
  room: Still;
  shadow: Still;
  shade: Soft;
  over: SkPaint;
  ink: SkPaint;
  solid: SkPaint /** While it moves, a fine screen shows fewer of its pixels. */;
  moving?: Coarse;
};

export const paintBlock = (place: BlockPlace, { dark, pixelRatio }: Looks): BlockArt => ({
  moving: pixelRatio > 2 ? newCoarse(WHOLE, 0.66) : undefined,
  room: paintRoom(place, dark),
  shadow: paintShadow(place, dark),
  shade: newSoft(dark ? '#010708' : '#06302F', 60),
  over: newPaint(),
  ink: newPaint(),
  solid: newPaint(),
});

export function freeBlock({ room, shadow, shade }: BlockArt) {
  'worklet';
  for (const image of [room.image, shadow.image, shade.spot.image]) image.dispose();
}

function drawWhole(canvas: SkCanvas, block: Block, art: BlockArt, life: number, size: number, out: number, y: number) {
  'worklet';
  const { place, pose, presses, dial, stick, flips, wheels, hollow, warm, glow, twist, polished } = block;
  const next = life !== block.life;
  const chosen = !next || twist === 'folds';
  const low = -(pose[3] * ROOM_POSE[3] + pose[4] * ROOM_POSE[4] + pose[5] * ROOM_POSE[5]);
  const stands = 1 - smoothstep(0.5, 0.95, low);
  const uniforms = [place.x, y, size, ...pose, 1 / (size * SHARP), ...INKS[life % LIVES.length]];
  for (const kind of block.kinds) uniforms.push(chosen ? kind : life % KINDS);
  uniforms.push((next ? twistOf(life) : twist) === 'through' ? 1 : 0);
  if (polished < 0) uniforms.push(0, 0, 0, 0);
  else uniforms.push(...onSide(SIDES[polished], 0, 0), 1);
  uniforms.push(out);
  for (const press of presses) uniforms.push(next ? 0 : press.at);
  uniforms.push(dial.at, stick.x.at, stick.y.at, stands, flips.at, wheels[0].at, wheels[1].at, hollow, ...warm, glow);
  uniforms.push(...LIVES[(life + 1) % LIVES.length][0]);
  for (const much of block.seams) uniforms.push(next ? 0 : much);
  const reach = 2 * size;
  const room = Skia.XYWHRect(place.x - reach, y - reach, 2 * reach, 2 * reach);
  if (art.moving && block.busy) {
    drawCoarse(canvas, art.moving, uniforms, [], room);
    return;
  }
  const shader = WHOLE.makeShader(uniforms);
  art.solid.setShader(shader);
  canvas.drawRect(room, art.solid);
  shader.dispose();
}

/** So far inside the block its pieces have their hinges. */
const HINGE = 0.8;
type Piece = { from: Vec; ways: Pose; near: number; petal: number /** Which of the four that one folds. */; side: number };

/** A piece whose block has its middle at `from`; it is the one that looks along `out`. */
function pieceAt(from: Vec, aside: Vec, down: Vec, out: Vec, petal: number, side = -1): Piece {
  'worklet';
  const middle = toRoom(REST_POSE, from);
  const [a, b, c] = [toRoom(REST_POSE, aside), toRoom(REST_POSE, down), toRoom(REST_POSE, out)];
  return { from: middle, ways: [...a, ...b, ...c], near: middle[2] + 0.9 * c[2], petal, side };
}

/** Four sides turn on the edges of the bottom, and the lid on the side behind: first until they lie flat, then on until all is inside out. */
function piecesOf(open: number, folds: readonly Swing[]): Piece[] {
  'worklet';
  const most = Math.max(...folds.map(({ at }) => at));
  const pieces: Piece[] = [];
  const t = HINGE;
  const wide = Math.sin((Math.PI / 2) * open);
  const all = (Math.PI / 2) * (open + most);
  const lift = -Math.max(0, -1.8 * Math.cos(all) + 0.2 * Math.sin(all) - 0.2);
  pieces.push(pieceAt([0, lift, 0], [1, 0, 0], [0, 0, 1], [0, 1, 0], -wide));
  for (let n = 0; n < 4; n++) {
    const [nx, nz] = [[0, 1], [1, 0], [0, -1], [-1, 0]][n]; // biome-ignore format: a table
    // one after the other, as petals do
    const turned = (Math.PI / 2) * (open + folds[n].at) + 0.16 * (1.5 - n) * wide * (1 - folds[n].at);
    const [c, s] = [Math.cos(turned), Math.sin(turned)];
    // what lies along the way out and down, after the turn
    const out: Vec = [nx * c, s, nz * c];
    const down: Vec = [-nx * s, c, -nz * s];
    const far = t - t * c + t * s;
    const from: Vec = [nx * far, t - t * s - t * c + lift, nz * far];
    pieces.push(pieceAt(from, [-nz, 0, nx], down, out, n === 2 ? 0 : wide, n));
    if (n !== 2) continue;
    const [u, v] = [t - t * c - t * s, -t - t * s + t * c];
    const at = (a: number, b: number, i: number) => a * out[i] + b * down[i];
    pieces.push(
      pieceAt(
        [from[0] + at(u, v, 0), from[1] + at(u, v, 1), from[2] + at(u, v, 2)],
        [-nz, 0, nx],
        [at(c, s, 0), at(c, s, 1), at(c, s, 2)],
        [at(s, -c, 0), at(s, -c, 1), at(s, -c, 2)],
        wide,
      ),
    );
  }
  return pieces.sort((a, b) => a.near - b.near);
}

/** What a side will have on it, as long as one sees that face. */
function drawMarks(
  canvas: SkCanvas,
  { life, kinds }: Block,
  { from, ways, side }: Piece,
  x: number,
  y: number,
  size: number,
  ink: SkPaint,
) {
  'worklet';
  const colours = INKS[(life + 1) % LIVES.length];
  for (const { ink: which, corners } of MARKS[side][kinds[PETAL_SIDES[side]]]) {
    const path = Skia.Path.Make();
    corners.forEach(([u, v], n) => {
      const [px, py, pz] = [0, 1, 2].map((i) => from[i] + u * ways[i] + v * ways[3 + i] + 0.79 * ways[6 + i]);
      const near = (EYE * size) / (EYE - pz);
      if (n) path.lineTo(x + px * near, y + py * near);
      else path.moveTo(x + px * near, y + py * near);
    });
    path.close();
    const [r, g, b] = colours.slice(3 * which, 3 * which + 3);
    ink.setColor(Float32Array.of(r, g, b, 0.9 * smoothstep(0.02, 0.3, -ways[8])));
    canvas.drawPath(path, ink);
    path.dispose();
  }
}

function drawOpen(canvas: SkCanvas, block: Block, art: BlockArt) {
  'worklet';
  const { place, life } = block;
  const open = openness(block);
  const wide = Math.sin((Math.PI / 2) * clamp(open, 0, 2));
  const size = place.size * (1 - 0.5 * wide);
  const y = place.y + (place.size - size) * 0.9;
  art.over.setAlphaf(clamp(1 - 2.5 * wide, 0, 1));
  drawStamp(canvas, art.shadow, place.x, place.y, 1, art.over);
  canvas.save();
  canvas.translate(place.x + 0.2 * size, y + 1.15 * size);
  canvas.scale(1, 0.6);
  drawSoft(canvas, 0, 0, lerp(1.9, 3.6, wide) * size, 0.8, art.shade);
  canvas.restore();
  const waits = block.twist === 'folds' && block.ends > END.opens;
  for (const piece of piecesOf(open, block.folds)) {
    const { from, ways, petal, side } = piece;
    const uniforms = [
      place.x,
      y,
      size,
      ...ways,
      1 / (size * SHARP),
      ...INKS[life % LIVES.length],
      ...from,
      ...LIVES[(life + 1) % LIVES.length][0],
      petal,
    ];
    const shader = PIECE.makeShader(uniforms);
    art.solid.setShader(shader);
    const [px, py, pz] = [0, 1, 2].map((i) => from[i] + 0.9 * ways[6 + i]);
    const near = (EYE * size) / (EYE - pz);
    const reach = 1.5 * near;
    canvas.drawRect(Skia.XYWHRect(place.x + px * near - reach, y + py * near - reach, 2 * reach, 2 * reach), art.solid);
    shader.dispose();
    if (waits && side >= 0) drawMarks(canvas, block, piece, place.x, y, size, art.ink);
  }
}

export function drawBlock(canvas: SkCanvas, block: Block, _area: unknown, art: BlockArt) {
  'worklet';
  const { place, lift, ends, life } = block;
  const { over, shadow } = art;
  over.setAlphaf(1);
  drawStill(canvas, art.room, over);
  if (ends > END.sighs && ends < END.folds) {
    drawOpen(canvas, block, art);
    return;
  }
  const swells = smoothstep(END.folds, END.swells, ends);
  const sigh = smoothstep(0.1, 0.75, ends);
  const next = ends >= END.folds;
  const size = place.size * (next ? lerp(0.82, 1, swells) + 0.05 * Math.sin(Math.PI * swells) : 1 + 0.03 * Math.sin(Math.PI * sigh));
  const high = lift.at;
  over.setAlphaf(1 / (1 + 2.2 * high));
  drawStamp(canvas, shadow, place.x + 0.25 * high * place.size, place.y + 0.1 * high * place.size, 1 + 0.2 * high, over);
  drawWhole(
    canvas,
    block,
    art,
    next ? life + 1 : life,
    size,
    next ? swells : 1 - sigh,
    place.y - high * place.size + (place.size - size) * 0.9,
  );
}
