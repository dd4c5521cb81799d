import { BlendMode, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, record, type Still } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { loadTypeface } from '@/kit/canvas/typeface';
import { WHITE } from '@/kit/numbers/colour';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import type { Places, Pool } from './board';
import { GROWN, ISLE, LANTERN, PLANK, PLATE, POST, SHORE } from './looks';
import { drawEnvelope, drawLetter, drawMail, drawRead, freeMail, type MailArt, paintMail } from './mail';
import { type Bridge, lifts, PITCH, rimOf, type World } from './sim';
import { paintPool, paintRoom } from './water';

export type BridgesArt = {
  room: Still;
  pool: Still;
  isles: Tints;
  planks: Tints;
  digits: Tints;
  post: Tints;
  /** On the water: foam around an isle, a ring, a glint, a mooring; and an envelope. */
  marks: Tints;
  glow: Tints;
  mail: MailArt;
  beam: SkPaint;
  rail: SkPaint;
  plain: SkPaint;
};

const [FOAM, RING, GLINT, MOORING, LETTER, GOLD, STAKE, DUCK] = [0, 1, 2, 3, 4, 5, 6, 7];
function drawMark(canvas: SkCanvas, kind: number) {
  const flat = (rx: number, ry: number) => Skia.XYWHRect(-rx, -ry, 2 * rx, 2 * ry);
  if (kind === FOAM) {
    canvas.drawOval(Skia.XYWHRect(-0.44, -0.3, 1.04, 0.86), fill('#0E4A62', 0.42, 0.05));
    canvas.drawOval(flat(0.5, 0.43), fill('#DFFBF6', 0.34, 0.022));
    canvas.drawOval(flat(0.485, 0.41), line('#F4FFFC', 0.014, 0.8, 0.006));
  } else if (kind === RING) canvas.drawOval(flat(0.5, 0.41), line('#F2FFFD', 0.035, 0.9, 0.008));
  else if (kind === GLINT) {
    canvas.drawOval(flat(0.34, 0.028), fill(WHITE, 0.85, 0.014));
    canvas.drawOval(Skia.XYWHRect(-0.06, 0.06, 0.3, 0.04), fill(WHITE, 0.6, 0.014));
  } else if (kind === MOORING) {
    canvas.drawOval(flat(0.47, 0.39), line('#F6E7C4', 0.026, 0.95));
    for (let n = 0; n < 8; n++) {
      const [x, y] = [0.47 * Math.cos((n * Math.PI) / 4), 0.39 * Math.sin((n * Math.PI) / 4)];
      canvas.drawCircle(x + 0.02, y + 0.03, 0.06, fill('#0E4A62', 0.4, 0.02));
      canvas.drawCircle(
        x,
        y - 0.02,
        0.055,
        around([x - 0.02, y - 0.05], 0.1, [
          [0, '#FF9C86'],
          [0.6, '#E2604F'],
          [1, '#A63E38'],
        ]),
      );
      canvas.drawCircle(x, y - 0.02, 0.022, fill('#FFF4E2'));
    }
  } else if (kind === GOLD) {
    const ry = PLATE.radius * Math.sin(ISLE.steep);
    canvas.drawOval(flat(1.04 * PLATE.radius, 1.04 * ry), fill('#FFD978', 0.6, 0.05));
    canvas.drawOval(
      flat(0.95 * PLATE.radius, 0.95 * ry),
      around([-0.05, -0.06], 0.3, [
        [0, '#FFF3BC'],
        [0.5, '#FFDC80'],
        [1, '#F0B04E'],
      ]),
    );
  } else if (kind === DUCK) {
    // from above, swimming to the right
    canvas.drawOval(Skia.XYWHRect(-0.34, -0.16, 0.8, 0.44), fill('#0E4A62', 0.4, 0.05));
    canvas.drawPath(
      shape('M-0.46 -0.02 Q-0.3 -0.22 0.02 -0.21 Q0.3 -0.18 0.3 0 Q0.3 0.18 0.02 0.21 Q-0.3 0.22 -0.46 0.02Z'),
      around([-0.08, -0.1], 0.5, [
        [0, '#FFF0A8'],
        [0.5, '#F6CB4C'],
        [1, '#C98A2C'],
      ]),
    );
    for (const side of [-1, 1])
      canvas.drawPath(shape(`M-0.26 ${0.1 * side} Q-0.02 ${0.2 * side} 0.14 ${0.08 * side}`), line('#B87A26', 0.03, 0.6));
    canvas.drawOval(Skia.XYWHRect(0.38, -0.055, 0.17, 0.11), fill('#EE7E38'));
    canvas.drawCircle(
      0.29,
      0,
      0.14,
      around([0.25, -0.06], 0.24, [
        [0, '#FFF6C4'],
        [0.6, '#F8D255'],
        [1, '#CE9230'],
      ]),
    );
    for (const side of [-1, 1]) canvas.drawCircle(0.345, 0.075 * side, 0.022, fill('#3A2413'));
  } else if (kind === STAKE) {
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(-0.034, -0.17, 0.068, 0.2), 0.03, 0.03),
      across(
        [-0.034, 0],
        [0.034, 0],
        [
          [0, '#B9784A'],
          [0.4, '#94572F'],
          [1, '#5A3219'],
        ],
      ),
    );
    canvas.drawOval(Skia.XYWHRect(-0.032, -0.178, 0.064, 0.04), fill('#C98D5C'));
  } else {
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.38, -0.24, 0.8, 0.56), 0.05, 0.05), fill('#3B2A18', 0.4, 0.04));
    drawEnvelope(canvas, 0.4);
  }
}

