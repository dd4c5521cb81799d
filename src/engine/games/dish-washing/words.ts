/*
 * Picks the words for the state of the sink and for what happens in it. Most functions read only
 * `Kept`: `stack` chooses the set of dishes and `at` is the place in `ORDER`, from which `piece`
 * gets a number for `wareOf`, or the pan. `lineFor` and `saidFor` start from an event instead, and
 * give undefined where there is nothing to say.
 */
import { type DishEvent, foodOn, type Kept, lostIn, ORDER, PIECES, racked } from './sim';
import { wareOf } from './ware';

/**
 * Undefined once `at` has reached the end of `ORDER`; callers take that to mean that only water is
 * left.
 */
const piece = ({ at }: Kept) => ORDER[at];

const LEFT = { fat: 'sauce', berries: 'berries', egg: 'dried egg', chocolate: 'hard chocolate' };
/** What each piece wants, where it is the first of its kind. */
const WANTS: Record<number, string> = {
  1: 'Tea rings. Go round and round.',
  3: 'Berries. Give it a whirl.',
  4: 'Up and down, against the light.',
  5: 'Dried on. Rest the sponge on it.',
  8: 'It has soaked. Peel it from the edge.',
};
export function wantsFor({ stack, at }: Kept) {
  if (at === ORDER.length) return 'Pull the plug.';
  // The first stack teaches, so it looks up each place; later stacks get only the hint for the
  // last one. Places without an entry give undefined.
  if (stack === 0 || at === ORDER.length - 1) return WANTS[at];
  if (stack === 1 && at === 0) return 'Chocolate, set hard. Knock on it.';
}

/** What was forgotten under the foam, and what is said about it, in the order of `lostIn`. */
const LOST = [
  ['A forgotten teaspoon', 'It has had a long bath.'],
  ['A small rubber duck', 'The lifeguard may go home.'],
  ['A gold ring', 'Somebody will be very glad.'],
  ['A small key', 'It belongs to a very small suitcase.'],
] as const;
export const foundFor = ({ stack }: Kept) => LOST[lostIn(stack)][1];

/** What lies in the sink. */
export function labelFor(kept: Kept) {
  // Tested first, as an empty sink needs no piece looked up.
  if (kept.empty) return `An empty sink. ${LOST[lostIn(kept.stack)][0]} lies on the drain.`;
  const lies = piece(kept);
  const stands = `${racked(kept.at)} of ${PIECES} pieces in the rack.`;
  if (lies === undefined) return `A sink of soapy water. ${stands}`;
  if (lies === 'pan') return `A pan with a burnt bottom${kept.at > 2 ? ', soaked' : ''}. ${stands}`;
  const ware = wareOf(kept.stack, lies);
  if (ware === 'cup') return `A cup with rings of tea. ${stands}`;
  if (ware === 'glass') return `A glass with dried strawberry milk. ${stands}`;
  // Only plates get this far, so `foodOn` is asked about nothing else. The same food on well and
  // rim is named once.
  const [well, rim] = foodOn(kept.stack, lies);
  return `A plate with ${LEFT[well]}${rim === well ? '' : ` and ${LEFT[rim]}`}. ${stands}`;
}

export function deedFor(kept: Kept) {
  const lies = piece(kept);
  if (lies === undefined) return 'Pull the plug';
  return lies === 'pan' ? 'Pull off what has burnt' : 'Wash it';
}

/** One dry line about what just happened. */
export function lineFor({ what }: DishEvent, kept: Kept) {
  if (what === 'holds') return 'It won’t. Let it soak.';
  if (what === 'off') return 'It came off in one piece.';
  if (what === 'bare') return 'Pull the plug.';
  if (what === 'plug') return '';
  if (what === 'glass') return kept.stack === 0 ? 'Now a finger, round its rim.' : undefined;
  // A landing with no hint gives an empty string, not the undefined of events that have no line.
  if (what === 'lands') return wantsFor(kept) ?? '';
}

export function saidFor(event: DishEvent) {
  if (event.what === 'clean') return 'Clean. A painted picture shows.';
  if (event.what === 'glass') return 'Clear. The light falls through it.';
  // `n` counts from zero, so the first clink says 1.
  if (event.what === 'clink') return `${event.n + 1} of ${PIECES} pieces in the rack.`;
  if (event.what === 'plug') return 'The water turns, and runs out.';
  if (event.what === 'soaks') return 'The pan soaks beside the sink.';
}
