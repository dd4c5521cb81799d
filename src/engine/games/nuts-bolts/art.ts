import { BlendMode, ClipOp, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, mottle, newPaint, onto } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { paintTiles } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { type BalloonArt, drawBalloon, newBalloonArt, paintBalloonStand } from './balloonArt';
import { BELL, BOLT_PICTURE, FLANGE, GLAZES, LOW, MACHINE, NUT, NUT_PICTURE, PHASES, type Place, ROOM, ROW, SHELF, TALL } from './looks';
import { drawMachine, type MachineArt, newMachineArt, paintShelf, paintStand } from './machine';
import { drawMarbles, type MarblesArt, newMarblesArt, paintMarblesStand } from './marblesArt';
import { newMetal } from './metal';
import { isShow } from './show';
import { drawShow, freeShow, newShowArt, paintShowStand, type ShowArt } from './showArt';
import { aside, longOf } from './sim';
import type { Bolt, Loose, Made, Nut, World } from './world';

export type NutsArt = {
  room: Still;
  /** What holds each machine up. */
  stands: Record<Made, Still>;
  machine: MachineArt;
  marbles: MarblesArt;
  balloon: BalloonArt;
  show: ShowArt;
  bolt: SkImage;
  flange: SkHostRect;
  /** The thread of a bolt for so many nuts. */
  shafts: SkHostRect[];
  /** All nuts; and without what a bolt in them hides. */
  nuts: SkImage;
  fronts: SkImage;
  kinds: SkHostRect[][];
  shade: Still;
  under: SkHostRect;
  batch: Batch;
  over: SkPaint;
  plain: SkPaint;
  gleam: Soft;
};

/** So much of a bolt's picture is left out where it takes fewer nuts. */
const missing = (room: number) => Math.round((ROOM - room) * NUT.high * TALL * BOLT_PICTURE.detail);

const ROOMS = {
  light: { wall: [106, 126, 164], floor: [92, 112, 150], shade: [30, 42, 70], light: [214, 226, 246], glow: 0.34 },
  dark: { wall: [47, 57, 80], floor: [39, 48, 70], shade: [8, 11, 20], light: [150, 168, 205], glow: 0.14 },
} as const;
const EVENING = [0.74, 0.73, 0.8] as const;

/** The row of nuts that are rusted over. */
const RUST = GLAZES.length;

/** The shipped nuts, and for each kind one that turns so fast that its edges are not seen. */
function spread(nuts: SkImage, fronts: boolean) {
  const { width, height, x, y, detail } = NUT_PICTURE;
  return paintImage((PHASES + 1) * width, (RUST + 1) * height, (canvas) => {
    canvas.drawImage(nuts, 0, 0);
    // Rust hides the colour: it is the pale one, browned and pitted.
    const browned = newPaint();
    browned.setColorFilter(colourShare(0.66, 0.42, 0.3));
    const pale = Skia.XYWHRect(0, 3 * height, PHASES * width, height);
    const rust = Skia.XYWHRect(0, RUST * height, PHASES * width, height);
    canvas.drawImageRect(nuts, pale, rust, browned);
    canvas.save();
    canvas.clipRect(rust, ClipOp.Intersect, false);
    canvas.drawRect(rust, onto(mottle('#3A1A0E', [9, 7], 0.42, 5, 3)));
    canvas.drawRect(rust, onto(mottle('#E08A4A', [14, 11], 0.34, 11, 2)));
    canvas.restore();
    const share = newPaint();
    for (let n = 0; n < PHASES; n++) {
      share.setAlphaf(1 / (n + 1));
      const from = Skia.XYWHRect(n * width, 0, width, GLAZES.length * height);
      canvas.drawImageRect(nuts, from, Skia.XYWHRect(PHASES * width, 0, width, GLAZES.length * height), share);
      share.setColorFilter(colourShare(0.6, 0.38, 0.27));
      const bare = Skia.XYWHRect(n * width, 3 * height, width, height);
      canvas.drawImageRect(nuts, bare, Skia.XYWHRect(PHASES * width, RUST * height, width, height), share);
      share.setColorFilter(null);
    }
    if (!fronts) return;
    const clear = newPaint(BlendMode.Clear);
    const wide = 0.183 * detail;
    const middle = y - NUT.high * TALL * detail;
    for (let kind = 0; kind <= RUST; kind++) {
      for (let phase = 0; phase <= PHASES; phase++) {
        const left = phase * width + x - wide;
        const top = kind * height;
        canvas.drawRect(Skia.XYWHRect(left, top, 2 * wide, middle), clear);
        canvas.drawOval(Skia.XYWHRect(left, top + middle - wide * LOW, 2 * wide, 2 * wide * LOW), clear);
      }
    }
  });
}

