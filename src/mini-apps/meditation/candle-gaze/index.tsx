import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { ReduceMotion, useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { Button, DUR, fadeIn, fadeOut, formatTime, ResultSheet, Shell, space, T, useAmbient, useArea, useSounds } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { Choice } from '@/kit/controls/settings';
import { counted } from '@/kit/numbers/counted';
import { Unhurried } from '../guided/Unhurried';
import { Glass } from '../scenes/Glass';
import { CandleScene } from './CandleScene';
import { CANDLES, CLOSES, CRACKLE, GAZES, HELP, ROUNDS } from './data';
import { candleGeometry, ROOM } from './geometry';
import { cueOf, type Moment, secondsOf } from './session';
import { type Gaze, useGaze, useRecord } from './useGaze';

const SOUNDS = ['bell-soft', 'bell', 'bowl-strike'];
const INK = '#F6EBDD';

/** A flame to rest the eyes on, then its afterglow with the eyes closed. */
export default function CandleGaze() {
  const [{ wax, ambient }] = useRecord();
  const gaze = useGaze();
  const { running, moment } = gaze;
  const seen = useArea().width > 0;
  useSounds(SOUNDS);
  useAmbient(seen && ambient ? 'fire' : null, 0.32);

  return (
    <Shell
      background={ROOM}
      subtitle={running && subtitleOf(moment, running.rounds)}
      help={HELP}
      settings={<Settings running={!!running} />}
      footer={running ? <Controls gaze={gaze} /> : <Begin onPress={gaze.begin} />}
      edgeStyle={useDimmed(moment.phase === 'close' && !gaze.paused)}
    >
      <CandleScene wax={wax} moment={moment} />
      <Above>{running ? <Cue text={cueOf(moment)} /> : <Welcome />}</Above>
      {running && <TimeLeft {...moment} />}
      <Result gaze={gaze} />
    </Shell>
  );
}

/** Beside an afterglow, buttons would be the brightest thing. */
function useDimmed(dark: boolean) {
  return useAnimatedStyle(() => ({
    opacity: withTiming(dark ? 0.35 : 1, { duration: dark ? 2200 : 700, reduceMotion: ReduceMotion.Never }),
  }));
}

function subtitleOf({ phase, round }: Moment, rounds: number) {
  if (rounds > 1) return `Round ${round} of ${rounds}`;
  return phase === 'close' ? 'Eyes closed' : 'Gaze';
}

/** Whether there is hardly room for words above the flame. */
function useLittleRoom() {
  const { width, height } = useArea();
  const { flameBase, fh } = candleGeometry(width, height);
  return flameBase - 1.2 * fh < 190;
}

const Above = ({ children }: { children: ReactNode }) => (
  <View accessibilityLiveRegion="polite" style={[styles.above, { paddingTop: useLittleRoom() ? space.lg : space.xxl }]}>
    {children}
  </View>
);

function Welcome() {
  const [{ sessions, totalSec }] = useRecord();
  const littleRoom = useLittleRoom();
  return (
    <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut()} style={styles.welcome}>
      <T variant="display" center color={INK}>
        Trataka
      </T>
      {!littleRoom && (
        <T center color={INK} style={styles.about}>
          Gaze softly at the flame, then close your eyes and watch its afterglow.
        </T>
      )}
      {sessions > 0 && (
        <Glass style={styles.chip}>
          <T variant="caption" color={INK} style={styles.chipText}>
            {`${counted(sessions, 'session')} · ${Math.round(totalSec / 60)} min gazed`}
          </T>
        </Glass>
      )}
    </Animated.View>
  );
}

const Cue = ({ text }: { text?: string }) =>
  text && (
    <Animated.View key={text} entering={fadeIn(DUR.calm)} exiting={fadeOut(300)} style={styles.cue}>
      <T variant="quote" center color={INK} style={styles.cueText}>
        {text}
      </T>
    </Animated.View>
  );

