import { BlendMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, line, newPaint } from '@/kit/canvas/brush';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { ACROSS, homeX, homeY, type Place } from './ceiling';
import { drawRing, drawRoom } from './room';
import { BEAD, GLASS, GLOW, INKS, KINDS, PEARL, SHADE, SKIN, SOAP, TINY } from './sheet';
import { metAfter } from './shots';
import { garlandsOf, wireY } from './sim';
import type { Pop, World } from './world';

export type Art = {
  room: Still;
  ring: Still;
  soap: Still;
  glass: Tints;
  /** Light that adds to what is there. */
  glow: Tints;
  plain: SkPaint;
  dusk: SkPaint;
  wire: SkPaint;
  dark: boolean;
};

export async function paintBubbles(place: Place, { dark }: Looks): Promise<Art> {
  const [sheet, skin] = (await Promise.all([artPictures['bubble-glass'], artPictures['bubble-soap']].map(loadImage))).map(premultiplied);
  const { width, height, from, radius } = place;
  const half = GLASS.room / 2;
  const tints = (count: number, blend?: BlendMode) =>
    newTints([-half, -half, GLASS.room, GLASS.room], KINDS, count, GLASS.detail, sheet, blend);
  return {
    room: paintStill(
      [0, 0, width, height],
      (canvas) => {
        drawRoom(canvas, place, dark);
        drawRing(canvas, place, false);
      },
      Math.min(2, SHARP),
    ),
    ring: paintStill([from.x - 1.3 * radius, from.y, 2.6 * radius, 1.4 * radius], (canvas) => drawRing(canvas, place, true)),
    soap: stillOf(skin, [-SOAP.room / 2, -SOAP.room / 2, SOAP.room, SOAP.room]),
    glass: tints(360),
    glow: tints(90, BlendMode.Screen),
    plain: newPaint(),
    dusk: fill('#0A2433'),
    wire: line('#D9AE57', 1.8),
    dark,
  };
}

export function freeBubbles({ room, ring, soap, glass }: Art) {
  'worklet';
  for (const image of [room.image, ring.image, soap.image, glass.dots.image]) image.dispose();
}

const DROPS = 13;

/** A ring of skin that runs apart, and drops that fly on and fall. */
function putPop({ x, y, size, colour, age, seed }: Pop, glass: Tints) {
  'worklet';
  const [red, green, blue] = colour < 0 ? [0.93, 0.98, 1] : INKS[colour];
  const large = colour < 0;
  if (age < 0.22) {
    const open = age / 0.22;
    putTint(
      glass,
      SKIN,
      x,
      y,
      size * lerp(1.02, 1.42, Math.sqrt(open)),
      0.9 * (1 - open),
      0.5 + 0.5 * red,
      0.5 + 0.5 * green,
      0.5 + 0.5 * blue,
    );
  }
  if (age < 0.3)
    putTint(
      glass,
      GLOW,
      x,
      y,
      size * lerp(1.1, 1.9, age / 0.3),
      0.55 * (1 - age / 0.3),
      0.6 + 0.4 * red,
      0.6 + 0.4 * green,
      0.6 + 0.4 * blue,
    );
  const count = large ? 2 * DROPS : DROPS;
  for (let n = 0; n < count; n++) {
    const chance = hash01(seed + 3.1 * n);
    const turn = (6.283 * (n + 0.6 * chance)) / count;
    const pace = lerp(50, 170, hash01(seed + 9 + n)) * (large ? 0.8 : 1);
    const out = size * 0.8 + (pace * (1 - Math.exp(-3.2 * age))) / 2;
    const drop = lerp(0.07, 0.25, chance ** 2) * (large ? 0.4 : 1) * size * (1 - smoothstep(0.45, 0.9, age));
    putTint(glass, BEAD, x + out * Math.cos(turn), y + out * Math.sin(turn) + 260 * age * age, drop / TINY, 0.95, red, green, blue);
  }
}

/** A soap bubble is never quite round, and its colours run. Before it is blown it is a skin in the ring. */
function drawSoap(canvas: SkCanvas, { soap, blows, place, seconds }: World, { soap: skin, plain }: Art) {
  'worklet';
  if (!blows) return;
  const { from, radius } = place;
  canvas.save();
  if (soap) {
    const shake = 0.05 * soap.wobble * Math.sin(19 * seconds) + 0.012 * Math.sin(2.3 * seconds);
    canvas.translate(soap.x, soap.y);
    canvas.rotate(5 * Math.sin(0.9 * seconds), 0, 0);
    canvas.scale(soap.size * (1 + shake), soap.size * (1 - shake));
  } else {
    canvas.translate(from.x, from.y + 0.7 * radius);
    canvas.scale(0.8 * radius, 0.24 * radius * (1 + 0.1 * Math.sin(2 * seconds)));
  }
  drawStill(canvas, skin, plain);
  canvas.restore();
}

