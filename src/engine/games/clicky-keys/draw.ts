import { BlendMode, ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { drawDots } from '@/kit/canvas/dots';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStill, SMOOTH } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { KeysArt, Piece } from './art';
import { CAPS, DEPTH, DOWN, KEYS, RISE, TRAVEL } from './keys';
import type { Page } from './page';
import { type KeyPlace, readAt } from './places';
import { FOOT, HEAD, ROLLER, SHARPNESS } from './sheet';
import { FLIES, LEAVES, type Typing } from './sim';
import { TYPE_CELL } from './type';

const INK = [0.235, 0.24, 0.5] as const;

/** Draws a part so that its own middle lies at a place. */
function drawPart(
  canvas: SkCanvas,
  { parts, over }: KeysArt,
  { source, midX, midY }: Piece,
  x: number,
  y: number,
  scale: number,
  turn = 0,
) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate(turn, 0, 0);
  canvas.scale(scale, scale);
  canvas.drawImageRectOptions(
    parts,
    source,
    { x: -midX, y: -midY, width: source.width, height: source.height },
    SMOOTH.filter,
    SMOOTH.mipmap,
    over,
  );
  canvas.restore();
}

/** Draws the first `count` signs that were put into the list. */
function drawSigns(canvas: SkCanvas, { type }: KeysArt, count: number) {
  'worklet';
  const { image, sprites, places, shades, paint } = type;
  if (!count || !shades) return;
  canvas.drawAtlas(image, sprites, places.slice(0, count), paint, BlendMode.Modulate, shades.slice(0, count), SMOOTH);
}

/** Puts a sign into the list: its foot stands at a place. */
function putSign({ type, cells }: KeysArt, sign: number, x: number, y: number, size: number, turn: number, ink: number) {
  'worklet';
  const at = type.sprites.length;
  const [c, s] = [size * Math.cos(turn), size * Math.sin(turn)];
  const [px, py] = [TYPE_CELL.width / 2, TYPE_CELL.foot];
  type.places[at].set(c, s, x - c * px + s * py, y - s * px - c * py);
  const shade = type.shades?.[at];
  if (shade) {
    shade[0] = INK[0];
    shade[1] = INK[1];
    shade[2] = INK[2];
    shade[3] = ink;
  }
  type.sprites.push(cells[sign]);
}

/** What stands on a page between two heights, from its upper left corner. */
function drawType(
  canvas: SkCanvas,
  { sheet }: KeyPlace,
  { signs, marks, rows, way }: Page,
  typed: number,
  art: KeysArt,
  from: number,
  to: number,
) {
  'worklet';
  const { margin, pitch, line: high } = sheet;
  const size = pitch / TYPE_CELL.width;
  art.type.sprites.length = 0;
  const [first, end] = way === 'strips' ? [typed, signs.length] : [0, typed];
  for (let n = first; n < end; n++) {
    const { sign, column, row } = signs[n];
    const y = (HEAD + rows[row]) * high;
    if (y + 0.4 * high < from || y - high > to) continue;
    const { ink, lean, rise } = marks[n];
    const x = margin + (column + 0.5) * pitch;
    putSign(art, sign, x, y + rise, size, lean, Math.min(1, ink + 0.12));
    // a long press lets the ink run: the letter lies on itself once more
    if (ink > 0.95) putSign(art, sign, x + 0.5, y + rise + 0.3, 1.08 * size, lean, clamp(1.4 * (ink - 0.95), 0, 0.9));
  }
  drawSigns(canvas, art, art.type.sprites.length);
}

const tallOf = ({ sheet }: KeyPlace, { rows }: Page) => {
  'worklet';
  return (HEAD + FOOT + rows[rows.length - 1]) * sheet.line;
};

