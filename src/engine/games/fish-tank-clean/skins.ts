import { clamp, rand } from '@/kit/numbers/random';
import { BOWL, SAND } from './looks';
import { JOINTS, type Skin, type World } from './world';

const MOST_SKINS = 11;

export const sandAt = (x: number) => {
  'worklet';
  return SAND.y + 20 - 0.0006 * x * x;
};

export function letGo({ skins, events }: World) {
  'worklet';
  for (const skin of skins) {
    if (!skin.held) continue;
    skin.held = false;
    events.push({ what: 'peel', size: skin.long / 96 });
  }
}

/** What the sponge lifts off hangs on it as one soft skin, the longer the more it lifted, until it is too heavy. */
export function peel(world: World, x: number, y: number, speed: number, gone: number) {
  'worklet';
  let skin = world.skins.find(({ held }) => held);
  if (!skin) {
    if (gone < 1.5 || world.skins.length >= MOST_SKINS) return;
    const joints = (start: number, apart = 0) => Array.from({ length: JOINTS }, (_, n) => start + apart * n);
    skin = {
      x: joints(x),
      y: joints(y, 1),
      vx: joints(0),
      vy: joints(0),
      long: 9,
      wide: 5 + 4 * rand(world),
      held: true,
      age: 0,
      left: 1,
      own: rand(world),
    };
    world.skins.push(skin);
  }
  skin.long = Math.min(96, skin.long + 0.34 * gone);
  skin.wide = Math.min(21, skin.wide + 0.07 * gone);
  if (skin.long > 62 + 34 * skin.own || (skin.long > 34 && speed > 1100)) letGo(world);
}

/** A skin sinks as a wet cloth does: slowly, and to and fro. */
export function sink({ hand, time }: World, skin: Skin, dt: number) {
  'worklet';
  const { x, y, vx, vy, own } = skin;
  skin.age += dt;
  const joint = (skin.long / (JOINTS - 1)) * (0.4 + 0.6 * skin.left);
  const drag = Math.exp(-3.2 * dt);
  for (let n = 0; n < JOINTS; n++) {
    if (skin.held && hand && n === 0) {
      // at the edge of the sponge that comes last
      const fast = Math.hypot(hand.vx, hand.vy) + 60;
      x[0] = hand.x - (20 * hand.vx) / fast;
      y[0] = hand.y + 6 - (16 * hand.vy) / fast;
      continue;
    }
    // it spreads out as it falls, and waves run along it
    const spread = skin.held ? 0 : (n - (JOINTS - 1) / 2) * 15 * (own > 0.5 ? 1 : -1);
    vx[n] = (vx[n] + (spread + 34 * Math.sin(1.1 * time + 9 * own)) * dt) * drag;
    vy[n] = (vy[n] + (60 + 62 * Math.sin(2.1 * time + 0.8 * n + 8 * own)) * dt) * drag;
    x[n] += vx[n] * dt;
    y[n] += vy[n] * dt;
  }
  for (let round = 0; round < 3; round++) {
    for (let n = 1; n < JOINTS; n++) {
      const dx = x[n] - x[n - 1];
      const dy = y[n] - y[n - 1];
      const far = Math.hypot(dx, dy) + 1e-3;
      const off = (far - joint) / far;
      const first = skin.held && n === 1 ? 0 : 0.5;
      x[n - 1] += first * off * dx;
      y[n - 1] += first * off * dy;
      x[n] -= (1 - first) * off * dx;
      y[n] -= (1 - first) * off * dy;
    }
  }
  // it is soft, but no joint is sharp
  for (let n = 1; n < JOINTS - 1; n++) {
    x[n] += 0.16 * (0.5 * (x[n - 1] + x[n + 1]) - x[n]);
    y[n] += 0.16 * (0.5 * (y[n - 1] + y[n + 1]) - y[n]);
  }
  for (let n = 0; n < JOINTS; n++) {
    const floor = sandAt(x[n]) + 10 * (own - 0.5) + 2 * Math.sin(n);
    if (y[n] > floor) {
      y[n] = floor;
      vy[n] = 0;
      vx[n] *= 0.8;
    }
    const edge = Math.sqrt(Math.max(1, (BOWL - 14) ** 2 - y[n] * y[n]));
    x[n] = clamp(x[n], -edge, edge);
  }
  if (!skin.held && y[4] > sandAt(x[4]) - 8) skin.left -= 0.09 * dt;
}
