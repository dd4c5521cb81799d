import { BLACK, parseColor } from '@/kit/numbers/colour';
import { lerp } from '@/kit/numbers/random';

export type LightId = 'day' | 'dusk' | 'moon';

type Rgb = [number, number, number];

/** The light in the tank. Colours are shares of red, green and blue, from 0 to 1. */
export type TankLight = {
  top: Rgb;
  middle: Rgb;
  bottom: Rgb;
  /** What is left of the colours on the ground, and how grey they are. */
  tone: Rgb;
  grey: number;
  /** How strong the net of light on the sand is, and how strong the beams are. */
  caustic: number;
  ray: number;
  /** How bright the plants are. */
  plants: number;
  /** What is left of the colours of a fish. */
  fish: Rgb;
};

const NIGHT: Rgb = [0.024, 0.055, 0.173];

const rgb = (text: string) => (parseColor(text) ?? BLACK).map((channel) => channel / 255) as Rgb;

/** The colours of the water from the top down. */
export const WATERS: Record<LightId, [string, string, string]> = {
  day: ['#4FB3C9', '#1F7FA3', '#0D4A6E'],
  dusk: ['#3D7FA8', '#1C4E7E', '#0D2748'],
  moon: ['#1D3F6E', '#10284E', '#060F26'],
};

const waterOf = (id: LightId, veil = 0) => {
  const [top, middle, bottom] = WATERS[id].map((text) => rgb(text).map((share, i) => lerp(share, NIGHT[i], veil)) as Rgb);
  return { top, middle, bottom };
};

export const LIGHTS: Record<LightId, TankLight> = {
  day: { ...waterOf('day'), tone: [0.94, 0.94, 0.94], grey: 0, caustic: 0.55, ray: 0.18, plants: 1, fish: [1, 1, 1] },
  dusk: { ...waterOf('dusk'), tone: [0.74, 0.72, 0.76], grey: 0.12, caustic: 0.35, ray: 0.12, plants: 0.82, fish: [0.95, 0.95, 1] },
  // By moonlight a dark blue lies over everything.
  moon: { ...waterOf('moon', 0.28), tone: [0.3, 0.35, 0.52], grey: 0.5, caustic: 0.2, ray: 0.08, plants: 0.48, fish: [0.56, 0.65, 0.84] },
};

/** The colour of the sand at the lower edge of the screen: the frame goes on from there. */
export const FLOORS: Record<LightId, string> = { day: '#8E7B5E', dusk: '#4E453F', moon: '#1A1D2B' };

const COLOURS = ['top', 'middle', 'bottom', 'tone', 'fish'] as const;
const STRENGTHS = ['grey', 'caustic', 'ray', 'plants'] as const;

export function copyLight(light: TankLight): TankLight {
  'worklet';
  const { top, middle, bottom, tone, fish } = light;
  return { ...light, top: [...top], middle: [...middle], bottom: [...bottom], tone: [...tone], fish: [...fish] };
}

/** Brings a light a share of the way to another one, in place. */
export function turnLight(light: TankLight, to: TankLight, share: number) {
  'worklet';
  for (const colour of COLOURS) for (let i = 0; i < 3; i++) light[colour][i] += (to[colour][i] - light[colour][i]) * share;
  for (const strength of STRENGTHS) light[strength] += (to[strength] - light[strength]) * share;
}
