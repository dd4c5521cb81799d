import {
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRuntimeEffect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, type Still, stillOf } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { freeWetFilm, refreshWet, textureOf, type WetFilm } from '../../shared/jet/film';
import { LYING, WAND } from '../../shared/jet/shipped';
import { drawJet, type Jet, newJet } from '../../shared/jet/stream';
import type { Room } from '../../shared/stage/room';
import type { Looks } from '../../shared/stage/useToy';
import { newCoat } from '../../shared/wiping/coat';
import { GATHERED, type Guest, guestsAt } from './guest';
import { drawHidden } from './hidden';
import { drawPieces, survey } from './pieces';
import { FACE, FOOT, type Hidden, layPlace } from './places';
import { MODES, paintRoom, paintSlabs } from './room';
import { BIRD } from './shipped';
import { CELL, glintOf, jetOf, POOL, type World } from './sim';
import { DAMP, WASH } from './wash';

/** Pixels for each point of the clean slabs, and of the mossy ones, which are seen less sharply. */
const FINE = 2;
const COARSE = 1.25;

export type WashArt = {
  room: Still;
  film: WetFilm;
  damp: { effect: SkRuntimeEffect; uniforms: number[][] };
  place: { x: number; y: number; width: number; height: number };
  wand: Still;
  lying: Still;
  /** What comes out of the washer as it lies there: how its nozzle is turned. */
  fans: { narrow: SkPath; wide: SkPath; paint: SkPaint };
  birds: SkImage;
  jet: Jet;
  over: SkPaint;
  mirror: SkPaint;
  shade: SkPaint;
};

const MOSAICS: Partial<Record<Hidden, keyof typeof artPictures>> = { fish: 'wash-mosaic', snail: 'wash-mosaic-snail' };
/** What the water takes along: soil in the light and in the dark, and rust. */
const MUDS = { soil: [0.47, 0.37, 0.22, 0.2, 0.16, 0.1], rust: [0.56, 0.29, 0.14, 0.26, 0.13, 0.07] };

export async function paintWash(round: number, room: Room, { dark, area, pixelRatio }: Looks): Promise<WashArt> {
  const place = layPlace(room, round);
  const mosaic = MOSAICS[place.kind.hidden];
  const names = ['wash-grain', 'wash-wand', 'wash-wand-lying', 'wash-bird', ...(mosaic ? [mosaic] : [])] as const;
  const [grains, wand, lying, birds, hidden] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const mode = MODES[dark ? 'dark' : 'light'];
  const fine = Math.min(FINE, pixelRatio);
  const grain = textureOf(grains, TileMode.Repeat);
  const floor = paintRoom(area, place, mode);
  const clean = paintSlabs(place, floor, grain, mode, false, fine, (canvas) => drawHidden(canvas, place, hidden, dark));
  const mossy = paintSlabs(place, floor, grain, mode, true, COARSE);
  hidden?.dispose();
  const muds = MUDS[place.kind.matter === 'metal' ? 'rust' : 'soil'];
  const colours = dark ? [...muds.slice(3), 1, 0.82, 0.6, 0.05, 0.04, 0.04] : [...muds.slice(0, 3), 1, 0.99, 0.95, 0.3, 0.2, 0.12];
  const { cell } = newCoat(place.width, 1, Math.round(place.width / CELL));
  const uniforms = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, cell, POOL, place.height + FACE, fine, COARSE, ...colours];
  const over = newPaint();
  const mirror = newPaint();
  if (dark) for (const paint of [over, mirror]) paint.setColorFilter(colourShare(0.72, 0.66, 0.66));
  return {
    room: floor,
    film: { effect: WASH, uniforms, pictures: [textureOf(clean), textureOf(mossy), grain] },
    damp: {
      effect: DAMP,
      uniforms: [
        [0, POOL, place.height + FACE, fine, -0.28, 0.22],
        [0, POOL, place.height + FACE, COARSE, -0.22, 0],
      ],
    },
    place: { x: 0, y: 0, width: place.width, height: place.height + FOOT },
    wand: stillOf(wand, [-WAND.atX, -WAND.atY, WAND.width, WAND.height]),
    lying: stillOf(lying, [-LYING.atX, -LYING.atY, LYING.width, LYING.height]),
    fans: { narrow: shape('M-5 -3 L-62 -5 L-62 5 L-5 3Z'), wide: shape('M-5 -3 L-58 -28 Q-68 0 -58 28 L-5 3Z'), paint: fanPaint(dark) },
    birds,
    jet: newJet(dark),
    over,
    mirror,
    shade: softLight(mode.shade),
  };
}

const fanPaint = (dark: boolean) =>
  across(
    [-66, 0],
    [0, 0],
    [
      [0, '#FFFFFF', 0],
      [1, dark ? '#BFD6E4' : '#FFFFFF', dark ? 0.5 : 0.85],
    ],
  );

/** Where the nozzle is, seen from where the jet hits, and how the washer is turned: it leans away from the window's edge. */
function poseOf({ wand, place }: World) {
  'worklet';
  const turn = -0.92 * smoothstep(0.35, 1, wand.x / place.width) + wand.lean;
  const far = 92;
  return { x: far * Math.sin(0.52 + turn), y: -far * Math.cos(0.52 + turn), turn };
}

