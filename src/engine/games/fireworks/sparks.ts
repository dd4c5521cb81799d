import { BlendMode, type SkCanvas, Skia, type SkPaint, type SkPoint, type SkVertices, VertexMode } from '@shopify/react-native-skia';
import { compile } from '@/kit/canvas/shader';
import { hash01, smoothstep } from '@/kit/numbers/random';
import { type Flight, flying, type Show } from './show';

// The sparks of a burst are meshes that never change: as all of them are held by the same air, the canvas itself can be moved and
// stretched instead. Which of them still burn, and how, a shader knows from their numbers.

/** Each spark's number is hidden in the places that the shader gets: so many units lie between two of them. */
const APART = 32;

/** Bright rods that point back to the middle, thin at their far end. */
const RODS = compile(`
uniform float tail;
uniform float glow;
uniform float soft;
uniform float3 ink;

half4 main(float2 at) {
  float reach = floor(at.x * 0.5);
  float far = (1.0 - (at.x - 2.0 * reach - 0.1) / 1.8) * reach;
  float id = floor(at.y / ${APART}.0);
  float v = at.y - id * ${APART}.0 - 16.0;
  float trail = tail * reach;
  float k = clamp((far - 7.0) / max(trail, 1.0), 0.0, 1.0);
  float wide = mix(2.7, 0.4, k);
  float past = max(max(9.0 - far, far - 7.0 - trail), 0.0);
  float cover = clamp(0.5 + (wide - length(float2(past, v))) * soft, 0.0, 1.0);
  float light = 1.0 - 0.16 * v / wide - 0.25 * k;
  cover *= glow * (1.0 - 0.75 * k) * smoothstep(0.0, 6.0, trail);
  return half4(half3(ink * light * cover), half(cover));
}`);

/** Pearls of light, white at first; falling, they draw a thread behind them. Each goes out when its own time has come. */
const PEARLS = compile(`
uniform float since;
uniform float lasts;
uniform float thread;
uniform float soft;
uniform float big;
uniform float3 ink;

half4 main(float2 at) {
  float id = floor(at.x / ${APART}.0);
  float2 p = float2(at.x - id * ${APART}.0 - 16.0, at.y);
  float chance = fract(sin(id * 12.99) * 4375.85);
  float other = fract(chance * 57.31);
  float small = step(0.5, fract(id * 0.5));
  float ends = lasts * (0.5 + 0.5 * sqrt(chance));
  float left = (ends - since) / lasts;
  float burn = smoothstep(0.0, 0.1, left) * (1.0 - 0.28 * smoothstep(0.45, 0.1, left) * (1.0 + sin(since * (13.0 + 9.0 * other) + id)));
  float size = big * mix(2.65, 1.45, small) * (0.88 + 0.24 * other) * (0.55 + 0.45 * smoothstep(0.0, 0.3, left));
  float far = length(p);
  float disc = clamp(0.5 + (size - far) * soft, 0.0, 1.0);
  float white = mix(0.86, 0.12, small) * smoothstep(0.1, 0.6, left);
  float3 colour = mix(ink, float3(1.0, 0.985, 0.96), white);
  colour *= 1.0 - 0.1 * (p.x + p.y) / size * disc;
  colour = mix(colour, ink * float3(0.95, 0.62, 0.6), smoothstep(0.3, 0.05, left));
  float halo = 0.34 * exp(-far * far / (9.0 * big * big)) * (1.0 - disc);
  float up = -p.y;
  float line = step(0.0, up) * clamp(0.5 + (0.9 * (1.0 - up / 27.0) - abs(p.x)) * soft, 0.0, 1.0);
  line *= 0.62 * smoothstep(max(thread, 0.01), 0.0, up) * smoothstep(0.0, 8.0, thread) * (1.0 - disc);
  float rest = max(halo, line);
  float cover = (disc + rest) * burn;
  return half4(half3((colour * disc + ink * rest) * burn), half(cover));
}`);

export type Burst = { flight: Flight; rods: SkVertices[]; pearls: SkVertices[]; reach: number };

/** Three kinds of sparks fly a little differently, so that a line slowly comes loose. */
const KINDS = 3;

