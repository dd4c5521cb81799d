/*
 * Turns a night's state into a picture, frame by frame, on the canvas it is handed. New flashes
 * and new parts of the torch's ways are first added to two lasting sheets, and snapshots of these
 * are then laid into the scene, so a long exposure costs little in each frame. The marks in
 * `drawn` say how far the sheets have come, and a new edition sets them back. Live view,
 * photograph and print share one way of drawing the place, told apart by `print`, and it needs the
 * exposure to have run before it. Paints are shared too, so whoever changes an opacity sets it
 * back or the next user sets its own.
 */
import {
  ClipOp,
  FillType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
} from '@shopify/react-native-skia';
import { drawFlame, FIRE as FLAMES } from '@/kit/canvas/flame';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { GLOW, type Matter, type NightArt } from './art';
import { catAt, FIRE, GLOWWORMS, ghostAt } from './company';
import { drawFigures, drawGuide, drawSun } from './figures';
import { COARSE, COLUMNS, FINE } from './film';
import { BALLOON, CATS, GHOST, GONDOLAS, LAND, MOON, type PlaceName, SHIP, SNOWMAN, STANDS, SWAN, TRAIN } from './looks';
import { drawMatter, type Live, type Sky } from './matter';
import { moonIn } from './moon';
import { isFlying, LANTERN } from './moths';
import { COVERED, inAir, type Night, NOWHERE, releaseAt, skyEnd, walkerAt } from './night';
import { BULBS, HUB, RAILS } from './rides';
import { BLINKS, COMES_UP } from './sim';
import { SKYLINES } from './skylines';
import { LINKS } from './stars';

/**
 * The film starts opaque black.
 */
const DARK = Float32Array.of(0, 0, 0, 1);
/**
 * The sheet of ways is laid over stars and moon as a picture, so where nothing is drawn it has to
 * stay transparent.
 */
const CLEAR = Float32Array.of(0, 0, 0, 0);

/** A round line through all points. */
function wayOf(points: readonly number[]) {
  'worklet';
  // Needs at least one point. Inner points only pull the curve, which passes through the middles
  // between them: 0,0 then 10,0 then 10,10 bends by 10,0 to 10,5 and runs straight on to 10,10.
  // The caller owns the path and must dispose of it.
  const path = Skia.PathBuilder.Make();
  path.moveTo(points[0], points[1]);
  for (let i = 2; i < points.length - 2; i += 2) {
    path.quadTo(points[i], points[i + 1], (points[i] + points[i + 2]) / 2, (points[i + 1] + points[i + 3]) / 2);
  }
  // A way of a single point would have no length at all; the extra hundredth gives the stroke
  // something to draw.
  path.lineTo(points[points.length - 2] + 0.01, points[points.length - 1]);
  return path.detach();
}

/** A way of the torch is laid on its sheet in parts of so many numbers, and the last part is drawn in each frame: soft lines are dear. */
const PART = 36;
/** The bright line begins a little earlier than its rim, which would cover its end. */
const EARLIER = 6;

/** Over the ice a light in the air draws a curtain up after it. */
const FOLD = 6.5;

function drawVeil(canvas: SkCanvas, way: SkPath, veils: readonly SkPaint[]) {
  'worklet';
  // The shifts add up from veil to veil: the first lies 6.5 points above the way, the second 13,
  // each half a point further right. The exposure reckons with this height when it widens the lit
  // box.
  canvas.save();
  for (const veil of veils) {
    canvas.translate(0.5, -FOLD);
    canvas.drawPath(way, veil);
  }
  canvas.restore();
}

/** Where something else grows out of the light, its way does not stay in the air. */
const hangs = (name: PlaceName) => {
  'worklet';
  // For these two places neither the sheet of ways, nor the live line, nor the air's half of the
  // film is filled.
  return name !== 'patch' && name !== 'field';
};

/** Hangs up what the torch has drawn since the last time. */
function hangUp({ sweeps, torch, drawn, place }: Night, { trail, below, veils }: NightArt) {
  'worklet';
  // `drawn.sweep` is the line being laid and `drawn.point` how many of its numbers are on the
  // sheet already. One call may finish several lines and begin another.
  const { ways } = drawn;
  if (!ways) return;
  const canvas = ways.getCanvas();
  let more = false;
  while (hangs(place.name) && drawn.sweep < sweeps.length) {
    const { points } = sweeps[drawn.sweep];
    // A line can grow no more once another follows it or the torch is lifted; then its rest is
    // laid down, however short.
    const ended = drawn.sweep < sweeps.length - 1 || torch.id === -1;
    // Fewer than 36 new numbers, which is 18 points, are left for the live line to show.
    if (!ended && points.length - drawn.point < PART) break;
    if (points.length > drawn.point) {
      more = true;
      canvas.save();
      canvas.scale(FINE, FINE);
      // The sheet holds just the visible height: the land's row `LAND.height - high` comes to lie
      // on row 0.
      canvas.translate(0, place.high - LAND.height);
      // One point is taken again so that this part joins the last. With 36 numbers laid, the way
      // starts at number 34 and the bright line at 30.
      const way = wayOf(points.slice(Math.max(0, drawn.point - 2)));
      const bright = wayOf(points.slice(Math.max(0, drawn.point - EARLIER)));
      if (place.name === 'polar') drawVeil(canvas, way, veils);
      canvas.drawPath(way, below);
      canvas.drawPath(way, trail[1]);
      canvas.drawPath(bright, trail[2]);
      canvas.restore();
      way.dispose();
      bright.dispose();
    }
    // A finished line hands over to the next one from its start. After the last line the index
    // equals the number of lines, so the live line finds nothing until a new one is added.
    drawn.point = ended ? 0 : points.length;
    if (!ended) break;
    drawn.sweep++;
  }
  // Without a new part the old snapshot stays good, and no new one is paid for.
  if (!more) return;
  ways.flush();
  // Snapshots hold native memory, so the old one is given back by hand before it is replaced.
  drawn.hanging?.dispose();
  drawn.hanging = ways.makeImageSnapshot();
}