const TimeLeft = ({ phase, progress, left }: Moment) => (
  <View style={styles.time}>
    <View style={styles.track}>
      <View style={[styles.gone, { width: `${Math.round(1000 * progress) / 10}%` }]} />
    </View>
    <T variant="mono" color={INK} style={{ opacity: phase === 'close' ? 0.35 : 0.6 }}>
      {formatTime(left)}
    </T>
  </View>
);

function Begin({ onPress }: { onPress: () => void }) {
  const [record] = useRecord();
  return (
    <Unhurried key="begin">
      <Button size="lg" full icon="fire" label={`Begin · ${formatTime(1000 * secondsOf(record))}`} onPress={onPress} />
    </Unhurried>
  );
}

const Controls = ({ gaze: { paused, pause, resume, end } }: { gaze: Gaze }) => (
  <Unhurried key="controls" style={styles.controls}>
    {paused ? (
      <Button size="lg" variant="secondary" icon="play" label="Resume" onPress={resume} style={styles.wide} />
    ) : (
      <Button size="lg" variant="secondary" icon="pause" label="Pause" onPress={pause} style={styles.wide} />
    )}
    <Button size="lg" variant="ghost" icon="stop" label="End" onPress={end} />
  </Unhurried>
);

function Result({ gaze: { result, begin, closeResult } }: { gaze: Gaze }) {
  const [{ sessions }] = useRecord();
  const { sec, rounds } = useLasting(result) ?? { sec: 0, rounds: 0 };
  return (
    <ResultSheet
      visible={!!result}
      title="Trataka complete"
      subtitle="Carry this stillness with you."
      stats={[
        { label: 'Minutes', value: Math.round(sec / 6) / 10 },
        { label: 'Rounds', value: rounds },
        { label: 'Sessions', value: sessions },
      ]}
      primary={{ label: 'Sit again', icon: 'fire', onPress: begin }}
      secondary={{ label: 'Done', onPress: closeResult }}
      onClose={closeResult}
    />
  );
}

function Settings({ running }: { running: boolean }) {
  const [{ gaze, close, rounds, wax, ambient }, save] = useRecord();
  return (
    <View style={styles.settings}>
      <Choice label="Gazing time" options={GAZES} value={gaze} onChange={(gaze) => save((now) => ({ ...now, gaze }))} />
      <Choice label="Eyes closed" options={CLOSES} value={close} onChange={(close) => save((now) => ({ ...now, close }))} />
      <Choice label="Rounds" options={ROUNDS} value={rounds} onChange={(rounds) => save((now) => ({ ...now, rounds }))} />
      <Choice label="Candle" options={CANDLES} value={wax} onChange={(wax) => save((now) => ({ ...now, wax }))} />
      <Choice
        label="Crackling fire sound"
        options={CRACKLE}
        value={ambient ? 1 : 0}
        onChange={(on) => save((now) => ({ ...now, ambient: on === 1 }))}
      />
      {running && (
        <T variant="caption" faint>
          Changes apply to your next session.
        </T>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  above: { ...StyleSheet.absoluteFill, alignItems: 'center', paddingHorizontal: space.xl, pointerEvents: 'none' },
  welcome: { alignItems: 'center', gap: space.xs },
  about: { opacity: 0.75, maxWidth: 300 },
  chip: { marginTop: space.sm, paddingHorizontal: space.md, paddingVertical: 6 },
  chipText: { opacity: 0.8 },
  cue: { alignItems: 'center' },
  cueText: { opacity: 0.85, maxWidth: 320 },
  time: {
    position: 'absolute',
    left: space.xl,
    right: space.xl,
    bottom: space.md,
    alignItems: 'center',
    gap: space.xs,
    pointerEvents: 'none',
  },
  track: { alignSelf: 'stretch', height: 3, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255,230,200,0.12)' },
  gone: { height: 3, backgroundColor: 'rgba(255,200,130,0.55)' },
  controls: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  wide: { flex: 1 },
  settings: { gap: space.md },
});
