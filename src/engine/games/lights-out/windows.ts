/*
 * Paints the windows of a house and whoever is in them. Pictures of panes, people, glow and blind
 * are painted once, and for each frame the worklets place them with putTint and draw them together
 * with drawTints. A picture is measured in cells, with the middle of the sill at 0, 0 and up being
 * negative, so placing it takes just a point and the size of a cell. drawWindows hands a flat wall
 * to drawSome in one go, and a tower column by column. In drawSome the order of the passes decides
 * what covers what: glow, panes, people, blind, frames, and a faint glow again.
 */
import { BlendMode, ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, newPaint, polygon } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import { ARMS, CANDLE, CAT, drawPerson, FLAME, KINDS, READER, SHOULDERS, SLEEPER } from './people';
import { middleOf, type World } from './sim';

export type WindowArt = {
  panes: Tints;
  people: Tints;
  /** The same people, looking the other way. */
  others: Tints;
  glow: Tints;
  blind: Still;
  cloth: SkPaint;
  /** The numbers of all windows. */
  all: readonly number[];
};

/**
 * Shares of a cell. Half of the height, 0.36, is written out below wherever a sill is found from
 * the middle of a window, so the two must change together.
 */
const WINDOW = { wide: 0.7, high: 0.72, round: 0.06 };
const FRAME = 3;
/**
 * FRAME and MEANT carry on the numbering of the panes after 0, 1 and 2, so the highest is 4 and
 * paintWindows asks for 5 pictures.
 */
const MEANT = 4;

/** Below a window is 0, 0; dark, lit, lit by a candle, the frame in front, and the ring of a hint. */
function drawPane(canvas: SkCanvas, kind: number) {
  const { wide, high, round } = WINDOW;
  if (kind === MEANT) {
    const ring = Skia.RRectXY(Skia.XYWHRect(-wide / 2 - 0.04, -high - 0.04, wide + 0.08, high + 0.08), 0.1, 0.1);
    // From wide to narrow, each on top of the last: the dark line of 0.075 stays visible for 0.015
    // on either side of the bright one of 0.045.
    canvas.drawRRect(ring, line('#FFD97A', 0.1, 0.7, 0.04));
    canvas.drawRRect(ring, line('#26180A', 0.075, 0.7));
    canvas.drawRRect(ring, line('#FFD97A', 0.045));
    return;
  }
  const pane = Skia.RRectXY(Skia.XYWHRect(-wide / 2, -high, wide, high), round, round);
  if (kind === FRAME) {
    canvas.drawRRect(pane, line('#B9B3E2', 0.03));
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(-wide / 2 - 0.012, -high - 0.012, wide + 0.024, high + 0.024), round, round),
      line('#5D5796', 0.014, 0.6, 0.008),
    );
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(-wide / 2 - 0.05, -0.012, wide + 0.1, 0.062), 0.025, 0.025),
      across(
        [0, -0.01],
        [0, 0.05],
        [
          [0, '#DAD5F6'],
          [0.4, '#B4AEDF'],
          [1, '#7972B2'],
        ],
      ),
    );
    return;
  }
  if (kind === 0) {
    canvas.drawRRect(
      pane,
      across(
        [-0.3, -high],
        [0.3, 0],
        [
          [0, '#1B1B42'],
          [0.55, '#2A2A5E'],
          [1, '#37376F'],
        ],
      ),
    );
    // The clip is needed because both shapes leave the pane. The gleam reaches to -0.4 where the
    // glass ends at -0.35, and the dark outline is moved right and down, so that it shades only
    // the left and upper edges.
    inside(canvas, Skia.PathBuilder.Make().addRRect(pane).detach(), () => {
      canvas.drawPath(
        polygon([
          [-0.3, -high],
          [-0.08, -high],
          [-0.3, -0.3],
          [-0.4, -0.3],
        ]),
        fill('#8E92D8', 0.2, 0.02),
      );
      canvas.drawRRect(
        Skia.RRectXY(Skia.XYWHRect(-wide / 2 - 0.04, -high - 0.04, wide + 0.14, high + 0.14), round, round),
        line('#0A0A24', 0.1, 0.75, 0.04),
      );
    });
    return;
  }
  const candle = kind === 2;
  canvas.drawRRect(
    pane,
    candle
      ? around([0, -0.34], 0.62, [
          [0, '#F6B968'],
          [0.4, '#B56F3F'],
          [1, '#4A2C40'],
        ])
      : around([0.02, -0.5], 0.72, [
          [0, '#FFF3BE'],
          [0.42, '#FFDF86'],
          [1, '#F3B65A'],
        ]),
  );
  inside(canvas, Skia.PathBuilder.Make().addRRect(pane).detach(), () => {
    // Three folds of curtain on either side, at 0.32, 0.275 and 0.23 from the middle. The one
    // between is lighter, and all of them drift outwards by 0.02 towards the sill.
    for (const side of [-1, 1]) {
      for (let fold = 0; fold < 3; fold++) {
        const x = side * (wide / 2 - 0.03 - 0.045 * fold);
        canvas.drawPath(
          polygon([
            [x - 0.028, -high],
            [x + 0.028, -high],
            [x + 0.024 + side * 0.02, 0],
            [x - 0.024 + side * 0.02, 0],
          ]),
          fill(fold % 2 ? '#FFF0C4' : '#D98F4A', candle ? 0.14 : 0.34, 0.012),
        );
      }
    }
    canvas.drawRect(Skia.XYWHRect(-wide / 2, -high, wide, 0.07), fill('#C47A36', 0.4, 0.02));
  });
}

