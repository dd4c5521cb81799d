import type { Finger, Ice } from '../ice';

/** What a hand does to a block that does not just want to be warmed. All places are in the dish's own points. */
export type Way = {
  down?: (ice: Ice, finger: Finger) => void;
  move?: (ice: Ice, finger: Finger, dx: number, dy: number) => void;
  up?: (ice: Ice, finger: Finger) => void;
  step: (ice: Ice, dt: number) => void;
  /** Something moves that shows what to do, when nobody has done it yet. */
  show?: (ice: Ice) => void;
  /** The same without seeing it, in a few presses. */
  help: (ice: Ice) => void;
};

/** The finger that holds something of it. */
export function holding({ fingers, hold }: Ice) {
  'worklet';
  return hold.id < 0 ? undefined : fingers.find(({ id }) => id === hold.id);
}

export function takeHold({ hold }: Ice, { id, x, y }: Finger, fromX = 0, fromY = 0) {
  'worklet';
  if (hold.id >= 0) return;
  hold.id = id;
  hold.x = x - fromX;
  hold.y = y - fromY;
}

export function letGo({ hold }: Ice, { id }: Finger) {
  'worklet';
  if (hold.id === id) hold.id = -1;
}

export const onBlock = ({ pose }: Ice, { x, y }: Finger) => {
  'worklet';
  return Math.abs(x - pose.x) < 150 && y - pose.y > -255 && y - pose.y < 65;
};
