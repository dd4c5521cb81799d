/*
 * Puts the screen together around a single `useStretch` value, which is spread into the stage, the
 * set-up or routine below it, and the result sheet, so all of them work on the same state. Its
 * `mode` picks the layout: in 'run' there is a progress bar, the routine and a filled header,
 * otherwise the set-up. The result sheet sits outside the column and follows `result`, not `mode`.
 */
import { StyleSheet, View } from 'react-native';
import { formatTime, ResultSheet, Shell, space, useAppTheme } from '@/kit';
import { Routine } from './Routine';
import { SetUp } from './SetUp';
import { Bar, Stage } from './Stage';
import { type Stretch, useStretch } from './useStretch';

const DAYLIGHT = ['#F2EADF', '#E6DACA'];
const EVENING = ['#211D19', '#161412'];

/**
 * The figures in this text are typed by hand. They hold for the present list of moves: 12 of them,
 * 300 seconds at the standard length with both sides counted.
 */
const HELP = [
  'A stretch break you can do in your chair. Follow the figure: it moves like a mirror, so copy it as if you were looking in one.',
  'Pick a focus (full body, neck & shoulders, or back & hips) and a length. The standard full routine is 12 stretches in about 5 minutes. Each stretch has its own timer; sided stretches switch with a chime.',
  'Move slowly and never into pain. Breathe through each hold. Skip anything that doesn’t feel right for your body today.',
];

/** A short break in the chair, led by a figure to follow. */
export default function DeskStretch() {
  const stretch = useStretch();
  const light = useAppTheme().mode === 'light';
  return (
    <Shell background={light ? DAYLIGHT : EVENING} help={HELP} {...(stretch.mode === 'run' && headerOf(stretch))}>
      <View style={styles.column}>
        {stretch.mode === 'run' && <Bar {...stretch.sequence} />}
        <Stage {...stretch} />
        {stretch.mode === 'run' ? <Routine {...stretch} /> : <SetUp {...stretch} />}
      </View>
      <Stretched {...stretch} />
    </Shell>
  );
}

/**
 * Outside a run `false` is spread into the shell instead, which adds no props at all.
 */
const headerOf = ({ sequence, backToList }: Stretch) => ({
  stats: [
    { label: 'Elapsed', value: formatTime(sequence.totalElapsed) },
    { label: 'Total', value: formatTime(sequence.total) },
  ],
  actions: [{ icon: 'format-list-bulleted', label: 'Back to routine list', onPress: backToList }],
  onRestart: sequence.start,
});

/**
 * Without a result `stats` gets that empty value itself, so `result.ms` is never read too early.
 */
const Stretched = ({ result, backToList, start }: Stretch) => (
  <ResultSheet
    visible={!!result}
    title="Nicely stretched"
    subtitle="Roll your shoulders once more and notice how your body feels now."
    stats={
      result && [
        { label: 'Time', value: formatTime(result.ms) },
        { label: 'Stretches', value: result.moves },
        { label: 'Day streak', value: result.streak },
      ]
    }
    primary={{ label: 'Done', icon: 'check', onPress: backToList }}
    secondary={{ label: 'Go again', icon: 'refresh', onPress: start }}
    onClose={backToList}
  />
);

const styles = StyleSheet.create({
  column: { flex: 1, gap: space.md },
});
