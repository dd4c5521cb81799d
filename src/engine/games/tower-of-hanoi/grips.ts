/** The rings on each peg, from below; 0 is the smallest. */
export type Pegs = readonly (readonly number[])[];
/** So many of the upper rings of a peg, and where they go. */
export type Grip = readonly [from: number, to: number, rings: number];

/** Whether so many are the smallest of all, lying on each other: only these can know a way. */
export function areTogether(pegs: Pegs, peg: number, rings: number) {
  'worklet';
  const on = pegs[peg];
  return on.length >= rings && on[on.length - rings] === rings - 1;
}

/** Small upon large, one at a time, or all that know the way together. Nothing if it is not allowed. */
export function gripped(pegs: Pegs, [from, to, rings]: Grip, knows: number): Pegs | undefined {
  const taken = pegs[from]?.slice(-rings);
  const below = pegs[to]?.[pegs[to].length - 1] ?? Number.POSITIVE_INFINITY;
  if (from === to || !(rings >= 1) || taken?.length !== rings || below < taken[0]) return;
  if (rings > 1 && (rings > knows || !areTogether(pegs, from, rings))) return;
  return pegs.map((on, peg) => (peg === from ? on.slice(0, -rings) : peg === to ? [...on, ...taken] : on));
}

/** What leads on by the shortest way to the last peg. */
export function nextGrip(pegs: Pegs, knows: number): Grip | undefined {
  'worklet';
  const count = pegs[0].length + pegs[1].length + pegs[2].length;
  let [to, next]: [number, Grip | undefined] = [2, undefined];
  for (let ring = count - 1; ring >= 0; ring--) {
    const from = pegs.findIndex((on) => on.includes(ring));
    if (from === to) continue;
    if (ring < knows && areTogether(pegs, from, ring + 1)) return [from, to, ring + 1];
    next = [from, to, 1];
    to = 3 - from - to; // whatever is smaller has to make room there
  }
  return next;
}
