import {
  BlendMode,
  ClipOp,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, SMOOTH, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01 } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { drawTable, paintTable, type Table, type TableTones } from '../../shared/rooms/passing';
import type { Room } from '../../shared/stage/room';
import type { Looks } from '../../shared/stage/useToy';
import type { Block } from './blocks';
import { DRAWER, EDGE, type Fallen } from './drawer';
import { BLOCK, BOX, CELLS, DRAWER_BOX, KINDS, LOOKS, PITCH, type Place, SHEET, TURNED, TURNS, WALL, WAY_OUT } from './looks';
import { layUnblock } from './places';
import type { Unblock } from './sim';
import { drawIce, drawLouse, drawMarble, drawStud, freeThings, paintThings, type Things } from './things';

export type UnblockArt = {
  area: PlayArea;
  place: Place;
  table: Table;
  /** Under the table, where the drawer is. */
  under: Still;
  boxShade: Still;
  box: Still;
  front: Still;
  drawer: Still;
  rim: Still;
  edgeShade: Still;
  blocks: SkImage;
  shades: SkImage;
  turned: SkImage;
  mote: SkImage;
  things: Things;
  pins: Batch;
  pin: SkHostRect;
  /** By kind and look. */
  blockParts: SkRect[][];
  /** Round the piece of which a hint speaks. */
  lamp: SkPaint;
  /** Brass nails in the near wall count the boxes. */
  nail: SkImage;
  shadeParts: SkRect[];
  turnedParts: SkRect[];
  places: SkRSXform[];
  lit: SkPaint;
  shade: SkPaint;
  dust: SkPaint;
  plain: SkPaint;
  /** By night, what lies outside the lamp's light; by day, the shade of what grows before the window. */
  evening?: Still;
  leaves?: Still;
};

const DAY: TableTones = {
  pale: '#86A8DC',
  clay: '#5F86C4',
  deep: '#3F609F',
  groove: '#35558F',
  edge: '#A9C4EC',
  light: '#FFF6E0',
  shine: 0.13,
};
const NIGHT: TableTones = {
  pale: '#4B639A',
  clay: '#3C5385',
  deep: '#2A3D68',
  groove: '#131D38',
  edge: '#6D86BD',
  light: '#FFE9C4',
  shine: 0.05,
};

/** Shadows fall so far for each cell of height. */
const FALLS = [0.62, 0.4] as const;
const NAIL = 36;
const CELL = { width: 3 + 2 * SHEET.side, height: 3 + SHEET.up + SHEET.down };
const SHADE = { detail: 26, room: 1.1 };

const kindOf = ({ long, upright, kind }: Block) => {
  'worklet';
  return kind === 'red' ? 0 : (upright ? 3 : 1) + long - 2;
};

function paintShades() {
  const side = 3 + 2 * SHADE.room;
  const pixels = Math.round(side * SHADE.detail);
  return {
    // No more than a block's own shadow: what is empty beside it would be drawn as well.
    shadeParts: KINDS.map(({ long, upright }, n) => {
      const [wide, deep] = upright ? [1, long] : [long, 1];
      return Skia.XYWHRect(n * pixels, 0, (wide + 2 * SHADE.room) * SHADE.detail, (deep + 2 * SHADE.room) * SHADE.detail);
    }),
    shades: paintImage(KINDS.length * pixels, pixels, (canvas) => {
      KINDS.forEach(({ long, upright }, n) => {
        canvas.save();
        canvas.clipRect(Skia.XYWHRect(n * pixels, 0, pixels, pixels), ClipOp.Intersect, false);
        canvas.translate(n * pixels, 0);
        canvas.scale(SHADE.detail, SHADE.detail);
        canvas.translate(SHADE.room, SHADE.room);
        const [wide, deep] = upright ? [1, long] : [long, 1];
        const path = Skia.PathBuilder.Make();
        const [dx, dy] = FALLS.map((far) => far * BLOCK.high);
        path.addPoly(
          [
            [0.05, 0.05],
            [wide - 0.05, 0.05],
            [wide - 0.05 + dx, 0.05 + dy],
            [wide - 0.05 + dx, deep - 0.05 + dy],
            [0.05 + dx, deep - 0.05 + dy],
            [0.05, deep - 0.05],
          ].map(([x, y]) => ({ x, y })),
          true,
        );
        canvas.drawPath(path.detach(), fill('#3B1C0C', 0.5, 0.07));
        canvas.drawRect(Skia.XYWHRect(0, 0, wide, deep), fill('#2A1208', 0.6, 0.05));
        canvas.restore();
      });
    }),
  };
}