/** Adds what is new to the exposure. */
function expose(night: Night, art: NightArt) {
  'worklet';
  const { flashes, drawn, edition, place } = night;
  const { add, flash, glow, veils } = art;
  const { film } = drawn;
  if (!film) return;
  const canvas = film.getCanvas();
  // Another edition means another exposure: both sheets are wiped and every mark goes back to the
  // start, so that all flashes and lines at hand are laid anew.
  if (drawn.edition !== edition) {
    drawn.edition = edition;
    drawn.light = 0;
    drawn.sweep = 0;
    drawn.point = 0;
    drawn.hanging?.dispose();
    drawn.hanging = undefined;
    drawn.glowing?.dispose();
    drawn.glowing = undefined;
    drawn.air = [...NOWHERE];
    drawn.ways?.getCanvas().clear(CLEAR);
    canvas.clear(DARK);
  }
  hangUp(night, art);
  // Even without a flash the first call goes on, because the place is not drawn at all until there
  // is a `glowing` picture.
  if (drawn.light === flashes.length && drawn.glowing) return;
  // The box of lit air must reach as high as the topmost veil, or the clip in the sky would cut
  // the curtain off.
  const veil = place.name === 'polar' ? FOLD * veils.length : 0;
  // The film has two halves side by side: on the left the light of all flashes, on the right once
  // more the light of those in the air, with another stamp.
  for (const part of [0, 1]) {
    canvas.save();
    // A stamp near the edge would otherwise spill into the other half and shine at the opposite
    // side of the land.
    canvas.clipRect({ x: part * COLUMNS, y: 0, width: COLUMNS, height: film.height() }, ClipOp.Intersect, false);
    canvas.translate(part * COLUMNS, 0);
    canvas.scale(COARSE, COARSE);
    canvas.translate(0, place.high - LAND.height);
    // Flashes come as threes: x, y and strength. Starting at the mark adds each one once to a
    // half; laid twice it would be too bright.
    for (let i = drawn.light; i < flashes.length; i += 3) {
      if (part && !hangs(place.name)) break;
      if (part && !inAir(place.name, flashes[i], flashes[i + 1])) continue;
      if (part) {
        const [left, top, right, bottom] = drawn.air;
        const [x, y] = [flashes[i], flashes[i + 1]];
        // The box grows by the reach of a glow around each flash, and never shrinks within an
        // edition.
        drawn.air = [Math.min(left, x - GLOW), Math.min(top, y - GLOW - veil), Math.max(right, x + GLOW), Math.max(bottom, y + GLOW)];
      }
      add.setAlphaf(flashes[i + 2] * (part ? 0.9 : 1));
      drawStamp(canvas, part ? glow : flash, flashes[i], flashes[i + 1], 1, add);
    }
    canvas.restore();
  }
  // The sky lays the air's light on with this same paint and does not set its opacity first.
  add.setAlphaf(1);
  drawn.light = flashes.length;
  film.flush();
  drawn.glowing?.dispose();
  drawn.glowing = film.makeImageSnapshot();
}

function liveWay({ sweeps, drawn, place }: Night): Live | undefined {
  'worklet';
  // Gives what the sheet does not hold yet, with the same overlaps as there, so that no seam
  // shows. Both paths belong to the caller, who has to dispose of them.
  if (!hangs(place.name)) return undefined;
  const points = sweeps[drawn.sweep]?.points;
  if (!points || points.length <= drawn.point) return undefined;
  return { way: wayOf(points.slice(Math.max(0, drawn.point - 2))), bright: wayOf(points.slice(Math.max(0, drawn.point - EARLIER))) };
}

/** Stars that wait for a line; once they have it, one sees what they are. */
function drawFigure(canvas: SkCanvas, { stars, linked, gone }: Night, { moth: pale, lamp }: NightArt) {
  'worklet';
  // The links show only when the figure is complete; before that there are just the stars.
  if (gone === 1) {
    pale.setAlphaf(0.55);
    pale.setStrokeWidth(1.6);
    for (const [from, to] of LINKS) canvas.drawLine(stars[from][0], stars[from][1], stars[to][0], stars[to][1], pale);
  }
  pale.setAlphaf(0.95);
  for (const [n, [x, y]] of stars.entries()) {
    // A linked star is half as large again, and its glow grows with the square: 33.75 points
    // instead of 15.
    const size = linked[n] ? 1.5 : 1;
    drawSoft(canvas, x, y, 15 * size * size, linked[n] ? 0.9 : 0.45, lamp);
    // Two thin ovals laid across each other make the rays, and the circle after them the heart.
    canvas.drawOval({ x: x - 6 * size, y: y - 0.8, width: 12 * size, height: 1.6 }, pale);
    canvas.drawOval({ x: x - 0.8, y: y - 6 * size, width: 1.6, height: 12 * size }, pale);
    canvas.drawCircle(x, y, 1.9 * size, pale);
  }
}