export async function paintBridges(place: Places, { channel }: Pick<Pool, 'channel'>, looks: Looks): Promise<BridgesArt> {
  const [typeface, isles, planks, post] = await Promise.all([
    loadTypeface('Manrope_800ExtraBold'),
    ...(['bridges-isles', 'bridges-planks', 'bridges-post'] as const).map((name) => loadImage(artPictures[name])),
  ] as const);
  // small fonts are measured in whole points
  const font = Skia.Font(typeface, 34);
  const half = PLANK.side / 2;
  return {
    room: paintRoom(looks),
    pool: paintPool(place, channel),
    isles: newTints([-ISLE.wide / 2, -ISLE.middle, ISLE.wide, ISLE.high], ISLE.kinds, 60, ISLE.detail, isles),
    planks: newTints([-half, -half, PLANK.side, PLANK.side], 2 * PLANK.kinds, 900, PLANK.detail, planks),
    digits: newTints([-0.25, -0.25, 0.5, 0.5], 9, 60, 150, (canvas, kind) => {
      const text = `${kind}`;
      canvas.scale(0.01, 0.009);
      canvas.drawText(text, -textWidth(font, text) / 2, 12.3, fill(WHITE), font);
    }),
    post: newTints([-POST.wide / 2, -POST.foot, POST.wide, POST.high], 6, 2, POST.detail, post),
    marks: newTints([-0.7, -0.7, 1.4, 1.4], 8, 420, 110, drawMark),
    glow: newTints(
      [-1, -1, 2, 2],
      1,
      60,
      60,
      (canvas) =>
        canvas.drawPaint(
          around([0, 0], 1, [
            [0, '#FFF6D0', 1],
            [0.09, '#FFE09A', 0.95],
            [0.2, '#FFC46A', 0.5],
            [0.5, '#FFA652', 0.16],
            [1, '#FF9A48', 0],
          ]),
        ),
      BlendMode.Screen,
    ),
    mail: paintMail(),
    beam: line('#6A4022', 1),
    rail: line('#A3653A', 1),
    plain: newPaint(),
  };
}

export function freeBridges({ room, pool, isles, planks, digits, post, marks, glow, mail }: BridgesArt) {
  'worklet';
  for (const { image } of [room, pool]) image.dispose();
  for (const { dots } of [isles, planks, digits, post, marks, glow]) dots.image.dispose();
  freeMail(mail);
}

/** How high a plank flies, in cells: each lands a moment after the last one, and jumps once or twice. */
function flight(age: number, quick: number) {
  'worklet';
  if (age < 0) return quick ? 0.1 : 0;
  return (quick ? 0.15 : 0.06) * Math.exp(-6 * age) * Math.abs(Math.cos((quick ? 13 : 16) * age));
}

