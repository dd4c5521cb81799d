import { turnBetween } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { BOARD, MARBLE } from './looks';
import type { Board, Marble } from './world';

/** From one marble to the next, when they touch. */
const APART = (2 * MARBLE.radius) / BOARD.groove + 0.003;
/** The board leans a little towards us, so that marbles gather there. */
const LEANS = 0.09;
const GRAVITY = 34;
/** Rolling costs a little at any speed, and more at a high one. */
const DRAG = 0.5;
const HOLD = 0.14;
/** What is kept of the speed when two meet. */
const BOUNCE = 0.78;
/** Whoever has not got on for so many seconds lies, until somebody knocks against it or the board is tipped. */
const LIES = 0.35;

/** It takes the long way round, where the groove is free. */
export function enterGroove({ marbles }: Board, marble: Marble, angle: number, quick: number) {
  'worklet';
  let [left, right] = [2 * Math.PI, 2 * Math.PI];
  for (const other of marbles) {
    if (other === marble || other.where !== 'groove') continue;
    const turn = turnBetween(angle, other.angle);
    right = Math.min(right, turn > 0 ? turn : turn + 2 * Math.PI);
    left = Math.min(left, turn < 0 ? -turn : 2 * Math.PI - turn);
  }
  marble.where = 'groove';
  marble.hollow = -1;
  marble.angle = angle;
  marble.lies = 0;
  marble.thrown = false;
  marble.speed = right >= left ? quick : -quick;
}

/** All that lies in the groove rolls to where the board is low, and passes on what it is pushed with. */
export function stepGroove(board: Board, dt: number) {
  'worklet';
  const { marbles, tiltX, tiltY, events, hand } = board;
  const ring: Marble[] = [];
  for (const marble of marbles) if (marble.where === 'groove') ring.push(marble);
  for (const marble of ring) {
    const isHeld = hand !== undefined && marbles[hand.marble] === marble;
    if (isHeld) continue;
    if (Math.abs(marble.angle - marble.lay) > 0.012 || Math.abs(tiltX.speed) + Math.abs(tiltY.speed) > 0.05) {
      marble.lay = marble.angle;
      marble.lies = 0;
    }
    marble.lies += dt;
    if (marble.lies > LIES) {
      marble.thrown = false;
      marble.speed = 0;
      continue;
    }
    const pull = GRAVITY * ((tiltY.at + LEANS) * Math.cos(marble.angle) - tiltX.at * Math.sin(marble.angle));
    const speed = marble.speed + pull * 0.24 * dt;
    const hold = HOLD * dt;
    marble.speed = Math.abs(speed) <= hold ? 0 : (speed - Math.sign(speed) * hold) * Math.exp(-DRAG * dt);
    marble.angle += marble.speed * dt;
    if (Math.abs(marble.angle) > Math.PI) marble.angle -= 2 * Math.PI * Math.sign(marble.angle);
  }
  if (ring.length < 2) return;
  ring.sort((a, b) => a.angle - b.angle);
  for (let round = 0; round < 4; round++) {
    for (let n = 0; n < ring.length; n++) {
      const [a, b] = [ring[n], ring[(n + 1) % ring.length]];
      // the last one's neighbour is the first one
      const gap = b.angle - a.angle + (n === ring.length - 1 ? 2 * Math.PI : 0);
      if (gap >= APART) continue;
      const over = 0.5 * (APART - gap);
      a.angle -= over;
      b.angle += over;
      const closing = a.speed - b.speed;
      if (closing <= 0) continue;
      if (closing > 0.12) {
        a.lies = 0;
        b.lies = 0;
      }
      const share = closing > 0.25 ? BOUNCE : 0;
      const middle = (a.speed + b.speed) / 2;
      a.speed = middle - (closing * share) / 2;
      b.speed = middle + (closing * share) / 2;
      if (closing > 0.35) events.push({ what: 'clacks', hard: clamp(closing / 7, 0.05, 1) });
    }
  }
}
