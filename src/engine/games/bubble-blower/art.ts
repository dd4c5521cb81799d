import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  type SkPaint,
  type SkRuntimeEffect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { newFilm } from './film';
import { paintCloth, paintHills, paintLamp, paintLawn, paintLine, paintMoon, paintSky, paintStreet, paintWall } from './garden';
import { paleAt } from './hands';
import { BOTTLE, CACTUS, CLOTHS, LINE, type Place, STREET, WALL } from './place';
import { drawFace, drawIce, drawShared, drawSock, paintFerns, paintSecond } from './skins';
import { type Bubble, isEvening, type Kept, kindOf, LAMPS, RING, type World } from './world';

export type GardenArt = {
  sky: Still;
  hills: Still;
  bushes: Still;
  lawn: Still;
  wall: Still;
  street: Still;
  /** With its windows lit, for when the moon has risen. */
  lateStreet: Still;
  rope: Still;
  cloths: Still[];
  lamp: Still;
  moon: Still;
  bottle: Still;
  wand: Still;
  cactus: Still;
  birds: SkImage;
  people: SkImage;
  wisp: Still;
  /** Ice on a skin, at a radius of 1. */
  ferns: Still;
  second: Still;
  edge: SkPaint;
  ink: SkPaint;
  small: Tints;
  film: SkRuntimeEffect;
  skin: SkPaint;
  glow: Soft;
  shade: Soft;
  things: SkPaint;
  over: SkPaint;
  dusk: SkPaint;
  lit: number;
  pixel: number;
};

/** Larger ones have a living skin, at most so many of them. */
const LIVING = 5;
const LEAST = 20;

/** A small bubble, or a drop of one. */
function paintSmall(canvas: SkCanvas, kind: number) {
  if (kind === 1) {
    canvas.drawCircle(0, 0, 0.7, fill('#FFFFFF', 0.9));
    return;
  }
  canvas.drawCircle(
    0,
    0,
    0.96,
    around([0, 0], 0.96, [
      [0, '#FFFFFF', 0.12],
      [0.66, '#E6C8FF', 0.22],
      [0.84, '#8FE4F0', 0.6],
      [0.94, '#F08CCB', 0.82],
      [1, '#7A62BC', 0.75],
    ]),
  );
  canvas.drawPath(shape('M-0.56 -0.5L-0.28 -0.6L-0.22 -0.32L-0.5 -0.24Z'), fill('#FFFFFF', 0.92));
  canvas.drawPath(shape('M0.3 0.34L0.5 0.3L0.54 0.5L0.34 0.54Z'), fill('#FFFFFF', 0.55));
}

export async function paintGarden(place: Place, { dark, pixelRatio }: Looks, { round }: Kept): Promise<GardenArt> {
  const names = [
    'bubble-blower-bottle',
    'bubble-blower-wand',
    'bubble-blower-cactus',
    'bubble-blower-swallow',
    'bubble-blower-people',
  ] as const;
  const [bottle, wand, cactus, birds, people] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const night = dark || isEvening(round);
  const things = newPaint();
  if (night) things.setColorFilter(colourShare(0.72, 0.7, 0.86));
  return {
    sky: paintSky(place, night),
    hills: paintHills(place, night, false),
    bushes: paintHills(place, night, true),
    lawn: paintLawn(night),
    wall: paintWall(night),
    street: paintStreet(night),
    lateStreet: paintStreet(true),
    rope: paintLine(night),
    cloths: CLOTHS.map(({ kind, wide, long }) => paintCloth(kind, wide, long)),
    lamp: paintStill([-30, -96, 60, 104], paintLamp, 2),
    moon: paintStill([-1.1, -1.1, 2.2, 2.2], paintMoon, 120),
    bottle: stillOf(bottle, [-48, -98, 96, 108]),
    wand: stillOf(wand, [-48, -48, 96, 176]),
    cactus: stillOf(cactus, [-62, -184, 124, 192]),
    birds,
    people,
    wisp: paintStill([-44, -12, 88, 24], (canvas) => {
      canvas.drawPath(shape('M-38 3C-18 -7 2 7 20 -1C30 -6 36 1 29 4'), line('#FFFFFF', 2.6, 0.9, 0.8));
    }),
    ferns: paintFerns(),
    second: paintSecond(),
    edge: line('#F3E6FF', 1.7, 0.75),
    ink: line('#2A1F4C', 2.2, 0.9),
    small: newTints([-1, -1, 2, 2], 2, 160, 40, paintSmall),
    film: newFilm(),
    skin: newPaint(),
    glow: newSoft('#FFE2A6', 60, BlendMode.Screen),
    shade: newSoft('#3A2A5C', 48),
    things,
    over: newPaint(),
    dusk: fill('#2A1F5C'),
    lit: night ? 0.2 : 1,
    pixel: 1 / (place.scale * pixelRatio),
  };
}