/** Moon, stars, and the ways of the torch: all that has no ground to fall on. */
function drawSky(canvas: SkCanvas, night: Night, art: NightArt, { open, print, live, glowing }: Sky) {
  'worklet';
  const { high } = night.place;
  const { paint, stars, moon, lamp, trail, add } = art;
  // The stars begin at 0.15, reach 0.5 with a full exposure, and 1 in the photograph, where `open`
  // is 1 as well.
  paint.setAlphaf(0.15 + 0.35 * open + 0.5 * print);
  drawStill(canvas, stars, paint);
  // with a patient shutter the stars have moved on
  const turned = print * clamp((night.seconds - 25) / 60, 0, 1);
  // Trails begin after 25 seconds and are full after 85. At 55 seconds `turned` is 0.5, so the
  // twelve copies lie 0.55 degrees apart and the last is turned by 6.6. In the live night `print`
  // is 0 and there are none.
  if (turned > 0) {
    paint.setAlphaf(0.4);
    for (let n = 1; n <= 12; n++) {
      canvas.save();
      canvas.rotate(1.1 * n * turned, 0.66 * LAND.width, LAND.height - 0.93 * high);
      drawStill(canvas, stars, paint);
      canvas.restore();
    }
  }
  const { x, y } = moonIn(high);
  drawSoft(canvas, x, y, 90 + 40 * print, 0.3 + 0.25 * print, lamp);
  paint.setAlphaf(1);
  const disc = { x: 0, y: 0, width: moon.width(), height: moon.height() };
  const place = { x: x - MOON.radius, y: y - MOON.radius, width: 2 * MOON.radius, height: 2 * MOON.radius };
  canvas.drawImageRectOptions(moon, disc, place, FilterMode.Linear, MipmapMode.Linear, paint);
  const top = LAND.height - high;
  const { hanging } = night.drawn;
  // The lowest stroke of the live line goes under the sheet, so that it cannot cover the end of
  // what hangs there; its two upper strokes follow after the sheet.
  if (live) canvas.drawPath(live.way, trail[0]);
  const [left, up, right, down] = night.drawn.air;
  // As long as the box has no width, no light has reached the air, and neither the sheet nor the
  // air's glow is drawn.
  const lit = right > left;
  const air = { x: left, y: up, width: right - left, height: down - up };
  canvas.save();
  // The sheet is as large as the sky, but only the lit box of it has to be blended. The live line
  // is drawn outside this clip.
  if (lit) canvas.clipRect(air, ClipOp.Intersect, false);
  if (hanging && lit) {
    const sheet = { x: 0, y: 0, width: hanging.width(), height: hanging.height() };
    const over = { x: 0, y: top, width: hanging.width() / FINE, height: hanging.height() / FINE };
    canvas.drawImageRectOptions(hanging, sheet, over, FilterMode.Linear, MipmapMode.None, paint);
  }
  canvas.restore();
  if (live) {
    canvas.drawPath(live.way, trail[1]);
    canvas.drawPath(live.bright, trail[2]);
  }
  if (night.stars.length > 0) drawFigure(canvas, night, art);
  if (!lit) return;
  canvas.save();
  canvas.clipRect(air, ClipOp.Intersect, false);
  // This is the right half of the film, stretched back from its coarse grid to points of the land.
  const whole = { x: COLUMNS, y: 0, width: COLUMNS, height: glowing.height() };
  const to = { x: 0, y: top, width: COLUMNS / COARSE, height: glowing.height() / COARSE };
  canvas.drawImageRectOptions(glowing, whole, to, FilterMode.Linear, MipmapMode.None, add);
  canvas.restore();
}

/** A place is drawn in upright strips, each as high as what stands there: above is only sky, which costs as much. */
const STRIPS = 4;
const stripsOf = (name: PlaceName) => {
  // A skyline has one height for every 8 points of width. With 48 columns a strip is 12 wide:
  // strip 1 begins at x 96 and takes its top from columns 11 to 24, one neighbour on either side,
  // with 12 points to spare.
  const line = SKYLINES[name];
  const wide = line.length / STRIPS;
  return Array.from({ length: STRIPS }, (_, n): SkRect => {
    // between two columns of the line something may be a little higher
    const top = Math.min(...line.slice(Math.max(0, n * wide - 1), (n + 1) * wide + 1)) - 12;
    // The last strip runs to the edge of the land, whatever the columns leave over.
    return { x: 8 * n * wide, y: top, width: n === STRIPS - 1 ? LAND.width - 8 * n * wide : 8 * wide, height: LAND.height - top };
  });
};
/**
 * Reckoned once when the module loads, as the skylines do not change from frame to frame.
 */
