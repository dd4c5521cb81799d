import { approach, turnBetween } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { type Beach, edgeAt, leavePrint } from './beach';

/** It looks for its breakfast where the water has just been, and does not like wet feet. */
export type Bird = {
  x: number;
  y: number;
  /** To where it looks, in radians from up, clockwise. */
  turn: number;
  ran: number;
  to: number;
  /** Seconds until it wants to be somewhere else. */
  stays: number;
  /** From 0 to 1: its beak is in the sand. */
  pecks: number;
  leaves: boolean;
};

/** It comes after so many seconds, when one has begun to write, and goes before dusk. */
const COMES = 7;
const LEAVES = 0.5;
const RUNS = 290;
const STEP = 10;

function footprint(beach: Beach, { x, y, turn, ran }: Bird) {
  'worklet';
  const side = Math.floor(ran / STEP) % 2 ? 3.4 : -3.4;
  leavePrint(beach, x + side * Math.cos(turn), y + side * Math.sin(turn), 0.8);
}

export function stepBird(beach: Beach, dt: number) {
  'worklet';
  const { width, edge, hour, ran, still, fingers, events, wave } = beach;
  if (!beach.bird) {
    if (still || ran < COMES || hour > LEAVES - 0.1 || wave.phase !== 'rests' || wave.since < 3) return;
    beach.bird = { x: -30, y: edgeAt(edge, 0) + 24, turn: 1.57, ran: 0, to: 0.4 * width, stays: 4, pecks: 0, leaves: false };
    events.push({ what: 'peeps' });
  }
  const { bird } = beach;
  bird.leaves = hour > LEAVES;
  bird.stays -= dt;
  const near = fingers.find(({ x, y }) => Math.hypot(x - bird.x, y - bird.y) < 70);
  if (near) Object.assign(bird, { to: bird.x + (bird.x < near.x ? -130 : 130), stays: 2 });
  if (bird.leaves) bird.to = width + 60;
  else if (bird.stays < 0) Object.assign(bird, { to: width * (0.1 + 0.8 * rand(beach)), stays: 2.5 + 5 * rand(beach) });
  if (!bird.leaves) bird.to = clamp(bird.to, 24, width - 24);
  const [dx, dy] = [bird.to - bird.x, edgeAt(edge, bird.x) + 26 - bird.y];
  // along the water it strolls; before a wave it runs for its life
  const far = Math.hypot(dx, dy);
  const hurry = clamp(Math.abs(dy) * 9 + (bird.leaves || near ? 150 : 70), 0, RUNS);
  const by = Math.min(far, hurry * dt);
  const walks = far > 6;
  if (walks) {
    const before = Math.floor(bird.ran / STEP);
    // the water matters more than where it wanted to go
    const aside = Math.abs(dy) > 14 ? 0.3 : 1;
    const way = Math.atan2(dx * aside, -dy);
    bird.x += Math.sin(way) * by;
    bird.y -= Math.cos(way) * by;
    bird.ran += by;
    const turn = turnBetween(bird.turn, way);
    bird.turn += turn * (1 - Math.exp(-dt / 0.07));
    if (Math.floor(bird.ran / STEP) !== before) footprint(beach, bird);
  }
  bird.pecks = approach(bird.pecks, !walks && bird.stays % 1.3 < 0.35 ? 1 : 0, dt, 0.05);
  if (bird.leaves && bird.x > width + 40) beach.bird = undefined;
}
