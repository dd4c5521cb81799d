import { wipeAt } from '@/kit/canvas/wipe';
import { clamp, rand } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';
import { startle } from './bird';
import { lampOn } from './lights';
import { makeRoom, pull } from './pull';
import { settleStone, stoneAt } from './stones';
import { TOOL_NAMES, TOOLS, type Tool } from './tools';
import { type Garden, type Hand, print, thingsOf } from './world';

/** The tines stand so far above the finger, so that one sees them. Near the lower rim they come to meet it: all sand is in reach. */
const ABOVE = 54;
const MEETS = 110;
/** Poses in a piece of way that is kept. */
const PIECE = 24;
/** After so many points a tool has sand before it. */
const PUSHES = 14;
/** If stones keep the rake so far from the hand, it is lifted over them, as soon as there is room for it near the hand. */
const LEFT_BEHIND = 40;
const NEAR = 6;
/** A finger has moved a stone, and not only touched it. */
const MEANT = 4;
const PETALS = 40;
const FALLING = 5;
/** How near a finger must be to a tool on the table. */
const GRASP = 46;
/** And to the middle of the candle. */
const CANDLE = 24;

function aboveHand(y: number, height: number) {
  'worklet';
  return y - ABOVE * clamp((height - y) / MEETS, 0, 1);
}

/** Hands over what has been raked since the last time. */
export function keepWay(garden: Garden) {
  'worklet';
  const { way, on } = garden;
  if (!way || way.poses.length < 2) return;
  garden.events.push({ what: 'mark', mark: way, on });
  garden.way = { by: way.by, poses: [way.poses[way.poses.length - 1]] };
  garden.on = true;
}

export function endWay(garden: Garden) {
  'worklet';
  const last = garden.way?.poses.at(-1);
  keepWay(garden);
  if (last && last.along > PUSHES) print(garden, { by: 'heap', poses: [{ ...last, along: TOOLS[garden.tool].width }] });
  garden.way = undefined;
  garden.on = false;
}

export function changed(garden: Garden) {
  'worklet';
  garden.events.push({ what: 'changed', things: thingsOf(garden) });
}

/** Petals lie loose: the head takes along what lies before it. */
function sweep(garden: Garden, from: Pose, to: Pose, across: number) {
  'worklet';
  const [wayX, wayY] = [to.x - from.x, to.y - from.y];
  const moved = Math.hypot(wayX, wayY) || 1;
  const [dirX, dirY] = [wayX / moved, wayY / moved];
  let gone = false;
  for (const petal of garden.petals) {
    const [dx, dy] = [petal.x - to.x, petal.y - to.y];
    const ahead = dx * dirX + dy * dirY;
    if (petal.fall > 0 || Math.abs(dy * dirX - dx * dirY) > across / 2 + 3 || ahead < -7 || ahead > 9) continue;
    petal.x += dirX * (9 - ahead);
    petal.y += dirY * (9 - ahead);
    petal.turn += 0.05 * moved * (petal.kind - 1);
    if (petal.x < 1 || petal.y < 1 || petal.x > garden.width - 1 || petal.y > garden.height - 1) gone = true;
  }
  if (!gone) return;
  garden.petals = garden.petals.filter(({ x, y }) => x >= 1 && y >= 1 && x <= garden.width - 1 && y <= garden.height - 1);
  garden.events.push({ what: 'swept' });
}

/** Half of the sand has fresh lines: a few blossoms come down on it. */
export function judge(garden: Garden) {
  'worklet';
  const { raked, width, height } = garden;
  if (garden.done < raked.total / 2) return;
  garden.done = 0;
  raked.cells = raked.cells.map(() => 0);
  garden.events.push({ what: 'half' });
  garden.petals.splice(0, Math.max(0, garden.petals.length + FALLING - PETALS));
  for (let n = 0; n < FALLING; n++) {
    garden.petals.push({
      x: width * (0.12 + 0.76 * rand(garden)),
      y: height * (0.15 + 0.7 * rand(garden)),
      turn: 6 * rand(garden),
      kind: Math.floor(3 * rand(garden)),
      fall: garden.still ? 0 : 1 + 0.25 * n,
    });
  }
}

/** Takes back the fresh lines under a board. */
function smooth(garden: Garden, { x, y }: Pose, reach: number) {
  'worklet';
  const { cols, cell, cells } = garden.raked;
  for (let at = 0; at < cells.length; at++) {
    if (!cells[at] || Math.hypot(((at % cols) + 0.5) * cell - x, (Math.floor(at / cols) + 0.5) * cell - y) > reach) continue;
    cells[at] = 0;
    garden.done--;
  }
}

/** Writes a way into the sand. */
export function rakeAlong(garden: Garden, poses: Pose[]) {
  'worklet';
  if (poses.length === 0) return;
  const { tool, raked } = garden;
  const { width } = TOOLS[tool];
  garden.way ??= { by: tool, poses: [] };
  const before = garden.way.poses[garden.way.poses.length - 1];
  garden.fresh.push({ by: tool, poses: before ? [before, ...poses] : poses });
  let last = before ?? poses[0];
  for (const pose of poses) {
    garden.way.poses.push(pose);
    garden.travel += Math.hypot(pose.x - last.x, pose.y - last.y);
    if (tool === 'board') smooth(garden, pose, width / 2);
    else garden.done += wipeAt(raked, pose.x, pose.y, 0.6 * width);
    sweep(garden, last, pose, width);
    last = pose;
    if (garden.way.poses.length >= PIECE) keepWay(garden);
  }
}

