import { DUCK, type Kept, roundAt } from './rounds';
import type { RippleEvent } from './world';

/** What a new basin asks for, as far as it is new. */
const BEGINNINGS = [
  'Somewhere in here is a place that rings the bell.',
  'Two bells. A drop right under a bell won’t ring it.',
  'The duck has a bell, too.',
  'Only small drops here. Let them fall in time.',
  'The duck would like to hear the other bell.',
];

/** Once the rings stand still. */
const ENDINGS = [
  'They met under the bell. Now they are a glaze.',
  'Both of them, and neither moved.',
  'The duck had not expected that.',
  'Small drops, well timed.',
  'She will want to do that again.',
  'Nobody hurried.',
  'Now it is ice, as far as she is concerned.',
];

/** The water has leapt under a bell, but not high enough. */
export const nearly = ({ round }: Kept) =>
  roundAt(round).light ? 'Nearly. Small drops add up, if they fall in time.' : 'Nearly. Hold longer, and the drop grows heavier.';

/** To somebody who tries and tries: a drop from the bell shows where its rings meet, and that is the place. */
export const REST = 'Let it rest. The bell will show you where.';
export const there = ({ round }: Kept) =>
  roundAt(round).light ? 'There, where it leaps. Small drops, in time.' : 'There, where it leaps. A heavy drop, right there.';
export const canShow = ({ round, rung }: Kept) => roundAt(round).bells.some((bell) => bell !== DUCK && !rung.includes(bell));

export const FOUND = 'Somebody has been at the bowls overnight.';

export const beginning = ({ round, drops }: Kept) => (drops.length ? undefined : BEGINNINGS[round]);
export const ending = ({ round }: Kept) => ENDINGS[round < ENDINGS.length ? round : 1 + ((round - 1) % (ENDINGS.length - 1))];

const NAMES = ['The far bell', 'The near bell', 'The duck’s bell'];

/** The basin as it is read aloud. */
export function labelFor({ round, rung, set, bowls }: Kept) {
  const { bells, light } = roundAt(round);
  const state = bells.map((bell) => `${NAMES[bell]} ${rung.includes(bell) ? 'has rung' : 'is silent'}`).join(', ');
  const table = bowls.length ? ` ${bowls.length === 1 ? 'One glazed bowl stands' : `${bowls.length} glazed bowls stand`} beside it.` : '';
  if (set) return `Glazed basin ${round + 1}, its rings stand still.${table}`;
  return `Oval basin ${round + 1}, full of water. ${state}.${light ? ' Drops stay small.' : ''}${table}`;
}

/** Where one can let a drop fall without seeing it, as shares of the way to a heart and to the side. */
export const PLACES = [
  { label: 'far end', x: 0, y: -1 },
  { label: 'left side', x: -1, y: 0 },
  { label: 'middle', x: 0, y: 0 },
  { label: 'right side', x: 1, y: 0 },
  { label: 'near end', x: 0, y: 1 },
] as const;

/** What cannot be seen: where the water leaps, who rings, and where the duck is. */
export function saidOf(event: RippleEvent) {
  if (event.what === 'bell') return `${NAMES[event.bell]} rings.`;
  if (event.what === 'leap')
    return `The water leaps at the ${event.heart ? 'near' : 'far'} end, ${event.high > 0.6 ? 'almost high enough' : 'a little'}.`;
  if (event.what !== 'drifted') return;
  const [x, y] = event.kept.duck;
  const place = Math.abs(y) > 0.5 ? (y < 0 ? 'far end' : 'near end') : Math.abs(x) < 0.25 ? 'middle' : x < 0 ? 'left side' : 'right side';
  return `The duck floats at the ${place}.`;
}
