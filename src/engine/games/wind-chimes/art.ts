import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, oval, unsmoothed } from '@/kit/canvas/brush';
import { type Dusk, duskAt, newDusk } from '@/kit/canvas/dusk';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawSprites, newSprites, putSprite, type Sprites } from '@/kit/canvas/sprites';
import { drawStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { type BirdArt, drawBird, drawFlown, paintBird } from './bird';
import { CLAPPER, DISC, LEAF, LEAF_DEEP, LEAN, PLATE, RING, TUBE } from './looks';
import type { Chimes, Place, Tube } from './sim';
import { FAR, ridgeAt, VALLEY, WINDOWS } from './valley';

const COLOURS = {
  light: { grass: ['#3A5C6C', '#4F7884', '#6C9896'], cord: '#E8ECF0', glow: 0.75 },
  dark: { grass: ['#0F1928', '#182A3C', '#24404E'], cord: '#9498B4', glow: 1 },
} as const;

const LIGHT = ['wind-chimes-valley', 'wind-chimes-plate', 'wind-chimes-disc', 'wind-chimes-tubes', 'wind-chimes-leaf'] as const;
const DARK = [
  'wind-chimes-valley-dark',
  'wind-chimes-plate-dark',
  'wind-chimes-disc-dark',
  'wind-chimes-tubes-dark',
  'wind-chimes-leaf-dark',
] as const;

export type ChimesArt = {
  valley: Still;
  /** The meadow in front, and its grass that bends. */
  grass: Sprites;
  /** Of each tuft: where it stands, from 0 to 1, how large it is, and how it leans by itself. */
  tufts: { x: number; size: number; lean: number }[];
  plate: Still;
  disc: Still;
  leaf: Still;
  tubes: SkImage;
  /** Of each matter: the cut end above, what is stretched, the end below. */
  parts: SkRect[][];
  plain: SkPaint;
  /** The chimes themselves, and what dusk leaves of their colours, step by step. */
  near: SkPaint;
  dusks: SkColorFilter[];
  ghost: SkPaint;
  cord: SkPaint;
  small: SkPaint;
  night: Dusk;
  lights: Sprites;
  bird: BirdArt;
  breeze: Soft;
  shine: Soft;
  glow: number;
};

const BLADES = 130;

export async function paintChimes(_: Place, { dark, area }: Looks): Promise<ChimesArt> {
  const [valley, plate, disc, tubes, leaf] = await Promise.all((dark ? DARK : LIGHT).map((name) => loadImage(artPictures[name])));
  const colours = COLOURS[dark ? 'dark' : 'light'];
  const box = ({ x, y, width, height }: typeof PLATE) => [x, y, width, height] as const;
  const { width, height, cap, detail } = TUBE;
  const cut = (matter: number, y: number, high: number) =>
    Skia.XYWHRect(matter * width * detail, y * detail, width * detail, high * detail);
  const cord = line(colours.cord, 2.4);
  return {
    valley: stillOf(valley, [0, 0, area.width, area.height]),
    grass: newSprites(3, [-14, -62, 28, 66], BLADES, (canvas, kind) => {
      for (const [x, lean, high] of [
        [-7, -5, 40],
        [-3, -3, 54],
        [1, 3, 60],
        [5, 6, 44],
        [8, 8, 32],
      ]) {
        const blade = Skia.PathBuilder.Make()
          .moveTo(x * 0.5 - 1.3, 3)
          .quadTo(x * 0.6, -0.5 * high, x * 0.6 + lean, -high)
          .quadTo(x * 0.6 + 2.4, -0.5 * high, x * 0.5 + 1.6, 3)
          .close()
          .detach();
        canvas.drawPath(blade, fill(colours.grass[(kind + (high > 50 ? 1 : 0)) % 3]));
      }
    }),
    tufts: Array.from({ length: BLADES }, (_, n) => ({
      x: (n + hash01(n)) / BLADES,
      size: 0.55 + 0.5 * hash01(n + 77) + 0.1 * (n % 3),
      lean: 0.12 * (hash01(n + 5) - 0.5),
    })),
    plate: stillOf(plate, box(PLATE)),
    disc: stillOf(disc, box(DISC)),
    leaf: stillOf(leaf, box(LEAF)),
    tubes,
    bird: paintBird(),
    parts: [0, 1, 2].map((matter) => [cut(matter, 0, cap), cut(matter, cap, height - 2 * cap), cut(matter, height - cap, cap)]),
    plain: unsmoothed(),
    near: unsmoothed(),
    dusks: Array.from({ length: 32 }, (_, n) => {
      const late = (n / 31) * (dark ? 0.4 : 1);
      return colourShare(1 - 0.42 * late, 1 - 0.4 * late, 1 - 0.2 * late);
    }),
    ghost: unsmoothed(),
    cord,
    small: line(colours.cord, 1.5, 0.85),
    night: newDusk(dark ? '#6464A4' : '#6D6AA4'),
    // a lit window, its shine, a tone on its way, and a loose leaf
    lights: newSprites(4, [-24, -24, 48, 48], 190, (canvas, kind) => {
      if (kind === 0) canvas.drawRect(Skia.XYWHRect(-8, -10, 16, 20), fill('#FFD98A'));
      else if (kind === 3) {
        canvas.rotate(38, 0, 0);
        canvas.drawOval(oval(0, 0, 11, 4.6), fill(dark ? '#A06848' : '#E08E54'));
        canvas.drawLine(-11, 0, 11, 0, line('#8A4A2A', 1, 0.6));
      } else {
        for (const [r, a] of kind === 1
          ? [
              [22, 0.1],
              [16, 0.12],
              [11, 0.16],
              [6, 0.2],
            ]
          : [
              [18, 0.1],
              [10, 0.22],
              [5, 0.6],
              [2.8, 1],
            ])
          canvas.drawCircle(0, 0, r, fill(kind === 1 ? '#FFB85C' : '#FFF2C8', a, r / 5));
      }
    }),
    breeze: newSoft(dark ? '#8C9CD8' : '#FFF6EC', 40, BlendMode.Plus),
    shine: newSoft('#FFFFFF', 40, BlendMode.Plus),
    glow: colours.glow,
  };
}

export function freeChimes({ grass, lights, bird, breeze, shine }: ChimesArt) {
  'worklet';
  for (const image of [...bird.images, grass.dots.image, lights.dots.image, breeze.spot.image, shine.spot.image]) image.dispose();
}

/** Like `putSprite`, but turned about its 0, 0. */
function putTurned({ dots, kinds, places, left, top }: Sprites, kind: number, x: number, y: number, scale: number, turn: number) {
  'worklet';
  const at = dots.places.length;
  if (at >= places.length) return;
  const [c, s] = [scale * Math.cos(turn), scale * Math.sin(turn)];
  places[at].set(c, s, x + c * left - s * top, y + s * left + c * top);
  dots.places.push(places[at]);
  dots.sprites.push(kinds[kind]);
}

/** For people who want no motion things hang almost still. */
const CALM = 0.12;

function drawTube(canvas: SkCanvas, tube: Tube, still: boolean, art: ChimesArt) {
  'worklet';
  const { around, matter, length, rung, loud } = tube;
  const [x, z] = still ? [CALM * tube.x, CALM * tube.z] : [tube.x, tube.z];
  const [px, pz] = [RING.r * Math.cos(around), RING.r * Math.sin(around)];
  const [above, middle, below] = art.parts[matter];
  const { width, cap } = TUBE;
  const rings = loud * Math.exp(-1.1 * rung);
  canvas.save();
  canvas.translate(px, RING.top + 0.72 * LEAN * pz);
  canvas.rotate((-Math.atan(x) * 180) / Math.PI, 0, 0);
  canvas.drawLine(0, -20, 0, 8, art.small);
  const long = length + LEAN * z * length;
  const part = (from: SkRect, top: number, high: number, dx: number, paint: SkPaint) => {
    'worklet';
    canvas.drawImageRectOptions(
      art.tubes,
      from,
      { x: dx - width / 2, y: top, width, height: high },
      FilterMode.Linear,
      MipmapMode.None,
      paint,
    );
  };
  // The eye still sees where it was a moment ago.
  if (rings > 0.05 && !still) {
    art.ghost.setAlphaf(0.36);
    const off = 3.4 * Math.min(1, 1.4 * rings);
    for (const side of [-off, off]) {
      canvas.save();
      canvas.skew(side / long, 0);
      part(above, 0, cap, 0, art.ghost);
      part(middle, cap, long - 2 * cap, 0, art.ghost);
      part(below, long - cap, cap, 0, art.ghost);
      canvas.restore();
    }
  }
  const shift = still ? 0 : 1.6 * rings * Math.cos(47 * rung);
  part(above, 0, cap, 0.4 * shift, art.near);
  part(middle, cap, long - 2 * cap, shift, art.near);
  part(below, long - cap, cap, shift, art.near);
  // The stroke runs down the tube as a light.
  if (rings > 0.03) {
    const run = Math.min(1, 2.2 * rung);
    canvas.save();
    canvas.translate(-5, lerp(CLAPPER.deep - RING.top, long - 16, run));
    canvas.scale(0.42, 2.2);
    drawSoft(canvas, 0, 0, 26, 0.95 * Math.sqrt(rings) * (1 - 0.6 * run), art.shine);
    canvas.restore();
  }
  canvas.restore();
}

/** Chimes far away: a few lines that swing. */
function drawFar(canvas: SkCanvas, x: number, y: number, size: number, swings: number, time: number, art: ChimesArt) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  canvas.drawLine(0, -26, 0, 0, art.small);
  canvas.drawLine(-13, 0, 13, 0, art.cord);
  for (let n = 0; n < 5; n++) {
    const lean = 7 * swings * Math.sin(5 * time + 1.3 * n);
    canvas.drawLine(-11 + 5.5 * n, 2, -11 + 5.5 * n + lean, 24 + 5 * ((2 * n) % 3), art.small);
  }
  canvas.restore();
  drawSoft(canvas, x, y + 14 * size, 34 * size, 0.7 * swings * (0.7 + 0.3 * Math.sin(17 * time)), art.shine);
}

