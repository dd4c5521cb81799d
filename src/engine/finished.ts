/*
 * Gives finished things the names under which a collection can show them. A round picks its name
 * by position and starts over after the last, so the order of a list is part of the data: a name
 * put in the middle shifts the names of later rounds, also for items that are kept only as a
 * number. Items in other forms pass through nameOfFinished, which leaves what it does not
 * recognise as it is. A game without an entry in the measures yields undefined there.
 */
import { TUNES } from './shared/voice/tunes';

/** What people call the things that they finish, in the order of their rounds: so they stand in the collection. */
const THINGS = {
  'car-wash': ['The small red car', 'The taxi from the desert', 'The car from the ski hut', 'The honeymoon car'],
  'dog-wash': [
    'The brown dog',
    'The spotted dog',
    'The honey-coloured dog',
    'The black dog',
    'The red and white dog',
    'The grey dog',
    'The white dog',
    'The chocolate dog',
  ],
  'dust-off': [
    'The jar with the runners',
    'The bowl with the dolphins',
    'The amphora with the jugglers',
    'The jug with the frogs',
    'The mixing bowl with the cranes',
    'The amphora with the dolphins',
    'The jar with the frogs',
    'The bowl with the jugglers',
    'The jug with the runners',
    'The mixing bowl with the dolphins',
    'The amphora with the cranes',
    'The jar with the jugglers',
  ],
  'glass-smash': [
    'The thin window',
    'The double window',
    'The yellow safety glass',
    'The singing glass',
    'The thick glass',
    'The mirror glass',
    'The tall window',
    'The round mirror',
    'The blue safety glass',
    'The green block',
    'The window made of all ten',
  ],
  'ice-melt': [
    'A duck',
    'A frog',
    'Three ducklings',
    'A lantern',
    'A letter in a bottle',
    'A water lily',
    'A small whale',
    'A bell on a buoy',
    'A seal',
    'A snowman',
    'A goldfish',
    'A penguin',
    'A butterfly',
    'A snail',
    'A small star',
    'A dinosaur',
    'A chameleon',
    'A swan of ice',
    'A robin',
    'A small elephant',
  ],
  'pool-skimming': [
    'The pool with the ducks',
    'The pool with a swimmer',
    'The turtle’s pool',
    'The pool with the ball',
    'The hedgehog’s pool',
    'The pool in the wind',
    'The swimmers’ pool',
    'The pool with the dogs',
    'The pool with the turtles',
    'The pool with the hedgehogs',
    'The pool with the otters',
    'The autumn pool',
  ],
  'power-wash': [
    'The patio',
    'The jetty',
    'The school yard',
    'The old ferry',
    'The old bath',
    'The tree house',
    'The station steps',
    'The lighthouse door',
  ],
  'rust-polish': [
    'The spanner',
    'The doorbell',
    'The fan',
    'The magnet',
    'The kettle',
    'The gong',
    'The bugle',
    'The padlock',
    'The wind chime',
    'The saw',
    'The string of bells',
    'The pendulum',
    'The flat iron',
    'The spoon',
  ],
  'window-cleaning': [
    'The cottage by the sea',
    'The cabin in the mountains',
    'The bakery',
    'The night train',
    'The room under the roof',
    'The houseboat',
    'The winter hut',
    'The garden room',
    'The farm kitchen',
    'The desert inn',
    'The hut on the island',
    'The tea house',
    'The balloon workshop',
    'The vineyard',
    'The room high over the city',
  ],
} as const;

/** The thing of a round; after the last one they come again. */
export const thingOf = (game: keyof typeof THINGS, round: number): string => THINGS[game][round % THINGS[game].length];

/** Phones hold things from a time when games handed over numbers and short names. */
export function nameOfFinished(game: string, item: string) {
  // Kept numbers count from one, rounds from zero. For the car wash, 3 becomes round 2, the car
  // from the ski hut, and 5 wraps round to the small red car. Both conditions are needed: a number
  // from a game without a list stays a number, and an item that is already a name is not looked
  // up.
  if (game in THINGS && /^\d+$/.test(item)) return thingOf(game as keyof typeof THINGS, Number(item) - 1);
  // For the kalimba the item may be the id of a tune, which is exchanged for its title. If no tune
  // has that id, the item is returned, so a title that was kept as such survives.
  return game === 'kalimba' ? (TUNES.find(({ id }) => id === item)?.title ?? item) : item;
}

/** In what a best is measured, where it is not simply a number of things. */
export const MEASURES: Readonly<Record<string, 's' | 'm' | 'cm' | 'kg'>> = {
  'fidget-spinner': 's',
  'fruit-merge': 'kg',
  'paper-plane': 'm',
};