/** In the roller: as much of it as has come out. It leans back, so its upper end moves most when it sways. */
function drawRolled(canvas: SkCanvas, typing: Typing, art: KeysArt) {
  'worklet';
  const { place, rolled, sway, ball, page, typed } = typing;
  const { sheet, slot, width, unit } = place;
  const out = (rolled.at + HEAD + 0.72) * sheet.line - 1.2 * ball.strike;
  const tall = out + 12;
  const round = 0.62 * sheet.width;
  canvas.save();
  canvas.translate(sheet.left + sheet.width / 2 + 0.3 * unit, slot - 0.42 * out);
  canvas.scale(1, Math.min(1, (0.72 * out) / round));
  drawSoft(canvas, 0, 0, round, 0.34 * smoothstep(0, 60, out), art.dark);
  canvas.restore();
  canvas.save();
  canvas.clipRect({ x: -20, y: -200, width: width + 40, height: slot + 204 }, ClipOp.Intersect, false);
  canvas.translate(sheet.left, slot + 3);
  canvas.skew(-0.12 * sway.at, 0);
  canvas.scale(1, 1 - 0.05 * Math.abs(sway.at));
  canvas.translate(0, -out - 3);
  canvas.clipRect({ x: -2, y: -2, width: sheet.width + 4, height: tall + 2 }, ClipOp.Intersect, true);
  drawStill(canvas, art.sheet, art.over);
  drawType(canvas, place, page, typed, art, 0, tall);
  canvas.restore();
}

/** How a letter lies, or flies: where its middle is, how large it is seen, how far it is lifted, and how it bends. */
type Pose = { x: number; y: number; size: number; turn: number; lifted: number; bend: number; flat: number };

const BANDS = 10;

/** A loose letter is paper: it bends in bands, each as long as one sees it, and as light as it faces the window. */
function drawLetter(canvas: SkCanvas, place: KeyPlace, page: Page, typed: number, art: KeysArt, pose: Pose) {
  'worklet';
  const { x, y, size, turn, lifted, bend, flat } = pose;
  const { sheet, unit } = place;
  const tall = tallOf(place, page);
  const band = tall / BANDS;
  const slopes = Array.from({ length: BANDS }, (_, n) => bend * Math.sin(((n + 0.5) / BANDS - 0.5) * Math.PI) + flat);
  const seen = slopes.reduce((sum, slope) => sum + Math.cos(slope) * band, 0);
  drawSoft(
    canvas,
    x + (0.12 + 0.9 * lifted) * unit,
    y + (0.2 + 1.3 * lifted) * unit,
    0.72 * size * Math.max(sheet.width, tall),
    0.62 - 0.3 * lifted,
    art.dark,
  );
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  canvas.scale(size * (1 + 0.05 * lifted), size * (1 + 0.05 * lifted));
  canvas.translate(-sheet.width / 2, -seen / 2);
  for (let n = 0; n < BANDS; n++) {
    const long = Math.cos(slopes[n]);
    const slice = { x: 0, y: n * band, width: sheet.width, height: band + (n < BANDS - 1 ? 0.7 : 0) };
    canvas.save();
    canvas.scale(1, long);
    canvas.translate(0, -n * band);
    canvas.clipRect(slice, ClipOp.Intersect, true);
    drawStill(canvas, art.sheet, art.over);
    drawType(canvas, place, page, typed, art, slice.y, slice.y + band);
    art.fold.setAlphaf(clamp(0.5 * Math.sin(slopes[n]), 0, 0.4));
    canvas.drawRect(slice, art.fold);
    canvas.restore();
    canvas.translate(0, long * band);
  }
  canvas.restore();
}

/** It shoots up, turns over the top, and rocks down like a leaf to where it can be read. */
function drawFlying(canvas: SkCanvas, typing: Typing, art: KeysArt) {
  'worklet';
  const { place, phase, still, page, typed } = typing;
  const { slot, unit, read, height } = place;
  const t = phase === 'flies' && !still ? clamp(typing.for / FLIES, 0, 1) : 1;
  const gone = phase === 'leaves' ? (typing.for / LEAVES) ** 2 : 0;
  const tall = tallOf(place, page);
  const large = readAt(place, tall);
  const up = smoothstep(0, 0.22, t);
  const falls = smoothstep(0.2, 1, t);
  const rock = (1 - falls) ** 0.8 * up;
  const from = slot - tall / 2;
  const y =
    lerp(from - 2.6 * unit * Math.sin((Math.PI * Math.min(1, t / 0.44)) / 2) * (1 - falls), large.y, falls) +
    gone * (height + (large.size * tall) / 2 - large.y);
  canvas.save();
  if (gone) canvas.clipRect({ x: 0, y: 0, width: place.width, height: place.post }, ClipOp.Intersect, true);
  drawLetter(canvas, place, page, typed, art, {
    x: read.x + 0.75 * unit * Math.sin(7 * t) * rock,
    y,
    // the slot takes it as it came out of the roller
    size: lerp(1, large.size, falls * (1 - Math.min(1, 1.6 * gone))),
    turn: -2.2 * falls + 13 * Math.sin(7 * t + 0.7) * rock,
    lifted: (1 - falls) * up,
    bend: lerp(1.15 * Math.sin(8.5 * t), 0.34, falls) * up,
    flat: 0.7 * Math.sin(6.5 * t) * rock,
  });
  canvas.restore();
}

