import { ClipOp, FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { drawCat } from '@/kit/canvas/cat';
import { drawCoarse } from '@/kit/canvas/coarse';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { LampsArt } from './art';
import { LOOSE } from './evenings';
import { headOf } from './guests';
import { NIGHT, TOPS } from './looks';
import { type Bulb, CORD, glassOf, type Lamps, rootOf } from './sim';

/** The glass gives light only once the thread is more than red. */
const shining = ({ heat }: Bulb) => {
  'worklet';
  return heat * (0.1 + 0.9 * smoothstep(0.25, 0.95, heat));
};

function drawWall(canvas: SkCanvas, lamps: Lamps, art: LampsArt) {
  'worklet';
  const { bulbs, place, joined, alone, moon, cat, stacked, above, looks, bobs, rabbit, catIn } = lamps;
  const { told } = art;
  for (let i = 0; i < bulbs.length; i++) {
    const { x, y } = glassOf(bulbs[i]);
    told[4 * i] = x;
    told[4 * i + 1] = y;
    told[4 * i + 2] = 0.92 * shining(bulbs[i]);
    told[4 * i + 3] = smoothstep(0.75, 0.2, bulbs[i].heat);
  }
  const one = alone < 0 ? undefined : bulbs[alone];
  told[28] = place.width / 2;
  told[29] = place.shelf;
  told[30] = place.things;
  told[31] = place.picture;
  told[32] = one ? one.picture : 0;
  told[33] = one ? joined * joined * (3 - 2 * joined) : 0;
  told[34] = alone;
  told[35] = one ? (one.long * (one.angle - one.lean)) / place.picture : 0;
  const top = one ? TOPS[one.picture] : 0;
  told[36] = above < 0 ? 0 : bulbs[above].picture;
  told[37] = stacked * stacked * (3 - 2 * stacked);
  told[38] = above;
  told[39] = top - 4;
  told[40] = looks;
  told[41] = place.still ? 0 : -5 * bobs * Math.abs(Math.sin(9 * rabbit.chews));
  told[42] = catIn ? 1 : 0;
  told[43] = top;
  told[44] = moon;
  told[45] = 0.5 * place.width + 40 * place.picture;
  told[46] = place.shelf - 118 * place.picture;
  told[47] = cat;
  // with the last light the evening becomes night
  for (let i = 0; i < 3; i++) told[51 + i] = lerp(art.dusk[i], NIGHT[i], cat);
  drawCoarse(canvas, art.wall, told, [art.shapes], art.whole);
}

/** How much of the light on the wall a shadow takes away: much if one lamp burns alone, little among many. */
const depth = ({ bulbs }: Lamps) => {
  'worklet';
  let sum = 0;
  for (const bulb of bulbs) sum += shining(bulb);
  return sum < 0.01 ? 0 : (0.78 * Math.min(1, sum)) / Math.max(1, sum);
};

/** The bent thread throws a swallow as large as the wall. It flies while its lamp swings, and glides when that hangs still. */
function drawSwallow(canvas: SkCanvas, lamps: Lamps, { swallow, paint, layer }: LampsArt) {
  'worklet';
  const { place, seconds, bulbs } = lamps;
  if (lamps.swallow <= 0) return;
  const { angle, turning } = bulbs[LOOSE];
  const size = 1.15 * place.picture;
  const flies = place.still ? 0 : clamp(Math.abs(turning) + 2 * Math.abs(angle), 0, 1);
  const flap = 0.86 - 0.3 * flies * (1 + Math.sin(13 * seconds)) * 0.5 + 0.12 * Math.sin(1.3 * seconds) * (flies > 0.02 ? 1 : 0);
  paint.setAlphaf(1);
  layer.setAlphaf(lamps.swallow * depth(lamps));
  canvas.saveLayer(layer);
  canvas.translate(place.width / 2 - 1.6 * bulbs[LOOSE].long * Math.sin(angle), place.shelf - 172 * size + 40 * Math.abs(angle));
  canvas.rotate(clamp(-60 * angle - 9 * turning, -50, 50) - 14, 0, 0);
  canvas.scale(size, size);
  drawStill(canvas, swallow.body, paint);
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.scale(side * flap, 1 + 0.3 * (0.86 - flap));
    canvas.rotate(16 * (0.86 - flap), 0, 0);
    drawStill(canvas, swallow.wing, paint);
    canvas.restore();
  }
  canvas.restore();
}

