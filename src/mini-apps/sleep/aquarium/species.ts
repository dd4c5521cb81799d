import { type Colour, parseColor, WHITE } from '@/kit/numbers/colour';

export type SpeciesId = 'neon' | 'guppy' | 'clown' | 'gold' | 'angel' | 'betta' | 'tang';

export type FishSpecies = {
  id: SpeciesId;
  name: string;
  blurb: string;
  /** Body length in points at scene scale 1, and the body's height as a part of it. */
  len: number;
  h: number;
  top: Colour;
  belly: Colour;
  fin: Colour;
  /** 0 forked, 1 paddle, 2 veil, 3 fan, 4 short. */
  tail: 0 | 1 | 2 | 3 | 4;
  /** Swims in a shoal with its own kind. */
  school: boolean;
  /** A factor on the tank's top speed. */
  speed: number;
  /** The most of this species that one tank holds. */
  max: number;
};

const hex = (text: string) => parseColor(text) ?? WHITE;

/** A fish keeps its species as a number: a place in this list. */
export const SPECIES: readonly FishSpecies[] = [
  {
    id: 'neon',
    name: 'Neon Tetra',
    blurb: 'Tiny, glowing and happiest in a big shoal.',
    ...{ len: 24, h: 0.3, top: hex('#7F95B0'), belly: hex('#E7EEF5'), fin: hex('#D8E8FF') },
    ...{ tail: 0, school: true, speed: 1.15, max: 16 },
  },
  {
    id: 'guppy',
    name: 'Guppy',
    blurb: 'A small fish with a big, painted fan of a tail.',
    ...{ len: 22, h: 0.32, top: hex('#9AA59A'), belly: hex('#E3E8DD'), fin: hex('#FF8A3D') },
    ...{ tail: 3, school: true, speed: 1, max: 12 },
  },
  {
    id: 'clown',
    name: 'Clownfish',
    blurb: 'Bright orange with three white bands; bobs about busily.',
    ...{ len: 34, h: 0.44, top: hex('#F25C05'), belly: hex('#FF9A3C'), fin: hex('#FF8A2A') },
    ...{ tail: 1, school: false, speed: 0.8, max: 6 },
  },
  {
    id: 'gold',
    name: 'Goldfish',
    blurb: 'Round, gentle and trailing a soft double tail.',
    ...{ len: 40, h: 0.55, top: hex('#F07A12'), belly: hex('#FFC864'), fin: hex('#FFB04A') },
    ...{ tail: 2, school: false, speed: 0.65, max: 6 },
  },
  {
    id: 'angel',
    name: 'Angelfish',
    blurb: 'Tall and graceful, gliding with long trailing fins.',
    ...{ len: 38, h: 0.9, top: hex('#AEB6BE'), belly: hex('#EEF1F2'), fin: hex('#D9DFE4') },
    ...{ tail: 4, school: false, speed: 0.55, max: 4 },
  },
  {
    id: 'betta',
    name: 'Betta',
    blurb: 'A slow swimmer wrapped in flowing velvet fins.',
    ...{ len: 36, h: 0.36, top: hex('#2338A8'), belly: hex('#4D63D6'), fin: hex('#C4264E') },
    ...{ tail: 2, school: false, speed: 0.45, max: 3 },
  },
  {
    id: 'tang',
    name: 'Blue Tang',
    blurb: 'Royal blue with a sunny yellow tail.',
    ...{ len: 42, h: 0.6, top: hex('#1546B8'), belly: hex('#2C78F0'), fin: hex('#1B3E9E') },
    ...{ tail: 0, school: false, speed: 0.9, max: 4 },
  },
];

export const DEFAULT_COUNTS: Readonly<Record<SpeciesId, number>> = { neon: 9, guppy: 0, clown: 2, gold: 1, angel: 1, betta: 0, tang: 1 };