const LEAF = shape('M0 0 C0.3 -0.24 0.72 -0.2 1 0 C0.72 0.2 0.3 0.24 0 0Z');

/** Two twigs lean over the table: one from the upper right, one from below. */
const paintLeaves = ({ width, height }: PlayArea) =>
  paintStill(
    [0, 0, width, height],
    (canvas) => {
      for (const { x, y, turn, count, size } of [
        { x: 1.04 * width, y: 0.05 * height, turn: 158, count: 8, size: 0.17 * width },
        { x: -0.05 * width, y: 0.99 * height, turn: -17, count: 9, size: 0.16 * width },
      ]) {
        canvas.save();
        canvas.translate(x, y);
        canvas.rotate(turn, 0, 0);
        canvas.scale(size, size);
        const shade = fill('#14264F', 0.2, 0.045);
        canvas.drawLine(0, 0, 0.46 * count, 0, line('#14264F', 0.035, 0.2, 0.03));
        for (let n = 1; n <= count; n++) {
          canvas.save();
          canvas.translate(0.46 * n, 0);
          canvas.rotate((n === count ? 4 : n % 2 ? 42 : -46) + 14 * (hash01(n + count) - 0.5), 0, 0);
          const long = 1.05 - 0.05 * n;
          canvas.scale(long, long);
          canvas.drawPath(LEAF, shade);
          canvas.restore();
        }
        canvas.restore();
      }
    },
    0.5,
  );

/** A lamp hangs over the upper left of the box. */
const paintEvening = ({ width, height }: PlayArea, { x, y, cell }: Place) =>
  paintStill(
    [0, 0, width, height],
    (canvas) =>
      canvas.drawPaint(
        around([x + 2.1 * cell, y + 1.7 * cell], 1.55 * width, [
          [0, '#0B0D22', 0.02],
          [0.22, '#0B0D22', 0.14],
          [0.5, '#0A0C20', 0.47],
          [0.78, '#080A1A', 0.7],
          [1, '#070815', 0.8],
        ]),
      ),
    0.25,
  );

export async function paintUnblock(room: Room, { area, dark }: Pick<Looks, 'area' | 'dark'>): Promise<UnblockArt> {
  const names = ['unblock-box', 'unblock-front', 'unblock-blocks', 'unblock-turned', 'unblock-drawer', 'unblock-rim'] as const;
  const [box, front, blocks, turned, drawer, rim] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const place = layUnblock(room);
  const { cell } = place;
  const tones = dark ? NIGHT : DAY;
  const lit = newPaint();
  if (dark) lit.setColorFilter(colourShare(0.93, 0.82, 0.72));
  const dust = newPaint();
  const size = Math.round(TURNED.side * TURNED.detail);
  const far = CELLS + WALL.thick;
  return {
    area,
    place,
    table: paintTable(area, tones, (PITCH / 3) * cell, [place.x - 0.55 * cell, place.y - 0.8 * cell]),
    under: paintStill(
      [0, 0, area.width, area.height],
      (canvas) =>
        canvas.drawPaint(
          across(
            [0, 0],
            [area.width, area.height],
            dark
              ? [
                  [0, '#1B1720'],
                  [1, '#0A080D'],
                ]
              : [
                  [0, '#6B5648'],
                  [1, '#3E3029'],
                ],
          ),
        ),
      0.2,
    ),
    boxShade: paintStill(
      [-1.2, -1.2, 10, 10],
      (canvas) => {
        const shade = dark ? '#04070F' : '#1C3160';
        for (const [off, opacity, blur] of [
          [0.42, 0.3, 0.22],
          [0.2, 0.34, 0.1],
          [0.07, 0.4, 0.05],
        ])
          canvas.drawRRect(
            Skia.RRectXY(Skia.XYWHRect(-WALL.thick + off, -WALL.thick + 0.1 + 0.7 * off, far + WALL.thick, far + WALL.thick), 0.1, 0.1),
            fill(shade, opacity, blur),
          );
      },
      24,
    ),
    box: stillOf(box, [BOX.x, BOX.y, BOX.width, BOX.height]),
    front: stillOf(front, [BOX.x, BOX.y, BOX.width, BOX.height]),
    drawer: stillOf(drawer, [DRAWER_BOX.x, DRAWER_BOX.y, DRAWER_BOX.width, DRAWER_BOX.height]),
    rim: stillOf(rim, [DRAWER_BOX.x, DRAWER_BOX.y, DRAWER_BOX.width, DRAWER_BOX.height]),
    edgeShade: paintStill(
      [0, 0, 2.2, 1],
      (canvas) =>
        canvas.drawPaint(
          across(
            [0, 0],
            [2.2, 0],
            [
              [0, '#05060C', 0.75],
              [0.3, '#05060C', 0.42],
              [1, '#05060C', 0],
            ],
          ),
        ),
      20,
    ),
    blocks,
    turned,
    ...paintShades(),
    turnedParts: Array.from({ length: TURNS }, (_, n) => Skia.XYWHRect(n * size, 0, size, size)),
    nail: paintImage(NAIL, NAIL, (canvas) => {
      canvas.scale(NAIL / 2, NAIL / 2);
      canvas.translate(1, 1);
      canvas.drawCircle(0.14, 0.2, 0.62, fill('#2A1208', 0.6, 0.12));
      canvas.drawCircle(
        0,
        0,
        0.6,
        around([-0.22, -0.26], 1, [
          [0, '#FFF3C4'],
          [0.35, '#EBC15C'],
          [0.8, '#A8742A'],
          [1, '#7A4E1C'],
        ]),
      );
    }),
    mote: paintImage(16, 16, (canvas) => canvas.drawCircle(8, 8, 4.5, fill(dark ? '#B9A487' : '#FFF0CF', 1, 1.6))),
    things: paintThings(dark),
    pins: newBatch(80),
    pin: Skia.XYWHRect(0, 0, NAIL, NAIL),
    blockParts: KINDS.map(({ long, upright }, kind) =>
      Array.from({ length: LOOKS }, (_, look) => {
        const { detail, side, up, down } = SHEET;
        const [wide, deep] = upright ? [1, long] : [long, 1];
        const [left, high] = [Math.round(kind * CELL.width * detail), Math.round(look * CELL.height * detail)];
        return Skia.XYWHRect(left, high, (wide + 2 * side) * detail, (deep + up + down) * detail);
      }),
    ),
    lamp: line('#E8862E', 0.085, 0.95),
    places: Array.from({ length: 64 }, () => Skia.RSXform(1, 0, 0, 0)),
    lit,
    shade: newPaint(),
    dust,
    plain: newPaint(),
    evening: dark ? paintEvening(area, place) : undefined,
    leaves: dark ? undefined : paintLeaves(area),
  };
}

