import { clamp, lerp } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';
import type { Stone } from './stones';

/** The rake hangs on the hand like a trolley: this short pole keeps the tremble of a finger out of its lines. */
const TOW = 8;
const STEP = 4;
/** Within so many points its tines have turned across a new way. */
const TURNS = 8;
/** So far from a stone the way begins to bend around it. */
const BENDS = 26;
/** A rake that comes this near to a ring around a stone is drawn into it. */
const DRAWN = 8;
const RINGS = 3;
/** Half of what the head measures along its way. */
const DEEP = 4;

type Head = { width: number; girth: number };
type Sand = { width: number; height: number; stones: readonly Stone[] };

const ringOf = (stone: Stone, { girth }: Head) => {
  'worklet';
  return stone.radius + girth / 2 + 1;
};

/** Keeps the whole head within the frame and off the stones. Says whether there was a place for it nearby. */
export function makeRoom({ width, height, stones }: Sand, pose: { x: number; y: number; angle: number }, head: Head) {
  'worklet';
  const [cos, sin] = [Math.abs(Math.cos(pose.angle)), Math.abs(Math.sin(pose.angle))];
  const [wide, high] = [(sin * head.width) / 2 + cos * DEEP, (cos * head.width) / 2 + sin * DEEP];
  for (let tries = 0; tries < 6; tries++) {
    pose.x = clamp(pose.x, wide, width - wide);
    pose.y = clamp(pose.y, high, height - high);
    let free = true;
    for (const stone of stones) {
      if (stone.lift > 0) continue;
      const ring = ringOf(stone, head);
      const [dx, dy] = [pose.x - stone.x, pose.y - stone.y];
      const away = Math.hypot(dx, dy) || 1;
      if (away >= ring - 1) continue;
      free = false;
      pose.x = stone.x + (dx / away) * ring;
      pose.y = stone.y + (dy / away) * ring;
    }
    if (free) return true;
  }
  return false;
}

/** Which way to go on from a place: straight on, or around the stone that lies there. Nothing if the hand is over a stone itself. */
function wayOn({ stones }: Sand, { x, y }: Pose, toX: number, toY: number, head: Head) {
  'worklet';
  const far = Math.hypot(toX - x, toY - y);
  let [wayX, wayY] = [(toX - x) / far, (toY - y) / far];
  for (const stone of stones) {
    if (stone.lift > 0) continue;
    const ring = ringOf(stone, head);
    const [dx, dy] = [x - stone.x, y - stone.y];
    const away = Math.hypot(dx, dy) || 1;
    const towards = -(wayX * dx + wayY * dy) / away;
    if (away > ring + BENDS || towards <= 0) continue;
    const aside = (wayY * dx - wayX * dy) / away;
    const [handX, handY] = [toX - stone.x, toY - stone.y];
    if (Math.hypot(handX, handY) < ring + TOW && handX * dx + handY * dy > 0 && Math.abs(aside) < 0.3) return;
    const side = aside < 0 ? -1 : 1;
    const round = clamp(1 - (away - ring - 1) / BENDS, 0, 1);
    const [nextX, nextY] = [lerp(wayX, (-dy / away) * side, round), lerp(wayY, (dx / away) * side, round)];
    const long = Math.hypot(nextX, nextY) || 1;
    [wayX, wayY] = [nextX / long, nextY / long];
  }
  return { x: wayX, y: wayY };
}

/** Near a stone the rake goes round it by itself, in rings that lie side by side. */
function roundStones({ stones }: Sand, pose: Pose, wayX: number, wayY: number, head: Head) {
  'worklet';
  for (const stone of stones) {
    if (stone.lift > 0 || stone.radius < head.girth / 3) continue;
    const [dx, dy] = [pose.x - stone.x, pose.y - stone.y];
    const away = Math.hypot(dx, dy) || 1;
    const ring = Math.round((away - ringOf(stone, head)) / head.girth);
    const off = ringOf(stone, head) + ring * head.girth - away;
    if (ring < 0 || ring >= RINGS || Math.abs(off) > DRAWN || Math.abs(wayX * dx + wayY * dy) / away > 0.35) continue;
    pose.x += (dx / away) * off * 0.16;
    pose.y += (dy / away) * off * 0.16;
    return;
  }
}

/** More steps than any way through the garden takes, and as many as a frame has time for: a quick stroke takes a dozen. */
export const ALL_THE_WAY = 240;
export const IN_A_FRAME = 30;

/** Pulls a tool after the hand, at most so many steps. Gives the poses that it went through; it is moved to the last of them. */
export function pull(sand: Sand, tool: Pose, toX: number, toY: number, head: Head, most: number): Pose[] {
  'worklet';
  const poses: Pose[] = [];
  for (let steps = 0; steps < most; steps++) {
    const far = Math.hypot(toX - tool.x, toY - tool.y);
    if (far <= TOW + 0.5) break;
    const way = wayOn(sand, tool, toX, toY, head);
    if (!way) break;
    const step = Math.min(STEP, far - TOW);
    const next = { ...tool, x: tool.x + way.x * step, y: tool.y + way.y * step };
    roundStones(sand, next, way.x, way.y, head);
    if (!makeRoom(sand, next, head)) break;
    const moved = Math.hypot(next.x - tool.x, next.y - tool.y);
    if (moved < 0.3) break;
    // To and fro is the same to a rake: it never turns round for a new way, only across it.
    const turn = Math.atan2(next.y - tool.y, next.x - tool.x) - tool.angle;
    const short = Math.atan(Math.tan(turn));
    next.angle += short * (tool.along === 0 ? 1 : Math.min(1, moved / TURNS));
    makeRoom(sand, next, head); // turned, it may be too wide for its place
    next.along += moved;
    if (tool.along === 0) {
      const start = { ...tool, angle: next.angle };
      makeRoom(sand, start, head);
      poses.push(start);
    }
    Object.assign(tool, next);
    poses.push(next);
  }
  return poses;
}
