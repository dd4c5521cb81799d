import { cornersOf, EIGHTH, KINDS, type Lying } from './pieces';
import { figureOf, type Table } from './rules';
import { liesIn, meet } from './touching';

/** With more of them in the basin there is always a way, or it takes too long to know. */
const KNOWN = 3;
const meeting = { deep: 0, x: 0, y: 0 };

const outlineOf = (kind: number, [x, y, eighth, over = false]: Lying) => cornersOf(KINDS[kind], x, y, eighth * EIGHTH, over, 1, []);

type Outlines = readonly (readonly number[])[];

/** All places where a piece fits, corner to corner with what is there. */
function* placesFor(kind: number, shadow: Outlines, laid: Outlines): Generator<undefined, number[][]> {
  const found: number[][] = [];
  const corners = [...shadow, ...laid].flat();
  for (const over of kind === 6 ? [false, true] : [false])
    for (let eighth = 0; eighth < (kind === 5 ? 2 : kind === 6 ? 4 : 8); eighth++) {
      yield;
      const own = outlineOf(kind, [0, 0, eighth, over]);
      for (let n = 0; n < corners.length; n += 2)
        for (let k = 0; k < own.length; k += 2) {
          const [x, y] = [corners[n] - own[k], corners[n + 1] - own[k + 1]];
          const outline = own.map((at, m) => at + (m % 2 ? y : x));
          if (found.some((other) => other.every((at, m) => Math.abs(at - outline[m]) < 0.05))) continue;
          if (!liesIn(shadow, outline, x, y, 0.05) || laid.some((other) => meet(outline, other, meeting) && meeting.deep > 0.09)) continue;
          found.push(outline);
        }
    }
  return found;
}

/** Whether the last few still fit somehow. It rests from time to time. */
export function* canBeFilled(table: Table): Generator<undefined, boolean> {
  const figure = figureOf(table);
  const left = [...KINDS.keys()].filter((kind) => !table.laid[kind]);
  if (!figure || left.length > KNOWN) return true;
  const shadow = figure.lying.map((lying, kind) => outlineOf(kind, lying));
  function* fill(kinds: readonly number[], laid: Outlines): Generator<undefined, boolean> {
    if (!kinds.length) return true;
    const [kind, ...rest] = kinds;
    for (const outline of yield* placesFor(kind, shadow, laid)) if (yield* fill(rest, [...laid, outline])) return true;
    return false;
  }
  const lying = table.laid.flatMap((at, kind) => (at ? [outlineOf(kind, at)] : []));
  return yield* fill(left, lying);
}