/** The more windows are lit, the later it is. */
function duskOf(lights: readonly number[]) {
  'worklet';
  let lit = 0;
  for (const light of lights) lit += light;
  return smoothstep(0, 22, lit);
}

function drawBehind(canvas: SkCanvas, chimes: Chimes, { width, height }: PlayArea, art: ChimesArt) {
  'worklet';
  const { place, still, gusts, lights, tubes, time, wind } = chimes;
  const motes = still ? [] : chimes.motes;
  if (time < 0.1) {
    // Under the valley: a card that learns how to draw wind and tones with the first gust makes it stutter.
    drawSoft(canvas, 0.5 * width, 0.5 * height, 60, 0.5, art.breeze);
    putSprite(art.lights, 2, 0.5 * width, 0.5 * height, 0.5, 0.5);
    drawSprites(canvas, art.lights);
    canvas.save();
    canvas.rotate(3, 0, 0);
    canvas.skew(0.02, 0);
    art.ghost.setAlphaf(0.36);
    const to = { x: 0.5 * width, y: 0.3 * height, width: TUBE.width, height: 200 };
    canvas.drawImageRectOptions(art.tubes, art.parts[0][1], to, FilterMode.Linear, MipmapMode.None, art.ghost);
    canvas.restore();
  }
  drawStill(canvas, art.valley, art.plain);
  const dusk = duskOf(lights);
  if (dusk > 0) canvas.drawRect({ x: 0, y: 0, width, height }, duskAt(art.night, (art.glow === 1 ? 0.4 : 0.92) * dusk));
  // One sees the wind on the hills as it goes from one to the next.
  for (const { age, way, strength } of gusts) {
    for (let hill = 0; hill < 4; hill++) {
      const t = (age - 0.35 - 1.15 * (3 - hill)) / 2.1;
      if (t <= 0 || t >= 1) continue;
      const x = way > 0 ? lerp(-0.2, 1.2, t) : lerp(1.2, -0.2, t);
      canvas.save();
      canvas.translate(x * width, height * (ridgeAt(hill, x) + 0.026));
      canvas.scale(1, 0.17);
      drawSoft(canvas, 0, 0, 0.34 * width, 0.3 * strength * Math.sin(Math.PI * t), art.breeze);
      canvas.restore();
    }
  }
  const [wide, high] = [width / VALLEY.width, height / VALLEY.height];
  for (let at = 0; at < lights.length; at++) {
    if (lights[at] === 0) continue;
    const { x, y, dx, dy, size } = WINDOWS[at];
    const flicker = 1 - 0.5 * (1 - lights[at]) * (1 + Math.sin(40 * lights[at]));
    putSprite(art.lights, 1, x * width + dx * wide, y * height + dy * high, 0.32 * size + 0.2, 0.9 * art.glow * flicker);
    putSprite(art.lights, 0, x * width + dx * wide, y * height + dy * high, size / 8, flicker);
  }
  drawSprites(canvas, art.lights);
  FAR.forEach(({ x, y, size }, at) => {
    drawFar(canvas, x * width, y * height, size, clamp(chimes.answers[at], 0, 1), time, art);
  });

  // Tones, on their way to a window.
  for (const { at, window, age, life } of motes) {
    const t = age / life;
    const { x, y, dx, dy } = WINDOWS[window];
    const { around, length } = tubes[at];
    const [fx, fy] = [place.x + place.scale * RING.r * Math.cos(around), place.y + place.scale * (RING.top + length)];
    const go = t * t * (3 - 2 * t);
    const drift = Math.sin(Math.PI * t) * (34 * Math.sin(2.2 * age + window) + 30 * Math.sign(wind || 1));
    const px = lerp(fx, x * width + dx * wide, go) + drift;
    const py = lerp(fy, y * height + dy * high, go) - 34 * Math.sin(Math.PI * t) * (0.4 + 0.6 * Math.sin(1.7 * window));
    putSprite(art.lights, 2, px, py, lerp(0.95, 0.26, go), Math.min(1, 7 * t) * (0.75 + 0.25 * Math.sin(11 * age + window)));
  }
  // Leaves that it takes along.
  for (const { age, way, strength } of gusts) {
    const leaves = still ? 0 : Math.round(8 * strength);
    for (let n = 0; n < leaves; n++) {
      const t = (age - 0.09 * n) / (1.5 + 0.6 * hash01(n));
      if (t <= 0 || t >= 1) continue;
      const x = way > 0 ? lerp(-0.1, 1.1, t) : lerp(1.1, -0.1, t);
      const y = 0.2 + 0.55 * hash01(n + 7) + 0.05 * Math.sin(6 * t + n) + 0.06 * t;
      putSprite(art.lights, 3, x * width, y * height, 0.4 + 0.5 * hash01(n + 3), 0.9);
    }
  }
  drawSprites(canvas, art.lights);
}

