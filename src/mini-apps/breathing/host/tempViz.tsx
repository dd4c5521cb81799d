import { Circle, Group } from '@shopify/react-native-skia';
import type { ComponentType } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import type { VizProps } from '../viz/common';
import type { AtmosWorld } from '../viz/scene';

function Dot({ L, hero, b }: VizProps) {
  const r = useDerivedValue(() => L.R * (0.4 + 0.6 * b.fill.value));
  return (
    <Group transform={hero}>
      <Circle r={r} color="#8FD3B5" />
    </Group>
  );
}
export type VizSpec = {
  id: string;
  name: string;
  bg: [string, string, string];
  ink: string;
  light?: boolean;
  ownCount?: boolean;
  Component: ComponentType<VizProps>;
  world: AtmosWorld;
};
const dark = (id: string): VizSpec => ({
  id,
  name: id,
  bg: ['#0C1F26', '#113139', '#0B1D22'],
  ink: '#ECF7F3',
  Component: Dot,
  world: { glow: '#6FCDB7', glowK: 0.3, mist: '#BFE6DD', mistK: 0.1, band: [0.55, 1], vig: '#05080A', vigK: 0.45, grain: 0.03 },
});
const light = (id: string): VizSpec => ({ ...dark(id), bg: ['#F4E4D2', '#EED8C4', '#D6E2DA'], ink: '#3A2C27', light: true });
export const VIZ: Record<
  'box' | 'orb' | 'wave' | 'lungs' | 'triangle' | 'nostril' | 'lotus' | 'ocean' | 'sun' | 'heart' | 'moon' | 'rings',
  VizSpec
> = {
  box: { ...dark('box'), ownCount: true },
  orb: dark('orb'),
  wave: dark('wave'),
  lungs: dark('lungs'),
  triangle: dark('triangle'),
  nostril: dark('nostril'),
  lotus: light('lotus'),
  ocean: dark('ocean'),
  sun: light('sun'),
  heart: dark('heart'),
  moon: dark('moon'),
  rings: dark('rings'),
};
export type VizId = keyof typeof VIZ;
export const VIZ_IDS = Object.keys(VIZ) as VizId[];