/** A moth before a lamp is small, and as large as an owl behind itself. */
function drawMoth(canvas: SkCanvas, lamps: Lamps, { moth: wings, paint }: LampsArt, shadow: boolean) {
  'worklet';
  const { moth, place, bulbs, last } = lamps;
  if (!moth || moth.gone) return;
  const lamp = last >= 0 && bulbs[last].heat > 0.3 ? glassOf(bulbs[last]) : undefined;
  if (shadow && !lamp) return;
  const still = shadow ? wings.shadow : wings.wing;
  const size = place.bulb * (shadow ? 5.6 : 1);
  // the wall is far behind: what moves a little moves much there
  const [x, y] =
    shadow && lamp ? [lamp.x + 2.6 * (moth.x - lamp.x), lamp.y + 230 * place.bulb + 1.6 * (moth.y - lamp.y)] : [moth.x, moth.y];
  paint.setAlphaf(shadow ? 0.8 * depth(lamps) : 1);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(clamp(0.14 * moth.vx, -40, 40), 0, 0);
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.scale(side * size * (0.25 + 0.75 * moth.wings), size);
    drawStill(canvas, still, paint);
    canvas.restore();
  }
  canvas.restore();
}

/** Two fingers in the light, and below them a hand that has become a rabbit. */
function drawRabbit(canvas: SkCanvas, lamps: Lamps, { rabbit: parts, paint, layer }: LampsArt) {
  'worklet';
  const { rabbit, place } = lamps;
  if (rabbit.there <= 0) return;
  const size = place.bulb;
  const { x, y } = headOf(rabbit, size);
  const side = x < place.width / 2 ? 1 : -1;
  paint.setAlphaf(1);
  layer.setAlphaf(rabbit.there * 0.9 * depth(lamps));
  canvas.saveLayer(layer);
  for (const [n, [earX, earY]] of rabbit.ears.entries()) {
    const [rootX, rootY] = [x + (n ? 4 : -18) * size, y - 30 * size];
    const far = Math.hypot(earX - rootX, earY - rootY);
    canvas.save();
    canvas.translate(rootX, rootY);
    canvas.rotate((Math.atan2(earX - rootX, rootY - earY) * 180) / Math.PI, 0, 0);
    canvas.scale(size, far / 100);
    drawStill(canvas, parts.ear, paint);
    canvas.restore();
  }
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(side * size, size);
  drawStill(canvas, parts.head, paint);
  canvas.translate(18, 13);
  canvas.rotate(10 + 12 * Math.sin(18 * rabbit.chews) * (place.still ? 0 : 1), 0, 0);
  drawStill(canvas, parts.jaw, paint);
  canvas.restore();
  canvas.restore();
}

/** The cat that sat at the window sleeps between cup and wool. */
function drawSleepingCat(canvas: SkCanvas, { place, catIn, seconds }: Lamps, { cat, catShade, paint }: LampsArt, light: number) {
  'worklet';
  if (!cat || !catIn) return;
  const { width, things, shelf, still } = place;
  const [catX, base, catK] = [width / 2 + 44 * things, shelf + 3 * things, 0.7 * things];
  const breath = still ? 0 : 1.4 * seconds;
  drawCat(canvas, { catX, base, catK, lampK: Math.min(1, light), breath, purr: 0, tail: 0, twitch: 0, t: 0 }, cat, catShade, paint);
}

/** The things in the evening light, and what the lamps add from where they hang. */
function drawShelf(canvas: SkCanvas, lamps: Lamps, art: LampsArt) {
  'worklet';
  const { bulbs, place } = lamps;
  const { shelf, layers, board, paint, adds } = art;
  const sides = [0, 0, 0];
  for (const bulb of bulbs) {
    const aside = clamp((glassOf(bulb).x - place.width / 2) / (0.42 * place.width), -1, 1);
    const light = 0.62 * shining(bulb);
    sides[0] += light * Math.max(0, -aside);
    sides[1] += light * (1 - Math.abs(aside));
    sides[2] += light * Math.max(0, aside);
  }
  canvas.save();
  canvas.translate(place.width / 2, place.shelf);
  canvas.scale(place.things, place.things);
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(shelf, layers[0], board, FilterMode.Linear, MipmapMode.Linear, paint);
  // Light adds up, but never to white.
  const sum = sides[0] + sides[1] + sides[2];
  const share = sum > 0 ? (1 - Math.exp(-sum)) / sum : 0;
  for (let n = 0; n < 3; n++) {
    const light = sides[n] * share;
    if (light < 0.01) continue;
    adds.setAlphaf(light);
    canvas.drawImageRectOptions(shelf, layers[n + 1], board, FilterMode.Linear, MipmapMode.Linear, adds);
  }
  canvas.restore();
  drawSleepingCat(canvas, lamps, art, sum);
}

/** What milky glass takes up of its neighbours' light. */
function caught({ bulbs, place }: Lamps, index: number) {
  'worklet';
  const { x, y } = glassOf(bulbs[index]);
  let sum = 0;
  for (let i = 0; i < bulbs.length; i++) {
    const light = i === index ? 0 : shining(bulbs[i]);
    if (light < 0.01) continue;
    const other = glassOf(bulbs[i]);
    sum += light * Math.exp(-((other.x - x) ** 2 + (other.y - y) ** 2) / (100 * place.bulb) ** 2);
  }
  return 0.42 * (1 - Math.exp(-sum));
}

