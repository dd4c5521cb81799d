/*
 * Runs the whole screen of the calm sequence inside one shell with a fixed night background.
 * Minutes calls useCalm once and hands the result to both Scene and Praise, so the two share one
 * run and one set of actions. The preferences go another way: they change the saved record through
 * useSaved, the same hook by which useCalm reads it.
 */
import { type ReactNode, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ResultSheet, Segmented, Shell, SkinContext, space, T, useTheme } from '@/kit';
import { Wash } from './art';
import { DIM, INK, NIGHT } from './look';
import { Scene } from './Scene';
import { HELP } from './script';
import { type Calm, useCalm, useSaved } from './useCalm';

/** Three guided minutes for a wave of anxiety. One tap begins them. */
export default function SosCalm() {
  return (
    <Shell background={NIGHT} help={HELP} settings={<Preferences />}>
      <Wash />
      <Minutes />
    </Shell>
  );
}

/** What changes five times a second in a run, apart from the frame, which need not. */
function Minutes() {
  const calm = useCalm();
  return (
    <>
      <OwnInk>
        <Scene {...calm} />
      </OwnInk>
      <Praise {...calm} />
    </>
  );
}

/**
 * Replaces just the two text colours and hands on the rest of the theme. The memo keeps the
 * context value the same object until the theme changes, so the frequent renders of Minutes don't
 * by themselves wake its readers. Praise stands outside and keeps the theme's own ink.
 */
function OwnInk({ children }: { children: ReactNode }) {
  const theme = useTheme();
  const own = useMemo(() => ({ ...theme, text: INK, textDim: DIM }), [theme]);
  return <SkinContext value={own}>{children}</SkinContext>;
}

function Praise({ stage, praised, start, stop, closePraise }: Calm) {
  // The praise opens for answers 1 and 2 but not for 3, so testing for 2 is enough to choose
  // between the two titles.
  const little = stage.at === 'end' && stage.answer === 2;
  return (
    <ResultSheet
      visible={praised}
      title={little ? 'A little lighter' : 'Calmer now'}
      subtitle="Well done for pausing and looking after yourself. You can come back here any time, it’s always one tap away."
      primary={{ label: 'Done', icon: 'check', onPress: stop }}
      secondary={{ label: 'One more round', icon: 'refresh', onPress: start }}
      onClose={closePraise}
    />
  );
}

const AMBIENTS = [
  { value: 'ocean', label: 'Ocean' },
  { value: 'rain', label: 'Rain' },
  { value: 'off', label: 'Silence' },
] as const;

const TAPS = [
  { value: true, label: 'Gentle taps' },
  { value: false, label: 'Off' },
];

function Preferences() {
  const [saved, save] = useSaved();
  return (
    <View style={styles.list}>
      <T variant="label">Sound</T>
      <Segmented options={AMBIENTS} value={saved.ambient} onChange={(ambient) => save((s) => ({ ...s, ambient }))} />
      <T variant="label">Breathing haptics</T>
      <Segmented options={TAPS} value={saved.breathHaptics} onChange={(breathHaptics) => save((s) => ({ ...s, breathHaptics }))} />
    </View>
  );
}

const styles = StyleSheet.create({ list: { gap: space.md } });