export function freeUnblock(art: UnblockArt) {
  'worklet';
  const { table, under, boxShade, box, front, drawer, rim, edgeShade, blocks, shades, turned, mote, nail } = art;
  art.evening?.image.dispose();
  art.leaves?.image.dispose();
  freeThings(art.things);
  for (const still of [table.base, table.groove, under, boxShade, box, front, drawer, rim, edgeShade]) still.image.dispose();
  for (const image of [blocks, shades, turned, mote, nail]) image.dispose();
}

const NAIL_PART = { x: 0, y: 0, width: NAIL, height: NAIL };

function drawRow(canvas: SkCanvas, blocks: Block[], art: UnblockArt) {
  'worklet';
  if (!blocks.length) return;
  const parts = blocks.map((block, n) => {
    const x = block.x + (block.upright ? 0 : block.jolt);
    const y = block.y + (block.upright ? block.jolt : 0);
    art.places[n].set(1 / SHEET.detail, 0, x - SHEET.side, y - SHEET.up);
    return art.blockParts[kindOf(block)][block.kind === 'red' ? 0 : block.look];
  });
  canvas.drawAtlas(art.blocks, parts, art.places.slice(0, blocks.length), art.lit, BlendMode.DstIn, undefined, SMOOTH);
}

/** Those in front hide what stands behind them. */
function drawBlocks(canvas: SkCanvas, blocks: Block[], art: UnblockArt) {
  'worklet';
  const order = [...blocks].sort((a, b) => a.y + (a.upright ? a.long : 1) - b.y - (b.upright ? b.long : 1) || a.x - b.x);
  let row: Block[] = [];
  for (const block of order) {
    if (block.kind === 'red' || block.kind === 'wood') {
      row.push(block);
      continue;
    }
    drawRow(canvas, row, art);
    row = [];
    if (block.kind === 'marble') drawMarble(canvas, block, art.things, art.lit);
    else if (block.kind === 'ice') drawIce(canvas, block, art.things, art.lit);
    else drawStud(canvas, block, art.things, art.lit);
  }
  drawRow(canvas, row, art);
}

const PIN = 0.1;
/** From one nail in the red block to the next, and how far they are from its middle line. */
const PINS = { apart: 0.185, aside: -0.27 };