/** Puts one lane of planks between two isles, up to a share of the way; twice, first as shadows. */
function putLane(
  world: World,
  art: BridgesArt,
  { a, b }: Pick<Bridge, 'a' | 'b'>,
  aside: number,
  size: number,
  shadow: boolean,
  from: number,
  to: number,
  height: (share: number, n: number) => number,
) {
  'worklet';
  const { place, isles } = world;
  const { cell } = place;
  const [one, other] = [isles[a], isles[b]];
  const long = Math.abs(other.x - one.x) + Math.abs(other.y - one.y);
  const down = one.x === other.x;
  const shore = down ? SHORE * 0.84 : SHORE;
  const count = Math.round((long - 2 * shore) * PITCH);
  for (let n = 0; n < count; n++) {
    const share = (shore + ((n + 0.5) / count) * (long - 2 * shore)) / long;
    if (share < from || share > to) continue;
    const high = height(share, n);
    const x = place.x + (one.x + (other.x - one.x) * share + (down ? aside : 0)) * cell;
    const y = place.y + (one.y + (other.y - one.y) * share + (down ? 0 : aside)) * cell;
    const seed = hash01(13 * a + 7 * b + n + 50 * aside);
    const kind = (down ? PLANK.kinds : 0) + Math.floor(PLANK.kinds * seed);
    const turn = 0.07 * (seed - 0.5);
    if (shadow)
      putTint(art.planks, kind, x + (0.03 + 0.4 * high) * cell, y + (0.075 + 0.5 * high) * cell, size * cell, 0.36, 0.03, 0.16, 0.24, turn);
    else putTint(art.planks, kind, x, y - high * cell, size * cell * (1 + 0.5 * high), 1, 1, 1, 1, turn + 0.9 * high * (seed - 0.5));
  }
}

/** Where the postwoman is: the isles before and behind her, and how far she has come between them. */
function rider({ tour, ridden }: World) {
  'worklet';
  const n = Math.min(Math.floor(ridden), tour.length - 2);
  return { from: tour[n], to: tour[n + 1], share: ridden - n };
}

/** Nothing jumps on it, is lifted, or rides over it. */
function liesStill(world: World, { a, b, planks, ages, apart }: Bridge) {
  'worklet';
  if (planks === 0) return true;
  if (ages[planks - 1] < 1.9 || ages[0] < 1.9 || apart !== planks - 1) return false;
  const joins = (from: number, to: number) => (from === a && to === b) || (from === b && to === a);
  if (world.grips.some(({ from, to }) => joins(from, to))) return false;
  if (world.ridden < 0 || world.tour.length < 2) return true;
  const { from, to } = rider(world);
  return !joins(from, to);
}

function putBridges(world: World, art: BridgesArt, still: boolean, shadow: boolean) {
  'worklet';
  const { bridges, ridden, grips, seconds } = world;
  const post = ridden >= 0 && world.tour.length > 1 ? rider(world) : undefined;
  for (const bridge of bridges) {
    const { a, b, planks, ages, quick, apart } = bridge;
    if (liesStill(world, bridge) !== still) continue;
    const here = post && ((post.from === a && post.to === b) || (post.from === b && post.to === a));
    const at = here ? (post.from === a ? post.share : 1 - post.share) : -9;
    const lifting = lifts(world, planks) ? grips.find(({ from, to }) => (from === a && to === b) || (from === b && to === a)) : undefined;
    for (let lane = 0; lane < planks; lane++) {
      const aside = apart * (lane ? 0.134 : -0.134);
      putLane(world, art, bridge, planks === 1 ? 0 : aside, lerp(1, 0.84, apart), shadow, 0, 1, (share, n) => {
        const gone =
          lifting && (lifting.from === a ? share < lifting.laid : 1 - share < lifting.laid) ? 0.09 + 0.015 * Math.sin(20 * seconds + n) : 0;
        // a wheel presses them down, and they jump behind it
        const near = 3.4 * (share - at);
        const rattles = at > -1 && Math.abs(near) < 1 ? 0.035 * Math.abs(Math.sin(31 * seconds + 2 * n)) * (1 - Math.abs(near)) : 0;
        return flight(ages[lane] - 0.022 * n, quick) + gone + rattles;
      });
    }
  }
  if (still) return;
  for (const { from, to, age } of world.halves) {
    // they bend under their own weight, more and more
    const sags = 0.05 + 0.05 * age;
    putLane(world, art, { a: from, b: to }, 0, 1, shadow, 0, 0.5, (share) => -sags * (2 * share) ** 2);
  }
  for (const { from, to, laid } of grips) {
    if (to < 0 || from < 0 || laid <= 0) continue;
    const there = bridges.find(({ a, b }) => (a === from && b === to) || (a === to && b === from));
    if (lifts(world, there?.planks ?? 0)) continue;
    const aside = there?.planks ? 0.24 : 0;
    // the newest are still in the air
    putLane(
      world,
      art,
      { a: from, b: to },
      aside,
      there?.planks ? 0.84 : 1,
      shadow,
      0,
      laid,
      (share) => 0.22 * smoothstep(0.16, 0, laid - share),
    );
  }
}

