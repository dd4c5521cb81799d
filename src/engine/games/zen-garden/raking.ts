import { wipeAt } from '@/kit/canvas/wipe';
import { towards } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';
import { noteLane, toNeighbour } from './lanes';
import { ALL_THE_WAY, makeRoom, pull } from './pull';
import { TOOLS, type Tool } from './tools';
import { type Garden, type Hand, placeOfTool, print, RAISED, thingsOf } from './world';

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
/** So many points say which way a hand wants to go. A line that begins this near to the rim begins at the rim. */
const SURE = 13;
const FROM_RIM = 64;
/** It steers to its neighbour by such a share of its way: lines have no kinks. */
const STEERS = 0.14;
/** Let go, the rake runs on to the rim if that is no further than this, or than it comes in so many seconds; and at least so fast. */
const TO_RIM = 34;
const RUNS = 0.3;
const FURTHEST = 170;
const RUN_PACE = 420;

export function aboveHand(y: number, height: number) {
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
  const { tool, width, height } = garden;
  const last = garden.way?.poses.at(-1);
  keepWay(garden);
  const half = TOOLS[tool].width / 2;
  const inside = last && Math.min(last.x, last.y, width - last.x, height - last.y) > 8;
  if (inside && last.along > PUSHES) print(garden, { by: 'heap', poses: [{ ...last, along: 2 * half }] });
  garden.way = undefined;
  garden.on = false;
}

