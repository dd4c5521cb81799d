import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { ALL, type Ball, type Finger, type Lamp, NOBALL, WIDE } from './lamp';
import { GLASS } from './looks';

export const MOST = 7;

/** How far the wall of the glass is from its middle, so high up. */
export function wallAt(y: number) {
  'worklet';
  return lerp(GLASS.foot, GLASS.top, clamp(y / GLASS.high, 0, 1)) - 4;
}

export function poolOf({ balls }: Lamp) {
  'worklet';
  let out = 0;
  for (const { size } of balls) out += size;
  return Math.max(16, ALL - (Math.PI * out) / WIDE);
}

/** How high the pool stands at a place: it leans up to a warm hand. */
export function surfaceAt(lamp: Lamp, pool: number, x: number) {
  'worklet';
  const across = (x - lamp.lean) / 46;
  return pool + lamp.rise * Math.exp(-across * across);
}

export function warmest(lamp: Lamp) {
  'worklet';
  let found: Finger | undefined;
  for (const finger of lamp.fingers) if (!found || finger.since > found.since) found = finger;
  return found;
}

/** A new horn grows out of the pool: under the hand, if there is one. */
export function sprout(lamp: Lamp, pool: number) {
  'worklet';
  const hand = warmest(lamp);
  const chance = hash01(lamp.count + 3);
  const side = lamp.count % 2 ? 1 : -1;
  const x = hand ? clamp(hand.x, -62, 62) : side * (14 + 44 * chance);
  const big = lamp.count % 3 === 0;
  const wants = big ? 1500 : 300 + 520 * hash01(lamp.count + 11);
  lamp.balls.push({
    x,
    y: pool - 12,
    vx: 0,
    vy: 0,
    size: 130,
    heat: 0.7,
    wants,
    root: x,
    torn: 0,
    neck: 0,
    risen: false,
    apart: 0,
    into: NOBALL,
    born: lamp.count,
  });
  lamp.count++;
  lamp.next = lerp(16, 5, lamp.warm);
}

export function growHorn(lamp: Lamp, ball: Ball, pool: number, dt: number) {
  'worklet';
  // under a hand it is as warm as if the lamp had long been lit
  const warm = lamp.fingers.some(({ x, since }) => since > 0.7 && Math.abs(x - ball.root) < 50) ? 1 : lamp.warm;
  const r = Math.sqrt(ball.size);
  ball.size += (ball.wants * 1.08 - ball.size) * (1 - Math.exp((-dt * (0.26 + 0.24 * warm)) / 1));
  // the pool leans up to a hand, which must not keep the ball on it
  const high = ball.y - r - pool;
  const full = ball.size / ball.wants;
  // Half grown, it lifts; the neck holds it back until it is thin.
  const lift = lerp(5, 34, smoothstep(0.25, 0.95, full)) * lerp(0.55, 1, warm);
  ball.vy += (lift - ball.vy) * (1 - Math.exp(-dt / 0.7));
  ball.vx += (9 * Math.sin(0.5 * lamp.time + 2 * hash01(lamp.count)) - ball.vx) * (1 - Math.exp(-dt / 1.5));
  ball.root += (lerp(ball.root, ball.x, 0.5) - ball.root) * 0.3 * dt;
  if (high < 0.95 * r + 18) return;
  ball.wants = 0;
  ball.neck = r;
  lamp.events.push({ what: 'rises', size: ball.size });
}

/** What is free floats by its heat: warm below, cool above. */
export function float(lamp: Lamp, ball: Ball, large: boolean, pool: number, dt: number) {
  'worklet';
  const r = Math.sqrt(ball.size);
  const high = clamp((ball.y - pool) / (GLASS.high - pool - r), 0, 1);
  // It warms over the bulb and cools under the lid; between them it keeps what it has, so it never hangs still. Small ones go home.
  const gain = (ball.risen && !large ? 0 : 1) * smoothstep(0.5, 0.05, high) - smoothstep(0.62, 0.95, high);
  ball.heat = clamp(ball.heat + gain * dt * lerp(0.16, 0.26, hash01(ball.born)), 0, 1);
  const speed = ((ball.heat - 0.5) * lerp(30, 52, hash01(ball.born + 5)) * lamp.warm - 16 * (1 - lamp.warm)) * (lamp.still ? 0.7 : 1);
  let up = speed;
  if (large && lamp.lit && lamp.warm > 0.9 && lamp.fingers.length === 0) {
    // It has found its pace: up and down like a slow breath.
    if (!lamp.breathes) lamp.events.push({ what: 'breathes' });
    lamp.breathes = true;
    const low = pool + r + 14;
    const top = GLASS.high - r - 26;
    const want = lerp(low, top, 0.5 - 0.5 * Math.cos(2 * Math.PI * lamp.breath));
    up = clamp(1.1 * (want - ball.y), -44, 44);
  }
  ball.vy += (up - ball.vy) * (1 - Math.exp(-dt / 0.9));
  ball.vx += ((5 * Math.sin(0.23 * lamp.time + r) - 0.05 * ball.x) * lamp.warm - ball.vx) * (1 - Math.exp(-dt / 1.2));
  if (ball.y > 0.6 * GLASS.high) ball.risen = true;
}

