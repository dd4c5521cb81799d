import { BlendMode, PointMode, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, line, newPaint, onto, oval } from '@/kit/canvas/brush';
import { drawDots } from '@/kit/canvas/dots';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, SHARP, SMOOTH, type Still } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { newHoles } from './holes';
import { CLAY, INK, LINE, LOOKS } from './looks';
import type { Place } from './place';
import { ENDS, MALLET, malletCut, NEAR_CUT, POST, POST_CUT, PUCK, PUCK_CUT, RIVALS, SHORT, TABLE, TALL } from './sheet';
import { DUSK, SHOWN } from './sim';
import { BEFORE, paintNight, paintTable } from './table';
import type { Face, Player, Post, World } from './world';

export type Art = {
  hall: Still;
  night: Still;
  things: SkImage;
  table: SkImage;
  mallets: SkHostRect[];
  puck: SkHostRect;
  post: SkHostRect;
  /** The near rim on both sides of the goal, and where it stands. */
  rims: { from: SkHostRect; to: SkHostRect }[];
  /** Light in the holes. */
  air: Tints;
  /** Of the middle line. A frame may move them. */
  line: { x: number; y: number }[];
  red: SkPaint;
  dent: SkPaint;
  ray: SkPaint;
  stick: SkPaint;
  smear: SkPaint;
  under: SkPaint;
  eye: SkPaint;
  smile: SkPaint;
  gleam: SkPaint;
  shade: Soft;
  moon: Soft;
  dusk: SkPaint;
  over: SkPaint;
};

const LINE_POINTS = 33;

/** What of the near end stands before the field. */
function rimsOf({ long }: Place) {
  const top = ENDS.nearFrom - BEFORE;
  const high = ENDS.near - top;
  const wide = ENDS.width / 2 - TABLE.goal - 1;
  const fine = NEAR_CUT.width / ENDS.width;
  return [0, ENDS.width - wide].map((left) => ({
    from: Skia.XYWHRect(left * fine, NEAR_CUT.y + top * fine, wide * fine, high * fine),
    to: Skia.XYWHRect(left - ENDS.width / 2, long * SHORT - BEFORE, wide, high),
  }));
}

export async function paintArt(place: Place, { dark }: Looks): Promise<Art> {
  const rect = ({ x, y, width, height }: typeof PUCK_CUT) => Skia.XYWHRect(x, y, width, height);
  const [things, table] = await Promise.all([loadImage(artPictures['hockey-things']), loadImage(artPictures['hockey-table'])]);
  const sheet = premultiplied(table);
  const detail = Math.min(2, SHARP);
  const { half } = TABLE;
  return {
    hall: paintStill(
      [0, 0, place.width, place.height],
      (canvas) => paintTable(canvas, place, sheet, newHoles(place), LOOKS[dark ? 'dark' : 'light']),
      detail,
    ),
    night: paintStill([-half, 0, 2 * half, place.long * SHORT], (canvas) => paintNight(canvas, place), 1),
    things: premultiplied(things),
    table: sheet,
    mallets: Array.from({ length: RIVALS + 1 }, (_, n) => rect(malletCut(n))),
    puck: rect(PUCK_CUT),
    post: rect(POST_CUT),
    rims: rimsOf(place),
    air: newTints([-12, -12, 24, 24], 1, 420, 2, (canvas) => {
      canvas.drawCircle(0, 0, 6, fill('#FFFFFF', 0.5, 3));
      canvas.drawCircle(0, 0, 2.6, fill('#FFFFFF', 1, 0.5));
    }),
    line: Array.from({ length: LINE_POINTS }, (_, n) => ({ x: -half + (2 * half * n) / (LINE_POINTS - 1), y: 0 })),
    red: line(LINE, 3.6),
    dent: fill('#8A5A10', 0.42),
    ray: line('#FFE2A0', 1.3),
    stick: line(CLAY, 4.6),
    smear: line('#E0A92E', 3.4, 1, 1.1),
    under: line(INK, 4.6, 0.22),
    eye: fill('#1B2338'),
    smile: line('#1B2338', 2),
    gleam: fill('#FFFFFF', 0.9),
    shade: newSoft(INK, 40),
    moon: newSoft('#FFE39A', 60),
    dusk: onto(fill('#43527F'), BlendMode.Multiply),
    over: newPaint(),
  };
}