export function changed(garden: Garden) {
  'worklet';
  garden.events.push({ what: 'changed', kept: { things: thingsOf(garden) } });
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

/** Half of the sand has fresh lines: the light goes over it. */
export function judge(garden: Garden) {
  'worklet';
  const { raked } = garden;
  if (garden.done < raked.total / 2) return;
  garden.done = 0;
  raked.cells = raked.cells.map(() => 0);
  garden.shine = 0;
  garden.events.push({ what: 'half' });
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
  const { tool, raked, lanes } = garden;
  const { width } = TOOLS[tool];
  garden.way ??= { by: tool, poses: [] };
  const before = garden.way.poses[garden.way.poses.length - 1];
  garden.fresh.push({ by: tool, poses: before ? [before, ...poses] : poses });
  let last = before ?? poses[0];
  for (const pose of poses) {
    garden.way.poses.push(pose);
    const far = Math.hypot(pose.x - last.x, pose.y - last.y);
    garden.travel += far;
    garden.went += far;
    noteLane(lanes, pose, tool === 'board' ? undefined : width / 2);
    if (tool === 'board') smooth(garden, pose, width / 2);
    else garden.done += wipeAt(raked, pose.x, pose.y, 0.6 * width);
    sweep(garden, last, pose, width);
    last = pose;
    if (garden.way.poses.length >= PIECE) keepWay(garden);
  }
}

/** The rake is somewhere else at once, and is seen to come from where it was. */
function comesFrom(garden: Garden, x: number, y: number) {
  'worklet';
  const { rake, still } = garden;
  garden.off = still ? { x: 0, y: 0 } : { x: x - rake.x, y: y - rake.y };
  garden.home = 0;
}

/** Lifts the tool and sets it down somewhere else. */
export function setDown(garden: Garden, x: number, y: number) {
  'worklet';
  const { rake, tool } = garden;
  endWay(garden);
  const from = placeOfTool(garden);
  rake.x = x;
  rake.y = y;
  rake.along = 0;
  makeRoom(garden, rake, TOOLS[tool]);
  comesFrom(garden, from.x, from.y);
}

/** How far it is to the rim, that way. */
function toRim({ width, height }: Garden, x: number, y: number, wayX: number, wayY: number) {
  'worklet';
  const across = wayX > 0 ? (width - x) / wayX : wayX < 0 ? -x / wayX : Infinity;
  const down = wayY > 0 ? (height - y) / wayY : wayY < 0 ? -y / wayY : Infinity;
  return Math.max(0, Math.min(across, down));
}

/** A line begins beside its neighbour, and at the rim if that is near. */
function begin(garden: Garden, toX: number, toY: number) {
  'worklet';
  const { rake, tool, lanes, stones } = garden;
  const { width, girth } = TOOLS[tool];
  const far = Math.hypot(toX - rake.x, toY - rake.y);
  const [wayX, wayY] = [(toX - rake.x) / far, (toY - rake.y) / far];
  rake.angle = Math.atan2(wayY, wayX);
  const aside = toNeighbour(lanes, rake.x, rake.y, rake.angle, width / 2);
  rake.x -= wayY * aside;
  rake.y += wayX * aside;
  const back = toRim(garden, rake.x, rake.y, -wayX, -wayY);
  const [rimX, rimY] = [rake.x - wayX * back, rake.y - wayY * back];
  const free = stones.every(({ x, y, radius }) =>
    [0, 0.5, 1].every((part) => Math.hypot(x - lerp(rake.x, rimX, part), y - lerp(rake.y, rimY, part)) > radius + girth / 2),
  );
  garden.aside = 0;
  if (back < FROM_RIM && free) Object.assign(rake, { x: rimX, y: rimY });
  makeRoom(garden, rake, TOOLS[tool]);
}

/** Draws the rake on to a place, beside the line that is there already. Gives how many steps that took. */
function follow(garden: Garden, toX: number, toY: number, most: number) {
  'worklet';
  const { rake, tool, lanes } = garden;
  const head = TOOLS[tool];
  if (rake.along === 0) {
    if (Math.hypot(toX - rake.x, toY - rake.y) < SURE) return 0;
    begin(garden, toX, toY);
  }
  const wish = tool === 'board' ? 0 : toNeighbour(lanes, toX, toY, rake.angle, head.width / 2);
  garden.aside = towards(garden.aside, wish, STEERS * Math.hypot(toX - rake.x, toY - rake.y));
  const { aside } = garden;
  const poses = pull(garden, rake, toX - Math.sin(rake.angle) * aside, toY + Math.cos(rake.angle) * aside, head, most);
  rakeAlong(garden, poses);
  return poses.length;
}

/** Draws the rake on to the hand. What is too far for one frame is left to the next. */
export function drag(garden: Garden, hand: Hand & { does: 'rake' }, most: number) {
  'worklet';
  const { rake, tool, width, height } = garden;
  const [toX, toY] = [hand.x, aboveHand(hand.y, height)];
  const steps = follow(garden, toX, toY, most);
  hand.behind = steps >= most;
  if (steps > 0 || Math.hypot(toX - rake.x, toY - rake.y) < LEFT_BEHIND) return;
  const head = TOOLS[tool];
  const there = { ...rake, x: clamp(toX, 0, width), y: clamp(toY, 0, height) };
  const [x, y] = [there.x, there.y];
  const far = Math.hypot(x - rake.x, y - rake.y);
  if (makeRoom(garden, there, head) && far > LEFT_BEHIND && Math.hypot(there.x - x, there.y - y) < NEAR + head.width / 2)
    setDown(garden, there.x, there.y);
}

/** The line is done. */
function lift(garden: Garden) {
  'worklet';
  garden.to = undefined;
  endWay(garden);
  garden.events.push({ what: 'hiss', pace: 0, tool: garden.tool });
  judge(garden);
  changed(garden);
}

/** Brings the rake to the rim at once: a hand wants it. */
export function arrive(garden: Garden) {
  'worklet';
  const { to } = garden;
  if (!to) return;
  follow(garden, to.x, to.y, ALL_THE_WAY);
  lift(garden);
}

/** The hand lets go. On its way to the rim, the rake does not stop short of it. */
export function letGo(garden: Garden, hand: Hand & { does: 'rake' }) {
  'worklet';
  const { rake, pace, still, height } = garden;
  if (hand.behind) drag(garden, hand, ALL_THE_WAY);
  const [cos, sin] = [Math.cos(rake.angle), Math.sin(rake.angle)];
  const ahead = (hand.x - rake.x) * cos + (aboveHand(hand.y, height) - rake.y) * sin < 0 ? -1 : 1;
  const far = toRim(garden, rake.x, rake.y, ahead * cos, ahead * sin);
  if (rake.along < PUSHES || far > clamp(RUNS * pace, TO_RIM, FURTHEST)) return lift(garden);
  garden.to = { x: rake.x + ahead * cos * (far + 20), y: rake.y + ahead * sin * (far + 20) };
  if (still) arrive(garden);
}

export function runOn(garden: Garden, dt: number) {
  'worklet';
  const { to, pace } = garden;
  if (to && follow(garden, to.x, to.y, Math.ceil((Math.max(RUN_PACE, pace) * dt) / 4)) === 0) lift(garden);
}

/** Chooses another one of the tools on the table. */
export function takeTool(garden: Garden, tool: Tool) {
  'worklet';
  if (tool === garden.tool) return;
  arrive(garden);
  endWay(garden);
  garden.tool = tool;
  makeRoom(garden, garden.rake, TOOLS[tool]);
  garden.offered = false;
  garden.home = 1;
  garden.off = { x: 0, y: garden.still ? 0 : RAISED };
  garden.events.push({ what: 'take', tool });
  changed(garden);
}
