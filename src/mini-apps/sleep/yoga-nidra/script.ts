import type { Ending, Length, Line, Named } from './words';
import * as words from './words';

export { type Ending, type Length, SANKALPAS, STAGES } from './words';

/** One line of the practice. */
export type NidraCue = {
  /** Its place in `STAGES`. */
  stage: number;
  text: string;
  /** Seconds that it stays. */
  sec: number;
  /** The part of the body, or the feeling, that the figure lights. */
  part?: string;
};

export type NidraScript = {
  cues: NidraCue[];
  /** The second at which each cue begins. */
  starts: number[];
  /** Seconds. */
  total: number;
};

/** The practice from the first line to the last. */
export function buildScript(length: Length, ending: Ending, sankalpa: string): NidraScript {
  const long = length === 'long';
  const quoted = `“${sankalpa.trim() || words.SANKALPAS[0]}”`;
  const cues = [
    words.settling(ending),
    words.resolve(quoted),
    long ? ROTATION_LONG : ROTATION_SHORT,
    words.breath(long ? 27 : 11),
    words.OPPOSITES,
    words.pictures(long ? words.IMAGES_LONG : words.IMAGES_SHORT),
    words.resolveAgain(quoted),
    ending === 'wake' ? words.CLOSE.wake : [],
    ending === 'wake' ? [] : words.CLOSE.sleep,
  ].flatMap((lines, stage) =>
    lines.flatMap(([longSec, shortSec, part, text]): NidraCue[] => {
      const sec = long ? longSec : shortSec;
      return sec > 0 ? [{ stage, text, sec, ...(part && { part }) }] : [];
    }),
  );
  let total = 0;
  const starts = cues.map(({ sec }) => {
    total += sec;
    return total - sec;
  });
  return { cues, starts, total };
}

const each = (sec: number, parts: readonly Named[]) => parts.map(([text, part]): Line => [sec, sec, part, text]);

const ROTATION_LONG: Line[] = [
  ...each(14, [[words.HOW_TO_FEEL, 'body']]),
  ...each(6, [[words.RIGHT_HAND, 'r-hand']]),
  ...each(4, words.SIDE_LONG),
  ...each(6, [[words.LEFT_HAND, 'l-hand']]),
  ...each(4, words.mirrored(words.SIDE_LONG)),
  ...each(6, [[words.BACK, 'back']]),
  ...each(4, words.BACK_LONG),
  ...each(6, [[words.FRONT, 'head']]),
  ...each(3.5, words.FRONT_LONG),
  ...each(4.5, words.WHOLE_LONG),
  ...each(5, [words.WHOLE, words.WHOLE, words.WHOLE]),
];

const ROTATION_SHORT: Line[] = [
  ...each(14, [[words.HOW_TO_FEEL, 'body']]),
  ...each(4, words.SIDE_SHORT),
  ...each(4, words.mirrored(words.SIDE_SHORT)),
  ...each(4, words.BACK_SHORT),
  ...each(4, words.FRONT_SHORT),
  ...each(4, words.LIMBS_SHORT),
  ...each(5, [words.WHOLE, words.WHOLE]),
];

/** The cue that is due at a second of the practice: before it the first, after it the last. */
export function cueAt(starts: readonly number[], t: number) {
  let low = 0;
  let high = starts.length - 1;
  while (low < high) {
    const middle = Math.ceil((low + high) / 2);
    if (starts[middle] <= t) low = middle;
    else high = middle - 1;
  }
  return low;
}