/** Lifts the tool and sets it down somewhere else. */
export function setDown(garden: Garden, x: number, y: number) {
  'worklet';
  const { rake, off, tool } = garden;
  endWay(garden);
  const [fromX, fromY] = [rake.x + off.x, rake.y + off.y];
  rake.x = x;
  rake.y = y;
  rake.along = 0;
  makeRoom(garden, rake, TOOLS[tool]);
  garden.off = garden.still ? { x: 0, y: 0 } : { x: fromX - rake.x, y: fromY - rake.y };
}

function drag(garden: Garden, hand: Hand & { does: 'rake' }) {
  'worklet';
  const { rake, tool, width, height } = garden;
  const head = TOOLS[tool];
  const [toX, toY] = [hand.x, aboveHand(hand.y, height)];
  const poses = pull(garden, rake, toX, toY, head);
  rakeAlong(garden, poses);
  if (poses.length > 0 || Math.hypot(toX - rake.x, toY - rake.y) < LEFT_BEHIND) return;
  const there = { ...rake, x: clamp(toX, 0, width), y: clamp(toY, 0, height) };
  const [x, y] = [there.x, there.y];
  const far = Math.hypot(x - rake.x, y - rake.y);
  if (makeRoom(garden, there, head) && far > LEFT_BEHIND && Math.hypot(there.x - x, there.y - y) < NEAR + head.width / 2)
    setDown(garden, there.x, there.y);
}

/** Changes the tool in hand for one that lies on the table. */
export function takeTool(garden: Garden, tool: Tool) {
  'worklet';
  if (tool === garden.tool) return;
  endWay(garden);
  garden.tool = tool;
  makeRoom(garden, garden.rake, TOOLS[tool]);
  const place = garden.rack[TOOL_NAMES.indexOf(tool)];
  garden.off = garden.still ? { x: 0, y: 0 } : { x: place.x - garden.left - garden.rake.x, y: place.y - garden.top - garden.rake.y };
  garden.events.push({ what: 'take', tool });
  changed(garden);
}

/** Lights the candle, or puts it out. */
export function tapCandle(garden: Garden) {
  'worklet';
  garden.burns = !garden.burns;
  garden.events.push({ what: garden.burns ? 'lit' : 'out' });
}

export function touch(garden: Garden, id: number, px: number, py: number) {
  'worklet';
  const { left, top, width, height, stones, hands, rack } = garden;
  const [x, y] = [px - left, py - top];
  startle(garden);
  if (y > height + 12) {
    const near = rack.findIndex((place) => Math.abs(place.x - px) < GRASP);
    if (near >= 0) takeTool(garden, TOOL_NAMES[near]);
    return;
  }
  const candle = lampOn(garden);
  if (Math.hypot(x - candle.x, y - candle.y) < CANDLE) return tapCandle(garden);
  const stone = stoneAt(stones, x, y);
  if (stone >= 0 && !hands.some((hand) => hand.does === 'carry' && hand.stone === stone)) {
    hands.push({ id, x, y, does: 'carry', stone, fromX: x, fromY: y, moved: false });
  } else if (hands.some(({ does }) => does === 'rake') || x < -20 || x > width + 20 || y < -20) hands.push({ id, x, y, does: 'rest' });
  else {
    hands.push({ id, x, y, does: 'rake' });
    setDown(garden, x, aboveHand(y, height));
    garden.events.push({ what: 'set', tool: garden.tool });
  }
}

function dent(garden: Garden, x: number, y: number, radius: number) {
  'worklet';
  print(garden, { by: 'dent', poses: [{ x, y, angle: 0, along: radius }] });
}

function carry(garden: Garden, hand: Hand & { does: 'carry' }, x: number, y: number) {
  'worklet';
  const stone = garden.stones[hand.stone];
  if (!hand.moved) {
    if (Math.hypot(x - hand.fromX, y - hand.fromY) < MEANT) return;
    hand.moved = true;
    stone.lift = Math.max(stone.lift, 0.01);
    dent(garden, stone.x, stone.y, stone.radius);
    garden.events.push({ what: 'lifted', size: stone.radius });
  }
  stone.x = clamp(stone.x + x - hand.x, stone.radius, garden.width - stone.radius);
  stone.y = clamp(stone.y + y - hand.y, stone.radius, garden.height - stone.radius);
}

export function move(garden: Garden, id: number, px: number, py: number) {
  'worklet';
  const hand = garden.hands.find((one) => one.id === id);
  if (!hand) return;
  const [x, y] = [px - garden.left, py - garden.top];
  if (hand.does === 'carry') carry(garden, hand, x, y);
  hand.x = x;
  hand.y = y;
  if (hand.does === 'rake') drag(garden, hand);
}

export function leave(garden: Garden, id: number) {
  'worklet';
  const hand = garden.hands.find((one) => one.id === id);
  if (!hand) return;
  garden.hands = garden.hands.filter((one) => one !== hand);
  if (hand.does === 'carry' && hand.moved) {
    const stone = garden.stones[hand.stone];
    settleStone(garden.stones, hand.stone, garden.width, garden.height);
    dent(garden, stone.x, stone.y, stone.radius);
    garden.events.push({ what: 'laid', size: stone.radius });
  }
  if (hand.does === 'rake') {
    endWay(garden);
    garden.events.push({ what: 'hiss', pace: 0, tool: garden.tool });
    judge(garden);
  }
  changed(garden);
}