/** It is warm at a finger: they come and stay round it, the way cats lie round a stove. */
export function gather(lamp: Lamp, ball: Ball, dt: number) {
  'worklet';
  for (const { x, y, since } of lamp.fingers) {
    const [dx, dy] = [x - ball.x, y - ball.y];
    const far = Math.sqrt(dx * dx + dy * dy) + 0.01;
    const r = Math.sqrt(ball.size);
    const pull = (38 * smoothstep(0, 0.7, since) * clamp((far - r - 9) / 34, -0.6, 1)) / (1 + (far / 190) ** 2);
    const give = 1 - Math.exp(-dt / 0.45);
    ball.vx += ((dx / far) * pull - ball.vx) * give;
    ball.vy += ((dy / far) * pull - ball.vy) * give;
    ball.heat = Math.min(1, ball.heat + 0.06 * dt);
  }
}

/** Two that touch lie against each other for a while; then the smaller flows into the larger. */
export function meet(lamp: Lamp, large: Ball | undefined, dt: number) {
  'worklet';
  const { balls } = lamp;
  const held = lamp.fingers.length > 0;
  for (let i = 0; i < balls.length; i++) {
    for (let j = i + 1; j < balls.length; j++) {
      const [a, b] = balls[i].size > balls[j].size ? [balls[i], balls[j]] : [balls[j], balls[i]];
      const [dx, dy] = [b.x - a.x, b.y - a.y];
      const far = Math.sqrt(dx * dx + dy * dy) + 0.01;
      const [ra, rb] = [Math.sqrt(a.size), Math.sqrt(b.size)];
      const gap = far - ra - rb;
      if (gap > 9 || a.wants + b.wants > 0) continue;
      const parted = a.apart > 0 && b.apart > 0;
      const flow = Math.min(b.size, (lamp.lit ? lamp.warm : 0) * dt * (20 + 0.34 * b.size) * smoothstep(8, -10, gap));
      const room = a.size + b.size < (a === large ? 2100 : 760) && !held && !parted;
      if (room) {
        a.size += flow;
        b.size -= flow;
        b.into = a.born;
      }
      // They push each other off softly where there is too much wax.
      const push = ((room ? -gap - 0.5 * rb : held ? 4 * (9 - gap) : -gap) * 1.5 * dt * Math.min(1, 4 * lamp.warm)) / (a.size + b.size);
      a.vx -= (dx / far) * push * b.size;
      a.vy -= (dy / far) * push * b.size;
      b.vx += (dx / far) * push * a.size;
      b.vy += (dy / far) * push * a.size;
    }
  }
}

/** What the shader draws: up to twelve discs, each with its place, its radius and how much it is drawn out upwards; and how many they are. */
export function discsOf(lamp: Lamp) {
  'worklet';
  const discs: number[] = [];
  const pool = poolOf(lamp);
  const put = (x: number, y: number, r: number, tall: number) => {
    if (discs.length < 48) discs.push(x, y, r, tall);
  };
  for (const { x, y, size, vy } of lamp.balls) put(x, y, Math.sqrt(size), clamp(vy / 260, -0.1, 0.14));
  for (const { x, y, size, wants, root, torn, neck } of lamp.balls) {
    if (torn >= 1) continue;
    const r = wants > 0 ? Math.sqrt(size) : neck;
    const foot = surfaceAt(lamp, pool, root);
    const long = y - 0.7 * r - foot;
    if (long < 2) continue;
    const thin = clamp(1 - long / (1.9 * r + 22), 0, 1);
    for (let n = 0; n < 3; n++) {
      const up = (n + 0.6) / 3.2;
      // Torn in the middle, each half draws back to where it belongs.
      const home = up > 0.5 ? 1 : 0;
      const at = lerp(up, home, torn * torn);
      const bend = at * at * (3 - 2 * at);
      const waist = 0.5 + 2 * (up - 0.45) ** 2;
      const wide = r * 0.78 * waist * (0.18 + 0.82 * thin) * (1 - torn) - 7 * torn;
      put(lerp(root, x, bend), lerp(foot, y - 0.5 * r, at), wide, 0.12);
    }
  }
  // The pool puts out a round nose towards a warm hand.
  if (lamp.rise > 1) put(lamp.lean, pool + 1.25 * lamp.rise - 24, 24, 0);
  const count = discs.length / 4;
  while (discs.length < 48) discs.push(0, 0, 0, 0);
  discs.push(count);
  return discs;
}
