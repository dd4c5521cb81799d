/*
 * Puts the screen together: `useStressCheck` supplies the state, and its phase decides whether the
 * intro, the quiz or the result stands inside the Shell. The journal's checks are filtered once
 * with `isOwn`, and that one list feeds the intro, the result and the history. Whether the history
 * is open is local state, apart from the phase, so it can be looked at during any of them. The
 * sheet about saving appears with a result whose `told` is set.
 */
import { useMemo, useState } from 'react';
import { ResultSheet, Shell, T, useAppTheme, useArea, useJournal, useSounds, useTheme } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { Backdrop } from './Backdrop';
import { HistorySheet } from './HistorySheet';
import { Intro } from './Intro';
import { Quiz } from './Quiz';
import { ResultView } from './ResultView';
import { bandOf, MAX } from './scale';
import { isOwn, type Result, SOUNDS, useStressCheck } from './useStressCheck';

const GROUND = { light: ['#E6ECE3', '#DCE3D7'], dark: ['#1B211E', '#131714'] };

/** Ten questions about the last month, and how the answers have changed since the time before. */
export default function StressCheck() {
  const check = useStressCheck();
  const [history, setHistory] = useState(false);
  // Selects the stored list as it is and filters it afterwards: `filter` makes a new array at each
  // call, and the memo keeps the same one until the journal's list changes.
  const all = useJournal((s) => s.stressChecks);
  const checks = useMemo(() => all.filter(isOwn), [all]);
  useSounds(SOUNDS);
  const { phase } = check;
  return (
    <Shell
      background={GROUND[useAppTheme().mode]}
      actions={[{ icon: 'chart-line', label: 'History', onPress: () => setHistory(true) }]}
      onRestart={check.restart}
      help={[
        ...HELP,
        <T key="note" variant="caption" faint>
          This is not a diagnosis or medical advice. If stress is affecting your daily life, consider speaking to a health professional.
        </T>,
      ]}
    >
      <Ground />
      {phase.at === 'intro' && <Intro {...check} checks={checks} />}
      {phase.at === 'quiz' && <Quiz {...check} />}
      {phase.at === 'result' && <ResultView result={phase} checks={checks} onDone={check.close} />}
      <HistorySheet visible={history} onClose={() => setHistory(false)} checks={checks} />
      <SavedSheet result={phase.at === 'result' && phase.told ? phase : undefined} onClose={check.closeSheet} />
    </Shell>
  );
}

function Ground() {
  const { width, height } = useArea();
  return <Backdrop width={width} height={height} dark={useTheme().mode === 'dark'} />;
}

function SavedSheet({ result, onClose }: { result?: Result; onClose: () => void }) {
  // `visible` follows `result` while the text comes from `shown`, so the sheet need not lose its
  // content as it closes.
  const shown = useLasting(result);
  if (!shown) return null;
  const { score, prev } = shown;
  // Compared with undefined, because an earlier score of 0 counts too. 18 after 14 gives "+4", 14
  // after 18 gives -4 with its own sign, and equal scores give 0.
  const change = prev === undefined ? 'first' : score > prev ? `+${score - prev}` : score - prev;
  return (
    <ResultSheet
      saved
      visible={!!result}
      title="Check-in saved"
      subtitle={`${bandOf(score).label} this month. Thank you for taking a moment to check in with yourself.`}
      stats={[
        { label: 'Score', value: `${score}/${MAX}` },
        { label: 'Since last', value: change },
      ]}
      primary={{ label: 'See what helps', icon: 'arrow-down', onPress: onClose }}
      onClose={onClose}
    />
  );
}

/**
 * The numbers in these texts are written out, so they have to be changed together with ITEMS and
 * BANDS.
 */
const HELP = [
  'Ten questions ask how the last month has felt: how much came unexpectedly, how much was in your hands, and how full your days were. Each answer scores 0–4 (four questions are scored in reverse), for a total between 0 and 40.',
  'This check has bands of its own: 0–13 is low, 14–26 moderate and 27–40 high stress.',
  'Your results are saved to your journal so you can watch the trend. Checking in once a month works well.',
];
