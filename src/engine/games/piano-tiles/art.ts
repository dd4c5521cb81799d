import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  StrokeCap,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, oval, shape, unsmoothed } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawRing, freeRings, newRings, type Rings } from '@/kit/canvas/rings';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { SLATS } from './drawing';
import { CELLS, float, heightAt, type Kind, LANE, type Place, ROW, SHEET, shrink, sway } from './layout';
import { corner, drawMesh, type Mesh, newMesh } from './mesh';
import { CALM, depth, type Ribbon, SHINES, WRITES } from './sim';

const COLOURS = {
  light: { near: '#8E78BE', far: '#57427F', ring: '#C9B6F0', shade: '#22123F', keys: [1, 1, 1], gold: [1, 1, 1], glow: 0.75 },
  dark: { near: '#3C2F66', far: '#120C26', ring: '#8A76C4', shade: '#05030E', keys: [0.68, 0.57, 0.69], gold: [1, 0.93, 0.86], glow: 1 },
} as const;

export type RibbonArt = {
  room: Still;
  sheet: SkImage;
  keys: SkPaint;
  plain: SkPaint;
  ribbon: Mesh;
  ends: Ends;
  written: Mesh;
  ring: Rings;
  string: SkPaint;
  under: SkPaint;
  peg: Still;
  bug: Still;
  wings: Still;
  shade: Soft;
  glow: Soft;
  hum: Soft;
  dark: boolean;
};

/** A soft shade stands beside the keys in their sheet. */
const SHADE = { x: SHEET.width + 4, y: 0, width: 72, height: 72 };
const ROWS = 15;

function paintRoom(canvas: SkCanvas, place: Place, dark: boolean) {
  const { near, far, ring, shade } = COLOURS[dark ? 'dark' : 'light'];
  const { width, height, line: low, x } = place;
  canvas.drawPaint(around([0.08 * width, 0.2 * height], 1.05 * height, [[0, near], [1, far]])); // biome-ignore format: short
  canvas.save();
  canvas.translate(x, low + 20);
  canvas.scale(1, 0.62);
  for (let n = 1; n <= 9; n++) {
    const out = (0.36 + 0.17 * n + 0.012 * n * n) * width;
    canvas.drawCircle(0, 0, out, line(ring, 15, 0.15 - 0.013 * n, 7));
    canvas.drawCircle(3, 17, out, line(shade, 15, 0.2 - 0.017 * n, 7));
  }
  canvas.restore();
}

/** Its ends are under the pins: they need not be round. */
function taut(paint: SkPaint) {
  paint.setStrokeCap(StrokeCap.Butt);
  return paint;
}

/** A brass pin that holds the string. */
function paintPeg(canvas: SkCanvas) {
  canvas.drawCircle(0.3, 0.5, 1.05, fill('#150A2C', 0.55, 0.25));
  canvas.drawCircle(0, 0, 1, around([-0.35, -0.4], 1.5, [[0, '#FFF3C8'], [0.3, '#F5C050'], [0.75, '#A8691C'], [1, '#5E3512']])); // biome-ignore format: short
  canvas.drawCircle(0, 0, 0.5, line('#7A4A14', 0.1, 0.7));
  canvas.drawCircle(0.03, 0.04, 0.44, fill('#FFD880', 0.6, 0.08));
}

/** What it flies with lies folded under the red. */
function paintWings(canvas: SkCanvas) {
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.translate(side * 4, -4);
    canvas.rotate(side * -52, 0, 0);
    canvas.drawOval(oval(0, 13, 6.4, 14), fill('#FFF1DC', 0.72));
    canvas.drawOval(oval(0, 13, 6.4, 14), line('#7A4A3A', 0.7, 0.6));
    canvas.drawLine(0, 2, side, 24, line('#7A4A3A', 0.6, 0.5));
    canvas.restore();
  }
}