/** Every place on the line gets a pearl, and a small spark beside it. */
function newBurst(flight: Flight): Burst {
  'worklet';
  const { figure, size, number, strays } = flight;
  const up = strays ? 1 : -1;
  const { xs, ys, wild } = figure;
  const burst: Burst = { flight, rods: [], pearls: [], reach: 0 };
  const each = Math.ceil(1 / Math.max(0.4, size));
  for (let kind = 0; kind < KINDS; kind++) {
    const [rods, ways, rodOrder]: [SkPoint[], SkPoint[], number[]] = [[], [], []];
    const [pearls, looks, order]: [SkPoint[], SkPoint[], number[]] = [[], [], []];
    for (let i = kind * each; i < xs.length; i += KINDS * each) {
      const loose = (0.8 + 2.6 * wild) * size;
      const x = size * xs[i] + loose * (hash01(i + number) - 0.5);
      const y = up * size * ys[i] + loose * (hash01(i + number + 40) - 0.5);
      const far = Math.hypot(x, y);
      burst.reach = Math.max(burst.reach, far);
      for (let small = 0; small < 2; small++) {
        const aside = small ? (5 + 5 * wild) * Math.sqrt(size) : 0;
        const px = x + aside * (hash01(i + 0.3 + number) - 0.5);
        const py = y + aside * (hash01(i + 0.7 + number) - 0.5);
        const id = APART * (2 * i + small) + 16;
        const at = pearls.length;
        pearls.push({ x: px - 8, y: py - 28 }, { x: px + 8, y: py - 28 }, { x: px + 8, y: py + 8 }, { x: px - 8, y: py + 8 });
        looks.push({ x: id - 8, y: -28 }, { x: id + 8, y: -28 }, { x: id + 8, y: 8 }, { x: id - 8, y: 8 });
        order.push(at, at + 1, at + 2, at, at + 2, at + 3);
      }
      if (far < 14 || (i / each) % 2 > 1) continue;
      const [u, v] = [(-3.8 * y) / far, (3.8 * x) / far];
      const reach = 2 * Math.round(far);
      const id = APART * i + 16;
      const at = rods.length;
      rods.push({ x: u, y: v }, { x: x + u, y: y + v }, { x: x - u, y: y - v }, { x: -u, y: -v });
      ways.push(
        { x: reach + 0.1, y: id + 3.8 },
        { x: reach + 1.9, y: id + 3.8 },
        { x: reach + 1.9, y: id - 3.8 },
        { x: reach + 0.1, y: id - 3.8 },
      );
      rodOrder.push(at, at + 1, at + 2, at, at + 2, at + 3);
    }
    if (rods.length) burst.rods.push(Skia.MakeVertices(VertexMode.Triangles, rods, ways, undefined, rodOrder));
    if (pearls.length) burst.pearls.push(Skia.MakeVertices(VertexMode.Triangles, pearls, looks, undefined, order));
  }
  return burst;
}

/** Frees the meshes of a show that ends. */
export function endBursts({ bursts }: Pick<Show, 'bursts'>) {
  'worklet';
  for (const { rods, pearls } of bursts) for (const mesh of [...rods, ...pearls]) mesh.dispose();
}

/** Makes what has just burst, and frees what has gone out. */
export function tendBursts(show: Show) {
  'worklet';
  for (const flight of show.flights) {
    if (flight.phase === 'burst' && !show.bursts.some((burst) => burst.flight === flight)) show.bursts.push(newBurst(flight));
  }
  for (const { flight, rods, pearls } of show.bursts) {
    if (!show.flights.includes(flight)) for (const mesh of [...rods, ...pearls]) mesh.dispose();
  }
  show.bursts = show.bursts.filter(({ flight }) => show.flights.includes(flight));
}

/** At most six calls for a burst, three once its rods are gone. */
export function drawBurst(canvas: SkCanvas, burst: Burst, ink: readonly number[], detail: number, paint: SkPaint) {
  'worklet';
  const { flight } = burst;
  const { since, hangs, lasts, x, y, size } = flight;
  // A ball keeps its spokes while it hangs: without them it would be a cloud of dots.
  const spokes = flight.figure.round ? 0.34 * smoothstep(hangs + 1.5, hangs + 0.4, since) : 0;
  const tail = flight.still ? 0 : Math.max(spokes, 0.9 * Math.exp(-2.9 * since)) * smoothstep(0, 0.08, since);
  for (let kind = 0; kind < burst.pearls.length; kind++) {
    const { out, sunk, aside } = flying(since, kind, flight);
    canvas.save();
    canvas.translate(x + aside, -y + sunk);
    canvas.scale(out, out);
    const soft = detail * out;
    if (tail > 0.03 && burst.rods[kind]) {
      const rods = RODS.makeShader([tail, Math.min(1, 5 * tail), soft, ...ink]);
      paint.setShader(rods);
      canvas.drawVertices(burst.rods[kind], BlendMode.Src, paint);
      rods.dispose();
    }
    const thread = flight.still ? 0 : 26 * smoothstep(0.2, 1.9, since - hangs);
    const pearls = PEARLS.makeShader([since, lasts, thread, soft, Math.max(0.62, Math.sqrt(size)), ...ink]);
    paint.setShader(pearls);
    canvas.drawVertices(burst.pearls[kind], BlendMode.Src, paint);
    pearls.dispose();
    canvas.restore();
  }
}
