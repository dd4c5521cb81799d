import { approach, swing } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { stir } from '../../shared/balls/balls';
import { RISEN, type Rising, skyPlace, type World } from './world';

/** Radians from which on they roll out. */
const POURS = 0.72;
/** Seconds that a star takes back into the sky: as long as a breath. */
const RISES = 5.5;
/** Seconds from one note of the tune to the next. */
const BEAT = 0.25;

export function risenTo({ x, y, toX, toY, age, seed }: Rising) {
  'worklet';
  const t = clamp(age / (RISES + 2 * seed), 0, 1);
  const up = smoothstep(0, 1, t);
  const sway = Math.sin(5 * t + 6 * seed) * 34 * t * (1 - t) * 2;
  return { x: lerp(x, toX, up ** 1.4) + sway, y: lerp(y, toY, up), there: t };
}

/** Tipped far enough, the basket gives all of them back. */
export function pour(world: World, dt: number) {
  'worklet';
  const { tip, hand, heap, place, basket, notes, rising } = world;
  const all = notes.length + 1;
  const { radius } = place;
  const pulled = hand ? clamp((hand.x - hand.fromX) / (1.3 * radius), -1.75, 1.75) : 0;
  swing(tip, world.tips && world.poured < all ? 1.4 : pulled, dt, 8, 0.7);
  world.pours -= dt;
  if (Math.abs(tip.at) < POURS || world.pours > 0 || world.poured >= all) return;
  world.pours = 0.14;
  const side = Math.sign(tip.at);
  // the large one goes first
  const n = world.poured++;
  const to = skyPlace(place, notes, n);
  const [c, s] = [Math.cos(tip.at), Math.sin(tip.at)];
  const [px, py] = [-0.35 * side * radius, -1.2 * radius];
  const note = n ? notes[n - 1] : 0;
  rising.push({
    x: basket.x + side * 0.7 * radius + c * px - s * py,
    y: basket.y + s * px + c * py,
    toX: to.x,
    toY: to.y,
    age: 0,
    size: n ? 1 : 2.2,
    seed: hash01(n + 11),
    note,
    bright: 0,
  });
  const { balls } = heap;
  if (balls.length && (n === 0 || balls.length >= all - n)) {
    let out = 0;
    for (let k = 0; k < balls.length; k++) {
      const first = n ? balls[k].y < balls[out].y : balls[k].size > balls[out].size;
      if (first) out = k;
    }
    balls.splice(out, 1);
    stir(heap);
  }
  const done = world.poured === all;
  world.events.push({ what: done ? 'sky' : 'rises', high: note, row: world.row, kept: done ? { phase: 'sky' } : undefined });
}

/** Once all stand in the sky, they are heard once more, in the order in which they were caught. */
export function sing(world: World, dt: number) {
  'worklet';
  const { rising, notes, events, row } = world;
  for (const star of rising) {
    star.age += dt;
    star.bright = approach(star.bright, 0, dt, 0.5);
  }
  if (world.poured <= notes.length) return;
  world.stands += dt;
  // the large one closes the tune
  while (world.sung <= notes.length && world.stands > RISEN + BEAT * (world.sung + Math.floor(world.sung / 6))) {
    const n = world.sung < notes.length ? world.sung + 1 : 0;
    world.sung++;
    rising[n].bright = 1;
    events.push({ what: world.sung === 1 ? 'tune' : 'rings', high: rising[n].note, row });
  }
}

/** A finger goes through the sky as through the strings of a harp. */
export function strum(world: World, x: number, y: number) {
  'worklet';
  if (world.stands < RISEN) return false;
  let heard = false;
  for (const star of world.rising) {
    if (star.bright > 0.6 || Math.hypot(star.toX - x, star.toY - y) > 18 + 12 * star.size) continue;
    star.bright = 1;
    heard = true;
    world.events.push({ what: 'rings', high: star.note, row: world.row });
  }
  return heard;
}
