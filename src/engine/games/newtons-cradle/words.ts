import { counted } from '@/kit/numbers/counted';
import { type CradleEvent, ENOUGH, type Kept, kindOf } from './cradle';
import { BALLS } from './looks';

/** What a round begins with. */
export function beginningOf({ round, rows, done, swings }: Kept) {
  if (done || (swings && rows === 1)) return undefined;
  switch (kindOf(round)) {
    case 'rows':
      return rows === 1 ? 'Pull a ball to the side, and let go.' : 'Let a ball go, and leave them a minute.';
    case 'magnet':
      return 'The red cap is a magnet. Bring it a ball.';
    case 'putty':
      return 'The green one is putty. Send it a ball.';
    case 'endless':
      return 'Let one go. This row is a little longer.';
    case 'lamps':
      return 'Each clack makes some light.';
    case 'egg':
      return 'The last one is an egg. Gently.';
  }
}

/** Balls away, where one hardly hears a clack any more. */
const GONE = 22;

/** What is said of an event, if anything. `clacks` are those of the first row since it was last touched. */
export function lineFor(event: CradleEvent, { round, rows, lit, done }: Kept, clacks: number) {
  switch (event.what) {
    case 'clack':
      if (done || event.row > 0) return;
      if (kindOf(round) === 'rows' && rows === 1 && clacks === 8) return 'Pull the frame towards you. There is another.';
      // three from one side reach the middle
      if (kindOf(round) === 'lamps' && clacks === 24 && lit[2] === 0) return 'The middle one stays dark. Let three go.';
      return;
    case 'another':
      return event.count === 2 ? 'It swings a hair slower. Leave them a minute.' : undefined;
    case 'sticks':
      return event.held === 1 ? 'It stays. Now send it the others.' : undefined;
    case 'blow':
      return event.blows === 1 ? 'It has swallowed the clack. Again.' : undefined;
    case 'plop':
      return 'It has had enough. Try the other four.';
    case 'runs':
      return event.far === GONE && !done ? 'Off it goes. Give it a moment.' : undefined;
    case 'ducks':
      return 'Somebody in there has ducked. Softer.';
    case 'knock':
      return event.knocks === 1 ? 'Something knocks back.' : undefined;
  }
}

const NUMBERS = ['none', 'one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten'];
const capital = (word: string) => word[0].toUpperCase() + word.slice(1);

/** The dry line after an end. */
export function endOf({ round }: Kept, home?: { sent: number; back: number }) {
  switch (kindOf(round)) {
    case 'rows':
      return 'All as one. It took them a minute.';
    case 'magnet':
      return 'Five balls, and none of them hangs straight.';
    case 'putty':
      return 'Four will do.';
    case 'endless':
      return home ? `You sent ${NUMBERS[home.sent] ?? 'many'}. ${capital(NUMBERS[home.back])} came back.` : 'Who is at the other end?';
    case 'lamps':
      return 'The moth thinks it is for her.';
    case 'egg':
      return 'Good morning.';
  }
}

/** For those who can't see it. */
export function labelFor(kept: Kept) {
  const { round, rows, held, blows, lit, knocks, swings, done } = kept;
  const cradle = () => {
    switch (kindOf(round)) {
      case 'rows':
        return rows === 1 ? 'Newton’s cradle, five balls' : `${rows} Newton’s cradles, one behind the other`;
      case 'magnet':
        return `Cradle with a magnet, which holds ${counted(held, 'ball')} of five`;
      case 'putty':
        return blows < ENOUGH ? 'Cradle whose last ball is putty' : 'Cradle with four balls, and putty on the wood';
      case 'endless':
        return 'A row of balls that leads out of the picture';
      case 'lamps':
        return `Cradle of lamps, ${lit.filter((glow) => glow === 1).length} of ${BALLS} lit`;
      case 'egg':
        return done
          ? 'Cradle with an eggshell, and a chick on the rail'
          : `Cradle whose last ball is an egg. ${counted(knocks, 'knock')} from inside`;
    }
  };
  return `${cradle()}, ${swings ? 'swinging' : 'at rest'}`;
}
