import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, newPaint, oval } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStill, type Still, stillOf } from '@/kit/canvas/still';
import { freeSand, loadSand, type Sand } from '../../shared/heights/sand';
import type { Looks } from '../../shared/stage/useToy';
import { paintBathers } from './bathers';
import { GLASS } from './glass';
import type { Place } from './places';
import { paintReflection } from './reflection';
import { MODES, type Mode, paintBath } from './room';
import { CUP, PLATE } from './shipped';
import { clearOf } from './sim';
import { BATHERS, type World } from './world';

export type MirrorArt = {
  mode: Mode;
  room: Still;
  cup: Still;
  sharp: SkShader;
  soft: SkShader;
  bathers: SkShader;
  noise: Sand;
  glass: SkPaint;
  drop: SkImage;
  places: SkRSXform[];
  now: SkRSXform[];
  over: SkPaint;
  plain: SkPaint;
};

const DROP = 48;
const MOST = 100;

/** A drop on glass: the room stands on its head in it, bright below and dark above. */
const paintDrop = (bright: string) =>
  paintImage(DROP, DROP, (canvas) => {
    const r = DROP * 0.36;
    canvas.translate(DROP / 2, DROP / 2);
    canvas.drawOval(oval(2.5, 4, r, r * 1.1), fill('#0B1C44', 0.34, 2.4));
    canvas.drawOval(
      oval(0, 0, r, r * 1.12),
      across(
        [-4, -r],
        [4, r],
        [
          [0, '#27497F', 0.82],
          [0.45, '#5E8CC6', 0.5],
          [1, bright, 0.92],
        ],
      ),
    );
    canvas.drawOval(oval(-0.34 * r, -0.46 * r, 0.2 * r, 0.28 * r), fill('#FFFFFF', 0.95, 0.6));
    canvas.drawOval(oval(0.2 * r, 0.66 * r, 0.42 * r, 0.14 * r), fill('#FFFFFF', 0.5, 1));
  });

function spread(image: SkImage) {
  const whole = Skia.Matrix();
  whole.scale(1 / image.width(), 1 / image.height());
  const shader = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, whole);
  image.dispose();
  return shader;
}

export async function paintMirror(place: Place, { dark }: Looks): Promise<MirrorArt> {
  const [noise, cup, plate] = await Promise.all([loadSand(), loadImage(artPictures['mirror-cup']), loadImage(artPictures['mirror-plate'])]);
  const mode = MODES[dark ? 'dark' : 'light'];
  const over = newPaint();
  over.setColorFilter(colourShare(...mode.share));
  const view = (detail: number, blur: number) =>
    paintImage(Math.round(340 * detail), Math.round(540 * detail), (canvas) => {
      canvas.scale(detail, detail);
      const soft = newPaint();
      if (blur) soft.setImageFilter(Skia.ImageFilter.MakeBlur(blur, blur, TileMode.Clamp, null));
      canvas.saveLayer(soft);
      paintReflection(canvas, dark);
      canvas.restore();
    });
  const who = paintBathers(dark);
  const bathers = who.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  who.dispose();
  const table = stillOf(plate, [-PLATE.x, -PLATE.y, PLATE.width, PLATE.height]);
  return {
    mode,
    room: paintBath(place, table, mode, over),
    cup: stillOf(cup, [-CUP.x, -CUP.y, CUP.width, CUP.height]),
    sharp: spread(view(2.4, 0.8)),
    soft: spread(view(0.35, 15)),
    bathers,
    noise,
    glass: newPaint(),
    drop: paintDrop(dark ? '#9DB6E2' : '#F2F9FF'),
    places: Array.from({ length: MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    now: [],
    over,
    plain: newPaint(),
  };
}

function refresh(world: World, art: MirrorArt) {
  'worklet';
  const { coat, place, round, clear, time, still } = world;
  const { cols, rows, cell, cells } = coat;
  const seen = showCells(cells, cols, rows);
  if (!seen) return;
  const bob = still || clear < 0 ? 0 : 3 * Math.sin(2.1 * time);
  const uniforms = [place.glass.width, place.glass.height, cell, ...art.mode.fog, round % BATHERS.length, bob, 1 - clearOf(world)];
  const shader = GLASS.makeShaderWithChildren(uniforms, [seen, art.sharp, art.soft, art.bathers, art.noise.grains]);
  art.glass.setShader(shader);
  shader.dispose();
  seen.dispose();
}

const WHOLE = Array.from({ length: MOST }, () => ({ x: 0, y: 0, width: DROP, height: DROP }));

function drawDrops(canvas: SkCanvas, { drips, beads }: World, { places, now, drop, plain }: MirrorArt) {
  'worklet';
  now.length = 0;
  const put = (x: number, y: number, size: number) => {
    const at = places[now.length];
    if (!at) return;
    const scale = size / (0.36 * DROP);
    at.set(scale, 0, x - (scale * DROP) / 2, y - (scale * DROP) / 2);
    now.push(at);
  };
  for (const { x, y, amount } of beads) if (amount > 26) put(x, y, Math.min(3.6, 0.7 + amount / 60));
  for (const { x, y, size } of drips) {
    put(x, y - size * 0.9, size * 0.72);
    put(x, y, size);
  }
  if (now.length) canvas.drawAtlas(drop, WHOLE.slice(0, now.length), now, plain);
}

export function drawMirror(canvas: SkCanvas, world: World, _: unknown, art: MirrorArt) {
  'worklet';
  const { place } = world;
  if (world.stale || world.clear >= 0) refresh(world, art);
  world.stale = false;
  drawStill(canvas, art.room, art.plain);
  canvas.save();
  canvas.translate(place.glass.x, place.glass.y);
  canvas.drawRect({ x: 0, y: 0, width: place.glass.width, height: place.glass.height }, art.glass);
  drawDrops(canvas, world, art);
  canvas.restore();
  canvas.save();
  canvas.translate(place.cup.x, place.cup.y);
  canvas.scale(place.cup.scale, place.cup.scale);
  // Held, the brush begins to shake its head.
  if (world.held > 0) canvas.rotate(world.still ? 6 * world.held : 7 * world.held * Math.sin(34 * world.time), 0, 0);
  drawStill(canvas, art.cup, art.over);
  canvas.restore();
}

export function freeMirror({ room, cup, sharp, soft, bathers, noise, drop }: MirrorArt) {
  'worklet';
  room.image.dispose();
  cup.image.dispose();
  drop.dispose();
  sharp.dispose();
  soft.dispose();
  bathers.dispose();
  freeSand(noise);
}
