import type { Pose } from '../../shared/heights/tracks';
import { firstMarks } from './first';
import { joinMarks, type Mark, packMark, tidyMarks, unpackMark } from './marks';
import { happening } from './since';
import { newGarden, type Place, type Things, thingsOf } from './world';

/** The garden as it was left: all that went through the sand, and what lies on it. */
export type Kept = {
  /** Of the sand, in points: another window has another size. */
  width: number;
  height: number;
  marks: string[];
  things?: Things;
  /** When somebody was last here, and how many evenings there have been. */
  left: number;
  evenings: number;
};

export const NEW_GARDEN: Kept = { width: 0, height: 0, marks: [], left: 0, evenings: 0 };

/** Hours until something small may have happened. */
const AWAY = 3;
/** A way is kept in texts of about this length, so that what is raked over can be left out piece by piece. */
const LONG = 165;
/** After so many new texts the covered ones are left out. */
const TIDY = 60;

/** In a window of another size the ways lie where they did, as seen from the frame. */
function fit(kept: Kept, width: number, height: number): Kept {
  const [wide, high] = [width / (kept.width || width), height / (kept.height || height)];
  if (Math.abs(wide - 1) + Math.abs(high - 1) < 0.002) return kept;
  const marks = kept.marks.flatMap((text) => {
    const mark = unpackMark(text);
    return mark ? [packMark({ ...mark, poses: mark.poses.map((pose) => ({ ...pose, x: wide * pose.x, y: high * pose.y })) })] : [];
  });
  return { ...kept, width, height, marks };
}

/** Opens the garden: fresh for the first time, later with what has happened since. */
export function enter(kept: Kept, place: Place, now: number): { kept: Kept; says?: string; bird?: Pose[] } {
  const { width, height } = place;
  const first = kept.marks.length === 0 || !kept.things;
  const away = now - kept.left;
  if (!first && away >= 0 && away < AWAY * 3_600_000) return { kept: fit(kept, width, height) };
  const garden = newGarden(place, kept.things);
  const visit = happening(kept.evenings, garden);
  garden.petals = [...garden.petals, ...visit.petals].slice(-30);
  const before = first ? firstMarks(garden.stones, width, height).map(packMark) : fit(kept, width, height).marks;
  return {
    kept: {
      width,
      height,
      marks: [...before, ...visit.marks.map(packMark)],
      things: thingsOf(garden),
      left: now,
      evenings: kept.evenings + 1,
    },
    says: first ? undefined : visit.says,
    bird: visit.bird,
  };
}

export function addMark(kept: Kept, mark: Mark, on: boolean): Kept {
  const text = packMark(mark);
  const last = kept.marks.at(-1);
  if (on && last && last[0] === text[0] && last.length < LONG)
    return { ...kept, marks: [...kept.marks.slice(0, -1), joinMarks(last, text)] };
  return { ...kept, marks: [...kept.marks, text] };
}

/** Leaves out what can no longer be seen, once there is enough of it. `known` is how many texts there were the last time. */
export function tidy(kept: Kept, known: number): Kept {
  return kept.marks.length < known + TIDY ? kept : { ...kept, marks: tidyMarks(kept.marks, kept.width, kept.height) };
}
