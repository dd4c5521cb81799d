import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { drawGlow, drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { freeFilm } from '../../shared/wiping/film';
import { drawHead, freeBody, freeFace, paintBody, paintFace, type Strokes } from './body';
import { drawFur, freeBrush, newBrush } from './coat';
import { drawFoam, type Foam, newFoam } from './foam';
import { growFur, PART } from './fur';
import { DOGS, FOAM, TUB } from './looks';
import { paintPhotos } from './photos';
import { paintShower, paintTowel } from './tools';
import { drawBubbles, drawDrops, drawJets, drawRuns, newWater, type Water } from './water';
import type { Kept, Place, World } from './world';

export type DogArt = Strokes & {
  wall: Still;
  /** Who has been here before, as he went home. */
  photos: Still;
  /** The tub, and what of it stands before him. */
  tub: Still;
  front: Still;
  /** The same, with his mud in it. */
  murk: Still;
  shade: SkPaint;
  foam: Foam;
  water: Water;
  shower: Still;
  towel: Still;
  day: SkPaint;
};

export const ROOMS = {
  light: { wall: ['#F4C3CD', '#E8AEBB', '#D598A8'], pane: '#FFFFFF', shine: 0.3, lit: [1, 1, 1] },
  dark: { wall: ['#5E3546', '#432433', '#2B1521'], pane: '#FFC9D8', shine: 0.07, lit: [0.8, 0.7, 0.79] },
} as const;

function paintWall({ width, height, x, y, scale }: Place, dark: boolean) {
  const room = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, room, 0.12);
      drawGlow(canvas, [x - 70 * scale, y], 360 * scale, room.pane, 0.8 * room.shine);
    },
    0.5,
  );
}

/** The foam before him. */
function paintFront(foam: Foam, mud: number) {
  const lumps = Array.from({ length: 27 }, (_, i) => {
    const x = 254 * ((i + 0.5) / 27 - 0.5);
    const r = 12 + 7 * hash01(i + 4);
    return { x, r, y: FOAM + (i % 2 ? 12 : 27) + 5 * (hash01(i) - 0.5) - 15 * (x / 127) ** 2, mud };
  });
  return paintStill([-172, FOAM - 40, 344, 110], (canvas) => drawFoam(canvas, lumps, foam), 2);
}

export async function paintDog(round: number, place: Place, { dark }: Looks, { photos }: Kept): Promise<DogArt> {
  const [picture, bubbles] = await Promise.all([loadImage(artPictures['dog-wash-tub']), loadImage(artPictures['foam-bubbles'])]);
  const tub = stillOf(picture, [TUB.x, TUB.y, TUB.width, TUB.height]);
  const [red, green, blue] = ROOMS[dark ? 'dark' : 'light'].lit;
  const dim = dark ? colourShare(red, green, blue) : null;
  const plain = newPaint();
  const foam = newFoam(bubbles);
  const front = paintFront(foam, 0);
  const murk = paintFront(foam, 1);
  const tufts = growFur();
  const brush = newBrush(tufts);
  const water = newWater(160);
  const dog = DOGS[round % DOGS.length];
  const hung = paintPhotos(photos, place, { brush, plain });
  plain.setColorFilter(dim);
  for (const { paint } of [foam.film, brush, water]) paint.setColorFilter(dim);
  return {
    wall: paintWall(place, dark),
    photos: hung,
    tub,
    front,
    murk,
    body: paintBody(dog),
    brush,
    face: paintFace(dog),
    shade: softLight('#5A1F2C'),
    foam,
    water,
    shower: paintShower(),
    towel: paintTowel(),
    plain,
    day: newPaint(),
  };
}

export function freeDog({ wall, photos, tub, front, murk, brush, body, face, water, shower, towel, foam }: DogArt) {
  'worklet';
  for (const { image } of [wall, photos, tub, front, murk, shower, towel]) image.dispose();
  freeBody(body);
  freeFace(face);
  freeFilm(foam.film);
  freeBrush(brush);
  water.image.dispose();
}

/** The rest of him is under the foam. */
const CHEST = { x: -118, y: 0, width: 236, height: FOAM + 18 };

export function drawDog(canvas: SkCanvas, world: World, _area: unknown, art: DogArt) {
  'worklet';
  const { head, kick, tail, place, eye } = world;
  const { wall, tub, front, plain, body, brush, shade } = art;
  const { coat } = body;
  plain.setAlphaf(1);
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, art.day);
  drawStill(canvas, art.photos, plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, tub, plain);
  drawFur(canvas, world, coat, brush, PART.tail);

  drawLight(canvas, 12, FOAM + 4, 120, 0.5, shade);
  canvas.save();
  canvas.clipRect(CHEST, ClipOp.Intersect, false);
  drawStamp(canvas, body.chest, head.x * 0.3, 112 + 0.3 * head.y, 1, plain);
  canvas.translate(head.x * 0.3, 0.3 * head.y);
  drawFur(canvas, world, coat, brush, PART.chest);
  canvas.restore();

  canvas.save();
  canvas.translate(head.x, head.y);
  canvas.rotate((head.roll * 180) / Math.PI, 0, 92);
  drawHead(canvas, world, art);
  drawFoam(canvas, world.lumps, art.foam);
  drawRuns(canvas, world, art.water);
  canvas.restore();

  drawStill(canvas, front, plain);
  if (world.murk > 0.02) {
    plain.setAlphaf(world.murk);
    drawStill(canvas, art.murk, plain);
    plain.setAlphaf(1);
  }
  for (const side of [-1, 1]) {
    const lift = side > 0 ? 3 * Math.sin(tail.wag) * tail.glad : 0;
    drawStamp(canvas, body.paws, 62 * side + 0.2 * head.x, FOAM + 60 - lift, 1, plain);
  }
  if (kick.up > 0.02) {
    const beat = Math.sin(kick.beat);
    drawStamp(canvas, body.foot, 138, FOAM + 52 + 90 * (1 - kick.up), 0.92, plain, 18 + 16 * beat);
  }
  if (eye.drowsy < 1 || world.bubble) drawBubbles(canvas, world, art.water);
  const { tool, phase } = world;
  if (tool.out > 0.02) {
    const far = (1 - tool.out) * 160;
    const degrees = (tool.turn * 180) / Math.PI;
    if (phase !== 'towel' && phase !== 'fluffy' && phase !== 'wipe') {
      drawJets(canvas, world, art.water);
      drawStamp(canvas, art.shower, tool.x + far, tool.y, 1, plain, degrees);
    } else drawStamp(canvas, art.towel, tool.x + far, tool.y, 1, plain, degrees * 1.6);
  }
  drawDrops(canvas, world, art.water);
  canvas.restore();
  world.fresh = false;
  brush.turn = (brush.turn + 1) % 10;
}
