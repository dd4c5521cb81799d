import type { Pose } from '../../shared/heights/tracks';
import { firstMarks } from './first';
import { burnsIn } from './lights';
import { joinMarks, type Mark, packMark, tidyMarks, unpackMark } from './marks';
import { happening } from './since';
import { firstStones } from './stones';
import { type Garden, newGarden, type Place, type Things, thingsOf } from './world';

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
  /** Whether the candle burns, once a hand has decided: for this evening. */
  candle?: boolean;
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

/** The sand as it was left, for a window of this size. Somebody has raked it with care before the first visit. */
export function sandOf(kept: Kept, { width, height }: Pick<Place, 'width' | 'height'>): Kept {
  if (kept.marks.length > 0 && kept.things) return fit(kept, width, height);
  return { ...kept, width, height, marks: firstMarks(firstStones(width, height), width, height).map(packMark) };
}

const HELLO = 'Draw the rake through the sand.';

type Found = {
  kept: Kept;
  /** What is new in the sand, and where a sparrow still hops. */
  prints: Mark[];
  hops?: Pose[];
  says?: string;
};

/** Comes to the garden. After some hours something small has happened there. */
export function enter(kept: Kept, place: Place, now: number): Found {
  const sand = sandOf(kept, place);
  const away = now - kept.left;
  if (kept.things && away >= 0 && away < AWAY * 3_600_000)
    return { kept: sand, prints: [], says: kept.evenings < 2 && !kept.things.raked.includes('1') ? HELLO : undefined };
  const garden = newGarden(place, kept.things);
  const visit = happening(kept.evenings, garden);
  garden.petals = [...garden.petals, ...visit.petals].slice(-30);
  const marks = [...sand.marks, ...visit.marks.map(packMark)];
  return {
    kept: { ...sand, marks, things: thingsOf(garden), left: now, evenings: kept.evenings + 1, candle: undefined },
    prints: visit.marks,
    hops: visit.bird,
    says: kept.things ? visit.says : HELLO,
  };
}

/** The garden for somebody who comes now. */
export function openGarden(before: Kept, place: Place, dark: boolean, now: number): Garden {
  const { kept, prints, hops, says } = enter(before, place, now);
  const garden = newGarden(place, kept.things, { burns: burnsIn(kept, dark), hops, offered: says === HELLO, says });
  garden.fresh.push(...prints);
  garden.events.push({ what: 'found', kept }, { what: 'says', words: says });
  return garden;
}

export function addMark(kept: Kept, mark: Mark, on: boolean): Kept {
  const text = packMark(mark);
  const last = kept.marks.at(-1);
  if (on && last && last[0] === text[0] && last.length < LONG)
    return { ...kept, marks: [...kept.marks.slice(0, -1), joinMarks(last, text)] };
  return { ...kept, marks: [...kept.marks, text] };
}

/** Whether it is worth while to leave out what can no longer be seen. `known` is how many texts there were the last time. */
export const isUntidy = ({ marks }: Kept, known: number) => marks.length >= known + TIDY;

/** Finds out what can no longer be seen, and gives the way to leave it out. Meanwhile the newest mark may grow, and others may come. */
export function* tidy({ marks, width, height }: Kept): Generator<undefined, (now: Kept) => Kept> {
  const old = marks.slice(0, -1);
  const seen = yield* tidyMarks(old, width, height);
  return (now) => ({ ...now, marks: [...seen, ...now.marks.slice(old.length)] });
}