const PICTURES = ['nuts', 'bolt', 'wheels', 'toast', 'bell', 'toaster', 'things'] as const;

export async function paintNuts(place: Place, { area, dark, pixelRatio }: Looks): Promise<NutsArt> {
  const [sheet, bolt, wheels, toast, bell, toaster, things] = await Promise.all(
    PICTURES.map((name) => loadImage(artPictures[`nuts-bolts-${name}`])),
  );
  const look = ROOMS[dark ? 'dark' : 'light'];
  const over = newPaint();
  const dim = dark ? colourShare(...EVENING) : null;
  over.setColorFilter(dim);
  const { x, y, scale } = place.machine;
  const tiles = { ...look, bend: place.y + 0.3 * place.unit };
  const room = paintTiles(area, tiles, Math.min(2.5, pixelRatio), (canvas) => {
    canvas.translate(x, y);
    canvas.scale(scale, scale);
    paintShelf(canvas, dark);
  });
  const { width, height } = NUT_PICTURE;
  const cut = BOLT_PICTURE.y - FLANGE * TALL * BOLT_PICTURE.detail;
  const nuts = spread(sheet, false);
  const metal = newMetal(wheels, over, dim);
  const bells = stillOf(bell, [-60, -82, BELL.width, BELL.height]);
  const standOf = (paint: typeof paintStand) =>
    paintStill([0, 0, MACHINE.width, SHELF - 4], (canvas) => paint(canvas, dark), Math.min(2.5, pixelRatio) * scale);
  const art: NutsArt = {
    room,
    stands: {
      toaster: standOf(paintStand),
      marbles: standOf(paintMarblesStand),
      balloon: standOf(paintBalloonStand),
      candle: standOf(paintShowStand.candle),
      umbrella: standOf(paintShowStand.umbrella),
      box: standOf(paintShowStand.box),
    },
    machine: newMachineArt({ toast, bell: bells, toaster, nuts }, metal),
    marbles: newMarblesArt(metal, bells, dim),
    balloon: newBalloonArt(metal, dim),
    show: newShowArt(things, metal, dim),
    bolt,
    flange: Skia.XYWHRect(0, cut, BOLT_PICTURE.width, BOLT_PICTURE.height - cut),
    shafts: Array.from({ length: ROOM + 1 }, (_, room) => Skia.XYWHRect(0, 0, BOLT_PICTURE.width, cut - missing(room))),
    nuts,
    fronts: spread(sheet, true),
    kinds: [...GLAZES, RUST].map((_, kind) =>
      Array.from({ length: PHASES + 1 }, (__, n) => Skia.XYWHRect(n * width, kind * height, width, height)),
    ),
    shade: paintStill(
      [0, 0, 128, 72],
      (canvas) => canvas.drawOval(Skia.XYWHRect(16, 14, 96, 42), fill(dark ? '#04060C' : '#141F38', 0.62, 7)),
      1,
    ),
    under: Skia.XYWHRect(0, 0, 128, 72),
    batch: newBatch(64),
    over,
    plain: newPaint(),
    gleam: newSoft('#FFE3B0', 32, BlendMode.Plus),
  };
  sheet.dispose();
  return art;
}

const SIXTH = Math.PI / 3;

function putNut(art: NutsArt, { unit }: Place, { kind, turn, spin, rusty }: Nut, x: number, y: number) {
  'worklet';
  const part = (((turn % SIXTH) + SIXTH) % SIXTH) / SIXTH;
  const phase = Math.abs(spin) > 26 ? PHASES : Math.floor(part * PHASES) % PHASES;
  put(art.batch, art.kinds[rusty ? RUST : kind][phase], unit / NUT_PICTURE.detail, 0, NUT_PICTURE.x, NUT_PICTURE.y, x, y);
}

function putShafts(art: NutsArt, bolts: Bolt[], { unit, x: left, y: top }: Place, room: number) {
  'worklet';
  const shaft = art.shafts[room];
  const foot = BOLT_PICTURE.y - art.flange.y + shaft.height;
  for (const { x, y } of bolts) put(art.batch, shaft, unit / BOLT_PICTURE.detail, 0, BOLT_PICTURE.x, foot, left + x * unit, top + y * unit);
}

