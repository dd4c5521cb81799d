export type TimeOfDay = 'morning' | 'day' | 'evening' | 'night';

export const timeOfDay = (hour: number): TimeOfDay =>
  hour < 5 || hour >= 20 ? 'night' : hour < 9 ? 'morning' : hour < 17 ? 'day' : 'evening';

export type GardenSky = {
  /** From the top down. */
  sky: readonly [string, string, string];
  hillFar: readonly [string, string];
  hillMid: readonly [string, string];
  trees: string;
  haze: readonly [colour: string, opacity: number];
  /** The sun, or the moon at night; its middle first. */
  sun: readonly [string, string];
  glow: string;
  /** Factors of red, green, blue and opacity for wood, soil and grass. */
  tint: readonly [number, number, number, number];
  /** Behind and below the scene. */
  bench: string;
  tuft: string;
  /** What the air does to the plants, and the light on the edges that look towards the sun. */
  air: readonly [red: number, green: number, blue: number];
  /** How much of all colour the dark takes. */
  grey: number;
  rim: readonly [colour: string, opacity: number];
  cloud: readonly [lit: string, shaded: string];
};

export const GARDEN_SKIES: Record<TimeOfDay, GardenSky> = {
  morning: {
    sky: ['#E9B999', '#F6D9BE', '#E4ECEC'],
    hillFar: ['#B9CDB4', '#93B394'],
    hillMid: ['#8DB37D', '#6E9C62'],
    trees: '#7C9F7A',
    haze: ['#FAE4CE', 0.55],
    sun: ['#FFF6E2', '#FFC98A'],
    glow: '#FFD6AA',
    tint: [1.02, 0.97, 0.9, 1],
    bench: '#EDE3CF',
    tuft: '#5E9150',
    air: [1.02, 0.97, 0.9],
    grey: 0,
    rim: ['#FFEBC0', 0.55],
    cloud: ['#FFF8F0', '#E2BFB4'],
  },
  day: {
    sky: ['#6FA9DA', '#A9CFEA', '#E3EFF1'],
    hillFar: ['#A8C8A8', '#86B088'],
    hillMid: ['#82B26E', '#5F9852'],
    trees: '#6F9A6C',
    haze: ['#ECF4F6', 0.6],
    sun: ['#FFFDF2', '#FFE08A'],
    glow: '#FFF0C8',
    tint: [1, 1, 1, 1],
    bench: '#ECE4D0',
    tuft: '#558F45',
    air: [1, 1, 1],
    grey: 0,
    rim: ['#FFFCE0', 0.4],
    cloud: ['#FFFFFF', '#BFD0E2'],
  },
  evening: {
    sky: ['#C9775A', '#E9A77E', '#F6D2AA'],
    hillFar: ['#B49A86', '#8E7E6C'],
    hillMid: ['#7E9466', '#5C7A4E'],
    trees: '#6F7A5C',
    haze: ['#F6C8A0', 0.5],
    sun: ['#FFF0D2', '#FF9F5E'],
    glow: '#FFAA6E',
    tint: [1.05, 0.88, 0.78, 1],
    bench: '#E8DBC3',
    tuft: '#5B7E43',
    air: [1.02, 0.87, 0.77],
    grey: 0,
    rim: ['#FFC27A', 0.62],
    cloud: ['#FFE3C4', '#B97468'],
  },
  night: {
    sky: ['#0B1424', '#16233A', '#273956'],
    hillFar: ['#24344C', '#1A273B'],
    hillMid: ['#1F3A33', '#162B26'],
    trees: '#1A2B38',
    haze: ['#3C5478', 0.35],
    sun: ['#FFFFFF', '#D9DEEA'],
    glow: '#C8D6F0',
    tint: [0.5, 0.58, 0.78, 1],
    bench: '#151C26',
    tuft: '#2F5A44',
    air: [0.62, 0.67, 0.86],
    grey: 0.16,
    rim: ['#B8D0FF', 0.62],
    cloud: ['#E6EEFF', '#7F92B8'],
  },
};