/** A ladybird from above, on its way up. */
function paintBug(canvas: SkCanvas) {
  for (const side of [-1, 1])
    for (const [y, out] of [
      [-5, 11],
      [0, 12.4],
      [6, 11],
    ])
      canvas.drawLine(side * 6, y, side * out, y - 2 + 0.35 * y, line('#150E16', 1.5));
  for (const side of [-1, 1]) canvas.drawPath(shape(`M${side * 2} -12 Q${side * 3.4} -16 ${side * 6.4} -16.4`), line('#150E16', 1));
  canvas.drawOval(oval(0, -9.4, 5.4, 4.6), around([-2, -11], 8, [[0, '#4A3B50'], [1, '#120B14']])); // biome-ignore format: short
  for (const side of [-1, 1]) canvas.drawCircle(side * 3.1, -10.8, 1.3, fill('#FFF6EE'));
  canvas.drawOval(oval(0, 1.4, 9.6, 11), around([-4, -4.5], 18, [[0, '#FF8A6C'], [0.3, '#EE3F34'], [0.75, '#C21E2C'], [1, '#7C0F20']])); // biome-ignore format: short
  canvas.drawLine(0, -8.6, 0, 12, line('#4C0A16', 1, 0.8));
  for (const [x, y, r] of [
    [-4.4, -3.4, 1.9],
    [4.4, -3.4, 1.9],
    [-5, 4, 2.1],
    [5, 4, 2.1],
    [0, -7.2, 1.8],
    [-2.6, 8.8, 1.4],
    [2.6, 8.8, 1.4],
  ])
    canvas.drawCircle(x, y, r, fill('#1C0B14', 0.94));
  canvas.drawOval(oval(-4, -5.6, 2.6, 1.6), fill('#FFFFFF', 0.6, 0.7));
}

export async function paintRibbon(place: Place, { dark }: Looks): Promise<RibbonArt> {
  const keys = await loadImage(artPictures['piano-tiles-keys']);
  const { shade, ring } = COLOURS[dark ? 'dark' : 'light'];
  // As large as the nearest keys are seen: what is larger only costs time in each frame.
  const detail = Math.min(SHEET.detail, Math.max(0.1, place.scale) * SHARP);
  const sheet = paintStill(
    [0, 0, SHADE.x + SHADE.width, SHEET.height],
    (canvas) => {
      drawStill(canvas, stillOf(keys, [0, 0, SHEET.width, SHEET.height]), newPaint());
      canvas.drawRect(Skia.XYWHRect(SHADE.x + 20, 20, 32, 32), fill(shade, 1, 8));
    },
    detail,
  ).image;
  const paint = newPaint();
  const size = Skia.Matrix();
  size.scale(SHEET.detail / detail);
  paint.setShader(sheet.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.Nearest, size));
  return {
    room: paintStill([0, 0, place.width, place.height], (canvas) => paintRoom(canvas, place, dark), 0.6),
    sheet,
    keys: paint,
    plain: unsmoothed(),
    ribbon: newMesh(7 * ROWS),
    ends: [0, 1].map(() => ({ x: 0, high: 0, away: 0 })),
    written: newMesh(3 * SLATS),
    bug: paintStill([-15, -18, 30, 34], paintBug, 4),
    wings: paintStill([-32, -16, 64, 44], paintWings, 4),
    shade: newSoft(shade, 30),
    ring: newRings(ring, [26, 15, 6], 150 * place.scale, 492 * place.scale, 0.5),
    string: taut(line('#FFDC8C', 2.2)),
    under: taut(line(shade, 4)),
    peg: paintStill([-2, -2, 4, 4], paintPeg, 30),
    glow: newSoft('#FFB63C', 40, BlendMode.Plus),
    hum: newSoft('#9C7CFF', 40, BlendMode.Plus),
    dark,
  };
}

export function freeRibbon({ room, sheet, peg, bug, wings, shade, glow, hum, ring }: RibbonArt) {
  'worklet';
  freeRings(ring);
  for (const image of [room.image, sheet, peg.image, bug.image, wings.image, shade.spot.image, glow.spot.image, hum.spot.image])
    image.dispose();
}

