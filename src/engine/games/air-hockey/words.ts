import type { Table } from './rounds';
import { GOALS, type Kept } from './world';

/** By their pictures. */
const NAMES = ['You', 'Feather', 'Feelers', 'Ears', 'Nightcap', 'Topknot'];

export const nameOf = ({ them }: Table) => them.map((skin) => NAMES[skin]).join(' and ');

export const DRAG = 'Drag the red mallet into the puck.\nFirst to five goals.';
const POSTS = 'Soft posts. Push one down with your mallet.';
const MEET = [
  DRAG,
  'Feather is back.',
  'Feelers has waited for this. Standing up.',
  'Ears has been watching how you play.',
  'Nightcap has had a long day.',
  'Topknot has no weak side. She has looked.',
];

/** What is said when somebody comes to the table. */
export function meet({ them, mate, posts }: Table) {
  if (mate) return `Two against two. ${NAMES[mate]} guards your goal.`;
  return posts ? POSTS : MEET[them[0]];
}

/** What is said to somebody who comes back to this match: only what is new about its table. */
export function hello({ begun, table, score }: Kept) {
  if (!begun) return DRAG;
  return Math.max(...score) < GOALS && (table.posts || table.mate) ? meet(table) : undefined;
}

const WON = [
  '',
  'Feather says the corner was there a minute ago.',
  'Feelers is excited about losing, too.',
  'Ears lost just as you would have.',
  'Nightcap dreamt that it was a draw.',
  'Topknot would like to know who taught you that.',
];
/** Whoever loses hears the secret. */
const LOST = [
  '',
  'Feather always shoots at the same corner.',
  'After a goal, Feelers can’t stay in place.',
  'Ears goes wherever you go. Even away from the puck.',
  'Nightcap sleeps until something is loud.',
  'Topknot looks where you are, and shoots elsewhere.',
];

export function result({ table: { them, mate }, score: [mine, theirs] }: Kept) {
  const tally = `${mine} to ${theirs}.`;
  if (mate) return `${tally} ${mine > theirs ? `${NAMES[mate]} takes most of the credit.` : `${NAMES[mate]} was looking at the stars.`}`;
  return `${tally} ${(mine > theirs ? WON : LOST)[them[0]]}`;
}

export const practisedLine = (table: Table, side: number) =>
  `${nameOf(table)} has practised your shot from yesterday: ${side < 0 ? 'left' : 'right'} corner.`;
export const watches = (table: Table) => `${nameOf(table)} will watch. Tap there again to go on.`;
export const offerAlone = (table: Table) => `Tap ${nameOf(table)} to have the table for yourself.`;
export const SOFTLY = 'Nightcap has nodded off. Softly now.';
/** A goal off the rim, by how often it was there. */
export const offTheRim = (rims: number) =>
  rims === 1 ? 'Off the rim, and in.' : `Off the rim ${rims === 2 ? 'twice' : `${rims} times`}, and in.`;

export function describe({ table, begun, score: [mine, theirs] }: Kept, over: boolean) {
  const who = nameOf(table);
  if (over) return `The match against ${who} is over, ${mine} to ${theirs}. The table is a night sky`;
  if (!begun) return `Air hockey. ${who} waits for you to begin`;
  return `Air hockey against ${who}. You have ${mine}, they have ${theirs}`;
}
