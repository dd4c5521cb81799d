import type { Pose } from '../../shared/heights/tracks';
import { TRACKS, type Trail } from './tools';

/** What presses a print into the sand at each of its poses. */
export type Print = 'bird' | 'paw' | 'nest' | 'rain' | 'dent' | 'heap';

/** How far prints reach. Those of a stone, and of a tool that was lifted, are as wide as their pose says in `along`. */
const REACH: Record<Print, number> = { bird: 5, paw: 6, nest: 30, rain: 3, dent: 12, heap: 18 };

/** Something that went through the sand, or a piece of its way. */
export type Mark = { by: Trail | Print; poses: Pose[] };

export const isTrail = (by: Mark['by']): by is Trail => {
  'worklet';
  return by in TRACKS;
};

/** A mark is kept as a text: a letter for what made it, how far that had come, and then each pose, all in digits of this base. */
const BASE = 90;
const LETTERS: Record<Mark['by'], string> = {
  rake: 'r',
  wide: 'w',
  fine: 'f',
  board: 'b',
  snail: 's',
  bird: 'B',
  paw: 'P',
  nest: 'N',
  rain: 'R',
  dent: 'D',
  heap: 'H',
};
const MAKERS = Object.keys(LETTERS) as Mark['by'][];

/** A tool may reach so far beyond the sand. */
const BEYOND = 64;
const STEPS = 4;
const TURN = 2 * Math.PI;

/** From "#" on, without the backslash, which a file would write twice. */
const digit = (n: number) => String.fromCharCode(n + (n < 57 ? 35 : 36));
const valueAt = (text: string, at: number) => {
  const code = text.charCodeAt(at);
  return code - (code < 92 ? 35 : 36);
};

const write = (value: number) => {
  const whole = Math.min(BASE * BASE - 1, Math.max(0, Math.round(value)));
  return digit(Math.floor(whole / BASE)) + digit(whole % BASE);
};
const read = (text: string, at: number) => BASE * valueAt(text, at) + valueAt(text, at + 1);

export function packMark({ by, poses }: Mark) {
  const way = poses.map(({ x, y, angle }) => {
    const turn = (((angle % TURN) + TURN) % TURN) / TURN;
    return write(STEPS * (x + BEYOND)) + write(STEPS * (y + BEYOND)) + write(turn * (BASE * BASE - 1));
  });
  return LETTERS[by] + write(poses[0]?.along ?? 0) + way.join('');
}

/** Nothing if the text is none of ours. */
export function unpackMark(text: string): Mark | undefined {
  const by = MAKERS.find((maker) => LETTERS[maker] === text[0]);
  if (!by || text.length < 9 || text.length % 6 !== 3) return;
  let along = read(text, 1);
  const poses: Pose[] = [];
  for (let at = 3; at < text.length; at += 6) {
    const x = read(text, at) / STEPS - BEYOND;
    const y = read(text, at + 2) / STEPS - BEYOND;
    const last = poses.at(-1);
    if (last) along += Math.hypot(x - last.x, y - last.y);
    poses.push({ x, y, angle: (read(text, at + 4) / (BASE * BASE - 1)) * TURN, along });
  }
  return poses.every(({ x, y }) => Number.isFinite(x + y)) ? { by, poses } : undefined;
}

/** Adds what a tool did next to the text of what it did before. */
export const joinMarks = (before: string, next: string) => before + next.slice(9);

/** Points between the places that are looked at. */
const CELL = 6;
/** What is left of a mark when only so much of it can still be seen is not missed. */
const SLIVER = 0.04;
/** However long somebody rakes, no more is kept. */
const MOST = 700;

/**
 * Leaves out what later marks have covered: of a garden that is raked every evening only the surface has to be kept. It rests after each
 * mark, as a phone needs several frames for all of them.
 */
export function* tidyMarks(marks: readonly string[], width: number, height: number): Generator<undefined, string[]> {
  const cols = Math.ceil(width / CELL);
  const covered = new Uint8Array(cols * Math.ceil(height / CELL));
  const seen: string[] = [];
  for (let n = marks.length - 1; n >= 0 && seen.length < MOST; n--) {
    yield;
    const mark = unpackMark(marks[n]);
    if (!mark) continue;
    const half = isTrail(mark.by) ? TRACKS[mark.by].width / 2 - 1 : REACH[mark.by];
    const cells: number[] = [];
    for (const { x, y, angle } of mark.poses) {
      for (let out = -half; out <= half; out += 0.8 * CELL) {
        const [px, py] = [x - Math.sin(angle) * out, y + Math.cos(angle) * out];
        if (px >= 0 && py >= 0 && px < width && py < height) cells.push(Math.floor(py / CELL) * cols + Math.floor(px / CELL));
      }
    }
    if (cells.filter((cell) => !covered[cell]).length <= SLIVER * cells.length) continue;
    if (isTrail(mark.by)) for (const cell of cells) covered[cell] = 1;
    seen.push(marks[n]);
  }
  return seen.reverse();
}