/** How a tap runs up the ribbon, as through a rope. */
function swell({ waves }: Ribbon, row: number) {
  'worklet';
  let high = 0;
  for (const { from, since, loud } of waves) {
    if (since > 3) continue;
    const off = row - from - 9 * since;
    high += 26 * loud * Math.exp(-1.5 * since - off * off * 0.7) * smoothstep(0, 0.12, since);
  }
  return high;
}

type Ends = { x: number; high: number; away: number }[];

/** Where both ends of a row lie: its keys share them. */
function bendRow(ribbon: Ribbon, away: number, top: number, tall: number, ends: Ends) {
  'worklet';
  for (let end = 0; end < 2; end++) {
    const from = away - (top + end * tall) / ROW;
    ends[end].away = from;
    ends[end].x = sway(from, ribbon.drift);
    ends[end].high = float(from, ribbon.drift) + swell(ribbon, ribbon.at + from);
  }
}

/** One key, bent to where the ribbon runs. `x` is in points of the line's row; `deep` presses its near end. */
function putKey(
  place: Place, mesh: Mesh, ends: Ends, kind: Kind | 'shade' | 'dusk', x: number, deep: number, colour: readonly number[], light: number, alpha: number,
) {
  'worklet';
  const shade = kind === 'shade';
  const cell = kind === 'shade' || kind === 'dusk' ? SHADE : CELLS[kind];
  // Shade is violet on what is pale, and orange on gold.
  const [red, blue] = kind === 'gold' ? [0.3 + 0.7 * light, light] : [light, 0.5 + 0.5 * light];
  const wide = shade ? 3.9 * LANE : kind === 'dusk' ? 82 : cell.width;
  for (let end = 0; end < 2; end++) {
    const { away, x: swung, high } = ends[end];
    const k = shrink(away) * place.scale;
    const y = heightAt(place, away, shade ? -104 : high - deep * (end ? 17 : 3));
    const middle = place.x + (swung + x) * k;
    const low = y / place.height;
    const seen = low > 0.4 ? alpha : alpha * (shade ? smoothstep(0.16, 0.4, low) : smoothstep(0.05, 0.17, low));
    for (let side = 0; side < 2; side++) {
      // Its neighbours stand above a pressed key, between it and the window.
      const dim = 1 - Math.max(0, deep) * (end ? 0.02 : 0.22) * (side ? 0.6 : 1.2);
      corner(
        mesh, 4 * mesh.used + 2 * end + side, middle + (side - 0.5) * wide * k, y,
        (cell.x + side * cell.width) * SHEET.detail, end * cell.height * SHEET.detail,
        colour[0] * red * (kind === 'gold' ? 0.5 + 0.5 * dim : dim), colour[1] * light * dim, colour[2] * blue * dim, seen,
      );
    }
  }
  mesh.used++;
} // biome-ignore format: many numbers

