import { ASKS, type Evening } from './evenings';
import type { Kept, Points } from './world';

export const DRAG = 'Drag your bat to the ball.\nHow long can you two keep it up?';
const TAP = 'Tap the bear’s bat if you feel like a match.';
const MEET: Record<Evening, string> = {
  plain: 'The bear has found a new ball.',
  tall: 'A high net. Lift your bat as you strike.',
  wet: 'Wipe the table with your bat while the ball is away.\nIn a puddle it just stays.',
  cub: 'Lift your bat for every second ball.\nThose are for the cub.',
};

/** What is said at the beginning of an evening. */
export const meet = (evening: Evening, nth: number) => (nth === ASKS ? TAP : MEET[evening]);

/** What is said to somebody who comes back to this evening: what is different in it. */
export function hello({ evening, strokes, match, over }: Kept, kind: Evening) {
  if (over || match) return undefined;
  if (evening === 0) return strokes ? undefined : DRAG;
  return kind === 'plain' && evening !== ASKS ? undefined : meet(kind, evening);
}

const SIGHTS = [
  'A bird has come to watch.',
  'Somebody has hung up lanterns.',
  'A boat. It is in no hurry either.',
  'Over there, a light goes on.',
  'The bird has told a friend.',
  'The first stars.',
];
/** What joins the evening; after a long rally the number is worth a word. */
export const joinedLine = (sight: number, rally: number) =>
  rally >= 10 && rally % 10 === 0 ? `${rally} in a row. ${SIGHTS[sight]}` : SIGHTS[sight];

export const FETCHES = 'Too low for the cub. She will get it.';
export const SPLASH = 'Wipe the puddle while the ball is away.';
export const NET = 'Into the net. Lift your bat as you strike.';
export const DRY = 'Dry. The ducks will be told.';
export const matchLine = (on: boolean) => (on ? 'A match, then. First to seven.' : 'No match. Just the two of you.');
export const FOLDED = 'Touch your half of the table.\nThe bear has practised against it.';

export function result({ match, points: [mine, his], longest }: Kept, last: number) {
  if (match)
    return mine > his ? `${mine} to ${his}. The bear blames the moon.` : `${mine} to ${his}. The bear is slow on the side without a bat.`;
  if (last >= longest && last > 9) return `${last} in a row: your longest rally. The ball has stayed up there.`;
  return 'The ball has stayed up there. The bear has others.';
}

/** What is seen on the lake: how long it has been going on, or how the match stands. */
export const tally = (match: boolean, rally: number, [mine, his]: Points) => (match ? `${mine} : ${his}` : rally > 2 ? `${rally}` : '');

export function describe({ over, match, points: [mine, his], strokes }: Kept, folded: boolean) {
  if (over) return 'The ball is the moon now. Both bats are on the table';
  if (folded) return 'Your half of the table is folded up. The bear plays against it';
  if (match) return `A match against the bear. You have ${mine}, the bear has ${his}`;
  return strokes ? 'Table tennis with a bear. The rally goes on' : 'Table tennis with a bear, who waits for you';
}