const LANDS = Object.fromEntries((Object.keys(SKYLINES) as PlaceName[]).map((name) => [name, stripsOf(name)])) as Record<
  PlaceName,
  SkRect[]
>;

function drawBeam(canvas: SkCanvas, beam: number, print: number, { add, beam: rays, lamp }: NightArt) {
  'worklet';
  for (const side of [-1, 1]) {
    // in a photograph it has been everywhere
    const seen = print ? 0.9 : side * Math.cos(beam);
    // In the night one side at most is seen, as the cosine has opposite signs for the two. At a
    // beam of a third of pi the right one is half as wide with an opacity of 0.6; turned fully
    // sideways it is at its widest and faintest, 0.35.
    if (seen <= 0.02) continue;
    canvas.save();
    canvas.translate(286, 199);
    // A negative width mirrors the same picture for the left side.
    canvas.scale(side * seen, 1);
    add.setAlphaf(print ? 0.42 : 0.35 + 0.5 * (1 - seen));
    drawStill(canvas, rays, add);
    add.setAlphaf(1);
    canvas.restore();
  }
  // Between the two sides the light points at the viewer: there the sine is 1, no ray is drawn,
  // and the glow swells from 50 to 120.
  drawSoft(canvas, 286, 199, 50 + 70 * Math.max(0, Math.sin(beam)), 0.9, lamp);
}

/** Where the middle of each of the cat's poses is in its picture, and how wide each is. */
const POSE = { first: 126.5, each: 79.5, foot: 512.4 };

function drawCat(canvas: SkCanvas, night: Night, cats: Matter, sky: Sky, art: NightArt) {
  'worklet';
  // All poses stand side by side in one picture. It is shifted until the middle of the wanted pose
  // lies on the cat's x and its feet on y, and `part` then lets through that pose alone. At rest,
  // with x 225 and size 0.86, the part runs from about 190.8 and is 68.4 wide.
  const { x, y, size, pose } = catAt(night);
  const middle = POSE.first + POSE.each * pose;
  const [left, top] = [x - size * (middle - CATS.x), y - size * (POSE.foot - CATS.y)];
  const part = { x: x - 0.5 * size * POSE.each, y: top, width: size * POSE.each, height: size * CATS.height };
  drawMatter(canvas, cats, [left, top, size, CATS.detail], sky.glowing, night.place.high, sky, art, [part]);
}

function drawSwan(canvas: SkCanvas, night: Night, swan: Matter, sky: Sky, art: NightArt) {
  'worklet';
  if (night.gone === 0) return;
  const { x, y, size } = walkerAt(night);
  // The point 206, 628 of the picture is laid on the place where the swan is, so it grows from
  // there and not from its corner.
  const at = [x - size * (206 - SWAN.x), y - size * (628 - SWAN.y), size, SWAN.detail];
  drawMatter(canvas, swan, at, sky.glowing, night.place.high, sky, art);
}

/** Where three flames stand on the wood: from its middle, how wide and high, and how old they seem. */
const TONGUES = [
  [-17, 42, 78, 11],
  [18, 40, 66, 5],
  [1, 60, 112, 0],
] as const;

/** First it smokes and glows, then it burns. */
function drawFire(canvas: SkCanvas, { gone, since }: Night, print: number, { ember, lamp, mist, flame }: NightArt) {
  'worklet';
  if (gone === 0) return;
  const { x, y } = FIRE;
  drawSoft(canvas, x, y - 8, 26 + 34 * gone, 0.9 * gone, ember);
  if (gone < 1) {
    // Smoke waits until the wood is 0.12 on its way, while the glow is there from the first
    // warmth.
    for (let n = 0; n < 3 && gone > 0.12; n++) {
      // Three puffs share one round of about 2.2 seconds, a third apart. The sine makes each
      // invisible at both ends, so its jump back to the bottom is not seen.
      const up = (0.45 * since + n / 3) % 1;
      drawSoft(canvas, x + 9 * Math.sin(3 * up + n), y - 50 - 120 * up, 12 + 34 * up, 0.3 * gone * Math.sin(Math.PI * up), mist);
    }
    return;
  }
  // In the photograph the flames stand still at one moment instead of flickering on.
  const seconds = print ? 2 : since;
  drawSoft(canvas, x, y - 40, 150 + 8 * Math.sin(9 * seconds), 0.5, ember);
  // The tallest flame comes last and stands before the others; their different ages keep them from
  // flickering alike.
  for (const [at, width, high, age] of TONGUES) {
    const box = { x: x + at - 50, y: y - 130, width: 100, height: 150 };
    drawFlame(canvas, { x: x + at, y: y + 2, width, height: high, box }, FLAMES, 1.6 * seconds + age, -0.01 * at, 0, flame);
  }
  drawSoft(canvas, x, y - 34, 70, 0.55, lamp);
}