function drawKeys(canvas: SkCanvas, ribbon: Ribbon, place: Place, art: RibbonArt) {
  'worklet';
  const { keys, gold } = COLOURS[art.dark ? 'dark' : 'light'];
  const { song: piece, at, next, drift, half } = ribbon;
  const mesh = art.ribbon;
  mesh.used = 0;
  const low = Math.max(0, Math.ceil(at - 2.4));
  const high = Math.min(piece.rows - 1, Math.floor(at + ROWS - 4));
  const { ends } = art;
  for (let row = high; row >= low; row--) {
    bendRow(ribbon, row - at, -130, 290, ends);
    putKey(place, mesh, ends, 'shade', 56, 0, keys, 1, 0.55);
  }
  let note = piece.notes.length - 1;
  let under = piece.under.length - 1;
  for (let row = high; row >= low; row--) {
    const away = row - at;
    // The ribbon is lit where it leans towards the window.
    const slope = float(away + 0.5, drift) - float(away - 0.5, drift) + swell(ribbon, row + 0.5) - swell(ribbon, row - 0.5);
    const light =
      clamp(0.95 - 0.007 * slope, 0.74, 1) * (art.dark ? lerp(1.2, 0.76, clamp(away / 7, 0, 1)) : lerp(1, 0.92, clamp(away / 9, 0, 1)));
    while (note > 0 && piece.notes[note].row > row) note--;
    const here = piece.notes[note].row === row;
    const tune = here ? piece.notes[note].lane : -1;
    const also = here ? (piece.notes[note].also?.lane ?? -1) : -1;
    bendRow(ribbon, away, CELLS.pale.y, CELLS.pale.height, ends);
    for (let lane = 0; lane < 3; lane++) {
      const deep = depth(ribbon, row, lane);
      const x = (lane - 1) * LANE;
      const played = note < next || (note === next && lane === half);
      const lit = lane === tune || lane === also ? (played ? 0.3 + 0.7 * deep : note === next ? 1 : 0.86) : 0;
      if (lit < 1) putKey(place, mesh, ends, 'pale', x, deep, keys, light * (1 - 0.1 * deep), 1);
      if (lit) putKey(place, mesh, ends, 'gold', x, deep, gold, Math.min(1, lerp(light, 1, 0.5)), lit);
    }
    while (under > 0 && piece.under[under].row > row) under--;
    if (piece.under.length && piece.under[under].row === row) {
      const { seam } = piece.under[under];
      const deep = 0.9 * depth(ribbon, row, 3 + seam);
      bendRow(ribbon, away + 0.1, CELLS.black.y, CELLS.black.height, ends);
      putKey(place, mesh, ends, 'dusk', (seam - 0.5) * LANE + 13 - 9 * deep, 0, keys, 1, 0.6);
      putKey(place, mesh, ends, 'black', (seam - 0.5) * LANE, deep, keys, 1, 1);
    }
  }
  drawMesh(canvas, mesh, art.keys);
}

/** The ribbon comes back, small, and draws the song's picture with all that was played. */
function drawPicture(canvas: SkCanvas, { over, flowing, song, place, stroked, strokedFor }: Ribbon, art: RibbonArt) {
  'worklet';
  const { keys, gold } = COLOURS[art.dark ? 'dark' : 'light'];
  const { bends, gap, first, slats } = place.drawings[song.drawing];
  const mesh = art.written;
  mesh.used = 0;
  const t = clamp((over - 0.2) / (WRITES - 0.2), 0, 1);
  const left = (1 - t) ** 2 * (bends.length + 8);
  const long = 2.8 * gap;
  const run = ((over - WRITES) / SHINES) * (slats + 24) - 4;
  const put = (n: number, kind: Kind | 'shade', colour: readonly number[], seen = 1) => {
    'worklet';
    const way = first + 4 * n + (kind === 'black' ? 4 : 2) - left;
    if (way < 0 || mesh.used >= 3 * SLATS) return;
    const { x, y, dx, dy } = bends[Math.min(bends.length - 1, Math.floor(way))];
    const part = (way % 1) * (gap / 4);
    const shade = kind === 'shade';
    const cell = shade ? SHADE : CELLS[kind];
    const [wide, tall] = shade ? [3.2 * gap, 1.9 * long] : kind === 'black' ? [1.06 * gap, 0.98 * long] : [1.17 * gap, long];
    const [mx, my] = [x + part * dx + (shade ? 0.8 * gap : 0), y + part * dy + (shade ? 1.2 * gap : 0)];
    const off = kind === 'black' ? -0.16 * long : 0;
    const alpha = shade ? 0.3 : seen;
    for (let end = 0; end < 2; end++)
      for (let side = 0; side < 2; side++) {
        const [a, b] = [(side - 0.5) * wide, (end - 0.5) * tall + off];
        corner(
          mesh, 4 * mesh.used + 2 * end + side, mx + a * dx - b * dy, my + a * dy + b * dx,
          (cell.x + side * cell.width) * SHEET.detail, end * cell.height * SHEET.detail,
          colour[0], colour[1], colour[2], alpha,
        );
      }
    mesh.used++;
  }; // biome-ignore format: many numbers
  for (let n = -6; n < slats; n++) {
    // Its shade falls on what lies there already, never on its neighbours.
    if (n % 2 === 0 && n + 6 < slats) put(n + 6, 'shade', keys);
    if (n < 0) continue;
    // Light runs through all of it; where four notes in a row flowed, it stays.
    const note = Math.floor((n * flowing.length) / slats);
    const stays = flowing[note] && flowing[Math.max(0, note - 1)] && flowing[Math.max(0, note - 2)] && flowing[Math.max(0, note - 3)];
    const off = run - n;
    const touched = stroked < 0 ? 0 : Math.exp(-0.25 * (n - stroked) ** 2 - 3 * strokedFor);
    const shines = off < 0 ? Math.exp(-off * off * 0.4) : Math.max(stays ? 1 : 0, Math.exp(-off * off * 0.02));
    // Under a finger gold turns pale, and what is pale turns gold.
    const lit = shines + touched * (1 - 2 * shines);
    if (lit < 1) put(n, 'pale', keys);
    if (lit > 0.02) put(n, 'gold', gold, lit);
    const seam = (n - 1) % 7;
    if (n && seam !== 2 && seam !== 6) put(n - 1, 'black', keys);
  }
  drawMesh(canvas, mesh, art.keys);
}