/** Cloth that lets some light through, with a bar and a ring to pull it by. */
function drawBlind(canvas: SkCanvas) {
  const { wide, high } = WINDOW;
  canvas.drawRect(
    Skia.XYWHRect(-wide / 2, -high, wide, high - 0.02),
    across(
      [-wide / 2, 0],
      [wide / 2, 0],
      [
        [0, '#8FB4C4'],
        [0.3, '#A9CBD6'],
        [1, '#6C8FA8'],
      ],
    ),
  );
  // Four creases, at 0.15, 0.3, 0.45 and 0.6 above the sill.
  for (let fold = 1; fold < 5; fold++) canvas.drawLine(-wide / 2, -0.15 * fold, wide / 2, -0.15 * fold, line('#4F7590', 0.012, 0.5, 0.006));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-wide / 2, -0.06, wide, 0.05), 0.02, 0.02), fill('#F3E4C8'));
  canvas.drawLine(0, -0.02, 0, 0.06, line('#F3E4C8', 0.018));
  canvas.drawCircle(0, 0.105, 0.046, line('#26180A', 0.046, 0.4, 0.01));
  canvas.drawCircle(0, 0.105, 0.046, line('#FFD97A', 0.032));
}

/**
 * Everybody is painted twice, so that looking the other way needs no flipping while drawing. The
 * glow is blended with Screen, which can only lighten what is below. The list of numbers ends at
 * 29, so a house on a flat wall can show 30 windows at most.
 */
export const paintWindows = (): WindowArt => ({
  panes: newTints([-0.5, -0.86, 1, 1], 5, 110, 150, drawPane),
  people: newTints([-0.5, -0.8, 1, 1], KINDS, 80, 130, drawPerson(false)),
  others: newTints([-0.5, -0.8, 1, 1], KINDS, 80, 130, drawPerson(true)),
  glow: newTints(
    [-1, -1, 2, 2],
    1,
    60,
    60,
    (canvas) =>
      canvas.drawPaint(
        around([0, 0], 1, [
          [0, '#FFC06A', 0.5],
          [0.3, '#FFB05C', 0.5],
          [0.48, '#F79A58', 0.32],
          [0.72, '#E8834E', 0.1],
          [1, '#E8834E', 0],
        ]),
      ),
    BlendMode.Screen,
  ),
  blind: paintStill([-0.36, -0.74, 0.72, 0.9], drawBlind, 200),
  cloth: newPaint(),
  all: Array.from({ length: 30 }, (_, n) => n),
});

