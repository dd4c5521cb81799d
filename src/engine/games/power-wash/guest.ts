import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { middleOf, PARTS, type Place } from './places';

/** Seconds after the last part is clean: the water has gathered, and the guest has set out, and landed. */
export const GATHERED = 2.2;
const COMES = 2.6;
const LANDS = 3.9;
/** Then it plays what was washed: a note for each part. */
export const TUNE = 4.5;
export const BEAT = 0.46;
export const STANDS = TUNE + PARTS * BEAT;
/** It sits still at last. */
export const SITS = 45;

/** The poses in its picture. */
const [STAND, LOOK, DIP, UP, DOWN, FLY_UP, FLY_DOWN] = [0, 1, 2, 3, 4, 5, 6];

export type Guest = {
  x: number;
  y: number;
  high: number;
  pose: number;
  bathing: boolean;
  /** It looks to the right. */
  flip: boolean;
  /** How much of its mirror image is seen. */
  mirrored: number;
};

export type Ending = {
  place: Place;
  still: boolean;
  done: number;
  /** The parts, as they came clean. */
  order: readonly number[];
};

const SHOWER = 78;

/** A robin lands at a place, from its own side of the window. */
function landing({ place, done }: Ending, x: number, y: number, flip: boolean, later: number): Guest {
  'worklet';
  const way = smoothstep(COMES + later, LANDS + later, done);
  const high = way < 1 ? 250 * (1 - way) ** 1.4 + 26 * Math.sin(Math.PI * way) : 0;
  return {
    x: lerp(flip ? -60 : place.far + 60, x, way),
    y: lerp(y - 90, y, way),
    high,
    pose: way < 1 ? (Math.floor(done * 15) % 2 ? FLY_UP : FLY_DOWN) : STAND,
    bathing: false,
    flip,
    mirrored: 0,
  };
}

function bathe(guest: Guest, done: number) {
  'worklet';
  guest.bathing = true;
  guest.pose = Math.floor(done * 17) % 2 ? UP : DOWN;
  guest.x += 1.3 * Math.sin(done * 71);
}

/**
 * Who has come by now. The robin bathes, meets another one, hops over the squares as they were washed, or finds itself in the steel.
 * `jet` is where water hits, if it does: a shower is welcome.
 */
export function guestsAt(ending: Ending, jet?: { x: number; y: number }): Guest[] {
  'worklet';
  const { place, done, still, order } = ending;
  if (done < COMES) return [];
  const { round, kind, carving } = place;
  const beat = clamp((done - TUNE) / BEAT, -1, PARTS);
  const guests: Guest[] = [];
  if (kind.visit === 'hops') {
    const from = middleOf(place, order[clamp(Math.floor(beat), 0, PARTS - 1)] ?? 0);
    const to = middleOf(place, order[clamp(Math.floor(beat) + 1, 0, PARTS - 1)] ?? 0);
    // It stands on each for half a beat, then hops.
    const way = beat < 0 || beat >= PARTS - 1 ? 0 : smoothstep(0.45, 1, beat % 1);
    const guest = landing(ending, lerp(from.x, to.x, way), lerp(from.y, to.y, way) + 0.3 * from.height, to.x > from.x, 0);
    if (way > 0) {
      guest.high = 34 * Math.sin(Math.PI * way);
      guest.pose = way < 0.6 ? UP : DOWN;
    }
    guests.push(guest);
  } else if (kind.visit === 'meets') {
    const [x, y] = [0.34 * carving, round.y + 1.02 * carving];
    guests.push(landing(ending, round.x + x, y, false, 0), landing(ending, round.x - x, y, true, 0.3));
  } else if (kind.visit === 'mirrors') {
    const guest = landing(ending, round.x + 0.1 * round.radius, round.y + 0.18 * round.radius, false, 0);
    guest.mirrored = clamp(1 - guest.high / 90, 0, 1);
    guests.push(guest);
  } else guests.push(landing(ending, round.x + 0.56 * round.radius, round.y + 0.78 * round.radius, false, 0));

  for (let n = 0; n < guests.length; n++) {
    const guest = guests[n];
    if (still) {
      guest.pose = LOOK;
      guest.high = 0;
    }
    if (still || guest.high > 0) continue;
    if (jet && Math.hypot(jet.x - guest.x, jet.y - guest.y + 20) < SHOWER) bathe(guest, done);
    else if (beat >= 0 && beat < PARTS) {
      // It nods to the tune; two of them in turns.
      const down = beat % 1 < 0.4 && (guests.length < 2 || Math.floor(beat) % 2 === n);
      guest.pose = down ? DIP : kind.visit === 'hops' ? STAND : LOOK;
    } else if (done < SITS - 1) {
      const idle = (done + 2.3 * n) % 5.2;
      if (kind.visit === 'bathes' && idle > 0.7 && idle < 2.6) bathe(guest, done);
      else guest.pose = idle < 0.7 && kind.visit !== 'hops' ? DIP : idle < 3.2 ? STAND : LOOK;
    } else guest.pose = LOOK;
  }
  return guests;
}
