import type { SkCanvas } from '@shopify/react-native-skia';
import { drawLight } from '@/kit/canvas/light';
import { drawSoft } from '@/kit/canvas/soft';
import { drawSprites, putSprite } from '@/kit/canvas/sprites';
import { drawStill, SMOOTH } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { SpinnerArt } from './art';
import { poseOf } from './guest';
import { EDGE, GUEST, SMEARED } from './looks';
import { opened, PETAL, RING } from './sim';
import { RADIUS, restOf, SIZES, type Spinner, THIRD, WAITING, type World } from './spinners';

/** The rim fills up between the resting arms first, as on a clock. */
const SEATS = [2, 6, 10, 1, 5, 9, 3, 7, 11, 0, 4, 8];
/** The ladybird in points, from the ends of its feet. */
const SMALL = 40;

/** How far the arms are smeared, in steps of the smeared pictures. They are a ring long before an arm could seem to stand or run backwards. */
export function smearOf(speed: number) {
  'worklet';
  const pace = Math.abs(speed);
  const part = 0.0125 * pace + 0.00027 * pace * pace;
  const { widths } = SMEARED;
  if (part <= widths[0]) return part / widths[0];
  for (let i = 1; i < widths.length; i++) {
    if (part < widths[i]) return i + (part - widths[i - 1]) / (widths[i] - widths[i - 1]);
  }
  return widths.length;
}

/** `high` is how far it is above the table, in points. */
function drawOne(
  canvas: SkCanvas,
  { turn, speed }: Pick<Spinner, 'turn' | 'speed'>,
  colours: readonly number[],
  size: number,
  high: number,
  glow: number,
  art: SpinnerArt,
) {
  'worklet';
  const smear = smearOf(speed);
  const fast = smoothstep(1, 4, smear);
  const lift = 7 + 5 * size + high;
  const radius = size * RADIUS;
  // its shade: three arms, or a ring
  const soft = 1 / (1 + high / 34);
  for (let arm = 0; arm < 3 && fast < 1; arm++) {
    const at = turn + arm * THIRD;
    const [x, y] = [0.62 * radius * Math.cos(at), 0.62 * radius * Math.sin(at)];
    drawSoft(canvas, x + lift * 0.7, y + lift, radius * (0.56 + 0.002 * high), 0.8 * soft * (1 - fast), art.spot);
  }
  art.plain.setAlphaf(0.62 * soft * (0.25 + 0.75 * fast));
  canvas.save();
  canvas.translate(lift * 0.7, lift);
  const spread = radius * lerp(0.66, 1.02, fast);
  canvas.scale(spread, spread);
  drawStill(canvas, art.ring, art.plain);
  canvas.restore();
  art.plain.setAlphaf(1);

  const look = art.effect.makeShaderWithChildren([turn, smear, art.lit, glow, ...colours], art.children);
  art.skin.setShader(look);
  canvas.save();
  canvas.scale(radius, radius);
  canvas.drawRect({ x: -EDGE, y: -EDGE, width: 2 * EDGE, height: 2 * EDGE }, art.skin);
  canvas.restore();
  art.skin.setShader(null);
  look.dispose();
}

function drawGuest(canvas: SkCanvas, { guest }: World, art: SpinnerArt) {
  'worklet';
  if (guest.does === 'away') return;
  const { x, y, heading, up } = guest;
  const [side, size] = [GUEST.side, SMALL * (1 + 0.5 * up)];
  drawSoft(canvas, x + 3 + 26 * up, y + 4 + 34 * up, 0.42 * size, 0.55 - 0.25 * up, art.spot);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((heading * 180) / Math.PI, 0, 0);
  const from = { x: poseOf(guest) * side, y: 0, width: side, height: side };
  const place = { x: -size / 2, y: -size / 2, width: size, height: size };
  canvas.drawImageRectOptions(art.guest, from, place, SMOOTH.filter, SMOOTH.mipmap, art.small);
  canvas.restore();
}

