import type { Doodle } from './doodles';
import type { Frame, Wall } from './room';
import type { ViewName } from './views';
import type { VisitorName } from './visitors';

export type WindowLook = {
  /** Whose window it is, as it is read aloud. */
  name: string;
  view: ViewName;
  wall: Wall;
  frame: Frame;
  /** What somebody drew in the dirt. */
  doodle: Doodle;
  visitor: VisitorName;
  /** What the visitor does. */
  says: string;
  /** What is written on a note that has to come off first. */
  note?: readonly string[];
};

export const WINDOWS: readonly WindowLook[] = [
  {
    name: 'the cottage by the sea',
    view: 'lighthouse',
    wall: 'mint',
    frame: 'pine',
    doodle: 'smile',
    visitor: 'gull',
    says: 'A gull lands on the sill.',
  },
  {
    name: 'the cabin in the mountains',
    view: 'cabin',
    wall: 'sand',
    frame: 'walnut',
    doodle: 'fish',
    visitor: 'squirrel',
    says: 'A squirrel looks in.',
    note: ['Back soon.', 'Gone for nuts.'],
  },
  {
    name: 'the bakery',
    view: 'bakery',
    wall: 'rose',
    frame: 'white',
    doodle: 'heart',
    visitor: 'neighbour',
    says: 'The neighbour waves to you.',
    note: ['Sold out.', 'It was good.'],
  },
  {
    name: 'the night train',
    view: 'train',
    wall: 'sky',
    frame: 'green',
    doodle: 'star',
    visitor: 'guard',
    says: 'The guard waves from the platform.',
  },
  {
    name: 'the room under the roof',
    view: 'roofs',
    wall: 'cream',
    frame: 'white',
    doodle: 'house',
    visitor: 'cat',
    says: 'The cat wants to come in.',
    note: ['Lost: one grey cat.', 'Answers', 'to nothing.'],
  },
  { name: 'the houseboat', view: 'canal', wall: 'sky', frame: 'pine', doodle: 'boat', visitor: 'duck', says: 'A duck comes by.' },
  {
    name: 'the winter hut',
    view: 'winter',
    wall: 'rose',
    frame: 'walnut',
    doodle: 'heart',
    visitor: 'robin',
    says: 'A robin lands on the sill.',
    note: ['Wet paint.', 'Since October.'],
  },
  {
    name: 'the garden room',
    view: 'garden',
    wall: 'mint',
    frame: 'white',
    doodle: 'smile',
    visitor: 'gardener',
    says: 'The gardener waves to you.',
    note: ['Please do not', 'water the gnome.'],
  },
  {
    name: 'the farm kitchen',
    view: 'farm',
    wall: 'cream',
    frame: 'green',
    doodle: 'house',
    visitor: 'dog',
    says: 'The dog wags its tail.',
  },
  {
    name: 'the desert inn',
    view: 'desert',
    wall: 'sand',
    frame: 'pine',
    doodle: 'star',
    visitor: 'owl',
    says: 'A little owl turns its head.',
    note: ['Quiet, please.', 'Owl on duty.'],
  },
  {
    name: 'the hut on the island',
    view: 'island',
    wall: 'sky',
    frame: 'white',
    doodle: 'fish',
    visitor: 'parrot',
    says: 'A parrot lands on the sill.',
    note: ['Whatever it says,', 'it was not us.'],
  },
  {
    name: 'the tea house',
    view: 'teahouse',
    wall: 'mint',
    frame: 'walnut',
    doodle: 'boat',
    visitor: 'cat',
    says: 'The cat is here again.',
    note: ['Found: one cat.', 'Please collect.'],
  },
  {
    name: 'the balloon workshop',
    view: 'balloons',
    wall: 'cream',
    frame: 'pine',
    doodle: 'smile',
    visitor: 'sparrow',
    says: 'A sparrow lands on the sill.',
  },
  {
    name: 'the vineyard',
    view: 'vineyard',
    wall: 'rose',
    frame: 'green',
    doodle: 'heart',
    visitor: 'dog',
    says: 'The dog has found you.',
    note: ['Beware of the dog.', 'He wants to play.'],
  },
  {
    name: 'the room high over the city',
    view: 'tower',
    wall: 'sky',
    frame: 'white',
    doodle: 'star',
    visitor: 'cleaner',
    says: 'Another window cleaner salutes you.',
    note: ['Windows cleaned.', 'Ask outside.'],
  },
];

/** After the last one the first is dirty again. */
export const windowAt = (number: number) => WINDOWS[number % WINDOWS.length];
