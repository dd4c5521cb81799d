import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, type Stop } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import type { Looks } from '../../shared/stage/useToy';
import { flightOf } from './flight';
import { kindOf, treeOf } from './gardens';
import { CELL, COLS, ROWS } from './heap';
import { drawHerd, herdOf } from './herd';
import { drawLeaves, drawShadows, type Leaves, layLeaves, newLeaves } from './leaves';
import { DOG, LAWN, LEAPS, LIES, PEEPS, POND, RISE, RUNS, SITS, TREES } from './looks';
import { drawBranches, drawClump, drawPond, drawRoom, FINDS, outline } from './room';
import { REACH } from './sim';
import { CLUMPS, type Dog, type Kept, type Place, TINES, type World } from './world';

export type LeafArt = {
  room: Still;
  /** The leaves of each tree. */
  trees: SkImage[];
  leaves: Leaves;
  finds: Record<keyof typeof FINDS, Still>;
  pond: Still;
  /** The shadow of the tree, bare, and of a few leaves in it; how both are laid on the lawn. */
  branches: Still;
  clump: Still;
  rim: SkRRect;
  shadow: SkPaint;
  swirl: Still;
  core: Still;
  dog: { image: SkImage; poses: SkRect[]; place: SkRect };
  shade: Soft;
  foam: SkPaint;
  drop: SkPaint;
  tine: SkPaint[];
  shaft: SkPaint[];
  plain: SkPaint;
};

/** What a find needs around its middle. */
const AROUND = [-18, -18, 38, 38] as const;
const PUP = 0.62;
/** How dark the shadow of the tree is. */
const SHADE = 0.2;
/** What one sees between the leaves of a heap. */
const CORE: readonly Stop[] = [
  [0, '#5E2419', 0.95],
  [0.72, '#5E2419', 0.9],
  [1, '#4A3A1C', 0],
];

/** What the water's surface shows as it turns. */
const paintSwirl = () =>
  paintStill(
    [-1, -1, 2, 2],
    (canvas) => {
      for (let arm = 0; arm < 5; arm++) {
        let [x, y] = [0, 0];
        for (let n = 4; n < 30; n++) {
          const [far, turn] = [0.031 * n, arm * 1.257 + 0.085 * n + 0.3 * hash01(arm)];
          const [toX, toY] = [far * Math.cos(turn), far * Math.sin(turn)];
          if (n > 4) canvas.drawLine(x, y, toX, toY, line('#F2FFF8', 0.02, 0.5 * Math.sin((Math.PI * (n - 4)) / 26), 0.008));
          [x, y] = [toX, toY];
        }
      }
    },
    220,
  );

export async function paintLeaves(place: Place, { dark, area: { width, height } }: Looks, kept: Kept): Promise<LeafArt> {
  const today = dayKey();
  const [dog, turf, ...sheets] = await Promise.all(
    [artPictures['leaf-dog'], artPictures['turf-short'], ...TREES.map((name) => artPictures[`leaf-${name}`])].map((one) => loadImage(one)),
  );
  const { x, y, scale } = place;
  const [w, h] = [DOG.width * DOG.detail, DOG.height * DOG.detail];
  const art: LeafArt = {
    room: paintStill(
      [-x / scale, -y / scale, width / scale, height / scale],
      (canvas) => {
        drawRoom(canvas, dark, turf);
        drawHerd(canvas, herdOf(kept, today), today);
      },
      2 * scale,
    ),
    trees: sheets,
    leaves: newLeaves(),
    finds: {
      chestnut: paintStill(AROUND, FINDS.chestnut, 3),
      glove: paintStill(AROUND, FINDS.glove, 3),
      ball: paintStill(AROUND, FINDS.ball, 3),
    },
    pond: paintStill([-POND.rx - 30, -POND.ry - 30, 2 * POND.rx + 60, 2 * POND.ry + 60], drawPond, 2 * scale),
    branches: paintStill(
      [-LAWN.width / 2 - 20, -LAWN.height / 2 - 20, LAWN.width + 40, LAWN.height + 40],
      (canvas) => drawBranches(canvas),
      1,
    ),
    clump: paintStill([-62, -62, 124, 124], drawClump, 1),
    rim: outline(0),
    shadow: newPaint(),
    swirl: paintSwirl(),
    core: paintStill([-1, -1, 2, 2], (canvas) => canvas.drawPaint(around([0, 0], 1, CORE)), 60),
    dog: {
      image: dog,
      poses: Array.from({ length: DOG.poses }, (_, i) => Skia.XYWHRect(i * w, 0, w, h)),
      place: Skia.XYWHRect(DOG.x, DOG.y, DOG.width, DOG.height),
    },
    shade: newSoft('#3A3A16', 50),
    foam: line('#F4FFFB', 3.2),
    drop: fill('#DDF6EE', 0.92),
    tine: [line('#4A2A1C', 3.5), line('#8A5738', 2.2), line('#D09A6C', 0.8, 0.8)],
    shaft: [line('#7A4420', 8.4), line('#D98F4E', 6.4), line('#FFD3A0', 1.9, 0.75)],
    plain: newPaint(),
  };
  turf.dispose();
  return art;
}

