import type { Colour } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';

/** The light comes from the upper left, and from as far in front. */
export const LIGHT = [-0.42, -0.57, 0.706] as const;
const HALF = [-0.227, -0.309, 0.924] as const;

type Surface = {
  /** How its height rises to the right and downwards. */
  dx: number;
  dy: number;
  /** How much of the light reaches it, and how much of the sky. */
  lit: number;
  open: number;
};

/**
 * Silicone: satin, and light wanders through it, so that its shade is soft and a richer colour, not a greyer one. Flat and open to the
 * light it shows just its colour.
 */
export function silicone(colour: Colour, { dx, dy, lit, open }: Surface): [number, number, number] {
  const long = Math.hypot(dx, dy, 1);
  const normal = [-dx / long, -dy / long, 1 / long];
  const dot = (way: readonly number[]) => way[0] * normal[0] + way[1] * normal[1] + way[2] * normal[2];
  const wrapped = (facing: number) => clamp((facing + 0.45) / 1.45, 0, 1);
  const light = (0.25 + 0.75 * lit) * wrapped(dot(LIGHT));
  const turned = light - wrapped(LIGHT[2]);
  const level = 1 + (turned > 0 ? 1.5 : 0.58) * turned - 0.3 * (1 - open) - 0.08 * (1 - normal[2]);
  const half = clamp(dot(HALF), 0, 1);
  const shine = lit * (0.1 * half ** 12 + 0.3 * half ** 60 + 0.36 * half ** 260);
  const flatShine = 0.1 * HALF[2] ** 12 + 0.3 * HALF[2] ** 60;
  return colour.map((channel) => {
    const part = channel / 255;
    // The darker, the more of the colour itself; what is brighter than its colour turns pale.
    const shown = level < 1 ? part ** (1 + 1.5 * (1 - level)) * (0.35 + 0.65 * level) : part + 0.9 * (1 - part) * (level - 1);
    return clamp(shown + (1 - shown) * (shine - flatShine), 0, 1);
  }) as [number, number, number];
}
