/*
 * Works out how a place and the leaf on it move, purely from the kind of place and the seconds
 * since the leaf came to lie there. Nothing is remembered between calls, so any moment can be
 * asked for in any order. The result is written into an object that the caller hands in. Hops,
 * fading wobbles and smoothsteps are the building blocks, and each kind combines them on its own
 * timetable.
 */
import { clamp, smoothstep } from '@/kit/numbers/random';
import type { Spot } from './looks';

/** What a place does when a leaf has come to lie on it, `t` seconds ago: how far it moves and turns, how flat it gets, and where it takes the leaf. */
export type Answer = { x: number; y: number; turn: number; flat: number; leafX: number; leafY: number; leafTurn: number };

/** One hop, from `at`, as high as `high`. */
function hop(t: number, at: number, long: number, high: number) {
  'worklet';
  // A parabola that is nothing at both ends and outside them. Up is negative: a hop from 2.4 for
  // 1.5 seconds, 58 high, gives -58 at 3.15.
  const share = (t - at) / long;
  return share <= 0 || share >= 1 ? 0 : -4 * high * share * (1 - share);
}

function wobble(t: number, quick: number, soft: number) {
  'worklet';
  // Starts at 0 for t = 0, so it sets in without a jump. Callers that want it later pass
  // Math.max(0, t - start), which holds it at 0 until then.
  return Math.sin(quick * t) * Math.exp(-soft * t);
}

