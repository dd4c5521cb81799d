import type { Spot } from './looks';
import { type Kept, type Kind, kindOf, type LeafEvent } from './world';

/** Where it lies, by what it lies on. */
const PLACES: Record<Spot, readonly [name: string, lies: string, says: string]> = {
  pond: ['a pond', 'on the pond', 'It floats. Small leaves are good at that.'],
  hat: ['a hat', 'on the hat', 'The hat was taken.'],
  book: ['an open book', 'in the book', 'Page 214, for later.'],
  dog: ['a dog', 'on the dog’s nose', 'Bless you.'],
  cup: ['a cup', 'in the cup', 'Maple tea.'],
  mushroom: ['a mushroom', 'on the mushroom', 'It bounced twice.'],
  boat: ['a paper boat', 'in the boat', 'A passenger, at last.'],
  snail: ['a snail', 'on the snail', 'It changed nothing about its plans.'],
  window: ['a window', 'on the window sill', 'The cat had seen it coming.'],
  drum: ['a drum', 'on the drum', 'Three beats, and a rest.'],
  frog: ['a frog', 'on the frog', 'The frog took it along.'],
  hedgehog: ['a hedgehog', 'on the hedgehog', 'Well pinned.'],
  pillow: ['a pillow', 'on the pillow', 'Good night, leaf.'],
  letters: ['a letter box', 'on the letter box', 'No stamp needed.'],
  pie: ['a pie', 'on the pie', 'Now it is decorated.'],
  duck: ['a duck', 'on the duck', 'The duck has a sail now.'],
  turtle: ['a turtle', 'on the turtle', 'A roof on the roof.'],
  pumpkin: ['a pumpkin', 'on the pumpkin', 'Orange on orange.'],
  sheep: ['a sheep', 'on the sheep', 'Softer than the ground.'],
  boot: ['a boot', 'on the boot', 'The other boot got nothing.'],
  stump: ['a tree stump', 'on the stump', 'The old tree has a leaf again.'],
  ball: ['a ball', 'on the ball', 'That was enough to start it rolling.'],
  nest: ['a nest', 'in the nest', 'A blanket for three.'],
  wagon: ['a toy wagon', 'in the wagon', 'All aboard.'],
  clock: ['an alarm clock', 'on the alarm clock', 'Right on time.'],
  ladybird: ['a ladybird', 'on the ladybird', 'Under cover.'],
  gnome: ['a garden gnome', 'on the gnome’s hat', 'The gnome did not blink.'],
  teapot: ['a teapot', 'on the teapot', 'It keeps the tea warm. A little.'],
  bucket: ['a bucket', 'in the bucket', 'A very small lake.'],
  cactus: ['a cactus', 'on the cactus', 'The cactus finally has a leaf.'],
};
const ALL = Object.keys(PLACES).length;

const DRINKS: Partial<Record<Spot, string>> = {
  dog: 'The dog was thirsty.',
  snail: 'Dew for a week, if you are a snail.',
  frog: 'The frog drank it in one gulp.',
  hedgehog: 'The hedgehog was thirsty, too.',
  window: 'The cat prefers it fresh.',
};

const THING: Partial<Record<Kind, string>> = { seed: 'A maple seed', pair: 'Two leaves', dew: 'A leaf with a drop of dew' };
const LESSONS: Record<Kind, string> = {
  leaf: 'Stroke the air beside the leaf.',
  web: 'Blow it off. There are webs on the way.',
  seed: 'A maple seed. Wind it up with a breeze.',
  pair: 'Two leaves. Blow one to the other.',
  webs: 'Blow it off. There are four webs.',
  dew: 'Dew in the leaf. Blow gently, or it spills.',
};

export const beginning = ({ does, round, used }: Kept) =>
  does === 'hangs' ? (used ? 'Yesterday’s leaf is in use, down there.' : LESSONS[kindOf(round)]) : undefined;

export function lineFor({ what }: LeafEvent, { round }: Kept) {
  if (what === 'strains') return 'It holds on. Stroke the air.';
  if (what === 'web') return 'Pull the leaf back, and let go.';
  if (what === 'spills') return 'Spilled. The twigs have more.';
  if (what === 'lets go' && round === 0) return 'Slow strokes carry it. Quick ones turn it over.';
  if (what === 'ground') return round < 2 ? 'Almost down. Choose a place.' : undefined;
}

/** What is said of where it came to lie, once the place has answered. */
export function ending({ spot, fresh, dew }: LeafEvent, { round, found }: Kept, danced: number) {
  const kind = kindOf(round);
  const count = fresh ? ` ${found.length} of ${ALL} places.` : '';
  if (spot) return (dew ? (DRINKS[spot] ?? 'Dew, delivered.') : PLACES[spot][2]) + count;
  if (kind === 'seed') return 'That will be a tree. Come back in forty years.';
  if (kind === 'pair' && danced > 5) return `They danced for ${danced} seconds.`;
  return 'On the grass, with all the others.';
}

export function labelFor({ does, round, spot }: Kept, kind?: Spot) {
  const thing = THING[kindOf(round)] ?? 'A maple leaf';
  if (does === 'hangs') return `${thing} on a twig, high up`;
  if (does === 'falls') return `${thing} on the way down`;
  return `${thing} ${spot >= 0 && kind ? PLACES[kind][1] : 'on the grass'}`;
}

/** What lies below, from left to right. */
export const below = (kinds: readonly Spot[]) => `Below, from left to right: ${kinds.map((kind) => PLACES[kind][0]).join(', ')}`;