/** Nails in the top of a red block, whose middle is there. */
function putPins(art: UnblockArt, nails: number, x: number, y: number, turn: number) {
  'worklet';
  const c = Math.cos(turn);
  const s = Math.sin(turn);
  for (let n = 0; n < nails; n++) {
    const along = (n - (nails - 1) / 2) * PINS.apart;
    put(art.pins, art.pin, (2 * PIN) / NAIL, 0, NAIL / 2, NAIL / 2, x + along * c - PINS.aside * s, y + along * s + PINS.aside * c);
  }
}

function drawShades(canvas: SkCanvas, blocks: Block[], art: UnblockArt) {
  'worklet';
  if (!blocks.length) return;
  const solid = blocks.filter(({ kind }) => kind !== 'marble' && kind !== 'nail');
  const parts = solid.map((block, n) => {
    art.places[n].set(1 / SHADE.detail, 0, block.x - SHADE.room, block.y - SHADE.room);
    return art.shadeParts[kindOf(block)];
  });
  canvas.drawAtlas(art.shades, parts, art.places.slice(0, solid.length), art.shade, BlendMode.DstIn, undefined, SMOOTH);
}

const HOLLOW = { x: 0, y: 0, width: CELLS, height: CELLS };

function drawBox(canvas: SkCanvas, blocks: Block[], number: number, art: UnblockArt) {
  'worklet';
  drawStill(canvas, art.boxShade, art.plain);
  drawStill(canvas, art.box, art.lit);
  canvas.save();
  canvas.clipRect(HOLLOW, ClipOp.Intersect, false);
  drawShades(canvas, blocks, art);
  canvas.restore();
  const away = blocks.filter(({ kind, x }) => kind === 'red' && x > CELLS - 2);
  if (away.length) {
    // Outside it lies deeper, on the table.
    canvas.save();
    canvas.clipRect({ x: CELLS, y: WAY_OUT, width: 9, height: 2 }, ClipOp.Intersect, false);
    drawShades(canvas, away, art);
    canvas.restore();
  }
  drawBlocks(canvas, blocks, art);
  drawStill(canvas, art.front, art.lit);
  // Their heads lie on top of the wall.
  const y = CELLS + WALL.thick / 2 - 0.42 * WALL.high;
  for (let n = 0; n <= number; n++) {
    const x = CELLS / 2 + 0.27 * (n - number / 2);
    canvas.drawImageRect(art.nail, NAIL_PART, { x: x - 0.1, y: y - 0.1, width: 0.2, height: 0.2 }, art.lit);
  }
}

function drawFallen(canvas: SkCanvas, fallen: Fallen[], art: UnblockArt) {
  'worklet';
  if (!fallen.length) return;
  const order = [...fallen].sort((a, b) => a.z - b.z || a.y - b.y);
  const half = (TURNED.side * TURNED.detail) / 2;
  const parts = order.map((one, n) => {
    const whole = one.turn * TURNS;
    const nearest = Math.round(whole);
    const left = ((whole - nearest) * Math.PI) / TURNS;
    const scale = (1 + 0.05 * one.z) / TURNED.detail;
    const [c, s] = [scale * Math.cos(left), scale * Math.sin(left)];
    const y = one.y - 0.42 * (one.z + BLOCK.high / 2);
    art.places[n].set(c, s, one.x - half * (c - s), y - half * (c + s));
    return art.turnedParts[((nearest % TURNS) + TURNS) % TURNS];
  });
  canvas.drawAtlas(art.turned, parts, art.places.slice(0, order.length), art.lit, BlendMode.DstIn, undefined, SMOOTH);
  for (const { x, y, z, turn, nails } of order) putPins(art, nails, x, y - 0.42 * (z + BLOCK.high), Math.PI * turn);
  flush(canvas, art.nail, art.pins, art.lit);
}

/** What falls is in front of the table until it is so deep. */
const ABOVE = 0.7;

function drawDrawer(canvas: SkCanvas, world: Unblock, art: UnblockArt) {
  'worklet';
  const shut = (1 - world.open) * (1 - world.open) * (DRAWER.width + 1.6);
  canvas.save();
  canvas.translate(-shut, 0);
  drawStill(canvas, art.drawer, art.lit);
  for (const { x, y, z, turn } of world.drawer) {
    canvas.save();
    canvas.translate(x + 0.14 + 0.5 * z, y + 0.12 + 0.3 * z);
    canvas.rotate(180 * turn, 0, 0);
    art.shade.setAlphaf(1 / (1 + 1.2 * z));
    canvas.translate(-1, -0.5);
    const part = art.shadeParts[0];
    canvas.drawImageRect(
      art.shades,
      part,
      { x: -SHADE.room, y: -SHADE.room, width: part.width / SHADE.detail, height: part.height / SHADE.detail },
      art.shade,
    );
    canvas.restore();
  }
  art.shade.setAlphaf(1);
  drawFallen(
    canvas,
    world.drawer.filter(({ z }) => z <= ABOVE),
    art,
  );
  drawStill(canvas, art.rim, art.lit);
  canvas.restore();
  // It stays on the near wall, and has seen this before.
  if (world.box >= world.boxes.length)
    drawLouse(canvas, world.louse, DRAWER.y + DRAWER.height + 0.14 - 0.42 * DRAWER.deep, art.things, art.lit);
}