function drawBow(canvas: SkCanvas, x: number, y: number, half: number, swings: number, paint: SkPaint) {
  'worklet';
  const way = Skia.PathBuilder.Make()
    .moveTo(x - half, y)
    .quadTo(x, y + swings, x + half, y)
    .detach();
  canvas.drawPath(way, paint);
  way.dispose();
}

/** The line is a string, and rings with every note; it goes when the piece is over. */
function drawString(canvas: SkCanvas, { waves, over }: Ribbon, { x, line: low, scale }: Place, art: RibbonArt) {
  'worklet';
  const gone = smoothstep(0, 1, over);
  if (gone >= 1) return;
  const half = 1.62 * LANE * scale;
  const y = low + 74 * scale;
  let [wide, loud] = [0, 0];
  if (waves.length) {
    const { since, loud: hard } = waves[waves.length - 1];
    loud = hard * Math.exp(-2.6 * since);
    wide = 15 * scale * loud * Math.cos(41 * since);
  }
  for (const part of [0, 1, -0.55]) {
    const paint = part ? art.string : art.under;
    const seen = part === 1 ? 0.95 : part ? 0.6 * loud : 0.3;
    if (seen < 0.01) continue;
    paint.setAlphaf((1 - gone) * seen);
    const high = y + (part ? 0 : 5);
    const swings = (part || 1) * wide;
    if (Math.abs(swings) < 0.2) {
      canvas.drawLine(x - half, high, x + half, high, paint); // a phone draws it far more easily than a curve
      continue;
    }
    drawBow(canvas, x, high, half, swings, paint);
  }
  art.plain.setAlphaf(1 - gone);
  for (const side of [-1, 1]) drawStamp(canvas, art.peg, x + side * half, y, 7 * scale, art.plain);
  art.plain.setAlphaf(1);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1, 0.16);
  drawSoft(canvas, 0, 0, half, 0.4 * loud, art.glow);
  canvas.restore();
}

