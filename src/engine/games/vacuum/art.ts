import {
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { Looks } from '../../shared/stage/useToy';
import { BIT, paintBits, SHARPER } from './bits';
import { CARD_AT, paintSeal } from './card';
import { drawCarpet, type Wool } from './carpet';
import { CARPET, CAT, CHAIR, PAW, SOCK, VACUUM, WOOL } from './looks';
import { grainsOf, paintRoom, paintTrodden, ROOMS } from './room';
import { FEW, HALF, type Kept, KINDS, type Place, type Toy, type World } from './world';

type Sheet = { image: SkImage; frames: SkRect[]; place: SkRect };

export type VacuumArt = {
  room: Still;
  wool: Wool;
  crumbs: Dots;
  places: Dots['places'];
  kinds: SkHostRect[];
  shadows: SkHostRect[];
  machine: Sheet;
  beam: Still;
  cat: Sheet;
  chair: Still;
  paw: Still;
  sock: Still;
  ball: Sheet;
  seal: Still;
  glint: Soft;
  plain: SkPaint;
  day: SkPaint;
};

const MOST = 320;

/** What its lamp throws on the pile before it. */
const paintBeam = (strength: number) =>
  paintStill(
    [-90, -130, 180, 130],
    (canvas) => {
      const cone = Skia.Path.MakeFromSVGString('M-16 -16 L-58 -100 Q0 -126 58 -100 L16 -16 Z');
      if (!cone) return;
      const light = around([0, -12], 112, [
        [0, '#FFE9B8', strength],
        [0.45, '#FFDDA6', 0.6 * strength],
        [1, '#FFD79C', 0],
      ]);
      light.setMaskFilter(Skia.MaskFilter.MakeBlur(0, 9, true));
      canvas.drawPath(cone, light);
    },
    1,
  );

type Measures = { x: number; y: number; width: number; height: number; detail: number };
const sheetOf = (image: SkImage, { x, y, width, height, detail }: Measures, across: number, all: number): Sheet => ({
  image,
  frames: Array.from({ length: all }, (_, i) =>
    Skia.XYWHRect((i % across) * width * detail, Math.floor(i / across) * height * detail, width * detail, height * detail),
  ),
  place: Skia.XYWHRect(x, y, width, height),
});
const thing = (image: SkImage, { x, y, width, height }: Measures) => stillOf(image, [x, y, width, height]);

const PALE = [0.868, 0.762, 0.99] as const;
const DEEP = [0.49, 0.345, 0.752] as const;

const NAMES = ['vacuum-machine', 'vacuum-chair', 'vacuum-cat', 'vacuum-paw', 'vacuum-sock', 'vacuum-wool'] as const;

export async function paintVacuum(place: Place, { dark, area }: Looks, kept: Kept): Promise<VacuumArt> {
  const [machine, chair, cat, paw, sock, ball] = await Promise.all(NAMES.map((name) => loadImage(artPictures[name])));
  const { lit } = ROOMS[dark ? 'dark' : 'light'];
  const tinted = (tone: readonly number[]) => tone.map((channel, i) => channel * lit[i]);
  // things stand higher in the light than the floor
  const dimmed = () => {
    const paint = newPaint();
    paint.setColorFilter(dark ? colourShare(0.82, 0.78, 0.88) : null);
    return paint;
  };
  const pen = { ink: newPaint(), colour: Float32Array.of(0.5, 0.5, 0.5, 1) };
  const cells = (row: number) =>
    Array.from({ length: KINDS }, (_, kind) => Skia.XYWHRect(kind * BIT * SHARPER, row * BIT * SHARPER, BIT * SHARPER, BIT * SHARPER));
  return {
    room: paintRoom(area, place, dark, kept.day),
    wool: {
      ...pen,
      trodden: paintTrodden(kept, pen),
      grains: grainsOf(),
      uniforms: [1.5, HALF.width, HALF.height, 0, ...tinted(PALE), ...tinted(DEEP)],
      plain: unsmoothed(),
      pixels: Math.min(2.6, SHARP * place.scale),
    },
    crumbs: { image: paintBits(), sprites: [], places: [], paint: dimmed() },
    places: Array.from({ length: MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    kinds: cells(0),
    shadows: cells(1),
    machine: sheetOf(machine, VACUUM, 3, VACUUM.turns),
    beam: paintBeam(dark ? 0.62 : 0.3),
    cat: sheetOf(cat, CAT, CAT.across, CAT.all),
    chair: thing(chair, CHAIR),
    paw: thing(paw, PAW),
    sock: thing(sock, SOCK),
    ball: sheetOf(ball, WOOL, WOOL.steps, WOOL.steps),
    seal: paintSeal(),
    glint: newSoft('#FFF6D8', 40),
    plain: dimmed(),
    day: newPaint(),
  };
}

function put({ crumbs, places }: VacuumArt, from: SkHostRect, x: number, y: number, size: number, turn: number) {
  'worklet';
  const n = crumbs.sprites.length;
  if (n >= places.length) return;
  const [cos, sin] = [(size * Math.cos(turn)) / SHARPER, (size * Math.sin(turn)) / SHARPER];
  const half = (BIT * SHARPER) / 2;
  places[n].set(cos, sin, x - cos * half + sin * half, y - sin * half - cos * half);
  crumbs.sprites.push(from);
  crumbs.places.push(places[n]);
}

function flushBits(canvas: SkCanvas, { crumbs }: VacuumArt) {
  'worklet';
  drawDots(canvas, crumbs);
  crumbs.sprites.length = 0;
  crumbs.places.length = 0;
}

function drawCrumbs(canvas: SkCanvas, world: World, art: VacuumArt) {
  'worklet';
  const { kinds, shadows, glint } = art;
  const { crumbs, hand, place, bare, phase } = world;
  // when nobody knows where the last ones are, they hop
  const few = phase === 'cleaning' && crumbs.length < FEW;
  const call = few ? shimmerAfter(hand.idle, place.still) : 0;
  if (call > 0) for (const { x, y } of crumbs.length ? crumbs : bare) drawSoft(canvas, x, y, crumbs.length ? 22 : 40, 0.6 * call, glint);
  const hop = place.still ? 0 : call;
  for (const { x, y, high, size, kind } of crumbs) put(art, shadows[kind], x + 1.6 + 0.4 * high, y + 2 + 0.3 * high, size, 0);
  for (const { x, y, high, size, kind, turn } of crumbs)
    put(art, kinds[kind], x, y - 0.4 * high - 3 * hop, size * (1 + 0.006 * high + 0.4 * call), turn);
  flushBits(canvas, art);
}

/** The last crumbs go round in the cup, and sink to its ground. */
function drawCup(canvas: SkCanvas, world: World, art: VacuumArt) {
  'worklet';
  if (!world.cup.length) return;
  const { turn, purr, on } = world.head;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  for (let i = 0; i < world.cup.length; i++) {
    const { kind, age } = world.cup[i];
    const round = i * 2.4 + (9 + 6 * purr) * Math.min(age, 1e6) * (0.3 + 0.7 * on);
    const wild = on * smoothstep(5, 0, age);
    const side = 5.6 * Math.cos(round) * (0.5 + 0.5 * wild);
    const along = 25 + 8 * smoothstep(0.4, 0, age) + 3.5 * Math.sin(round * 1.3) + (i % 3) * 2 - 22 * Math.max(0, 0.3 - age);
    put(art, art.kinds[kind], along * -sin + side * cos, along * 0.92 * cos + side * sin * 0.92 - 17, 0.55, round);
  }
  flushBits(canvas, art);
}

function drawToy(canvas: SkCanvas, { kind, x, y, turn, rolled }: Toy, { sock, ball, plain }: VacuumArt, size: number) {
  'worklet';
  if (kind === 'sock') {
    drawStamp(canvas, sock, x, y, size, plain, (turn * 180) / Math.PI);
    return;
  }
  const steps = WOOL.steps;
  const frame = ((Math.round((rolled / 145) * steps) % steps) + steps) % steps;
  canvas.save();
  canvas.translate(x, y + 14);
  canvas.scale(size, size);
  canvas.drawImageRectOptions(ball.image, ball.frames[frame], ball.place, FilterMode.Linear, MipmapMode.Linear, plain);
  canvas.restore();
}

/** She carries a sock in her mouth, and rolls a ball before her; asleep, she has it beside her. */
function drawHers(canvas: SkCanvas, { toy, cat }: World, art: VacuumArt) {
  'worklet';
  if (!toy || toy.at === 'carpet') return;
  const down = smoothstep(CAT.steps, CAT.all - 1, cat.frame);
  const x = cat.x - cat.side * (66 + 10 * down);
  const y = toy.kind === 'sock' ? cat.y - 46 + 50 * down : cat.y - 2;
  drawToy(canvas, { ...toy, x, y, turn: toy.kind === 'sock' ? 1.1 - 0.8 * down : 0, rolled: -cat.x }, art, 0.9);
}

function drawCat(canvas: SkCanvas, { cat }: World, { cat: sheet, plain }: VacuumArt) {
  'worklet';
  const { x, y, frame, breath, side } = cat;
  const size = 1.42 * (1 + 0.012 * Math.sin(breath));
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(side * size, size);
  const next = Math.floor(frame) + 1;
  const between = frame < CAT.steps ? 0 : smoothstep(0.5, 1, frame - Math.floor(frame));
  canvas.drawImageRectOptions(sheet.image, sheet.frames[Math.floor(frame)], sheet.place, FilterMode.Linear, MipmapMode.Linear, plain);
  if (between > 0 && next < CAT.all) {
    plain.setAlphaf(between);
    canvas.drawImageRectOptions(sheet.image, sheet.frames[next], sheet.place, FilterMode.Linear, MipmapMode.Linear, plain);
    plain.setAlphaf(1);
  }
  canvas.restore();
}

function drawMachine(canvas: SkCanvas, world: World, art: VacuumArt) {
  'worklet';
  const { head, time, place, toy } = world;
  const { machine, beam, day, plain } = art;
  // the nearest of its turns, and the rest by turning the picture
  const degrees = (head.turn * 180) / Math.PI;
  const frame = clamp(Math.round(degrees / VACUUM.step) + 4, 0, VACUUM.turns - 1);
  const tremble = place.still ? 0 : head.on * (toy?.at === 'mouth' ? 1.4 : 0.35) * Math.sin(time * 190);
  canvas.save();
  canvas.translate(head.x + head.lagX + tremble, head.y + head.lagY - 7 * head.lift);
  if (head.on > 0) {
    day.setAlphaf(head.on * (1 - 0.7 * head.lift));
    drawStamp(canvas, beam, 0, 0, 1, day, degrees);
    day.setAlphaf(1);
  }
  canvas.save();
  canvas.rotate(degrees - (frame - 4) * VACUUM.step, 0, 0);
  canvas.drawImageRectOptions(machine.image, machine.frames[frame], machine.place, FilterMode.Linear, MipmapMode.Linear, plain);
  canvas.restore();
  drawCup(canvas, world, art);
  canvas.restore();
}

function drawPaw(canvas: SkCanvas, { paw, toy }: World, { paw: picture, plain }: VacuumArt) {
  'worklet';
  if (!toy || paw.out < -50) return;
  canvas.save();
  canvas.translate(paw.side * (HALF.width + 12 - paw.out), paw.y);
  canvas.scale(1.3 * paw.side, 1.3);
  drawStill(canvas, picture, plain);
  canvas.restore();
}

const ROUND = Skia.RRectXY(Skia.XYWHRect(0, 0, CARPET.width, CARPET.height), 11, 11);

export function drawVacuum(canvas: SkCanvas, world: World, _area: unknown, art: VacuumArt) {
  'worklet';
  const { plain, chair: seat, day } = art;
  const { place, chair, head, toy, phase } = world;
  plain.setAlphaf(1);
  drawStill(canvas, art.room, day);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  canvas.save();
  canvas.translate(-HALF.width, -HALF.height);
  canvas.clipRRect(ROUND, ClipOp.Intersect, true);
  drawCarpet(canvas, world.carpet, world.pile.marks, art.wool);
  canvas.restore();
  drawCrumbs(canvas, world, art);
  if (toy?.at === 'carpet') drawToy(canvas, toy, art, 1);
  const chairFirst = chair !== undefined && chair.y < head.y;
  if (chair && chairFirst) drawStamp(canvas, seat, chair.x, chair.y, 1, plain);
  if (phase === 'cat') {
    drawCat(canvas, world, art);
    drawHers(canvas, world, art);
  } else if (toy) {
    if (toy.at === 'paw') drawToy(canvas, toy, art, 1);
    drawPaw(canvas, world, art);
    if (toy.at === 'mouth') drawToy(canvas, toy, art, 0.92);
  }
  drawMachine(canvas, world, art);
  if (chair && !chairFirst) drawStamp(canvas, seat, chair.x, chair.y, 1, plain);
  if (phase === 'cat' && world.sealed && world.asleep) drawStamp(canvas, art.seal, CARD_AT.x + 30, CARD_AT.y + 36, 1, plain);
  canvas.restore();
}

/** For its next opening, on another thread: the carpet is laid out anew there. */
export const drawKeptVacuum: typeof drawVacuum = (canvas, world, area, art) => {
  world.carpet.bare = true;
  drawVacuum(canvas, world, area, art);
};

export function freeVacuum({ room, wool, crumbs, machine, beam, cat, chair, paw, sock, ball, seal, glint }: VacuumArt) {
  'worklet';
  for (const { image } of [room, crumbs, machine, beam, cat, chair, paw, sock, ball, seal, glint.spot]) image.dispose();
  wool.trodden.dispose();
}
