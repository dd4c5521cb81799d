import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { useAppTheme } from '@/kit';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { alpha } from '@/kit/numbers/colour';
import { ASH, TABLE, Tabletop, WALNUT } from '../Tabletop';

/** It stays as it is while a keyboard covers a part of it, and ends softly above the footer. Not drawn again with each letter. */
export const Desk = memo(function Desk() {
  const [, floor] = TABLE[useAppTheme().mode];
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