/** How brightly a spinner's weights are lit, when all stand. */
function glowOf({ stands, order, ran }: World, spinner: number) {
  'worklet';
  if (stands < 0 || !ran) return 0;
  const since = stands - 0.4 - PETAL * order.indexOf(spinner);
  return smoothstep(0, 0.35, since) * lerp(1, 0.35, smoothstep(0.6, 2.6, since));
}

/** Three rings of petals, which stand in the whirl where the arms can't be seen any more, and turn against each other. */
function drawWhirl(canvas: SkCanvas, { whirl, time, still }: World, { petal, plain, lit }: SpinnerArt) {
  'worklet';
  const open = opened(whirl);
  for (let n = 0; n < open; n++) {
    const ring = Math.floor(n / RING);
    const size = smoothstep(0, 1, open - n) * (1.62 - 0.46 * ring);
    const drifts = still ? 0 : 7 * time * (ring % 2 ? -1 : 1);
    canvas.save();
    canvas.rotate((360 / RING) * (n + 0.5 * ring) + 180 + drifts, 0, 0);
    canvas.scale(size, size);
    plain.setAlphaf(0.8 * lit);
    drawStill(canvas, petal, plain);
    canvas.restore();
  }
  plain.setAlphaf(1);
}

export function drawSpinners(canvas: SkCanvas, world: World, _area: unknown, art: SpinnerArt) {
  'worklet';
  const { spinners, next, time, place, set, wreath, lift, hands, guest, offers, dish } = world;
  const colours = art.colours[set % art.colours.length];
  drawStill(canvas, art.room, art.plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  if (dish > 0) {
    canvas.save();
    canvas.translate(WAITING.x, WAITING.y + 300 * (1 - dish));
    drawStill(canvas, art.dish, art.plain);
    canvas.restore();
  }
  for (let i = 0; i < wreath.length; i++) {
    const angle = (2 * Math.PI * SEATS[i]) / SEATS.length - Math.PI / 2;
    putSprite(art.wreath, wreath[i] % art.colours.length, 181 * Math.cos(angle), 181 * Math.sin(angle), 0.8);
  }
  drawSprites(canvas, art.wreath);
  const below = guest.does !== 'sits' && guest.up < 0.05;
  if (below) drawGuest(canvas, world, art);
  canvas.save();
  // five fast ones hover over their pin, and drift a little
  canvas.translate(lift * 9 * Math.sin(0.9 * time), lift * (14 * Math.sin(1.3 * time) - 62));
  canvas.scale(1 + 0.09 * lift, 1 + 0.09 * lift);
  for (let i = 0; i < spinners.length; i++) {
    const spinner = spinners[i];
    canvas.save();
    // nearly spent, it sways on its axle
    const pace = Math.abs(spinner.speed);
    const sway = 1.8 * smoothstep(9, 3, pace) * smoothstep(0, 1.5, pace);
    canvas.translate(sway * Math.cos(spinner.turn * 0.5 + time), sway * Math.sin(spinner.turn * 0.5 + time));
    const size = SIZES[i] * (1 + 0.22 * spinner.above);
    const glow = glowOf(world, i);
    drawOne(canvas, spinner, colours[i], size, 30 * spinner.above + (i ? 0 : 70 * lift), glow, art);
    for (let arm = 0; arm < 3 && glow > 0; arm++) {
      const at = spinner.turn + arm * THIRD;
      const far = 0.635 * size * RADIUS;
      drawLight(canvas, far * Math.cos(at), far * Math.sin(at), 0.5 * size * RADIUS, 0.5 * glow, art.glow);
    }
    canvas.restore();
  }
  drawWhirl(canvas, world, art);
  canvas.restore();
  if (!below) drawGuest(canvas, world, art);
  if (offers && spinners.length < SIZES.length) {
    const near = clamp(1 - Math.sqrt(next.x ** 2 + next.y ** 2) / WAITING.y, 0, 1);
    const held = hands.some(({ on }) => on === 'next') ? 18 : 0;
    canvas.save();
    canvas.translate(next.x, next.y);
    const size = lerp(WAITING.size, SIZES[spinners.length] * 1.2, near);
    drawOne(canvas, { turn: restOf(0), speed: 0 }, colours[spinners.length], size, held, 0, art);
    canvas.restore();
  }
  canvas.restore();
}
