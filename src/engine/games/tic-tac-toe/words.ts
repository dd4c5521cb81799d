/*
 * Chooses all that the game says in words, from the state of the match alone and without changing
 * anything. `wordsFor` gives the line below the board and `ruleFor` the one above it, both
 * undefined when there is nothing to say; `describe` names a field for a screen reader. The number
 * of emptied cups picks a picture, and picture and saying are found from it anew each time, so
 * neither has to be kept.
 */
import type { MatchNow } from '../../shared/rival/match';
import { NAMES as GUESTS, type Guest } from '../../shared/rival/rivals';
import { oneFriend, sitsDown, TURNED } from '../../shared/rival/say';
import { MOST, NAMES, type Table } from './rules';
import { SIPS } from './sheet';

/** What is kept besides the biscuits. */
export type Own = {
  /** How many sips are gone from this cup, and how many cups were emptied before. */
  sips: number;
  cups: number;
  /** Whether its leaves have been read. */
  read: boolean;
};
export type Now = MatchNow<number, Table, Own>;

export const ABOUT: Record<Guest, string> = {
  dog: 'Here for the biscuits.',
  cat: 'Looks at one square, and takes another.',
  owl: 'Lets you begin. Wonder why.',
  friend: oneFriend('Sticks and rings'),
};

/** What tea leaves say. */
const SAYINGS: Readonly<Record<string, string>> = {
  ladder: 'A ladder. Somebody will ring you about a ladder.',
  boat: 'A boat. Take a towel.',
  fish: 'A fish. It has seen you first.',
  house: 'A house. Somebody has left a light on for you.',
  key: 'A key. It is in the other coat.',
  snail: 'A snail. You are early.',
  umbrella: 'An umbrella. Yours comes back at last.',
  cat: 'A cat. She has plans for your chair.',
  heart: 'A heart. It beats without being reminded.',
  moon: 'The moon. It will be there tonight.',
  star: 'A star. Good for one wish, a small one.',
  fir: 'A fir. Something will smell of the woods.',
  bird: 'A bird. Good news, but it is still flying.',
  teapot: 'A teapot. There is more.',
  flower: 'A flower. Water the one in the kitchen.',
  anchor: 'An anchor. You may stay where you are.',
  crown: 'A crown. Nobody will notice. Wear it anyway.',
  hat: 'A hat. Somebody will lift theirs to you.',
  glasses: 'Glasses. They are on your head.',
  mountain: 'A mountain. It can wait.',
  kite: 'A kite. The wind is on its way.',
  cup: 'A cup. The leaves have run out of ideas.',
  candle: 'A candle. An evening with matches in it.',
  bicycle: 'A bicycle. Downhill, mostly.',
  duck: 'A duck. It knows something.',
  whale: 'A whale. Something large goes by quietly.',
  mushroom: 'A mushroom. Ask somebody before you eat it.',
  letter: 'A letter. With a real stamp.',
  balloon: 'A balloon. Hold on, or let go: both are good.',
  apple: 'An apple. The doctor can stay at home.',
  lighthouse: 'A lighthouse. Somebody else is up late, too.',
  song: 'A song. You will have it in your head by four.',
  butterfly: 'A butterfly. Sit still for a moment.',
  sun: 'The sun. Bring the chairs out.',
  rain: 'Rain. Nobody expects you to go out.',
  sock: 'A sock. The other one turns up on Thursday.',
  spoon: 'A spoon. Stir less.',
  rabbit: 'A rabbit. It is late. You are not.',
  hourglass: 'An hourglass. Lay it on its side.',
  tent: 'A tent. You will sleep well.',
};
/**
 * The order in which the sayings are written decides which cup gets which. The next line goes
 * round these 40 in steps of 17: cup 0 has the ladder, cup 1 number 17, the hat, cup 2 number 34,
 * the rain, and cup 3 number 51 - 40 = 11, the fir. All turn up only because 17 and 40 share no
 * factor; with 51 sayings just three would ever be seen.
 */
