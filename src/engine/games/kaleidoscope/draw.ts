import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkRSXform,
  TileMode,
} from '@shopify/react-native-skia';
import { newPlate } from '@/kit/canvas/layer';
import { drawStill, record, SMOOTH } from '@/kit/canvas/still';
import { intoWindow } from '@/kit/canvas/windowLight';
import { smoothstep } from '@/kit/numbers/random';
import { LIGHT, type TubeArt } from './art';
import { BITS, CELL, EYE, GLASS, HALF, MARGIN, MIRRORS, PHOTO, RING } from './looks';
import { type Bit, freeStar, LIGHTS, type Star, TRAY, unpacked, type World } from './tube';

/** Pixels of a kept star: enlarged, it is soft light. */
const STAR = 200;
const WHOLE = { x: 0, y: 0, width: STAR, height: STAR };
/** The light is the star again and again, each time larger and weaker: so it gets rays. Its picture reaches so far, in pixels and in points. */
const RAYS = 20;
const LIT = { side: 360, reach: EYE * 1.055 ** (RAYS + 2) };
const ALL_LIT = { x: 0, y: 0, width: LIT.side, height: LIT.side };
/** So much of its light a star loses when the next window begins. */
const PALE = 0.75;
/** The ladybird's pictures, in pixels, and its size on the glass. */
const GUEST = { side: 96, size: 30 };

/** Where somebody walks who was let in: to the heart of the star, where all twelve meet, and out again. Across, up and turned. */
function wayOf(beetle: number) {
  'worklet';
  const inwards = smoothstep(0, 0.44, beetle);
  const outwards = smoothstep(0.58, 1, beetle);
  const far = 158 - 132 * inwards + 132 * outwards;
  const angle = 0.26 + 0.13 * Math.sin(26 * beetle) * smoothstep(20, 60, far);
  const nods = 0.2 * Math.sin(90 * beetle) * smoothstep(0.42, 0.46, beetle) * smoothstep(0.6, 0.56, beetle);
  return [
    far * Math.cos(angle),
    far * Math.sin(angle),
    angle + nods + (outwards > 0 ? Math.PI * smoothstep(0.56, 0.62, beetle) : 0),
  ] as const;
}

function drawBeetle(canvas: SkCanvas, beetle: number, heights: boolean, art: TubeArt) {
  'worklet';
  const [x, y, turn] = wayOf(beetle);
  const pose = beetle > 0.44 && beetle < 0.58 ? 0 : 1 + (Math.floor(beetle * 90) % 2);
  canvas.save();
  canvas.translate(x, -y);
  canvas.rotate(-(turn * 180) / Math.PI - 90, 0, 0);
  const from = { x: pose * GUEST.side, y: 0, width: GUEST.side, height: GUEST.side };
  const place = { x: -GUEST.size / 2, y: -GUEST.size / 2, width: GUEST.size, height: GUEST.size };
  canvas.drawImageRectOptions(art.guest, from, place, SMOOTH.filter, SMOOTH.mipmap, heights ? art.hill : art.plain);
  canvas.restore();
}

/** What lies between the mirrors: twice the same, to the left its colours and to the right its heights. */
function seenThrough(bits: readonly Bit[], beetle: number, art: TubeArt) {
  'worklet';
  const { cuts, places, ground } = art;
  const sprites: SkHostRect[] = [];
  const shown: SkRSXform[] = [];
  let behind = 0;
  // behind each bit lies its large dim likeness, so that no gap is ever empty
  for (let layer = 0; layer < 2; layer++) {
    const far = layer ? 1 : 2.5;
    for (const { kind, x, y, radius, turn } of bits) {
      if (!layer && kind >= GLASS) continue;
      const scale = (radius * 1.24 * far) / BITS.radius;
      const [cos, sin] = [scale * Math.cos(turn / far), scale * Math.sin(turn / far)];
      const middle = BITS.size / 2;
      const place = places[shown.length];
      place.set(cos, sin, x - MIRRORS.x - cos * middle + sin * middle, y - MIRRORS.y - sin * middle - cos * middle);
      // What was made of a photograph that is gone is glass again.
      sprites.push(cuts[kind] ?? cuts[kind % GLASS]);
      shown.push(place);
    }
    if (!layer) behind = shown.length;
  }
  const back = [sprites.slice(0, behind), shown.slice(0, behind)] as const;
  const front = [sprites.slice(behind), shown.slice(behind)] as const;
  const picture = record((canvas) => {
    for (let at = 0; at < 2; at++) {
      const image = at ? art.heights : art.bits;
      canvas.save();
      canvas.scale(art.detail, art.detail);
      canvas.clipRect({ x: at * HALF, y: 0, width: HALF, height: CELL.height }, ClipOp.Intersect, false);
      canvas.drawPaint(at ? art.flat : ground);
      canvas.translate(at * HALF + MARGIN, MARGIN);
      canvas.scale(1, -1);
      canvas.drawAtlas(image, ...back, art.dim, undefined, undefined, SMOOTH);
      canvas.drawAtlas(image, ...front, art.plain, undefined, undefined, SMOOTH);
      if (beetle >= 0) drawBeetle(canvas, beetle, at === 1, art);
      canvas.restore();
    }
  });
  const shader = picture.makeShader(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, undefined, art.whole);
  picture.dispose();
  return shader;
}