/** A bulb with its wire, around the middle of its glass. */
function drawGlass(canvas: SkCanvas, lamps: Lamps, index: number, art: LampsArt, x: number, y: number, turn: number) {
  'worklet';
  const { paint, thread, ink, sides, glass, wire } = art;
  const size = lamps.place.bulb;
  const { heat } = lamps.bulbs[index];
  const light = shining(lamps.bulbs[index]);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  canvas.scale(size, size);
  // the wire reddens first; one sees it through the milky glass
  ink[0] = clamp(0.36 + 2.4 * heat, 0, 1);
  ink[1] = clamp(0.28 + 1.1 * heat * heat - 0.3 * smoothstep(0, 0.1, heat), 0, 0.95);
  ink[2] = clamp(0.3 + 0.55 * heat ** 3 - 0.3 * smoothstep(0, 0.1, heat), 0, 0.75);
  ink[3] = 0.45 + 0.55 * smoothstep(0, 0.15, heat);
  thread.setColor(ink);
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(art.bulb, sides[0], glass, FilterMode.Linear, MipmapMode.Linear, paint);
  if (heat > 0.01 && heat < 0.98) drawSoft(canvas, 0, -1, 25, 1.9 * Math.min(heat, 0.45), art.ember);
  canvas.drawPath(wire, thread);
  const glows = light + (1 - light) * caught(lamps, index);
  if (glows > 0.01) {
    paint.setAlphaf(Math.min(1, glows));
    canvas.drawImageRectOptions(art.bulb, sides[1], glass, FilterMode.Linear, MipmapMode.Linear, paint);
  }
  canvas.restore();
  if (light > 0.01) drawSoft(canvas, x, y, 92 * size, 0.46 * light, art.halo);
}

function drawBulb(canvas: SkCanvas, lamps: Lamps, index: number, art: LampsArt) {
  'worklet';
  const { paint, cable, string, sides, glass } = art;
  const bulb = lamps.bulbs[index];
  const size = lamps.place.bulb;
  const { x, y } = glassOf(bulb);
  const { cord, angle } = bulb;
  const root = rootOf(bulb, size);
  const neck = bulb.long + bulb.dip - 60 * size;
  canvas.drawLine(bulb.x, -30, bulb.x + neck * Math.sin(angle), neck * Math.cos(angle), cable);

  const { stray } = lamps;
  if (stray && index === LOOSE) {
    // only its socket hangs there
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate((-angle * 180) / Math.PI, 0, 0);
    canvas.scale(size, size);
    canvas.clipRect({ x: -30, y: -70, width: 60, height: 32 }, ClipOp.Intersect, true);
    paint.setAlphaf(1);
    canvas.drawImageRectOptions(art.bulb, sides[0], glass, FilterMode.Linear, MipmapMode.Linear, paint);
    canvas.restore();
    const lies = !stray.hangs && stray.finger < 0;
    if (stray.hangs) drawGlass(canvas, lamps, index, art, stray.x, stray.y, 24 * Math.sin(2 * Math.PI * stray.turns) * 0.2);
    else drawGlass(canvas, lamps, index, art, stray.x, stray.y, lies ? 104 : 0);
  } else drawGlass(canvas, lamps, index, art, x, y, (-angle * 180) / Math.PI);

  // a slack cord hangs in a bow
  const slack = Math.max(0, CORD * size - Math.hypot(cord.x - root.x, cord.y - root.y));
  let [fromX, fromY] = [root.x, root.y];
  const bow = 0.9 * slack * (cord.x > root.x ? 1 : -1);
  for (let n = 1; n <= 5; n++) {
    const t = n / 5;
    const belly = 4 * t * (1 - t);
    const toX = root.x + (cord.x - root.x) * t + 0.35 * bow * belly;
    const toY = root.y + (cord.y - root.y) * t + 0.4 * slack * belly;
    canvas.drawLine(fromX, fromY, toX, toY, string);
    fromX = toX;
    fromY = toY;
  }
  paint.setAlphaf(1);
  const lean = (Math.atan2(cord.x - root.x, Math.max(1, cord.y - root.y)) * -180) / Math.PI;
  drawStamp(canvas, art.knob, cord.x, cord.y, size, paint, clamp(lean, -70, 70));
}

export function drawLamps(canvas: SkCanvas, lamps: Lamps, _area: unknown, art: LampsArt) {
  'worklet';
  const { bulbs, stray } = lamps;
  drawWall(canvas, lamps, art);
  drawSwallow(canvas, lamps, art);
  drawMoth(canvas, lamps, art, true);
  drawRabbit(canvas, lamps, art);
  drawShelf(canvas, lamps, art);
  for (let i = 0; i < bulbs.length; i++) if (!(stray && i === LOOSE)) drawBulb(canvas, lamps, i, art);
  if (stray) drawBulb(canvas, lamps, LOOSE, art);
  drawMoth(canvas, lamps, art, false);
}
