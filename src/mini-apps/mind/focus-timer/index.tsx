/*
 * Lays out the focus timer's screen. The state and actions of useFocusTimer are taken once at the
 * root and handed down as props, so the clock, the dots, the controls and the sheets show the same
 * state. Which sheet is open is kept here, while the message at the end of a session follows the
 * timer's own `result`. The parts decide only on sizes and words; changes go back through the
 * timer's functions.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { type AnimatedStyle } from 'react-native-reanimated';
import {
  enterUp,
  fadeIn,
  fadeOut,
  fonts,
  formatTime,
  Icon,
  IconButton,
  ResultSheet,
  radius,
  Segmented,
  Shell,
  space,
  T,
  Tap,
  useAppTheme,
  useArea,
  useSounds,
  useTheme,
} from '@/kit';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { useLasting } from '@/kit/controls/Sheet';
import { TextField } from '@/kit/controls/TextField';
import { useFontScale } from '@/platform/fontScale';
import { Dial } from './Dial';
import { LogSheet } from './LogSheet';
import { PHASES, type Phase } from './phases';
import { Settings } from './Settings';
import { SoundSheet } from './SoundSheet';
import { soundOf } from './sounds';
import { SOUNDS, type FocusTimer as Timer, useFocusTimer } from './useFocusTimer';
import { useSunk } from './useSunk';

const GROUND = { light: ['#EEE6D9', '#E2D7C5'], dark: ['#211D1A', '#161412'] };
/**
 * `as const` keeps the values as literal phases, which the Segmented<Phase> below needs; as plain
 * strings they would not fit.
 */
const CHOICES = (['focus', 'short', 'long'] as const).map((value) => ({ value, label: PHASES[value].label }));

/** A set time of work, then a rest, and a longer one now and then. */
export default function FocusTimer() {
  const timer = useFocusTimer();
  // One value for both sheets, so they cannot be open together; undefined means that neither is.
  const [sheet, setSheet] = useState<'log' | 'sound'>();
  // The same style goes to the shell's edges and to the rows above and below the clock, so they
  // change together as the timer starts or stops. The clock itself is left out of it.
  const around = useSunk(timer.running);
  useSounds(SOUNDS);
  const close = () => setSheet(undefined);
  return (
    <Shell
      background={GROUND[useAppTheme().mode]}
      stats={[
        { label: 'Today', value: `${timer.todayMinutes}m` },
        { label: 'Sessions', value: timer.todayCount },
        { label: 'Streak', value: `${timer.streak}d` },
      ]}
      actions={[{ icon: 'chart-bar', label: 'Focus log', onPress: () => setSheet('log') }]}
      help={HELP}
      settings={<Settings {...timer} />}
      footer={<Controls {...timer} />}
      edgeStyle={around}
      keyboard
    >
      {/* The task is written at the top: the dial need not shrink for the keyboard. */}
      <SteadyArea>
        <Page timer={timer} around={around} onSound={() => setSheet('sound')} />
      </SteadyArea>
      <LogSheet timer={timer} visible={sheet === 'log'} onClose={close} />
      <SoundSheet timer={timer} visible={sheet === 'sound'} onClose={close} />
      <Finished {...timer} />
    </Shell>
  );
}

type PageProps = { timer: Timer; around: AnimatedStyle<ViewStyle>; onSound: () => void };

/**
 * The page is exactly as high as the area. The rows at the top and bottom take what they need, and
 * the clock, with flex 1, gets the rest.
 */
function Page({ timer, around, onSound }: PageProps) {
  const { height } = useArea();
  return (
    <View style={[styles.page, { height }]}>
      <Animated.View style={[styles.top, around]}>
        <Task {...timer} />
        <Segmented<Phase> options={CHOICES} value={timer.phase} onChange={timer.selectPhase} />
      </Animated.View>
      <Clock {...timer} />
      <Animated.View style={[styles.bottom, around]}>
        <Cycle {...timer} />
        <SoundButton {...timer} onPress={onSound} />
      </Animated.View>
    </View>
  );
}