type Face = Pick<World, 'bits' | 'turn' | 'press' | 'shine' | 'beetle'>;

/** The face of the tube around 0, 0, on any canvas. */
function drawFace(canvas: SkCanvas, { bits, turn, press, shine, beetle }: Face, art: TubeArt, reach: number, mirrors: number, opacity = 1) {
  'worklet';
  const { faces, skin, lit } = art;
  const seen = seenThrough(bits, beetle, art);
  const shader = faces[mirrors % faces.length].makeShaderWithChildren([art.detail, turn, lit, press, shine], [seen]);
  skin.setShader(shader);
  skin.setAlphaf(opacity);
  canvas.drawRect({ x: -reach, y: -reach, width: 2 * reach, height: 2 * reach }, skin);
  skin.setShader(null);
  shader.dispose();
  seen.dispose();
}

/** A small picture around 0, 0 that reaches so far. The graphics card paints it, and any canvas can draw it. */
function paintSmall(side: number, reach: number, paint: (canvas: SkCanvas) => void): SkImage | undefined {
  'worklet';
  const surface = newPlate(side, side);
  if (!surface) return;
  const canvas = surface.getCanvas();
  canvas.translate(side / 2, side / 2);
  canvas.scale(side / (2 * reach), side / (2 * reach));
  paint(canvas);
  surface.flush();
  const there = surface.makeImageSnapshot();
  const image = there.makeNonTextureImage();
  there.dispose();
  surface.dispose();
  return image ?? undefined;
}

/** A kept star, painted the first time that it is needed. */
function pictureOf(star: Star, art: TubeArt): SkImage | undefined {
  'worklet';
  star.image ??= paintSmall(STAR, EYE, (canvas) => {
    'worklet';
    canvas.clipPath(art.round, ClipOp.Intersect, true);
    drawFace(canvas, { bits: unpacked(star.bits), turn: star.turn, press: 0, shine: 0, beetle: -1 }, art, EYE, star.mirrors);
  });
  return star.image;
}

/** All its rays in one: twenty times the whole screen in each frame would be too dear. */
function raysOf(star: Star, art: TubeArt): SkImage | undefined {
  'worklet';
  const image = star.rays ? undefined : pictureOf(star, art);
  if (!image) return star.rays;
  star.rays = paintSmall(LIT.side, LIT.reach, (canvas) => {
    'worklet';
    for (let i = 0; i < RAYS; i++) {
      const far = EYE * 1.055 ** (3 + i);
      art.beam.setAlphaf(0.13 * (1 - i / RAYS));
      const place = { x: -far, y: -far, width: 2 * far, height: 2 * far };
      canvas.drawImageRectOptions(image, WHOLE, place, FilterMode.Linear, MipmapMode.None, art.beam);
    }
  });
  return star.rays;
}

/** What a pane lets through: the middle of the star, soft, as it falls on the wall. */
function lightOf(star: Star, art: TubeArt) {
  'worklet';
  const image = star.light ? undefined : pictureOf(star, art);
  const surface = image && Skia.Surface.Make(LIGHT.wide, LIGHT.high);
  if (!surface) return star.light;
  const from = { x: STAR / 2 - 62, y: STAR / 2 - 72, width: 124, height: 144 };
  const place = { x: 0, y: 0, width: LIGHT.wide, height: LIGHT.high };
  surface.getCanvas().drawImageRectOptions(image, from, place, FilterMode.Linear, MipmapMode.Linear, art.through);
  surface.flush();
  const light = surface.makeImageSnapshot();
  surface.dispose();
  star.light = light.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  light.dispose();
  return star.light;
}

