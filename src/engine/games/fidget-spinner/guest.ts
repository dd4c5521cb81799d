import { approach, turnBetween } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';

/** A ladybird that likes to sit in flowers, and gets dizzy on them. */
export type Guest = {
  /** Away, on its way to a petal through the air, on it, slung off, dizzy, or back at its corner on foot. */
  does: 'away' | 'comes' | 'sits' | 'flies off' | 'staggers' | 'walks' | 'waits';
  x: number;
  y: number;
  /** Which way it looks: 0 is up. */
  heading: number;
  speedX: number;
  speedY: number;
  /** Seconds in what it does. */
  seconds: number;
  /** Where it sits on the lowest spinner, against its arms. */
  seat: number;
  /** How far it has gone, for its feet. */
  gone: number;
  /** How high it is in the air, from 0 to 1. */
  up: number;
};

/** In points from the axle: where it sits, where it waits until all is still, and where it comes from. */
const SEAT = 124;
const CORNER = { x: -132, y: 214 };
const FAR = { x: -250, y: -420 };
/** It stays so near, and is always seen. */
const ROOM = { x: 184, top: -212, bottom: 300 };
/** So fast it can just hold on, in points a second. */
const HOLDS = 330;
const FLIES = 1.5;

export const newGuest = (met: boolean): Guest => {
  const at = met ? CORNER : FAR;
  return { does: met ? 'waits' : 'away', ...at, heading: 0.6, speedX: 0, speedY: 0, seconds: 0, seat: 0, gone: 0, up: 0 };
};

function begin(guest: Guest, does: Guest['does']) {
  'worklet';
  guest.does = does;
  guest.seconds = 0;
}

/** Turns to a heading on the shorter way. */
function look(guest: Guest, to: number, dt: number, seconds: number) {
  'worklet';
  const by = turnBetween(guest.heading, to);
  guest.heading += by * (1 - Math.exp(-dt / seconds));
}

/** Flies to the petal that is nearest to it, once all is still. */
export function invite(guest: Guest) {
  'worklet';
  if (guest.does === 'away' || guest.does === 'waits' || guest.does === 'walks') begin(guest, 'comes');
}

/** Somebody touches it. */
export function startle(guest: Guest) {
  'worklet';
  if (guest.does === 'away' || guest.does === 'comes' || guest.does === 'flies off') return;
  const far = Math.max(1, Math.sqrt(guest.x * guest.x + guest.y * guest.y));
  guest.speedX = (-300 * guest.y) / far;
  guest.speedY = (300 * guest.x) / far;
  begin(guest, 'flies off');
}