function drawWorms(canvas: SkCanvas, { glows, since }: Night, { worm, eye }: NightArt) {
  'worklet';
  for (let n = 0; n < glows.length; n++) {
    if (glows[n] === 0) continue;
    const [x, y] = GLOWWORMS[n];
    // The shimmer stays between 0.64 and 1 of the worm's glow, and each worm is at another point
    // of it.
    const much = glows[n] * (0.82 + 0.18 * Math.sin(1.7 * since + 2 * n));
    drawSoft(canvas, x, y, 17, 0.85 * much, worm);
    eye.setAlphaf(0.9 * glows[n]);
    canvas.drawCircle(x, y, 1.9, eye);
  }
  // The same paint draws the watching eyes later in the frame, which do not set an opacity
  // themselves.
  eye.setAlphaf(0.9);
}

/** Gondolas hang from their knobs: where the first one's is in their picture, and how far it is to the next. */
const KNOB = { x: 109.8, y: 471, each: 64.1, size: 0.46 };
const [SPOKES, CABINS] = [16, 8];

function drawWheel(canvas: SkCanvas, night: Night, cabins: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { beam, gone, since, place } = night;
  const { x, y, radius } = HUB;
  // Only the second coat of steel follows the light: it is unseen at first and reaches 0.66 at
  // most.
  const lit = clamp(0.16 * sky.open + 0.5 * gone, 0, 1);
  for (const steel of art.steel) {
    if (steel === art.steel[1]) steel.setAlphaf(lit);
    canvas.drawCircle(x, y, radius, steel);
    canvas.drawCircle(x, y, radius - 11, steel);
    canvas.drawCircle(x, y, 9, steel);
    for (let n = 0; n < SPOKES; n++) {
      const turn = beam + (n / SPOKES) * 2 * Math.PI;
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      canvas.drawLine(x + 9 * cos, y + 9 * sin, x + radius * cos, y + radius * sin, steel);
    }
  }
  const { each, size } = KNOB;
  for (let n = 0; n < CABINS; n++) {
    // Half a step of 45 degrees is 22.5, just one spoke, so each cabin hangs at the end of a
    // spoke. The picture itself is never turned, which keeps the cabins upright.
    const turn = beam + ((n + 0.5) / CABINS) * 2 * Math.PI;
    const [left, top] = [x + radius * Math.cos(turn), y + radius * Math.sin(turn)];
    // Four gondolas in the picture serve eight cabins, so those across from each other look alike.
    const at = [left - size * (KNOB.x + each * (n % 4) - GONDOLAS.x), top - size * (KNOB.y - GONDOLAS.y), size, GONDOLAS.detail];
    const part = { x: left - 0.5 * size * each, y: at[1], width: size * each, height: size * GONDOLAS.height };
    drawMatter(canvas, cabins, at, sky.glowing, place.high, sky, art, [part]);
  }
  // each turn lets some more of its bulbs shine
  const shining = Math.round(gone * BULBS);
  for (let n = 0; n < BULBS; n++) {
    const turn = beam + (n / BULBS) * 2 * Math.PI;
    const [left, top] = [x + (radius - 5.5) * Math.cos(turn), y + (radius - 5.5) * Math.sin(turn)];
    if (n < shining) drawSoft(canvas, left, top, 15, 0.8 + 0.2 * Math.sin(4 * since + 2 * n), art.lamp);
    art.moth.setAlphaf(n < shining ? 1 : 0.2);
    canvas.drawCircle(left, top, 2, art.moth);
  }
}

/** Where the engine's front and its wheels are in its picture, and how large it is over there. */
const ENGINE = { x: 320, y: 506, size: 0.8 };
/** The street lamp stands before the rails. */
const LANTERN_AT = [35, 378, 60, 351, 85, 378, 78, 379, 73, 413, 46, 413, 41, 379];

function drawTrain(canvas: SkCanvas, night: Night, train: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { gone, comes, since, place } = night;
  if (gone === 0) return;
  const { size } = ENGINE;
  // `gone` is the share of the way to the stop, and all else about the train is measured back from
  // its front.
  const front = gone * RAILS.stop;
  const lantern = Skia.PathBuilder.Make().moveTo(LANTERN_AT[0], LANTERN_AT[1]);
  for (let i = 2; i < LANTERN_AT.length; i += 2) lantern.lineTo(LANTERN_AT[i], LANTERN_AT[i + 1]);
  const before = lantern.close().detach();
  canvas.save();
  // The lamp's outline is cut out of what is drawn, so the train passes behind it. The smoke comes
  // after the restore and may drift before the lamp.
  canvas.clipPath(before, ClipOp.Difference, true);
  const at = [front - size * (ENGINE.x - TRAIN.x), RAILS.y + 1 - size * (ENGINE.y - TRAIN.y), size, TRAIN.detail];
  drawMatter(canvas, train, at, sky.glowing, place.high, sky, art);
  for (const window of [24, 60, 105, 150]) drawSoft(canvas, front - window, RAILS.y - 16, 15, 0.5, art.lamp);
  drawSoft(canvas, front, RAILS.y - 16, 34, 0.9, art.lamp);
  canvas.restore();
  before.dispose();
  // it smokes as long as it runs, and a little while it waits
  for (let n = 0; n < 4; n++) {
    const up = (0.5 * since + n / 4) % 1;
    // While the train still has way to go, the smoke is thicker and trails 46 points behind;
    // standing, it drifts only 8.
    const much = gone < comes ? 0.4 : 0.16;
    drawSoft(
      canvas,
      front - 12 - (gone < comes ? 46 : 8) * up,
      RAILS.y - 34 - 46 * up,
      6 + 20 * up,
      much * Math.sin(Math.PI * up),
      art.mist,
    );
  }
}