export function freeArt({ hall, night, things, table, air, shade, moon }: Art) {
  'worklet';
  for (const image of [hall.image, night.image, things, table, air.dots.image, shade.spot.image, moon.spot.image]) image.dispose();
}

function drawShade(canvas: SkCanvas, art: Art, x: number, y: number, radius: number, opacity: number) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1, SHORT);
  drawSoft(canvas, 0, 0, radius, opacity, art.shade);
  canvas.restore();
}

/** The middle line is a ribbon: a mallet that strains against it pushes it out. */
function drawLine(canvas: SkCanvas, { line: ribbon, place }: World, art: Art) {
  'worklet';
  const middle = (place.long / 2) * SHORT;
  const bulge = ribbon.bulge.at * SHORT;
  for (const point of art.line) {
    const off = (point.x - ribbon.x) / 46;
    point.y = middle - bulge * Math.exp(-off * off);
  }
  canvas.drawPoints(PointMode.Polygon, art.line, art.red);
}

/** How far the way into a goal is drawn. */
function toldOf(goal: number, { ways, phase, since }: World) {
  'worklet';
  const begins = DUSK + ((SHOWN - DUSK - 1) * (goal - 1)) / Math.max(1, ways.length);
  return phase !== 'over' ? 1 : smoothstep(begins, begins + 0.9, since);
}

/** While one plays, air that the puck has just passed is blue; in the end the ways into the goals shine, one after the other. */
function drawAir(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { holes, lit, phase, ways, night, breath } = world;
  const ends = phase === 'over' || phase === 'stands' || phase === 'leaves';
  if (!lit && !ends && breath <= 0) return;
  for (let n = 0; ends && n < ways.length; n++) {
    const told = toldOf(n + 1, world) * night;
    if (told <= 0) continue;
    art.ray.setAlphaf(0.42 * told);
    canvas.save();
    canvas.scale(1, SHORT);
    canvas.drawPoints(PointMode.Polygon, ways[n], art.ray);
    canvas.restore();
  }
  for (let n = 0; n < holes.length; n++) {
    const { x, y, glow, star } = holes[n];
    if (!ends) {
      // Somebody breathes out: all the holes blow.
      const air = Math.max(glow, 0.8 * breath);
      if (air > 0.02) putTint(art.air, 0, x, y * SHORT, 0.7 + 0.5 * air, air, 0.2, 0.6, 0.96);
      continue;
    }
    const told = star ? toldOf(star, world) * night : 0;
    const size = 0.75 + 0.7 * hash01(n);
    if (told > 0) putTint(art.air, 0, x, y * SHORT, size * (1 + 0.5 * Math.sin(Math.PI * told)), told, 1, 0.88, 0.6);
    else if (n % 5 === 0) putTint(art.air, 0, x, y * SHORT, 0.45, 0.34 * night, 0.7, 0.82, 1);
  }
  drawDots(canvas, art.air.dots);
  art.air.dots.places.length = 0;
  art.air.dots.sprites.length = 0;
  if (art.air.dots.shades) art.air.dots.shades.length = 0;
}

/** Two eyes that go where the puck goes. */
function drawFace(canvas: SkCanvas, { x, y, open, glad, blink }: Face, art: Art) {
  'worklet';
  const middle = -17 + 4.5 * y;
  for (const side of [-1, 1]) {
    const at = 6 * side + 6.5 * x;
    if (glad > 0.4) {
      canvas.drawArc(oval(at, middle + 1.5, 3, 3.4), 195, 150, false, art.smile);
      continue;
    }
    const high = 3.7 * (blink < 0 ? 0.12 : open);
    canvas.drawOval(oval(at, middle, 2.7, Math.max(0.6, high)), art.eye);
    if (high > 2) canvas.drawCircle(at - 0.9, middle - 1.3, 0.95, art.gleam);
  }
}

