import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { useAppTheme } from '@/kit';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { alpha } from '@/kit/numbers/colour';
import { type Surface, Tabletop } from '../Tabletop';

/** Around the desk, from top to bottom. */
export const DESK = { light: ['#D3BF9F', '#C6AF8C'], dark: ['#2C2018', '#1F1712'] };

const ASH: Surface = {
  material: 'ash',
  scale: 0.5,
  shine: 0.12,
  tint: [1.02, 0.97, 0.9, 1],
  fallback: '#D6C3A4',
  edge: 'rgba(60,36,14,0.28)',
  veil: 0.5,
};
const WALNUT: Surface = {
  ...ASH,
  material: 'walnut',
  tint: [0.62, 0.55, 0.5, 1],
  fallback: '#2E2219',
  edge: 'rgba(0,0,0,0.5)',
  veil: 0.25,
};

/** It stays as it is while a keyboard covers a part of it, and ends softly above the footer. Not drawn again with each letter. */
export const Desk = memo(function Desk() {
  const [, floor] = DESK[useAppTheme().mode];
  return (
    <>
      <SteadyArea>
        <Tabletop light={ASH} dark={WALNUT} />
      </SteadyArea>
      <LinearGradient colors={[alpha(floor, 0), floor]} style={styles.end} />
    </>
  );
});

const styles = StyleSheet.create({
  end: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 40, pointerEvents: 'none' },
});