/** What the planks lie on. */
function drawBeams(canvas: SkCanvas, world: World, still: boolean, beam: SkPaint) {
  'worklet';
  const { bridges, isles, place } = world;
  const { cell } = place;
  beam.setStrokeWidth(0.045 * cell);
  for (const bridge of bridges) {
    const { a, b, planks, apart } = bridge;
    if (liesStill(world, bridge) !== still) continue;
    const [one, other] = [isles[a], isles[b]];
    const down = one.x === other.x;
    for (let lane = 0; lane < planks; lane++) {
      const aside = planks === 1 ? 0 : apart * (lane ? 0.134 : -0.134);
      for (const side of [-0.08, 0.08]) {
        const off = (aside + side * lerp(1, 0.84, apart)) * cell;
        const [dx, dy] = down ? [off, 0] : [0, off + 0.03 * cell];
        canvas.drawLine(
          place.x + one.x * cell + dx,
          place.y + one.y * cell + dy,
          place.x + other.x * cell + dx,
          place.y + other.y * cell + dy,
          beam,
        );
      }
    }
  }
}

/** Stakes and a rail on one side of a bridge, the far or the near one. */
function drawRails(canvas: SkCanvas, world: World, still: boolean, art: BridgesArt) {
  'worklet';
  const { bridges, isles, place } = world;
  const { cell } = place;
  art.rail.setStrokeWidth(0.042 * cell);
  for (const bridge of bridges) {
    const { a, b, planks, apart, ages } = bridge;
    if (!planks || liesStill(world, bridge) !== still) continue;
    const [one, other] = [isles[a], isles[b]];
    const down = one.x === other.x;
    const long = Math.abs(other.x - one.x) + Math.abs(other.y - one.y);
    const half = 0.168 + 0.112 * apart;
    const up = 0.095 * smoothstep(0.25, 0.6, planks === 1 ? ages[0] : 9);
    if (up === 0) continue;
    const count = Math.max(2, Math.round((long - 2 * SHORE) / 0.62) + 1);
    for (const side of [-half, half]) {
      for (let n = 0; n < count; n++) {
        const share = (SHORE + 0.02 + (n / (count - 1)) * (long - 2 * SHORE - 0.04)) / long;
        putTint(
          art.marks,
          STAKE,
          place.x + (one.x + (other.x - one.x) * share + (down ? side : 0)) * cell,
          place.y + (one.y + (other.y - one.y) * share + (down ? 0 : side)) * cell,
          cell,
          up / 0.095,
        );
      }
      const [dx, dy] = [down ? side : 0, (down ? 0 : side) - up];
      const [ex, ey] = down ? [0, SHORE] : [SHORE, 0];
      canvas.drawLine(
        place.x + (one.x + dx + ex) * cell,
        place.y + (one.y + dy + ey) * cell,
        place.x + (other.x + dx - ex) * cell,
        place.y + (other.y + dy - ey) * cell,
        art.rail,
      );
    }
  }
  drawTints(canvas, art.marks);
}

/** A family that swims along between the isles, and under whatever was built meanwhile. They go on as long as a hand does. */
function putDucks({ place, rows, columns, seconds, still }: World, art: BridgesArt) {
  'worklet';
  const long = columns + 3.4;
  const swum = still ? 3 : 0.34 * seconds + 2;
  const lane = Math.floor(swum / long);
  const row = 0.5 + ((5 * lane + 2) % Math.max(1, rows - 1));
  const way = lane % 2 ? -1 : 1;
  for (let n = 0; n < 4; n++) {
    const at = swum - lane * long - (n ? 0.34 + 0.3 * n : 0);
    const x = way > 0 ? at - 0.9 : columns - 0.1 - at;
    if (at < 0 || x < -0.5 || x > columns - 0.5) continue;
    const wobble = 0.06 * Math.sin(3.1 * at + n);
    const turn = (way > 0 ? 0 : Math.PI) + 0.16 * Math.cos(3.1 * at + n);
    putTint(
      art.marks,
      DUCK,
      place.x + x * place.cell,
      place.y + (row + wobble) * place.cell,
      place.cell * (n ? 0.34 : 0.56),
      1,
      1,
      1,
      1,
      turn,
    );
  }
}