/** Pearls that wander along the way the ball will take, with one bounce. */
function putWay(world: World, glass: Tints) {
  'worklet';
  const { aim, place, seconds, soap } = world;
  const { from, radius, width, ceiling } = place;
  if (aim.sure === 0) return;
  let [x, y, dx] = [from.x, from.y, Math.sin(aim.turn)];
  const dy = -Math.cos(aim.turn);
  const gap = 1.05 * radius;
  let next = (soap ? 2 * soap.size : 1.9 * radius) + gap * (place.still ? 0 : (0.9 * seconds) % 1);
  let gone = 0;
  for (let leg = 0; leg < 2; leg++) {
    const wall = dx === 0 ? 1e9 : ((dx > 0 ? width - 0.8 * radius : 0.8 * radius) - x) / dx;
    const top = (ceiling + radius - y) / dy;
    const met = metAfter(world.hung, place, x, y, dx, dy);
    const far = Math.min(wall, top, met);
    for (; next < far; next += gap) {
      const size = radius * lerp(0.2, 0.1, clamp((gone + next) / (0.9 * place.height), 0, 1));
      putTint(glass, PEARL, x + next * dx, y + next * dy, size / TINY, aim.sure * (leg ? 0.75 : 1));
    }
    if (far < wall) {
      // Where it will nestle.
      putTint(glass, SKIN, x + far * dx, y + far * dy, 0.84 * radius, 0.5 * aim.sure);
      return;
    }
    gone += far;
    next -= far;
    x += far * dx;
    y += far * dy;
    dx = -dx;
  }
}

function drawHangers(canvas: SkCanvas, { hung, place }: World, wire: SkPaint) {
  'worklet';
  const { radius, ceiling } = place;
  wire.setAlphaf(1);
  for (let cell = 0; cell < ACROSS; cell++) {
    const one = hung[cell];
    if (one) canvas.drawLine(homeX(place, cell), ceiling + 3, homeX(place, cell) + one.x, homeY(place, cell) + one.y - 0.9 * radius, wire);
  }
}

function putChandelier({ hung, place, seconds }: World, glass: Tints) {
  'worklet';
  const { radius } = place;
  for (let cell = 0; cell < hung.length; cell++) {
    const one = hung[cell];
    if (one && one.grown > 0.3)
      putTint(glass, SHADE, homeX(place, cell) + one.x + 0.42 * radius, homeY(place, cell) + one.y + 0.62 * radius, radius * 1.02, 0.34);
  }
  for (let cell = 0; cell < hung.length; cell++) {
    const one = hung[cell];
    if (!one || one.grown <= 0) continue;
    // What is about to burst draws breath.
    const swell = one.fuse < 0 ? 1 : 1 + 0.1 * smoothstep(0.16, 0, one.fuse);
    const [x, y] = [homeX(place, cell) + one.x, homeY(place, cell) + one.y];
    putTint(glass, one.colour, x, y, 0.985 * radius * one.grown * swell, 1, 1, 1, 1, 0.004 * one.x * Math.sin(seconds));
    if (cell < ACROSS) putTint(glass, BEAD, x, y - 0.97 * radius, (0.15 * radius) / TINY, 1, 0.93, 0.77, 0.44);
    if (one.rings > 0.05) putTint(glass, SKIN, x, y, 0.98 * radius * one.grown * swell, Math.min(1, 0.75 * one.rings));
    // Those that light up where one hangs them.
    if (one.rings > 1) putTint(glass, GLOW, x, y, 1.6 * radius, 0.3 * (one.rings - 1), 1, 0.97, 0.86);
  }
}

function putLauncher({ place, queue, seat, swap, loaded, blows, dust }: World, glass: Tints) {
  'worklet';
  if (blows) return;
  const { from, radius, stone } = place;
  // The next one waits on the shoulder of the stone; when they change, they roll round each other.
  const waitX = stone.x + 0.77 * (stone.radius + 0.6 * radius);
  const waitY = stone.y - 0.64 * (stone.radius + 0.6 * radius);
  if (queue.length > 1) {
    const way = swap;
    const x = lerp(waitX, from.x, way) + 0.5 * radius * Math.sin(Math.PI * way);
    const y = lerp(waitY, from.y, way) + 0.9 * radius * Math.sin(Math.PI * way);
    putTint(glass, SHADE, x - 0.3 * radius, y + 0.55 * radius, 0.55 * radius, 0.6 * loaded);
    putTint(glass, BEAD, waitX - 0.46 * radius, waitY + 0.38 * radius, (0.24 * radius) / TINY, 1, 0.88, 0.7, 0.36);
    putTint(glass, queue[1], x, y, 0.62 * radius * lerp(0.4, 1, loaded), loaded);
  }
  if (queue.length) {
    const way = Math.max(swap, 1 - loaded);
    const x = lerp(from.x, waitX, way) + seat.x - 0.4 * radius * Math.sin(Math.PI * way);
    const y = lerp(from.y, waitY, way) + seat.y - 1.1 * radius * Math.sin(Math.PI * way);
    putTint(glass, queue[0], x, y, radius * lerp(0.96, 0.62, way), 1, 1, 1, 1, 0.03 * seat.x);
    // It rolled away yesterday, and is grey with dust.
    if (dust > 0) {
      putTint(glass, BEAD, x, y, (0.95 * radius) / TINY, Math.min(1, 1.6 * dust), 0.62, 0.6, 0.57);
      for (let n = 0; n < 6; n++) {
        const [fluffX, fluffY] = [x + radius * (hash01(n) - 0.5), y + radius * (hash01(n + 9) - 0.5)];
        putTint(glass, BEAD, fluffX, fluffY, (0.26 * radius) / TINY, 0.8 * dust, 0.74, 0.72, 0.68);
      }
    }
  }
}

