import { clamp, hash01 } from '@/kit/numbers/random';
import { knock } from './houses';
import { type Ball, BUTTON, inGlass, type Lamp } from './lamp';
import { GLASS } from './looks';
import { NOBODY, switchLamp } from './sim';
import { MOST, wallAt } from './wax';

/** Higher up, the lid covers the glass. */
const LID = 300;
/** So near to the glass, a finger is meant for it. */
const BESIDE = 30;
/** So near to a house, a finger knocks at it. */
const DOOR = 30;
/** Points between two reports of a finger that cuts through a ball, and what is too small for that. */
const CUTS = 13;
const LEAST = 420;
const APART = 11;

function isOnButton({ place }: Lamp, px: number, py: number) {
  'worklet';
  const [x, y] = [(px - place.x) / place.scale - BUTTON.x, (py - place.y) / place.scale - BUTTON.y];
  return x * x + y * y < BUTTON.reach ** 2;
}

/** On the button it switches the lamp, on the glass it is warm. Places are those of the window. */
export function touchLamp(lamp: Lamp, id: number, px: number, py: number) {
  'worklet';
  const { place } = lamp;
  lamp.changed = true;
  const onButton = isOnButton(lamp, px, py);
  if (onButton && lamp.lit) {
    // it may be on its way to the glass, and nobody wants the dark by accident: only letting go puts it out
    lamp.presser = id;
    lamp.pressing = 0;
    return;
  }
  // Cold and dark, any touch lights it. While it fades only the button does: who is falling asleep wants no light.
  if (onButton || (!lamp.lit && lamp.light === 0 && lamp.warm === 0)) switchLamp(lamp);
  if (onButton) return;
  const { x, y } = inGlass(place, px, py);
  const wall = wallAt(y);
  if (Math.abs(x) > wall + BESIDE || y < -24 || y > GLASS.high + 60) return;
  lamp.fingers.push({ id, x: clamp(x, -wall, wall), y: clamp(y, 0, LID), since: 0 });
  lamp.events.push({ what: 'touched' });
  const house = lamp.houses.find((one) => (one.x - x) ** 2 + (one.y + 8 - y) ** 2 < DOOR ** 2);
  if (house) knock(lamp, house);
}

/** A quick finger parts a ball that is large enough: both halves drift aside. */
function cut(lamp: Lamp, ball: Ball, dx: number, dy: number) {
  'worklet';
  if (ball.wants > 0 || ball.size < LEAST || ball.apart > 0 || lamp.balls.length > MOST) return;
  const way = Math.sqrt(dx * dx + dy * dy) || 1;
  const [sx, sy] = [-dy / way, dx / way];
  const share = 0.36 + 0.2 * hash01(lamp.count);
  const r = Math.sqrt(ball.size);
  const size = share * ball.size;
  lamp.balls.push({
    ...ball,
    x: ball.x + 0.62 * r * sx,
    y: ball.y + 0.62 * r * sy,
    vx: ball.vx + 15 * sx,
    vy: ball.vy + 15 * sy,
    size,
    apart: APART,
    torn: 1,
    born: lamp.count++,
  });
  ball.size -= size;
  ball.x -= 0.38 * r * sx;
  ball.y -= 0.38 * r * sy;
  ball.vx -= 11 * sx;
  ball.vy -= 11 * sy;
  ball.apart = APART;
  lamp.events.push({ what: 'parted', size });
}

export function moveLamp(lamp: Lamp, id: number, px: number, py: number) {
  'worklet';
  if (lamp.presser === id && !isOnButton(lamp, px, py)) {
    lamp.presser = undefined;
    touchLamp(lamp, id, px, py);
  }
  const finger = lamp.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { x, y } = inGlass(lamp.place, px, py);
  const wall = wallAt(y);
  const [dx, dy] = [x - finger.x, y - finger.y];
  // A quick hand leaves no warmth behind.
  finger.since = Math.max(0, finger.since - (Math.abs(dx) + Math.abs(dy)) / 90);
  // But it stirs: what swims near it is taken along a little.
  for (const ball of [...lamp.balls]) {
    const far = (ball.x - x) ** 2 + (ball.y - y) ** 2;
    if (dx * dx + dy * dy > CUTS * CUTS && far < 0.4 * ball.size) cut(lamp, ball, dx, dy);
    const share = 0.42 / (1 + far / 3600);
    ball.vx = clamp(ball.vx + share * dx, -60, 60);
    ball.vy = clamp(ball.vy + share * dy, -60, 60);
  }
  finger.x = clamp(x, -wall, wall);
  finger.y = clamp(y, 0, LID);
}

export function leaveLamp(lamp: Lamp, id: number) {
  'worklet';
  lamp.fingers = lamp.fingers.filter((one) => one.id !== id);
  if (lamp.presser !== id) return;
  lamp.presser = undefined;
  if (lamp.lit) switchLamp(lamp);
}

/** Rests a hand on the glass for a while, for those who do not see where. */
export function warmGlass(lamp: Lamp) {
  'worklet';
  if (lamp.helped > 0) return;
  const side = lamp.count % 2 ? 34 : -34;
  lamp.fingers.push({ id: NOBODY, x: side, y: 190, since: 0 });
  lamp.helped = 9;
  lamp.changed = true;
}
