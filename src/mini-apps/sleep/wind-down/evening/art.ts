import type { SkCanvas, SkImage, SkPaint, SkRect } from '@shopify/react-native-skia';
import { FilterMode, MipmapMode, Skia } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, fill, inside, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { hash01, lerp } from '@/kit/numbers/random';
import { paintTown, TOWN_LIGHTS, type TownLight, topOfTown } from './houses';
import { MOON } from './pictures';
import { HOURS, type Hour, paintSky } from './sky';
import { drawStars, freeStars, paintStars, type StarGroup } from './stars';
import { type House, type LitWindow, type Moon, makeHouses, makeStars, moonAt, PANE, type Star, starlight, windowLight } from './town';

export type EveningSize = {
  width: number;
  /** Of the sky that belongs to the town, and how much more there is above it. */
  height: number;
  above: number;
  /** Where something is written over the sky, from its very top. */
  words: SkRect;
};

/** What the evening is drawn with, made once for each size. */
export type EveningArt = EveningSize & {
  /** At dusk, half-way, and by night. */
  skies: Still[];
  /** At dusk and by night. */
  towns: Still[];
  stars: StarGroup[];
  moon: SkImage;
  halo: SkPaint;
  rooms: Still;
  windows: (LitWindow & { from: SkRect; place: SkRect })[];
  paint: SkPaint;
};

async function paintSkies({ width, height, above }: EveningSize, hours: Hour[]) {
  const [clouds, milkyWay] = await Promise.all(
    (['evening-clouds', 'evening-milky-way'] as const).map((name) => loadImage(artPictures[name])),
  );
  const paint = (hour: Hour) => (canvas: SkCanvas) => {
    canvas.translate(0, -above);
    paintSky(canvas, width, above + height, height, hour, clouds, milkyWay);
  };
  // Soft as they are, one pixel a point is enough.
  const skies = hours.map((hour) => paintStill([0, -above, width, above + height], paint(hour), 1));
  clouds.dispose();
  milkyWay.dispose();
  return skies;
}

function paintTowns({ width, height }: EveningSize, houses: House[], lights: TownLight[]) {
  const top = topOfTown(height);
  return lights.map((light) => paintStill([0, top, width, height - top], (canvas) => paintTown(canvas, houses, width, height, light)));
}

export async function paintEvening(size: EveningSize): Promise<EveningArt> {
  const [skies, moon] = await Promise.all([paintSkies(size, HOURS), loadImage(artPictures['evening-moon'])]);
  const houses = makeHouses(size.width, size.height);
  const rooms = paintRooms();
  return {
    ...size,
    skies,
    towns: paintTowns(size, houses, TOWN_LIGHTS),
    stars: starsOver(size),
    moon,
    halo: softLight('#FFF2D6', [
      [0, '#FFF2D6', 0.55],
      [0.33, '#FFF0D1', 0.42],
      [0.5, '#FFEDD1', 0.17],
      [0.75, '#F5EBE0', 0.045],
      [1, '#F5EBE0', 0],
    ]),
    rooms,
    windows: houses.flatMap((house) => house.windows).map((window, i) => ({ ...window, ...roomBehind(window, i, rooms) })),
    paint: newPaint(),
  };
}

export function freeEvening({ skies, towns, stars, moon, rooms }: EveningArt) {
  'worklet';
  for (const { image } of [...skies, ...towns, rooms]) image.dispose();
  freeStars(stars);
  moon.dispose();
}

/** Behind words stars are small, or they would be read as dots and commas. */
function starsOver({ width, height, above, words }: EveningSize) {
  const behindWords = (x: number, y: number) => x > words.x && x < words.x + words.width && y > words.y && y < words.y + words.height;
  const place = ({ x, y, r }: Star): Star => ({ x, y: y - above, r: behindWords(x, y) ? 0.45 * r : r });
  return paintStars(makeStars(11, 70, width, 0.75 * (above + height)).map((group) => group.map(place)));
}

/** Each of the lit windows looks like one of these. */
const ROOMS = ['#FFE3A0', '#FFD58A', '#FFCB7C', '#FFDDA6', '#FFC272', '#FFE0AE'];
const ROOM = { width: 26, height: 28, margin: 10 };
const PLANT = { x: 0.8, y: 5, width: 2.6, height: 3.4 };
const CAT = shape('M1.6 8V6.2L1.5 4.6L2.3 5.2L3.1 4.6L3.2 6Q4.6 6.4 4.4 8Z');
const BARS = shape(`M${PANE.width / 2} 0V${PANE.height}M0 3.3H${PANE.width}`);

