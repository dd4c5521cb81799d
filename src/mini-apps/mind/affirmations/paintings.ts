import { artPictures } from '@/generated/pictures';
import { hashSeed, rng } from '@/kit';
import type { Picture } from '@/kit/look/art';
import type { AffirmationCard } from './cards';

const OWN = Object.entries(artPictures)
  .filter(([name]) => name.startsWith('affirmation-mine-'))
  .map(([, picture]) => picture);

/** `zoom` is how much larger than the card it is, `shift` which part of it the card shows, from 0 to 1. */
export type Painting = { picture: Picture; mirrored: boolean; zoom: number; shift: number };

/** Every card that comes with the app has a painting of its own. Own cards share a few, and each shows another part of one. */
export function paintingOf({ id, theme }: Pick<AffirmationCard, 'id' | 'theme'>): Painting {
  if (theme !== 'mine')
    return { picture: artPictures[`affirmation-${id}` as keyof typeof artPictures], mirrored: false, zoom: 1, shift: 0 };
  const next = rng(hashSeed(id));
  return { picture: OWN[Math.floor(next() * OWN.length)], mirrored: next() < 0.5, zoom: 1 + 0.16 * next(), shift: next() };
}
