import { type Kept, kindOf, type MagnetEvent } from './beads';
import { SOLIDS } from './solids';

const ALL = 60;

/** What each solid is called, and what is to be said of it. */
const TOLD: Record<string, readonly [name: string, remark: string]> = {
  cube: ['A cube', 'A cube. Four beads are missing inside. Nobody will look.'],
  pyramid: ['A pyramid', 'A pyramid. The red one takes the view.'],
  ball: ['A ball', 'A ball, sewn like a football.'],
  flower: ['A flower', 'A flower. It needs no water.'],
  tower: ['A tower', 'A tower, ten floors, no lift.'],
  star: ['A star', 'A star. It holds itself together.'],
  wreath: ['A wreath', 'A wreath, for a very small door.'],
  heart: ['A heart', 'A heart of steel, and quite soft.'],
  crown: ['A crown', 'A crown. Somebody’s thumb is king.'],
  snowflake: ['A snowflake', 'A snowflake that will not melt.'],
  mushroom: ['A mushroom', 'A mushroom. Do not eat it.'],
  shell: ['A shell', 'A shell. Nobody is in.'],
};

/** What was finished, by the number of solids that were made. */
export const madeAt = (made: number) => TOLD[SOLIDS[(made - 1) % SOLIDS.length]];

/** What to do with a chain on which all of them are. */
const allOn = (round: number) =>
  kindOf(round) === 'fountain'
    ? 'All sixty. Pull the red one over the lower edge, and let go.'
    : 'All sixty. Bring the two red ends together.';

export function beginningOf({ round, count, stands }: Kept) {
  if (stands) return undefined;
  if (count === ALL) return allOn(round);
  if (count > 5) return undefined;
  switch (kindOf(round)) {
    case 'plain':
      return 'Lead the red bead past the others.';
    case 'brass':
      return 'The brass beads roll away. Corner one at the rim.';
    case 'herd':
      return 'Your finger is a magnet now. Bring the beads to the red one.';
    case 'wheel':
      return 'Gather them all. This ring has plans.';
    case 'tail':
      return 'They all flee the red one. Corner one, then catch more with the tail.';
    case 'fountain':
      return 'Gather them all once more.';
  }
}

export function lineFor(event: MagnetEvent, { round, made }: Kept) {
  const kind = kindOf(round);
  if (event.what === 'tick' && event.count === ALL) return allOn(round);
  if (event.what === 'stands') return made < 2 ? 'Turn it. A hard flick takes it apart.' : undefined;
  if (event.what === 'gone') return kind === 'wheel' ? 'There it goes.' : 'Gone. All of them.';
}

/** For those who can't see it. */
export function labelFor({ stands, made, count }: Kept) {
  if (stands) return `${madeAt(made)[0]} of sixty beads`;
  if (count === ALL) return 'A chain of all sixty beads';
  return count === 1 ? 'Tray with sixty loose beads' : `A chain of ${count} beads, and ${ALL - count} loose`;
}

export function actionFor({ stands, count, round }: Kept) {
  if (stands) return 'Take it apart';
  if (count < ALL) return 'Lead the red bead to the next ten';
  return kindOf(round) === 'fountain' ? 'Let the chain run over the rim' : 'Close the ring';
}
