import { BlendMode, ClipOp, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { newTints } from '../../shared/atlas/tints';
import { guestPlaces } from '../../shared/bees/sheet';
import { letterPlaces } from '../../shared/clay/letters';
import { paintTiledRoom } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { type Brushes, drawFlower, drawStem, drawThing, newMesh, ROWS } from './flower';
import { type Garden, type Grown, type Kept, newGarden, type Petal } from './garden';
import { heartOf, type Places } from './places';
import { BED, thingPlaces } from './sheet';
export type GardenArt = Brushes & {
  room: SkImage;
  /** All flowers of the bed, as they stand there. */
  crowd: Still;
};

const TONE = { wall: [142, 166, 116] as const, night: [40, 56, 46] as const };

/** It is as long as the longest word. */
function carrotOf(worded: Petal[], reach: number) {
  'worklet';
  let longest = 0;
  for (const { word } of worded) longest = Math.max(longest, word.length);
  return 0.24 * reach * longest;
}

/** Where the flower is on its way into the bed: it is lifted out, and set down among the others. */
function pose({ places, planted, slot, x, y, rule, worded }: Garden) {
  'worklet';
  const { head, reach, foot, stands } = places;
  // As long as it is looked at it stands in front, large enough to be read; with the next one it steps back to its place.
  const side = stands[slot].x < head.x ? -1 : 1;
  const stand = { x: head.x + side * 0.11 * places.width, y: foot.y + 4, size: 0.7, tall: 0.7 * (foot.y - head.y) };
  const carrot = rule === 'carrot' ? carrotOf(worded, reach) : 0;
  const [lifted, set] = [smoothstep(0, 0.35, planted), smoothstep(carrot ? 0.62 : 0.25, carrot ? 0.94 : 0.82, planted)];
  const lands = planted > 0.82 ? Math.sin(Math.PI * smoothstep(0.82, 1, planted)) : 0;
  const size = lerp(1, stand.size, set);
  const up = -(carrot ? 1.06 * carrot : 70) * lifted * (1 - set);
  const fromX = head.x + (x.at * reach) / 100;
  const fromY = head.y + (y.at * reach) / 100;
  const arc = Math.sin(Math.PI * set);
  const long = lerp(foot.y - head.y, stand.tall, set);
  const bottom = lerp(foot.y, stand.y, set) + up - 40 * arc + 4 * lands;
  return {
    x: lerp(fromX, stand.x, set),
    y: planted > 0 ? bottom - long + 5 * lands : fromY,
    size,
    foot: { x: lerp(foot.x, stand.x, set), y: bottom },
    carrot: carrot * (1 - smoothstep(0.5, 1, set)) * lerp(1, size, set),
  };
}

/** A flower from the bed, held up between the finger and the eye. */
function drawRead(canvas: SkCanvas, { places, reads, near }: Garden, art: GardenArt) {
  'worklet';
  if (reads < 0 || near < 0.01 || !art.bed[reads]) return;
  const from = heartOf(places, reads);
  const { width, reach, stands } = places;
  const size = (reach / 100) * lerp(stands[reads % stands.length].size, 0.9, near);
  const side = 1.7 * reach;
  const x = lerp(from.x, Math.min(width - side, Math.max(side, from.x)), near);
  const y = from.y - 1.9 * reach * near;
  // All else steps back for it.
  art.veil.setAlphaf(0.55 * near);
  canvas.drawRect({ x: 0, y: 0, width, height: places.height }, art.veil);
  drawLight(canvas, x + 20, y + 30, 260 * size, 0.5 * near, art.shade);
  drawStem(canvas, art, from, x, y, 4 + 3 * near, false);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(size, size);
  drawFlower(canvas, art.bed[reads], art);
  canvas.restore();
}

/** The flowers of the bed. When a root holds on, they lean over to it and help. */
function drawCrowd(canvas: SkCanvas, { places, lean }: Garden, art: GardenArt) {
  'worklet';
  if (Math.abs(lean.at) < 0.004) return drawStill(canvas, art.crowd, art.plain);
  const { width, height, foot } = places;
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.translate(0, foot.y);
    canvas.skew(side * 0.5 * lean.at, 0);
    canvas.translate(0, -foot.y);
    canvas.clipRect({ x: side < 0 ? -width : width / 2, y: 0, width: 1.5 * width, height }, ClipOp.Intersect, true);
    drawStill(canvas, art.crowd, art.plain);
    canvas.restore();
  }
}

