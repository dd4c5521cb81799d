/*
 * Does whole strokes and moves at one go, for somebody who asks for them by name instead of
 * drawing. Each request lets the garden arrive, does its one thing, and then ends the way, judges
 * the sand and reports the change, so the single helpers leave those steps out. Rings and moved
 * stones share one counter, so asking for either also moves the other on to the next stone.
 */
import type { Pose } from '../../shared/heights/tracks';

import { ALL_THE_WAY, makeRoom, pull } from './pull';
import { arrive, changed, endWay, judge, rakeAlong, setDown } from './raking';
import { settleStone } from './stones';
import { TOOLS } from './tools';
import type { Garden } from './world';

/** What a hand would do, for those who do not stroke. */
export type Help = 'line' | 'ring' | 'stone';

/** Down the lane that has waited longest. */
function rakeLine(garden: Garden) {
  'worklet';
  const { raked, width, height, tool, rake } = garden;
  const across = TOOLS[tool].width;
  const lanes = Math.ceil(width / across);
  let lane = 0;
  let least = Infinity;
  // Looks at one column of cells in the middle of each lane. With a width of 360 and a tool of 50
  // there are 8 lanes, and lane 3 is judged at 157.5. On a tie the leftmost lane wins.
  for (let n = 0; n < lanes; n++) {
    const col = Math.min(raked.cols - 1, Math.floor((((n + 0.5) / lanes) * width) / raked.cell));
    let fresh = 0;
    for (let row = 0; row < raked.rows; row++) fresh += raked.cells[row * raked.cols + col];
    if (fresh >= least) continue;
    least = fresh;
    lane = n;
  }
  const x = ((lane + 0.5) / lanes) * width;
  setDown(garden, x, 0);
  rakeAlong(garden, pull(garden, rake, x, height + 20, TOOLS[tool], ALL_THE_WAY));
}

/** Around the stones, one after the other. */
function rakeRing(garden: Garden) {
  'worklet';
  const { tool, stones, rake } = garden;
  const stone = stones[garden.helped++ % stones.length];
  const radius = stone.radius + TOOLS[tool].girth / 2 + 1;
  const poses: Pose[] = [];
  const parts = Math.ceil((2 * Math.PI * radius) / 4);
  for (let n = 0; n <= parts; n++) {
    const turn = (n / parts) * 2 * Math.PI;
    const pose = { x: stone.x + radius * Math.cos(turn), y: stone.y + radius * Math.sin(turn), angle: turn + Math.PI / 2, along: 4 * n };
    // Poses that find no room are left out, so a ring may have gaps.
    if (makeRoom(garden, pose, TOOLS[tool])) poses.push(pose);
  }
  // Must come before the tool is set down, which reads the first pose.
  if (!poses.length) return;
  setDown(garden, poses[0].x, poses[0].y);
  rakeAlong(garden, poses);
  Object.assign(rake, poses[poses.length - 1]);
}

function moveStone(garden: Garden) {
  'worklet';
  const { stones, width, height } = garden;
  // The counter has gone up before the place is worked out: from 0, stone 0 goes to about 0.58 of
  // the width and 0.64 of the height.
  const n = garden.helped++ % stones.length;
  // Steps of the golden section never come back to the same place.
  stones[n].x = width * (0.15 + 0.7 * ((0.618 * garden.helped) % 1));
  stones[n].y = height * (0.12 + 0.76 * ((0.382 * garden.helped + 0.3) % 1));
  settleStone(stones, n, width, height);
  garden.events.push({ what: 'laid', size: stones[n].radius });
}

export function help(garden: Garden, how: Help) {
  'worklet';
  arrive(garden);
  if (how === 'line') rakeLine(garden);
  if (how === 'ring') rakeRing(garden);
  if (how === 'stone') moveStone(garden);
  endWay(garden);
  judge(garden);
  changed(garden);
}