/**
 * Gives back the images of all tints and of the blind. Nothing may be drawn with this art
 * afterwards.
 */
export function freeWindows({ panes, people, others, glow, blind }: WindowArt) {
  'worklet';
  for (const { dots } of [panes, people, others, glow]) dots.image.dispose();
  blind.image.dispose();
}

/** What somebody does before going to bed. */
function putPerson(world: World, art: WindowArt, n: number, x: number, sill: number, size: number, opacity: number) {
  'worklet';
  const { hop } = world.windows[n];
  const reads = n === world.reader;
  const who = reads ? (world.goal ? SLEEPER : READER) : world.windows[n].who;
  // Movement fades in over the first 3 of world.awake, and is half there at 1.5. With world.still
  // everybody keeps their pose.
  const calm = world.still ? 0 : smoothstep(0, 3, world.awake);
  // Each window has its own shift in time, so that two of the same kind do not move in step.
  const t = world.seconds + 7.3 * hash01(n);
  let [dx, dy, turn, armX, armY] = [0, 0, 0, 0, 0];
  // The slow sine lets the quick one through in bursts. The Math.max must stay, since a negative
  // number to the power of 0.3 is NaN.
  if (who === 0) armX = 0.014 * Math.sin(21 * t) * Math.max(0, Math.sin(1.1 * t)) ** 0.3;
  else if (who === 1) turn = 0.35 + 0.75 * Math.sin(0.9 * t);
  else if (who === 8) turn = 0.5 * Math.sin(9 * t);
  else if (who === 3) dx = 0.035 * Math.sin(1.6 * t);
  else if (who === 4) dy = -0.13 * Math.abs(Math.sin(3.4 * t));
  else if (who === 6) turn = 0.32 * smoothstep(0, 0.7, Math.sin(0.9 * t));
  else if (who === 7) armX = 0.06 * Math.sin(1.9 * t);
  else if (who === SLEEPER) dy = -0.012 * Math.sin(1.5 * t);
  else armY = 0.05 * Math.max(0, Math.sin(0.8 * t)) ** 8;
  const [sx, sy] = SHOULDERS[who];
  // no two are quite alike: some look the other way, some are smaller
  const way = hash01(3 * n + world.family) > 0.5 && !reads ? -1 : 1;
  const to = way < 0 ? art.others : art.people;
  // The reader has full size, the others between 0.88 and 1.04 of it. The numbers hang on window
  // and family only, so nobody changes size from one frame to the next.
  const tall = size * (reads ? 1 : 0.88 + 0.16 * hash01(11 * n + world.family));
  const bx = x + way * dx * calm * tall;
  // A hop of 1 lifts by 0.08 of the height. The clamp keeps a spring that swings too far from
  // throwing anybody out of the window.
  const by = sill + (0.01 + dy * calm - 0.08 * clamp(hop.at, -0.4, 1.5)) * tall;
  putTint(to, who, bx, by, tall, opacity);
  // The arm is a picture of its own, hung at the shoulder. Its sideways place and its turn are
  // multiplied by way, or it would come off a body that looks the other way.
  const [ax, ay] = [bx + way * (sx + armX * calm) * tall, by + (sy + armY * calm) * tall];
  putTint(to, ARMS + who, ax, ay, tall, opacity, 1, 1, 1, way * turn * calm);
}