const OMENS = Object.keys(SAYINGS);
/** Each cup has another picture, until all have been there. */
const omenNumber = (cup: number) => OMENS[(17 * Math.max(0, cup)) % OMENS.length];
export const omenOf = ({ cups }: Pick<Own, 'cups'>) => omenNumber(cups);
export const sayingOf = (own: Pick<Own, 'cups'>) => SAYINGS[omenOf(own)];

/** Said of the sugar on the board. */
const LUMPS = ['Sugar. It leaves\nwith the fifth biscuit.', 'Two lumps.', 'Three lumps.\nIt is that kind of tea.'];

/** What stands below the board. */
export function wordsFor(now: Now, hot: boolean, atTipped: boolean) {
  // The first case that fits wins, so the order matters: an ending comes before the hot tea, and
  // that before any hint about the game.
  const { table, seat, over, winner, moves, first, thinks, own } = now;
  const { guest } = seat;
  if (over) {
    // With a friend there is no "you" to win or lose, so the side is named. Returning here also
    // leaves only the three guests that the list below has words for.
    if (guest === 'friend') return `Three ${winner ? 'rings' : 'sticks'}.\nHave a sip.`;
    if (winner === 0) return 'Three in a row. You win.\nHave a sip.';
    return {
      dog: 'The dog dunks in yours.\nHave a sip.',
      cat: 'She dunks, and looks at you.\nHave a sip.',
      owl: 'The owl takes no sugar.\nHave a sip.',
    }[guest];
  }
  if (hot) return 'Still too hot.';
  if (atTipped) return TURNED;
  const sits = sitsDown(now, first);
  if (sits) return sits;
  // One lump takes the first text, three take the third. Said only through the first moves, as the
  // fifth biscuit clears the sugar away.
  if (table.sugar.length && moves.length < 4 && !thinks) return LUMPS[table.sugar.length - 1];
  if (guest === 'friend' && moves.length) return table.next ? 'Rings are next.' : 'Sticks are next.';
  // From here on only an untouched board gets words, and only while the guest isn't thinking.
  if (moves.length || thinks) return;
  // A new cup asks after the picture of the one before: with one cup emptied, that is cup 0, the
  // ladder.
  if (own.sips === 0 && own.cups > 0) return `Any news of\nthe ${omenNumber(own.cups - 1)}?`;
  return own.sips === 0 ? 'Three in a row.' : undefined;
}

/** The one special rule is said above the board when it first matters. */
export const ruleFor = ({ table, over, thinks, own }: Now) =>
  !over && !thinks && table.laid[table.next].length === MOST && own.cups === 0 && own.sips < 2
    ? 'Three biscuits each, no more: your oldest one moves now.'
    : undefined;

/** What a screen reader says of a field. */
export function describe({ table: { laid, next, sugar }, seat: { guest } }: Now, field: number) {
  const name = NAMES[field].replace(/^./, (letter) => letter.toUpperCase());
  if (sugar.includes(field)) return `${name}: sugar`;
  // 0 for your side, 1 for the other, and -1 if no biscuit lies there.
  const side = laid.findIndex((own) => own.includes(field));
  if (side < 0) return `${name}: empty`;
  const whose = guest === 'friend' ? ['stick', 'ring'] : ['your stick', `the ${GUESTS[guest].toLowerCase()}’s ring`];
  // Only the side whose turn it is can have a biscuit about to leave, and only with three laid.
  // With 0, 1, 5 and you to move, field 0 reads "Far left: your stick, leaves next".
  const leaves = side === next && laid[side].length === MOST && laid[side][0] === field;
  return `${name}: ${whose[side]}${leaves ? ', leaves next' : ''}`;
}

/**
 * With 2 sips gone, 3 are left of the 5.
 */
export const sipsLeft = ({ sips }: Pick<Own, 'sips'>) => SIPS - sips;