export function drawGarden(canvas: SkCanvas, world: Garden, _area: unknown, art: GardenArt) {
  'worklet';
  const { places, path, turn, wide, letters } = world;
  const { reach } = places;
  drawThing(canvas, art.room, Skia.XYWHRect(0, 0, art.room.width(), art.room.height()), 0, 0, places.width, places.height, art.plain);
  drawCrowd(canvas, world, art);
  const now = pose(world);
  const scale = (reach / 100) * now.size;
  // Its shade lies on the wall behind it, softly and far off.
  let open = 0;
  for (const { curl } of world.lettered) open += clamp(1.2 - 0.4 * curl.at, 0.35, 1) / 5;
  const wall = now.size * open;
  drawLight(canvas, now.x + 62 * wall, now.y + 84 * wall, 2.1 * reach * wall, art.dark ? 0.5 : 0.34, art.shade);
  if (art.dark) drawLight(canvas, now.x, now.y, 3 * reach * wall, 0.2, art.glow);
  drawStem(canvas, art, now.foot, now.x, now.y, 0.1 * reach * lerp(now.size, 1, 0.1), true);
  if (world.planted > 0 && now.carrot > 1) {
    canvas.save();
    // It comes out of the earth bit by bit.
    canvas.clipRect({ x: 0, y: 0, width: places.width, height: places.foot.y + 2 }, ClipOp.Intersect, true);
    drawStamp(canvas, art.carrot, now.foot.x, now.foot.y, now.carrot, art.plain, 3 * Math.sin(9 * world.planted));
    canvas.restore();
  } else if (world.planted > 0 && world.planted < 0.82) {
    for (let n = -2; n <= 2; n++)
      canvas.drawLine(now.foot.x + 2 * n, now.foot.y - 3, now.foot.x + 6 * n, now.foot.y + 17 - 3 * Math.abs(n), art.root);
  }
  const lip = 56 * lerp(now.size, 1, 0.15) * (reach / 100);
  drawThing(canvas, art.things, art.thing.lip, now.foot.x - lip / 2, now.foot.y - 0.26 * lip, lip, (24 / 56) * lip, art.plain);
  canvas.save();
  canvas.translate(now.x, now.y);
  canvas.scale(scale * (1 + 0.04 * wide), scale * (1 + 0.04 * wide));
  canvas.rotate((180 / Math.PI) * turn.at, 0, 0);
  drawFlower(canvas, world, art);
  canvas.restore();
  if (world.sprout > 0) {
    // Something comes up already, where it stood.
    const up = 1 - (1 - world.sprout) ** 3;
    const { foot } = places;
    drawStem(canvas, art, foot, foot.x - 3 * up, foot.y - 0.44 * reach * up, 0.055 * reach * up, true);
  }
  drawRead(canvas, world, art);
  const { x, y, size } = places.word;
  const step = 0.74 * size;
  for (let n = 0; n < path.length; n++) {
    const glyph = art.glyphs[letters.charCodeAt(path[n]) - 97];
    const side = 1.35 * size;
    drawThing(canvas, art.images[1], glyph, x + (n - (path.length - 1) / 2) * step - side / 2, y - side / 2, side, side, art.plain);
  }
}

function paintEarth(canvas: SkCanvas, { bed: { x, y, scale } }: Places, bed: SkImage, { dark, plain }: Brushes) {
  const [width, height] = [BED.width * scale, BED.height * scale];
  canvas.drawOval(
    { x: x - 0.46 * width, y: y - 0.06 * height, width: 0.99 * width, height: 0.66 * height },
    fill(dark ? '#030805' : '#24341C', 0.55, 14),
  );
  const whole = { x: 0, y: 0, width: bed.width(), height: bed.height() };
  drawThing(canvas, bed, Skia.XYWHRect(0, 0, whole.width, whole.height), x - width / 2, y - height / 2, width, height, plain);
}

/** At night the bed is closed; whoever holds one up can read it all the same. */
const NIGHT = { from: 21, to: 6 };
const isNight = (hour: number) => hour >= NIGHT.from || hour < NIGHT.to;

/** What has been planted, each flower with its own words. */
function paintCrowd(canvas: SkCanvas, places: Places, flowers: readonly Grown[], art: Brushes) {
  const night = isNight(new Date().getHours());
  flowers
    .map((flower, n) => ({ flower, n, stand: places.stands[n] }))
    .sort((a, b) => a.stand.y - b.stand.y)
    .forEach(({ flower, n, stand }) => {
      art.bed[n] = newGarden(flower, places);
      const shown = night ? newGarden({ ...flower, words: flower.words.slice(0, 0), shut: [0, 1, 2, 3, 4] }, places) : art.bed[n];
      const size = (places.reach / 100) * stand.size * (night ? 1.5 : 1);
      const top = heartOf(places, n);
      drawLight(canvas, stand.x + 8, stand.y + 1, 20, 0.5, art.shade);
      drawStem(canvas, art, stand, top.x, top.y, 3.4 + 1.1 * hash01(n + 9), true);
      canvas.save();
      canvas.translate(top.x, top.y);
      canvas.scale(size, size);
      canvas.rotate(24 * (hash01(n + 5) - 0.5), 0, 0);
      drawFlower(canvas, shown, art);
      canvas.restore();
    });
}