/** Its tines spread from the socket to the ground; each bends back with what it carries. */
function drawRake(canvas: SkCanvas, { rake, heights }: World, { tine, shaft, shade }: LeafArt) {
  'worklet';
  const [hx, hy] = [Math.cos(rake.turn), Math.sin(rake.turn)];
  const at = clamp(Math.floor(rake.y / CELL + ROWS / 2), 1, ROWS - 2) * COLS + clamp(Math.floor(rake.x / CELL + COLS / 2), 1, COLS - 2);
  const high = 26 * rake.lift + 0.75 * heights[at];
  const up = RISE * high;
  canvas.save();
  canvas.translate(rake.fromX * rake.lift, rake.fromY * rake.lift);
  const [socketX, socketY] = [rake.x + 42 * hx, rake.y + 42 * hy - up - 13];
  drawSoft(canvas, rake.x + 18 * hx + 5 + 0.3 * high, rake.y + 18 * hy + 6 + 0.3 * high, 56, 0.42, shade);
  for (const paint of tine)
    for (let i = 0; i < TINES; i++) {
      const out = (2 * i) / (TINES - 1) - 1;
      const back = 5 * out * out - rake.bend[i];
      const tipX = rake.x - hy * out * REACH + hx * back;
      const tipY = rake.y + hx * out * REACH + hy * back - up;
      const [kneeX, kneeY] = [tipX + 0.13 * (socketX - tipX), tipY + 0.13 * (socketY - tipY) - 6.5];
      canvas.drawLine(socketX, socketY, kneeX, kneeY, paint);
      canvas.drawLine(kneeX, kneeY, tipX, tipY, paint);
    }
  const [endX, endY] = [socketX + 168 * hx, socketY + 168 * hy - 46];
  for (const paint of shaft) canvas.drawLine(socketX - 4 * hx, socketY - 4 * hy + 1, endX, endY, paint);
  canvas.restore();
}

/** He leaps onto water: rings run out, and drops fly. */
function drawSplash(canvas: SkCanvas, { since, heap, place }: World, { foam, drop }: LeafArt) {
  'worklet';
  if (since > 1.5) return;
  for (let n = 0; n < 3; n++) {
    const age = since - 0.16 * n;
    if (age <= 0) continue;
    const far = 26 + 170 * (1 - Math.exp(-1.7 * age));
    foam.setAlphaf(0.75 * clamp(1 - age / 1.3, 0, 1));
    canvas.drawOval({ x: heap.x - far, y: heap.y - 0.8 * far, width: 2 * far, height: 1.6 * far }, foam);
  }
  if (place.still) return;
  for (let n = 0; n < 34; n++) {
    const [turn, speed] = [6.283 * hash01(n), 60 + 130 * hash01(n + 0.5)];
    const up = (150 + 190 * hash01(n + 0.3)) * since - 300 * since * since;
    if (up < 0) continue;
    const [x, y] = [heap.x + Math.cos(turn) * (20 + speed * since), heap.y + 0.8 * Math.sin(turn) * (20 + speed * since)];
    canvas.drawCircle(x, y - up, 2 + 3.4 * hash01(n + 0.7), drop);
  }
}

function drawDog(
  canvas: SkCanvas,
  { x, y, up, face, does }: Dog,
  size: number,
  lean: number,
  step: number,
  { dog, shade, plain }: LeafArt,
) {
  'worklet';
  const pose =
    does === 'sits'
      ? SITS
      : does === 'leaps'
        ? LEAPS
        : does === 'peeps'
          ? PEEPS
          : does === 'lies'
            ? LIES
            : RUNS + (Math.floor(step * 9) % 2);
  if (does !== 'peeps') drawSoft(canvas, x + 6 * size, y + 2, 44 * size, 0.55 / (1 + 0.02 * up), shade);
  canvas.save();
  canvas.translate(x, y - RISE * up);
  canvas.rotate(lean, 0, 0);
  canvas.scale(face < 0 || does === 'peeps' ? size : -size, size);
  canvas.drawImageRectOptions(dog.image, dog.poses[pose], dog.place, FilterMode.Linear, MipmapMode.Linear, plain);
  canvas.restore();
}