function Task({ task, nameTask }: Timer) {
  const theme = useTheme();
  // At a font scale of 1.5 this asks for 12.7, which the scale brings to 19; up to a scale of
  // about 1.19 the 16 holds.
  const fontSize = Math.min(16, 19 / useFontScale()); // what it asks has one line
  return (
    <View style={[styles.task, { backgroundColor: theme.surface, borderColor: theme.line }]}>
      <Icon name="pencil-outline" size={18} color={theme.textDim} />
      <TextField
        label="Task name"
        placeholder="What are you focusing on?"
        value={task}
        onChangeText={nameTask}
        maxLength={60}
        returnKeyType="done"
        style={[styles.field, { fontSize }]}
      />
    </View>
  );
}

const HOUR = 3_600_000;

/**
 * Shows the time left inside the dial. The note is keyed by `note.key`, so a new note enters
 * afresh even when its words are the same, and it lies outside the layout, so the dial does not
 * move when it comes.
 */
function Clock({ phase, running, left, progress, task, note }: Timer) {
  const { width, height } = useArea();
  const dark = useAppTheme().mode === 'dark';
  const theme = useTheme();
  const fontScale = useFontScale(); // the dial does not grow with the letters
  // The smallest of the three bounds wins, but never less than 170. An area of 360 by 420 gives
  // min(296, 230, 320) = 230; one only 340 high would give 150 and is raised to 170.
  const size = Math.max(170, Math.min(width - 64, height - 190, 320));
  const digits = Math.min(size < 220 ? 40 : size < 280 ? 52 : 60, 0.178 * size); // clear of the marks around them
  // A focus phase may last 90 minutes, so its first half hour is shown in the smaller figures: 42
  // instead of 57 on a dial of 320. The line height below is taken from `digits`, not from `time`,
  // so the row keeps its height when the size changes.
  const time = left >= HOUR - 500 ? 0.74 * digits : digits; // hours are longer
  // The row with these two is keyed by the phase, so a change of phase mounts it anew and it fades
  // in.
  const { icon, label } = PHASES[phase];
  return (
    <View style={styles.clock}>
      <View style={{ width: size, height: size }}>
        <Dial size={size} progress={progress} phase={phase} running={running} dark={dark} />
        <View style={styles.face}>
          <Animated.View key={phase} entering={fadeIn()} style={styles.phase}>
            <Icon name={icon} size={16} color={theme.textDim} />
            <T variant="label" dim>
              {label}
            </T>
          </Animated.View>
          <T accessibilityRole="timer" style={[styles.time, { fontSize: time / fontScale, lineHeight: (1.15 * digits) / fontScale }]}>
            {formatTime(left)}
          </T>
          {/* As high as two lines: the time must not move when one becomes two. */}
          <T
            variant="caption"
            size={Math.min(13, 16 / fontScale)}
            faint
            center
            numberOfLines={2}
            style={[styles.caption, { width: 0.44 * size, minHeight: 32 * fontScale }]}
          >
            {phase === 'focus'
              ? task.trim() || (running ? 'Deep work' : 'Ready when you are')
              : running
                ? 'Breathe, stretch, look away'
                : 'Time to rest'}
          </T>
        </View>
      </View>
      {note && (
        <Animated.View
          key={note.key}
          entering={enterUp()}
          exiting={fadeOut()}
          accessibilityLiveRegion="polite"
          style={[styles.note, { backgroundColor: theme.surface, borderColor: theme.line }]}
        >
          <T variant="caption">{note.value}</T>
        </Animated.View>
      )}
    </View>
  );
}

/**
 * `finished` and `configured` keep `cycle` below `every`, so the row is not seen full: with 3 of 4
 * done, three dots are lit and the text says 1 to go. The fourth sets it back to 0, and the long
 * break shows empty dots.
 */
function Cycle({ cycle, cfg: { every } }: Timer) {
  const { surface3 } = useTheme();
  return (
    <View accessible accessibilityLabel={`${cycle} of ${every} sessions until a long break`} style={styles.cycle}>
      <View style={styles.dots}>
        {Array.from({ length: every }, (_, i) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: the dots have no other name than their place
            key={i}
            style={[styles.dot, i < cycle ? styles.full : { backgroundColor: surface3, transform: [{ scale: 0.8 }] }]}
          />
        ))}
      </View>
      <T variant="caption" faint>
        {`${every - cycle} to long break`}
      </T>
    </View>
  );
}