/** She sits on the sill, before whoever is there. */
function putCat({ family, still, seconds, awake }: World, { others }: WindowArt, x: number, sill: number, size: number, opacity: number) {
  'worklet';
  // An even family has her on the left, an odd one on the right. She comes from the mirrored
  // pictures, which is why tx and the turn of the tail are taken with a minus below.
  const [small, sits] = [0.7 * size, x + (family % 2 ? 0.15 : -0.15) * size];
  const [tx, ty] = SHOULDERS[CAT];
  const wags = still ? 0 : 0.3 * Math.sin(1.7 * seconds) * smoothstep(0, 3, awake);
  putTint(others, CAT, sits, sill, small, opacity, 0.62, 0.56, 0.6);
  putTint(others, ARMS + CAT, sits - tx * small, sill + ty * small, small, opacity, 0.62, 0.56, 0.6, -wags);
}

/**
 * How bright a window looks now, as opposed to its plain glow. A hand drags it towards 0.55 from
 * either side: with asked at 1 and world.still, a lit window goes from 1 to 0.865 and a dark one
 * from 0 to 0.165. While loose is above 0 the light drops to 0.35 of that and back, as a flicker.
 */
function brightness(world: World, n: number) {
  'worklet';
  const { glow, asked, loose } = world.windows[n];
  // a hand that rests makes those waver which it would change
  const waver = asked * (0.3 + (world.still ? 0 : 0.12 * Math.sin(17 * world.seconds + n)));
  const shaky = loose > 0 ? (Math.sin(90 * loose) > 0.1 ? 0.35 : 1) : 1;
  return lerp(glow, 0.55, waver) * shaky;
}

/** Light on the wall around a window, and a little of it in front. */
function drawGlow(canvas: SkCanvas, world: World, art: WindowArt, seen: readonly number[], share: number) {
  'worklet';
  const { place, candles } = world;
  for (const n of seen) {
    const light = brightness(world, n);
    if (light < 0.02) continue;
    const { x, y } = middleOf(world, n);
    // The picture has a radius of 1, so the light reaches 1.14 cells from the middle and spills
    // over the neighbours. Candles reach less far and are weaker.
    putTint(art.glow, 0, x, y, (candles ? 0.98 : 1.14) * place.cell, light * share * (candles ? 0.8 : 1));
  }
  drawTints(canvas, art.glow);
}

function putCandle({ windows, place: { cell }, seconds, still }: World, art: WindowArt, n: number, x: number, sill: number) {
  'worklet';
  const { glow, lean, hop } = windows[n];
  // A candle that is out still stands there, at 0.45 opacity and half as bright, so that it can be
  // found again.
  putTint(art.people, CANDLE, x, sill, cell, 0.45 + 0.55 * glow, lerp(0.5, 1, glow), lerp(0.5, 1, glow), lerp(0.7, 1, glow));
  if (glow < 0.04) return;
  const alive = still ? 0 : 0.06 * Math.sin(9 * seconds + 3 * n) + 0.04 * Math.sin(23 * seconds + n);
  // The lower bound of -6 keeps the factor for the hop at 0.4, so the flame never turns inside
  // out. Leaning makes it smaller: by a sixth at a lean of 1.
  const size = (cell * (0.35 + 0.65 * glow) * (1 + 0.1 * clamp(hop.at, -6, 3) + 0.5 * alive)) / (1 + 0.2 * Math.abs(lean.at));
  putTint(art.people, FLAME, x, sill - 0.29 * cell, size, Math.min(1, 2 * glow), 1, 1, 1, clamp(lean.at, -1.3, 1.3) + alive);
}

function drawPulledBlind(canvas: SkCanvas, world: World, art: WindowArt) {
  'worklet';
  const { place, pulled, blind } = world;
  const { x, y } = middleOf(world, blind);
  canvas.save();
  canvas.translate(x, y + 0.36 * place.cell);
  canvas.scale(place.cell, place.cell);
  // The clip has to come before the shift in the next step, so that it stays with the window while
  // the cloth moves. With pulled.at 0 the cloth is 0.54 too high and only its lowest 0.16 shows;
  // with 1 it covers the window.
  canvas.clipRect({ x: -0.36, y: -0.72, width: 0.72, height: 0.9 }, ClipOp.Intersect, true);
  canvas.translate(0, -0.54 * (1 - pulled.at));
  // the light behind it shines through
  art.cloth.setAlphaf(lerp(1, 0.8, brightness(world, blind)));
  drawStill(canvas, art.blind, art.cloth);
  canvas.restore();
}