function drawMallet(canvas: SkCanvas, { x, y, leanX, leanY, skin, face, here }: Player, art: Art) {
  'worklet';
  if (here < 0.02) return;
  canvas.save();
  canvas.translate(x, y * SHORT);
  canvas.skew(-leanX.at, 0.12 * leanX.at);
  canvas.scale(0.7 + 0.3 * here, here * (1 - 0.35 * leanY.at));
  const place = { x: -MALLET.x, y: -MALLET.y, width: MALLET.width, height: MALLET.height };
  canvas.drawImageRectOptions(art.things, art.mallets[skin], place, SMOOTH.filter, SMOOTH.mipmap, art.over);
  if (skin) drawFace(canvas, face, art);
  canvas.restore();
}

function drawPost(canvas: SkCanvas, { x, y, up, bow, way }: Post, art: Art) {
  'worklet';
  if (up < 0.02) return;
  const lean = bow.at * 1.5;
  drawShade(canvas, art, x + 9 * up, y * SHORT + 6 * up, 26, 0.5 * up);
  canvas.save();
  canvas.translate(x, y * SHORT);
  canvas.skew(-lean * Math.cos(way), 0);
  canvas.scale(0.8 + 0.2 * up, up * (1 + 0.4 * lean * Math.sin(way)));
  const place = { x: -POST.x, y: -POST.y, width: POST.width, height: POST.height };
  canvas.drawImageRectOptions(art.things, art.post, place, SMOOTH.filter, SMOOTH.mipmap, art.over);
  canvas.restore();
}

/** It floats a little above its shade. In a goal it sinks. */
function drawPuck(canvas: SkCanvas, { puck, seconds, phase, since, place, night }: World, art: Art) {
  'worklet';
  const { x, y, sunk, turn } = puck;
  const high = 2.4 + (place.still ? 0 : 0.5 * Math.sin(seconds * 9));
  const moon = phase === 'over' ? smoothstep(DUSK, DUSK + 2, since) : phase === 'stands' || phase === 'leaves' ? night * (1 - sunk) : 0;
  if (moon > 0) drawSoft(canvas, x, y * SHORT, 92, 0.5 * moon, art.moon);
  drawShade(canvas, art, x + 6, y * SHORT + 6, 31, 0.55 * (1 - sunk));
  const size = 1 - 0.35 * sunk;
  canvas.save();
  canvas.translate(x, clamp(y, -15, place.long + 15) * SHORT - high + 12 * sunk);
  canvas.scale(size, size);
  art.over.setAlphaf(1 - sunk);
  const box = { x: -PUCK.x, y: -PUCK.y, width: PUCK.width, height: PUCK.height };
  canvas.drawImageRectOptions(art.things, art.puck, box, SMOOTH.filter, SMOOTH.mipmap, art.over);
  art.over.setAlphaf(1);
  // Three dents tell how it turns.
  if (sunk < 0.3) {
    for (let n = 0; n < 3; n++) {
      const way = turn + n * 2.094;
      canvas.drawOval(oval(8.5 * Math.cos(way), -4.4 + 8.5 * SHORT * Math.sin(way), 1.7, 1.4), art.dent);
    }
  }
  canvas.restore();
}

function drawTicks(canvas: SkCanvas, { ticks }: World, art: Art) {
  'worklet';
  for (const { x, y, way, hard, age } of ticks) {
    const t = age / 0.42;
    if (t > 1) continue;
    const from = 12 + 24 * hard * (1 - (1 - t) ** 3);
    const long = (10 + 12 * hard) * Math.sin(Math.PI * Math.min(1, 0.25 + 0.75 * t));
    // Three to the left and three to the right of where they met.
    for (let n = 0; n < 6; n++) {
      const turn = way + (n < 3 ? 1.57 : -1.57) + 0.46 * ((n % 3) - 1);
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      const [ax, ay] = [x + from * cos, y + from * sin];
      const [bx, by] = [ax + long * cos, ay + long * sin];
      canvas.drawLine(ax + 2, ay * SHORT + 1.5, bx + 2, by * SHORT + 1.5, art.under);
      canvas.drawLine(ax, ay * SHORT - 1.5, bx, by * SHORT - 1.5, art.stick);
    }
  }
}