/** A carrot, one long, its shoulders at 0, 0. */
function paintCarrot(canvas: SkCanvas) {
  const body = shape('M-0.13 0.02 C-0.15 -0.05 0.15 -0.05 0.13 0.02 C0.13 0.3 0.05 0.72 0.005 0.99 C-0.03 0.72 -0.13 0.3 -0.13 0.02Z');
  canvas.drawPath(
    body,
    across(
      [-0.14, 0.1],
      [0.14, 0.16],
      [
        [0, '#FFB870'],
        [0.3, '#F58E3C'],
        [0.75, '#DE6A22'],
        [1, '#A8460F'],
      ],
    ),
  );
  for (let n = 0; n < 9; n++) {
    const y = 0.08 + 0.095 * n;
    const half = 0.125 * (1 - 0.95 * y);
    const from = n % 2 ? -half : -0.1 * half;
    canvas.drawLine(from, y, from + 0.9 * half, y + 0.008, line('#8E3A0C', 0.009, 0.5));
    canvas.drawLine(from, y + 0.011, from + 0.8 * half, y + 0.018, line('#FFD0A0', 0.006, 0.5));
  }
}

export async function paintGarden(places: Places, { dark }: Pick<Looks, 'dark'>, { bed: flowers }: Pick<Kept, 'bed'>): Promise<GardenArt> {
  const names = ['word-garden-petals', 'clay-letters', 'word-garden-things', 'spelling-hive-guests', 'word-garden-bed'] as const;
  const [petals, letters, things, guests, bed] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const art: Brushes = {
    images: [petals, letters],
    things,
    guests,
    thing: thingPlaces(),
    guest: guestPlaces(),
    glyphs: letterPlaces(),
    behind: newMesh(5, ROWS, petals),
    names: newMesh(25, 2, letters),
    before: newMesh(5, ROWS, petals, 5),
    letters: newMesh(5, 2, letters),
    pollen: newTints([-4, -4, 8, 8], 1, 140, 4, (canvas) => {
      canvas.drawCircle(0.5, 0.9, 2.5, fill('#5A2A10', 0.4, 0.7));
      canvas.drawCircle(0, 0, 2.2, fill('#FFC83A'));
      canvas.drawCircle(-0.6, -0.7, 0.9, fill('#FFF1B0'));
    }),
    plain: newPaint(),
    stem: [line('#3F7A45', 10), line('#62AB5E', 7), line('#A6DC8E', 2, 0.8)],
    shade: softLight(dark ? '#020604' : '#1C2A14'),
    glow: softLight('#FFE2C0', undefined, BlendMode.Screen),
    bed: [],
    drop: paintStill(
      [-1.3, -1.3, 2.6, 2.6],
      (canvas) => {
        // One sees the petal through it; its light gathers at the far side.
        canvas.drawCircle(0.14, 0.22, 1, fill('#4A0C28', 0.4, 0.1));
        canvas.drawCircle(0, 0, 0.94, fill('#F6B8CC', 0.5));
        canvas.drawCircle(0.24, 0.3, 0.52, fill('#FFF0F4', 0.55, 0.16));
        canvas.drawCircle(-0.36, -0.38, 0.2, fill('#FFFFFF', 0.95));
      },
      20,
    ),
    carrot: paintStill([-0.2, -0.1, 0.4, 1.14], paintCarrot, 260),
    bud: fill('#7A2244'),
    root: line('#C79B74', 2.4),
    veil: fill(dark ? '#1B2A20' : '#8DA374'),
    dark,
  };
  const room = paintTiledRoom(places.width, places.height, places.bed.y - 40, TONE, dark, (canvas) => paintEarth(canvas, places, bed, art));
  bed.dispose();
  const top = places.head.y - places.reach;
  const crowd = paintStill([0, top, places.width, places.foot.y + 40 - top], (canvas) => paintCrowd(canvas, places, flowers, art));
  return { ...art, room, crowd };
}

export function freeGarden({ room, images, things, guests, pollen, crowd, drop, carrot }: GardenArt) {
  'worklet';
  for (const image of [room, ...images, things, guests, pollen.dots.image, crowd.image, drop.image, carrot.image]) image.dispose();
}
