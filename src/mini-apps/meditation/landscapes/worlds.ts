import type { artPictures } from '@/generated/pictures';

export type Landscape = Extract<keyof typeof artPictures, `land-${string}-${'dark' | 'light'}`>;

/** What grows on a ridge. Heights are in px, shares from 0 to 1. */
export type Cover = {
  ground: 'grass' | 'rock' | 'sand';
  /** Without trees if not given. */
  trees?: 'firs' | 'crowns';
  tall?: number;
  dense?: number;
};

export type Front = 'reeds' | 'grass' | 'flowers' | 'stones';

export type Ridge = [base: number, height: number, frequency: number, phase: number, colour: string];

/** One painted landscape. Heights and places are shares of the picture; colours are #RRGGBB. */
export type WorldSpec = {
  picture: Landscape;
  top: string;
  mid: string;
  low: string;
  horizon: number;
  bottom: string;
  /** A `veiled` one is only a glow, where the practice has a light of its own. */
  sun?: { x: number; y: number; r: number; color: string; amt: number; veiled?: boolean };
  ridges?: Ridge[];
  water?: { y: number; color: string };
  grain?: number;
  vignette?: number;
  /** One for each ridge: grass if not given. */
  covers?: Cover[];
  /** What stands before everything else, at the lower edge. */
  front?: Front;
  /** How many stars there are, from 0 to 1. */
  stars?: number;
};

/** The strongest grain of a landscape. */
export const GRAIN = 0.035;

type Form = Omit<WorldSpec, 'picture'>;

export type WorldPair = { dark: WorldSpec; light: WorldSpec };

type Land = Pick<WorldSpec, 'covers' | 'front'>;

/** Both forms show the same place. */
function pair(id: string, land: Land, dark: Form, light: Form): WorldPair {
  return {
    dark: { picture: `land-${id}-dark` as Landscape, grain: GRAIN, stars: 1, ...land, ...dark },
    light: { picture: `land-${id}-light` as Landscape, grain: 0.025, ...land, ...light },
  };
}