/** First all nuts, then the shafts, then of the nuts what is before their shaft. */
function drawRow(
  canvas: SkCanvas,
  { bolts: all, room }: Pick<World, 'bolts' | 'room'>,
  lit: World['lit'],
  row: number,
  place: Place,
  art: NutsArt,
) {
  'worklet';
  const { unit, x: left, y: top } = place;
  const bolts = all.filter((bolt) => bolt.y > ROW === row > 0);
  const scale = unit / BOLT_PICTURE.detail;
  for (const { x, y } of bolts) put(art.batch, art.under, (1.5 * unit) / 96, 0, 64, 36, left + (x + 0.1) * unit, top + (y + 0.05) * unit);
  flush(canvas, art.shade.image, art.batch, art.plain);
  const foot = BOLT_PICTURE.y - art.flange.y;
  for (const { x, y } of bolts) put(art.batch, art.flange, scale, 0, BOLT_PICTURE.x, foot, left + x * unit, top + y * unit);
  putShafts(art, bolts, place, room);
  flush(canvas, art.bolt, art.batch, art.over);
  for (const front of [false, true]) {
    for (const { x, y, nuts } of bolts) {
      for (const nut of nuts) putNut(art, place, nut, left + x * unit, top + (y - (FLANGE + nut.at) * TALL) * unit);
    }
    flush(canvas, front ? art.fronts : art.nuts, art.batch, art.over);
    if (front) break;
    putShafts(art, bolts, place, room);
    flush(canvas, art.bolt, art.batch, art.over);
  }
  const tip = longOf(room) * TALL;
  for (const { x, y, done } of bolts) {
    if (done > 1.1) continue;
    const up = (1 - done / 1.1) ** 2;
    drawSoft(canvas, left + x * unit, top + (y - 0.5 - tip * Math.min(1, 1.6 * done)) * unit, 0.95 * unit, 0.75 * up, art.gleam);
  }
  for (const n of lit ?? []) {
    const bolt = all[n];
    if (bolt && bolt.y > ROW === row > 0) drawSoft(canvas, left + bolt.x * unit, top + (bolt.y - tip) * unit, 0.8 * unit, 0.7, art.gleam);
  }
}

function drawLoose(canvas: SkCanvas, loose: Loose, place: Place, art: NutsArt) {
  'worklet';
  const { unit } = place;
  putNut(art, place, loose.nut, place.x + loose.x * unit, place.y + loose.y * unit);
  flush(canvas, art.nuts, art.batch, art.over);
}

export function drawNuts(canvas: SkCanvas, world: World, _: PlayArea, art: NutsArt) {
  'worklet';
  const { place } = world;
  const { machine } = place;
  drawStill(canvas, art.room, art.plain);
  canvas.save();
  canvas.translate(machine.x, machine.y);
  canvas.scale(machine.scale, machine.scale);
  const { made } = world.machine;
  drawStill(canvas, art.stands[made], art.plain);
  if (made === 'toaster') drawMachine(canvas, world.machine, art.machine);
  else if (made === 'marbles') drawMarbles(canvas, world.machine, art.marbles);
  else if (isShow(made)) drawShow(canvas, world.machine, art.show);
  else drawBalloon(canvas, world.machine, art.balloon);
  canvas.restore();
  const { loose } = world;
  // What goes to the far row passes behind the near one.
  const far = loose && loose.to !== undefined && world.bolts[loose.to].y < ROW && loose.y < ROW - 0.6;
  const off = aside(world) * place.width;
  if (off > 0) {
    canvas.save();
    canvas.translate(off - place.width, 0);
    for (const row of [0, 1]) drawRow(canvas, world.gone, undefined, row, place, art);
    canvas.restore();
  }
  canvas.save();
  canvas.translate(off, 0);
  drawRow(canvas, world, world.lit, 0, place, art);
  if (far) drawLoose(canvas, loose, place, art);
  drawRow(canvas, world, world.lit, 1, place, art);
  canvas.restore();
  if (loose && !far) drawLoose(canvas, loose, place, art);
}

export function freeNuts({ room, stands, machine, marbles, balloon, show, bolt, nuts, fronts, shade }: NutsArt) {
  'worklet';
  const stills = [room, shade, ...Object.values(stands), machine.bell, machine.toaster, machine.knife, ...machine.knobs];
  for (const { image } of [...stills, ...marbles.marbles, balloon.balloon, balloon.plank]) image.dispose();
  freeShow(show);
  for (const image of [bolt, nuts, fronts, machine.wheels, machine.toast]) image.dispose();
}