export function freeGarden(art: GardenArt) {
  'worklet';
  const {
    sky,
    hills,
    bushes,
    lawn,
    wall,
    street,
    lateStreet,
    rope,
    cloths,
    lamp,
    moon,
    bottle,
    wand,
    cactus,
    wisp,
    ferns,
    second,
    glow,
    shade,
    small,
  } = art;
  for (const { image } of [
    sky,
    hills,
    bushes,
    lawn,
    wall,
    street,
    lateStreet,
    rope,
    ...cloths,
    lamp,
    moon,
    bottle,
    wand,
    cactus,
    wisp,
    ferns,
    second,
    glow.spot,
    shade.spot,
    small.dots,
  ])
    image.dispose();
  art.birds.dispose();
  art.people.dispose();
  art.film.dispose();
}

/** A skin of soap around a place. */
function drawFilm(
  canvas: SkCanvas,
  art: GardenArt,
  x: number,
  y: number,
  radius: number,
  time: number,
  drained: number,
  own: number,
  flat = 0,
  corner = 0,
  hole = 0,
  turn = 0,
) {
  'worklet';
  const { film, skin, pixel, lit } = art;
  const shader = film.makeShader([
    x,
    y,
    radius,
    pixel,
    time,
    drained,
    own,
    lit,
    flat,
    corner,
    0.95 * Math.cos(turn),
    0.95 * Math.sin(turn),
    hole,
  ]);
  skin.setShader(shader);
  canvas.drawRect(oval(x, y, 1.3 * radius), skin);
  skin.setShader(null);
  shader.dispose();
}

/** A bubble with all that belongs to it. */
function drawBubble(canvas: SkCanvas, art: GardenArt, bubble: Bubble, seconds: number) {
  'worklet';
  const { x, y, radius, age, life, own, wobble, corner, frost, sock, turn } = bubble;
  const drained = frost > 0.4 ? 0.3 : Math.min(1, age / life);
  // just before the end the clear skin shivers
  const thin = smoothstep(0.9, 1, drained);
  if (sock !== undefined) drawSock(canvas, art, sock, x, y, radius, turn);
  drawFilm(canvas, art, x, y, radius, (1 - frost) * seconds + 40 * own, drained, own, wobble + 0.012 * thin * Math.sin(40 * age), corner);
  if (frost > 0) drawIce(canvas, art, x, y, radius, frost);
}

function drawBubbles(canvas: SkCanvas, { bubbles, seconds, drops, tears, lead, round }: World, art: GardenArt) {
  'worklet';
  let living = 0;
  const chain = kindOf(round) === 'chain';
  for (let n = bubbles.length - 1; n >= 0; n--) {
    const bubble = bubbles[n];
    const { x, y, radius, age, life, twin } = bubble;
    if (twin) {
      // The larger one draws both, and what they share.
      if (radius < twin.radius || (radius === twin.radius && bubbles.indexOf(twin) < n)) continue;
      drawShared(canvas, art, bubble, twin, (one) => {
        'worklet';
        drawBubble(canvas, art, one, seconds);
      });
    } else if ((radius > LEAST && living < LIVING) || bubble === lead) {
      living++;
      drawBubble(canvas, art, bubble, seconds);
    } else putTint(art.small, 0, x, y, radius, 1 - 0.5 * smoothstep(0.9, 1, age / life));
  }
  for (const { x, y, radius, own, turn, drained, age, seconds: all } of tears)
    drawFilm(canvas, art, x, y, radius, seconds + 40 * own, drained, own, 0, 0, 0.12 + (1.9 * age) / all, turn);
  drops.forEach(({ x, y, age }, n) => {
    if (age < 0) return;
    // each still has a little of the colours
    const own = hash01(n);
    putTint(art.small, 1, x, y, 1.5 + 1.7 * own, Math.min(0.95, 1.5 - 1.7 * age), 0.72 + 0.28 * own, 0.66 + 0.3 * hash01(n + 9), 1);
  });
  drawTints(canvas, art.small);
  if (!chain) return;
  for (const head of bubbles) if (!head.before && bubbles.some(({ before }) => before === head)) drawFace(canvas, art, head, seconds);
}