/** By the id of a mini-app. */
export const WORLDS = {
  'meditation-timer': pair(
    'meditation-timer',
    { covers: [{ ground: 'rock' }, { ground: 'grass', trees: 'firs', tall: 20, dense: 1 }, { ground: 'grass' }], front: 'reeds' },
    {
      top: '#0C1519',
      mid: '#172A2F',
      low: '#3A4A45',
      horizon: 0.64,
      bottom: '#0B1416',
      sun: { x: 0.5, y: 0.64, r: 0.16, color: '#C98A52', amt: 0.55 },
      ridges: [
        [0.64, 0.12, 1.3, 1.2, '#22363A'],
        [0.65, 0.07, 2.4, 4.1, '#18292C'],
        [1, 0.05, 3.2, 2, '#0E1A1C'],
      ],
      water: { y: 0.65, color: '#0F2024' },
      vignette: 0.3,
    },
    {
      top: '#E4ECEC',
      mid: '#EEF0EA',
      low: '#F6E3CC',
      horizon: 0.64,
      bottom: '#C9D5D1',
      sun: { x: 0.5, y: 0.63, r: 0.14, color: '#F7C58E', amt: 0.4 },
      ridges: [
        [0.64, 0.12, 1.3, 1.2, '#B4C6C3'],
        [0.65, 0.07, 2.4, 4.1, '#98B0AC'],
        [1, 0.05, 3.2, 2, '#B6C6C1'],
      ],
      water: { y: 0.65, color: '#C4D4D2' },
      vignette: 0.12,
    },
  ),
  'body-scan': pair(
    'body-scan',
    { covers: [{ ground: 'sand' }], front: 'stones' },
    {
      top: '#140D0A',
      mid: '#26170F',
      low: '#3E2617',
      horizon: 0.86,
      bottom: '#120B08',
      sun: { x: 0.5, y: 0.38, r: 0.3, color: '#7A3F1E', amt: 0.55 },
      ridges: [[0.87, 0, 1, 0, '#22150E']],
      vignette: 0.35,
    },
    {
      top: '#F4EBE1',
      mid: '#F1E1D1',
      low: '#EBD2BB',
      horizon: 0.86,
      bottom: '#D9BC9F',
      sun: { x: 0.5, y: 0.38, r: 0.3, color: '#FFE8C8', amt: 0.35 },
      ridges: [[0.87, 0, 1, 0, '#DCC2A6']],
      vignette: 0.12,
    },
  ),
  'progressive-muscle': pair(
    'progressive-muscle',
    {
      covers: [
        { ground: 'grass', trees: 'firs', tall: 24, dense: 1 },
        { ground: 'grass', trees: 'firs', tall: 44, dense: 0.8 },
        { ground: 'grass' },
      ],
      front: 'grass',
    },
    {
      top: '#0B1310',
      mid: '#132119',
      low: '#2A3C2B',
      horizon: 0.8,
      bottom: '#0A120E',
      sun: { x: 0.35, y: 0.78, r: 0.2, color: '#4F6A43', amt: 0.45 },
      ridges: [
        [0.8, 0.14, 2, 0.4, '#1A2A1F'],
        [0.84, 0.08, 3.1, 2.7, '#132119'],
        [1, 0.06, 4, 1.1, '#0C1611'],
      ],
      vignette: 0.3,
    },
    {
      top: '#EAF0E4',
      mid: '#E3EBDA',
      low: '#D6E2C9',
      horizon: 0.8,
      bottom: '#B9CBAA',
      sun: { x: 0.35, y: 0.75, r: 0.2, color: '#FFF6DC', amt: 0.35 },
      ridges: [
        [0.8, 0.14, 2, 0.4, '#C3D3B4'],
        [0.84, 0.08, 3.1, 2.7, '#AFC49D'],
        [1, 0.06, 4, 1.1, '#BFD0AE'],
      ],
      vignette: 0.12,
    },
  ),
  'loving-kindness': pair(
    'loving-kindness',
    {
      covers: [{ ground: 'grass' }, { ground: 'grass', trees: 'crowns', tall: 34, dense: 0.45 }, { ground: 'grass' }],
      front: 'flowers',
    },
    {
      top: '#170D10',
      mid: '#2B141A',
      low: '#5A2A2A',
      horizon: 0.76,
      bottom: '#160C0E',
      sun: { x: 0.5, y: 0.38, r: 0.24, color: '#7A3036', amt: 0.6 },
      ridges: [
        [0.77, 0.08, 1.6, 0.9, '#3A1A1F'],
        [0.82, 0.07, 2.6, 3.3, '#2A1216'],
        [1, 0.06, 3.4, 5, '#1C0D10'],
      ],
      vignette: 0.3,
    },
    {
      top: '#FBEDE9',
      mid: '#F8E0DA',
      low: '#F3CDC2',
      horizon: 0.76,
      bottom: '#E3B2A7',
      sun: { x: 0.5, y: 0.38, r: 0.24, color: '#FFE9E2', amt: 0.45 },
      ridges: [
        [0.77, 0.08, 1.6, 0.9, '#EBBDB3'],
        [0.82, 0.07, 2.6, 3.3, '#E0A99E'],
        [1, 0.06, 3.4, 5, '#E8B9AE'],
      ],
      vignette: 0.12,
    },
  ),
  'self-compassion': pair(
    'self-compassion',
    { covers: [{ ground: 'rock' }] },
    {
      top: '#0F151C',
      mid: '#1E2630',
      low: '#5C3E35',
      horizon: 0.62,
      bottom: '#0E1419',
      sun: { x: 0.5, y: 0.6, r: 0.13, color: '#C9805E', amt: 0.7, veiled: true },
      ridges: [[0.62, 0.035, 2.2, 1.7, '#2A2C33']],
      water: { y: 0.625, color: '#141D25' },
      vignette: 0.3,
    },
    {
      top: '#F6EDE6',
      mid: '#F9E5D7',
      low: '#F7CFB4',
      horizon: 0.62,
      bottom: '#E4CBBB',
      sun: { x: 0.5, y: 0.6, r: 0.12, color: '#F8BE94', amt: 0.6, veiled: true },
      ridges: [[0.62, 0.035, 2.2, 1.7, '#D9C0B6']],
      water: { y: 0.625, color: '#E7D3C7' },
      vignette: 0.12,
    },
  ),
  'noting-practice': pair(
    'noting-practice',
    {
      covers: [
        { ground: 'grass', trees: 'firs', tall: 13, dense: 1 },
        { ground: 'grass', trees: 'firs', tall: 26, dense: 0.9 },
      ],
    },
    {
      top: '#0A1413',
      mid: '#10201E',
      low: '#24403A',
      horizon: 0.55,
      bottom: '#091211',
      sun: { x: 0.5, y: 0.5, r: 0.2, color: '#2E5A4F', amt: 0.5, veiled: true },
      ridges: [
        [0.55, 0.07, 1.8, 2.2, '#16302B'],
        [0.56, 0.04, 3, 0.6, '#112622'],
      ],
      water: { y: 0.56, color: '#0D1D1B' },
      vignette: 0.3,
    },
    {
      top: '#EBF3EF',
      mid: '#E1EEE8',
      low: '#D2E6DC',
      horizon: 0.55,
      bottom: '#C1D9CE',
      sun: { x: 0.5, y: 0.5, r: 0.2, color: '#FFFBEA', amt: 0.4, veiled: true },
      ridges: [
        [0.55, 0.07, 1.8, 2.2, '#B3CEC2'],
        [0.56, 0.04, 3, 0.6, '#9EC0B2'],
      ],
      water: { y: 0.56, color: '#C9DFD6' },
      vignette: 0.12,
    },
  ),
  'grounding-54321': pair(
    'grounding-54321',
    {
      covers: [
        { ground: 'grass', trees: 'crowns', tall: 20, dense: 0.6 },
        { ground: 'grass', trees: 'crowns', tall: 46, dense: 0.3 },
        { ground: 'grass' },
      ],
      front: 'flowers',
    },
    {
      top: '#0E1410',
      mid: '#161F18',
      low: '#2C3826',
      horizon: 0.8,
      bottom: '#0D130E',
      sun: { x: 0.72, y: 0.76, r: 0.18, color: '#5A5A30', amt: 0.4 },
      ridges: [
        [0.82, 0.08, 1.4, 2.4, '#1D2A1D'],
        [0.88, 0.06, 2.6, 0.2, '#172219'],
        [1, 0.04, 3.6, 3.9, '#111A12'],
      ],
      vignette: 0.28,
    },
    {
      top: '#F3F1E6',
      mid: '#EEEEDD',
      low: '#E4E6CC',
      horizon: 0.8,
      bottom: '#BFCFA2',
      sun: { x: 0.72, y: 0.74, r: 0.18, color: '#FFF3CF', amt: 0.4 },
      ridges: [
        [0.82, 0.08, 1.4, 2.4, '#CFDAB5'],
        [0.88, 0.06, 2.6, 0.2, '#BACC9C'],
        [1, 0.04, 3.6, 3.9, '#C6D4AA'],
      ],
      vignette: 0.1,
    },
  ),
  'mindful-minute': pair(
    'mindful-minute',
    { covers: [{ ground: 'sand' }, { ground: 'sand' }, { ground: 'sand' }] },
    {
      top: '#11151B',
      mid: '#1F2229',
      low: '#5E3F2C',
      horizon: 0.74,
      bottom: '#140F0C',
      sun: { x: 0.5, y: 0.4, r: 0.26, color: '#6E4126', amt: 0.55 },
      ridges: [
        [0.76, 0.06, 1.2, 0.7, '#3A291E'],
        [0.84, 0.07, 1.9, 2.9, '#2B1F17'],
        [1, 0.06, 2.6, 4.4, '#1C1410'],
      ],
      vignette: 0.3,
    },
    {
      top: '#F6EEE4',
      mid: '#F8E7D3',
      low: '#F5D2A9',
      horizon: 0.74,
      bottom: '#DDB487',
      sun: { x: 0.5, y: 0.4, r: 0.26, color: '#FFF0D6', amt: 0.4 },
      ridges: [
        [0.76, 0.06, 1.2, 0.7, '#EBC79B'],
        [0.84, 0.07, 1.9, 2.9, '#E0B888'],
        [1, 0.06, 2.6, 4.4, '#E6BF92'],
      ],
      vignette: 0.1,
    },
  ),
  'safe-place': pair(
    'safe-place',
    { covers: [{ ground: 'grass', trees: 'firs', tall: 30, dense: 1 }, { ground: 'grass' }], front: 'grass' },
    {
      top: '#0C1311',
      mid: '#121D1A',
      low: '#25352F',
      horizon: 0.9,
      bottom: '#0B1210',
      sun: { x: 0.7, y: 0.86, r: 0.22, color: '#3E5A4C', amt: 0.45 },
      ridges: [
        [0.9, 0.08, 1.5, 3.3, '#18251F'],
        [1, 0.06, 2.5, 0.8, '#101A16'],
      ],
      vignette: 0.25,
    },
    {
      top: '#EEF3EF',
      mid: '#E6EEE8',
      low: '#D6E5DC',
      horizon: 0.9,
      bottom: '#BFD4C7',
      sun: { x: 0.7, y: 0.86, r: 0.22, color: '#FFF7E4', amt: 0.4 },
      ridges: [
        [0.9, 0.08, 1.5, 3.3, '#C5D8CC'],
        [1, 0.06, 2.5, 0.8, '#B1C9BA'],
      ],
      vignette: 0.1,
    },
  ),
} satisfies Record<string, WorldPair>;