/** He comes up out of the leaves, and looks about. */
function drawPeeping(canvas: SkCanvas, dog: Dog, size: number, since: number, from: number, art: LeafArt) {
  'worklet';
  const out = smoothstep(from, from + 0.55, since);
  if (out <= 0) return;
  drawDog(canvas, { ...dog, y: dog.y + (34 * (1 - out) + 10) * size }, size, 7 * Math.sin(5 * since) * out, 0, art);
}

/** Only his nose looks out of the leaves that lie on him. */
function drawNose(canvas: SkCanvas, { dog, time }: World, art: LeafArt) {
  'worklet';
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(dog.x - 62, dog.y - 36, 27, 32), 1, true);
  drawDog(canvas, dog, 1, 0.6 * Math.sin(2.2 * time), 0, art);
  canvas.restore();
}

/** The tree itself is not seen. In one garden it still has all its leaves. */
function drawCrown(canvas: SkCanvas, { crown, kind, round, phase, since }: World, { branches, clump, rim, shadow, plain }: LeafArt) {
  'worklet';
  canvas.save();
  canvas.clipRRect(rim, 1, true);
  const comes = phase === 'flies' && kindOf(round + 1) === 'shadow';
  if (kind !== 'shadow' && !comes) {
    shadow.setAlphaf(SHADE);
    drawStill(canvas, branches, shadow);
    canvas.restore();
    return;
  }
  shadow.setAlphaf(1.35 * SHADE);
  canvas.saveLayer(shadow);
  // the whole crown gives way a little, and the branch that is held most
  const turn = 0.09 * (crown.x - crown.y);
  canvas.rotate(turn, -190, -240);
  plain.setAlphaf(1);
  drawStill(canvas, branches, plain);
  for (let n = 0; n < CLUMPS.length; n++) {
    const full = comes ? 1 : crown.hangs[n] / 57;
    const much = (n === crown.clump ? 1 : 0.25) * 0.8;
    for (let third = 0; third < 3; third++) {
      plain.setAlphaf(clamp(3 * full - third, 0, 1) * (comes ? smoothstep(2.4, 4.2, since) : 1));
      const own = 2.1 * third + n;
      drawStamp(
        canvas,
        clump,
        CLUMPS[n].x + 9 * Math.cos(own) + much * crown.x,
        CLUMPS[n].y + 9 * Math.sin(own) + much * crown.y,
        1,
        plain,
        57 * own,
      );
    }
  }
  plain.setAlphaf(1);
  canvas.restore();
  canvas.restore();
}

function drawWater(canvas: SkCanvas, { kind, round, phase, since, water }: World, { pond, swirl, plain }: LeafArt) {
  'worklet';
  // gardens change while the air is full of leaves
  const flown = phase === 'flies' ? smoothstep(0.45, 1.1, since) : 0;
  const there = kind === 'pond' ? 1 - flown : kindOf(round + 1) === 'pond' ? flown : 0;
  if (there === 0) return;
  plain.setAlphaf(there);
  drawStill(canvas, pond, plain);
  if (water.spin) {
    canvas.save();
    canvas.scale(POND.rx, POND.ry * (water.spin < 0 ? -1 : 1));
    plain.setAlphaf(there * Math.min(0.9, Math.abs(water.spin)));
    drawStamp(canvas, swirl, 0, 0, 1, plain, (Math.abs(water.turned) * 180) / Math.PI);
    canvas.restore();
  }
  plain.setAlphaf(1);
}

function drawFinds(canvas: SkCanvas, { finds, phase, since }: World, art: LeafArt) {
  'worklet';
  const { plain } = art;
  plain.setAlphaf(phase === 'flies' ? 1 - smoothstep(0.45, 1.1, since) : 1);
  for (const { thing, x, y, turn } of finds) drawStamp(canvas, art.finds[thing], x, y, 1, plain, (turn * 180) / Math.PI);
  plain.setAlphaf(1);
}

function drawBall(canvas: SkCanvas, { ball, hand }: World, { finds, plain }: LeafArt) {
  'worklet';
  drawStamp(canvas, finds.ball, ball.x, ball.y, hand.holds === 'ball' ? 1.25 : 1, plain, (ball.turn * 180) / Math.PI);
}

/** Some stay around him, where he has landed. */
function staysBy(i: number) {
  'worklet';
  return i % 11 === 0;
}