/** It has a little light of its own. */
function drawGhost(canvas: SkCanvas, night: Night, ghost: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { x, y, size } = ghostAt(night);
  // The glow sits 42 sizes above the foot, at the same spot where the ghost feels the torch upon
  // it.
  drawSoft(canvas, x, y - 42 * size, 62 * size, 0.3 + 0.4 * night.gone, art.mist);
  const at = [x - size * (206 - GHOST.x), y - size * (549 - GHOST.y), size, GHOST.detail];
  // A copy of the sky with a raised `print`, 0.25 at first and 0.75 in the end, goes to the ghost
  // alone; the rest of the place keeps the true value.
  const seen = { ...sky, print: Math.max(sky.print, 0.25 + 0.5 * night.gone) };
  drawMatter(canvas, ghost, at, sky.glowing, night.place.high, seen, art);
}

/**
 * A place added here needs its own branch below, or it is drawn with the ship's picture and
 * measures.
 */
const WALKS: readonly PlaceName[] = ['roofs', 'lake', 'castle', 'fair', 'valley', 'pasture', 'harbour'];

/** Whoever does not stay where he is. */
function drawWalker(canvas: SkCanvas, night: Night, walker: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { place, answers, blink, rises } = night;
  if (place.name === 'roofs') return drawCat(canvas, night, walker, sky, art);
  if (place.name === 'lake') return drawSwan(canvas, night, walker, sky, art);
  if (place.name === 'castle') return drawGhost(canvas, night, walker, sky, art);
  if (place.name === 'fair') return drawWheel(canvas, night, walker, sky, art);
  if (place.name === 'valley') return drawTrain(canvas, night, walker, sky, art);
  const { x, y, size } = walkerAt(night);
  const flies = place.name === 'pasture';
  const { x: left, y: top, detail } = flies ? BALLOON : SHIP;
  // These are the points of each picture that are laid on the walker's place, its middle and its
  // foot.
  const [middle, foot] = flies ? [237, 573] : [151, 546];
  const at = [x - size * (middle - left), y - size * (foot - top), size, detail];
  drawMatter(canvas, walker, at, sky.glowing, place.high, sky, art);
  if (flies) {
    // In the night the burner follows the climb and is full from a sixth on; the photograph goes
    // by how far the balloon has come.
    const burns = sky.print ? 0.7 * night.gone : clamp(6 * rises, 0, 1);
    if (burns > 0) drawSoft(canvas, x, y - 66 * size, (34 + 30 * burns) * size, burns, art.lamp);
    return;
  }
  // far out there is only its lamp
  const shines = sky.print || (answers > 0 && blink < 0.5 * BLINKS) ? 1 : 0;
  // The lamp's place on the mast shrinks with the ship: at size 0.5 it is 9 points right and 53.5
  // up.
  const [mastX, mastY] = [x + 18 * size, y - 107 * size];
  drawSoft(canvas, mastX, mastY, 5 + 12 * size + 26 * shines, 0.45 + 0.55 * shines, art.lamp);
}

/** They are pale, and paler in the light. */
function drawMoths(canvas: SkCanvas, { moths, torch, since, gone }: Night, print: number, { moth: wings, lamp }: NightArt) {
  'worklet';
  if (gone > 0) {
    drawSoft(canvas, LANTERN.x, LANTERN.y, 16 + 10 * gone, 0.5 + 0.5 * gone, lamp);
    drawSoft(canvas, LANTERN.x, LANTERN.y, 40 + 70 * gone, (0.3 + 0.3 * print) * gone + 0.15, lamp);
  }
  for (const [n, moth] of moths.entries()) {
    if (moth.home) continue;
    // 1 at the torch, 0 at 170 points, and below 0 further off, where the clamp holds the wings at
    // 0.4. At 85 points from a full light in the night they have 0.7.
    const near = 1 - Math.hypot(moth.x - torch.x, moth.y - torch.y) / 170;
    const flies = isFlying(moth);
    // Wings in flight never close below 0.35 of their width. A resting moth keeps them at 0.8 and
    // sits at one of three angles.
    const open = flies ? 0.35 + 0.65 * Math.abs(Math.sin(17 * since + 2 * n)) : 0.8;
    wings.setAlphaf(clamp(0.4 + 0.6 * near * torch.light + 0.3 * print, 0.4, 1));
    canvas.save();
    canvas.translate(moth.x, moth.y);
    canvas.rotate(flies ? 0.25 * moth.speedX : 20 * (n % 3) - 20, 0, 0);
    for (const side of [-1, 1]) {
      canvas.save();
      // One wing pair is drawn for both sides, mirrored by the negative width; the body is drawn
      // after them without this squeeze.
      canvas.scale(side * open, 1);
      canvas.rotate(-28, 0, 0);
      canvas.drawOval({ x: 0, y: -3.4, width: 9.5, height: 6 }, wings);
      canvas.rotate(62, 0, 0);
      canvas.drawOval({ x: 0, y: -2.4, width: 6.5, height: 4.6 }, wings);
      canvas.restore();
    }
    canvas.drawOval({ x: -1.2, y: -4, width: 2.4, height: 8.5 }, wings);
    canvas.restore();
  }
}

