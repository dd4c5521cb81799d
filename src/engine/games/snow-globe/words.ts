import { counted } from '@/kit/numbers/counted';
import { heapsOf, WHOLE } from './balls';
import type { GlobeEvent, Kept } from './globe';
import { lightsIn, villageOf } from './village';

/** What else one can do is said once a fall is over, if nobody has found it. */
const HINTS: Record<number, string> = { 1: 'Turn the globe, find the hare, and knock.', 2: 'There is a key in its base. Wind it.' };
/** What becomes of gathered snow, ball by ball. */
const PILED = ['', 'One more on top.', 'He still wants a head.', 'He is new here.'];
/** A game of hide and seek, by how often he was found. */
const FOUND = ['He wants to go again.', 'Found. He hides again.', 'Found him again. Once more.', 'He gives up, and runs a lap.'];

export function lineFor(event: GlobeEvent, { falls, air, found, wound, beat, tune }: Kept) {
  switch (event.what) {
    case 'waits':
      return falls === 0 && air > 0.6 ? 'Rest a finger on the glass.' : undefined;
    case 'gathers':
      return '';
    case 'changed':
      return event.say;
    case 'piled':
      return PILED[event.balls];
    case 'found':
      return FOUND[event.times];
    case 'nose':
      return 'He has his nose back.';
    case 'settled':
      return (falls === 1 && found > 0) || (falls === 2 && wound + beat + tune > 0) ? undefined : HINTS[falls];
    case 'asleep':
      return 'They are all asleep.';
  }
}

/** What only the ear needs: others see it. */
const HEARD: Partial<Record<GlobeEvent['what'], string>> = {
  shaken: 'The snow whirls up.',
  settled: 'The snow has settled. It snows outside, too.',
  home: 'A window is lit.',
  stolen: 'The hare has his nose.',
  slips: 'Snow slips off.',
  'run-down': 'The tune has run down.',
};
const PILED_UNSEEN = [
  '',
  'A ball of snow lies on the ground.',
  'A second ball lies on the first.',
  'A small snowman stands there, with a hat.',
];
export const heardFor = (event: GlobeEvent) => (event.what === 'piled' ? PILED_UNSEEN[event.balls] : HEARD[event.what]);

export function labelFor({ changes, out, air, thief, heaps }: Kept) {
  const village = villageOf(changes, out);
  const [houses, lights] = [village.houses.length, lightsIn(village)];
  const snow = air > 0 ? 'Snow is falling' : 'The snow has settled';
  const made = heapsOf(heaps).filter(({ balls }) => balls === WHOLE).length;
  const yours = made ? ` ${counted(made, 'snowman', 'snowmen')} of yours.` : '';
  const nose = thief ? ' The snowman has no nose.' : '';
  return `Snow globe with ${counted(houses, 'house')}, ${counted(lights, 'lit window')}. ${snow}.${nose}${yours}`;
}
