import { YAW } from './shipped';

/** How the car stands on its disc. The finger that drags the floor turns it; let go, it comes to rest on one of its four sides. */
export type Turn = { yaw: number; pace: number; held: boolean; side: number };

/** Radians for each point that the finger goes. */
const GRIP = 0.0105;

export const yawOf = (side: number) => {
  'worklet';
  const quarter = ((side % 4) + 4) % 4;
  const whole = side - quarter;
  return (whole / 4) * 2 * Math.PI + [YAW, Math.PI - YAW, Math.PI + YAW, 2 * Math.PI - YAW][quarter];
};

export const newTurn = (side = 0): Turn => ({ yaw: yawOf(side), pace: 0, held: false, side });

export function dragFloor(turn: Turn, right: number, dt: number) {
  'worklet';
  turn.held = true;
  turn.yaw += GRIP * right;
  turn.pace = (GRIP * right) / Math.max(dt, 1e-3);
}

/** It runs on a little, then settles on the side that lies nearest on its way. */
export function letGo(turn: Turn) {
  'worklet';
  turn.held = false;
  const goal = turn.yaw + 0.08 * turn.pace;
  let nearest = turn.side;
  for (let side = turn.side - 8; side <= turn.side + 8; side++)
    if (Math.abs(yawOf(side) - goal) < Math.abs(yawOf(nearest) - goal)) nearest = side;
  turn.side = nearest;
}

export function stepTurn(turn: Turn, dt: number) {
  'worklet';
  if (turn.held) return;
  const off = yawOf(turn.side) - turn.yaw;
  turn.pace += (46 * off - 11.5 * turn.pace) * dt;
  turn.yaw += turn.pace * dt;
  if (Math.abs(off) < 0.004 && Math.abs(turn.pace) < 0.02) {
    turn.yaw += off;
    turn.pace = 0;
  }
}

/** 0 as long as it stands on a side, 1 as soon as it does not. */
export const turning = ({ yaw, side, held }: Turn) => {
  'worklet';
  return held ? 1 : Math.min(1, Math.abs(yawOf(side) - yaw) / 0.12);
};
