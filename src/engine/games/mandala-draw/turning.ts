import { clamp, lerp } from '@/kit/numbers/random';
import { type Disc, NEEDLE, pitchAt, TURN } from './disc';

const PLAY_SPEED = TURN / 18;
const HOME_SPEED = 3;

/** Lets the disc go round once, and then on to where it began. */
export function spin(disc: Disc, speed: number) {
  'worklet';
  const way = speed < 0 ? -1 : 1;
  disc.speed = clamp(speed, -9, 9);
  const gone = (((way * disc.turn) % TURN) + TURN) % TURN;
  disc.left = TURN - gone + (gone > 0.01 ? TURN : 0);
  if (Math.abs(speed) > 5) disc.left += TURN;
  disc.round = 0;
  disc.homeward = false;
  disc.events.push({ what: 'pushed' });
}

/** The shorter way back to where it rests. */
export function rollHome(disc: Disc) {
  'worklet';
  const gone = ((disc.turn % TURN) + TURN) % TURN;
  disc.left = Math.min(gone, TURN - gone);
  disc.speed = gone > Math.PI ? 0.4 : -0.4;
  disc.round = 0;
  disc.homeward = true;
}

/** Sends the disc round, or lets it come to rest. */
export function play(disc: Disc) {
  'worklet';
  if (disc.left > 0 && !disc.homeward) rollHome(disc);
  else spin(disc, PLAY_SPEED);
}

/** The needle hears what passes below it. */
function hear(disc: Disc, before: number) {
  'worklet';
  for (const { far, angle, copies, bead } of disc.ears) {
    if (far === 0) continue;
    const step = TURN / copies;
    if (Math.floor((NEEDLE - before - angle) / step) === Math.floor((NEEDLE - disc.turn - angle) / step)) continue;
    disc.events.push({ what: 'heard', pitch: pitchAt(far), bead });
    disc.glows.push({ far, age: 0 });
  }
}

/** Turns the disc, by hand or by itself. */
export function turnDisc(disc: Disc, dt: number) {
  'worklet';
  const before = disc.turn;
  const { hand } = disc;
  if (hand?.does === 'turn') {
    if (hand.moved !== 0) disc.left = 0;
    disc.turn += hand.moved;
    disc.speed = lerp(disc.speed, hand.moved / dt, hand.moved === 0 ? 0.15 : 0.4); // a push still counts if the finger lifts a little late
    hand.moved = 0;
  } else if (disc.left > 0) {
    const way = disc.speed < 0 ? -1 : 1;
    const wanted = Math.min(disc.homeward ? HOME_SPEED : PLAY_SPEED, 0.03 + (disc.homeward ? 4 : 0.9) * disc.left);
    disc.speed = way * lerp(Math.abs(disc.speed), wanted, 1 - Math.exp(-dt / (disc.homeward ? 0.12 : 0.5)));
    const step = Math.min(disc.left, Math.abs(disc.speed) * dt);
    disc.turn += way * step;
    disc.left -= step;
    disc.round += step;
    if (disc.round >= TURN - 0.01 && disc.round - step < TURN - 0.01) {
      disc.events.push({ what: 'round' });
      if (disc.ears.length) disc.wave = 0;
    }
  }
  if (disc.turn !== before && (!disc.homeward || hand?.does === 'turn')) hear(disc, before);
  if (disc.left >= 0.0005 || hand?.does === 'turn') return;
  if (disc.speed !== 0) disc.events.push({ what: 'rested' });
  disc.speed = 0;
  disc.left = 0;
  disc.turn = 0;
}