/** Seen from a jetty, what is mirrored is lower than what stands above it: so the moon is in the lake, too. */
const FLAT = 0.62;

/** The place as the film sees it. `print` is 0 in the night and 1 in the photograph. */
function drawPlace(canvas: SkCanvas, night: Night, art: NightArt, print: number) {
  'worklet';
  const { place, land, flashes, since } = night;
  const { high, name } = place;
  const { glowing } = night.drawn;
  // This return must stay before the live paths are made, as they are disposed of only at the end.
  if (!glowing) return;
  const live = liveWay(night);
  // the longer the shutter is open, the more there is of the sky
  const open = Math.max(print, Math.min(1, Math.sqrt(flashes.length / 600)));
  const sky = { open, print, live, glowing };
  const top = LAND.height - high;
  canvas.save();
  canvas.clipRect({ x: 0, y: top, width: LAND.width, height: skyEnd(land) - top }, ClipOp.Intersect, false);
  canvas.drawPaint(art.ground);
  art.paint.setAlphaf(open);
  drawStill(canvas, art.sky, art.paint);
  drawSky(canvas, night, art, sky);
  if (name === 'field') drawSun(canvas, night, art);
  canvas.restore();
  if (land.mirror) {
    // water shows it all a second time, below what floats on it
    canvas.save();
    canvas.clipRect({ x: 0, y: land.mirror, width: LAND.width, height: LAND.height }, ClipOp.Intersect, false);
    // The shore line stays where it is, and what is 100 points above it appears 62 below, upside
    // down.
    canvas.translate(0, (1 + FLAT) * land.mirror);
    canvas.scale(1, -FLAT);
    drawSky(canvas, night, art, sky);
    canvas.restore();
  }
  // The land comes after sky and mirror and so covers both; the strips spare the empty sky above
  // it.
  drawMatter(canvas, art.land, [0, 0, 1, LAND.detail], glowing, high, sky, art, LANDS[name]);
  if (art.walker && name === 'snow') {
    for (let n = 0; n < night.stands; n++) {
      const [x, foot, size] = STANDS[n];
      // All snowmen share one picture, and its column at the first one's x is laid on each one's
      // x.
      const left = x - size * (STANDS[0][0] - SNOWMAN.x);
      drawMatter(canvas, art.walker, [left, foot - size * SNOWMAN.height, size, SNOWMAN.detail], glowing, high, sky, art);
    }
  }
  if (WALKS.includes(name) && art.walker) drawWalker(canvas, night, art.walker, sky, art);
  else drawFigures(canvas, night, sky, art);
  if (night.moths.length > 0) drawMoths(canvas, night, print, art);
  if (name === 'camp') drawFire(canvas, night, print, art);
  if (name === 'oak') drawWorms(canvas, night, art);
  if (print) for (const [x, y, reach] of land.lamps) drawSoft(canvas, x, y, reach, 0.75, art.lamp);
  if (night.woken) drawBeam(canvas, night.beam, print, art);
  if (name === 'bear' && night.breath > 0) {
    // Breath is seen from 2.34 on, is thickest at 3.77 and has faded at 5.2, as the sine then
    // comes back to 0.
    const gone = night.breath / 5.2 - 0.45;
    if (gone > 0 && !print) {
      const there = 0.5 * Math.sin(Math.PI * Math.min(1, gone / 0.55));
      for (const side of [-1, 1]) drawSoft(canvas, 272 + side * (14 + 90 * gone), 510 + 30 * gone, 18 + 60 * gone, there, art.mist);
    }
  }
  // somebody watches, and blinks now and then
  if (print || (since + 1) % 3.4 > 0.14) {
    for (const [x, y] of land.eyes) canvas.drawOval({ x: x - 1.7, y: y - 2.3, width: 3.4, height: 4.6 }, art.eye);
  }
  live?.way.dispose();
  live?.bright.dispose();
}

/** Six blades close over the picture. */
function drawBlades(canvas: SkCanvas, { width, height }: PlayArea, closed: number, black: SkPaint) {
  'worklet';
  // Open, the corners lie 0.62 of the diagonal out, so even the flat sides, at about 0.54, are
  // beyond the window's corners and no blade is seen. Closed, all six meet in the middle.
  const far = (1 - closed) * 0.62 * Math.hypot(width, height);
  // With this rule the six-sided hole inside the outer rectangle stays unfilled; it turns by 1.2
  // radians as it closes.
  const path = Skia.PathBuilder.Make().setFillType(FillType.EvenOdd);
  path.addRect({ x: -10, y: -10, width: width + 20, height: height + 20 });
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * 2 * Math.PI + 1.2 * closed;
    const [x, y] = [width / 2 + far * Math.cos(angle), height / 2 + far * Math.sin(angle)];
    if (i) path.lineTo(x, y);
    else path.moveTo(x, y);
  }
  path.close();
  const blades = path.detach();
  canvas.drawPath(blades, black);
  blades.dispose();
}