/** An old letter on its way between the slot and where it is read; without one, the newest looks out a little. */
function drawOld(canvas: SkCanvas, { place, old, drawer, phase }: Typing, art: KeysArt) {
  'worklet';
  if (drawer.length <= (phase === 'lies' ? 1 : 0) || phase === 'leaves') return;
  const { post, read, width, sheet, unit } = place;
  canvas.save();
  canvas.clipRect({ x: 0, y: 0, width, height: post }, ClipOp.Intersect, true);
  if (old) {
    const tall = tallOf(place, old.page);
    const large = readAt(place, tall);
    drawLetter(canvas, place, old.page, old.page.strokes, art, {
      x: read.x,
      y: lerp(post + tall / 2 - 0.16 * unit, large.y, old.at.at),
      size: lerp(1, large.size, clamp(old.at.at, 0, 1)),
      turn: (old.n % 2 ? 1.6 : -1.8) * old.at.at,
      lifted: 0,
      bend: 0.34 * clamp(old.at.at, 0, 1),
      flat: 0,
    });
  } else {
    canvas.translate(sheet.left + 0.1 * unit, post - 0.15 * unit);
    canvas.rotate(-0.7, 0, 0);
    drawStill(canvas, art.sheet, art.over);
  }
  canvas.restore();
}

/** From one ridge of a knob to the next, in radians. */
const RIDGE = 0.45;

/** Ridges run over the knobs as the roller turns. */
function drawKnobs(canvas: SkCanvas, { place, rolled, nudge, waits }: Typing, art: KeysArt) {
  'worklet';
  const { left, back, unit, sheet } = place;
  const y = back + ROLLER * unit;
  const turned = (rolled.at * sheet.line) / (0.26 * unit) + 0.25 * nudge * Math.sin(18 * nudge);
  for (const x of [left - 0.04 * unit, left + 5.04 * unit]) {
    const first = -Math.PI / 2 + (((-turned % RIDGE) + RIDGE) % RIDGE);
    for (let at = first; at < Math.PI / 2; at += RIDGE) {
      art.ridge.setAlphaf(0.5 * Math.cos(at));
      const high = y + 0.26 * unit * Math.sin(at);
      canvas.drawLine(x - 0.1 * unit, high, x + 0.1 * unit, high, art.ridge);
    }
    if (waits === 'knob') drawSoft(canvas, x, y, 0.62 * unit, 0.25 + 0.6 * nudge, art.glow);
  }
}

function drawCrumbs(canvas: SkCanvas, { place, crumbs }: Typing, art: KeysArt) {
  'worklet';
  if (!crumbs.length) return;
  art.type.sprites.length = 0;
  const size = (1.15 * place.sheet.pitch) / TYPE_CELL.width;
  for (const { sign, x, y, turn, age } of crumbs) putSign(art, sign, x, y, size, turn * age, clamp(3 - 2.2 * age, 0, 1));
  drawSigns(canvas, art, crumbs.length);
}

