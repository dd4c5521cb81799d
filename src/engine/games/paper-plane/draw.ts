/*
 * Paints one frame of the game from the state of the world, back to front, without assigning to
 * that state. Sky, hills, clouds and far houses are placed in screen units; then the canvas is
 * moved and scaled so that the town, the plane, the mist and the bushes can be placed in metres,
 * with heights negated because the canvas counts downwards. The sheet being folded, the line at
 * the top and the veil come last, in screen units again. Paints are shared between the steps, so
 * whoever changes an opacity must put it back or set it before each use.
 */
import { FilterMode, MipmapMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import { clamp, fract, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Art, FAR, type Row, STREET } from './art';
import { sheetIn } from './fold';
import { HILLS } from './hills';
import { PLAIN } from './houses';
import { CHILD, PEOPLE } from './people';
import { drawSheet, nextStrokes } from './sheet';
import { FOUND, SETTLES } from './sim';
import { heightAt, LEAN, lotAt, placeAt, roofAt, roomOf, smokeOf, warm } from './town';
import { leanAt } from './wings';
import { HOME_EYE, type World } from './world';

/**
 * Draws one part of a row with its foot at x and y. Moving comes before scaling, so the part grows
 * around its foot and x and y stay in the caller's units.
 */
function drawPart(canvas: SkCanvas, { image, parts, place }: Row, part: number, x: number, y: number, scale: number, paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  canvas.drawImageRectOptions(image, parts[part], place, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}

const RANGE = { x: 0, y: 0, width: HILLS.width, height: HILLS.height };

/** The hills, the clouds before them, and the far side of the town. */
function drawBehind(canvas: SkCanvas, { view, eye, lift, seconds, phase, since }: World, art: Art) {
  'worklet';
  const { width, height, scale } = view;
  const floor = height - view.bottom;
  const round = HILLS.round * width;
  // The sky ends and the hills begin at this same rounded height, so no gap opens between them.
  // Only a tenth of the lift reaches them, as they are far off.
  const top = Math.round(floor - HILLS.above * width + 0.1 * lift * scale);
  const sky = { x: 0, y: 0, width, height: top };
  canvas.drawImageRectOptions(art.sky.image, art.sky.whole, sky, FilterMode.Linear, MipmapMode.None, art.joined);
  // How much of the first copy lies beyond the left edge, from 0 to just under one round. At
  // HOME_EYE it is 0.3 of a round; the loop then sets copies side by side until the width is
  // covered.
  const gone = round * fract(0.3 + (0.045 * scale * (eye - HOME_EYE)) / round);
  for (let x = -gone; x < width; x += round) {
    const range = { x, y: top, width: round, height: (HILLS.height / HILLS.width) * round };
    canvas.drawImageRectOptions(art.hills, RANGE, range, FilterMode.Linear, MipmapMode.None, art.joined);
  }
  // High clouds melt away where the metres are to be read.
  const clear = phase === 'landed' ? smoothstep(0, 0.5, since) : phase === 'leaving' ? 1 : 0;
  // Clouds wrap around a stretch from -0.4 to 1.8 screen widths. The widest is about 0.39 of a
  // screen, drawn around its middle, so it is out of sight when it jumps from one end to the
  // other.
  const wide = 2.2 * width;
  for (let i = 0; i < 5; i++) {
    const near = 0.6 + 0.55 * hash01(i + 31);
    const drift = (0.1 * near * scale * (eye - HOME_EYE) + 1.6 * near * seconds) / wide;
    const x = wide * fract(0.11 + 0.21 * i - drift) - 0.4 * width;
    const y = lerp(view.top + 70, floor - 17 * scale, (0.13 + 0.38 * i) % 1) + 0.3 * lift * scale;
    art.night.setAlphaf(y < view.top + 160 ? 1 - clear : 1);
    drawPart(canvas, art.clouds, i % 3, x, y, near * 0.085 * width, art.night);
  }
  // The paint also serves the finder, so it goes back to full opacity.
  art.night.setAlphaf(1);
  // The far side of the town.
  const small = FAR * scale;
  // In metres of the small town. Times FAR this makes about 0.22 of the near town's pace, which
  // gives the depth. The number n seeds design and height, so a house keeps both while it scrolls.
  const start = 0.42 * (eye - HOME_EYE);
  for (let n = Math.floor(start / 4.6) - 2; n * 4.6 < start + width / small + 2; n++) {
    drawPart(
      canvas,
      art.behindHouses,
      Math.floor(PLAIN * hash01(n + 90)),
      (n * 4.6 - start) * small,
      floor - (STREET + 0.8 - 1.7 * hash01(n + 7)) * scale + lift * scale,
      small,
      art.plain,
    );
  }
}

/** Warm air is seen: soft breath that rises, leans over and thins out. */
function drawSmoke(canvas: SkCanvas, x: number, y: number, seconds: number, art: Art) {
  'worklet';
  // Seven puffs, evenly spread in age, each taking about nine seconds to rise 11 metres. Opacity
  // is 0 at both ends of that life, so the jump back to the roof is not seen.
  for (let i = 0; i < 7; i++) {
    const age = fract(i / 7 + 0.11 * seconds);
    const high = 11 * age;
    const sway = 0.35 * Math.sin(7 * age + x + 0.6 * seconds) * age;
    drawSoft(canvas, x + LEAN * high + sway, -y - high - 0.3, 0.5 + 2.5 * age, 0.4 * (1 - age) * smoothstep(0, 0.08, age), art.smoke);
  }
}

/**
 * The room is drawn over its house: first whoever waits there, then two lights on top, so that the
 * glow falls on the person too.
 */
function drawRoom(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { lit, reached, phase, since, window } = world;
  const { x, floor, ceiling } = roomOf(lit);
  // Small hops that die away after a landing in the window: at most 0.16 metres, and after two
  // seconds about a ninth of that. The absolute value keeps the feet from going through the floor.
  const joy = phase === 'landed' && window ? 0.16 * Math.abs(Math.sin(6 * since)) * Math.exp(-1.1 * since) : 0;
  // The remainder stays below PEOPLE.length, which is the index of the cat's picture.
  drawPart(canvas, art.people, reached % PEOPLE.length, x + 2.85, -floor - joy, 1.5, art.plain);
  const middle = -(floor + ceiling) / 2;
  drawSoft(canvas, x + 3.2, middle - 0.6, 3.6, 0.5 * art.look.glowing, art.glow);
  drawSoft(canvas, x + 0.6, middle, 7.5, art.look.glowing, art.glow);
}

/** How large it lies on the sill and in somebody's hands, and in the air, where it comes nearer. */
const [SMALL, HELD, LARGE] = [1.08, 0.7, 1.4];

function drawPlane(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { plane, phase, since, window, wing, roll, lit } = world;
  // In these two phases drawFolding shows the sheet or the plane instead.
  if (phase === 'folding' || phase === 'settling') return;
  // From 0 in the open to 1 in the room. It shrinks the plane to HELD, and as soon as it is above
  // 0 there is no shadow on the roof.
  const inside = phase === 'arriving' ? smoothstep(0, 0.9, since) : phase === 'landed' && window ? 1 : 0;
  const roof = inside ? 0 : heightAt(plane.x, lit);
  const high = plane.y - roof;
  // The shadow grows, pales and slides aside with height: over the roof at 0 metres it has radius
  // 1.1 and opacity 0.5, at 2.5 metres 1.45 and 0.25, and from 5 metres on there is none.
  if (roof && high < 5) {
    canvas.save();
    canvas.translate(plane.x + 0.25 * high, -roof + 0.25);
    canvas.scale(1, 0.3);
    drawSoft(canvas, 0, 0, 1.1 + 0.14 * high, 0.5 * (1 - high / 5), art.shadow);
    canvas.restore();
  }
  const size = lerp(lerp(SMALL, LARGE, smoothstep(0, 5, plane.x)), HELD, inside);
  // Pitch is in radians and upwards, while the canvas turns clockwise in degrees, hence the minus.
  drawStamp(canvas, art.planes[wing][leanAt(roll)], plane.x, -plane.y, size, art.plain, (-plane.pitch * 180) / Math.PI);
}

/** The cat sits before the plane or behind it, where the roof is more level. */
function seatOf({ plane, lit }: World) {
  'worklet';
  // Compares the roof 2.6 metres ahead and behind with the roof under the plane. On a tie the cat
  // sits ahead.
  const house = placeAt(lotAt(plane.x), lit);
  const here = roofAt(house, plane.x);
  const fore = Math.abs(roofAt(house, plane.x + 2.6) - here);
  const aft = Math.abs(roofAt(house, plane.x - 2.6) - here);
  const x = plane.x + (aft < fore ? -2.05 : 2.05);
  return { x, y: roofAt(house, x) };
}

function drawFinder(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { phase, since, finder, plane, view } = world;
  if (phase !== 'landed' || !finder) return;
  // The finder rises from flat to full height, starting half a second after the landing; with
  // `still` it stands there at once.
  const up = view.still ? 1 : smoothstep(0.5, FOUND - 0.3, since);
  if (up <= 0) return;
  const cat = finder === 'cat';
  const size = cat ? 1.5 : 1.35;
  canvas.save();
  const seat = cat ? seatOf(world) : { x: plane.x + 2, y: plane.y - 0.3 };
  canvas.translate(seat.x, -seat.y);
  canvas.scale(1, up);
  art.night.setAlphaf(Math.min(1, 4 * up)); // whoever is still flat would be seen as a line
  drawPart(canvas, art.people, cat ? PEOPLE.length : CHILD, 0, 0, size, art.night);
  art.night.setAlphaf(1);
  canvas.restore();
}

function drawTown(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { view, eye, lit, seconds, sill } = world;
  const last = lotAt(eye + view.width / view.scale + 1);
  // One lot more on the left, as a house may reach into view from there, but never below -1, where
  // the window with the sill is.
  const first = Math.max(-1, lotAt(eye) - 1);
  // Smoke has a pass of its own before the houses. In one shared loop it would drift over the
  // house drawn just before.
  for (let lot = first; lot <= last; lot++) {
    const smoke = warm(lot) && lot !== lit ? smokeOf(placeAt(lot, lit)) : undefined;
    if (smoke) drawSmoke(canvas, smoke.x, smoke.y, seconds, art);
  }
  for (let lot = first; lot <= last; lot++) {
    const place = placeAt(lot, lit);
    drawPart(canvas, art.houses, place.design, place.x, place.sunk, 1, art.town);
    // Houses are darkened at night, so the room is painted over its house once more with the plain
    // paint and stays bright. By day the list is empty and this step falls away.
    const room = art.rooms[place.design];
    if (!room) continue;
    canvas.save();
    canvas.translate(place.x, place.sunk);
    canvas.drawImageRectOptions(art.houses.image, room.from, room.to, FilterMode.Linear, MipmapMode.Linear, art.plain);
    canvas.restore();
  }
  if (first < 0) {
    drawSoft(canvas, -1.2, -11, 3.4, 0.7 * art.look.glowing, art.glow);
    if (sill) drawStamp(canvas, art.planes[0][6], -1.35, -10.75, 0.8, art.plain, -16);
    if (sill === 'sealed') canvas.drawCircle(-1.42, -10.78, 0.13, art.seal);
  }
  if (lit >= first && lit <= last) drawRoom(canvas, world, art);
}

/** The mist over the street. */
function drawMist(canvas: SkCanvas, { view, eye }: World, art: Art) {
  'worklet';
  const left = Math.floor(eye) - 2;
  const right = eye + view.width / view.scale + 2;
  canvas.save();
  canvas.translate(left, -5);
  // The haze picture is 8 metres wide and is stretched across the view, with 2 metres or more to
  // spare on either side.
  canvas.scale((right - left) / 8, 1);
  drawStill(canvas, art.haze, art.plain);
  canvas.restore();
}

const BUSH = 1.45;

function drawBushes(canvas: SkCanvas, { view, eye }: World, art: Art) {
  'worklet';
  const left = Math.floor(eye) - 2;
  const right = eye + view.width / view.scale + 2;
  // Bushes are numbered from the origin of the town and not from the edge of the view, so size and
  // place stay the same while the eye moves.
  for (let n = Math.floor(left / BUSH); n * BUSH < right; n++) {
    const radius = 0.6 + 0.75 * hash01(n + 400);
    const x = BUSH * n + 0.7 * hash01(n + 77);
    drawStamp(canvas, art.hedge, x, 1.15 - 0.55 * radius, radius, art.plain);
  }
}

/** The way to the lit window, as a line at the top: where one is, and how far one ever came. */
function drawWay(canvas: SkCanvas, { view, plane, lit, best, phase }: World, art: Art) {
  'worklet';
  const room = roomOf(lit).x;
  // The line stretches to hold the farthest of its marks with 8 percent to spare, and is never
  // shorter than 43.2 metres. With the room at 100, a best of 120 and the plane at 30 it spans
  // 129.6, so the best is marked at 0.93 of the way.
  const long = 1.08 * Math.max(room, best, plane.x, 40);
  const [left, right, y] = [28, view.width - 28, view.top + 16];
  const at = (x: number) => lerp(left, right, clamp(x / long, 0, 1));
  canvas.drawLine(left, y, right, y, art.thin);
  if (best > 0) canvas.drawLine(at(best), y - 5, at(best), y + 5, art.thin);
  drawSoft(canvas, at(room), y, 15, 0.9, art.glow);
  canvas.drawCircle(at(room), y, 4, art.mark);
  if (phase !== 'ready' && phase !== 'leaving') canvas.drawCircle(at(plane.x), y, 5, art.mark);
}

/**
 * Works in screen units, so it must run after the town's transform has been restored.
 */
function drawFolding(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { view, phase, fold, since, wing, plane, eye, seconds } = world;
  const { x, y, size } = sheetIn(view);
  if (phase === 'folding') {
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(size, size);
    drawSheet(canvas, fold, art);
    const strokes = nextStrokes(fold);
    // Four numbers make a stroke: where it starts, then how far it goes across and down. Six dots
    // lie along it, the first one larger to mark the start, and a brighter spot travels towards
    // the end.
    for (let i = 0; i < strokes.length; i += 4) {
      for (let dot = 0; dot < 6; dot++) {
        const way = dot / 5;
        const light = 0.35 + 0.65 * Math.max(0, Math.cos(5 * (way - fract(0.6 * seconds) * 1.6)));
        drawSoft(
          canvas,
          strokes[i] + strokes[i + 2] * way,
          strokes[i + 1] + strokes[i + 3] * way,
          dot ? 0.022 : 0.05,
          0.75 * light,
          art.shadow,
        );
      }
    }
    canvas.restore();
  }
  if (phase !== 'settling') return;
  const t = smoothstep(0, SETTLES, since);
  // The goal repeats the town's transform for a lift of 0 and a zoom of 1, so the plane ends where
  // drawPlane would put it. Change the two together.
  const floor = view.height - view.bottom - STREET * view.scale;
  const [toX, toY] = [(plane.x - eye) * view.scale, floor - plane.y * view.scale];
  const scale = lerp(0.42 * size, SMALL * view.scale, t);
  // Starts with the nose almost straight up and has reached its pitch at 0.6 of the way. The sine
  // below lifts the path by 40 at its middle and by nothing at either end.
  const turn = lerp(-82, (-plane.pitch * 180) / Math.PI, smoothstep(0, 0.6, t));
  drawStamp(canvas, art.planes[wing][4], lerp(x, toX, t), lerp(y, toY, t) - 40 * Math.sin(Math.PI * t), scale, art.plain, turn);
}

/** How a sheet looks on its way to a plane: left, right, sides, tip and half. */
const FOLDS = [
  [0.4, 0, 0, 0, 0],
  [1, 1, 0.6, 0, 0],
  [1, 1, 0, 0.6, 0],
  [1, 1, 0, 1, 0.4],
];

/**
 * What a phone draws for the first time holds it up for a moment. So all that comes later is drawn once as soon as the game stands, behind
 * the sky, where nobody sees it and nothing flies yet.
 */
function rehearse(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { view } = world;
  canvas.save();
  const { x, y, size } = sheetIn(view);
  canvas.translate(x, y);
  canvas.scale(size, size);
  for (const [left, right, sides, tip, half] of FOLDS) drawSheet(canvas, { left, right, sides, tip, half, to: 1 }, art);
  canvas.restore();
  drawWay(canvas, world, art);
  art.fade.setAlphaf(0.5);
  canvas.drawPaint(art.fade);
}

export function drawWorld(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { view, eye, lift, phase } = world;
  // Some five frames at 60 a second. It has to come before drawBehind, which paints over it.
  if (world.opened > 0.12 && world.opened < 0.2) rehearse(canvas, world, art);
  drawBehind(canvas, world, art);
  canvas.save();
  // From here on, one unit is a metre, x counts from the start of the town, and y is 0 at street
  // level.
  canvas.translate(-eye * view.scale, view.height - view.bottom - (STREET - lift) * view.scale);
  canvas.scale(view.scale, view.scale);
  // Zooming keeps this point beside the plane fixed on the screen. Its height is held at 2 metres
  // or more, even when the plane lies lower.
  const [nearX, nearY] = [world.plane.x + (world.window ? 0.8 : 0.6), -Math.max(world.plane.y, 2)];
  canvas.translate(nearX, nearY);
  canvas.scale(world.zoom, world.zoom);
  canvas.translate(-nearX, -nearY);
  drawTown(canvas, world, art);
  // What came down in the street lies on the bushes, and its finder comes up behind them.
  const low = world.plane.y < 1.2 && phase !== 'flying';
  if (!low) drawFinder(canvas, world, art);
  if (!low) drawPlane(canvas, world, art);
  drawMist(canvas, world, art);
  if (low) drawFinder(canvas, world, art);
  drawBushes(canvas, world, art);
  if (low) drawPlane(canvas, world, art);
  canvas.restore();
  drawFolding(canvas, world, art);
  // The line stays away while the sheet is folded and the plane settles.
  if (phase !== 'folding' && phase !== 'settling') drawWay(canvas, world, art);
  if (world.veil <= 0) return;
  // Set anew before each use, since the rehearsal leaves this paint at half opacity. The veil
  // comes last and so covers the line at the top as well.
  art.fade.setAlphaf(world.veil);
  canvas.drawPaint(art.fade);
}