export function drawChimes(canvas: SkCanvas, chimes: Chimes, area: PlayArea, art: ChimesArt) {
  'worklet';
  const { place, tubes, still, time } = chimes;
  const calm = still ? CALM : 1;
  const wind = calm * chimes.wind;
  const clapper = { x: calm * chimes.clapper.x, z: calm * chimes.clapper.z };
  // A finger that holds the leaf still moves it.
  const own = chimes.tugs ? 1 : calm;
  const leaf = { x: own * chimes.leaf.x, z: own * chimes.leaf.z };
  drawBehind(canvas, chimes, area, art);
  const share = art.dusks[Math.round(duskOf(chimes.lights) * (art.dusks.length - 1))];
  art.near.setColorFilter(share);
  art.grass.dots.paint.setColorFilter(share);

  // The grass in front bends as the gust goes through it.
  const gale = 0.62 * clamp(wind, -1.2, 1.2);
  for (let n = 0; n < BLADES; n++) {
    const { x, size, lean } = art.tufts[n];
    const bend = gale * (0.7 + 0.3 * Math.sin(7 * time - 9 * x)) + 0.05 * Math.sin(1.3 * time + 11 * x);
    putTurned(art.grass, n % 3, x * area.width, area.height + 6 * (n % 3) - 2, size, bend + lean);
  }
  drawSprites(canvas, art.grass);

  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  const hangs = (place.hangs - place.y) / place.scale;
  canvas.drawLine(0, hangs, 0, Math.max(hangs, -120), art.cord);
  for (const tube of tubes) if (Math.sin(tube.around) < -0.1) drawTube(canvas, tube, chimes.still, art);

  // The cord from the plate through the clapper to the leaf.
  const [cx, cy] = [clapper.x, CLAPPER.deep + LEAN * clapper.z];
  const long = LEAF_DEEP - CLAPPER.deep;
  const lean = Math.atan((leaf.x - cx) / (0.85 * long));
  const [lx, ly] = [cx + long * Math.sin(lean), cy + long * Math.cos(lean) + LEAN * (leaf.z - clapper.z)];
  canvas.drawLine(0, 10, cx, cy, art.cord);
  canvas.drawLine(cx, cy + 8, lx, ly, art.cord);
  canvas.save();
  canvas.translate(cx, cy);
  canvas.rotate((-Math.atan(cx / CLAPPER.deep) * 180) / Math.PI, 0, 0);
  canvas.scale(CLAPPER.r / 33, CLAPPER.r / 33);
  drawStill(canvas, art.disc, art.near);
  canvas.restore();

  for (const tube of tubes) if (Math.sin(tube.around) >= -0.1) drawTube(canvas, tube, chimes.still, art);
  canvas.save();
  canvas.translate(lx, ly);
  canvas.rotate((-lean * 180) / Math.PI - 16 * clamp(wind, -1, 1), 0, 0);
  // It turns on its cord.
  canvas.scale(0.72 + 0.28 * Math.cos(0.9 * Math.sin(0.8 * time) + 2 * wind), 1);
  drawStill(canvas, art.leaf, art.near);
  canvas.restore();
  drawStill(canvas, art.plate, art.near);
  drawBird(canvas, chimes, art.bird, art.near);
  canvas.restore();
  drawFlown(canvas, chimes, area, art.bird, art.near);
}