function drawFlight(canvas: SkCanvas, world: World, art: LeafArt) {
  'worklet';
  const { since, dog, pup, kind, tree, round } = world;
  const [now, next] = [art.trees[tree], art.trees[treeOf(round + 1)]];
  const bare = kindOf(round + 1) === 'shadow';
  const old = (i: number) => {
    'worklet';
    return bare || flightOf(since, i) < 0.42;
  };
  const peeps = dog.does === 'peeps';
  drawShadows(canvas, world, art.leaves, since < 1.5 ? now : next);
  drawLeaves(canvas, art.leaves, next, (i) => {
    'worklet';
    return !old(i) && !(peeps && staysBy(i));
  });
  if (kind === 'pond') drawSplash(canvas, world, art);
  if (peeps) drawPeeping(canvas, dog, 1, since, 0.7, art);
  else if (dog.does !== 'sits') drawDog(canvas, dog, 1, 0, since, art);
  else if (since > 0.5) drawDog(canvas, dog, 1, since > 1 && since < 2.3 ? 6 * Math.sin(42 * since) : 0, 0, art);
  if (kind === 'pup') drawDog(canvas, pup, PUP, 0, since, art);
  if (peeps)
    drawLeaves(canvas, art.leaves, next, (i) => {
      'worklet';
      return !old(i) && staysBy(i);
    });
  drawLeaves(canvas, art.leaves, now, old);
}

function drawGarden(canvas: SkCanvas, world: World, art: LeafArt) {
  'worklet';
  const { dog, pup, ball, hand, kind, phase, since, time, heap, tree } = world;
  const waits = dog.does === 'sits' || dog.does === 'lies';
  const eager = dog.does === 'sits' ? 3 * dog.wag * Math.sin(11 * time) : 0;
  const small = kind === 'pup';
  if (waits) drawDog(canvas, dog, 1, eager, 0, art);
  if (small && pup.does === 'sits') drawDog(canvas, pup, PUP, 5 * dog.wag * Math.sin(14 * time), 0, art);
  const moves = hand.holds === 'ball' || dog.errand === 'back' || Math.abs(ball.vx) + Math.abs(ball.vy) > 0;
  if (ball.there && !moves) drawBall(canvas, world, art);
  drawShadows(canvas, world, art.leaves, art.trees[tree]);
  drawLeaves(canvas, art.leaves, art.trees[tree]);
  if (dog.does === 'lies' && heap.share > 0.2) drawNose(canvas, world, art);
  if (!waits) drawDog(canvas, dog, 1, 0, phase === 'runs' ? since : time, art);
  if (ball.there && moves) drawBall(canvas, world, art);
  if (!small || pup.does === 'sits') return;
  if (pup.does === 'peeps') drawPeeping(canvas, pup, PUP, pup.since, 0.3, art);
  else drawDog(canvas, pup, PUP, 0, time, art);
}

export function drawRaking(canvas: SkCanvas, world: World, _area: unknown, art: LeafArt) {
  'worklet';
  const { place, phase, heap, kind } = world;
  const { plain } = art;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  plain.setAlphaf(1);
  drawStill(canvas, art.room, plain);
  drawCrown(canvas, world, art);
  drawWater(canvas, world, art);
  drawFinds(canvas, world, art);
  const core =
    phase === 'flies' || kind === 'pond' || kind === 'bed' ? 0 : smoothstep(0.5, 0.8, heap.share) * smoothstep(22, 40, heap.high);
  if (core > 0) {
    const large = 0.9 * Math.min(96, heap.high * 1.55);
    plain.setAlphaf(core);
    drawStamp(canvas, art.core, heap.x + 3, heap.y - 3, large, plain);
    plain.setAlphaf(1);
  }
  if (phase !== 'raking') drawRake(canvas, world, art);
  layLeaves(world, art.leaves);
  if (phase === 'flies') drawFlight(canvas, world, art);
  else drawGarden(canvas, world, art);
  if (phase === 'raking') drawRake(canvas, world, art);
  canvas.restore();
}

/** On another thread, and so with places of its own. */
export const drawKeptRaking = (canvas: SkCanvas, world: World, area: unknown, art: LeafArt) =>
  drawRaking(canvas, world, area, { ...art, leaves: newLeaves() });

export function freeLeaves({ room, pond, branches, clump, trees, finds, swirl, core, dog, shade }: LeafArt) {
  'worklet';
  for (const { image } of [room, pond, branches, clump, swirl, core, dog, shade.spot, finds.chestnut, finds.glove, finds.ball])
    image.dispose();
  for (const image of trees) image.dispose();
}