/** Each goal is a small mallet of whoever shot it, on the rim: ours from the middle towards us, theirs away from us. */
function drawScore(canvas: SkCanvas, { score, place, table }: World, art: Art) {
  'worklet';
  const middle = (place.long / 2) * SHORT;
  const x = TABLE.half + TABLE.rim / 2;
  const small = 0.25;
  for (const side of [0, 1]) {
    // The far ones first: each stands before the one behind it.
    for (let n = 0; n < score[side]; n++) {
      const nth = side ? score[side] - 1 - n : n;
      const y = middle + (side ? -1 : 1) * (15 + 18 * nth) - TABLE.high * TALL;
      const box = { x: x - small * MALLET.x, y: y - small * MALLET.y, width: small * MALLET.width, height: small * MALLET.height };
      canvas.drawImageRectOptions(art.things, art.mallets[side ? table.them[0] : 0], box, SMOOTH.filter, SMOOTH.mipmap, art.over);
    }
  }
}

/** Where somebody has practised since yesterday there are smears before your goal. */
function drawSmears(canvas: SkCanvas, { practised, place }: World, art: Art) {
  'worklet';
  for (let n = 0; n < 14; n++) {
    const [a, b] = [hash01(3 * n + 1), hash01(5 * n + 2)];
    const [x, y] = [practised * (22 + 34 * a), place.long - 14 - 62 * b];
    art.smear.setAlphaf(0.2 + 0.4 * hash01(n));
    canvas.drawLine(x, y * SHORT, x - practised * (4 + 5 * a), (y - 16 - 16 * a) * SHORT, art.smear);
  }
}

export function drawWorld(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { place, me, others, posts, puck, night, practised } = world;
  drawStill(canvas, art.hall, art.over);
  if (night > 0) {
    art.dusk.setAlphaf(0.86 * night);
    canvas.drawPaint(art.dusk);
  }
  canvas.save();
  canvas.scale(place.scale, place.scale);
  canvas.translate(place.x, place.y);
  if (practised && night < 1) drawSmears(canvas, world, art);
  if (night > 0) {
    art.over.setAlphaf(night);
    drawStill(canvas, art.night, art.over);
    art.over.setAlphaf(1);
  }
  if (night < 1) {
    art.red.setAlphaf(1 - night);
    drawLine(canvas, world, art);
  }
  drawAir(canvas, world, art);
  drawTicks(canvas, world, art);
  for (let n = 0; n <= others.length; n++) {
    const { x, y, here } = n ? others[n - 1] : me;
    drawShade(canvas, art, x + 8, y * SHORT + 7, 54, 0.62 * here);
    drawShade(canvas, art, x + 30, y * SHORT + 17, 27, 0.34 * here);
  }
  // What stands farther away is drawn first.
  for (const post of posts) if (post.y <= puck.y) drawPost(canvas, post, art);
  for (const other of others) if (other.y <= puck.y) drawMallet(canvas, other, art);
  if (me.y <= puck.y) drawMallet(canvas, me, art);
  drawPuck(canvas, world, art);
  for (const post of posts) if (post.y > puck.y) drawPost(canvas, post, art);
  for (const other of others) if (other.y > puck.y) drawMallet(canvas, other, art);
  if (me.y > puck.y) drawMallet(canvas, me, art);
  if (night < 1) {
    for (const { from, to } of art.rims) canvas.drawImageRectOptions(art.table, from, to, SMOOTH.filter, SMOOTH.mipmap, art.over);
  }
  drawScore(canvas, world, art);
  canvas.restore();
}
