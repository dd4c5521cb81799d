/*
 * Holds the words of the game and picks them by the kind of garden, which comes from the round, or
 * by the event. Nothing is stored here: every function reads what it needs from the kept state or
 * the event it is given.
 */
import { type Kind, kindOf } from './gardens';
import type { Kept, LawnEvent } from './world';

const BEGINS: Readonly<Record<Kind, string>> = {
  hedgehog: 'Lead the mower with a finger.',
  hen: 'A hen is sitting in there. Mow around her.',
  rope: 'Mow in circles. The rope does the rest.',
  clocks: 'Dandelion clocks. Go slowly, or they fly.',
  chick: 'The egg has hatched. Go slowly: the chick follows you.',
  sheep: 'Out of petrol. Lead the sheep with a daisy.',
};
/**
 * Once a single place has been mown there is no hint any more, also when a half mown garden is
 * opened again.
 */
export const beginsWith = ({ round, path }: Kept) => (path.length > 0 ? undefined : BEGINS[kindOf(round)]);

export function lineFor(event: LawnEvent) {
  // Events without a case give undefined, which means that there is nothing to say.
  switch (event.what) {
    case 'wakes':
      return 'A hedgehog. He was just leaving.';
    case 'missed':
      return 'Too quick: some of it only ducked.';
    case 'lost':
      return 'The chick has lost you. Go back for it.';
    case 'clucks':
      return 'She is not getting up.';
  }
}

/** What one sees from above. */
export function endingOf({ round, flown }: Kept, copied: boolean) {
  const kind = kindOf(round);
  // Comes before the copied lawn, so this garden always tells about its clocks. Twelve flown still
  // count as none; the thirteenth changes the line. The early return is also why the record below
  // can do without 'clocks'.
  if (kind === 'clocks') return flown > 12 ? 'Next door turned yellow. They think it was the wind.' : 'Not one flew over the hedge.';
  if (copied) return 'Next door copied your last lawn. Nearly.';
  return {
    hedgehog: 'The whole street can see it from upstairs.',
    hen: 'She left the egg with you.',
    rope: 'From up here it looks like a record.',
    chick: 'It walked every row twice.',
    sheep: 'She would like to know when it grows back.',
  }[kind];
}

const LAWNS: Readonly<Record<Kind, string>> = {
  hedgehog: 'A lawn',
  hen: 'A lawn with a hen in it',
  rope: 'A round lawn with a post in its middle',
  clocks: 'A lawn white with dandelion clocks',
  chick: 'A lawn, and a chick behind the mower',
  sheep: 'A lawn, and a sheep instead of the mower',
};
export const describe = ({ round, path, done }: Kept) =>
  `${LAWNS[kindOf(round)]}: ${done ? 'mown' : path.length > 0 ? 'mown in part' : 'the grass is tall'}`;
