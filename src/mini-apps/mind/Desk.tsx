import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { useAppTheme } from '@/kit';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { alpha } from '@/kit/numbers/colour';
import { ASH, TABLE, Tabletop, WALNUT } from './Tabletop';

type DeskProps = {
  /** The frame's own colours, from top to bottom: the desk ends in the lower one. */
  around?: Record<'light' | 'dark', readonly string[]>;
  light?: typeof ASH;
};

/** It stays as it is while a keyboard covers a part of it, and ends softly above the footer. Not drawn again with each letter. */
export const Desk = memo(function Desk({ around = TABLE, light = ASH }: DeskProps) {
  const [, floor] = around[useAppTheme().mode];
  return (
    <>
      <SteadyArea>
        <Tabletop light={light} dark={WALNUT} />
      </SteadyArea>
      <LinearGradient colors={[alpha(floor, 0), floor]} style={styles.end} />
    </>
  );
});

const styles = StyleSheet.create({
  end: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 40, pointerEvents: 'none' },
});
