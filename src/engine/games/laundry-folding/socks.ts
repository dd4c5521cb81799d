import { hash01, lerp } from '@/kit/numbers/random';
import type { Piece } from './pieces';

export type Sock = {
  look: number;
  x: number;
  y: number;
  turn: number;
  /** From 0 to 1: how far the pair is rolled up. */
  rolled: number;
  paired: boolean;
};

/** Where six socks fall, in shares of half the cloth's room: no twins beside each other. */
const FALLEN = [
  [-0.66, -0.62, -14],
  [0.04, -0.7, 9],
  [0.7, -0.56, 22],
  [-0.6, 0.5, 12],
  [0.1, 0.44, -20],
  [0.7, 0.56, -4],
] as const;
const ORDER = [0, 1, 2, 2, 0, 1];
const ROOM = { x: 128, y: 140 };
const REACH = 62;
const TWIN = 70;

export function newSocks({ looks, lone }: Piece & { what: 'socks' }, paired: readonly number[] = []): Sock[] {
  'worklet';
  const socks = FALLEN.map(([x, y, turn], n) => {
    const look = looks[ORDER[n]];
    const done = paired.includes(look);
    return { look, x: x * ROOM.x, y: y * ROOM.y, turn: turn + 8 * (hash01(look + n) - 0.5), rolled: done ? 1 : 0, paired: done };
  });
  return lone === undefined ? socks : socks.filter(({ look }, n) => look !== lone || n < 3);
}

/** The sock under a finger; it then lies over the others. */
export function takeSock(socks: Sock[], x: number, y: number) {
  'worklet';
  let found = -1;
  let least = REACH;
  socks.forEach((sock, i) => {
    const far = Math.hypot(sock.x - x, sock.y - y);
    if (sock.paired || far > least) return;
    [found, least] = [i, far];
  });
  if (found < 0) return undefined;
  const [sock] = socks.splice(found, 1);
  socks.push(sock);
  return sock;
}

export const twinOf = (socks: readonly Sock[], sock: Sock) => {
  'worklet';
  return socks.find((other) => other !== sock && other.look === sock.look);
};

export function pairUp(sock: Sock, twin: Sock) {
  'worklet';
  sock.paired = true;
  twin.paired = true;
  return true;
}

/** Lays a sock down. True if it found its twin: both are then rolled into one. */
export function laySock(socks: Sock[], sock: Sock) {
  'worklet';
  const twin = twinOf(socks, sock);
  return twin !== undefined && Math.hypot(twin.x - sock.x, twin.y - sock.y) <= TWIN && pairUp(sock, twin);
}

/** Whether a pair is not yet one. */
export const areRolling = (socks: readonly Sock[]) => {
  'worklet';
  return socks.some((sock) => sock.paired && sock.rolled < 1);
};

/** Rolls up what is paired. True while something moves. */
export function rollSocks(socks: Sock[], dt: number, still: boolean) {
  'worklet';
  let moves = false;
  for (const sock of socks) {
    const twin = sock.paired && sock.rolled < 1 && twinOf(socks, sock);
    if (!twin) continue;
    moves = true;
    const near = still ? 1 : 1 - Math.exp(-dt * 16);
    // They meet half way, side by side.
    const [x, y, turn] = [(sock.x + twin.x) / 2, (sock.y + twin.y) / 2, (sock.turn + twin.turn) / 2];
    for (const one of [sock, twin]) {
      one.x = lerp(one.x, x, near);
      one.y = lerp(one.y, y, near);
      one.turn = lerp(one.turn, turn, near);
      one.rolled = still ? 1 : Math.min(1, one.rolled + dt * 1.1);
    }
  }
  return moves;
}

/** Whoever has no twin here does not count. */
export const allPaired = (socks: readonly Sock[]) => {
  'worklet';
  return socks.length > 0 && socks.every((sock) => sock.rolled >= 1 || !twinOf(socks, sock));
};