function drawDust(canvas: SkCanvas, { motes }: Unblock, art: UnblockArt) {
  'worklet';
  for (const { x, y, z, age } of motes) {
    if (age < 0) continue;
    const size = (0.035 + 0.05 * hash01(Math.round(1e4 * (x - z)) % 7)) * (1 + age);
    art.dust.setAlphaf(0.75 * clamp(1 - age / 1.1, 0, 1));
    canvas.drawImageRect(
      art.mote,
      { x: 0, y: 0, width: 16, height: 16 },
      { x: x - size, y: y - 0.42 * z - size, width: 2 * size, height: 2 * size },
      art.dust,
    );
  }
}

const TOP = 0.42 * BLOCK.high;

/** What is on the red block, and what a hint lights up. */
function drawRed(canvas: SkCanvas, { red, nails, driven, louse, boxes, box, lit }: Unblock, art: UnblockArt) {
  'worklet';
  const x = red.x + red.jolt;
  const y = red.y + 0.5 - TOP;
  putPins(art, driven > 0.12 ? nails - 1 : nails, x + 1, y, 0);
  flush(canvas, art.nail, art.pins, art.lit);
  canvas.save();
  canvas.translate(x, 0);
  drawLouse(canvas, louse, y + 0.13, art.things, art.lit);
  canvas.restore();
  for (const block of boxes[box]) {
    if (block.n !== lit) continue;
    const round = block.kind === 'marble' ? 0.42 : 0.13;
    const wide = (block.upright ? 1 : block.long) - 0.12;
    const deep = (block.upright ? block.long : 1) - 0.12;
    canvas.drawRRect({ rect: { x: block.x + 0.06, y: block.y + 0.06 - TOP, width: wide, height: deep }, rx: round, ry: round }, art.lamp);
  }
}

export function drawUnblock(canvas: SkCanvas, world: Unblock, _: PlayArea, art: UnblockArt) {
  'worklet';
  const { place, area } = art;
  const { view, boxes } = world;
  const last = boxes.length - 1;
  const end = place.x + (last * PITCH + EDGE - view) * place.cell;
  if (end < area.width) {
    drawStill(canvas, art.under, art.plain);
    canvas.save();
    canvas.translate(place.x + (last * PITCH - view) * place.cell, place.y);
    canvas.scale(place.cell, place.cell);
    drawDrawer(canvas, world, art);
    canvas.restore();
    canvas.save();
    canvas.translate(end, 0);
    canvas.scale(place.cell, area.height);
    drawStill(canvas, art.edgeShade, art.plain);
    canvas.restore();
  }
  canvas.save();
  if (end < area.width) canvas.clipRect({ x: -9, y: 0, width: end + 9, height: area.height }, ClipOp.Intersect, false);
  drawTable(canvas, art.table, view * place.cell, art.plain);
  if (art.leaves) drawStill(canvas, art.leaves, art.plain);
  canvas.restore();
  const falling = world.drawer.filter(({ z }) => z > ABOVE);
  if (falling.length) {
    canvas.save();
    canvas.translate(place.x + (last * PITCH - view) * place.cell, place.y);
    canvas.scale(place.cell, place.cell);
    drawFallen(canvas, falling, art);
    canvas.restore();
  }
  // From right to left: the red block is drawn with the box that it comes from.
  for (let box = last; box >= 0; box--) {
    const x = place.x + (box * PITCH - view + (box === world.box ? 0.12 * world.shake : 0)) * place.cell;
    if (x > area.width + place.cell || x + 9.5 * place.cell < 0) continue;
    canvas.save();
    canvas.translate(x, place.y);
    canvas.scale(place.cell, place.cell);
    const inTheWay = world.leaving >= 0 && box === world.box + 1;
    drawBox(canvas, inTheWay ? boxes[box].filter(({ kind }) => kind !== 'red') : boxes[box], box, art);
    if (box === world.box) {
      drawRed(canvas, world, art);
      drawDust(canvas, world, art);
    }
    canvas.restore();
  }
  if (art.evening) drawStill(canvas, art.evening, art.plain);
}