const WIRE = 32;

/** What somebody has hung shines where it hangs. */
function putShine({ hung, place, bare, kind, seconds }: World, glow: Tints) {
  'worklet';
  const lit = kind === 'hang' ? smoothstep(1.5, 3.5, bare) : 0;
  for (let cell = 0; lit > 0 && cell < hung.length; cell++) {
    const one = hung[cell];
    if (!one) continue;
    const [x, y] = [homeX(place, cell) + one.x, homeY(place, cell) + one.y];
    const [red, green, blue] = INKS[one.colour];
    const breath = lit * (0.9 + (place.still ? 0 : 0.1 * Math.sin(1.3 * seconds + cell)));
    putTint(glow, GLOW, x, y, 3.4 * place.radius, 0.5 * breath, red, green, blue);
  }
}

/** The fallen ones as lamps on a wire. */
function drawLamps(canvas: SkCanvas, world: World, { glow, wire, dark }: Art) {
  'worklet';
  const { heap, place, seconds } = world;
  const lit = smoothstep(2.6, 4.4, world.bare);
  if (lit === 0 || heap.balls.length < 2) return;
  wire.setAlphaf(0.75 * lit);
  for (let garland = 0; garland < garlandsOf(world); garland++) {
    for (let n = 0; n < WIRE; n++) {
      const [a, b] = [n / WIRE, (n + 1) / WIRE];
      canvas.drawLine(a * place.width, wireY(world, garland, a), b * place.width, wireY(world, garland, b * 0.9999), wire);
    }
  }
  for (let n = 1; n < heap.balls.length; n++) {
    const one = heap.balls[n];
    if (one.light === 0) continue;
    const [red, green, blue] = INKS[one.colour];
    const breath = one.light * (0.9 + 0.1 * Math.sin(1.3 * seconds + one.to));
    putTint(glow, GLOW, one.x, one.y, 4.6 * one.radius, (dark ? 0.5 : 0.46) * breath, red, green, blue);
    putTint(glow, GLOW, one.x, one.y, 1.2 * one.radius, 0.6 * breath, 1, 0.97, 0.86);
  }
}

export function drawBubbles(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { place, heap, flying, pops, soap, bare } = world;
  const { glass, glow, plain, dusk } = art;
  const { radius, width, height } = place;
  drawStill(canvas, art.room, plain);
  if (bare > 1.5) {
    dusk.setAlphaf((art.dark ? 0.3 : 0.74) * smoothstep(1.5, 4.5, bare));
    canvas.drawRect({ x: 0, y: 0, width, height }, dusk);
  }
  drawHangers(canvas, world, art.wire);
  if (bare > 1.5) drawLamps(canvas, world, art);
  putShine(world, glow);
  putChandelier(world, glass);
  for (let n = 1; n < heap.balls.length; n++) {
    const { x, y, radius: r } = heap.balls[n];
    if (bare < 1.5) putTint(glass, SHADE, x + 0.3 * r, y + 0.45 * r, r, 0.3);
  }
  for (let n = 1; n < heap.balls.length; n++) {
    const one = heap.balls[n];
    putTint(glass, one.colour, one.x, one.y, one.radius, 1, 1, 1, 1, one.light ? 0 : 0.35 * Math.sin(one.turn));
  }
  putLauncher(world, glass);
  drawTints(canvas, glass);
  drawStill(canvas, art.ring, plain);
  putWay(world, glass);
  if (flying) {
    // A little of its light stays behind.
    for (let n = 5; n > 0; n--) {
      const [red, green, blue] = INKS[flying.colour];
      putTint(
        glass,
        GLOW,
        flying.x - 0.009 * n * flying.vx,
        flying.y - 0.009 * n * flying.vy,
        radius * (0.8 - 0.1 * n),
        0.3 - 0.045 * n,
        red,
        green,
        blue,
      );
    }
    putTint(glass, flying.colour, flying.x, flying.y, 0.8 * radius, 1);
  }
  if (soap) for (const one of soap.load) putTint(glass, one.colour, soap.x + one.x, soap.y + one.y, 0.84 * radius, 1);
  for (const pop of pops) putPop(pop, glass);
  drawTints(canvas, glass);
  drawSoap(canvas, world, art);
  drawTints(canvas, glow);
}