function paintRoom(canvas: SkCanvas, warm: string, room: number) {
  const { width, height } = PANE;
  canvas.drawRect({ x: -1.5, y: -1, width: width + 3, height: height + 2 }, fill('#FFB05C', 0.34, 3.4));
  canvas.drawRect({ x: -0.7, y: -0.7, width: width + 1.4, height: height + 1.4 }, fill('#FFBE68', 0.4, 1));
  const light = across(
    [0, 0],
    [1.5, height],
    [
      [0, '#FFEFC4'],
      [0.35, warm],
      [1, '#F0A050'],
    ],
  );
  canvas.drawRect({ x: 0, y: 0, width, height }, light);
  const curtain = fill('#B0542C', 0.42);
  if (room % 3 === 0) for (const x of [0, width - 1.5]) canvas.drawRect({ x, y: 0, width: 1.5, height }, curtain);
  if (room % 3 === 1) canvas.drawRect({ x: 0, y: 0, width, height: 2.8 }, curtain);
  if (room === 2) canvas.drawOval(PLANT, fill('#463222', 0.7));
  if (room === 5) canvas.drawPath(CAT, fill('#3A241C', 0.82));
  canvas.drawPath(BARS, line('#46261A', 0.5, 0.75));
}

const paintRooms = () =>
  paintStill([0, 0, ROOMS.length * ROOM.width, ROOM.height], (canvas) => {
    for (const [room, warm] of ROOMS.entries()) {
      canvas.save();
      canvas.translate(room * ROOM.width + ROOM.margin, ROOM.margin);
      inside(canvas, shape('M-10-10H16V18H-10Z'), () => paintRoom(canvas, warm, room));
      canvas.restore();
    }
  });

function roomBehind({ x, y }: LitWindow, i: number, { whole }: Still) {
  const [wide, high] = [whole.width / ROOMS.length, whole.height];
  return {
    from: Skia.XYWHRect(Math.floor(hash01(i + 0.4) * ROOMS.length) * wide, 0, wide, high),
    place: Skia.XYWHRect(x - ROOM.margin, y - ROOM.margin, ROOM.width, ROOM.height),
  };
}

/** The town when everybody sleeps, and no moon. */
export type NightArt = { above: number; sky: Still; town: Still; stars: StarGroup[]; paint: SkPaint };

export async function paintNight(size: EveningSize): Promise<NightArt> {
  const [sky] = await paintSkies(size, HOURS.slice(-1));
  const [town] = paintTowns(size, makeHouses(size.width, size.height), TOWN_LIGHTS.slice(-1));
  return { above: size.above, sky, town, stars: starsOver(size), paint: newPaint() };
}

export function freeNight({ sky, town, stars }: NightArt) {
  'worklet';
  sky.image.dispose();
  town.image.dispose();
  freeStars(stars);
}

export function drawNight(canvas: SkCanvas, { sky, town, stars, paint }: NightArt) {
  drawStill(canvas, sky, paint);
  for (const [i, group] of stars.entries()) drawStars(canvas, group, starlight(i, 1));
  drawStill(canvas, town, paint);
}

const WHOLE_MOON = Skia.XYWHRect(0, 0, MOON.side, MOON.side);

function drawMoon(canvas: SkCanvas, { moon, halo, paint }: EveningArt, { x, y, r, glow }: Moon, progress: number) {
  'worklet';
  drawLight(canvas, x, y, 3 * r, glow, halo);
  const half = (r * MOON.side) / 2 / MOON.radius;
  paint.setAlphaf(lerp(0.86, 1, progress)); // at dusk a little of the sky still lies over it
  const place = { x: x - half, y: y - half, width: 2 * half, height: 2 * half };
  canvas.drawImageRectOptions(moon, WHOLE_MOON, place, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** Lays one still over another: fading the upper one blends their colours evenly. */
function fade(canvas: SkCanvas, under: Still, over: Still, share: number, paint: SkPaint) {
  'worklet';
  paint.setAlphaf(1);
  drawStill(canvas, under, paint);
  if (share <= 0) return;
  paint.setAlphaf(share);
  drawStill(canvas, over, paint);
}

/** The evening as far as it has gone: `progress` is 0 at dusk and 1 by night. */
export function drawEvening(canvas: SkCanvas, art: EveningArt, progress: number) {
  'worklet';
  const { skies, towns, stars, rooms, windows, paint } = art;
  const hour = progress < 0.5 ? 0 : 1;
  fade(canvas, skies[hour], skies[hour + 1], 2 * progress - hour, paint);

  const moon = moonAt(art, progress);
  for (let i = 0; i < stars.length; i++) drawStars(canvas, stars[i], starlight(i, progress), moon);
  drawMoon(canvas, art, moon, progress);

  fade(canvas, towns[1], towns[0], 1 - progress, paint);
  for (const { dark, from, place } of windows) {
    const light = windowLight(dark, progress);
    if (light === 0) continue;
    paint.setAlphaf(light);
    canvas.drawImageRectOptions(rooms.image, from, place, FilterMode.Linear, MipmapMode.None, paint);
  }
}
