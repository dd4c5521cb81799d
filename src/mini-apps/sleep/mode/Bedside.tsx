import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { Dusk, Shade } from '@/kit/controls/Shade';
import { onStir } from '@/kit/touch/stir';
import type { Activity } from './activity';

type BedsideProps = {
  activity: Activity;
  /** From 0 to 1. */
  darkness?: SharedValue<number>;
  /** A `Curtain` while the scene sleeps. */
  curtain?: ReactNode;
  children: ReactNode;
};

/**
 * Goes around the `Shell` of a sleep scene: it tells `activity` of all that somebody does, dims the scene's buttons and sheets with it,
 * and holds the curtain.
 */
export function Bedside({ activity, darkness, curtain, children }: BedsideProps) {
  useEffect(() => onStir(activity.poke), [activity]);
  return (
    <Dusk.Provider value={darkness}>
      <View style={styles.fill}>
        <View style={styles.fill} aria-hidden={!!curtain}>
          {children}
        </View>
        <Shade />
        {curtain}
      </View>
    </Dusk.Provider>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