function drawWater(canvas: SkCanvas, world: World, art: BridgesArt) {
  'worklet';
  const { place, isles, rings, columns, rows, seconds, still, order } = world;
  const { cell } = place;
  for (let n = 0; n < 22; n++) {
    const time = (still ? 0 : 0.16 * seconds) + 7 * hash01(n + 3);
    const round = Math.floor(time);
    const x = place.x + (columns - 1) * cell * hash01(n + 11 * round);
    const y = place.y + (rows - 1) * cell * hash01(n + 5 * round + 70);
    putTint(art.marks, GLINT, x + 14 * (time - round), y, cell * (0.5 + 0.4 * hash01(n)), 0.55 * Math.sin(Math.PI * (time - round)) ** 2);
  }
  for (const { home, moored } of isles)
    if (!moored) putTint(art.marks, MOORING, place.x + home.x * cell, place.y + home.y * cell, 1.16 * cell, 1);
  for (const { x, y, age, size } of rings)
    putTint(art.marks, RING, place.x + x * cell, place.y + y * cell, cell * size * (0.4 + 1.5 * age), 0.75 * (1 - age / 1.3) ** 1.5);
  for (const n of order) {
    const { x, y, dip } = isles[n];
    putTint(art.marks, FOAM, place.x + x * cell, place.y + (y + 0.02) * cell, GROWN * cell * (1 + 0.03 * Math.abs(dip.at)), 1);
  }
  if (world.kind === 'many') putDucks(world, art);
  drawTints(canvas, art.marks);
}

function drawIsles(canvas: SkCanvas, world: World, art: BridgesArt) {
  'worklet';
  const { place, isles, order, seconds, still } = world;
  const { cell } = place;
  const size = GROWN * cell;
  // first the isles, then their plates, numbers and lights: so few pictures take turns
  for (let layer = 0; layer < 3; layer++) {
    for (const n of order) {
      const { x, y, wants, has, lamp, dip, shake, letter, moored } = isles[n];
      // without ropes it sways
      const sways = moored ? 0 : 0.1 * (still ? 1 : Math.sin(1.7 * seconds + n));
      const turn = 0.05 * clamp(shake.at, -2.5, 2.5) + sways;
      const px = place.x + x * cell;
      // with too many planks it lies low in the water
      const heavy = Math.min(2, Math.max(0, has - wants));
      const py = place.y + (y + 0.035 * clamp(dip.at, -2, 2) + 0.05 * heavy) * cell;
      const [nx, ny] = [px - Math.sin(turn) * PLATE.y * size, py + PLATE.y * size];
      if (layer === 0) putTint(art.isles, Math.floor(ISLE.kinds * hash01(5 * n + wants)), px, py, size, 1, 1, 1, 1, turn);
      else if (layer === 1) putTint(art.marks, GOLD, nx, ny, size, lamp);
      else {
        const pale = 0.3 * heavy;
        putTint(art.digits, wants, nx, ny, size, 1, 0.42 - pale / 3, lerp(0.25, 0.28, lamp) + pale / 2, 0.13 + pale, turn);
        if (lamp > 0.01) putTint(art.glow, 0, px + LANTERN.x * size, py + LANTERN.y * size, 0.62 * size, lamp);
        if (letter.at > 0.02)
          putTint(
            art.marks,
            LETTER,
            px - 0.27 * size,
            py + (0.24 - 0.12 * (1 - letter.at)) * size,
            0.36 * size * letter.at,
            1,
            1,
            1,
            1,
            -0.2,
          );
      }
    }
    if (layer === 0) drawTints(canvas, art.isles);
    else if (layer === 1) drawTints(canvas, art.marks);
  }
  drawTints(canvas, art.digits);
  drawTints(canvas, art.glow);
  drawTints(canvas, art.marks);
}

