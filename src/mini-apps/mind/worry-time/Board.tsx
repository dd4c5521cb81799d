import { View } from 'react-native';
import { AreaContext } from '@/kit/frame/area';
import { type Surface, Tabletop } from '../Tabletop';
import { useWholeArea } from './useWholeArea';

export const CLOTH = { light: ['#CDB590', '#BFA57E'], dark: ['#2A241D', '#1D1914'] };

/** On controls as dark as the light cloth, their own words could hardly be read. */
export const SKIN = { light: ['#F3E4C9', '#EDDBBB'], dark: CLOTH.dark };

const LIGHT: Surface = {
  material: 'burlap',
  scale: 0.2, // fine threads: small words stand on them
  bumpiness: 0.7,
  tint: [1, 0.93, 0.8, 1],
  fallback: CLOTH.light[0],
  edge: 'rgba(60,36,14,0.26)',
  veil: 0.72,
};
const DARK: Surface = { ...LIGHT, tint: [0.34, 0.3, 0.26, 1], fallback: CLOTH.dark[0], edge: 'rgba(0,0,0,0.5)' };

/** The cloth behind everything. It keeps its size while the keyboard covers a part of it. */
export function Board() {
  const whole = useWholeArea();
  return (
    <AreaContext value={whole}>
      <View style={{ ...whole, position: 'absolute', zIndex: -1, pointerEvents: 'none' }}>
        <Tabletop light={LIGHT} dark={DARK} />
      </View>
    </AreaContext>
  );
}