/** These windows, on a plain wall. */
function drawSome(canvas: SkCanvas, world: World, art: WindowArt, seen: readonly number[]) {
  'worklet';
  const { place, candles, reader, meant, shown } = world;
  const { cell } = place;
  drawGlow(canvas, world, art, seen, 1);
  for (const n of seen) {
    const { x, y } = middleOf(world, n);
    const sill = y + 0.36 * cell;
    const light = brightness(world, n);
    const burns = candles && n !== reader;
    // The dark pane is always below, so the lit one can simply fade in and out over it.
    putTint(art.panes, 0, x, sill, cell, 1);
    if (light < 0.01) continue;
    // what cools down gets red before it is dark
    const [green, blue] = [lerp(0.66, 1, smoothstep(0.1, 0.9, light)), lerp(0.4, 1, smoothstep(0.2, 1, light))];
    putTint(art.panes, burns ? 2 : 1, x, sill, cell, smoothstep(0, 0.8, light), 1, green, blue);
  }
  drawTints(canvas, art.panes);
  for (const n of seen) {
    // People go by the plain glow, not by brightness, so they do not flicker when the light
    // wavers.
    const { glow } = world.windows[n];
    const { x, y } = middleOf(world, n);
    const sill = y + 0.36 * cell;
    if (candles && n !== reader) putCandle(world, art, n, x, sill);
    else if (glow > 0.05) {
      const clear = smoothstep(0.05, 0.5, glow);
      putPerson(world, art, n, x, sill, cell, 0.94 * clear);
      if (n === world.cat) putCat(world, art, x, sill, cell, clear);
    }
  }
  drawTints(canvas, art.people);
  // These come after art.people, and the cat is put after the person of her window, so she is in
  // front in either case.
  drawTints(canvas, art.others);
  if (world.blind >= 0) drawPulledBlind(canvas, world, art);
  for (const n of seen) {
    const { x, y } = middleOf(world, n);
    putTint(art.panes, FRAME, x, y + 0.36 * cell, cell, 1);
    if (shown > 0 && meant.includes(n)) putTint(art.panes, MEANT, x, y + 0.36 * cell, cell, shown);
  }
  drawTints(canvas, art.panes);
  drawGlow(canvas, world, art, seen, 0.28);
}

export function drawWindows(canvas: SkCanvas, world: World, art: WindowArt) {
  'worklet';
  const { windows, kind, columns, rows, place, turn } = world;
  if (kind !== 'tower') return drawSome(canvas, world, art, art.all.slice(0, windows.length));
  // a flat window on a round wall covers a little less of it
  const half = (0.5 * WINDOW.wide * place.cell) / place.radius;
  for (let column = 0; column < columns; column++) {
    const at = turn.at + (2 * Math.PI * column) / columns;
    const front = Math.cos(at);
    // Columns on the far side, or more than about 85 degrees from the front, are left out.
    if (front < 0.08) continue;
    const seen: number[] = [];
    for (let row = 0; row < rows; row++) seen.push(row * columns + column);
    // drawn as on a plain wall, and seen from the side
    canvas.save();
    // The middle of a flat pane lies a little inside the round wall, hence cos(half). The column
    // is first moved so that its middle is at 0, then made narrower, then put in place; in another
    // order it would be squeezed towards the wrong point.
    canvas.translate(place.width / 2 + place.radius * Math.sin(at) * Math.cos(half), 0);
    canvas.scale(front, 1);
    canvas.translate(-middleOf(world, column).x, 0);
    drawSome(canvas, world, art, seen);
    canvas.restore();
  }
}