function SoundButton({ cfg, onPress }: Timer & { onPress: () => void }) {
  const theme = useTheme();
  // An id that is null or not in the list gives Silence, so the button has an icon and a name
  // either way.
  const { icon, label } = soundOf(cfg.ambient);
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={`Sound: ${label}`}
      style={[styles.sound, { backgroundColor: theme.surface, borderColor: theme.line }]}
    >
      <Icon name={icon} size={18} color={theme.accent} />
      <T variant="caption" numberOfLines={1} style={styles.soundName}>
        {label}
      </T>
    </Tap>
  );
}

function Controls({ phase, running, reset, toggle, skip }: Timer) {
  // Only two of the three colours are needed, as the third repeats the first to close the dial's
  // sweep. The light one lies at the upper left, the side from which the dial is lit too.
  const [deep, bright] = PHASES[phase].colors;
  return (
    <View style={styles.controls}>
      <IconButton icon="restart" label="Reset timer" size={52} onPress={reset} />
      <Tap
        haptic="medium"
        onPress={toggle}
        accessibilityRole="button"
        accessibilityLabel={running ? 'Pause' : 'Start'}
        style={[styles.play, { backgroundColor: deep }]}
      >
        <LinearGradient colors={[bright, deep]} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.gloss}>
          <Icon name={running ? 'pause' : 'play'} size={36} color="#FFFFFF" />
        </LinearGradient>
      </Tap>
      <IconButton icon="skip-next" label={phase === 'focus' ? 'Skip to break' : 'Skip to focus'} size={52} onPress={skip} />
    </View>
  );
}

function Finished({ result, dismiss, startNext, todayMinutes, todayCount }: Timer) {
  // The sheet opens and closes by `result`, but its words come from `shown`. Taken from `result`,
  // they would lose their minutes and task as soon as it is dismissed. Before the first result
  // there is nothing to show, hence the `?.`.
  const shown = useLasting(result);
  return (
    <ResultSheet
      visible={!!result}
      onClose={dismiss}
      title="Session complete"
      subtitle={shown?.task ? `${shown.min} focused minutes on “${shown.task}”.` : `${shown?.min} focused minutes. Lovely work.`}
      stats={[
        { label: 'Today', value: `${todayMinutes}m` },
        { label: 'Sessions', value: todayCount },
      ]}
      primary={{ label: `Start ${shown?.next} break`, icon: 'coffee-outline', onPress: startNext }}
      secondary={{ label: 'Not now', onPress: dismiss }}
    />
  );
}

/**
 * These promises have to follow the code. That the timer goes on outside the app rests on `endAt`
 * being a time of the clock: `leftOf` compares it with now and counts no ticks.
 */
const HELP = [
  'Work for a set time, rest for a few minutes, and rest longer after every few rounds. Small, regular pauses keep a tired mind from wandering, so the work costs you less.',
  '• Name your task, choose a sound and press start.',
  '• The sound is there while you focus. Breaks are quiet.',
  '• Pause, reset or skip whenever you like. The timer goes on when you leave the app.',
  '• In the settings you choose how long each part lasts, when the long break comes, and whether the next part starts by itself.',
];

/**
 * Some values depend on each other or on the code above. `face` lies over the dial and lets
 * touches through to it. Figures of equal width keep the time from shifting as it counts. The
 * radius of 38 in `play` and `gloss` is half of 76, which makes a circle. `full` has the focus
 * colour in breaks too, because the dots count focus phases.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: space[20], paddingTop: space.xs, gap: space.md, width: '100%', maxWidth: 560, alignSelf: 'center' },
  top: { gap: space.md },
  task: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  field: { flex: 1, minHeight: 44 },
  clock: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  face: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  phase: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: space.xs },
  time: { fontFamily: fonts.heavy, fontVariant: ['tabular-nums'], letterSpacing: -1 },
  caption: { lineHeight: 16 },
  note: {
    position: 'absolute',
    bottom: -10,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  bottom: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.md },
  cycle: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.sm },
  dots: { flexDirection: 'row', gap: space.xs },
  dot: { width: 12, height: 12, borderRadius: 6 },
  full: { backgroundColor: PHASES.focus.colors[0] },
  sound: {
    minHeight: 44,
    maxWidth: 170,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  soundName: { flexShrink: 1 },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xl },
  play: {
    width: 76,
    height: 76,
    borderRadius: 38,
    boxShadow: '0 4px 10px rgba(40,20,5,0.28)',
  },
  gloss: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 38,
    boxShadow: 'inset 0 1.5px 1px rgba(255,255,255,0.4)',
  },
});
