/*
 * Writes the state of a running or finished sit over the orb: seconds of warm-up, then the time
 * left, and at the end the time sat. The two views have different keys, so one fades out as the
 * other fades in. Touches pass through the words to whatever lies beneath.
 */
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, fadeIn, fadeOut, fonts, formatTime, space, T } from '@/kit';
import type { GuidedState } from '../guided/useGuided';
import { ON_ORB } from './TimerArt';

type ReadoutProps = {
  g: GuidedState;
  /**
   * Checked before `g.status`, so a pause during the warm-up still shows 'Settle in' and not
   * 'Paused'.
   */
  warming: boolean;
  /** Of a sit that is over. */
  satSecs: number;
  cy: number;
  /** Of the orb, in which the words have to find room. */
  R: number;
};

const BAND = 120;

/** The time, on the orb. */
export function Readout({ g, warming, satSecs, cy, R }: ReadoutProps) {
  // Centres the band on the orb: with `cy` at 300 it starts at 240 and ends at 360.
  const place = [styles.band, { top: cy - BAND / 2 }];
  if (warming) {
    // Rounded up, so 4.2 s left reads 5, and held at 1 so that no 0 flashes up before the sit
    // begins. As the key of the inner view, each new number mounts afresh and fades in.
    const left = Math.max(1, Math.ceil(g.stepLeft));
    return (
      <Animated.View key="warm" entering={fadeIn(DUR.enter, 300)} exiting={fadeOut()} style={place}>
        <T variant="label" center color={ON_ORB}>
          Settle in
        </T>
        <Animated.View key={left} entering={fadeIn()}>
          <T center color={ON_ORB} style={[styles.number, sized(Math.min(56, 0.64 * R))]}>
            {left}
          </T>
        </Animated.View>
      </Animated.View>
    );
  }
  // A status other than 'done' or 'paused' reads as 'Remaining'. The label and the time below must
  // test for 'done' alike, or 'You sat' would stand over the time left.
  const label = g.status === 'done' ? 'You sat' : g.status === 'paused' ? 'Paused' : 'Remaining';
  return (
    <Animated.View key="sit" entering={fadeIn(DUR.enter, 300)} exiting={fadeOut()} style={place}>
      <T variant="label" center color={ON_ORB}>
        {label}
      </T>
      <T center color={ON_ORB} style={[styles.number, sized(Math.min(52, 0.56 * R))]}>
        {formatTime((g.status === 'done' ? satSecs : g.remaining) * 1000)}
      </T>
    </Animated.View>
  );
}

/**
 * The line height grows with the font. For an `R` of 100, the warm-up number would be 64, is
 * capped at 56, and gets a line of 64.
 */
const sized = (size: number) => ({ fontSize: size, lineHeight: size + 8 });

/** A word under the ring for those who look. */
export const Hint = ({ paused, top }: { paused: boolean; top: number }) => (
  <Animated.View entering={fadeIn(DUR.calm, 600)} exiting={fadeOut()} style={[styles.hint, { top }]}>
    <T variant="caption" dim center>
      {paused ? 'Take all the time you need.' : 'Breathe with the light, or simply sit.'}
    </T>
  </Animated.View>
);

const styles = StyleSheet.create({
  band: { position: 'absolute', left: 0, right: 0, height: BAND, justifyContent: 'center', pointerEvents: 'none' },
  number: { fontFamily: fonts.display, fontVariant: ['tabular-nums'], letterSpacing: -1 },
  hint: { position: 'absolute', left: space.xl, right: space.xl, pointerEvents: 'none' },
});