export function answerOf(kind: Spot | '', t: number, out: Answer) {
  'worklet';
  const give = wobble(t, 13, 3.2);
  // The object may still hold the last answer, and most branches set only some fields, so all are
  // cleared first. `flat` follows with a common wobble, which stays for every kind that does not
  // set its own.
  out.x = out.y = out.turn = out.leafX = out.leafY = out.leafTurn = 0;
  out.flat = 0.07 * give;
  if (kind === 'pond') {
    out.flat = 0;
    out.leafY = 2.4 * Math.sin(1.9 * t) * Math.exp(-0.3 * t);
    out.leafTurn = 0.5 * (1 - Math.exp(-0.25 * t));
    out.leafX = 12 * (1 - Math.exp(-0.3 * t));
  } else if (kind === 'hat') {
    // somebody lives under it
    const up = smoothstep(1.1, 1.45, t) * smoothstep(4.6, 4.3, t);
    out.y = -24 * up;
    out.turn = 0.09 * up * Math.sin(2.2 * t);
  } else if (kind === 'dog') {
    // it looks, it takes a breath, it sneezes
    const breath = smoothstep(1.3, 2.3, t) * smoothstep(2.42, 2.3, t);
    const sneeze = wobble(Math.max(0, t - 2.36), 24, 7);
    // The breath is fullest at 2.3 and gone by 2.42, the sneeze starts at 2.36, and the leaf is
    // thrown at 2.4. Shift one of these times and the others have to follow.
    out.flat += -0.05 * breath + 0.14 * sneeze;
    out.turn = 0.07 * breath - 0.1 * sneeze;
    out.leafY = hop(t, 2.4, 1.5, 58) - 3 * breath;
    // One whole turn, finished at 3.8, just before the leaf lands at 3.9, so it lies as it did
    // before.
    out.leafTurn = 2 * Math.PI * smoothstep(2.45, 3.8, t);
  } else if (kind === 'mushroom') {
    out.flat = 0.12 * give + 0.1 * wobble(Math.max(0, t - 0.9), 14, 4) + 0.07 * wobble(Math.max(0, t - 1.6), 14, 4);
    // The second hop begins at 0.9, exactly when the first one ends, and so does the second wobble
    // of the cap.
    out.leafY = hop(t, 0.16, 0.74, 34) + hop(t, 0.9, 0.6, 17);
  } else if (kind === 'boat') {
    // it would like to put to sea, and has only a puddle
    const sails = 13 * smoothstep(1, 7, t);
    out.x = -sails;
    out.y = 1.4 * Math.sin(1.7 * t) * smoothstep(9, 6, t);
    out.turn = 0.05 * Math.sin(1.3 * t) * smoothstep(9, 6, t);
  } else if (kind === 'snail') {
    const steps = clamp((t - 1.2) / 7, 0, 1);
    // The ripple makes it creep in pulses. It is small enough that the snail slows down but never
    // slides back.
    out.x = -34 * (steps + 0.012 * Math.sin(44 * steps));
    out.flat = 0.05 * give + 0.03 * Math.sin(44 * steps) * (steps < 1 ? 1 : 0);
  } else if (kind === 'window') {
    out.flat = 0;
    // it is patted, once
    out.leafX = -7 * smoothstep(2.4, 2.6, t);
    out.leafY = hop(t, 2.4, 0.4, 7);
  } else if (kind === 'drum') {
    out.flat = 0.04 * give;
    // Each hop starts where the one before ends, at 0.72 and at 1.16, and is about half as high.
    out.leafY = hop(t, 0.1, 0.62, 46) + hop(t, 0.72, 0.44, 24) + hop(t, 1.16, 0.3, 10);
    out.leafTurn = 1.4 * Math.exp(-t);
  } else if (kind === 'frog') {
    // it thinks it over, and jumps, hat and all
    const [first, second] = [hop(t, 1.5, 0.6, 62), hop(t, 2.7, 0.5, 34)];
    // It moves sideways only during the two hops, 26 each time, and ends 52 further on.
    out.x = 26 * (smoothstep(1.5, 2.1, t) + smoothstep(2.7, 3.2, t));
    out.y = first + second;
    out.flat = 0.1 * smoothstep(1, 1.45, t) * smoothstep(1.55, 1.45, t) + 0.12 * wobble(Math.max(0, t - 2.1), 16, 6);
  } else if (kind === 'hedgehog') {
    const walk = clamp((t - 1) / 3.4, 0, 1);
    out.x = -58 * walk;
    // Rocks only on the way, between 1 and 4.4 seconds; without the condition it would go on
    // rocking after it has arrived.
    out.turn = walk > 0 && walk < 1 ? 0.035 * Math.sin(15 * t) : 0;
  } else if (kind === 'pillow') {
    // it breathes
    const sunk = 1 - Math.exp(-1.6 * t);
    out.flat = 0.1 * sunk + 0.025 * Math.sin(1.5 * t) * smoothstep(9, 6, t);
    out.leafY = 6 * sunk;
  } else if (kind === 'duck') {
    out.x = 10 * Math.sin(0.9 * t) * smoothstep(9, 5, t);
    out.turn = 0.07 * Math.sin(2.1 * t) * smoothstep(9, 5, t) + 0.1 * wobble(t, 9, 1.6);
  } else if (kind === 'turtle') {
    out.x = -16 * clamp((t - 1.4) / 7, 0, 1);
    out.flat = 0.03 * give;
  } else if (kind === 'sheep') {
    out.turn = 0.05 * wobble(Math.max(0, t - 1.3), 13, 3);
    out.leafY = 5 * smoothstep(0, 0.5, t);
  } else if (kind === 'ball' || kind === 'wagon') {
    // a leaf was all that it needed
    const rolls = smoothstep(0.8, 4.6, t);
    out.x = (kind === 'ball' ? 30 : -44) * rolls;
    // The sine of half a circle is 0 at both ends of the roll, so ball and wagon start and stop
    // upright.
    out.turn = kind === 'ball' ? 0.5 * Math.sin(Math.PI * rolls) : 0.02 * Math.sin(17 * t) * Math.sin(Math.PI * rolls);
  } else if (kind === 'clock') {
    const rings = smoothstep(1.3, 1.4, t) * smoothstep(3.4, 3, t);
    out.turn = 0.06 * rings * Math.sin(52 * t);
    // All three hops fall within the ringing, which is over by 3.4.
    out.leafY = hop(t, 1.4, 0.3, 12) + hop(t, 1.8, 0.3, 14) + hop(t, 2.3, 0.3, 10);
  } else if (kind === 'ladybird') {
    out.x = -30 * clamp((t - 1.2) / 4, 0, 1);
    out.turn = 0.02 * Math.sin(11 * t) * smoothstep(5.4, 5, t);
  } else if (kind === 'gnome') out.turn = 0.07 * wobble(Math.max(0, t - 1), 7, 1.4);
  else if (kind === 'bucket') out.leafY = 2 * Math.sin(2.4 * t) * Math.exp(-0.5 * t);
  else if (kind === 'letters') out.turn = 0.05 * wobble(t, 12, 2);
  else if (kind === 'cup') out.turn = 0.07 * wobble(t, 11, 2.4);
}