function drawWand(canvas: SkCanvas, { wand, seconds, round }: World, art: GardenArt) {
  'worklet';
  const { x, y, side, lean, way, belly, trembles, soap, held } = wand;
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((lean * 180) / Math.PI, 0, 0);
  if (kindOf(round) === 'sock') canvas.scale(1.3, 1.3);
  const narrow = 1 - 0.72 * side;
  // The film stands out as a part of a ball whose edge is the ring.
  const high = Math.max(3, belly);
  const radius = (RING * RING + high * high) / (2 * high);
  if (held && soap > 0 && belly > 3 && radius < 600) {
    canvas.save();
    canvas.scale(-way, 1);
    canvas.clipRect({ x: 0, y: -200, width: 320, height: 400 }, ClipOp.Intersect, true);
    drawFilm(canvas, art, high - radius, 0, radius, seconds, 0.06, 0.4, 0.01 * Math.sin(21 * seconds));
    canvas.restore();
  }
  canvas.scale(narrow, 1);
  if (soap > 0 && belly < 40) drawFilm(canvas, art, 0, 0, RING, 1.6 * seconds, 0.1, 0.7, 0.03 * trembles * Math.sin(30 * seconds));
  drawStill(canvas, art.wand, art.things);
  // the second ring stands on the first
  if (kindOf(round) === 'twins') drawStill(canvas, art.second, art.things);
  canvas.restore();
}

function drawBirds(canvas: SkCanvas, { birds }: World, art: GardenArt) {
  'worklet';
  for (const { x, y, flap, startled } of birds) {
    const beat = Math.sin(6.28 * flap);
    const pose = beat > 0.4 ? 0 : beat > -0.4 ? 1 : 2;
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(-24 * startled, 0, 0);
    canvas.drawImageRectOptions(
      art.birds,
      { x: 184 * pose, y: 0, width: 184, height: 120 },
      { x: -62, y: -40 - 3 * beat, width: 115, height: 75 },
      FilterMode.Linear,
      MipmapMode.Linear,
      art.things,
    );
    canvas.restore();
  }
}

/** Eight places in the street; one after the other looks up. */
function drawPeople(canvas: SkCanvas, { looking, seconds, still }: World, art: GardenArt) {
  'worklet';
  for (let n = 0; n < 7; n++) {
    const up = looking > 0.12 + 0.11 * n;
    const kind = 2 * ((n * 3) % 4) + (up ? 1 : 0);
    const hop = up && !still ? Math.abs(Math.sin(3 * seconds + n)) * (n % 4 === 3 ? 7 : 1.5) : 0;
    const x = STREET.from + 74 + 62 * n + 12 * hash01(n);
    drawSoft(canvas, x + 6, 6, 30, 0.3, art.shade);
    canvas.drawImageRectOptions(
      art.people,
      { x: kind * 111, y: 0, width: 111, height: 177 },
      { x: x - 37, y: -106 - hop, width: 74, height: 118 },
      FilterMode.Linear,
      MipmapMode.Linear,
      art.things,
    );
  }
}

/** The sock has found a head. */
function drawFallen(canvas: SkCanvas, { falls, taken, moonFrom }: World, art: GardenArt) {
  'worklet';
  if (falls < 0 || taken.length === 0) return;
  const x = STREET.from + 74 + 62 * 3 + 12 * hash01(3);
  const t = falls * falls;
  const at = { x: lerp(moonFrom.x, x, smoothstep(0, 0.8, falls)), y: lerp(moonFrom.y, -104, t) };
  drawSock(canvas, art, taken[taken.length - 1], at.x, at.y, 56, lerp(2.4, 0.35, falls));
}

function drawMoon(canvas: SkCanvas, { moon, moonFrom, place, seconds }: World, art: GardenArt) {
  'worklet';
  if (moon <= 0) return;
  const t = smoothstep(0, 0.62, moon);
  const toX = STREET.to - 0.46 * place.view;
  const [x, y] = [lerp(moonFrom.x, toX, t), lerp(moonFrom.y, -0.74 * place.tall, t)];
  const radius = lerp(moonFrom.radius, 46, t);
  const turned = smoothstep(0.5, 0.95, moon);
  drawSoft(canvas, x, y, 4.4 * radius, 0.6 * turned, art.glow);
  art.over.setAlphaf(turned);
  drawStamp(canvas, art.moon, x, y, radius, art.over);
  art.over.setAlphaf(1);
  if (turned < 1) drawFilm(canvas, art, x, y, radius, seconds, 0.3 + 0.7 * turned, 0.4, 0.02 * Math.sin(5 * seconds) * (1 - t));
  else drawFilm(canvas, art, x, y, radius, 0, 0.97, 0.4);
}