/** The part of the sky that is cut off, and the room that the words below it need, in points of the window. */
const CUT = 0.14;
const WORDS = 132;

/** The photograph lies on the desk, and comes up out of the white. */
function drawPhotograph(canvas: SkCanvas, night: Night, art: NightArt) {
  'worklet';
  const { width, height, top, bottom, size, corner } = night.place;
  const across = LAND.width * size;
  const { paint, desk, edge, paper, rim, black } = art;
  const { since } = night;
  paint.setAlphaf(1);
  drawStill(canvas, desk, paint);
  const room = bottom - WORDS - top;
  // The tightest of three limits wins: 0.8, the height left above the words, and 24 points free on
  // either side. A land 200 wide gives 0.76 and a picture of 152.
  const scale = Math.min(0.8, (room - 76) / (height * (1 - CUT)), (across - 48) / across);
  const [wide, high] = [across * scale, (1 - CUT) * height * scale];
  canvas.save();
  canvas.translate(width / 2, top + room / 2 - 8);
  canvas.rotate(-2.2, 0, 0);
  // The paper shows 12 points at the top and sides and 38 below.
  const frame = { x: -wide / 2 - 12, y: -high / 2 - 12, width: wide + 24, height: high + 50 };
  canvas.drawRect({ ...frame, x: frame.x + 7, y: frame.y + 10 }, edge);
  canvas.drawRect(frame, paper);
  canvas.save();
  canvas.clipRect({ x: -wide / 2, y: -high / 2, width: wide, height: high }, ClipOp.Intersect, true);
  // Shifting the picture up by the cut strip puts that part of the sky outside the clip.
  canvas.translate(-wide / 2, -high / 2 - CUT * height * scale);
  canvas.scale(scale * size, scale * size);
  canvas.translate(0, corner / size);
  drawPlace(canvas, night, art, 1);
  canvas.restore();
  canvas.drawRect({ x: -wide / 2, y: -high / 2, width: wide, height: high }, rim);
  // The white sheet over the picture thins out between a tenth and eight tenths of the time. Its
  // paint is also that of the frame, so it must be full again for the next frame.
  paper.setAlphaf(1 - smoothstep(0.1 * COMES_UP, 0.8 * COMES_UP, since));
  canvas.drawRect({ x: -wide / 2 - 1, y: -high / 2 - 1, width: wide + 2, height: high + 2 }, paper);
  paper.setAlphaf(1);
  canvas.restore();
  if (since < 0.6) {
    black.setAlphaf(1 - since / 0.6);
    canvas.drawPaint(black);
    black.setAlphaf(1);
  }
}

export function drawNight(canvas: SkCanvas, night: Night, _area: unknown, art: NightArt) {
  'worklet';
  const { place, stage, since, torch } = night;
  // First of all, because both the live place and the photograph draw from the snapshots this
  // makes.
  expose(night, art);
  if (stage === 'photograph') {
    drawPhotograph(canvas, night, art);
    return;
  }
  if (place.left > 0) canvas.drawPaint(art.black);
  canvas.save();
  canvas.translate(place.left, place.corner);
  canvas.scale(place.size, place.size);
  // The height above the covered part of the window, turned into points of the land, with one
  // point over so that no gap shows.
  const seen = (place.bottom - COVERED + 1) / place.size;
  canvas.clipRect({ x: 0, y: LAND.height - place.high, width: LAND.width, height: seen }, ClipOp.Intersect, true);
  drawPlace(canvas, night, art, 0);
  drawGuide(canvas, night, art);
  const { x, y, light } = torch;
  drawSoft(canvas, x, y, 92, 0.75 * light, art.lamp);
  canvas.restore();
  art.paint.setAlphaf(1);
  drawStill(canvas, art.camera, art.paint);
  // the release comes when there is something to keep
  if (night.flashes.length > 0) {
    const at = releaseAt(place);
    art.paint.setAlphaf(Math.min(1, since / 2));
    drawStamp(canvas, art.release, at.x, at.y, 1, art.paint);
    art.paint.setAlphaf(1);
  }
  // The scaling has ended here, so the torch is reckoned back into points of the window: with left
  // 20 and size 2, an x of 100 becomes 220.
  const [left, down] = [place.left + x * place.size, place.corner + y * place.size];
  drawStamp(canvas, art.torch, left, down, Math.min(1, place.size), art.held);
  drawSoft(canvas, left, down, 40, light, art.lamp);
  // The blades come last and so close over camera and torch as well.
  if (stage === 'black') drawBlades(canvas, place, smoothstep(0, 0.24, since), art.black);
}

/** The photograph alone, as wide as the land. */
export function drawPrint(canvas: SkCanvas, night: Night, art: NightArt) {
  'worklet';
  expose(night, art);
  canvas.save();
  // The canvas is taken to be in points of the land already, so nothing is scaled; the top of the
  // visible sky just moves to row 0.
  canvas.translate(0, night.place.high - LAND.height);
  drawPlace(canvas, night, art, 1);
  canvas.restore();
}