export function freeStars({ stars }: World) {
  'worklet';
  for (const star of stars) freeStar(star);
}

/** The stars that were kept stand in the window, and its light on the wall has their colours. */
function drawWindow(canvas: SkCanvas, { stars, shown, shines, shine }: World, art: TubeArt) {
  'worklet';
  const { window, stained, stains } = art;
  canvas.save();
  intoWindow(canvas, window);
  const before = shown - (((shown - 1) % LIGHTS) + 1);
  for (let i = 0; i < stars.length; i++) {
    const newest = i === stars.length - 1;
    // What is left of the last window grows pale with the first star of the next, so one sees how many are still to come.
    const pale = shown - stars.length + i < before ? 1 - PALE * (shown - before > 1 || shines === 0 ? 1 : shine) : 1;
    const there = newest ? (shines > 0 ? 0 : 1 - shine) : pale;
    const light = there > 0 ? lightOf(stars[i], art) : undefined;
    if (!light) continue;
    // Each takes the place after the one before it, and then the oldest goes.
    const at = (shown - stars.length + i) % LIGHTS;
    canvas.save();
    canvas.translate(at * LIGHT.each, 0);
    stained.setShader(light);
    stained.setAlphaf(stains * there);
    canvas.drawVertices(art.pane, BlendMode.Modulate, stained);
    canvas.restore();
  }
  stained.setShader(null);
  canvas.restore();
}

function drawThing(canvas: SkCanvas, { things, prints, card }: TubeArt, kind: number, x: number, y: number, scale = 1) {
  'worklet';
  const side = TRAY.each * scale;
  const photo = kind >= PHOTO ? prints[(kind - PHOTO) / 6] : undefined;
  const from = { x: photo ? 0 : (kind - GLASS) * BITS.size, y: 0, width: BITS.size, height: BITS.size };
  const place = { x: x - side / 2, y: y - side / 2, width: side, height: side };
  canvas.drawImageRectOptions(photo ?? things, from, place, FilterMode.Linear, MipmapMode.Linear, card);
}

/** Evening falls, and the star shines out of the tube. */
function drawRays(canvas: SkCanvas, { stars, shine }: World, art: TubeArt) {
  'worklet';
  const { shone, dusk } = art;
  dusk.setAlphaf(0.78 * shine);
  canvas.drawPaint(dusk);
  const star = stars[stars.length - 1];
  const rays = star && raysOf(star, art);
  if (!rays) return;
  const far = LIT.reach * (0.5 + 0.5 * shine);
  shone.setAlphaf(shine);
  canvas.drawImageRectOptions(
    rays,
    ALL_LIT,
    { x: -far, y: -far, width: 2 * far, height: 2 * far },
    FilterMode.Linear,
    MipmapMode.None,
    shone,
  );
}

export function drawTube(canvas: SkCanvas, world: World, _area: unknown, art: TubeArt) {
  'worklet';
  const { wall, tube, tray, card, paint } = art;
  const { place, shine, drawer, photos, carried, mirrors } = world;
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, paint);
  if (drawer > 0) {
    canvas.save();
    // it comes out of the edge of the table
    canvas.translate(place.tray.x, place.tray.y + 130 * (1 - drawer));
    canvas.scale(place.tray.scale, place.tray.scale);
    drawStill(canvas, tray, paint);
    for (let i = 0; i < 6; i++) {
      const kind = i < 6 - photos ? GLASS + i : PHOTO + 6 * (5 - i);
      if (carried?.kind !== kind) drawThing(canvas, art, kind, (i - 2.5) * TRAY.each, 0);
    }
    canvas.restore();
  }
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, tube, card);
  canvas.restore();
  drawWindow(canvas, world, art);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  if (shine > 0) drawRays(canvas, world, art);
  const [there, coming] = [Math.floor(mirrors), mirrors % 1];
  drawFace(canvas, world, art, RING + 1, there);
  if (coming > 0) drawFace(canvas, world, art, RING + 1, there + 1, coming);
  canvas.restore();
  if (carried) drawThing(canvas, art, carried.kind, carried.x, carried.y - 26 * place.scale, 1.3 * place.scale);
}