function drawPost(canvas: SkCanvas, world: World, art: BridgesArt) {
  'worklet';
  const { tour, ridden, isles, place, seconds, yours, tucked } = world;
  if (ridden < 0 || tour.length < 2) return;
  const { from, to, share } = rider(world);
  const { cell } = place;
  const [a, b] = [isles[from], isles[to]];
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const way = dy === 0 ? 0 : dy > 0 ? 1 : 2;
  const rides = ridden < tour.length - 1;
  const foot = rides ? Math.floor(5 * seconds) % 2 : 0;
  // at the last isle she stops behind its plate, so that its number can be read
  const ashore = smoothstep(tour.length - 1.35, tour.length - 1, ridden);
  const x = place.x + (a.x + dx * share) * cell;
  const y = place.y + (a.y + dy * share + 0.1 - (dy ? 0.21 : 0.3) * ashore) * cell - (rides ? 1.2 * Math.abs(Math.sin(17 * seconds)) : 0);
  const size = clamp(0.92 * cell, 40, 70);
  canvas.save();
  canvas.translate(x, y);
  if (dx < 0) canvas.scale(-1, 1);
  putTint(art.post, 2 * way + foot, 0, 0, size, 1);
  drawTints(canvas, art.post);
  canvas.restore();
  if (yours === 0 || world.mail) return;
  // the last one is for whoever plays; it stays sealed at the rim
  const { pool } = place;
  const [t, away] = [smoothstep(0, 1, yours), smoothstep(0, 1, tucked)];
  const [mx, my] = [pool.x + pool.width / 2, pool.y + 0.46 * pool.height];
  const rim = rimOf(place);
  const ex = lerp(lerp(x, mx, t), rim.x, away);
  const ey = lerp(lerp(y - 0.5 * size, my, t), rim.y, away) - 60 * Math.sin(Math.PI * t);
  drawLetter(
    canvas,
    world,
    art.mail,
    ex,
    ey,
    lerp(lerp(6, Math.min(92, 0.25 * pool.width), t), 24, away),
    -6 * t + 300 * (1 - t) * (1 - t) + 9 * clamp(world.sealed.at, -1.5, 1.5),
  );
}

/** Shadows, beams, planks and rails of bridges that lie still, or of those that do not. */
function build(canvas: SkCanvas, world: World, still: boolean, art: BridgesArt) {
  'worklet';
  putBridges(world, art, still, true);
  drawTints(canvas, art.planks);
  drawBeams(canvas, world, still, art.beam);
  putBridges(world, art, still, false);
  drawTints(canvas, art.planks);
  drawRails(canvas, world, still, art);
}

function drawWood(canvas: SkCanvas, world: World, art: BridgesArt) {
  'worklet';
  let state = world.bridges.length;
  for (const bridge of world.bridges) state = Math.imul(state ^ (liesStill(world, bridge) ? bridge.planks : 5), 16777619);
  if (world.drawn?.state !== state) {
    world.drawn?.picture.dispose();
    world.drawn = { state, picture: record((on) => build(on, world, true, art)) };
  }
  canvas.drawPicture(world.drawn.picture);
  build(canvas, world, false, art);
}

export function drawBridges(canvas: SkCanvas, world: World, _area: unknown, art: BridgesArt) {
  'worklet';
  const { cell, x, y } = world.place;
  art.plain.setAlphaf(1);
  drawStill(canvas, art.room, art.plain);
  drawStill(canvas, art.pool, art.plain);
  drawWater(canvas, world, art);
  for (const plank of world.adrift) {
    const age = Math.max(0, plank.age);
    const kind = (plank.down ? PLANK.kinds : 0) + plank.kind;
    // it goes under, comes up, and is gone
    const under = 0.3 * Math.exp(-4 * age) * Math.cos(9 * age);
    putTint(
      art.planks,
      kind,
      x + plank.x * cell,
      y + (plank.y + 0.12 * Math.min(1, 6 * age) - 0.2 * under) * cell,
      cell * (0.95 - 0.2 * age),
      0.9 * smoothstep(1.7, 0.8, age),
      0.82,
      0.92,
      1,
      plank.turn,
    );
  }
  drawTints(canvas, art.planks);
  drawWood(canvas, world, art);
  drawIsles(canvas, world, art);
  drawPost(canvas, world, art);
  drawRead(canvas, world, art.mail);
  drawMail(canvas, world, art.mail);
}