/** Somebody sits two keys ahead, and hops on with each note; at the end it looks at what was drawn. */
function drawBug(canvas: SkCanvas, { song, bug, at, drift, over, place }: Ribbon, art: RibbonArt) {
  'worklet';
  const { notes, drawing } = song;
  if (over >= 0) {
    const { bends } = place.drawings[drawing];
    const here = smoothstep(WRITES - 0.6, WRITES, over);
    if (here <= 0) return;
    const { x, y, dx, dy } = bends[bends.length - 1];
    art.plain.setAlphaf(here);
    drawSoft(canvas, x + 3, y + 5, 17, 0.6 * here, art.shade);
    drawStamp(canvas, art.bug, x, y, 0.85, art.plain, (180 / Math.PI) * Math.atan2(dx, -dy));
    art.plain.setAlphaf(1);
    return;
  }
  const spot = (n: number) => {
    const { row, lane } = notes[Math.min(n, notes.length - 1)];
    const away = row - at;
    const k = shrink(away) * place.scale;
    return { x: place.x + (sway(away, drift) + (lane - 1) * LANE) * k, y: heightAt(place, away, float(away, drift)), k };
  };
  const [a, b] = [spot(bug.from), spot(bug.to)];
  const t = smoothstep(0, 1, bug.hop);
  const k = lerp(a.k, b.k, t);
  // Woken, it flies a curve; else it hops.
  const curve = bug.flies ? Math.sin(2 * Math.PI * t) : 0;
  const [x, y] = [lerp(a.x, b.x, t) + 90 * k * curve, lerp(a.y, b.y, t)];
  const up = (bug.flies ? 120 : 46) * k * Math.sin(Math.PI * t);
  const seen = smoothstep(0.06, 0.18, y / place.height);
  art.plain.setAlphaf(seen);
  drawSoft(canvas, x + 5 * k + 0.3 * up, y + 7 * k, 30 * k, 0.6 * seen, art.shade);
  const lean =
    bug.hop < 1 ? (180 / Math.PI) * Math.atan2(b.x - a.x, Math.max(1, a.y - b.y)) + 50 * Math.cos(2 * Math.PI * t) * Number(bug.flies) : 0;
  const size = 1.35 * k * (1 + 0.3 * Math.sin(Math.PI * t));
  if (bug.flies && bug.hop < 1) {
    drawSoft(canvas, x, y - up, 46 * k, 0.5 * Math.sin(Math.PI * t), art.glow);
    drawStamp(canvas, art.wings, x, y - up, size * (0.9 + 0.14 * Math.sin(70 * bug.hop)), art.plain, lean);
  }
  drawStamp(canvas, art.bug, x, y - up, size, art.plain, lean);
  art.plain.setAlphaf(1);
}

export function drawRibbon(canvas: SkCanvas, ribbon: Ribbon, _area: unknown, art: RibbonArt) {
  'worklet';
  const { place, song: piece, half, next, at, drift, waited, waves, over } = ribbon;
  const { glow } = COLOURS[art.dark ? 'dark' : 'light'];
  const { x, line: low, scale } = place;
  // Under the room: a card that learns how to draw a string with the first note makes it stutter.
  if (drift < 0.05 && waited < 0.1) drawBow(canvas, x, low, 100, 9, art.string);
  drawStill(canvas, art.room, art.plain);
  // Each note runs over the floor.
  canvas.save();
  canvas.translate(x, low + 20);
  canvas.scale(1, 0.62);
  for (const { since, loud } of waves) {
    if (since > 1.8) continue;
    drawRing(canvas, 0, 0, (150 + 190 * since) * scale, 0.45 * loud * (1 - since / 1.8) ** 2, art.ring);
  }
  canvas.restore();
  // The next key is warm, and so is the floor beneath it.
  const waits = next < piece.notes.length;
  const { row, lane: mine, also } = piece.notes[Math.min(next, piece.notes.length - 1)];
  const lane = also && half === mine ? also.lane : mine;
  const away = row - at;
  const near = clamp(1 - away / 2.5, 0, 1);
  const breath = 0.85 + 0.15 * Math.sin(2.6 * waited) * smoothstep(CALM, CALM - 2, waited);
  const where = x + ((lane - 1) * LANE + sway(away, drift)) * scale * shrink(away);
  const y = heightAt(place, away - 0.2, float(away, drift));
  if (waits) drawSoft(canvas, where + 30 * scale, y + 60 * scale, 250 * scale, 0.3 * glow * near * breath, art.glow);
  if (at < piece.rows + 3) drawKeys(canvas, ribbon, place, art);
  if (over >= 0) drawPicture(canvas, ribbon, art);
  drawBug(canvas, ribbon, art);
  // What the other hand plays hums beneath its black key.
  if (ribbon.under) {
    const { row: low, seam } = piece.under[ribbon.under - 1];
    const off = low - at + 0.1;
    const hums = depth(ribbon, low, 3 + seam);
    drawSoft(canvas, x + (seam - 0.5) * LANE * scale * shrink(off), heightAt(place, off, 0), 92 * scale, 0.9 * hums, art.hum);
  }
  drawString(canvas, ribbon, place, art);
  if (waits) drawSoft(canvas, where, y, 74 * scale * shrink(away), 0.3 * glow * near * breath, art.glow);
}