export function drawGarden(canvas: SkCanvas, world: World, _area: unknown, art: GardenArt) {
  'worklet';
  const { place, view, cloths, wisps, lamps, round, moon, wand } = world;
  const { over, things } = art;
  const see = (from: number, to: number) => to > view - 20 && from < view + place.view + 20;
  over.setAlphaf(1);
  drawStill(canvas, art.sky, over);
  if (world.pale > 0) {
    const { x, y, radius } = paleAt(world);
    over.setAlphaf(0.66);
    drawStamp(canvas, art.moon, x, y, radius, over);
    over.setAlphaf(1);
  }
  canvas.save();
  canvas.translate(0, place.ground);
  canvas.scale(place.scale, place.scale);
  canvas.save();
  canvas.translate(-0.22 * view, 0);
  drawStill(canvas, art.hills, over);
  canvas.restore();
  // Evening comes with the moon.
  if (moon > 0) {
    art.dusk.setAlphaf(0.72 * smoothstep(0.2, 0.9, moon));
    canvas.drawRect({ x: -20, y: -1200, width: 2000, height: 2000 }, art.dusk);
  }
  canvas.translate(-view, 0);
  drawMoon(canvas, world, art);
  if (see(STREET.from, STREET.to)) {
    canvas.save();
    canvas.translate(STREET.from - 20, 0);
    drawStill(canvas, art.street, over);
    if (moon > 0) {
      over.setAlphaf(0.9 * smoothstep(0.25, 0.9, moon));
      drawStill(canvas, art.lateStreet, over);
      over.setAlphaf(1);
    }
    canvas.restore();
  }
  if (view < WALL.x) {
    canvas.save();
    canvas.clipRect({ x: -50, y: -400, width: WALL.x + 60, height: 460 }, ClipOp.Intersect, false);
    canvas.translate(0.4 * view, 0);
    drawStill(canvas, art.bushes, over);
    canvas.restore();
  }
  drawStill(canvas, art.lawn, over);
  if (see(440, 880)) {
    drawStill(canvas, art.rope, over);
    CLOTHS.forEach(({ x }, n) => {
      if (world.taken.includes(n)) return;
      canvas.save();
      canvas.translate(x, 5 - LINE.high);
      canvas.skew(-0.5 * clamp(cloths[n].lean, -0.6, 0.6), 0);
      drawStill(canvas, art.cloths[n], things);
      canvas.restore();
    });
  }
  if (see(CACTUS.x - 70, CACTUS.x + 70)) {
    drawSoft(canvas, CACTUS.x + 12, 6, 62, 0.3, art.shade);
    drawStamp(canvas, art.cactus, CACTUS.x, 5, 1, things);
  }
  if (see(STREET.from, STREET.to)) {
    drawPeople(canvas, world, art);
    drawFallen(canvas, world, art);
  }
  if (see(WALL.x, WALL.x + WALL.wide)) drawStamp(canvas, art.wall, WALL.x, 6, 1, over);
  if (isEvening(round))
    LAMPS.forEach((x, n) => {
      drawStamp(canvas, art.lamp, x, 4, 1, things);
      drawSoft(canvas, x, -66, 96, 0.85 * lamps[n], art.glow);
    });
  if (see(0, 160)) {
    drawSoft(canvas, BOTTLE.x + 10, 8, 70, 0.3, art.shade);
    if (!wand.held) drawWand(canvas, world, art);
    drawStamp(canvas, art.bottle, BOTTLE.x, 6, 1, things);
  }
  drawBirds(canvas, world, art);
  if (wand.held) drawWand(canvas, world, art);
  drawBubbles(canvas, world, art);
  for (const { x, y, turn, long, age } of wisps) {
    over.setAlphaf(0.5 * smoothstep(0, 0.12, age) * (1 - age / 0.7));
    drawStamp(
      canvas,
      art.wisp,
      x + 50 * age * Math.cos(turn),
      y + 50 * age * Math.sin(turn),
      0.6 + 0.5 * long,
      over,
      (turn * 180) / Math.PI,
    );
  }
  canvas.restore();
}