function drawCaps(canvas: SkCanvas, { place, keys, loose }: Typing, art: KeysArt) {
  'worklet';
  const { left, back, unit, width } = place;
  const { sprites, places, shades } = art.keys;
  const size = unit / SHARPNESS;
  canvas.save();
  // what sinks into the well is hidden by its front edge
  canvas.clipRect({ x: 0, y: 0, width, height: back + (DEPTH * DOWN + 0.005) * unit }, ClipOp.Intersect, true);
  for (let n = 0; n < KEYS.length; n++) {
    const { cap, x, z } = KEYS[n];
    const { at, lean, dress } = keys[n];
    const { source, midX, midY } = art.caps[dress][cap];
    const angle = 0.035 * lean * Math.min(1, at) * (CAPS[cap].wide > 1.5 ? 0.5 : 1);
    const [c, s] = [size * Math.cos(angle), size * Math.sin(angle)];
    const [px, py] = [left + x * unit, back + (z * DOWN + at * TRAVEL * RISE) * unit];
    sprites[n] = source;
    places[n].set(c, s, px - c * midX + s * midY, py - s * midX - c * midY);
    const shade = shades?.[n];
    if (!shade) continue;
    const light = 1 - 0.13 * clamp(at, 0, 1);
    shade[0] = light;
    shade[1] = light;
    shade[2] = lerp(1, light, 0.7);
    shade[3] = loose?.key === n ? 0 : 1;
  }
  if (loose) drawPart(canvas, art, art.small.stem, left + KEYS[loose.key].x * unit, back + KEYS[loose.key].z * DOWN * unit, size);
  drawDots(canvas, art.keys);
  canvas.restore();
}

function drawLoose(canvas: SkCanvas, { place, loose, keys }: Typing, art: KeysArt) {
  'worklet';
  if (!loose) return;
  const { left, back, unit } = place;
  const { cap, x, z } = KEYS[loose.key];
  const off = loose.left ? clamp(Math.hypot(loose.x.at, loose.y.at) / unit, 0, 1) : 0;
  const [px, py] = [left + x * unit + loose.x.at, back + z * DOWN * unit + loose.y.at];
  drawSoft(canvas, px + 0.3 * off * unit, py + 0.5 * off * unit, (0.6 + 0.25 * off) * CAPS[cap].wide * unit, 0.6 * off, art.deep);
  drawPart(
    canvas,
    art,
    art.caps[keys[loose.key].dress][cap],
    px,
    py,
    (unit / SHARPNESS) * (1 + 0.14 * off),
    clamp(loose.x.at / 9, -14, 14),
  );
}

export function drawKeys(canvas: SkCanvas, typing: Typing, _area: unknown, art: KeysArt) {
  'worklet';
  const { place, phase, ball, bell, rolled, keys } = typing;
  const { unit, rail, left, slot, back } = place;
  const flies = phase === 'flies' || phase === 'lies' || phase === 'leaves';
  art.over.setAlphaf(1);
  drawStill(canvas, art.room, art.over);
  drawPart(canvas, art, art.small.bell, left + 4.74 * unit, slot - 0.62 * unit, unit / SHARPNESS, 24 * clamp(bell.at, -2, 2));
  if (!flies && rolled.at > -2.1) drawRolled(canvas, typing, art);
  drawStill(canvas, art.case, art.over);
  drawKnobs(canvas, typing, art);
  const round = keys.reduce((sum, key) => sum + key.dress, 0) / keys.length;
  art.over.setAlphaf(1 - round);
  if (round < 1) drawStill(canvas, art.shades, art.over);
  art.over.setAlphaf(1);
  for (let n = 0; round > 0 && n < KEYS.length; n++) {
    const { cap, x, z } = KEYS[n];
    const { wide, deep } = CAPS[cap];
    for (let part = 0; part < wide - 0.7; part++)
      drawSoft(
        canvas,
        left + (x + 0.1 + part - (wide - 1) / 2) * unit,
        back + (z + 0.16) * DOWN * unit,
        0.7 * deep * unit,
        0.7 * round,
        art.deep,
      );
  }
  drawCaps(canvas, typing, art);
  const hop = ball.strike * (0.16 + 0.1 * ball.strike) * unit;
  const shake = 3.2 * ball.shake * Math.sin(40 * ball.shake);
  drawSoft(canvas, ball.at + 0.07 * unit, rail + 0.12 * unit, 0.4 * unit, 0.5, art.dark);
  drawPart(
    canvas,
    art,
    art.small.ball,
    ball.at + shake,
    rail - 0.02 * unit - hop,
    (0.86 * unit) / SHARPNESS,
    12 * Math.sin(ball.turn) + 3 * shake,
  );
  drawLoose(canvas, typing, art);
  drawCrumbs(canvas, typing, art);
  drawOld(canvas, typing, art);
  if (flies) drawFlying(canvas, typing, art);
}
