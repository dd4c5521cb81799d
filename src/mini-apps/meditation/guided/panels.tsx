/*
 * Lays out the words and choices of a guided practice below its art. Two of the panels share a
 * scrolling shell that reaches from `top` to the bottom of the screen: one offers settings before
 * the start, the other asks a question. The panel for spoken cues has a fixed height and does not
 * scroll, so it shrinks its text to fit instead. Settings come in as props, and changes go back
 * through a callback as partial preferences.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, enterUp, fadeIn, fadeOut, fonts, Segmented, space, T, useArea, useTheme } from '@/kit';
import { alpha } from '@/kit/numbers/colour';
import { useFontScale } from '@/platform/fontScale';
import { AmbientButton, SettingLabel } from './controls';
import { cueHeight, fitCue } from './cue';
import type { GuidedPrefs } from './prefs';
import type { GuidedState } from './useGuided';

/**
 * An upper limit for a cue, which may be shown smaller. A question is set 2 below it, at 19,
 * without fitting, since its panel can scroll.
 */
const CUE_SIZE = 21;

/** The lower part of the screen, below the art, where there is something to choose or to write. */
export const Panel = ({ top, children }: { top: number; children: ReactNode }) => (
  <Animated.View entering={enterUp(120)} exiting={fadeOut()} style={[styles.panel, { top }]}>
    <ScrollView
      bounces={false}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
    >
      {children}
    </ScrollView>
  </Animated.View>
);

type IntroPanelProps = {
  top: number;
  about: string;
  lengths: readonly number[];
  /**
   * The length shown as chosen, in minutes like `lengths`. A new choice is reported as `len`
   * through `change`.
   */
  length: number;
  prefs: GuidedPrefs;
  change: (change: Partial<GuidedPrefs>) => void;
  children?: ReactNode;
};

/**
 * With a single length there is nothing to choose, so that group is left out. `Haze` comes first
 * in its group so that the label and the button are drawn over it.
 */
export const IntroPanel = ({ top, about, lengths, length, prefs, change, children }: IntroPanelProps) => (
  <Panel top={top}>
    <T dim center>
      {about}
    </T>
    {lengths.length > 1 && (
      <>
        <SettingLabel label="Length" />
        <Segmented
          options={lengths.map((value) => ({ value, label: `${value} min` }))}
          value={length}
          onChange={(len) => change({ len })}
        />
      </>
    )}
    <View style={styles.ambience}>
      <Haze />
      <SettingLabel label="Sound" />
      <AmbientButton value={prefs.bed} onChange={(bed) => change({ bed })} />
    </View>
    {children}
  </Panel>
);

/** Lies over the landscape: on a short phone trees and stones would stand among the words. */
function Haze() {
  const { bg } = useTheme();
  // The same colour at every stop, with only its opacity changing, so the haze fades out above and
  // below without an edge.
  return <LinearGradient colors={[alpha(bg, 0), alpha(bg, 0.85), alpha(bg, 0.85), alpha(bg, 0)]} style={styles.haze} />;
}

type WordsProps = { top: number; title: string; line: string; cueSize?: number };

/** A question of the practice, and what the user answers it with. */
export const WaitPanel = ({ top, title, line, cueSize = CUE_SIZE, children }: WordsProps & { children?: ReactNode }) => (
  <Panel top={top}>
    <T variant="label" dim center>
      {title}
    </T>
    <T center style={[styles.cue, sized(cueSize - 2)]}>
      {line}
    </T>
    {children}
  </Panel>
);

/** What the practice says now. */
export function CuePanel({ g, top, height, title, line, cueSize = CUE_SIZE }: WordsProps & { g: GuidedState; height: number }) {
  const { width } = useArea();
  // `fitCue` divides the room by this, because the phone enlarges the text after its size is
  // chosen.
  const fontScale = useFontScale();
  const steps = g.plan.steps.length;
  // After the last step `index` equals the number of steps; the limit keeps that at "4 of 4" while
  // the panel fades out.
  const place = steps > 1 ? `  ·  ${Math.min(g.index + 1, steps)} of ${steps}` : '';
  // The key holds the index as well as the line, so a new step fades in even if it repeats the
  // words. Old and new lines are placed absolutely and overlap while they cross.
  return (
    <Animated.View entering={fadeIn(DUR.calm, 300)} exiting={fadeOut()} style={[styles.cuePanel, { top, height }]}>
      <T variant="label" dim center>
        {title + place}
      </T>
      <View accessibilityLiveRegion="polite" style={[styles.lines, g.status === 'paused' && styles.paused]}>
        <Animated.View key={`${g.index} ${g.line}`} entering={fadeIn(DUR.calm)} exiting={fadeOut(300)} style={styles.line}>
          <T center style={[styles.cue, sized(fitCue(line, cueSize, width, height, fontScale))]}>
            {line}
          </T>
        </Animated.View>
      </View>
    </Animated.View>
  );
}

/**
 * Uses the line height that `fitCue` counts with; another one here would let fitted text outgrow
 * its panel.
 */
const sized = (fontSize: number) => ({ fontSize, lineHeight: cueHeight(fontSize) });

const styles = StyleSheet.create({
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  content: { paddingHorizontal: space.xl, paddingTop: space.md, paddingBottom: space.lg, gap: space.sm },
  ambience: { gap: space.sm },
  haze: { position: 'absolute', top: -space.lg, bottom: -space.xxl, left: -space.xl, right: -space.xl },
  cuePanel: { position: 'absolute', left: 0, right: 0, paddingTop: space.sm, gap: space.md, pointerEvents: 'none' },
  lines: { flex: 1 },
  paused: { opacity: 0.5 },
  line: { ...StyleSheet.absoluteFill, paddingHorizontal: space.xl },
  cue: { fontFamily: fonts.bodyRegular, letterSpacing: 0.15 },
});
