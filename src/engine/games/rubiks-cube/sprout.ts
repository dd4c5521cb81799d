import { type Swing, swing } from '@/kit/numbers/motion';
import { ROW } from './ending';
import type { CubePlace } from './places';
import type { CubeWorld } from './sim';

/** One of the balls has grown corners overnight: a small cube, one turn from whole. Turned home, it is round again. */
export type Sprout = {
  slot: number;
  /** How far its upper layer stands from home. */
  turn: Swing;
  awake: boolean;
  /** From 0, a cube, to 1, a ball. */
  round: number;
};

/** How large it is beside the large one. */
export const SPROUT = 0.18;

export const newSprout = (slot: number): Sprout => ({ slot, turn: { at: Math.PI / 2, speed: 0 }, awake: false, round: 0 });

export const sproutAt = ({ row }: CubePlace, slot: number) => {
  'worklet';
  return row.x + (slot - (ROW - 1) / 2) * row.apart;
};

export function canWake(sprout: Sprout, place: CubePlace, x: number, y: number) {
  'worklet';
  return !sprout.awake && Math.hypot(x - sproutAt(place, sprout.slot), y - place.row.y) < Math.max(26, 0.3 * place.size);
}

export function wakeSprout(sprout: Sprout | undefined) {
  'worklet';
  if (sprout) sprout.awake = true;
}

export function stepSprout(sprout: Sprout, dt: number, events: CubeWorld['events']) {
  'worklet';
  if (!sprout.awake) return;
  const { turn } = sprout;
  if (turn.at !== 0) {
    const before = turn.at;
    swing(turn, 0, dt, 17, 0.6);
    if (before > 0.03 && turn.at <= 0.03) events.push({ what: 'clicks', hard: 0.3 });
    return;
  }
  sprout.round = Math.min(1, sprout.round + dt / 0.9);
  if (sprout.round === 1) events.push({ what: 'sprout' });
}