function drawGuest(canvas: SkCanvas, guest: Guest, { birds, over, mirror, shade }: WashArt) {
  'worklet';
  const { size, detail, foot } = BIRD;
  const { x, y, high, pose, flip, mirrored } = guest;
  const scale = 1.25 + high / 420;
  const from = { x: pose * size * detail, y: 0, width: size * detail, height: size * detail };
  const to = { x: -0.5 * size * scale, y: -foot * scale, width: size * scale, height: size * scale };
  canvas.save();
  canvas.translate(x, y);
  if (mirrored > 0) {
    // In steel its image stands on its head.
    mirror.setAlphaf(0.5 * mirrored);
    canvas.save();
    canvas.translate(0, high);
    canvas.scale(flip ? -1 : 1, -0.86);
    canvas.drawImageRectOptions(birds, from, to, FilterMode.Linear, MipmapMode.Linear, mirror);
    canvas.restore();
  }
  canvas.save();
  canvas.translate(8 + 0.4 * high, 0.3 * high - 3);
  canvas.scale(1, 0.4);
  drawLight(canvas, 0, 0, 34, 0.7 - high / 500, shade);
  canvas.restore();
  canvas.translate(0, -high);
  if (flip) canvas.scale(-1, 1);
  canvas.drawImageRectOptions(birds, from, to, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();
}

/** Pieces that touch show no seam: each pixel belongs to one of them. */
function hardPaint() {
  'worklet';
  const paint = Skia.Paint();
  paint.setAntiAlias(false);
  return paint;
}

/** What is calm is shown by a picture that is only damp. Moss that glints is not calm. */
function drawGround(canvas: SkCanvas, { wet, pieces }: World, { film, damp, place }: WashArt, glint: number, sheen: number) {
  'worklet';
  if (!wet?.pool) return;
  for (let n = 0; n < damp.uniforms.length; n++) {
    wet.calm[n] ??= hardPaint();
    damp.uniforms[n][0] = sheen;
    const shader = damp.effect.makeShaderWithChildren(damp.uniforms[n], [wet.pool, film.pictures[n]]);
    wet.calm[n].setShader(shader);
    shader.dispose();
  }
  wet.paint.setAntiAlias(false);
  drawPieces(canvas, pieces, place.width, place.height, [wet.calm[0], glint > 0 ? wet.paint : wet.calm[1], wet.paint]);
}

export function drawWash(canvas: SkCanvas, world: World, _: unknown, art: WashArt) {
  'worklet';
  const { place, wand, runoff, coat, wide, spray, time } = world;
  const { film, room, jet, over, shade, fans } = art;
  const { puddle } = place;
  const guests = guestsAt(world, world.hand && wand.jet > 0.1 ? wand : undefined);
  const now = [
    runoff.flow,
    glintOf(world),
    smoothstep(0, 1.6, world.done),
    world.still ? 0 : time,
    puddle.x,
    puddle.y,
    puddle.radius * smoothstep(0.2, GATHERED, world.done),
    world.rings,
    guests[0]?.x ?? puddle.x,
    guests[0]?.y ?? puddle.y,
  ];
  world.wet = refreshWet(film, world.wet, coat, runoff, world.stale, now);
  world.stale = false;
  const { x: left, y: top, width, height } = art.place;
  survey(world.pieces, runoff, { x: puddle.x, y: puddle.y, radius: now[6] });
  // The floor is not painted where the place covers it.
  canvas.save();
  canvas.clipRect({ x: place.x + left + 1, y: place.y + top + 1, width: width - 2, height: height - 2 }, ClipOp.Difference, false);
  drawStill(canvas, room, jet.plain);
  canvas.restore();
  canvas.save();
  canvas.translate(place.x, place.y);
  drawGround(canvas, world, art, now[1], now[2]);
  for (const guest of guests) drawGuest(canvas, guest, art);
  const pose = poseOf(world);
  const held = smoothstep(0, 1, wand.held);
  const home = { x: place.home.x - place.x, y: place.home.y - place.y };
  const x = lerp(home.x, wand.x + pose.x, held);
  const y = lerp(home.y, wand.y + pose.y, held);
  const scale = lerp(place.home.scale, 0.88, held);
  // Its shadow lies nearer the lower the washer is held.
  const lies = held < 0.4;
  if (lies) {
    // Where all is clean, it is put away.
    const there = world.begun ? 1 - smoothstep(0.2, 1, world.done) : 0;
    if (there === 0) {
      drawJet(canvas, jet, spray, 0, wand, wand, 1, time);
      canvas.restore();
      return;
    }
    over.setAlphaf(there);
  }
  canvas.save();
  if (lies) canvas.translate(x + 84 * scale, y + 26 * scale);
  else canvas.translate(x + 96 * scale, y + 16 * scale);
  canvas.rotate(lies ? 6 : -56 + (pose.turn * 180) / Math.PI, 0, 0);
  canvas.scale(1, lies ? 0.4 : 0.42);
  drawLight(canvas, 0, 0, 96 * scale, lies ? 0.7 : 0.34, shade);
  canvas.restore();
  drawJet(canvas, jet, spray, wand.jet, { x: wand.x, y: wand.y }, { x: x - wand.x, y: y - wand.y }, jetOf(world).half, time);
  canvas.translate(x, y);
  canvas.rotate(lies ? -60 * held : (pose.turn * 180) / Math.PI + 50 * (1 - held), 0, 0);
  canvas.scale(scale, scale);
  if (held === 0) canvas.drawPath(wide ? fans.wide : fans.narrow, fans.paint);
  drawStill(canvas, lies ? art.lying : art.wand, over);
  over.setAlphaf(1);
  canvas.restore();
}

export function freeWash({ film, room, wand, lying, birds, jet }: WashArt) {
  'worklet';
  freeWetFilm(film);
  for (const image of [room.image, wand.image, lying.image, birds, jet.sprites.dots.image]) image.dispose();
}
