import type { Frieze } from './frieze';
import { VESSELS, type Vessel } from './vessel';

/** What lies in a tray: how many patches of lime stick to it, whether they go all round, and whether a handle has come off. */
export type Dig = { vessel: Vessel; frieze: Frieze; lime: number; around?: boolean; broken?: boolean };

const [JAR, BOWL, JUG, AMPHORA, MIXING_BOWL] = VESSELS;

/** Each of the first asks the hand for something new: to brush, to turn, to put on what has come off. */
export const DIGS: readonly Dig[] = [
  { vessel: JAR, frieze: 'runners', lime: 1 },
  { vessel: BOWL, frieze: 'dolphins', lime: 3, around: true },
  { vessel: AMPHORA, frieze: 'jugglers', lime: 1, broken: true },
  { vessel: JUG, frieze: 'frogs', lime: 4, around: true },
  { vessel: MIXING_BOWL, frieze: 'cranes', lime: 2, broken: true },
  { vessel: AMPHORA, frieze: 'dolphins', lime: 5, around: true },
  { vessel: JAR, frieze: 'frogs', lime: 3, broken: true },
  { vessel: BOWL, frieze: 'jugglers', lime: 5, around: true },
  { vessel: JUG, frieze: 'runners', lime: 3 },
  { vessel: MIXING_BOWL, frieze: 'dolphins', lime: 4, around: true, broken: true },
  { vessel: AMPHORA, frieze: 'cranes', lime: 5, around: true },
  { vessel: JAR, frieze: 'jugglers', lime: 5, around: true, broken: true },
];

export const digAt = (round: number) => DIGS[round % DIGS.length];