/** Moves it on, while the lowest spinner turns. Gives what is worth telling. */
export function moveGuest(guest: Guest, turn: number, speed: number, dt: number, still: boolean): 'flies' | 'dizzy' | 'sits' | undefined {
  'worklet';
  const { does, x, y } = guest;
  guest.seconds += dt;
  const [fromX, fromY] = [x, y];
  let told: 'flies' | 'dizzy' | 'sits' | undefined;
  if (does === 'sits') {
    const angle = turn + guest.seat;
    guest.x = SEAT * Math.cos(angle);
    guest.y = SEAT * Math.sin(angle);
    guest.heading = angle - Math.PI / 2;
    if (Math.abs(speed) * SEAT > HOLDS) {
      const slung = clamp(speed * SEAT, -620, 620);
      guest.speedX = -Math.sin(angle) * slung + 120 * Math.cos(angle);
      guest.speedY = Math.cos(angle) * slung + 120 * Math.sin(angle);
      begin(guest, 'flies off');
      return 'flies';
    }
    return;
  }
  if (does === 'comes') {
    if (guest.seconds <= dt) {
      // the arm that is nearest to where it comes from
      const third = (2 * Math.PI) / 3;
      guest.seat = third * Math.round((Math.atan2(y, x) - turn) / third);
      told = 'flies';
    }
    const left = Math.max(0, FLIES - guest.seconds);
    const [toX, toY] = [SEAT * Math.cos(turn + guest.seat), SEAT * Math.sin(turn + guest.seat)];
    if (still || left < dt) {
      guest.x = toX;
      guest.y = toY;
      guest.up = 0;
      begin(guest, 'sits');
      return 'sits';
    }
    // in a bow, and slower at the end
    const by = Math.min(1, (2.2 * dt) / left);
    const bow = 70 * left * Math.sin(5 * guest.seconds);
    guest.x += (toX - x) * by + bow * dt * 1.4;
    guest.y += (toY - y) * by - bow * dt;
    guest.up = Math.min(1, 2.4 * Math.min(guest.seconds, left));
    look(guest, Math.atan2(guest.x - fromX, -(guest.y - fromY)), dt, 0.12);
    return told;
  }
  if (does === 'flies off') {
    const brake = Math.exp(-dt / 0.42);
    guest.speedX *= brake;
    guest.speedY *= brake;
    guest.x = clamp(x + guest.speedX * dt, -ROOM.x, ROOM.x);
    guest.y = clamp(y + guest.speedY * dt, ROOM.top, ROOM.bottom);
    guest.up = clamp(1.2 - 1.2 * guest.seconds, 0, 1);
    guest.heading += (still ? 0 : 9 * (1 - guest.seconds)) * dt;
    if (guest.seconds < 1) return;
    begin(guest, 'staggers');
    return 'dizzy';
  }
  if (does === 'staggers') {
    // first nearly on the spot, then in ever wider bows
    const dizzy = clamp(1 - guest.seconds / 4.2, 0, 1);
    if (!still) guest.heading += (7.5 * dizzy * dizzy + 1.6 * dizzy * Math.sin(3.1 * guest.seconds)) * dt;
    const pace = 26 * (1 - 0.5 * dizzy);
    guest.x = clamp(x + Math.sin(guest.heading) * pace * dt, -ROOM.x, ROOM.x);
    guest.y = clamp(y - Math.cos(guest.heading) * pace * dt, ROOM.top, ROOM.bottom);
    if (dizzy === 0) begin(guest, 'walks');
  } else if (does === 'walks') {
    // round the table, not under the arms
    const angle = Math.atan2(y, x);
    const to = Math.atan2(CORNER.y, CORNER.x);
    const by = turnBetween(angle, to);
    const near = Math.abs(by) < 0.35;
    const far = near ? 251 : 204;
    const aim = near ? to : angle + Math.sign(by) * 0.3;
    const [toX, toY] = [clamp(far * Math.cos(aim), -ROOM.x, ROOM.x), clamp(far * Math.sin(aim), ROOM.top, ROOM.bottom)];
    const way = Math.sqrt((toX - x) ** 2 + (toY - y) ** 2);
    if ((near && way < 3) || still) {
      guest.x = CORNER.x;
      guest.y = CORNER.y;
      begin(guest, 'waits');
      return;
    }
    look(guest, Math.atan2(toX - x, -(toY - y)), dt, 0.16);
    guest.x += Math.sin(guest.heading) * 46 * dt;
    guest.y -= Math.cos(guest.heading) * 46 * dt;
  } else if (does === 'waits') {
    // it watches the axle
    const watch = Math.atan2(-x, y);
    guest.heading = guest.seconds < 2 ? guest.heading : approach(guest.heading, watch, dt, 0.3);
    if (guest.seconds < 2) look(guest, watch, dt, 0.3);
  }
  guest.gone += Math.sqrt((guest.x - fromX) ** 2 + (guest.y - fromY) ** 2);
}

/** Whether it needs frames. */
export function quiet({ does, seconds }: Guest) {
  'worklet';
  return does === 'away' || does === 'sits' || (does === 'waits' && seconds > 3);
}

/** Which of its pictures: it flies, sets one foot or the other, or sits. */
export function poseOf({ does, gone, up }: Guest) {
  'worklet';
  if (up > 0.05) return 3;
  if (does !== 'staggers' && does !== 'walks') return 0;
  return 1 + (Math.floor(gone / 4) % 2);
}
